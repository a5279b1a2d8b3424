#pragma once

#include "model/Timer.h"

#include <QObject>

namespace hall {

/// A wait that nobody needs to hold: it ends with its action or with its parent.
class Later : public QObject {
public:
    static void run(Milliseconds delay, QObject *parent, Timer::Action action)
    {
        auto *later = new Later(parent);
        later->m_timer.once(delay, [later, action] {
            later->deleteLater();
            action();
        });
    }

private:
    explicit Later(QObject *parent) : QObject(parent) {}

    Timer m_timer;
};

} // namespace hall
