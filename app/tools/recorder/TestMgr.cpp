/*
 * Gives each app one manager that joins the recorders, the self-check and the readings of memory
 * and traffic. It is open only in the Test environment, which is settled at construction. Only
 * then does it listen to the app's errors and clicks and to the socket's frames. When closed it
 * still exists, but its calls do nothing.
 */
#include "tools/recorder/TestMgr.h"

#include "device/NativeBridge.h"
#include "device/social/ChatApp.h"
#include "model/setup/Deployment.h"
#include "net/SocketManager.h"
#include "shell/MyApp.h"

Q_LOGGING_CATEGORY(lcTools, "velkora.tools")

namespace {

constexpr Milliseconds memoryInterval = 5s;
constexpr qint64 megabyte = 1024 * 1024;

} // namespace

TestMgr &TestMgr::getInstance(MyApp &app)
{
    // The constructor makes the app its parent, so the next call finds the same manager here.
    auto *existing = app.findChild<TestMgr *>(QString(), Qt::FindDirectChildrenOnly);
    return existing ? *existing : *new TestMgr(app);
}

TestMgr::TestMgr(MyApp &app) : QObject(&app), m_app(app), m_open(app.deployment().environment == Environment::Test)
{
    if (m_open)
        init();
}

void TestMgr::init()
{
    qCInfo(lcTools, "TestMgr init");
    m_selfCheck.initAutoCheck();
    connect(&m_app, &MyApp::scriptError, this, &TestMgr::outputError);
    connect(&m_app, &MyApp::clicked, this,
            [this](const QString &layout, const QString &callback) { m_clicks.doStartRecord(layout, callback); });
    // Counts the bodies of received frames only; each one raises the total and sends it out.
    connect(&m_app.getNetManager(), &SocketManager::frameReceived, this,
            [this](const Frame &frame) { addTotalNetworkFlow(frame.body.size()); });
}

void TestMgr::setPlayMode(PlayMode mode)
{
    if (m_open)
        m_playMode = mode;
}

void TestMgr::outputError(const QString &errMsg)
{
    if (m_open && !errMsg.isEmpty())
        m_output.error(errMsg);
}

void TestMgr::startAutoCheck()
{
    if (!m_open)
        return;
    const QString text = m_selfCheck.text();
    m_output.checkList(text, m_selfCheck.failures());
    m_app.bridge().chatApp().ShareToWxByString(text);
}

void TestMgr::doMemVibrate()
{
    if (!m_open)
        return;
    // Read at once as well, so that the first number doesn't wait for the interval.
    m_memoryPoll.every(memoryInterval, [this] { readMemory(); });
    readMemory();
}

void TestMgr::readMemory()
{
    // Whole megabytes: 300000000 bytes give 286. A result of 0 or less is dropped, and the last
    // reading stays.
    const qint64 megabytes = m_app.bridge().getTotalMemory() / megabyte;
    if (megabytes <= 0)
        return;
    m_megabytes = megabytes;
    emit MemEvent(megabytes);
}

void TestMgr::addTotalNetworkFlow(qint64 size)
{
    setTotalNetworkFlow(m_flow + size);
    sendTotalNetworkFlow();
}

void TestMgr::setTotalNetworkFlow(qint64 total)
{
    if (m_open)
        m_flow = total;
}

void TestMgr::sendTotalNetworkFlow()
{
    if (m_open)
        emit NetEvent(m_flow);
}
