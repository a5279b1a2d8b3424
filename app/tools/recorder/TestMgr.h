#pragma once

#include "tools/recorder/ClickRecorder.h"
#include "tools/recorder/SelfCheck.h"
#include "tools/recorder/TestOutput.h"
#include "tools/recorder/TouchRecorder.h"

#include <QLoggingCategory>

Q_DECLARE_LOGGING_CATEGORY(lcTools)

enum class PlayMode { Once, Endless };

/// The test recorder of one client. It is open if the client was started in the test environment; closed, it does
/// nothing.
class TestMgr : public QObject {
    Q_OBJECT

public:
    /// Made at the first call; it goes with `app`, after all Parts.
    static TestMgr &getInstance(MyApp &app);

    MyApp &app() const { return m_app; }
    bool isOpen() const { return m_open; }

    TouchRecorder &touches() { return m_touches; }
    ClickRecorder &clicks() { return m_clicks; }
    /// For both players, which read it at the end of their records.
    PlayMode getPlayMode() const { return m_playMode; }
    void setPlayMode(PlayMode mode);

    void outputError(const QString &errMsg);
    SelfCheck &selfCheck() { return m_selfCheck; }
    /// Shows, writes and shares the result.
    void startAutoCheck();

    /// Reads the memory now and then every five seconds, until it is undone.
    void doMemVibrate();
    void undoMemVibrate() { m_memoryPoll.stop(); }
    qint64 getTotalMem() const { return m_megabytes; }

    void addTotalNetworkFlow(qint64 size);
    void setTotalNetworkFlow(qint64 total);
    qint64 getTotalNetworkFlow() const { return m_flow; }
    void sendTotalNetworkFlow();

signals:
    void MemEvent(qint64 mem);  ///< in megabytes
    void NetEvent(qint64 flow); ///< the bytes received in this run

private:
    explicit TestMgr(MyApp &app);
    void init();
    void readMemory();

    MyApp &m_app;
    const bool m_open;
    PlayMode m_playMode = PlayMode::Once;
    TouchRecorder m_touches{*this};
    ClickRecorder m_clicks{*this};
    SelfCheck m_selfCheck;
    TestOutput m_output{m_app};
    Timer m_memoryPoll;
    qint64 m_megabytes = 0;
    qint64 m_flow = 0;
};
