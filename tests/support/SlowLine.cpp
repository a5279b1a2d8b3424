/*
 * Sits in the hall's switchboard as its interceptor: take() gives a frame a random wait, and
 * carryOut() later passes it on, drops it or spoils its answer. One seeded generator makes these
 * choices, so they follow from the seed and the order of the frames.
 */
#include "support/SlowLine.h"

#include "hall/Later.h"
#include "protocol/SocketConfig.h"

#include <QTest>
#include <numeric>

using namespace SocketConfig;

SlowLine::SlowLine(hall::Hall &hall, quint32 seed, Weather weather) : m_hall(hall), m_random(seed), m_weather(weather)
{
    hall.switchboard().setInterceptor(std::bind_front(&SlowLine::take, this));
}

void SlowLine::take(hall::PlayerConnection &connection, const Frame &frame)
{
    if (frame.command == MSG_HEART_BEATING || frame.command == MSG_LINK_VALIDATION) // or the client would dial anew
        return m_hall.switchboard().dispatch(connection, frame);
    // bounded() leaves out its upper end. The + 1 lets the longest wait occur and keeps the range
    // from being empty after mend().
    const int wait = m_random.bounded(int(m_weather.longestWait.count()) + 1);
    // Each frame falls due at least 1ms after the one before, so a short wait can't overtake a
    // long one. If the line is busy until 500ms, a frame that comes at 100ms with a wait of 50ms
    // goes at 501ms.
    m_busyUntil = std::max(m_busyUntil, Clock::now() + Milliseconds(wait)) + 1ms;
    hall::Later::run(m_busyUntil - Clock::now(), &connection,
                     [this, &connection, frame] { carryOut(connection, frame); });
}

void SlowLine::carryOut(hall::PlayerConnection &connection, const Frame &frame)
{
    if (!connection.isOpen())
        return;
    // These two are delayed but not lost, and they draw no number for a loss.
    const bool hasAnswer = frame.command != MSG_GAME_OPERATION && frame.command != MSG_PLAYER_OPERATION;
    if (!hasAnswer || !happens(m_weather.lostPercent))
        return m_hall.switchboard().dispatch(connection, frame);
    if (frame.command == MSG_REQUEST_START_GAME && happens(30))
        return connection.send(MSG_LOGIC_SERVER_FAKE_DEATH, frame.gameId, {});
    if (happens(50))
        return; // not even heard
    // The hall carries out the request, but its answer is encoded to no bytes. The encoder must go
    // again right after dispatch(), or later answers would be lost too.
    connection.setEncoder([](const Frame &) { return QByteArray(); });
    m_hall.switchboard().dispatch(connection, frame);
    connection.setEncoder({});
}

void addWalks(QList<quint32> seeds)
{
    QTest::addColumn<quint32>("seed");
    if (const int walks = qEnvironmentVariableIntValue("VELKORA_WALKS"); walks > 0) {
        seeds.resize(walks);
        // VELKORA_WALKS=3 gives the seeds 1, 2 and 3; unset or not a number, it leaves the list as
        // it was.
        std::iota(seeds.begin(), seeds.end(), 1);
    }
    for (const quint32 seed : std::as_const(seeds))
        QTest::addRow("%u", seed) << seed;
}
