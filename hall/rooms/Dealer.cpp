/*
 * Drives a hand as a chain of steps: deal() creates it, act() passes a player's move to the
 * Betting rules, and announce() tells the clients and opens a gap in which they show the step.
 * When the gap ends, endGap() looks at the stage and resolves an all-in, compares everybody,
 * settles, or lets play go on with the moves held back meanwhile. Three timers run beside this:
 * the gap, the actor's deadline and his automatic follow. The hand itself lives in the room and is
 * gone after settle(), which can happen inside a call to announce().
 */
#include "hall/rooms/Dealer.h"

#include "hall/rooms/RoomView.h"
#include "protocol/TableCommands.h"
#include "protocol/TableOperations.h"

using namespace TableCommands;
using namespace TableOperations;

namespace hall {
namespace {

using Stage = Betting::Stage;

// What a client needs to show each step
constexpr Milliseconds firstHandTip = 2s;
constexpr Milliseconds dealPerPlayer = 360ms;
constexpr Milliseconds dealEnd = 450ms;
constexpr Milliseconds lookGap = 250ms;
constexpr Milliseconds compareGap = 3s;
constexpr Milliseconds verdictGap = 2s;

constexpr Milliseconds automaticFollowDelay = 1s;
constexpr int mostHandsMissed = 2;
constexpr int voiceCount = 100;

// The player who comes first in order after the old banker, so the role passes on even if the old
// banker isn't dealt in.
Seat bankerAfter(Seat banker, const std::vector<Contender> &players)
{
    return std::ranges::min(players, {}, [banker](const Contender &player) { return player.orderAfter(banker); }).seat;
}

void addBet(hand::PlayerOprtNotify &notice, const Betting &betting, const Contender &contender)
{
    hand::BetResult &bet = *notice.mutable_betresult();
    bet.set_playerpos(contender.seat);
    bet.set_singlebet(betting.stake());
    bet.set_betsum(betting.pot());
    bet.set_playersumbet(contender.putIn);
    bet.set_playerchips(contender.chips - contender.taken);
}

void addOutcome(hand::PlayerOprtNotify &notice, const Betting &betting, ActionResult ifOver,
                ActionResult otherwise = PlayGoesOn)
{
    const bool isOver = betting.stage() == Stage::Over;
    notice.set_result(isOver ? ifOver : otherwise);
    // The message has room for one winner, so only the first is named even if several share the
    // pot.
    if (isOver)
        notice.mutable_compareresult()->set_winerpos(betting.winners().front());
}

} // namespace

Dealer::Dealer(RoomState &room, RoomServices &services, const Announcer &announcer)
    : m_room(room), m_services(services), m_announcer(announcer)
{
}

void Dealer::deal()
{
    std::vector<Contender> players = playersReady();
    const auto watches = [this](const Member &member) { return !member.playsByItself && isPresent(member); };
    if (players.size() < 2 || std::ranges::none_of(m_room.members, watches))
        return;
    for (const Contender &player : players) {
        Member &member = *m_room.member(player.id);
        member.isDealtIn = true;
        // Counts hands in a row that he was dealt while away; one hand dealt in his presence sets
        // it back to 0.
        member.handsMissed = isPresent(member) ? 0 : member.handsMissed + 1;
    }
    handOutCards(players);

    // Read before the banker is chosen below: no banker yet means that no hand was played, and the
    // room's time starts with this one.
    const bool isFirst = m_room.banker == noSeat;
    if (isFirst) {
        m_room.startedAt = Clock::sinceEpoch();
        m_room.endsAt = m_room.startedAt + m_room.terms.duration;
    }
    m_room.banker = bankerAfter(m_room.banker, players);
    m_room.hand.emplace(players, m_room.banker, m_room.terms.ante, m_room.terms.roundLimit);
    // The first turn opens when the deal has been shown. For a first hand with three players that
    // is 2000 + 3 * 360 + 450 = 3530 ms, before the pace is applied. The hand must exist by now,
    // because timeTurn() asks it who acts.
    timeTurn(m_services.pace.gap((isFirst ? firstHandTip : 0ms) + dealPerPlayer * std::ssize(players) + dealEnd));
    for (const UserId receiver : m_announcer.audience())
        m_announcer.send(receiver, MSG_GAME_START_NOTIFY, m_announcer.viewOf(receiver).handStart(isFirst));
}

// During a gap nothing is carried out. A look or a pack is held back for anyone still in the hand,
// other moves only for the player whose turn it is. Held moves come through here again when the
// gap ends, so those that no longer fit are dropped then.
void Dealer::act(UserId id, int operation)
{
    const Contender *contender = stillIn(id);
    if (!contender)
        return;
    if (!m_gap.isRunning())
        perform(*contender, operation);
    else if (operation == GAME_SEE || operation == GAME_PACK || id == m_room.actor())
        m_heldBack.emplace_back(id, operation);
}

void Dealer::switchAutomaticFollow(Member &member)
{
    member.followsAutomatically = !member.followsAutomatically;
    m_announcer.echo({member.id}, GAME_AUTO_FOLLOW, member, member.followsAutomatically);
    // If it is his turn already, the timer must start or stop now, as otherwise the switch would
    // take effect only on his next turn.
    if (member.id == m_actor)
        timeAutomaticFollow();
}

void Dealer::withdraw(UserId id)
{
    const auto isCompared = [this, id] {
        const Contender *contender = m_room.contenderOf(*m_room.member(id));
        return m_gap.isRunning() && contender && (contender->isIn || contender->isShown);
    };
    // Ending one gap may announce a result and open the next, hence the loop. It can also settle
    // the hand, so the contender is looked up afresh each time and once more before he packs.
    while (isCompared())
        endGap();
    if (const Contender *contender = stillIn(id))
        pack(*contender);
}

void Dealer::voidHand()
{
    m_deadline.stop();
    m_automaticFollow.stop();
    m_gap.stop();
    m_heldBack.clear();
    // With no actor remembered, whoever opens the next hand counts as a new turn in timeTurn(),
    // even if he also acted last in this one.
    m_actor = 0;
    m_room.hand.reset();
    for (Member &member : m_room.members) {
        member.isDealtIn = false;
        member.followsAutomatically = false;
    }
}

bool Dealer::isPresent(const Member &member) const
{
    return m_services.account(member.id).isBot() || m_services.switchboard.isOnline(member.id);
}

std::vector<Contender> Dealer::playersReady() const
{
    std::vector<Contender> players;
    for (const Member &member : m_room.members) {
        // An absent player is still dealt two hands, with his count going from 0 to 1 to 2, and is
        // then left out until he is back.
        const bool isAway = !isPresent(member) && member.handsMissed >= mostHandsMissed;
        if (member.isSeated() && !m_room.mustBringChips(member) && !isAway)
            players.push_back({.id = member.id, .seat = member.seat, .chips = m_room.chipsOf(member.id)});
    }
    return players;
}

void Dealer::handOutCards(std::vector<Contender> &players)
{
    // Cards set for the next deal are used once. They are taken out of the shuffled deck first, so
    // that no card is dealt twice; seats without set cards draw three in a row from the rest.
    const Deal given = std::exchange(m_services.nextDeal, {});
    std::vector<Card> deck = shuffledDeck(m_services.random);
    for (const auto &[seat, cards] : given) {
        for (const Card card : cards)
            std::erase(deck, card);
    }
    auto next = deck.begin();
    for (Contender &player : players)
        player.cards = given.contains(player.seat) ? given.at(player.seat) : ThreeCards{*next++, *next++, *next++};
}

void Dealer::perform(const Contender &contender, int operation)
{
    const Choices may = m_room.hand->choicesOf(contender);
    if (operation == GAME_SEE && may.look)
        look(contender);
    else if (operation == GAME_PACK && may.pack)
        pack(contender);
    else if ((operation == GAME_BLIND || operation == GAME_CHAAL) && may.follow)
        bet(contender, contender.hasLooked ? GAME_CHAAL : GAME_BLIND, &Betting::follow);
    else if (operation == GAME_PUT_IN && may.raise)
        bet(contender, operation, &Betting::raise);
    else if (operation == GAME_ALL_IN && may.allIn)
        bet(contender, operation, &Betting::goAllIn, compareGap);
    else if ((operation == GAME_SHOW && may.show) || (operation == GAME_SIDE_SHOW && may.sideShow))
        compare(contender, operation);
}

// The cards go to him alone, while the others learn only that he looked. His turn isn't used up by
// it, so timeTurn() adds the short gap to his time.
void Dealer::look(const Contender &contender)
{
    m_room.hand->look(contender.id);
    hand::RespShowCard answer;
    answer.set_result(1);
    *answer.mutable_playercard() = m_announcer.viewOf(contender.id).cardsOf(contender);
    m_announcer.send(contender.id, MSG_SHOW_RESP, answer);
    m_announcer.echo(m_announcer.audience(contender.id), GAME_SEE, *m_room.member(contender.id));
    if (m_services.isPlain)
        emit acted();
    else
        announce(noticeOf(GAME_SEE, &contender), lookGap);
}

void Dealer::pack(const Contender &contender)
{
    m_room.hand->pack(contender.id);
    Notify notice = noticeOf(GAME_PACK, &contender);
    addOutcome(notice, *m_room.hand, HandEnds);
    // Without a gap the hand may be settled and reset before this returns, so the contender must
    // not be used afterwards.
    announce(notice, 0ms);
}

void Dealer::bet(const Contender &contender, int operation, void (Betting::*move)(), Milliseconds gap)
{
    // The move names no player: Betting applies it to whoever's turn it is. The stakes are read
    // afterwards, so the notice shows them as they are after the bet.
    std::invoke(move, *m_room.hand);
    Notify notice = noticeOf(operation, &contender);
    addBet(notice, *m_room.hand, contender);
    announce(notice, gap);
}

void Dealer::compare(const Contender &contender, int operation)
{
    const Duel duel = m_room.hand->compare();
    Notify notice = noticeOf(operation, &contender);
    addBet(notice, *m_room.hand, contender);
    addOutcome(notice, *m_room.hand, HandEnds);
    // Replaces the winner that addOutcome() may have set, since here the winner and loser of the
    // duel are to be shown, also when play goes on.
    notice.mutable_compareresult()->set_winerpos(duel.winner);
    notice.mutable_compareresult()->set_loserpos(duel.loser);
    announce(notice, operation == GAME_SHOW ? verdictGap : compareGap);
}

void Dealer::resolveAllIn()
{
    const Contender &asker = m_room.hand->resolveAllIn();
    // If the one who went all in is still in after the compare, the hand is over and the
    // settlement tells the result. Otherwise the clients are told that he is out.
    if (asker.isIn)
        return settle();
    Notify notice = noticeOf(GAME_PACK, &asker);
    addOutcome(notice, *m_room.hand, AllInLostAndHandEnds, AllInLost);
    announce(notice, m_room.actor() ? 0ms : verdictGap); // who acts next needn't wait for it
}

void Dealer::compareAll()
{
    m_room.hand->compareAll();
    Notify notice = noticeOf(GAME_AUTO_SHOW, nullptr);
    addOutcome(notice, *m_room.hand, HandEnds);
    announce(notice, verdictGap);
}

// The order matters: every receiver's view is made while the hand still exists, the scores go into
// the purses, and only then is the hand dropped. settled() comes last, when nobody is dealt in any
// more.
void Dealer::settle()
{
    const HandRecord &record = m_room.records.emplace_back(Clock::sinceEpoch(), m_room.hand->contenders());
    m_services.winRates.count(record);
    for (const UserId receiver : m_announcer.audience())
        m_announcer.send(receiver, MSG_GAME_OVER_NOTIFY, m_announcer.viewOf(receiver).settlement());
    for (const Contender &contender : record.contenders)
        m_room.purses[contender.id].chips += contender.score();
    voidHand();
    emit settled();
}

/// Going all in is never done for him: the switch goes off, and the choice is his.
void Dealer::followAutomatically()
{
    Member &member = *m_room.member(m_actor);
    if (!m_room.hand->choicesOf(*m_room.hand->actor()).follow)
        switchAutomaticFollow(member);
    else if (isPresent(member))
        act(member.id, GAME_CHAAL);
    else
        timeAutomaticFollow(); // he may be back in time
}

Dealer::Notify Dealer::noticeOf(int operation, const Contender *contender) const
{
    Notify notice;
    notice.set_opttype(operation);
    notice.set_playerindex(contender ? contender->id : 0);
    notice.set_pos(contender ? contender->seat : noSeat);
    notice.set_result(PlayGoesOn);
    notice.set_random(m_services.draw(0, voiceCount - 1));
    return notice;
}

void Dealer::announce(Notify notice, Milliseconds gap)
{
    gap = m_services.pace.gap(gap);
    // Comes before the view is added, so that the notice is filled from a room that already knows
    // the new actor and opening time.
    timeTurn(gap);
    notice.MergeFrom(m_announcer.viewOf(0).afterAction(int(notice.opttype())));
    m_announcer.sendToAll(MSG_PLAYER_OPERATION_NOTIFY, notice);
    emit acted();
    if (gap > 0ms)
        m_gap.once(gap, [this] { endGap(); });
    else
        endGap();
}

/// A new actor gets his whole time, which never begins before the deal has ended. One who still thinks
/// keeps what he has left, and the gap on top.
void Dealer::timeTurn(Milliseconds gap)
{
    // Compares the actor before this call with the one now. A new turn opening at 12 s keeps that
    // time even if the move before it came at 10 s. For the same actor, a turn that opened at 5 s
    // moves to 5.25 s after a gap of 250 ms, and his deadline moves with it.
    const bool isNewTurn = std::exchange(m_actor, m_room.actor()) != m_room.actor();
    m_room.turnOpensAt = (isNewTurn ? std::max(Clock::now(), m_room.turnOpensAt) : m_room.turnOpensAt) + gap;
    if (m_actor)
        m_deadline.once(m_room.turnOpensAt + turnTime - Clock::now(), [this] { act(m_actor, GAME_PACK); });
    else
        m_deadline.stop();
    timeAutomaticFollow();
}

void Dealer::timeAutomaticFollow()
{
    // When the turn has long been open this is 0, so a retry for an absent player comes one second
    // later.
    const Milliseconds untilOpen = std::max(m_room.turnOpensAt - Clock::now(), 0ms);
    if (m_actor && m_room.member(m_actor)->followsAutomatically)
        m_automaticFollow.once(untilOpen + automaticFollowDelay, [this] { followAutomatically(); });
    else
        m_automaticFollow.stop();
}

void Dealer::endGap()
{
    m_gap.stop();
    switch (m_room.hand->stage()) {
    case Stage::AllIn:
        return resolveAllIn();
    case Stage::RoundsUsedUp:
        return compareAll();
    case Stage::Over:
        return settle();
    case Stage::Turns:
        // The list is emptied before the moves are played, because a move may open a new gap, and
        // act() then puts the remaining ones back into it.
        for (const auto &[id, operation] : std::exchange(m_heldBack, {}))
            act(id, operation);
    }
}

const Contender *Dealer::stillIn(UserId id) const
{
    const Member *member = m_room.member(id);
    const Contender *contender = member ? m_room.contenderOf(*member) : nullptr;
    return contender && contender->isIn ? contender : nullptr;
}

} // namespace hall
