#pragma once

#include "table/basics/OperationRule.h"

class TableLine;
namespace zhajinhua_message_pb {
class ZhajinhuaCreateVipRoomMsgExtend;
}

/// The raises that the server offers the own player, and the chips that go with them. Nothing of it is drawn: the
/// action bar has one button for a raise, and the server sets its amount.
class BetLevels {
public:
    static QList<qint64> usualMultipliers() { return {1, 2, 3, 4, 5}; }

    struct JettonConfig {
        int roomType = 1;
        std::optional<qint64> baseBet = 1;
        QList<qint64> multipliers = usualMultipliers();
    };
    struct JettonConfigs {
        JettonConfig diamond;
        JettonConfig coin;
    };

    explicit BetLevels(const TableLine &line) : m_line(line) {}

    void startHand(const QList<OperationRule> &rules);
    /// The multiplier of each raise on offer.
    QList<qint64> GetJettonConfig(const QList<OperationRule> &rules) const;
    /// Rules without one for the own player change nothing.
    void UpdateJettonButtons(const QList<OperationRule> &rules);
    void disposeCrazyBet(const zhajinhua_message_pb::ZhajinhuaCreateVipRoomMsgExtend &extend);

    const JettonConfigs &Jettons() const { return m_jettons; }
    const QList<RaiseChoice> &jettonButtons() const { return m_buttons; }
    bool open_crazy_bet() const { return m_crazyBet; }

private:
    const OperationRule *ownRule(const QList<OperationRule> &rules) const;

    const TableLine &m_line;
    JettonConfigs m_jettons;
    QList<RaiseChoice> m_buttons;
    bool m_crazyBet = false;
};
