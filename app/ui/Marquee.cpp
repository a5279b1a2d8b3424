/*
 * Runs queued notices one at a time. add() starts the first at once; m_end then calls startNext()
 * at the end of each way, until the queue is empty and stop() clears the current notice.
 */
#include "ui/Marquee.h"

namespace {

constexpr Milliseconds shortestWay = 8s;
constexpr qsizetype charactersOfShortestWay = 8;
constexpr Milliseconds eachFurtherCharacter = 300ms;

} // namespace

void Marquee::add(const Notice &notice, qint64 times)
{
    // One runs and the others wait: further copies would only push out their like.
    for (qint64 left = std::min(times, MAX_CACHE + 1); left > 0; --left) {
        m_waiting << notice;
        if (m_waiting.size() > MAX_CACHE)
            m_waiting.removeFirst();
        if (!isRunning())
            startNext();
    }
}

void Marquee::stop()
{
    m_end.stop();
    m_current = {};
    emit changed();
}

int Marquee::duration() const
{
    // Counted in code points, so a surrogate pair is one character: 18 characters take 8 s + 10 *
    // 300 ms = 11 s.
    const qsizetype further = std::max<qsizetype>(0, m_current.text.toUcs4().size() - charactersOfShortestWay);
    return int((shortestWay + further * eachFurtherCharacter).count());
}

void Marquee::startNext()
{
    if (m_waiting.isEmpty()) {
        stop();
        return;
    }
    m_current = m_waiting.takeFirst();
    m_end.once(Milliseconds(duration()), [this] { startNext(); });
    emit changed();
}
