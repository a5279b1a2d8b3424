/*
 * Gives screens, dialogs and controllers one life cycle and a short way to the app's services.
 * activate() passes the data to prepare(), builds the layout, replays the stored registrations and
 * ends with onActivate(); deactivate() takes all of this back and closes the child Parts too.
 * Listeners, timeouts and timers therefore last no longer than one activation. Registrations are
 * kept as closures, so a Part that is activated again listens again.
 */
#include "shell/PartBase.h"

#include "device/audio/AudioManager.h"
#include "model/texts/LangUtil.h"
#include "net/SocketManager.h"
#include "net/TimeoutManager.h"
#include "shell/MyApp.h"
#include "shell/PartConfig.h"
#include "shell/Stage.h"
#include "shell/View.h"

namespace {

/// "void LoginPart::onGuestLoginClick()" gives "onGuestLoginClick".
QString nameOf(const std::source_location &function)
{
    return QString(function.function_name()).section('(', 0, 0).section(':', -1);
}

} // namespace

PartBase::PartBase(PartBase *owner) : QObject(owner), m_app(owner->app()), m_owner(owner) {}

PartBase::PartBase(MyApp &app) : m_app(app) {}

PartBase::~PartBase()
{
    // The subclass is already destroyed here, so its overrides no longer run; a Part that relies
    // on them has to be deactivated before it is deleted.
    deactivate();
}

// The class name is the id that isInLobby() and EVENT_CLOSE_WIEW() compare, so renaming a class
// changes what they match.
QString PartBase::getPartId() const
{
    return metaObject()->className();
}

bool PartBase::activate(const std::any &data)
{
    // An active Part only gets the new data: its layout and listeners stay, and onActivate() isn't
    // called again.
    if (m_active) {
        prepare(data);
        if (isModalPlace(m_place))
            rest(); // it shows something else now
        return true;
    }
    if (!setUp(data))
        return false;
    // onActivate() may have closed it already. The result is true even then, so a caller who needs
    // it open has to check.
    if (m_active)
        emit activated();
    return true;
}

void PartBase::deactivate()
{
    if (!m_active)
        return;
    tearDown();
    emit deactivated();
}

void PartBase::restart(const std::any &data)
{
    // Skips the `deactivated` signal, which would have a Part from openPart() deleted. It is sent
    // only if the new setup fails.
    tearDown();
    if (!setUp(data))
        emit deactivated();
}

bool PartBase::setUp(const std::any &data)
{
    if (m_owner && !m_owner->isActivate())
        return false; // it has closed meanwhile, and nothing would ever close this one

    // Made before prepare(), which may want timers: without this object the scheduler functions
    // arm nothing.
    m_whileActive = std::make_unique<QObject>();
    prepare(data);
    // deactivate() would do nothing yet, as m_active is still false, so unregister() takes back
    // what prepare() has started.
    if (!m_layout.isEmpty() && !buildView()) {
        unregister();
        return false;
    }
    // Set before the steps below, so that a deactivate() called from any of them takes effect. The
    // scene change precedes onActivate(), which thus runs after the old scene has closed.
    m_active = true;
    for (const auto &registration : std::as_const(m_registrations))
        registration();
    if (m_place == Place::Scene)
        m_app.setCurrentPart(this);
    onActivate();
    return true;
}

void PartBase::tearDown()
{
    // Cleared first, so that a nested deactivate() returns at once. Listeners go next, before
    // children and view, so that no message reaches a half-closed Part.
    m_active = false;
    unregister();
    for (PartBase *child : findChildren<PartBase *>(Qt::FindDirectChildrenOnly))
        child->deactivate();
    // view() is already null for anything that closing sets off.
    View *view = std::exchange(m_view, nullptr);
    if (view)
        m_app.stage().close(view);
    onDeactivate();
}

void PartBase::rest(const QString &item) const
{
    if (!m_view)
        return;
    if (item.isEmpty())
        m_app.stage().presses().restAll(m_view);
    else if (auto *changed = m_view->findChild<QQuickItem *>(item))
        m_app.stage().presses().rest(changed);
}

void PartBase::backEvent()
{
    // A scene stays, since closing it would leave the app without a current one.
    if (m_place != Place::Scene)
        deactivate();
}

PartBase *PartBase::addPart(const QString &partId)
{
    // The pointer turns null when the Part is deleted, and the next call makes a new one. An
    // unknown id gives null without the warning from createPart().
    QPointer<PartBase> &part = m_parts[partId];
    if (!part && m_app.partConfig().find(partId))
        part = m_app.createPart(partId, this);
    return part;
}

PartBase *PartBase::openPart(const QString &partId, const std::any &data)
{
    PartBase *part = m_app.createPart(partId, this);
    if (!part)
        return nullptr;
    // Connected before activate(), during which the Part may already close. A failed activation
    // sends no signal, hence the separate deleteLater() below.
    connect(part, &PartBase::deactivated, part, &QObject::deleteLater);
    if (part->activate(data))
        return part;
    part->deleteLater();
    return nullptr;
}

QString PartBase::text(const QString &key) const
{
    return m_app.texts().text(key);
}

QString PartBase::text(const QString &key, const QVariantList &values) const
{
    return m_app.texts().text(key, values);
}

bool PartBase::sendProtoMsg(const google::protobuf::MessageLite &message, CommandId command, GameId gameId)
{
    return m_app.getNetManager().sendProtoMsg(message, command, gameId);
}

PartBase *PartBase::showTips(const QString &message)
{
    return showTips({.info_txt = message});
}

PartBase *PartBase::showTips(const Tips &tips)
{
    return m_app.showTips(tips);
}

void PartBase::showToast(const QString &content, std::optional<QPointF> position, ToastLength length)
{
    m_app.showToast(content, position, length);
}

void PartBase::playSound(Sound sound)
{
    m_app.getAudioModule().playSound(sound);
}

void PartBase::click(Sound sound, std::source_location slot)
{
    m_app.onClick(layoutName(), nameOf(slot));
    playSound(sound);
}

void PartBase::onCloseClick()
{
    click(Sound::Close);
    backEvent();
}

PartBase::TimerId PartBase::schedulerFuncOnce(Milliseconds delay, Timer::Action action)
{
    const TimerId id = ++m_lastTimer;
    // On a closed Part nothing is armed, but the caller still gets a fresh id, which unScheduler()
    // simply won't find.
    if (whileActive()) {
        m_timers[id].once(delay, [this, id, action = std::move(action)] {
            unScheduler(id);
            action();
        });
    }
    return id;
}

PartBase::TimerId PartBase::schedulerFunc(Milliseconds interval, Timer::Action action)
{
    const TimerId id = ++m_lastTimer;
    if (whileActive())
        m_timers[id].every(interval, std::move(action));
    return id;
}

void PartBase::unScheduler(TimerId id)
{
    m_timers.extract(id); // out of the map first: what its action holds may start or stop timers as it goes
}

void PartBase::setLayout(const QString &layout, Place place, const QString &placeholder)
{
    // Only noted here; it takes effect at the next buildView().
    m_layout = layout;
    m_place = place;
    m_placeholder = placeholder;
}

void PartBase::expectAnswer(CommandId request, const QList<CommandId> &acks, Wait wait)
{
    // Stored for setUp() to carry out, so a call on an active Part waits for its next activation.
    // The request is also listed by itself, because unregister() withdraws timeouts one request at
    // a time.
    m_timedRequests << request;
    m_registrations << [this, request, acks, wait] {
        m_app.getNetManager().getTimeoutManager().registerMsgTimeoutCfg(this, request, acks, wait == Wait::WithSpinner,
                                                                        [this](CommandId late) { onReqTimeout(late); });
    };
}

bool PartBase::wasToldWhy() const
{
    return m_app.getNetManager().getTimeoutManager().wasToldWhy();
}

Milliseconds PartBase::pauseAfterWords() const
{
    return wasToldWhy() ? 60s : 0s;
}

void PartBase::tellTimeOut()
{
    // Silent where a reason was already given, so that one failure doesn't bring two messages.
    if (!wasToldWhy())
        showToast(text("time_out"));
}

void PartBase::EVENT_CLOSE_WIEW(const QString &partId)
{
    if (partId == getPartId())
        deactivate();
}

void PartBase::addListener(CommandId command, const google::protobuf::MessageLite &prototype, ParsedHandler handler)
{
    // `prototype` is held by reference and used at each activation, so it has to outlive this
    // Part.
    m_registrations << [this, command, &prototype, handler] {
        m_app.getNetManager().registerMsgListener(command, prototype, handler, this);
    };
}

void PartBase::addListener(CommandId command, std::function<void(const Frame &)> handler)
{
    m_registrations << [this, command, handler] { m_app.getNetManager().registerMsgListener(command, handler, this); };
}

void PartBase::addListener(const QString &event, EventManager::Handler handler)
{
    m_registrations << [this, event, handler] { events().registEventListener(event, this, handler); };
}

bool PartBase::isForAnother(CommandId answer) const
{
    return m_app.getNetManager().getTimeoutManager().wasForAnother(this, answer);
}

EventManager &PartBase::events() const
{
    return m_app.events();
}

bool PartBase::buildView()
{
    // Starts from the owner's view and narrows it to the named Placeholder, which may not be
    // found. That is a failure only for Place::Fixed. The owner is read unchecked, so the root
    // can't have a layout.
    QQuickItem *holder = m_owner->view();
    if (holder && !m_placeholder.isEmpty())
        holder = holder->findChild<Placeholder *>(m_placeholder);
    if (m_place == Place::Fixed && !holder) {
        qWarning().noquote() << m_owner->getPartId() << "has no place" << m_placeholder << "for" << getPartId();
        return false;
    }
    m_view = m_app.stage().open(this, m_layout, m_place, holder);
    return m_view;
}

void PartBase::unregister()
{
    SocketManager &net = m_app.getNetManager();
    for (CommandId request : std::as_const(m_timedRequests))
        net.getTimeoutManager().unregisterMsgTimeoutCfg(this, request);
    net.clearMsgListener(this);
    events().removeEventListenerByObj(this);
    // Goes before the timers, so that nothing destroyed with them can arm new ones. The map is
    // swapped out for the same reason: code that runs meanwhile finds an empty map and not one
    // being cleared.
    m_whileActive.reset();
    std::exchange(m_timers, {}).clear();
}
