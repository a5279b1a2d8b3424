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
        m_runs = false;
        m_rules.clear();
    } else if (frame.command == MSG_PLAYER_OPERATION_RESP) {
        const auto echo = parseBody<game_pb::PlayerTableOperationMsg>(frame);
        if (echo && (echo->operation() == GAME_PAUSE || echo->operation() == GAME_START))
            m_isPauseToCome = echo->operation() == GAME_PAUSE;
    }
}

void KnownHand::update(const game_pb::TableInfo &info)
{
    const QList<TablePlayer> players = decodePlayers(info.players());
    const auto phase = RoomPhase(info.tablestate());
    const bool hasSameBanker = info.bankerpos() == 0 || info.bankerpos() == m_banker;
    const bool isSame = m_runs && hasSameBanker;
    m_isPauseToCome = m_isPauseToCome && (isSame || (hasSameBanker && phase == RoomPhase::Settlement));
    if (!isSame || !isStackTheSame(players, info.tablepos()))
        m_shownCards.clear();
    if (m_mayBeOld && !(isSame && isTurnTheSame(players))) {
        m_pot.reset();
        m_singleBet = 0;
        m_rules.clear();
    }
    m_mayBeOld = false;
    m_runs = phase == RoomPhase::Hand;
    learnChips(players);
    if (info.bankerpos() != 0)
        m_banker = info.bankerpos();
    if (info.currentturn() != 0)
        m_round = info.currentturn();
    if (info.currentchips() != 0)
        m_pot = info.currentchips();
    if (info.currentbottom() != 0)
        m_singleBet = info.currentbottom();
}

QList<OperationRule> KnownHand::rules() const
{
    return aged(m_rules, Clock::now() - m_toldAt);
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
        m_stakes[bet.playerpos()] = chipsFrom(bet.playersumbet());
        m_pot = bet.betsum();
        m_singleBet = bet.singlebet();
    } else if (m_mayBeOld) {
        m_pot.reset();
        m_singleBet = 0;
    }
    m_runs = true;
    m_round = notify.lunshu();
    m_rules = notify.result() == HandEnds ? QList<OperationRule>() : decodeRules(notify, 0ms);
    m_toldAt = Clock::now();
    m_mayBeOld = false;
}

void KnownHand::learnChips(const QList<TablePlayer> &players)
{
    for (const TablePlayer &player : players) {
        m_stakes[player.tablepos] = player.roundChips;
        m_stacks[player.tablepos] = player.currentChips + player.roundChips;
    }
}

/// He is in and hasn't bet. Others may have, unheard, before it was his turn. But whoever has less in than before is in
/// a new hand, and so may everybody be after some time: its stakes can be the same.
bool KnownHand::isTurnTheSame(const QList<TablePlayer> &players) const
{
    const auto actor = std::ranges::find_if(m_rules, &OperationRule::isOprter);
    if (actor == m_rules.end() || Clock::now() - m_toldAt >= longestTurn)
        return false;
    bool isActorIn = false;
    for (const TablePlayer &player : players) {
        if (!player.has(GAME_JOIN_PLAY))
            continue;
        const qint64 before = m_stakes.value(player.tablepos);
        const bool isActor = player.tablepos == actor->pos;
        if (player.roundChips < before || (isActor && player.roundChips > before))
            return false;
        isActorIn |= isActor;
    }
    return isActorIn;
}

/// His chips and his stake add up to the same as long as the hand lasts, and then to more or less.
bool KnownHand::isStackTheSame(const QList<TablePlayer> &players, SeatNumber seat) const
{
    const auto player = std::ranges::find(players, seat, &TablePlayer::tablepos);
    return player != players.end() && player->currentChips + player->roundChips == m_stacks.value(seat)
           && Clock::now() - m_toldAt < longestTurn;
}
