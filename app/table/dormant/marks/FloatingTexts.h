#pragma once

#include "shell/QmlElement.h"
#include "table/basics/DelayedSteps.h"

#include <QAbstractListModel>

/// Words that rise from a place, rest and fade. Any number may be on their way; a row is one that shows.
class FloatingTexts : public QAbstractListModel {
    Q_OBJECT
    QML_MADE_IN_CPP

public:
    enum class Metal { Gold = 0, Silver = 1 };
    static constexpr Milliseconds riseAndRestTime = 700ms;
    static constexpr Milliseconds fadeTime = 500ms;

    /// `callback` comes when the text has faded, and never for a place that doesn't exist.
    void ShowTextFloatInOut(int viewID, Milliseconds delay, const QString &text, Metal type,
                            const Timer::Action &callback = {});
    /// No callback comes any more.
    void clear();

    int rowCount(const QModelIndex & = {}) const override { return int(m_texts.size()); }
    QVariant data(const QModelIndex &index, int role) const override;
    QHash<int, QByteArray> roleNames() const override;

private:
    struct Text {
        int place = 0;
        QString words;
        Metal metal = Metal::Gold;
        bool fading = false;
    };

    void TextFloatInOut(const Text &text, const Timer::Action &callback);

    QList<Text> m_texts; ///< the oldest first
    DelayedSteps m_steps;
};
