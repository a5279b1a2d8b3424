#pragma once

#include "protocol/Frame.h"
#include "table/basics/OperationRule.h"
#include "table/basics/TablePlayer.h"

#include <QHash>
#include <QSet>

/// What the server has last said of the running hand. A snapshot leaves most of it out, and after a lost connection
/// the table may not have come to show it: so it is taken from each command as it arrives.
class KnownHand {
public:
    void hear(const Frame &frame);
    /// Something may have happened unheard.
    void onLineLost() { m_mayBeOld = true; }
    /// By this player, who may be told nothing of it.
    void onPauseAsked() { m_isPauseToCome = true; }
    /// Forgets what the snapshot proves to be old, and learns the rest of it.
    /// Not for one that has waited at the gate: more has been heard since.
    void update(const game_pb::TableInfo &info);

    SeatNumber banker() const { return m_banker; } ///< 0 if it isn't known
    qint64 round() const { return m_round; }
    std::optional<qint64> pot() const { return m_pot; }
    qint64 singleBet() const { return m_singleBet; } ///< 0 if it isn't known
    /// As they are by now; empty if they aren't known.
    QList<OperationRule> rules() const;
    /// He has packed, or lost a compare. His status may still say that he plays.
    bool isOut(SeatNumber seat) const { return m_out.contains(seat); }
    /// Those that he was shown; empty if he hasn't looked.
    QList<int> cardsAt(SeatNumber seat) const { return m_shownCards.value(seat); }
    /// The game pauses when this hand has ended.
    bool isPauseToCome() const { return m_isPauseToCome; }

private:
    void onStart(const hand_pb::GameStartNotify &notify);
    void onAction(const hand_pb::PlayerOprtNotify &notify);
    void onEcho(const game_pb::PlayerTableOperationMsg &echo);
    void learnChips(const QList<TablePlayer> &players);
    bool mayBeBanker(SeatNumber seat) const;
    /// Nothing in them shows that the hand is another one.
    bool isHandTheSame(SeatNumber banker, const QList<TablePlayer> &players) const;
    /// Whoever was to act still is.
    bool isTurnTheSame(const QList<TablePlayer> &players) const;
    /// Somebody seems to have won a hand since.
    bool hasAnyoneWon(const QList<TablePlayer> &players) const;

    SeatNumber m_banker = 0;
    qint64 m_round = 0;
    std::optional<qint64> m_pot;
    qint64 m_singleBet = 0;
    QHash<SeatNumber, qint64> m_stakes;
    QHash<SeatNumber, qint64> m_stacks; ///< with the stakes
    QSet<SeatNumber> m_out;
    QHash<SeatNumber, QList<int>> m_shownCards;
    QList<OperationRule> m_rules;
    Milliseconds m_toldAt{0};
    bool m_runs = false;
    bool m_isHalted = false; ///< the last snapshot was of a paused room
    bool m_mayBeOld = false;
    bool m_isPauseToCome = false;
};
