/*
 * Keeps the five places and translates between the server's seats and the places on the screen,
 * which are turned so that one chosen seat lies at the bottom. Changes go through the two put
 * methods, which store a record and emit the place's signal. changeMyselfPos has to come before
 * initPlayer, since it moves nobody who already sits.
 */
#include "table/state/TableSeats.h"

#include "table/basics/TableLog.h"

using namespace RoomConfig;

TableSeats::TableSeats()
{
    for (TableSeat &seat : m_places)
        seat.setParent(this); // or the layouts would take them for theirs to delete
}

void TableSeats::changeMyselfPos(qint64 playerIndex, SeatNumber seatID)
{
    m_playerIndex = playerIndex;
    // Stays within 1 to 5, on which the two conversions rely. With 1, seat and place are the same
    // number.
    m_bottomSeat = isSeatOrPlace(seatID) ? seatID : 1;
}

int TableSeats::changeSeatToView(SeatNumber seat) const
{
    // With seat 3 at the bottom, seat 3 is place 1 and seat 1 is (1 - 3 + 5) % 5 + 1 = 4. Adding
    // five keeps the remainder from being negative.
    return isSeatOrPlace(seat) ? int(seat - m_bottomSeat + TableSeatNum) % TableSeatNum + 1 : 0;
}

SeatNumber TableSeats::changeViewIdToTablePos(int place) const
{
    // The way back: with seat 3 at the bottom, place 4 is (3 + 2) % 5 + 1 = 1.
    return isSeatOrPlace(place) ? (place - 1 + m_bottomSeat - 1) % TableSeatNum + 1 : 0;
}

void TableSeats::initPlayer(const QList<TablePlayer> &players)
{
    std::array<TablePlayer, TableSeatNum> byPlace;
    for (const TablePlayer &player : players) {
        const int place = changeSeatToView(player.tablepos);
        // The first record for a place wins; a second is logged and dropped. Players with seat 0
        // are passed over silently.
        if (place != 0 && byPlace[place - 1].tablepos == 0)
            byPlace[place - 1] = player;
        else if (player.tablepos != 0)
            qCInfo(lcTable) << "no seat" << player.tablepos << "for player" << player.playerIndex;
    }
    // Writes all five places, so those who aren't in the list vanish, and every seat's play starts
    // afresh.
    for (int index = 0; index < TableSeatNum; ++index) {
        put(m_places[index], byPlace[index]);
        put(m_places[index], SeatPlay());
    }
    m_standsUp = false;
    emit playersChanged();
}

void TableSeats::addPlayer(const TablePlayer &player)
{
    const int place = changeSeatToView(player.tablepos);
    if (place == 0) {
        if (player.tablepos != 0)
            qCInfo(lcTable) << "no seat" << player.tablepos << "for player" << player.playerIndex;
        return;
    }
    // player_list returns a copy, so places can be emptied during the loop. A record with both the
    // same player and the same seat is kept, and with it his cards and stake.
    for (const TablePlayer &other : player_list()) {
        if ((other.playerIndex == player.playerIndex) != (other.tablepos == player.tablepos))
            removePlayer(other.tablepos); // he himself at another seat, or another at his
    }
    put(*atPlace(place), player);
    emit playersChanged();
}

void TableSeats::removePlayer(SeatNumber seat)
{
    if (!at(seat))
        return;
    // Asked while he still sits there. If he himself leaves, standing up is done; the others
    // leaving doesn't affect it.
    m_standsUp &= !isOwn(seat);
    TableSeat &place = *atPlace(changeSeatToView(seat));
    put(place, TablePlayer());
    put(place, SeatPlay());
    emit playersChanged();
}

// `change` works on a copy and mustn't alter tablepos, since the record goes back to the place of
// `seat`.
void TableSeats::changePlayer(SeatNumber seat, const std::function<void(TablePlayer &)> &change)
{
    if (!at(seat))
        return;
    TablePlayer player = getPlayerInfo(seat);
    change(player);
    put(*atPlace(changeSeatToView(seat)), player);
    emit playersChanged();
}

void TableSeats::changePlay(SeatNumber seat, const std::function<void(SeatPlay &)> &change)
{
    if (!at(seat))
        return;
    // Changed as a copy, so that put can compare it with the old state and stay silent if nothing
    // differs.
    SeatPlay play = at(seat)->m_play;
    change(play);
    put(*atPlace(changeSeatToView(seat)), play);
}

void TableSeats::changeEveryPlay(const std::function<void(SeatPlay &)> &change)
{
    for (SeatNumber seat = 1; seat <= TableSeatNum; ++seat)
        changePlay(seat, change);
}

void TableSeats::setStandingUp(bool standsUp)
{
    if (std::exchange(m_standsUp, standsUp) != standsUp)
        emit playersChanged();
}

void TableSeats::setHeadGrayEffect(int place)
{
    changePlay(changeViewIdToTablePos(place), [](SeatPlay &play) { play.grey = true; });
}

void TableSeats::removeHeadGrayEffect(int place)
{
    changePlay(changeViewIdToTablePos(place), [](SeatPlay &play) { play.grey = false; });
}

// Null both for a number outside 1 to 5 and for an empty place, so one check covers both.
const TableSeat *TableSeats::at(SeatNumber seat) const
{
    const int place = changeSeatToView(seat);
    return place != 0 && m_places[place - 1].isTaken() ? &m_places[place - 1] : nullptr;
}

TablePlayer TableSeats::getPlayerInfo(SeatNumber seat) const
{
    return at(seat) ? at(seat)->player() : TablePlayer();
}

QList<TablePlayer> TableSeats::player_list() const
{
    QList<TablePlayer> players;
    for (const TableSeat &seat : m_places) {
        if (seat.isTaken())
            players << seat.player();
    }
    return players;
}

int TableSeats::countWithChips() const
{
    // Someone still waiting for chips doesn't count, whatever his record says he has.
    return int(std::ranges::count_if(m_places,
                                     [](const TableSeat &seat) { return seat.chips() > 0 && !seat.waitsForChips(); }));
}

SeatNumber TableSeats::ownSeat() const
{
    const auto own = std::ranges::find_if(m_places, &TableSeat::isOwn);
    return own == m_places.end() ? 0 : own->player().tablepos;
}

void TableSeats::put(TableSeat &seat, const TablePlayer &player)
{
    seat.m_player = player;
    // isTaken reads the record just stored, so this must follow the line above. It keeps an empty
    // place from being taken for his own.
    seat.m_own = seat.isTaken() && player.playerIndex == m_playerIndex;
    emit seat.playerChanged();
}

void TableSeats::put(TableSeat &seat, const SeatPlay &play)
{
    // exchange returns the old state, so the new one is already in place when the signal goes out.
    if (std::exchange(seat.m_play, play) != play)
        emit seat.playChanged();
}
