#include "shell/Stage.h"

#include "shell/PartBase.h"
#include "shell/View.h"

#include <QLoggingCategory>
#include <QQmlComponent>
#include <QScreen>
#include <QThread>

Q_LOGGING_CATEGORY(lcStage, "velkora.stage")

namespace {

constexpr QRgb barColor = 0x0A1F1A; // beside the layouts, in a window wider than they are
constexpr qreal shareOfDesktop = 0.9;

QSize sizeToStartWith(const QScreen *screen)
{
    const QSize room = screen->availableSize() * shareOfDesktop;
    return Stage::designSize.scaled(room.boundedTo(Stage::designSize), Qt::KeepAspectRatio);
}

QUrl addressOf(const QString &layout)
{
    return "qrc:/qt/qml/Velkora/" + layout + ".qml";
}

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
    view->fill(holder);
    if (place != Place::Fixed)
        view->setZ(int(place));
    if (isModalPlace(place)) {
        qCInfo(lcStage).noquote() << "open" << view->objectName();
        view->setModal(true);
        m_modal.append({view, part});
        PressGuard::cancelPresses(m_root);
        m_presses.restAll(view);
        focusTopMost();
        emit topChanged();
    }
    return view;
}

void Stage::close(View *view)
{
    if (m_modal.removeIf([view](const Shown &shown) { return shown.view == view; }) > 0)
        qCInfo(lcStage).noquote() << "close" << view->objectName();
    m_presses.restWhereItLay(view);
    view->setVisible(false);
    view->deleteLater();
    focusTopMost();
    emit topChanged();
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

const View *Stage::topView() const
{
    const Shown *top = topMost();
    return top ? top->view : nullptr;
}

bool Stage::isCovered(const View *view) const
{
    const View *top = topView();
    return top && top != view && top->z() >= view->z();
}

qreal Stage::panelTop() const
{
    const View *top = topView();
    const auto *panel = top ? top->findChild<Footprint *>() : nullptr;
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
    if (!event->isInputEvent()) // only input is the player's own doing
        return QQuickWindow::event(event);
    const auto acting = m_presses.follow(*event);
    return QQuickWindow::event(event);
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
