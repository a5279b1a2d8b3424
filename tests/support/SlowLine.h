#pragma once

#include "hall/Hall.h"

#include <QRandomGenerator>

/// A line between hall and clients that makes each request wait, loses some of the answers and is cut now and then,
/// all by the seed. What arrives does so in order. Levers on requests have no effect meanwhile.
class SlowLine : public QObject {
public:
    struct Weather {
        Milliseconds longestWait = 6s;
        int lostPercent = 5;
    };

    SlowLine(hall::Hall &hall, quint32 seed, Weather weather);
    /// All goes well from now on.
    void mend() { m_weather = {0ms, 0}; }
    void cut() { m_hall.levers().closeConnections(); }

private:
    void take(hall::PlayerConnection &connection, const Frame &frame);
    void carryOut(hall::PlayerConnection &connection, const Frame &frame, bool isLost);

    hall::Hall &m_hall;
    QRandomGenerator m_random;
    Weather m_weather;
    Milliseconds m_busyUntil{0};
};
