#pragma once

#include "model/Timer.h"

#include <QList>
#include <QString>

class TestMgr;

struct ClickRecord {
    QString layoutName;
    QString callbackName;
    std::chrono::seconds delay; ///< before it is played; at least one second
};

/// Keeps clicks by the names of layout and slot, and plays them by calling those slots. It records or plays, never
/// both.
class ClickRecorder {
public:
    explicit ClickRecorder(TestMgr &manager) : m_manager(manager) {}

    /// Starting drops the recording before it.
    void setRecordState(bool recording);
    bool getRecordState() const { return m_recording; }
    /// Hears of every click.
    void doStartRecord(const QString &layoutName, const QString &callbackName);
    void doStopRecord() { setRecordState(false); }
    const QList<ClickRecord> &records() const { return m_records; }

    void doStart();
    void doEnd() { m_player.stop(); }

private:
    void await(qsizetype position);
    void doCallback(const ClickRecord &record) const;

    TestMgr &m_manager;
    QList<ClickRecord> m_records;
    bool m_recording = false;
    Milliseconds m_lastClick{0};
    Timer m_player;
};
