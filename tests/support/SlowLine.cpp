#include "support/SlowLine.h"

#include "hall/Later.h"
#include "protocol/MsgDef.h"

SlowLine::SlowLine(hall::Hall &hall, quint32 seed, Weather weather) : m_hall(hall), m_random(seed), m_weather(weather)
{
    hall.switchboard().setInterceptor(std::bind_front(&SlowLine::take, this));
}

void SlowLine::take(hall::PlayerConnection &connection, const Frame &frame)
{
    if (connection.userId() == 0 || frame.command == MsgDef::MSG_HEART_BEATING) // or the client would dial anew
        return m_hall.switchboard().dispatch(connection, frame);
    const int wait = m_random.bounded(int(m_weather.longestWait.count()) + 1);
    const bool isLost = m_random.bounded(100) < m_weather.lostPercent;
    m_busyUntil = std::max(m_busyUntil, Clock::now() + Milliseconds(wait)) + 1ms;
    hall::Later::run(m_busyUntil - Clock::now(), &connection,
                     [this, &connection, frame, isLost] { carryOut(connection, frame, isLost); });
}

void SlowLine::carryOut(hall::PlayerConnection &connection, const Frame &frame, bool isLost)
{
    if (!connection.isOpen())
        return;
    if (isLost)
        connection.setEncoder([](const Frame &) { return QByteArray(); });
    m_hall.switchboard().dispatch(connection, frame);
    connection.setEncoder({});
}
