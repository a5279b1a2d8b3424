/*
 * Keeps a draggable square on the tool layer and opens the test panel when it is clicked. Being
 * enabled and being shown differ: while the panel is open the square hides, and it comes back when
 * the panel is deactivated. Each change of state ends in the changed signal, from which the layout
 * reads shown and square again.
 */
#include "tools/control/TestControlPart.h"

#include "shell/EventLobby.h"
#include "shell/MyApp.h"
#include "shell/Stage.h"
#include "tools/recorder/TestMgr.h"

namespace {

constexpr qreal side = 200;
constexpr qreal captionHeight = 44;

} // namespace

TestControlPart::TestControlPart(PartBase *owner) : PartBase(owner)
{
    listen(EventLobby::EVENT_LOBBY_TEST_MODE, &TestControlPart::setEnabled);
    connect(&app().stage(), &Stage::displayChanged, this, &TestControlPart::changed);
}

void TestControlPart::setEnabled(bool enabled)
{
    if (!isActivate())
        return;
    m_enabled = enabled;
    // The view is built once. Switching off later leaves it in place and only turns isShown false.
    if (enabled && !view()) {
        setLayout("Tools/TestControlLayer", Place::Tool);
        buildView();
    }
    emit changed();
}

bool TestControlPart::isShown() const
{
    return m_enabled && !isPanelOpen();
}

QRectF TestControlPart::square() const
{
    const QSizeF room = app().stage().layoutSize();
    // In a room of 1280 by 720 the square starts at 540, 260. Dragged to 0, 0 its corner would be
    // at -100, -100 and is held at 0, 44.
    const QPointF corner = m_middle.value_or(QRectF({}, room).center()) - QPointF(side, side) / 2;
    return {qBound(0.0, corner.x(), room.width() - side), qBound(captionHeight, corner.y(), room.height() - side), side,
            side};
}

bool TestControlPart::takesTouchAt(QPointF point) const
{
    if (isPanelOpen())
        return !app().stage().isCovered(m_panel->view());
    return m_enabled && view() && square().contains(point) && !app().stage().isCovered(view());
}

void TestControlPart::openTestMgrPanel()
{
    // Done even if the panel is open already; it is the same call as behind the panel's stop
    // button.
    TestMgr::getInstance(app()).touches().doStopPixelsTouchEnd();
    if (isPanelOpen())
        return;
    m_panel = openPart("TestPanelPart");
    if (m_panel)
        connect(m_panel, &PartBase::deactivated, this, &TestControlPart::changed);
    emit changed();
}

void TestControlPart::onLayerTouch(QPointF point)
{
    m_middle = point;
    emit changed();
    // The control lasts for one scene only, so its owner must hear of the place to pass it to the
    // next.
    emit dragged(point);
}

void TestControlPart::onTestClick()
{
    click();
    openTestMgrPanel();
}

void TestControlPart::prepare(const std::any &data)
{
    m_middle = dataOr<std::optional<QPointF>>(data);
}
