/*
 * Brings logged-in clients to a table and plays the hall's side of it. A Guest logs in as it is
 * made, puts empty Parts in place of the panels, enters a room and reads the table's screen back.
 * AtTable opens rooms, seats bots, lets them act and pushes messages. Most of this changes the
 * hall directly, without a request from a client, and settle() then lets the clients take it in
 * before a test looks.
 */
#include "AtTable.h"

#include "kyd_game_message.pb.h"
#include "model/games/SubGameConfig.h"
#include "net/SocketManager.h"
#include "protocol/TableCommands.h"
#include "shell/PartConfig.h"

#include <QQuickItem>

using namespace TableCommands;

namespace {

// Adds nothing to PartBase: such a panel can be open or closed, which is all that isOpen() asks.
class PanelStandIn : public PartBase {
public:
    using PartBase::PartBase;
};

QStringList overflowsIn(const QQuickItem *item, const QQuickItem *screen)
{
    QStringList words;
    // What is inside a hidden item can't be seen either, so the whole branch is left out.
    if (!item->isVisible())
        return words;
    if (item->inherits("QQuickText")) {
        const QRectF box = item->mapRectToItem(screen, item->boundingRect());
        // One unit of excess is allowed: in a box 100 wide, words of 101 pass and words of 101.5
        // are reported. The edges are compared in the screen's coordinates, and only left and
        // right.
        if (item->property("contentWidth").toReal() > item->width() + 1 || box.left() < 0
            || box.right() > screen->width())
            words << item->property("text").toString();
    }
    for (const QQuickItem *child : item->childItems())
        words << overflowsIn(child, screen);
    return words;
}

} // namespace

// The base is complete before `id` is initialised, so logIn() can run here and a Guest has its
// user id from the start.
Guest::Guest(hall::Hall &hall, const QString &name, StartOptions options)
    : TestClient(hall, std::move(options)), id(logIn()), m_hall(hall)
{
    using namespace PanelId;
    // Registered before any enter(), so that the table finds these classes when it makes its
    // panels.
    for (const char *panel : {Menu, BringIn, Approval, PlayerCard, RoomRecord, LastHands, RoomOver, Distances, Marquee})
        app().partConfig().addToSubGame<PanelStandIn>(panel);
    hall.accounts().change(id, [&](hall::Account &account) { account.name = name; });
    settle();
}

void Guest::enter(hall::Room &room)
{
    // On the command of a return, which the lobby leaves alone.
    SocketManager &net = app().getNetManager();
    const auto open = [&](const game_pb::StartGameMsgAck &answer, const Frame &) {
        app().enterTable({SubGameConfig::GAME_ID, std::make_shared<game_pb::TableInfo>(answer.tableinfo())});
    };
    net.registerMsgListener<game_pb::StartGameMsgAck>(MSG_REQUEST_START_GAME_ACK, open, this);
    // The listener must be in place by now: welcome() sends the answer on which it opens the
    // table.
    m_hall.rooms().enter(id, room.number());
    room.welcome(id, MSG_REQUEST_START_GAME_ACK, SubGameConfig::GAME_ID);
    if (!waitFor([this] { return scene() == "TablePart"; }))
        qFatal("the table didn't open");
    // The listener serves this one entry. If it stayed, a later answer of the same kind would open
    // a table again.
    net.clearMsgListener(this);
}

void Guest::settleIn(hall::Room &room, hall::Seat seat, hall::Chips chips)
{
    // Must come first, as it puts him in the room and opens the table whose panels are closed
    // below. Seat and chips are then given in the hall, without a request from the client.
    enter(room);
    room.sit(id, seat);
    room.grantChips(id, chips);
    settle();
    table().panels()->close(PanelId::BringIn); // as the dialog itself does when the chips come
    table().panels()->closeNotice();
}

void Guest::apply(qint64 chips)
{
    table().buyIn()->OnOpenBringInPay(chips);
    table().panels()->close(PanelId::BringIn);
    settle();
}

bool Guest::isOpen(const QString &panelId)
{
    const PartBase *panel = table().getPart(panelId);
    // A panel can exist without being active, so finding it isn't enough.
    return panel && panel->isActivate();
}

QString Guest::buttons()
{
    QStringList buttons;
    for (const char *name :
         {"fight_giveup_btn", "fight_genzhu_btn", "fight_jiazhu_btn", "fight_bipai_btn", "btn_see_card"}) {
        QStringList words = texts(name);
        // texts() gives the top-most first, so "10", "Blind" is turned into "Blind 10".
        std::ranges::reverse(words); // the price lies on top
        if (!words.isEmpty())
            buttons << words.join(' ');
    }
    return buttons.join(", ");
}

QStringList Guest::overflowingTexts()
{
    const QQuickItem *screen = item("TableScene");
    return overflowsIn(screen, screen);
}

bool Guest::awaitTurn()
{
    return passUntil([this] { return table().turn()->isOwn(); });
}

hall::Room &AtTable::openRoom(hall::UserId owner, const hall::RoomTerms &terms)
{
    // Set before the room is opened, so that it starts without bots.
    hall().rooms().setBotsPerRoom(0);
    return hall().rooms().open(owner, terms);
}

hall::UserId AtTable::addBot(hall::Room &room, const QString &name, hall::Seat seat, hall::Chips chips)
{
    const hall::UserId bot = hall().rooms().addScriptedBot(room);
    hall().accounts().change(bot, [&](hall::Account &account) { account.name = name; });
    hall().accounts().addGold(bot, chips);
    room.sit(bot, seat);
    // With 0 the bot sits without chips, as addApplicant() needs it.
    if (chips > 0)
        room.grantChips(bot, chips);
    settle();
    return bot;
}

hall::UserId AtTable::addApplicant(hall::Room &room, const QString &name, hall::Seat seat, hall::Chips chips)
{
    const hall::UserId bot = addBot(room, name, seat, 0);
    // The gold comes after the bot has sat down with nothing. The chips are then asked for by a
    // buy-in operation instead of being granted, which leaves the request to the owner.
    hall().accounts().addGold(bot, chips);
    act(room, bot, RoomConfig::GAME_BUY_IN, chips);
    return bot;
}

void AtTable::act(hall::Room &room, hall::UserId player, int operation, qint64 value)
{
    room.operate(player, operation, value);
    settle();
}

void AtTable::push(const Guest &to, CommandId command, const google::protobuf::Message &message)
{
    hall().notices().push(to.id, command, message);
    settle();
}

int AtTable::countRequests(int operation)
{
    // Despite its name, this command carries the players' requests here. It is checked first, so
    // that only bodies of that type are parsed.
    return int(std::ranges::count_if(hall().levers().requests(), [operation](const Frame &frame) {
        return frame.command == MSG_PLAYER_OPERATION_RESP
               && parseBody<game_pb::PlayerTableOperationMsg>(frame)->operation() == operation;
    }));
}
