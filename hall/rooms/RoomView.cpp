/*
 * Fills the protocol's messages from the state of a room, as seen by one receiver, without
 * changing anything. The snapshot of the table, the start of a hand and its settlement all build
 * on player(), which adds a member's status and cards. Whatever message carries cards gets them
 * from visibleCards(), the one place that decides what the receiver may see. The messages about a
 * running or just finished hand dereference the room's hand, so they may be built only while there
 * is one; the record pages need only the room's records and accounts.
 */
#include "hall/rooms/RoomView.h"

#include "protocol/RoomEntry.h"
#include "protocol/TableOperations.h"

using namespace TableOperations;
using std::chrono::seconds;

namespace hall {
namespace {

enum ShowType { NotLooked = 1, Looked = 2 };

std::string percent(int rate)
{
    return std::to_string(rate) + '%';
}

// Shared by player() and finalScores(). The id goes out twice, as text and as a number.
void describe(game::PlayerInfo &info, const Account &account)
{
    info.set_uid(std::to_string(account.id));
    info.set_playerindex(account.id);
    info.set_name(account.name.toStdString());
    info.set_headimgurl(account.head.toStdString());
    info.set_sex(account.sex);
}

// Gives noSeat to somebody who isn't in the room. The score lists rely on that, as a purse can
// belong to a person who is no member, for example in a room from Rooms::addPast().
Seat seatOf(const RoomState &room, UserId id)
{
    const Member *member = room.member(id);
    return member ? member->seat : noSeat;
}

} // namespace

game::TableInfo RoomView::table() const
{
    const RoomTerms &terms = m_room.terms;
    game::TableInfo table;
    table.set_tablepos(seatOf(m_room, m_receiver));
    // Only a plain hall reports the settlement this way; otherwise phase() alone decides.
    const bool isSettling = m_services.isPlain && m_room.isSettling;
    table.set_tablestate(int(isSettling ? RoomPhase::Settlement : m_room.phase()));
    table.set_roomid(RoomEntry::privateRoomType);
    table.set_viptableid(m_room.number);
    table.set_roomname(terms.name.toStdString());
    table.set_creatorid(m_room.creator);
    table.set_creatorname(m_services.account(m_room.creator).name.toStdString());
    table.set_clubindex(m_room.club ? m_room.club->number().toStdString() : "");
    table.set_bottom(terms.ante);
    table.set_mixbuyin(terms.minBuyIn);
    table.set_maxbuyin(terms.maxBuyIn);
    table.set_gamedeadtime(terms.duration.count());
    table.set_isopengps(terms.checksLocation);
    table.set_bankerpos(m_room.banker);
    // Between hands there is no betting to ask, so the round is 0 and the stake is the ante.
    table.set_currentturn(m_room.hand ? m_room.hand->round() : 0);
    table.set_currentbottom(m_room.hand ? m_room.hand->stake() : terms.ante);
    table.set_currentchips(m_room.pot());
    // Onlookers are listed as well; player() gives them status 0.
    for (const Member &member : m_room.members)
        *table.add_players() = player(member);
    return table;
}

game::PlayerInfo RoomView::player(const Member &member) const
{
    const Account &account = m_services.account(member.id);
    // Null for a member who has no part in the current hand, hence the checks below.
    const Contender *contender = m_room.contenderOf(member);
    game::PlayerInfo info;
    describe(info, account);
    info.set_coin(account.gold);
    info.set_careerrate(percent(m_services.winRates.ever(member.id)));
    info.set_sevenrate(percent(m_services.winRates.lastSevenDays(member.id)));
    info.set_playertype(m_room.isManager(member.id));
    info.set_tablepos(member.seat);
    info.set_status(statusOf(member));
    info.set_currentchips(m_room.chipsOf(member.id));
    info.set_roundchips(contender ? contender->putIn : 0);
    // Somebody who is out of the hand gets no cards at all. For one who is still in, cards the
    // receiver may not see go out as blanks, so their number stays the same.
    if (contender && contender->isIn) {
        for (const Card card : visibleCards(*contender, false))
            info.add_cards(card);
    }
    return info;
}

hand::GameStartNotify RoomView::handStart(bool isFirst) const
{
    const Betting &betting = *m_room.hand;
    hand::GameStartNotify start;
    start.set_result(isFirst);
    start.set_bankerpos(m_room.banker);
    start.set_lunshu(betting.round());
    start.set_singlebet(betting.stake());
    start.set_sumbet(betting.pot());
    // Players and rules are added in step, so the rule at an index belongs to the player at the
    // same index. Those who weren't dealt in have no rule and must follow after this loop.
    for (const Contender &contender : betting.contenders()) {
        *start.add_playerarray() = player(*m_room.member(contender.id));
        *start.add_oprtrulearray() = ruleFor(contender);
    }
    for (const Member &member : m_room.members) {
        // Whoever was dealt in has been added above and would otherwise appear twice.
        if (!member.isDealtIn)
            *start.add_playerarray() = player(member);
    }
    return start;
}

hand::PlayerOprtNotify RoomView::afterAction(int operation) const
{
    const Betting &betting = *m_room.hand;
    hand::PlayerOprtNotify notify;
    notify.set_opttype(operation);
    // Nobody may be next, for example once the hand is over; noSeat says so.
    notify.set_nextplayerpos(betting.actor() ? betting.actor()->seat : noSeat);
    notify.set_lunshu(betting.round());
    for (const Contender &contender : betting.contenders())
        *notify.add_oprtrulearray() = ruleFor(contender);
    return notify;
}

hand::PlayerCard RoomView::cardsOf(const Contender &contender) const
{
    // Once the hand is over another rule applies: shown cards are visible to everybody, and the
    // receiver sees his own even if he never looked.
    const ThreeCards cards = visibleCards(contender, m_room.hand->stage() == Betting::Stage::Over);
    hand::PlayerCard message;
    message.set_playerindex(contender.id);
    message.set_playerpos(contender.seat);
    message.set_showtype(contender.hasLooked ? Looked : NotLooked);
    message.mutable_cardarray()->Add(cards.begin(), cards.end());
    // The type is sent only if the real cards are. Sent along with blanks, it would tell the
    // receiver how good a hidden hand is.
    message.set_cardtype(cards == contender.cards ? int(typeOf(cards)) : 0);
    return message;
}

hand::GameOverNotify RoomView::settlement() const
{
    hand::GameOverNotify over;
    over.set_result(1);
    for (const Seat winner : m_room.hand->winners())
        over.add_winnerposarray(winner);
    for (const Contender &contender : m_room.hand->contenders()) {
        hand::VIPOverData &data = *over.add_overdataarray();
        data.set_endsum(contender.score());
        data.set_playerpos(contender.seat);
        data.set_playerindex(contender.id);
    }
    for (const Member &member : m_room.members) {
        // A reference into the message, so the corrections below change the entry that has just
        // been added.
        game::PlayerInfo &info = *over.add_players() = player(member);
        // Contenders get the figures of the finished hand. One who is left with less than the ante
        // is also told to buy in, unless chips are promised to him or the room's time is up: with
        // an ante of 10, 9 chips set the flag and 10 don't.
        if (const Contender *contender = m_room.contenderOf(member)) {
            *over.add_playercard() = cardsOf(*contender);
            info.set_currentchips(contender->chips);
            // Replaces the amount put in, which player() has written, by the amount taken.
            info.set_roundchips(contender->taken);
            if (contender->chips < m_room.terms.ante && !member.isPromised && !m_room.isTimeOver())
                info.set_status(info.status() | GAME_BUY_IN);
        }
    }
    return over;
}

hand::EndCountDataNotify RoomView::finalScores() const
{
    hand::EndCountDataNotify end;
    for (const auto &[id, purse] : m_room.bestFirst()) {
        // The purses come best first, so the first one names the winner and the later ones leave
        // him alone. Without purses no winner is set.
        if (!end.has_winid()) {
            end.set_winid(id);
            end.set_winpos(seatOf(m_room, id));
        }
        hand::VIPPlayerCountData &row = *end.add_pcontdataarray();
        describe(*row.mutable_player(), m_services.account(id));
        row.set_score(purse.score());
    }
    return end;
}

hand::TableTotalInfoResp RoomView::roomRecord() const
{
    hand::TableTotalInfoResp record;
    // Everybody with a purse gets a row, seated or not. Somebody who has played and then stood up
    // is listed here and among the spectators below.
    for (const auto &[id, purse] : m_room.bestFirst()) {
        hand::PlayerScore &row = *record.add_playerscore();
        row.set_playername(m_services.account(id).name.toStdString());
        row.set_buyin(purse.broughtIn);
        row.set_totalpot(purse.score());
        row.set_playerstatus(seatOf(m_room, id) != noSeat);
    }
    for (const Member &member : m_room.members) {
        if (member.isSeated())
            continue;
        hand::Spectator &spectator = *record.add_spectators();
        spectator.set_playerindex(member.id);
        spectator.set_playername(m_services.account(member.id).name.toStdString());
        spectator.set_headimg(m_services.account(member.id).head.toStdString());
    }
    Chips largest = 0;
    Chips sum = 0;
    for (const HandRecord &played : m_room.records) {
        largest = std::max(largest, played.pot());
        sum += played.pot();
    }
    record.set_round(std::ssize(m_room.records));
    record.set_maxpot(largest);
    // The check avoids a division by zero before the first hand. The average is rounded down: pots
    // of 30, 45 and 50 give 125 / 3 = 41.
    record.set_avgpot(m_room.records.empty() ? 0 : sum / std::ssize(m_room.records));
    // Rounded up, so that 0 isn't shown while part of a second is left.
    record.set_remtime(std::chrono::ceil<seconds>(m_room.timeLeft()).count());
    return record;
}

hand::TableRoundInfoResp RoomView::lastHands() const
{
    hand::TableRoundInfoResp hands;
    hands.set_totalround(std::ssize(m_room.records));
    hands.set_queryround(std::ssize(m_room.records));
    for (const HandRecord &played : m_room.records) {
        hand::RoundInfo &page = *hands.add_roundinfos();
        // The page has already been added, so the size is its number, starting from 1.
        page.set_round(hands.roundinfos_size());
        for (const Contender &contender : played.contenders) {
            const Account &account = m_services.account(contender.id);
            hand::PlayerRoundInfo &row = *page.add_roundinfo();
            row.set_playerindex(contender.id);
            row.set_playername(account.name.toStdString());
            row.set_headimg(account.head.toStdString());
            row.set_score(contender.score());
            // These hands are over, so the receiver sees his own cards and those that were shown,
            // and blanks for the rest.
            for (const Card card : visibleCards(contender, true))
                row.add_cardarray(card);
        }
    }
    return hands;
}

// Each hand is compared with the one before it to tell who came and who left. If A and B play the
// first hand and B and C the second, page 1 has A and B joining, and page 2 has A quitting and C
// joining.
game::GetVipGameRecordMsgAck RoomView::allHands() const
{
    const auto name = [this](auto &row, UserId id) {
        row.set_playername(m_services.account(id).name.toStdString());
        row.set_playerheadimg(m_services.account(id).head.toStdString());
    };
    // Stands in for the hand before the first, so that all its players count as joining. It must
    // outlive the loop, as the pointer below starts at it.
    const HandRecord none;
    const HandRecord *before = &none;
    game::GetVipGameRecordMsgAck hands;
    for (const HandRecord &played : m_room.records) {
        game::VipGameRecord &page = *hands.add_records();
        page.set_round(hands.records_size());
        for (const Contender &earlier : before->contenders) {
            if (!played.find(earlier.id))
                name(*page.add_quitplayers(), earlier.id);
        }
        for (const Contender &contender : played.contenders) {
            if (!before->find(contender.id))
                name(*page.add_joinplayers(), contender.id);
            game::PlayerRecordInfo &row = *page.add_records();
            name(row, contender.id);
            row.set_playerindex(contender.id);
            row.set_score(contender.score());
            for (const Card card : visibleCards(contender, true))
                row.add_cardvalue(card);
        }
        // The loop variable refers to the record in the room, not to a copy, so the pointer still
        // holds in the next round.
        before = &played;
    }
    return hands;
}

int RoomView::statusOf(const Member &member) const
{
    if (!member.isSeated())
        return 0;
    const int status = GAME_SIT_DOWN | (member.followsAutomatically ? GAME_AUTO_FOLLOW : 0);
    // Comes before the look at the hand: a member who must bring chips gets neither of the two
    // flags about playing. Once the time is over nobody is asked for chips.
    if (m_room.mustBringChips(member) && !m_room.isTimeOver())
        return status | GAME_BUY_IN;
    if (!m_room.hand)
        return status;
    const Contender *contender = m_room.contenderOf(member);
    // Somebody who has dropped out looks the same here as somebody who was never dealt in.
    return status | (contender && contender->isIn ? GAME_JOIN_PLAY : GAME_NOT_JOIN);
}

hand::PlayerOprtRule RoomView::ruleFor(const Contender &contender) const
{
    const Betting &betting = *m_room.hand;
    const Choices choices = betting.choicesOf(contender);
    // Compares addresses, not ids. The contender must be the object that the betting holds; a copy
    // would never be the one to act.
    const bool acts = &contender == betting.actor();
    // The turn may open a little later than now, which would give more than a full turn, and it
    // may have run out already. If a turn took 20 s, one that opens in 2 s would give 22, cut to
    // 20, and one that opened 25 s ago -5, raised to 0.
    const Milliseconds timeLeft = std::clamp(m_room.turnOpensAt + turnTime - Clock::now(), 0ms, turnTime);
    hand::PlayerOprtRule rule;
    rule.set_playerid(contender.id);
    rule.set_pos(contender.seat);
    rule.set_isoprter(acts);
    // Rounded up: 4.2 s are sent as 5.
    rule.set_leftoprttime(acts ? std::chrono::ceil<seconds>(timeLeft).count() : 0);
    rule.set_allowgiveupcard(choices.pack);
    rule.set_allowseecard(choices.look);
    rule.set_allowfolwbet(choices.follow);
    rule.set_allowaddbet(choices.raise);
    rule.set_allowcomparecard(choices.sideShow);
    rule.set_allowshowcard(choices.show);
    rule.set_allowallin(choices.allIn);
    // Nobody is asked for more than he has: a price of 40 is sent as 25 to somebody with 25 chips.
    // It is 0 for one who may not even pack.
    rule.mutable_betrule()->set_flowbet(choices.pack ? std::min(betting.priceFor(contender), contender.chips) : 0);
    if (acts) {
        hand::AddBetSelect &raise = *rule.mutable_betrule()->add_addbetselect();
        raise.set_score(betting.raisedPriceFor(contender));
        raise.set_status(1);
        raise.set_basescore(Betting::raiseFactor);
    }
    return rule;
}

ThreeCards RoomView::visibleCards(const Contender &contender, bool isHandOver) const
{
    const bool isOwn = contender.id == m_receiver;
    // During a hand only the receiver's own cards can be visible, and only after he has looked.
    // Afterwards his own always are, and another's if they were shown.
    const bool isVisible = isHandOver ? isOwn || contender.isShown : isOwn && contender.hasLooked;
    return isVisible ? contender.cards : ThreeCards{};
}

} // namespace hall
