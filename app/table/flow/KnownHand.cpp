/*
 * Builds a memory of the hand from the frames that hear() sorts by command: a start wipes it, an
 * action replaces the rules and any stake it names, an echo marks a pack or a pause. update() then
 * sets a snapshot against that memory, drops what it disproves and learns what it tells. The tests
 * for the same hand and the same turn compare with the old stakes and stacks, so they have to run
 * before learnChips() overwrites these.
 */
#include "table/flow/KnownHand.h"

#include "kyd_game_message.pb.h"
#include "kyd_poker_message.pb.h"
#include "protocol/Messages.h"
#include "protocol/TableCommands.h"
#include "table/basics/TablePlayer.h"

using namespace RoomConfig;
using namespace TableCommands;

namespace {

constexpr Milliseconds longestTurn = 40s; // a deal or a compare may come on top of its 30 s

// A bet leaves this sum alone: 1000 + 0 becomes 900 + 100. So a changed sum points to a win, a
// loss or bought chips.
qint64 stackOf(const TablePlayer &player)
{
    return player.currentChips + player.roundChips;
}

} // namespace

void KnownHand::hear(const Frame &frame)
{
    if (frame.command == MSG_GAME_START_NOTIFY) {
        if (const auto notify = parseBody<hand_pb::GameStartNotify>(frame))
            onStart(*notify);
    } else if (frame.command == MSG_PLAYER_OPERATION_NOTIFY) {
        if (const auto notify = parseBody<hand_pb::PlayerOprtNotify>(frame); notify && !isWithoutEffect(*notify))
            onAction(*notify);
    } else if (frame.command == MSG_SHOW_RESP) {
        const auto look = parseBody<hand_pb::RespShowCard>(frame);
        if (look && look->result() == CardsGiven)
            m_shownCards[look->playercard().playerpos()] = {look->playercard().cardarray().begin(),
                                                            look->playercard().cardarray().end()};
    } else if (frame.command == MSG_GAME_OVER_NOTIFY) {
        // If m_runs is still false at the next snapshot, that can't pass for the same hand, and
        // update() drops the marks in m_out.
        m_runs = false;
        m_rules.clear();
    } else if (frame.command == MSG_PLAYER_OPERATION_RESP) {
        if (const auto echo = parseBody<game_pb::PlayerTableOperationMsg>(frame))
            onEcho(*echo);
    }
}

void KnownHand::update(const game_pb::TableInfo &info)
{
    const QList<TablePlayer> players = decodePlayers(info.players());
    const auto phase = RoomPhase(info.tablestate());
    const bool isSame = m_runs && isHandTheSame(info.bankerpos(), players);
    // After the game-over notice m_runs is false and isSame fails. During settlement a banker who
    // fits is therefore enough to keep the pause.
    m_isPauseToCome = m_isPauseToCome && (isSame || (mayBeBanker(info.bankerpos()) && phase == RoomPhase::Settlement));
    if (!isSame || hasAnyoneWon(players))
        m_out.clear();
    for (const TablePlayer &player : players) {
        // A seat that isn't in m_stacks counts as 0, so its cards go too as soon as it has chips.
        if (!isSame || stackOf(player) != m_stacks.value(player.tablepos))
            m_shownCards.remove(player.tablepos); // whoever is dealt in wins or loses something
    }
    // The exchange stands first because it must note the new phase whatever the second test says.
    // rules() didn't age during the pause, so the turn's time starts here.
    if (std::exchange(m_isHalted, phase == RoomPhase::Paused) && phase == RoomPhase::Hand)
        m_toldAt = Clock::now();
    // Only after a lost line can a turn have passed unheard. Otherwise the rules from the last
    // command stand.
    if (m_mayBeOld && !(isSame && isTurnTheSame(players))) {
        m_pot.reset();
        m_singleBet = 0;
        m_rules.clear();
    }
    m_mayBeOld = false;
    // Rules that outlived the check above mean that the pause cut into a hand.
    m_runs = phase == RoomPhase::Hand || (m_isHalted && !m_rules.isEmpty());
    learnChips(players);
    if (info.bankerpos() != 0)
        m_banker = info.bankerpos();
    if (info.currentturn() != 0)
        m_round = info.currentturn();
    // Zero means that the snapshot doesn't tell, so the value that was heard stays.
    if (info.currentchips() != 0)
        m_pot = info.currentchips();
    if (info.currentbottom() != 0)
        m_singleBet = info.currentbottom();
}

QList<OperationRule> KnownHand::rules() const
{
    // m_rules stays as it was told and is aged anew on each call: 12 s after the telling by 12 s,
    // in a paused room by nothing.
    return aged(m_rules, m_isHalted ? 0ms : Clock::now() - m_toldAt);
}

void KnownHand::onStart(const hand_pb::GameStartNotify &notify)
{
    *this = {};
    m_runs = true;
    m_banker = notify.bankerpos();
    m_round = notify.lunshu();
    m_pot = notify.sumbet();
    m_singleBet = notify.singlebet();
    learnChips(decodePlayers(notify.playerarray()));
    m_rules = decodeRules(notify, 0ms);
    m_toldAt = Clock::now();
}

void KnownHand::onAction(const hand_pb::PlayerOprtNotify &notify)
{
    const hand_pb::BetResult &bet = notify.betresult();
    if (bet.playerpos() != 0) {
        // m_stacks needs no update, as it includes the stakes.
        m_stakes[bet.playerpos()] = chipsFrom(bet.playersumbet());
        m_pot = bet.betsum();
        m_singleBet = bet.singlebet();
    } else if (m_mayBeOld) {
        // Bets may have been missed while the line was down, and this command brings no new sum.
        // An unknown pot is better than an old one.
        m_pot.reset();
        m_singleBet = 0;
    }
    if (notify.opttype() == GAME_PACK)
        m_out << notify.pos();
    m_out << notify.compareresult().loserpos();
    for (const hand_pb::PlayerOprtRule &rule : notify.oprtrulearray()) {
        if (rule.allowgiveupcard() == 1)
            m_out.remove(rule.pos()); // an earlier hand's
    }
    m_runs = true;
    m_isHalted = false;
    m_round = notify.lunshu();
    m_rules = notify.result() == HandEnds ? QList<OperationRule>() : decodeRules(notify, 0ms);
    m_toldAt = Clock::now();
    m_mayBeOld = false;
}

void KnownHand::onEcho(const game_pb::PlayerTableOperationMsg &echo)
{
    if (echo.operation() == GAME_PACK) {
        m_out << echo.playertablepos();
    } else if (echo.operation() == GAME_PAUSE) {
        m_isPauseToCome = true;
    } else if (echo.operation() == GAME_START) {
        m_isPauseToCome = false;
        // Rules told 45 s ago start afresh, those told 20 s ago run on, unless the last snapshot
        // was of a paused room.
        if (std::exchange(m_isHalted, false) || Clock::now() - m_toldAt >= longestTurn)
            m_toldAt = Clock::now(); // only a pause makes a turn that long
    }
}

void KnownHand::learnChips(const QList<TablePlayer> &players)
{
    for (const TablePlayer &player : players) {
        m_stakes[player.tablepos] = player.roundChips;
        m_stacks[player.tablepos] = stackOf(player);
    }
}

// An unknown banker on either side contradicts nothing.
bool KnownHand::mayBeBanker(SeatNumber seat) const
{
    return seat == 0 || m_banker == 0 || seat == m_banker;
}

/// Whoever has lost a hand has less, and a hand that was made void has given the stakes back. More proves nothing: who
/// has packed may buy chips at once.
bool KnownHand::isHandTheSame(SeatNumber banker, const QList<TablePlayer> &players) const
{
    // With 200 staked and a stack of 1000 in memory, a stake of 100 or a stack of 950 proves
    // another hand. A stake of 0 proves nothing.
    const auto hasLess = [this](const TablePlayer &player) {
        return player.roundChips > 0
               && (player.roundChips < m_stakes.value(player.tablepos)
                   || stackOf(player) < m_stacks.value(player.tablepos));
    };
    return mayBeBanker(banker) && std::ranges::none_of(players, hasLess);
}

/// He is in and hasn't bet, nor has anybody after him. But after some time it may be another hand that looks the same.
bool KnownHand::isTurnTheSame(const QList<TablePlayer> &players) const
{
    const auto rule = std::ranges::find_if(m_rules, &OperationRule::isOprter);
    if (rule == m_rules.end() || (!m_isHalted && Clock::now() - m_toldAt >= longestTurn))
        return false;
    const auto actor = std::ranges::find(players, rule->pos, &TablePlayer::tablepos);
    // Stakes above the pot that was heard show a later bet: 100 + 100 + 150 is more than 300, so
    // the turn has passed. An unknown pot rules nothing out.
    qint64 pot = 0;
    for (const TablePlayer &player : players)
        pot = chipsFrom(pot + player.roundChips);
    // A paused room skips the age test above, so there a win has to give the other hand away.
    return actor != players.end() && actor->has(GAME_JOIN_PLAY) && actor->roundChips == m_stakes.value(rule->pos)
           && pot <= m_pot.value_or(pot) && !(m_isHalted && hasAnyoneWon(players));
}

/// Or he has been given chips while he plays: so this alone doesn't end a turn.
bool KnownHand::hasAnyoneWon(const QList<TablePlayer> &players) const
{
    return std::ranges::any_of(players, [this](const TablePlayer &player) {
        // A seat without a remembered stack is compared with itself and never counts as a winner.
        return player.roundChips > 0 && !m_out.contains(player.tablepos)
               && stackOf(player) > m_stacks.value(player.tablepos, stackOf(player));
    });
}
