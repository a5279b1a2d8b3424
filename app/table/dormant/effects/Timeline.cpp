/*
 * Turns key frames into values and plays a range of them against the clock. start() shows the
 * first frame, show() announces a frame with its events and sets the timer for the next, and
 * showFrameDue() works out which frame that is. Listeners may interfere during a signal, so m_turn
 * tells a running method that its play has been replaced or stopped.
 */
#include "table/dormant/effects/Timeline.h"

#include <QEasingCurve>
#include <QPointer>

namespace {

using Frames = std::chrono::duration<qint64, std::ratio<1, Timeline::framesPerSecond>>;

double eased(TimelineData::Easing easing, double progress)
{
    // The curves stand in the order of the Easing enum, whose value is the index.
    static const QEasingCurve curves[]{QEasingCurve::Linear, QEasingCurve::InOutSine, QEasingCurve::InOutBack};
    return curves[int(easing)].valueForProgress(progress);
}

QString nameOf(TimelineData::Property property)
{
    static const QString names[]{"x", "y", "scale", "scaleX", "scaleY", "angle", "opacity"};
    return names[int(property)];
}

} // namespace

double TimelineData::Track::valueAt(int frame) const
{
    // Finds the first key after the frame, so of two keys on one frame the later counts and the
    // division below never meets a zero. With 0 at frame 0 and 100 at frame 10, frame 5 gives 50
    // if linear.
    const auto next = std::ranges::upper_bound(keys, frame, {}, &Key::frame);
    if (next == keys.begin())
        return keys.first().value;
    if (next == keys.end())
        return keys.last().value;
    const Key &from = *std::prev(next);
    const double progress = double(frame - from.frame) / (next->frame - from.frame);
    const double value = std::lerp(from.value, next->value, eased(from.easing, progress));
    // BackInOut overshoots both ends, which could carry the opacity out of its range.
    return property == Property::Opacity ? std::clamp(value, 0.0, 255.0) : value;
}

bool Timeline::play(const QString &range, Repeat repeat)
{
    if (!m_data.ranges.contains(range))
        return false;
    m_range = m_data.ranges.value(range);
    m_repeat = repeat;
    start();
    return true;
}

void Timeline::finish()
{
    if (!m_playing)
        return;
    m_frame = m_range.last;
    // stop() raises m_turn by one, so any other number afterwards means that a listener has
    // stepped in, and ended() would be about the wrong play.
    const auto isCutShort = [alive = QPointer(this), turn = m_turn + 1] { return !alive || alive->m_turn != turn; };
    stop();
    if (!isCutShort())
        emit ended();
}

void Timeline::stop()
{
    ++m_turn;
    m_nextFrame.stop();
    m_playing = false;
    emit frameChanged();
}

QVariantMap Timeline::pose(const QString &node, int frame) const
{
    QVariantMap values;
    for (const TimelineData::Track &track : m_data.tracks) {
        if (track.node == node)
            values.insert(nameOf(track.property), track.valueAt(frame));
    }
    return values;
}

void Timeline::start()
{
    ++m_turn;
    m_start = Clock::now();
    m_playing = true;
    show(m_range.first, m_range.first);
}

void Timeline::show(int frame, int eventsFrom)
{
    const auto isCutShort = [alive = QPointer(this), turn = m_turn] { return !alive || alive->m_turn != turn; };
    m_frame = frame;
    emit frameChanged();
    if (isCutShort())
        return;
    // The copy keeps the events alive if a listener deletes the timeline during the loop.
    for (const TimelineData::EventKey &event : QList(m_data.events)) {
        if (event.frame >= eventsFrom && event.frame <= frame)
            emit frameEvent(event.name, event.node);
        if (isCutShort())
            return;
    }
    if (frame == m_range.last && m_repeat == Repeat::Once)
        return finish();
    // Counted from m_start, so that delays don't add up, and rounded up, because an early timer
    // would find the old frame again: after 16 ms frame 0 is still due, after 17 ms frame 1.
    const Milliseconds due = m_start + std::chrono::ceil<Milliseconds>(Frames(frame + 1 - m_range.first));
    m_nextFrame.once(due - Clock::now(), [this] { showFrameDue(); });
}

/// A slow device leaves out frames, but no events, and takes no longer.
void Timeline::showFrameDue()
{
    if (m_frame == m_range.last)
        return start();
    // 100 ms after the start this is first + 6. If m_frame was first + 1, show() still sends the
    // events of the four frames left out.
    const qint64 due = m_range.first + std::chrono::floor<Frames>(Clock::now() - m_start).count();
    show(int(std::min<qint64>(due, m_range.last)), m_frame + 1);
}
