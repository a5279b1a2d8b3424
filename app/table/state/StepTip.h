#pragma once

#include "model/Timer.h"
#include "shell/QmlElement.h"

#include <QObject>

/// The words in the middle of the table that tell what is happening. A new tip takes the place of the one before.
class StepTip : public QObject {
    Q_OBJECT
    QML_MADE_IN_CPP
    Q_PROPERTY(QString text READ text NOTIFY changed)

public:
    static constexpr Milliseconds duration = 2s;

    void showGameStepTips(const QString &text)
    {
        m_end.once(duration, [this] { hide(); });
        m_text = text;
        emit changed();
    }
    void hide()
    {
        m_end.stop();
        m_text.clear();
        emit changed();
    }
    QString text() const { return m_text; }

signals:
    void changed();

private:
    QString m_text;
    Timer m_end;
};
