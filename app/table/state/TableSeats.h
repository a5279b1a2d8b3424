#pragma once

#include "table/state/TableSeat.h"

#include <array>

/// Who sits where. The server counts seats; the screen has places, 1 at the bottom and on counter-clockwise, and is
/// turned so that the own seat is at place 1. A seat that doesn't exist or is free is never changed.
class TableSeats : public QObject {
    Q_OBJECT
    QML_MADE_IN_CPP
    Q_PROPERTY(bool seated READ isSeated NOTIFY playersChanged)
    Q_PROPERTY(double playerLeftCoin READ playerLeftCoin NOTIFY playersChanged)

public:
    TableSeats();

    /// Turns the table. It stays so when the player stands up.
    void changeMyselfPos(qint64 playerIndex, SeatNumber seatID);
    /// Both give 0 for a number outside 1 to 5.
    int changeSeatToView(SeatNumber seat) const;
    SeatNumber changeViewIdToTablePos(int place) const;

    /// These and nobody else sit at the table, with nothing in front of them.
    void initPlayer(const QList<TablePlayer> &players);
    /// Who sits there already keeps his cards.
    void addPlayer(const TablePlayer &player);
    void removePlayer(SeatNumber seat);
    void changePlayer(SeatNumber seat, const std::function<void(TablePlayer &)> &change);
    void changePlay(SeatNumber seat, const std::function<void(SeatPlay &)> &change);
    void changeEveryPlay(const std::function<void(SeatPlay &)> &change);
    /// He has asked for it. He counts as standing, but his record stays as it is: the server may refuse.
    void setStandingUp(bool standsUp);
    /// Until it is removed, or the table is cleared for the next hand.
    void setHeadGrayEffect(int place);
    void removeHeadGrayEffect(int place);

    /// `place` is 1 to 5.
    Q_INVOKABLE TableSeat *atPlace(int place) { return &m_places.at(place - 1); }
    /// Null where nobody sits.
    const TableSeat *at(SeatNumber seat) const;
    /// An empty record where nobody sits.
    TablePlayer getPlayerInfo(SeatNumber seat) const;
    /// Another may have taken the seat since the server wrote of him.
    bool isAt(SeatNumber seat, qint64 playerIndex) const { return getPlayerInfo(seat).playerIndex == playerIndex; }
    QList<TablePlayer> player_list() const;
    int countWithChips() const;

    /// The own player's seat, 0 while he has none.
    SeatNumber ownSeat() const;
    bool isOwn(SeatNumber seat) const { return seat != 0 && seat == ownSeat(); }
    qint64 playerStatus() const { return m_standsUp ? 0 : getPlayerInfo(ownSeat()).status; }
    bool isSeated() const { return playerStatus() & RoomConfig::GAME_SIT_DOWN; }
    qint64 playerLeftCoin() const { return getPlayerInfo(ownSeat()).currentChips; }

signals:
    void playersChanged();

private:
    void put(TableSeat &seat, const TablePlayer &player);
    void put(TableSeat &seat, const SeatPlay &play);

    std::array<TableSeat, RoomConfig::TotalSeat> m_places;
    qint64 m_playerIndex = 0;
    SeatNumber m_bottomSeat = 1;
    bool m_standsUp = false;
};
