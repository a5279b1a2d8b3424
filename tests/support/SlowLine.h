#pragma once

#include "hall/Hall.h"

#include <QRandomGenerator>

/// A line between hall and clients that makes each request wait and loses some, or their answers, or has the hall say
/// that it is busy; all by the seed. What arrives does so in order. Levers on requests have no effect meanwhile.
class SlowLine : public QObject {
public:
    struct Weather {
        Milliseconds longestWait = 6s;
        int lostPercent = 5;
    };

    SlowLine(hall::Hall &hall, quint32 seed, Weather weather);
    ~SlowLine() override { m_hall.switchboard().setInterceptor({}); }
    /// All goes well from now on.
    void mend() { m_weather = {0ms, 0}; }

private:
    void take(hall::PlayerConnection &connection, const Frame &frame);
    void carryOut(hall::PlayerConnection &connection, const Frame &frame);
    bool happens(int percent) { return m_random.bounded(100) < percent; }

    hall::Hall &m_hall;
    QRandomGenerator m_random;
    Weather m_weather;
    Milliseconds m_busyUntil{0};
};

/// Rows for a walk at random: these seeds, or as many as VELKORA_WALKS says.
void addWalks(QList<quint32> seeds);
