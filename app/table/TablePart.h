#pragma once

#include "shell/PartBase.h"
#include "table/flow/BuyInDesk.h"
#include "table/flow/DistanceCheck.h"
#include "table/flow/Guidance.h"
#include "table/flow/HandActions.h"
#include "table/flow/HandCourse.h"
#include "table/flow/IncomingBuyIns.h"
#include "table/flow/KnownHand.h"
#include "table/flow/MessageGate.h"
#include "table/flow/RoomCommands.h"
#include "table/flow/Seating.h"
#include "table/flow/Settlement.h"
#include "table/flow/TablePanels.h"
#include "table/state/TableState.h"

/// The card table, activated with TableData. It holds the line to the server; its members do the rest, each for one
/// subject and with what it is handed here.
class TablePart : public PartBase {
    Q_OBJECT
    QML_MADE_IN_CPP
    Q_PROPERTY(TableRoom *room READ room CONSTANT)
    Q_PROPERTY(RoomCommands *commands READ commands CONSTANT)
    Q_PROPERTY(TableSeats *seats READ seats CONSTANT)
    Q_PROPERTY(Seating *seating READ seating CONSTANT)
    Q_PROPERTY(TurnClock *turn READ turn CONSTANT)
    Q_PROPERTY(BuyInDesk *buyIn READ buyIn CONSTANT)
    Q_PROPERTY(IncomingBuyIns *incomingBuyIns READ incomingBuyIns CONSTANT)
    Q_PROPERTY(HandCourse *hand READ hand CONSTANT)
    Q_PROPERTY(CardPart *cards READ cards CONSTANT)
    Q_PROPERTY(ActionBar *actionBar READ actionBar CONSTANT)
    Q_PROPERTY(TablePot *pot READ pot CONSTANT)
    Q_PROPERTY(StepTip *tip READ tip CONSTANT)
    Q_PROPERTY(Settlement *settlement READ settlement CONSTANT)
    Q_PROPERTY(DistanceCheck *distance READ distance CONSTANT)
    Q_PROPERTY(TablePanels *panels READ panels CONSTANT)
    Q_PROPERTY(Guidance *guidance READ guidance CONSTANT)

public:
    explicit TablePart(PartBase *owner);

    MessageGate &messageGate() { return m_messageGate; }
    TableLine &line() { return m_state.line; }
    RoomCommands *commands() { return &m_commands; }
    TableRoom *room() { return &m_state.room; }
    TableSeats *seats() { return &m_state.seats; }
    Seating *seating() { return &m_seating; }
    TurnClock *turn() { return &m_state.turn; }
    BuyInDesk *buyIn() { return &m_buyIn; }
    IncomingBuyIns *incomingBuyIns() { return &m_incomingBuyIns; }
    HandCourse *hand() { return &m_hand; }
    CardPart *cards() { return &m_state.cards; }
    ActionBar *actionBar() { return &m_state.actionBar; }
    BetLevels &betLevels() { return m_state.betLevels; }
    TablePot *pot() { return &m_state.pot; }
    StepTip *tip() { return &m_state.tip; }
    Settlement *settlement() { return &m_settlement; }
    TableVoices &voices() { return m_state.voices; }
    DistanceCheck *distance() { return &m_distance; }
    TablePanels *panels() { return &m_panels; }
    Guidance *guidance() { return &m_guidance; }

    qint64 getSelfPlayerIndex() const { return m_state.line.getSelfPlayerIndex(); }

    /// The line is back and its overlay gone, but what the table shows is old: no bet may be made on it.
    void awaitReconnectAck();

    void backEvent() override;
    void showServerError(const QString &message) override;

protected:
    void prepare(const std::any &data) override;
    void onActivate() override;
    void onDeactivate() override;

private:
    /// What a snapshot tells of the room, and of his rights in it.
    void loadRoom(const game_pb::TableInfo &info);
    /// Shows the table as a snapshot has it, in place of all that was there. The answer to a sit-down needn't tell more
    /// than who sits where.
    void load(const game_pb::TableInfo &info);
    void OnMessage(const Frame &frame);
    void playerOperationRsp(const game_pb::PlayerTableOperationMsg &echo);
    void arrive();
    void onReconnectAck(const game_pb::StartGameMsgAck &answer);
    void onBalance(const game_pb::UpdatePlayerPropertyMsg &update);
    void buyinInfoList(const hand_pb::PlayerBuyInInfoResp &list);
    void OnRoomRecordResponse(const hand_pb::TableTotalInfoResp &answer);
    void OnRecordResponse(const hand_pb::TableRoundInfoResp &answer);
    void otherLogin();
    void scrollMsgAck(const kyd_gameconfig_pb::ScrollMsg &message, const Frame &frame);
    void CheckDistanceResp(const zhajinhua_message_pb::CheckDistanceResp &answer);
    void notifySeqToClienTMsg();

    // A member's constructor may use those above it.
    TableState m_state{*this};
    MessageGate m_messageGate;
    KnownHand m_knownHand;
    TablePanels m_panels{*this, m_state};
    HandCourse m_hand{*this, m_messageGate, m_state};
    HandActions m_actions{*this, m_messageGate, m_state, m_hand};
    Settlement m_settlement{*this, m_messageGate, m_state, m_hand};
    BuyInDesk m_buyIn{*this, m_messageGate, m_state, m_panels, m_hand};
    IncomingBuyIns m_incomingBuyIns{*this, m_state, m_panels, m_hand};
    RoomCommands m_commands{*this, m_messageGate, m_state, m_knownHand, m_panels, m_hand, m_buyIn};
    Seating m_seating{*this, m_messageGate, m_state, m_buyIn};
    DistanceCheck m_distance{*this, m_state.line, m_state.room, m_panels};
    Guidance m_guidance{*this, m_state, m_hand, m_buyIn};
};
