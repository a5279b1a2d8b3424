/*
 * Passes the tester's buttons on to the TestMgr and its touch recorder, and shows what the manager
 * reports back. Most buttons act first and then close the panel, so that the scene below is free
 * for recording or playing. Memory and traffic come as signals while the panel is active; the play
 * mode is read from the manager whenever the layout asks.
 */
#include "tools/control/TestPanelPart.h"

#include "device/NativeBridge.h"
#include "device/social/ChatApp.h"
#include "model/Log.h"
#include "shell/MyApp.h"
#include "tools/recorder/TestMgr.h"

namespace {

constexpr Milliseconds firstReading = 1s;

} // namespace

TestPanelPart::TestPanelPart(PartBase *owner) : PartBase(owner), m_manager(TestMgr::getInstance(app()))
{
    setLayout("Tools/TestPanelLayer", Place::Dialog);
}

QString TestPanelPart::playMode() const
{
    return text(m_manager.getPlayMode() == PlayMode::Once ? "test_play_once" : "test_play_endless");
}

void TestPanelPart::onClickStartRecord()
{
    click();
    m_manager.touches().setPixelsTouchRecordState(true);
    deactivate();
}

void TestPanelPart::onClickStopRecord()
{
    click();
    m_manager.touches().setPixelsTouchRecordState(false);
    deactivate();
}

void TestPanelPart::onClickSave()
{
    click();
    app().bridge().chatApp().ShareToWxByFile(Log::filePath());
    deactivate();
}

void TestPanelPart::onClickPlay()
{
    click();
    m_manager.touches().doStartPixelsTouch();
    deactivate();
}

void TestPanelPart::onClickForward()
{
    click();
    m_manager.startAutoCheck();
    deactivate();
}

void TestPanelPart::onClickBackward()
{
    click();
    // The mode lives in the manager, so changed must follow for the layout to read the new text.
    m_manager.setPlayMode(m_manager.getPlayMode() == PlayMode::Once ? PlayMode::Endless : PlayMode::Once);
    emit changed();
}

void TestPanelPart::onClickStop()
{
    click();
    m_manager.touches().doStopPixelsTouchEnd();
    deactivate();
}

void TestPanelPart::onClickClose()
{
    click(Sound::Close);
    deactivate();
}

void TestPanelPart::onActivate()
{
    connect(&m_manager, &TestMgr::MemEvent, whileActive(), [this](qint64 mem) {
        // The manager has already divided by a megabyte, so 286 is shown as 286M. The traffic
        // below is a plain count of bytes.
        m_memory = QString::number(mem) + 'M';
        emit changed();
    });
    connect(&m_manager, &TestMgr::NetEvent, whileActive(), [this](qint64 flow) {
        m_traffic = QString::number(flow);
        emit changed();
    });
    // Asks for both numbers a second after opening. The traffic would otherwise stay at 0 until
    // the next frame arrives from the server.
    schedulerFuncOnce(firstReading, [this] {
        m_manager.doMemVibrate();
        m_manager.sendTotalNetworkFlow();
    });
}

void TestPanelPart::onDeactivate()
{
    // Counterpart of doMemVibrate, which polls the memory every 5 seconds.
    m_manager.undoMemVibrate();
}
