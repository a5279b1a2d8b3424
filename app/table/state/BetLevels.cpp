/*
 * Takes from the server's rules the one whose playerId is the own player's, and keeps its raises
 * and their multipliers for the hand.
 */
#include "table/state/BetLevels.h"

#include "table/state/TableLine.h"
#include "zhajinhua_message.pb.h"

void BetLevels::startHand(const QList<OperationRule> &rules)
{
    // Empty if no rule is for him, whereas m_buttons then keeps the raises of before.
    m_jettons.diamond.multipliers = GetJettonConfig(rules);
    m_jettons.diamond.baseBet.reset();
    UpdateJettonButtons(rules);
}

QList<qint64> BetLevels::GetJettonConfig(const QList<OperationRule> &rules) const
{
    QList<qint64> multipliers;
    if (const OperationRule *own = ownRule(rules)) {
        for (const RaiseChoice &choice : own->raises)
            multipliers << choice.baseScore;
    }
    return multipliers;
}

void BetLevels::UpdateJettonButtons(const QList<OperationRule> &rules)
{
    if (const OperationRule *own = ownRule(rules))
        m_buttons = own->raises;
}

void BetLevels::disposeCrazyBet(const zhajinhua_message_pb::ZhajinhuaCreateVipRoomMsgExtend &extend)
{
    constexpr int crazyBetOption = 4;
    const auto &options = extend.specialtypearray();
    // The option is the fifth entry, so a shorter list turns it off.
    m_crazyBet = options.size() > crazyBetOption && options[crazyBetOption].status() == 1;
}

// The pointer leads into `rules` and is good only while that list lives unchanged.
const OperationRule *BetLevels::ownRule(const QList<OperationRule> &rules) const
{
    const auto own = std::ranges::find(rules, m_line.getSelfPlayerIndex(), &OperationRule::playerId);
    return own == rules.end() ? nullptr : &*own;
}
