/*
 * Runs one table from its opening to its close: it hands requests to the Cashier or the Dealer and
 * then decides what comes next. The main loop goes through proceed(), which deals; when the Dealer
 * reports the hand settled, rest() waits out the pause and proceed() deals again or ends the room.
 * The helpers all work on the same m_state, and commit() stores it and tells listeners. A second
 * timer watches the closing time apart from that loop.
 */
#include "hall/rooms/Room.h"

#include "hall/Notices.h"
#include "hall/rooms/RoomStore.h"
#include "hall/rooms/RoomView.h"
#include "kyd_gameconfig.pb.h"
#include "model/games/SubGameConfig.h"
#include "protocol/MsgResult.h"
#include "protocol/SocketConfig.h"
#include "protocol/TableCommands.h"
#include "protocol/TableOperations.h"

using namespace TableCommands;
using namespace TableOperations;

namespace hall {
namespace {

constexpr int marqueeFromPlayer = 2;

// No message tells whether he reads English or Hindi, and a second notice would come 15 s after the first.
constexpr char lastHand[] = "Last hand · आख़िरी बाज़ी";
constexpr char handVoid[] = "Hand void, stake returned · बाज़ी रद्द, दांव वापस";
constexpr char seatToCome[] = "Seat free after this hand · इस बाज़ी के बाद सीट";

// The seat stays noSeat when the notice is about the whole room, as in disband(); leave() passes
// the seat that was given up.
game::PlayerGameOpertaionAck departure(int opid, Seat seat = noSeat)
{
    game::PlayerGameOpertaionAck notice;
    notice.set_opertaionid(opid);
    notice.set_tablepos(seat);
    return notice;
}

} // namespace

// Serves a new room as well as one restored after a restart. The helpers are given m_state, so it
// must stay declared before them in the class: members are built in order of declaration. A room
// that is over gets no timer.
Room::Room(RoomState state, RoomServices &services, RoomStore &store)
    : m_state(std::move(state)), m_services(services), m_store(store), m_announcer(m_state, services),
      m_cashier(m_state, services, m_announcer), m_dealer(m_state, services, m_announcer)
{
    connect(&m_cashier, &Cashier::seatForfeited, this, &Room::standUp);
    connect(&m_cashier, &Cashier::chipsBrought, this, &Room::proceed);
    connect(&m_cashier, &Cashier::applicationsChanged, this, &Room::commit);
    connect(&m_cashier, &Cashier::answered, this, &Room::buyInAnswered);
    connect(&m_dealer, &Dealer::acted, this, &Room::changed);
    // Slots run in the order of their connection, so changed() goes out before losers are called
    // for chips.
    connect(&m_dealer, &Dealer::acted, this, [this] {
        if (m_services.isPlain)
            m_cashier.callLosers();
    });
    connect(&m_dealer, &Dealer::settled, this, &Room::rest);
    if (m_state.isOver)
        return;
    watchTime();
    if (m_state.isTimeOver()) // then it ends from the timer, when all who follow it can hear of that
        return;
    m_cashier.payOutUnseated(); // stakes left behind in a hand that a restart has made void
    m_cashier.serveSeats();
    // Walks over a copy and looks each member up again, since the Cashier's signals lead back into
    // this room, where standUp() changes members. The amount is set to 0 before apply(), so that
    // the application is made afresh.
    for (const Member &stored : std::vector(m_state.members)) {
        Member *member = m_state.member(stored.id);
        if (member && std::exchange(member->applied, 0) > 0) // it may be refused now
            m_cashier.apply(*member, stored.applied, Cashier::Approval::Needed);
    }
    proceed();
}

// He must be a member already, as the pointer isn't checked. It ends in proceed(), so an arrival
// can set off the next hand.
void Room::welcome(UserId id, CommandId command, GameId gameId)
{
    Member &member = *m_state.member(id);
    member.handsMissed = 0;
    m_announcer.snapshot(id, MsgResult::CMD_EXE_OK, command, gameId);
    m_cashier.remind(member);
    // Cleared as it is read, so he is told once.
    if (std::exchange(member.hasVoidHand, false))
        m_services.notices.marquee(id, handVoid);
    // The last hand comes first: after it no seat is worth waiting for, so he gets only one of the
    // two notices.
    if (m_state.hand && m_state.isTimeOver())
        m_services.notices.marquee(id, lastHand);
    else if (waitsForBotsSeat(member))
        m_services.notices.marquee(id, seatToCome);
    if (m_state.isManager(id) && !applicants().empty() && !m_services.isPlain)
        m_cashier.sendApplications(id);
    proceed();
}

// Somebody who isn't a member is ignored without an answer. Operations without a case of their own
// go to the Dealer.
void Room::operate(UserId id, int operation, qint64 value)
{
    Member *member = m_state.member(id);
    if (!member)
        return;
    switch (operation) {
    case GAME_SIT_DOWN:
        return sit(id, value);
    case GAME_STAND_UP:
        return standUp(id);
    case GAME_BUY_IN:
        return m_cashier.apply(*member, value, Cashier::Approval::Needed);
    case GAME_START:
        return start(id);
    case GAME_PAUSE:
        return pause(*member);
    case GAME_AUTO_FOLLOW:
        if (member->isDealtIn)
            m_dealer.switchAutomaticFollow(*member);
        return;
    default:
        return m_dealer.act(id, operation);
    }
}

void Room::sit(UserId id, qint64 seat)
{
    Member *member = m_state.member(id);
    if (!member)
        return;
    if (member->isSeated() && member->seat == seat)
        return; // a second tap
    if (member->isSeated())
        return m_announcer.refuse(id, "You already have a seat.");
    // The seat is still the client's 64-bit number here. It is cast to Seat only after it has
    // matched a free one from 1 to seatCount, so neither 0 nor a huge value gets through.
    if (std::ranges::count(m_state.freeSeats(), seat) == 0)
        return m_announcer.refuse(id, "This seat isn't free.");
    member->seat = Seat(seat);
    m_announcer.echo(m_announcer.audience(m_services.isPlain ? 0 : id), GAME_SIT_DOWN, *member);
    m_announcer.snapshot(id, MsgResult::SIT_DOWN_OK, MSG_PLAYER_ENTER_ROOM, SubGameConfig::GAME_ID);
    m_cashier.serveSeats();
    commit();
}

void Room::grantChips(UserId id, Chips chips)
{
    if (Member *member = m_state.member(id))
        m_cashier.apply(*member, chips, Cashier::Approval::Given);
}

void Room::answerBuyIn(UserId id, UserId applicant, bool agreed)
{
    if (checkManager(id))
        m_cashier.answer(id, applicant, agreed);
}

void Room::showPanel(UserId id, int opid)
{
    // An unknown opid gets no answer. checkManager() stands last in its condition, so that only
    // those who ask for the buy-in list can be refused.
    if (opid == GAME_OPERATION_ROOM_RECORD)
        m_announcer.send(id, MSG_GET_ROOMRECORD_RESP, m_announcer.viewOf(id).roomRecord());
    else if (opid == GAME_OPERATION_LAST_HANDS)
        m_announcer.send(id, MSG_GET_GAMERECORD_RESP, m_announcer.viewOf(id).lastHands());
    else if (opid == GAME_OPERATION_GET_BUY_IN_LIST && checkManager(id))
        m_cashier.sendApplications(id);
}

void Room::leave(UserId id)
{
    if (!m_state.member(id))
        return;
    // He packs while he is still a member, and the copy keeps his seat number for the notice after
    // he has been erased.
    const Member left = vacateSeat(id);
    std::erase_if(m_state.members, [id](const Member &member) { return member.id == id; });
    if (left.isSeated())
        m_announcer.sendToAll(MSG_DISSOLVE_NOTIFY, departure(GAME_OPERATION_PLAYER_LEFT_TABLE, left.seat));
    m_cashier.payOutUnseated();
    commit();
}

void Room::disband(UserId id)
{
    if (m_state.isOver || !checkManager(id) || m_state.isTimeOver())
        return;
    m_announcer.sendToAll(MSG_DISSOLVE_NOTIFY, departure(GAME_OPERATION_APPLY_CLOSE_VIP_ROOM));
    // With a hand running the deadline only moves to now, and the hand is played out. Without one,
    // even in the pause after a hand, the room closes at once.
    if (m_state.hand)
        endTime();
    else
        end();
}

void Room::endTime()
{
    m_closingTime.stop();
    // Moves the end forward, never back: if it is due at 12:00, a call at 11:40 sets 11:40 and one
    // at 12:03 keeps 12:00. From then on proceed() deals no further hand.
    m_state.endsAt = std::min(m_state.endsAt, Clock::sinceEpoch());
    if (m_state.hand)
        marquee(lastHand);
    proceed();
}

void Room::marquee(const QString &text, int loops, UserId sender)
{
    kyd_gameconfig_pb::ScrollMsg marquee;
    marquee.set_msg(text.toStdString());
    marquee.set_loopnum(loops);
    if (const Account *account = m_services.accounts.find(sender)) {
        marquee.set_type(marqueeFromPlayer);
        marquee.set_senduid(sender);
        marquee.set_sendusername(account->name.toStdString());
    }
    m_announcer.sendToAll(SocketConfig::MSG_GAME_SEND_SCROLL_MES, marquee);
}

void Room::admit(UserId id, bool playsByItself)
{
    if (m_state.member(id))
        return;
    m_state.members.push_back({.id = id, .playsByItself = playsByItself});
    m_state.visitors.insert(id);
    // Until the first hand, each newcomer gives the room a fresh hour: entries at 10:00 and 10:50
    // make it end at 11:50. The closing timer needn't be restarted, as it reads endsAt again when
    // it fires.
    if (m_state.startedAt == 0ms)
        m_state.endsAt = Clock::sinceEpoch() + timeToStart;
    commit();
}

// At a table full of people it is false, so that nobody is promised a seat without a bot in the
// room.
bool Room::waitsForBotsSeat(const Member &member) const
{
    return m_state.hand && !member.isSeated() && m_state.freeSeats().empty()
           && std::ranges::any_of(m_state.members, &Member::playsByItself);
}

bool Room::checkManager(UserId id) const
{
    if (!m_state.isManager(id))
        m_announcer.refuse(id, "Only the room's owner may do that.");
    return m_state.isManager(id);
}

void Room::start(UserId id)
{
    if (!checkManager(id))
        return;
    // The club's stricter right is asked for the first start only; to resume after a pause, being
    // a manager is enough.
    if (!m_state.isStarted && m_state.club && !m_state.club->mayStartGame(id))
        return m_announcer.refuse(id, "Only the club's owner starts games here.");
    m_state.isStarted = true;
    m_state.isPaused = false;
    m_announcer.echo(m_announcer.audience(), GAME_START, m_state.member(id) ? *m_state.member(id) : Member{id});
    proceed();
}

void Room::pause(const Member &member)
{
    if (!checkManager(member.id))
        return;
    if (!m_state.isStarted)
        return m_announcer.refuse(member.id, "The game hasn't started yet.");
    // Leaves a running hand alone and only keeps proceed() from dealing the next.
    m_state.isPaused = true;
    m_announcer.echo(m_announcer.audience(m_services.isPlain ? member.id : 0), GAME_PAUSE, member);
    commit();
}

void Room::standUp(UserId id)
{
    const Member left = vacateSeat(id);
    if (!left.isSeated())
        return;
    m_announcer.echo(m_announcer.audience(), GAME_STAND_UP, left);
    m_cashier.payOutUnseated();
    commit();
}

/// Returns him with the seat that he had, and nothing else.
Member Room::vacateSeat(UserId id)
{
    // This reference into m_state.members must survive withdraw(), which may settle the hand and
    // emit changed(). That is why listeners mustn't add or remove members on the spot.
    Member &member = *m_state.member(id);
    m_cashier.forget(member);
    m_dealer.withdraw(id);
    m_cashier.forget(member); // his pack may have ended the hand and left him short of chips
    const Seat seat = member.seat;
    // All else returns to its default, isDealtIn too: if he sits down again during the same hand,
    // he has no part in it.
    member = {.id = id, .playsByItself = member.playsByItself};
    return {.id = id, .seat = seat};
}

void Room::rest()
{
    // Set before commit(), so that the stored state is already the settlement. Until the timer
    // clears it, proceed() deals nothing and ends nothing, whoever calls it.
    m_state.isSettling = true;
    m_cashier.serveSeats();
    commit();
    m_betweenHands.once(m_services.pace.betweenHands, [this] {
        m_state.isSettling = false;
        proceed();
    });
}

/// Ends the room or deals the next hand, if it is time for either.
void Room::proceed()
{
    if (!m_state.isOver && !m_state.hand && !m_state.isSettling) {
        // Asked before the start and the pause, so that a paused room or one that never started
        // ends as well.
        if (m_state.isTimeOver())
            return end();
        if (m_state.isStarted && !m_state.isPaused)
            m_dealer.deal();
    }
    commit();
}

/// Looks again every 10 s: while the machine sleeps no timer runs, but the time of day does.
void Room::watchTime()
{
    // With 40 min left it waits 10 s, with 3 s left 3 s, and when overdue 0 ms.
    m_closingTime.once(std::clamp<Milliseconds>(m_state.endsAt - Clock::sinceEpoch(), 0ms, 10s), [this] {
        if (!m_state.isTimeOver())
            return watchTime();
        // One visit ends this exception for good, as visitors keeps those who have left.
        const bool isUnusedBotsTable = m_state.visitors.empty() && m_services.account(m_state.creator).isBot();
        if (!isUnusedBotsTable)
            return endTime();
        m_state.endsAt = Clock::sinceEpoch() + timeToStart; // the bot would only open the same again
        watchTime();
        commit();
    });
}

void Room::end()
{
    // The hand is made void first, while its players still have their seats, so that the scores
    // and the payout below come after the stakes have gone back.
    m_dealer.voidHand();
    m_betweenHands.stop();
    m_closingTime.stop();
    for (Member &member : m_state.members)
        m_cashier.forget(member);
    m_state.isOver = true;
    m_state.endsAt = std::min(m_state.endsAt, Clock::sinceEpoch()); // when it was due, however late that is noticed

    const std::vector<UserId> audience = m_announcer.audience();
    m_announcer.sendToAll(MSG_GAMEEND_NOTIFY, m_announcer.viewOf(0).finalScores());
    // Without seats all count as unseated, so payOutUnseated() covers everybody. The members may
    // be cleared only after it.
    for (Member &member : m_state.members)
        member.seat = noSeat;
    m_cashier.payOutUnseated();
    for (const UserId id : audience)
        m_services.switchboard.send(id, SocketConfig::MSG_GAME_VIP_ROOM_CLOSE, SubGameConfig::GAME_ID);
    m_state.members.clear();
    commit();
}

void Room::commit()
{
    m_store.save(m_state);
    emit changed();
}

} // namespace hall
