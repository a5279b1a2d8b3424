#pragma once

#include "shell/PartBase.h"
#include "table/ActionBar.h"
#include "table/BuyInDesk.h"
#include "table/CardPart.h"
#include "table/DistanceCheck.h"
#include "table/Guidance.h"
#include "table/HandActions.h"
#include "table/HandCourse.h"
#include "table/MessageGate.h"
#include "table/Seating.h"
#include "table/Settlement.h"
#include "table/StepTip.h"
#include "table/TablePanels.h"
#include "table/TablePot.h"
#include "table/TableRoom.h"
#include "table/TableSeats.h"
#include "table/TableVoices.h"
#include "table/TurnClock.h"

/// The card table, activated with TableData. It holds the line to the server; its members do the rest, each for one
/// subject, and reach each other through it.
class TablePart : public PartBase {
    Q_OBJECT
    QML_ELEMENT
    QML_UNCREATABLE("Made by the registry")
    Q_PROPERTY(TableRoom *room READ room CONSTANT)
    Q_PROPERTY(TableSeats *seats READ seats CONSTANT)
    Q_PROPERTY(Seating *seating READ seating CONSTANT)
    Q_PROPERTY(TurnClock *turn READ turn CONSTANT)
    Q_PROPERTY(BuyInDesk *buyIn READ buyIn CONSTANT)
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
    TableRoom *room() { return &m_room; }
    TableSeats *seats() { return &m_seats; }
    Seating *seating() { return &m_seating; }
    TurnClock *turn() { return &m_turn; }
    BuyInDesk *buyIn() { return &m_buyIn; }
    HandCourse *hand() { return &m_hand; }
    CardPart *cards() { return &m_cards; }
    ActionBar *actionBar() { return &m_actionBar; }
    TablePot *pot() { return &m_pot; }
    StepTip *tip() { return &m_tip; }
    Settlement *settlement() { return &m_settlement; }
    TableVoices &voices() { return m_voices; }
    DistanceCheck *distance() { return &m_distance; }
    TablePanels *panels() { return &m_panels; }
    Guidance *guidance() { return &m_guidance; }

    qint64 getSelfPlayerIndex() const;
    /// There is a connection again, but no snapshot yet.
    bool isReturning() const { return m_awaitsReconnectAck; }

    /// Shows the table as a snapshot has it, in place of all that was there.
    void load(const game_pb::TableInfo &info);

    /// Something that the player does at his seat: an `operation` of RoomConfig.
    void sendOperation(int operation, std::optional<qint64> opValue = {});
    /// Something that he asks of the room: an `opid` of RoomConfig.
    void sendGameOperation(int opid, std::optional<qint64> opvalue = {}, std::optional<qint64> toPlayerIndex = {});

    void backEvent() override;
    void showServerError(const QString &message) override;

protected:
    void prepare(const std::any &data) override;
    void onActivate() override;
    void onDeactivate() override;

private:
    void OnMessage(const Frame &frame);
    void arrive();
    void awaitReconnectAck();
    void onReconnectAck(const game_pb::StartGameMsgAck &answer);
    void otherLogin();
    void scrollMsgAck(const kyd_gameconfig_pb::ScrollMsg &message, const Frame &frame);
    void CheckDistanceResp(const zhajinhua_message_pb::CheckDistanceResp &answer);
    void notifySeqToClienTMsg();

    GameId m_gameID = 0;
    bool m_awaitsReconnectAck = false;

    // A member's constructor may use those above it.
    MessageGate m_messageGate;
    TableRoom m_room{*this};
    TableSeats m_seats;
    Seating m_seating{*this};
    TurnClock m_turn{*this};
    BuyInDesk m_buyIn{*this};
    HandCourse m_hand{*this};
    HandActions m_actions{*this};
    CardPart m_cards{m_seats};
    ActionBar m_actionBar{*this};
    TablePot m_pot{*this};
    StepTip m_tip;
    Settlement m_settlement{*this};
    TableVoices m_voices{*this};
    DistanceCheck m_distance{*this};
    TablePanels m_panels{*this};
    Guidance m_guidance{*this};
};
