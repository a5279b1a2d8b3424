#pragma once

#include "model/Timer.h"

#include <QPointingDevice>

class TestMgr;

/// Where and when a touch ended: in design units from the lower left corner, and in milliseconds.
struct TouchRecord {
    qreal x = 0;
    qreal y = 0;
    qint64 time = 0;
};

/// Keeps the ends of touches and plays them again as taps, at their pace. It records or plays, never both.
class TouchRecorder {
public:
    explicit TouchRecorder(TestMgr &manager) : m_manager(manager) {}

    /// Starting drops the recording before it.
    void setPixelsTouchRecordState(bool recording);
    bool getPixelsTouchRecordState() const { return m_recording; }
    void setPixelsTouchPos(const TouchRecord &record);
    const QList<TouchRecord> &records() const { return m_records; }

    void doStartPixelsTouch();
    void doStopPixelsTouchEnd() { m_player.stop(); }
    bool getPixelsTouchPlayState() const { return m_player.isRunning(); }

private:
    void rewind(Milliseconds pause);
    void tick();
    QPointF changeWorldPosToGLViewPos(const TouchRecord &record) const;
    void tap(QPointF inWindow);

    TestMgr &m_manager;
    QList<TouchRecord> m_records;
    bool m_recording = false;
    qsizetype m_position = 0;
    Milliseconds m_firstDue{0}; ///< on the Clock
    Timer m_player;
    /// A device of its own, so that a played tap doesn't end the tester's press on the control.
    QPointingDevice m_finger{"recorded taps",
                             0,
                             QInputDevice::DeviceType::Mouse,
                             QPointingDevice::PointerType::Generic,
                             QInputDevice::Capability::Position,
                             1,
                             1};
};
