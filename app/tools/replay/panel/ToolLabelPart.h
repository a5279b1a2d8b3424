#pragma once

#include "shell/PartBase.h"

#include <QColor>

/// Words of the tool over a screen. They take no touches.
class ToolLabelPart : public PartBase {
    Q_OBJECT
    QML_MADE_IN_CPP
    Q_PROPERTY(Kind kind MEMBER m_kind CONSTANT)
    Q_PROPERTY(QString words MEMBER m_words CONSTANT)
    Q_PROPERTY(QColor color MEMBER m_color CONSTANT)
    Q_PROPERTY(int row MEMBER m_row CONSTANT)
    Q_PROPERTY(bool fading MEMBER m_fading NOTIFY fadingChanged)

public:
    enum Kind { Heading, Notice, Passing };
    Q_ENUM(Kind)

    /// A passing one goes by itself, and stands below the `others` that are still there.
    ToolLabelPart(PartBase *owner, Kind kind, const QString &words, const QColor &color = {}, int others = 0);

signals:
    void fadingChanged();

private:
    void onActivate() override;

    Kind m_kind;
    QString m_words;
    QColor m_color;
    int m_row;
    bool m_fading = false;
};
