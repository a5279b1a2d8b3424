#pragma once

#include "device/audio/Sound.h"
#include "model/Timer.h"
#include "protocol/Frame.h"
#include "shell/EventManager.h"
#include "shell/Notices.h"
#include "shell/Place.h"
#include "shell/QmlElement.h"

#include <QObject>
#include <QPointer>
#include <QVariant>
#include <map>
#include <source_location>

namespace google::protobuf {
class MessageLite;
}
class MyApp;
class View;

/// The logic of one screen, dialog or panel. Its constructor declares layout, listeners and time-outs; they are in
/// force while the Part is active. It may close itself or its owner inside any of its handlers.
class PartBase : public QObject {
    Q_OBJECT
    QML_ANONYMOUS

public:
    explicit PartBase(PartBase *owner);
    /// The root, which owns the scenes.
    explicit PartBase(MyApp &app);
    ~PartBase() override;

    MyApp &app() const { return m_app; }
    PartBase *owner() const { return m_owner; }
    /// The name of the class, unless it says otherwise.
    virtual QString getPartId() const;

    /// Builds the layout and starts listening. An active Part only takes the new `data`.
    bool activate(const std::any &data = {});
    /// Ends listeners, time-outs, timers and child Parts, and takes the layout away.
    void deactivate();
    bool isActivate() const { return m_active; }
    View *view() const { return m_view; }
    /// What the layout offers, or its item of that name, has just changed: see PressGuard.
    void rest(const QString &item = {}) const;
    /// Without its module: "SettingLayer".
    QString layoutName() const { return m_layout.section('/', -1); }

    /// The back key, while this is the top-most dialog or the scene. A dialog closes, a scene does nothing.
    virtual void backEvent();
    /// The server has refused something, while this is the scene. Its words get a message box.
    virtual void showServerError(const QString &message) { showTips(message); }

    /// Creates a child that is kept, to be activated any number of times. Null if the id isn't registered.
    PartBase *addPart(const QString &partId);
    template <typename Part = PartBase>
    Part *getPart(const QString &partId) const
    {
        return qobject_cast<Part *>(m_parts.value(partId).data());
    }
    /// Creates and activates a child that is deleted once it has closed: hold it only in a QPointer.
    PartBase *openPart(const QString &partId, const std::any &data = {});

    // What nearly every Part needs of the application; public for the members of a large Part.
    QString text(const QString &key) const;
    QString text(const QString &key, const QVariantList &values) const;
    bool sendProtoMsg(const google::protobuf::MessageLite &message, CommandId command, GameId gameId);
    template <typename Data, typename... Value>
    void sendEvent(Event<Data> event, const Value &...data)
    {
        events().sendEvent(event, data...);
    }
    PartBase *showTips(const QString &message);
    PartBase *showTips(const Tips &tips);
    void showToast(const QString &content, std::optional<QPointF> position = {},
                   ToastLength length = ToastLength::LENGTH_QUICK);
    void playSound(Sound sound);
    /// The first line of every click slot: logs screen and slot, and plays the sound.
    void click(Sound sound = Sound::Click, std::source_location slot = std::source_location::current());

    /// Lives while the Part is active: the context for connections, web requests and calls to the device.
    QObject *whileActive() const { return m_whileActive.get(); }
    using TimerId = int;
    /// Timers that end when the Part is deactivated.
    TimerId schedulerFuncOnce(Milliseconds delay, Timer::Action action);
    TimerId schedulerFunc(Milliseconds interval, Timer::Action action);
    void unScheduler(TimerId id);

public slots:
    /// The layout's own way back: like the back key, but with a sound.
    void onCloseClick();

signals:
    void activated();
    void deactivated();

protected:
    enum class Wait { Quietly, WithSpinner };

    /// `layout` is "Module/Name", such as "Lobby/SettingLayer". A fixed one fills the owner's `placeholder`, if named.
    void setLayout(const QString &layout, Place place, const QString &placeholder = {});
    /// Activating does this, unless the layout is set only later.
    bool buildView();
    /// For prepare() of an active Part that begins afresh with each activation. To others it stays active throughout.
    void restart(const std::any &data);

    /// `slot` takes the parsed message, and the Frame behind it if it wants to. A damaged body never reaches it.
    template <typename Message, typename Part, typename Slot>
    void listen(CommandId command, Slot Part::*slot)
    {
        addListener(command, Message::default_instance(), [this, slot](const auto &parsed, const Frame &frame) {
            const auto &message = static_cast<const Message &>(parsed);
            if constexpr (std::is_invocable_v<decltype(slot), Part *, const Message &, const Frame &>)
                std::invoke(slot, static_cast<Part *>(this), message, frame);
            else
                std::invoke(slot, static_cast<Part *>(this), message);
        });
    }
    /// For a command whose body isn't read here; `slot` takes nothing or the Frame.
    template <typename Part, typename Slot>
    void listen(CommandId command, Slot Part::*slot)
    {
        addListener(command, [this, slot](const Frame &frame) {
            if constexpr (std::is_invocable_v<decltype(slot), Part *, const Frame &>)
                std::invoke(slot, static_cast<Part *>(this), frame);
            else
                std::invoke(slot, static_cast<Part *>(this));
        });
    }
    /// For an answer that expectAnswer() names and that doesn't say itself what it answers. Those to requests from
    /// before this activation, another screen's, never reach the slot.
    template <typename Message, typename Part, typename Slot>
    void listenToAnswer(CommandId command, Slot Part::*slot)
    {
        addListener(command, Message::default_instance(), [this, command, slot](const auto &parsed, const Frame &) {
            if (!isForAnother(command))
                std::invoke(slot, static_cast<Part *>(this), static_cast<const Message &>(parsed));
        });
    }
    /// The same question, for a slot that takes all of them.
    bool isForAnother(CommandId answer) const;
    template <typename Data, typename Part, typename Slot>
    void listen(Event<Data> event, Slot Part::*slot)
    {
        addListener(QString(event.name), [this, slot]([[maybe_unused]] const std::any &data) {
            if constexpr (std::is_void_v<Data>)
                std::invoke(slot, static_cast<Part *>(this));
            else
                std::invoke(slot, static_cast<Part *>(this), std::any_cast<const Data &>(data));
        });
    }
    /// onReqTimeout() is called when none of `acks` has come 6 s after `request` was first sent.
    void expectAnswer(CommandId request, const QList<CommandId> &acks, Wait wait);
    /// For onReqTimeout(): see TimeoutManager.
    bool wasToldWhy() const;
    /// Who asks again by himself does so after this: a minute if he was told why, else at once.
    Milliseconds pauseAfterWords() const;
    /// The toast, unless he was told why.
    void tellTimeOut();

    /// Takes the data of activate(), before the layout is built: its first frame already shows the right state.
    virtual void prepare([[maybe_unused]] const std::any &data) {}
    virtual void onActivate() {}
    virtual void onDeactivate() {}
    virtual void onReqTimeout([[maybe_unused]] CommandId request) {}
    /// For Parts that listen to this event: closes the Part if the id is its own.
    void EVENT_CLOSE_WIEW(const QString &partId);

    /// The data of activate(), or its default where none was given.
    template <typename Data>
    static Data dataOr(const std::any &data)
    {
        return data.has_value() ? std::any_cast<Data>(data) : Data{};
    }

private:
    using ParsedHandler = std::function<void(const google::protobuf::MessageLite &, const Frame &)>;
    void addListener(CommandId command, const google::protobuf::MessageLite &prototype, ParsedHandler handler);
    void addListener(CommandId command, std::function<void(const Frame &)> handler);
    void addListener(const QString &event, EventManager::Handler handler);
    EventManager &events() const;
    bool setUp(const std::any &data);
    void tearDown();
    void unregister();

    MyApp &m_app;
    PartBase *const m_owner = nullptr;
    QHash<QString, QPointer<PartBase>> m_parts;

    QString m_layout;
    Place m_place = Place::Fixed;
    QString m_placeholder;
    QList<std::function<void()>> m_registrations;
    QList<CommandId> m_timedRequests;

    bool m_active = false;
    View *m_view = nullptr;
    std::unique_ptr<QObject> m_whileActive;
    std::map<TimerId, Timer> m_timers;
    TimerId m_lastTimer = 0;
};

/// For a Part that is held in a QPointer: one that has closed is deleted only later.
inline bool isOpen(const PartBase *part)
{
    return part && part->isActivate();
}
