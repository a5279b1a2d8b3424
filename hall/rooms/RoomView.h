#pragma once

#include "hall/rooms/RoomServices.h"
#include "kyd_poker_message.pb.h"

namespace hall {

namespace game = kyd_game_message_pb;
namespace hand = kyd_poker_message_pb;

/// A room as one receiver may see it. Every card that leaves the hall passes through here.
class RoomView {
public:
    RoomView(const RoomState &room, const RoomServices &services, UserId receiver)
        : m_room(room), m_services(services), m_receiver(receiver)
    {
    }

    game::TableInfo table() const;
    game::PlayerInfo player(const Member &member) const;

    hand::GameStartNotify handStart(bool isFirst) const;
    /// Round, next player and rules as they are now, behind an action of that type.
    hand::PlayerOprtNotify afterAction(int operation) const;
    hand::PlayerCard cardsOf(const Contender &contender) const;
    /// While the hand that is over is still the room's.
    hand::GameOverNotify settlement() const;
    hand::EndCountDataNotify finalScores() const;

    hand::TableTotalInfoResp roomRecord() const;
    hand::TableRoundInfoResp lastHands() const;
    game::GetVipGameRecordMsgAck allHands() const;

private:
    int statusOf(const Member &member) const;
    hand::PlayerOprtRule ruleFor(const Contender &contender) const;
    ThreeCards visibleCards(const Contender &contender, bool isHandOver) const;

    const RoomState &m_room;
    const RoomServices &m_services;
    UserId m_receiver;
};

} // namespace hall
