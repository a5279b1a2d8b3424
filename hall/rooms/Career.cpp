/*
 * Answers a player's questions about his past play: profit and win rate for today, this week and
 * this month, the rooms he played in, and the hands of one of them. No totals are stored; each
 * request goes through the rooms' records anew. roomsOf() picks and sorts the rooms for all three
 * answers, and Tally sums up hands for the first two.
 */
#include "hall/rooms/Career.h"

#include "hall/Page.h"
#include "hall/Switchboard.h"
#include "hall/rooms/RoomView.h"
#include "hall/rooms/Rooms.h"
#include "protocol/SocketConfig.h"

#include <QDateTime>

using namespace SocketConfig;

namespace hall {

namespace {

constexpr int pageSize = 10;

struct Tally : WinTally {
    Chips profit = 0;

    // Can be fed several rooms one after another, as the sums carry on. Hands he wasn't dealt
    // into, or that ended before `since`, are left out.
    void add(const RoomState &room, UserId player, Milliseconds since = 0ms)
    {
        for (const HandRecord &hand : room.records) {
            if (const Contender *own = hand.find(player); own && hand.endedAt >= since) {
                count(*own);
                profit += own->score();
            }
        }
    }
};

/// Those in which he was dealt a hand: the running ones first, then by his last one.
std::vector<const RoomState *> roomsOf(const Rooms &rooms, UserId player)
{
    // Points into the rooms instead of copying their records, so the list is good only while the
    // rooms last. The callers use it within one request.
    std::vector<const RoomState *> played;
    for (const Room *room : rooms.allRooms()) {
        if (room->state().lastPlayedBy(player) > 0ms)
            played.push_back(&room->state());
    }
    std::ranges::stable_sort(played, std::greater(), [player](const RoomState *room) {
        return std::pair(!room->isOver, room->lastPlayedBy(player));
    });
    return played;
}

game::PlayerRate rateSince(QDate firstDay, const Rooms &rooms, UserId player)
{
    Tally tally;
    int games = 0;
    for (const RoomState *room : roomsOf(rooms, player)) {
        const int before = tally.played;
        tally.add(*room, player, Milliseconds(firstDay.startOfDay().toMSecsSinceEpoch()));
        // A room counts as a game only if it added a hand to the tally within the period.
        games += tally.played > before;
    }
    game::PlayerRate rate;
    rate.set_profit(tally.profit);
    rate.set_rate(tally.rate());
    rate.set_totalgames(games);
    rate.set_totalhands(tally.played);
    return rate;
}

void answerTotals(const Rooms &rooms, const Request &request)
{
    // dayOfWeek() is 1 on Monday, so a Wednesday goes back 2 days to Monday, and the 17th goes
    // back 16 to the 1st. Early in a month the week can reach further back than the month.
    const QDate today = QDateTime::fromMSecsSinceEpoch(Clock::sinceEpoch().count()).date();
    game::GetPlayerRateInfoMsgAck answer;
    *answer.mutable_todayrate() = rateSince(today, rooms, request.userId);
    *answer.mutable_weekrate() = rateSince(today.addDays(1 - today.dayOfWeek()), rooms, request.userId);
    *answer.mutable_monthrate() = rateSince(today.addDays(1 - today.day()), rooms, request.userId);
    request.answer(MSG_CAREER_RATE_INFO_ACK, answer);
}

void answerRooms(const Rooms &rooms, const Request &request, const game::GetVipRoomListMsg &query)
{
    const Page page(roomsOf(rooms, request.userId), query.pageindex(), pageSize);
    game::GetVipRoomListMsgAck answer;
    answer.set_currentpage(query.pageindex());
    answer.set_totalpage(page.total);
    for (const RoomState *room : page.rows) {
        Tally own;
        own.add(*room, request.userId);
        game::VipRoomRecord &record = *answer.add_record();
        record.set_roomid(std::to_string(room->number));
        record.set_roomname(room->terms.name.toStdString());
        record.set_endtime(room->isOver ? room->lastPlayedBy(request.userId).count() : -1);
        record.set_score(own.profit);
        record.set_rate(own.rate());
        // Counts all hands of the room, while score and rate cover those he was dealt into.
        record.set_round(std::ssize(room->records));
        record.set_bottom(room->terms.ante);
    }
    request.answer(MSG_GET_VIP_ROOM_RECORD_ACK, answer);
}

void answerHands(const Rooms &rooms, const RoomServices &services, const Request &request,
                 const game::GetVipGameRecordMsg &query)
{
    // Searches only the rooms he played in, so the number of another room brings an empty answer.
    const std::vector<const RoomState *> played = roomsOf(rooms, request.userId);
    const auto room =
        std::ranges::find(played, QString::fromStdString(query.roomid()).toLongLong(), &RoomState::number);
    request.answer(MSG_GET_VIP_RECORD_DETAIL_ACK, room == played.end()
                                                      ? game::GetVipGameRecordMsgAck()
                                                      : RoomView(**room, services, request.userId).allHands());
}

} // namespace

// std::bind_front would copy its arguments, but std::cref makes it keep references. The rooms and
// services must therefore outlive the handlers registered here.
void serveCareer(const Rooms &rooms, RoomServices &services)
{
    Switchboard &switchboard = services.switchboard;
    switchboard.onEmpty(MSG_CAREER_RATE_INFO_REQ, std::bind_front(answerTotals, std::cref(rooms)));
    switchboard.on<game::GetVipRoomListMsg>(MSG_GET_VIP_ROOM_RECORD, std::bind_front(answerRooms, std::cref(rooms)));
    switchboard.on<game::GetVipGameRecordMsg>(MSG_GET_VIP_RECORD_DETAIL,
                                              std::bind_front(answerHands, std::cref(rooms), std::cref(services)));
}

} // namespace hall
