/*
 * Follows the client from scene to scene. Each scene after the launch, update and login ones gets
 * a fresh test control, laid where the tester last dragged the old one. If the TestMgr is open,
 * the start options also decide whether the control shows and which Part to open, and touches on
 * the stage go to the recorder.
 */
#include "tools/TestTools.h"

#include "device/NativeBridge.h"
#include "model/setup/StartOptions.h"
#include "shell/MyApp.h"
#include "shell/PartConfig.h"
#include "shell/Stage.h"
#include "tools/control/TestControlPart.h"
#include "tools/recorder/TestMgr.h"
#include "tools/recorder/TouchWatch.h"

namespace {

bool isOnTheWayIn(const PartBase &scene)
{
    return QStringList{"LaunchScreenPart", "UpdatePart", "LoginPart"}.contains(scene.getPartId());
}

} // namespace

void TestTools::install(MyApp &app, const StartOptions &options)
{
    // Nothing needs to hold the pointer: the constructor makes the app the QObject parent, which
    // deletes it.
    new TestTools(app, options);
}

TestTools::TestTools(MyApp &app, const StartOptions &options) : QObject(&app), m_app(app)
{
    connect(&app, &MyApp::sceneEntered, this, &TestTools::onSceneEntered);
    if (!TestMgr::getInstance(app).isOpen())
        return;
    m_showsControl = options.tools.contains("overlay");
    m_partToOpen = options.partToOpen;
    StartPixTouch();
}

void TestTools::StartPixTouch()
{
    const auto isForTheTools = [this](QPointF point) {
        return testControl_part && testControl_part->takesTouchAt(point);
    };
    connect(new TouchWatch(m_app.stage(), isForTheTools), &TouchWatch::touchEnded, this, [this](QPointF point) {
        TouchRecorder &touches = TestMgr::getInstance(m_app).touches();
        // The height is turned round, so that y counts from the bottom: on a layout 720 high, a
        // touch at y 100 is kept as 620.
        if (touches.getPixelsTouchRecordState())
            touches.setPixelsTouchPos(
                {point.x(), m_app.stage().layoutSize().height() - point.y(), NativeBridge::getCurTime()});
    });
}

void TestTools::onSceneEntered(PartBase *scene)
{
    if (isOnTheWayIn(*scene))
        return;
    layControlOver(scene);
    if (!m_partToOpen.isEmpty()) // only once the scene has opened its own dialogs
        connect(scene, &PartBase::activated, this, [this, scene] { openWantedPart(scene); });
}

void TestTools::layControlOver(PartBase *scene)
{
    if (testControl_part)
        testControl_part->deactivate();
    // The place travels as a std::optional<QPointF>, the very type that the control's prepare
    // reads.
    testControl_part = qobject_cast<TestControlPart *>(scene->openPart("TestControlPart", m_controlPlace));
    if (!testControl_part)
        return;
    connect(testControl_part, &TestControlPart::dragged, this, [this](QPointF middle) { m_controlPlace = middle; });
    testControl_part->setEnabled(m_showsControl);
}

void TestTools::openWantedPart(PartBase *scene)
{
    // A name that isn't registered is kept, and so looked up again in the next scene.
    if (!m_app.partConfig().find(m_partToOpen))
        return;
    // Emptied before the opening, so that later scenes don't open it again, even if this attempt
    // throws.
    const QString partId = std::exchange(m_partToOpen, {});
    try {
        scene->openPart(partId);
    } catch (const std::bad_any_cast &) {
        m_app.onScriptError(partId + " can't be opened without its data");
    }
}
