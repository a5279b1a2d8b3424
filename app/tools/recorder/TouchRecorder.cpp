/*
 * Stores touch ends while the recorder is open and replays them from a timer as synthetic left
 * clicks on the stage. Starting a recording stops the player, and starting the player ends the
 * recording. Each tick compares the clock with the due time of the record at m_position, and
 * rewind() sets both for a new round.
 */
#include "tools/recorder/TouchRecorder.h"

#include "model/texts/LangUtil.h"
#include "shell/MyApp.h"
#include "shell/Stage.h"
#include "tools/recorder/TestMgr.h"

#include <QCoreApplication>
#include <QMouseEvent>

namespace {

// Whole milliseconds, so 16 ms.
constexpr Milliseconds tickLength = 1000ms / 60;
constexpr Milliseconds pauseBetweenRounds = 1s;

} // namespace

void TouchRecorder::setPixelsTouchRecordState(bool recording)
{
    if (!m_manager.isOpen())
        return;
    m_recording = recording;
    if (recording) {
        doStopPixelsTouchEnd();
        m_records.clear();
    }
}

void TouchRecorder::setPixelsTouchPos(const TouchRecord &record)
{
    if (m_manager.isOpen())
        m_records << record;
}

void TouchRecorder::doStartPixelsTouch()
{
    if (!m_manager.isOpen())
        return;
    m_recording = false;
    rewind(0ms);
    m_player.every(tickLength, [this] { tick(); });
}

void TouchRecorder::rewind(Milliseconds pause)
{
    m_position = 0;
    m_firstDue = Clock::now() + pause;
}

/// One tap at most: the player runs late rather than drop one.
void TouchRecorder::tick()
{
    if (m_records.isEmpty()) {
        doStopPixelsTouchEnd();
        m_manager.app().onScriptError(m_manager.app().texts().text("test_no_taps"));
        return;
    }
    // A copy, so that it stays valid even if the tap leads to a clearing of m_records.
    const TouchRecord record = m_records[m_position];
    // Due times count from the first record: with times 5000 and 5400, the second tap is due 400
    // ms after m_firstDue.
    if (Clock::now() < m_firstDue + Milliseconds(record.time - m_records.first().time))
        return;
    // The position goes back to 0 before the tap, in both modes, so that it never stays past the
    // end of the list.
    if (++m_position == m_records.size()) {
        rewind(pauseBetweenRounds);
        if (m_manager.getPlayMode() == PlayMode::Once)
            doStopPixelsTouchEnd();
    }
    tap(changeWorldPosToGLViewPos(record)); // last, as it may stop the player
}

QPointF TouchRecorder::changeWorldPosToGLViewPos(const TouchRecord &record) const
{
    // Records count y from the bottom, the layout from the top: with a height of 640, a y of 100
    // becomes 540.
    const Stage &stage = m_manager.app().stage();
    return stage.toWindow({record.x, stage.layoutSize().height() - record.y});
}

void TouchRecorder::tap(QPointF inWindow)
{
    Stage &stage = m_manager.app().stage();
    const auto send = [&](QEvent::Type type, Qt::MouseButtons held) {
        QMouseEvent event(type, inWindow, inWindow, stage.mapToGlobal(inWindow), Qt::LeftButton, held, Qt::NoModifier,
                          &m_finger);
        event.setTimestamp(Clock::now().count());
        QCoreApplication::sendEvent(&stage, &event);
    };
    send(QEvent::MouseButtonPress, Qt::LeftButton);
    send(QEvent::MouseButtonRelease, Qt::NoButton);
}
