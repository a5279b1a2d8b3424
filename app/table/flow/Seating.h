#pragma once

#include "kyd_game_message.pb.h"
#include "shell/QmlElement.h"
#include "table/basics/TablePlayer.h"

#include <QObject>

class BuyInDesk;
class MessageGate;
class PartBase;
struct TableState;

/// Sitting down and standing up: the own requests, and what the server tells of everybody's.
class Seating : public QObject {
    Q_OBJECT
    QML_MADE_IN_CPP

public:
    Seating(PartBase &part, MessageGate &gate, TableState &state, BuyInDesk &buyIn);

    /// Seated, and no cards are being dealt.
    bool canStandUp() const;
    /// Counts at once, though the seat stays drawn until the echo.
    void OnStandUpButtonClick();

    // The echoes
    void addPlayer(TablePlayer player);
    void removePlayer(SeatNumber seat);

public slots:
    void OnClickSitDown(int place);

signals:
    /// The table is to be shown as this snapshot has it.
    void satDown(const game_pb::TableInfo &info);

private:
    void playerSitDownRsp(const game_pb::StartGameMsgAck &answer);
    void OnDissolveNotify(const game_pb::PlayerGameOpertaionAck &notify);

    PartBase &m_part;
    TableState &m_state;
    BuyInDesk &m_buyIn;
};
