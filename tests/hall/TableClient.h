#pragma once

#include "CardNames.h"
#include "HallClient.h"
#include "hall/rooms/RoomView.h"
#include "model/games/SubGameConfig.h"
#include "protocol/MsgResult.h"
#include "protocol/TableCommands.h"
#include "protocol/TableOperations.h"

#include <QTest>

/// A guest who is logged in and speaks to rooms. Each request is handled when its function returns.
class TableClient : public HallClient {
public:
    TableClient(quint16 port, const QString &deviceId) : HallClient(port) { logInAsGuest(deviceId); }
    TableClient(const hall::Hall &hall, const QString &deviceId) : TableClient(hall.port(), deviceId) {}

    hall::game::StartGameMsgAck probe();
    /// As a table does after a lost connection.
    hall::game::StartGameMsgAck comeBack();
    hall::game::StartGameMsgAck ask(hall::RoomNumber number) { return join(number, "ask_enter_room"); }
    hall::game::StartGameMsgAck enter(hall::RoomNumber number) { return join(number, "enter_room"); }

    void operate(int operation, qint64 value = 0);
    /// The same without waiting.
    void startToOperate(int operation, qint64 value = 0);
    void request(int opid, qint64 value = 0, hall::UserId about = 0);
    /// Enters, sits down and is given chips.
    void settleIn(hall::Room &room, hall::Seat seat, hall::Chips chips = 1000);

    /// The oldest echo of that operation; those before it are dropped.
    hall::game::PlayerTableOperationMsg takeEcho(int operation);
    hall::hand::PlayerOprtNotify takeAction();
    /// Whether a refusal has come; it is taken out.
    bool wasRefused();
    /// Drops all that the hall has sent so far.
    void forget();

private:
    hall::game::StartGameMsgAck join(hall::RoomNumber number, const char *step);
};

/// A hall without gaps on a stopped clock.
class QuietHall : public hall::Hall {
public:
    explicit QuietHall(const Options &options = {});

    hall::Chips goldOf(hall::UserId id) { return accounts().find(id)->gold; }
};

/// Zeros if he isn't listed.
template <typename Players>
hall::game::PlayerInfo playerIn(const Players &players, hall::UserId id)
{
    const auto found = std::ranges::find(players, id, &hall::game::PlayerInfo::playerindex);
    return found == players.end() ? hall::game::PlayerInfo() : *found;
}

using Numbers = QList<qint64>;

template <typename Range>
Numbers numbersIn(const Range &range)
{
    return {range.begin(), range.end()};
}

/// One field of each record.
template <typename Range, typename Field>
Numbers numbersIn(const Range &records, Field field)
{
    Numbers numbers;
    for (const auto &record : records)
        numbers << std::invoke(field, record);
    return numbers;
}
