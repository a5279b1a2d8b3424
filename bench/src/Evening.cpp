/*
 * Plays a game between an owner and a guest in a hall, causes one random trouble after another,
 * and checks that both clients get over it. playUpTo() plays on for a while, picks a trouble, then
 * lets recover() wait until both players are back and their screens agree with the room. Time
 * passes in step(), which compares the screens once after a change of the room, watches that turns
 * don't drag on and presses buttons for the players. onRoomChanged() keeps the times and flags
 * that step() goes by.
 */
#include "Evening.h"

#include "Figures.h"
#include "net/SocketManager.h"
#include "protocol/SocketConfig.h"
#include "protocol/TableCommands.h"
#include "support/Patience.h"
#include "support/RoomSteps.h"

namespace {

constexpr Milliseconds tick = 250ms;
constexpr Milliseconds timeToShow = 750ms; // what has happened in the hall is on the screens after this
constexpr Milliseconds timeToThink = 1500ms;
constexpr Milliseconds timeToCatchUp = 20s; // with all that a stalled line hands over at once
constexpr Milliseconds timeToComeBack = 20s;
constexpr Milliseconds timeToBeMissed = 120s;
constexpr Milliseconds busyTime = 60s;
constexpr Milliseconds usualTurn = 10s;
constexpr Milliseconds longestLull = 600s;
constexpr int largestPiece = 40;
constexpr hall::Chips smallPurse = 30; // gone after a few hands
constexpr int pressesBetweenBuyIns = 20;

} // namespace

Evening::Evening(hall::Hall &hall, quint32 seed, bool isPlain)
    : m_hall(hall), m_random(seed), m_owner(hall, m_random()), m_guest(hall, m_random()),
      m_room(m_owner.host(2, smallPurse).state()), m_isPlain(isPlain)
{
    if (isPlain)
        hall.rooms().leaveOutExtras();
    // An entry for each player from the start: toldTo() reads it with at(), perhaps before the
    // first frame has come.
    for (Regular *player : m_players) {
        m_told[player] = {};
        // Notes the room's state at the moment a player hears of a start or an action. toldTo()
        // later sets that against the present to see what he may have missed.
        const auto onFrame = [this, player](const Frame &frame) {
            if (frame.command == TableCommands::MSG_GAME_START_NOTIFY
                || frame.command == TableCommands::MSG_PLAYER_OPERATION_NOTIFY)
                m_told[player] = situation();
        };
        QObject::connect(&player->app().getNetManager(), &SocketManager::frameReceived, &m_watching, onFrame);
    }
    hall::Room &room = *hall.rooms().find(m_room.number);
    // Connected before the guest joins, so that no change from his joining is missed.
    QObject::connect(&room, &hall::Room::changed, &m_watching, [this] { onRoomChanged(); });
    m_guest.join(room);
}

void Evening::playUpTo(int goal)
{
    static constexpr Trouble kinds[] = {{"a cut", &Evening::cutOne},
                                        {"a cut on the way back", &Evening::cutTwice},
                                        {"a cut inside a frame", &Evening::cutInsideFrame},
                                        {"a request lost on the way back", &Evening::loseRequest},
                                        {"refused connections", &Evening::refuse},
                                        {"a stall", &Evening::stall},
                                        {"split frames", &Evening::split},
                                        {"a time in the background", &Evening::sendToBackground},
                                        {"late answers", &Evening::answerLate},
                                        {"a forgotten login", &Evening::forgetLogins},
                                        {"a pause", &Evening::pauseGame},
                                        {"a change of seats", &Evening::standUp}};
    while (hands() < goal) {
        playFor(between(0s, 20s));
        const Trouble &trouble = kinds[m_random.bounded(int(std::size(kinds)))];
        ++m_troubles;
        m_trouble = trouble.name;
        // Keeps step() from comparing screens and timing turns until recover() sets it again.
        m_lineIsSound = false;
        std::invoke(trouble.cause, this);
        recover();
        m_hall.levers().forgetRequests();
    }
}

void Evening::checkBooks() const
{
    // With 12 hands finished and one running, 13 must have been dealt.
    check(m_dealt == hands() + m_handRuns, QString("%1 hands were dealt").arg(m_dealt));
    hall::Chips scores = 0;
    // What one wins another loses, so all scores of the room add up to 0.
    for (const auto &[id, purse] : m_room.purses)
        scores += purse.score();
    check(scores == 0, QString("wins and losses differ by %1").arg(scores));
}

void Evening::cutOne()
{
    m_hall.levers().closeConnection(anybody().id());
}

void Evening::cutTwice()
{
    // One delay for each player. The second cut comes up to 3 s after the first, so it may fall
    // while these requests still wait.
    m_hall.levers().delay(TableCommands::MSG_REQUEST_START_GAME, between(1s, 3s), int(m_players.size()));
    m_hall.levers().closeConnections();
    playFor(between(0s, 3s));
    m_hall.levers().closeConnections();
}

void Evening::cutInsideFrame()
{
    const QByteArray frame = Frame{TableCommands::MSG_PLAYER_OPERATION_NOTIFY, 0, 0, "never complete"}.encode();
    // At least one byte and at most all but the last, since bounded() leaves out its upper end: of
    // 30 bytes, 1 to 29 are sent.
    m_hall.levers().sendBytes(frame.first(m_random.bounded(1, int(frame.size()))));
    settle();
    m_hall.levers().closeConnections();
}

void Evening::loseRequest()
{
    m_hall.levers().ignore(m_random.bounded(2) ? SocketConfig::REQ_LOGIN : TableCommands::MSG_REQUEST_START_GAME, 1);
    cutOne();
}

void Evening::refuse()
{
    m_hall.levers().refuseConnections();
    m_hall.levers().closeConnections();
    playFor(between(1s, 70s));
    m_hall.levers().refuseConnections(false);
}

void Evening::stall()
{
    m_hall.levers().freeze();
    playFor(between(1s, 30s));
    m_hall.levers().freeze(false);
    playFor(timeToCatchUp);
}

void Evening::split()
{
    m_hall.levers().splitFrames(m_random.bounded(1, largestPiece));
    cutOne(); // for the longest frames of all
    // The players come back while frames still arrive in pieces of 1 to 39 bytes, and then play on
    // like that for a while.
    recover();
    playFor(between(5s, 20s));
    m_hall.levers().splitFrames(0);
}

void Evening::sendToBackground()
{
    MyApp &app = anybody().app();
    app.onEnterBackground();
    // Not playFor(), so that nobody presses a button or has his screen compared while the app is
    // away.
    pass(between(1s, 40s));
    app.onEnterForeground();
}

/// The game server is busy, but its gateway isn't.
void Evening::answerLate()
{
    using namespace TableCommands;
    hall::Levers &levers = m_hall.levers();
    // Taken before the delays and compared at the end: a client that logs in again meanwhile took
    // slowness for a dead line.
    const int logins = levers.count(SocketConfig::REQ_LOGIN);
    const Milliseconds late = between(3s, 12s);
    const auto requests = {MSG_PLAYER_OPERATION_RESP, MSG_GAME_GAME_OPERTAION, MSG_REQUEST_START_GAME};
    for (const CommandId request : requests)
        levers.delay(request, late);
    playFor(busyTime);
    pass(late + timeToShow); // what is on its way must not be overtaken
    for (const CommandId request : requests)
        levers.release(request);
    check(levers.count(SocketConfig::REQ_LOGIN) == logins, "a player has given up a busy server");
}

/// The game server was restarted behind its gateway.
void Evening::forgetLogins()
{
    m_hall.levers().forgetLogins();
    const auto isKnown = [this](const Regular *player) { return m_hall.switchboard().isOnline(player->id()); };
    playUntil([&] { return std::ranges::all_of(m_players, isKnown); }, timeToBeMissed,
              "a player isn't logged in again");
}

void Evening::pauseGame()
{
    m_owner.choose("lang_btn_pause"); // he starts again as soon as he sees the button
}

void Evening::standUp()
{
    anybody().choose("lang_btn_standup");
    playFor(timeToCatchUp); // a compare that he leaves is decided at once
}

void Evening::recover()
{
    playUntil([this] { return isBack(m_owner) && isBack(m_guest); }, timeToComeBack, "a player doesn't get back");
    m_lineIsSound = true;
    // Called by hand, as the room may not have changed meanwhile. It clears m_compared, so that a
    // fresh comparison is due, and starts the time to show anew. A running hand isn't counted
    // twice, because m_handRuns is already set.
    onRoomChanged();
    const int before = m_comparisons;
    playUntil([&] { return m_comparisons > before; }, longestLull, "the game doesn't go on");
}

void Evening::playFor(Milliseconds span)
{
    for (const Milliseconds end = Clock::now() + span; Clock::now() < end;)
        step();
}

void Evening::playUntil(const std::function<bool()> &condition, Milliseconds limit, const QString &complaint)
{
    settle();
    // The condition is looked at before the limit, so one that the last step has met passes even
    // if the time is just over.
    for (const Milliseconds end = Clock::now() + limit; !condition(); step())
        check(Clock::now() < end, complaint);
}

void Evening::step()
{
    pass(tick);
    if (m_lineIsSound && isAtRest()) {
        if (!std::exchange(m_compared, true))
            compareScreens();
        // Counted from the later of the last change and the opening of the turn: changed at 5 s,
        // opened at 7 s and a limit of 10 s gives 17 s.
        check(Clock::now() < std::max(m_changedAt, m_room.turnOpensAt) + longestTurn(), "a player can't take his turn");
    }
    if (Clock::now() >= m_playedAt + timeToThink) {
        m_playedAt = Clock::now();
        // One time in 20, on average, a player asks for more instead of playing.
        for (Regular *player : m_players)
            m_random.bounded(pressesBetweenBuyIns) == 0 ? player->askForMore() : player->play();
    }
}

void Evening::onRoomChanged()
{
    m_changedAt = Clock::now();
    m_compared = false;
    // Only the step from no hand to a hand counts as a deal; further changes during it add
    // nothing.
    const bool ran = std::exchange(m_handRuns, m_room.hand.has_value());
    m_dealt += m_handRuns && !ran;
}

/// Somebody is thinking, and the clients have had their time to show all that went before.
bool Evening::isAtRest() const
{
    return m_room.actor() && Clock::now() >= std::max(m_changedAt, m_room.turnOpensAt) + timeToShow;
}

/// Who doesn't know that it is his turn, or that he can't pay any more, lets his time pass.
Milliseconds Evening::longestTurn() const
{
    // If no player is found, or the actor knows about the looks, the usual 10 s hold. One who
    // doesn't may let his whole time run out, which takes hall::turnTime and a moment to show.
    const auto actor = std::ranges::find(m_players, m_room.actor(), &Regular::id);
    return actor == m_players.end() || toldTo(**actor).looks ? usualTurn : hall::turnTime + timeToShow;
}

/// By what he sees: nothing tells him to wait any more.
bool Evening::isBack(Regular &player) const
{
    return isAtTable(player) && !player.reads(player.app().rootPart().text("reconnecting"))
           && !player.sees("LBLoadingLayer") && !player.sees("LBTipsLayer");
}

void Evening::compareScreens()
{
    for (Regular *player : m_players) {
        if (!m_room.member(player->id())->isSeated())
            continue; // he was away with no chips left, and is about to sit down again
        const QStringList wrong = differences(*player, player->id(), m_room, m_hall.accounts(), toldTo(*player));
        check(wrong.isEmpty(), (player == &m_owner ? "the owner's " : "the guest's ") + wrong.join("; "));
        ++m_comparisons;
    }
}

Evening::Situation Evening::situation() const
{
    if (!m_room.hand)
        return {};
    return {.hand = hands(),
            .actor = m_room.actor(),
            .pot = m_room.pot(),
            .countIn = m_room.hand->countIn(),
            .looks = std::ranges::count_if(m_room.hand->contenders(), &hall::Contender::hasLooked)};
}

Told Evening::toldTo(const Regular &player) const
{
    if (!m_isPlain)
        return {};
    Situation told = m_told.at(&player);
    const Situation now = situation();
    // Compared twice. With the looks as told, equality means that he missed nothing; with the
    // present looks put in, it means that he knows the turn at least. Told of 0 looks with 1 now
    // and all else equal, he gets looks false and turn true.
    const bool knowsLooks = told == now;
    told.looks = now.looks;
    return {.turn = told == now, .looks = knowsLooks, .extras = false};
}

void Evening::check(bool holds, const QString &complaint) const
{
    if (holds)
        return;
    m_players.front()->shot("owner");
    m_players.back()->shot("guest");
    require(false, QString("in hand %1, after %2: %3").arg(hands() + 1).arg(m_trouble, complaint));
}

Regular &Evening::anybody()
{
    return *m_players[m_random.bounded(int(m_players.size()))];
}

Milliseconds Evening::between(Milliseconds least, Milliseconds most)
{
    // The upper end is left out: 1 s to 3 s gives 1000 to 2999 ms.
    return Milliseconds(m_random.bounded(int(least.count()), int(most.count())));
}
