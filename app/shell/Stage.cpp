#include "shell/Stage.h"

#include "model/Timer.h"
#include "shell/PartBase.h"
#include "shell/View.h"

#include <QLoggingCategory>
#include <QQmlComponent>
#include <QScopedValueRollback>
#include <QScreen>
#include <QThread>

Q_LOGGING_CATEGORY(lcStage, "velkora.stage")

namespace {

constexpr QRgb barColor = 0x0A1F1A; // beside the layouts, in a window wider than they are
constexpr qreal shareOfDesktop = 0.9;
constexpr Milliseconds unseenTime = 500ms; // a second tap comes sooner, and nobody reads and presses as fast
constexpr Milliseconds lateTime = 150ms;   // a press so soon after he has opened something was meant for the old page
constexpr QRectF fingertip{-44, -44, 88, 88};

QSize sizeToStartWith(const QScreen *screen)
{
    const QSize room = screen->availableSize() * shareOfDesktop;
    return Stage::designSize.scaled(room.boundedTo(Stage::designSize), Qt::KeepAspectRatio);
}

QUrl addressOf(const QString &layout)
{
    return "qrc:/qt/qml/Velkora/" + layout + ".qml";
}

void fill(View *view, QQuickItem *holder)
{
    const auto follow = [view, holder] { view->setSize(holder->size()); };
    QObject::connect(holder, &QQuickItem::widthChanged, view, follow);
    QObject::connect(holder, &QQuickItem::heightChanged, view, follow);
}

/// In the window; empty without one.
QRectF backArrowOf(const View *page)
{
    const auto *arrow = page->findChild<QQuickItem *>("back_btn");
    return arrow ? arrow->mapRectToScene(arrow->boundingRect()) : QRectF();
}

/// Lies over what has just changed and takes the presses. The wheel still scrolls.
class Guard : public View {
public:
    Guard(QQuickItem *holder, const QRectF &place, Milliseconds time) : View(holder)
    {
        setParent(holder);
        setPosition(place.topLeft());
        setSize(place.size());
        setModal(true);
        const qreal motion = static_cast<Stage *>(window())->motion();
        m_end.once(std::chrono::round<Milliseconds>(time * motion), [this] {
            setVisible(false);
            deleteLater();
        });
    }

private:
    void wheelEvent(QWheelEvent *event) override { event->ignore(); }

    Timer m_end;
};

} // namespace

Stage::Stage(const LangUtil &texts, const Assets &assets)
    : m_texts(texts), m_assets(assets), m_overlay(assets), m_engine(this), m_root(new QQuickItem(contentItem()))
{
    if (m_assets.hasUpdate()) {
        m_engine.addUrlInterceptor(&m_overlay);
        releaseResources(); // Qt keeps painted pictures by their names, from one engine to the next
    }
    m_engine.addImportPath("qrc:/qt/qml");
    m_engine.setIncubationController(incubationController());
    m_root->setTransformOrigin(QQuickItem::TopLeft);
    setTitle("Velkora");
    setColor(barColor);
    setMinimumSize(designSize / 4);
    resize(sizeToStartWith(screen()));
    connect(this, &QWindow::widthChanged, this, &Stage::fit);
    connect(this, &QWindow::heightChanged, this, &Stage::fit);
    connect(this, &QWindow::screenChanged, this, &Stage::displayChanged);
    connect(&m_engine, &QQmlEngine::warnings, this, [this](const QList<QQmlError> &warnings) {
        for (const QQmlError &warning : warnings)
            emit layoutFailed(warning.toString());
    });
    fit();
}

Stage::~Stage()
{
    delete m_root; // before the engine that made its items
    // Left to itself, the engine tells its picture loader to end and then wakes that thread, which may have gone by
    // then. One end in hundreds of thousands would crash so: too few for a test.
    for (QThread *thread : m_engine.findChildren<QThread *>()) {
        thread->quit();
        thread->wait();
    }
    if (m_assets.hasUpdate())
        releaseResources();
}

Stage &Stage::of(QQmlEngine *engine)
{
    return *static_cast<Stage *>(engine->parent());
}

void Stage::preload(QStringList layouts)
{
    if (layouts.isEmpty())
        return;
    new QQmlComponent(&m_engine, addressOf(layouts.takeFirst()), m_root); // held, so that it stays loaded
    QMetaObject::invokeMethod(
        this, [this, layouts] { preload(layouts); }, Qt::QueuedConnection);
}

void Stage::hold(const QString &layout)
{
    if (QObject *held = QQmlComponent(&m_engine, addressOf(layout)).create())
        held->setParent(m_root);
}

View *Stage::open(PartBase *part, const QString &layout, Place place, QQuickItem *holder)
{
    if (place != Place::Fixed)
        holder = m_root;

    // Placed and sized before its bindings run, or each "Behavior on x" would start with a jump.
    const QVariantMap properties{{"part", QVariant::fromValue(part)},
                                 {"parent", QVariant::fromValue(holder)},
                                 {"width", holder->width()},
                                 {"height", holder->height()},
                                 {"objectName", layout.section('/', -1)}};
    QQmlComponent component(&m_engine, addressOf(layout));
    std::unique_ptr<QObject> made(component.isReady() ? component.createWithInitialProperties(properties) : nullptr);
    if (!qobject_cast<View *>(made.get())) {
        const QString reason = "load view error: " + layout + ' ' + component.errorString();
        qCWarning(lcStage).noquote() << reason;
        emit layoutFailed(reason);
        if (place == Place::Scene || place == Place::MessageBox)
            emit wayBlocked();
        return nullptr;
    }

    auto *view = static_cast<View *>(made.release());
    view->setParent(m_root);
    fill(view, holder);
    if (place != Place::Fixed)
        view->setZ(int(place));
    if (isModalPlace(place)) {
        qCInfo(lcStage).noquote() << "open" << view->objectName();
        view->setModal(true);
        m_modal.append({view, part});
        cancelPresses(m_root);
        restAll(view);
        focusTopMost();
        emit topChanged();
    }
    return view;
}

void Stage::close(View *view)
{
    if (m_modal.removeIf([view](const Shown &shown) { return shown.view == view; }) > 0)
        qCInfo(lcStage).noquote() << "close" << view->objectName();
    restWhereItLay(view);
    view->setVisible(false);
    view->deleteLater();
    focusTopMost();
    emit topChanged();
}

void Stage::rest(QQuickItem *item)
{
    cancelPresses(item);
    fill(new Guard(item, item->boundingRect(), unseenTime), item);
}

void Stage::restAll(View *view)
{
    if (!m_isActing)
        return rest(view);
    cancelPresses(view);
    fill(new Guard(view, view->boundingRect(), lateTime), view);
    if (const std::optional<QRectF> spot = lastPress())
        new Guard(view, view->mapRectFromItem(m_root, *spot), unseenTime);
}

void Stage::clear()
{
    m_modal.clear();
    while (View *view = m_root->findChild<View *>(QString(), Qt::FindDirectChildrenOnly))
        delete view;
}

void Stage::back()
{
    if (const Shown *top = topMost()) {
        qCInfo(lcStage).noquote() << "backEvent" << top->view->objectName();
        top->part->backEvent();
    }
}

bool Stage::isCovered(const View *view) const
{
    const Shown *top = topMost();
    return top && top->view != view && top->view->z() >= view->z();
}

qreal Stage::panelTop() const
{
    const Shown *top = topMost();
    const auto *panel = top ? top->view->findChild<Footprint *>() : nullptr;
    // By its centre, which stands still while the panel pops up.
    return panel ? panel->mapToItem(m_root, panel->boundingRect().center()).y() - panel->height() / 2 : 0;
}

QSizeF Stage::layoutSize() const
{
    return m_root->size();
}

QPointF Stage::toLayout(QPointF inWindow) const
{
    return m_root->mapFromScene(inWindow);
}

QPointF Stage::toWindow(QPointF inLayout) const
{
    return m_root->mapToScene(inLayout);
}

qreal Stage::pixel() const
{
    return m_root->scale(); // Qt itself multiplies the size of a drawn picture by the display's pixel ratio
}

void Stage::setInsets(QMargins insets)
{
    m_insets = insets;
    emit displayChanged();
}

void Stage::setMotion(qreal factor)
{
    m_motion = factor;
    emit displayChanged();
}

bool Stage::event(QEvent *event)
{
    if (!event->isInputEvent())
        return QQuickWindow::event(event);
    const QScopedValueRollback acting(m_isActing, true);
    if (!event->isPointerEvent())
        return QQuickWindow::event(event);
    const auto *touch = static_cast<QPointerEvent *>(event);
    for (const QEventPoint &finger : touch->points()) {
        if (finger.state() == QEventPoint::Pressed)
            m_pressed = finger.position();
        if (finger.state() == QEventPoint::Pressed || finger.state() == QEventPoint::Released)
            m_pressedAt = Clock::now();
    }
    const bool handled = QQuickWindow::event(event);
    m_held.clear();
    for (const QEventPoint &finger : touch->points()) {
        if (finger.state() != QEventPoint::Released)
            m_held << qobject_cast<QQuickItem *>(touch->exclusiveGrabber(finger));
    }
    return handled;
}

void Stage::keyPressEvent(QKeyEvent *event)
{
    event->ignore(); // it arrives accepted, and would stay so while no item has the focus
    keepFocusOnTop(true);
    QQuickWindow::keyPressEvent(event);
    keepFocusOnTop(event->key() != Qt::Key_Backtab);
    if (event->isAccepted() || (event->key() != Qt::Key_Back && event->key() != Qt::Key_Escape))
        return;
    event->accept();
    if (!event->isAutoRepeat())
        back();
}

void Stage::keyReleaseEvent(QKeyEvent *event)
{
    if (!event->isAutoRepeat()) // or a button that is held down would be pressed again and again
        QQuickWindow::keyReleaseEvent(event);
}

/// A finger or key that is already down would press, by going up, what he can't have seen. A finger may still scroll.
void Stage::cancelPresses(const QQuickItem *place)
{
    const auto isThere = [place](const QQuickItem *item) {
        return item && (item == place || place->isAncestorOf(item));
    };
    if (QQuickItem *focused = activeFocusItem(); isThere(focused) && focused->inherits("QQuickAbstractButton"))
        focused->setFocus(false);
    for (const QPointer<QQuickItem> &item : std::as_const(m_held)) {
        if (!isThere(item) || item->inherits("QQuickFlickable"))
            continue;
        item->ungrabMouse();
        item->ungrabTouchPoints();
    }
}

/// Where a second tap would fall.
std::optional<QRectF> Stage::lastPress() const
{
    if (Clock::now() >= m_pressedAt + unseenTime * m_motion)
        return {};
    return fingertip.translated(toLayout(m_pressed));
}

/// Whoever aims at what closes by itself, or taps twice to close it, would press what lay under it.
void Stage::restWhereItLay(const View *view)
{
    QList<QRectF> places;
    for (const Footprint *panel : view->findChildren<Footprint *>()) {
        if (panel->isVisible())
            places << panel->mapRectToItem(m_root, panel->boundingRect());
    }
    if (places.isEmpty())
        return;
    if (m_isActing) // he knows that it closes, and may go on at once
        places.clear();
    const Shown *next = topMost();
    const bool isOnBothArrows = next && (backArrowOf(view) & backArrowOf(next->view)).contains(m_pressed);
    if (const std::optional<QRectF> spot = lastPress(); spot && !isOnBothArrows) // which mean the same
        places << *spot;
    for (const QRectF &place : std::as_const(places)) {
        auto *guard = new Guard(m_root, place, unseenTime);
        guard->setZ(view->z());
        guard->stackAfter(view);
    }
}

const Stage::Shown *Stage::topMost() const
{
    const Shown *top = nullptr;
    for (const Shown &shown : m_modal) {
        if (shown.view->isVisible() && (!top || shown.view->z() >= top->view->z()))
            top = &shown;
    }
    return top;
}

void Stage::focusTopMost()
{
    if (const Shown *top = topMost())
        top->view->forceActiveFocus();
}

/// Tab would lead on to the controls under a modal View.
void Stage::keepFocusOnTop(bool forward)
{
    const Shown *top = topMost();
    QQuickItem *const strayed = activeFocusItem();
    if (!top || !strayed || strayed == top->view || top->view->isAncestorOf(strayed))
        return;
    QSet<QQuickItem *> passed;
    for (QQuickItem *next = strayed; next && !passed.contains(next); next = next->nextItemInFocusChain(forward)) {
        if (top->view->isAncestorOf(next))
            return next->forceActiveFocus(Qt::TabFocusReason);
        passed << next;
    }
    focusTopMost();
}

void Stage::fit()
{
    const qreal scale = std::min(qreal(width()) / designSize.width(), qreal(height()) / designSize.height());
    if (scale <= 0)
        return;
    const qreal bar = std::floor((width() - designSize.width() * scale) / 2);
    m_root->setScale(scale);
    m_root->setX(bar);
    m_root->setSize({qreal(designSize.width()), height() / scale});
    m_root->setClip(bar > 0);
    emit displayChanged();
}
