#pragma once

#include "model/Clock.h"
#include "protocol/Frame.h"

class SocketManager;

/// The three requests on the way into a room. All are answered on MSG_REQUEST_START_GAME_ACK.
class EnterSubGame {
public:
    static constexpr int gameType = 1;
    static constexpr int readyBeforePlaying = 2;
    static constexpr char psw[] = "1"; ///< no secret: the servers expect this value of everybody

    /// From a probe to the request for a list.
    static constexpr Milliseconds afterProbe = 300ms;

    EnterSubGame(SocketManager &net, GameId gameId) : m_net(net), m_gameId(gameId) {}

    /// The probe: does the player sit in a room? The servers also want it before any list of tables.
    void sendReconnectReq() const;
    void sendAskEnterRoomReq(qint64 roomNumber) const;
    void sendEnterRoomReq(qint64 roomNumber) const;

private:
    SocketManager &m_net;
    GameId m_gameId;
};
