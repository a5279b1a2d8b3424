#pragma once

#include "table/basics/RoomConfig.h"
#include "table/basics/TableMessages.h"

#include <QString>

class HandCourse;
class MessageGate;
class PartBase;
struct TableState;

/// Shows what the players do, as the server reports it. What takes time holds the gate until its figures are written.
class HandActions {
public:
    HandActions(PartBase &part, MessageGate &gate, TableState &state, HandCourse &hand);

    /// He has packed.
    void OnPlayerGiveup(SeatNumber seat);

private:
    using Notify = hand_pb::PlayerOprtNotify;

    /// A player has looked at his cards.
    void OnShowResponse(const hand_pb::RespShowCard &answer);
    /// Whatever else a player does in his turn.
    void OnCardOperationNotify(const Notify &notify);
    void passTurn(const Notify &notify);

    void onBet(const Notify &notify);
    void onAllIn(const Notify &notify);
    void onPack(const Notify &notify);
    void onShow(const Notify &notify);
    void onSideShow(const Notify &notify);
    void onAutoShow();

    void onBeaten(SeatNumber seat, bool handEnds);
    void endTurnsOf(SeatNumber seat);
    void beginCompare(const Notify &notify);
    void stepTipsCallBack(const Notify &notify);
    void tellIfOwnWin(SeatNumber winner);
    QString nameAt(SeatNumber seat) const;

    PartBase &m_part;
    MessageGate &m_gate;
    TableState &m_state;
    HandCourse &m_hand;
};
