#pragma once

#include "model/Timer.h"

#include <QObject>
#include <QtQml/qqmlregistration.h>

/// Notices that run across the screen one after the other, each for a time that goes with its length. RunningText
/// shows the one that is on its way.
class Marquee : public QObject {
    Q_OBJECT
    QML_ELEMENT
    Q_PROPERTY(bool running READ isRunning NOTIFY changed)
    Q_PROPERTY(QString text READ text NOTIFY changed)
    Q_PROPERTY(bool fromPlayer READ isFromPlayer NOTIFY changed)
    Q_PROPERTY(int duration READ duration NOTIFY changed)

public:
    struct Notice {
        QString text;
        bool fromPlayer = false;
    };
    /// Of those that wait; beyond it the oldest gives way.
    static constexpr qint64 MAX_CACHE = 100;

    using QObject::QObject;

    void add(const Notice &notice, qint64 times);
    /// Ends the running notice. Those that wait go on with the next add().
    void stop();

    bool isRunning() const { return m_end.isRunning(); }
    QString text() const { return m_current.text; }
    bool isFromPlayer() const { return m_current.fromPlayer; }
    /// Of the running notice's whole way, in milliseconds.
    int duration() const;

signals:
    /// A notice has set out, perhaps the same one again, or the last has ended.
    void changed();

private:
    void startNext();

    QList<Notice> m_waiting;
    Notice m_current;
    Timer m_end;
};
