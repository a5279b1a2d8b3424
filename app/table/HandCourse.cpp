/*
 * Takes the table through a hand: a start message or a snapshot sets up seats, pot and round, and
 * the operation rules reach the buttons and the turn clock only when no deal is running. Both ways
 * in go through startGame(), which clears the table before it fills the seats. m_operationRules
 * keeps the newest rules until the deal has ended. beginSettlement() and clearTable() leave the
 * running phase and drop the rules.
 */
#include "table/HandCourse.h"

#include "kyd_poker_message.pb.h"
#include "model/games/CardUtil.h"
#include "model/games/HandType.h"
#include "protocol/TableCommands.h"
#include "table/TableLog.h"
#include "table/TablePart.h"

using namespace RoomConfig;

namespace {

constexpr int firstHandOfRoom = 1; // the `result` of its start
constexpr Milliseconds dealSoundInterval = 300ms;
constexpr int mostDealSounds = 6;

/// A snapshot doesn't name the hand that it shows. 0 unless all its cards are open.
int cardTypeOf(const QList<int> &codes)
{
    // A list shorter than three is filled up with 0, since value() never reads out of range.
    const CardUtil::ThreeCards cards{codes.value(0), codes.value(1), codes.value(2)};
    const bool open = std::ranges::all_of(cards, [](int code) { return CardUtil::decodeCard(code).has_value(); });
    return open ? int(CardUtil::typeOf(cards)) : 0;
}

} // namespace

HandCourse::HandCourse(TablePart &table) : m_table(table)
{
    table.messageGate().Register(TableCommands::MSG_GAME_START_NOTIFY, this, &HandCourse::gameStartNtf);
    table.messageGate().Register(TableCommands::MSG_SENDCARD_NOTIFY, this, &HandCourse::OnSendCardNotify);
}

void HandCourse::resume(const game_pb::TableInfo &info)
{
    const QList<TablePlayer> players = decodePlayers(info.players());
    // Comes before the pot and the cards are shown, because startGame() clears both.
    startGame(players, info.bankerpos());
    m_table.pot()->ShowTotalBet(info.currentchips());
    m_table.pot()->dispalyBaseBet(info.has_currentbottom() ? info.currentbottom() : info.bottom());
    m_table.pot()->showCurrentRoundNum(info.currentturn());
    // Those in play get their cards back. Somebody out of play is shown as folded if he has chips
    // in this round; without chips nothing is shown for him.
    for (const TablePlayer &player : m_table.seats()->player_list()) {
        if (player.has(GAME_JOIN_PLAY))
            m_table.cards()->OnOpenCard(player.tablepos, player.cards, cardTypeOf(player.cards));
        else if (player.roundChips > 0)
            m_table.cards()->OnGiveUpCard(player.tablepos);
    }
}

void HandCourse::UpdateOperation(const QList<OperationRule> &rules)
{
    // Kept before the checks below, so rules that arrive during the deal aren't lost:
    // OnSendCardEnd() passes them in again. It passes this very member, so `rules` may be the same
    // list.
    m_operationRules = rules;
    if (!isRunning() || !m_table.cards()->sendCardEnd() || m_table.isReturning())
        return;
    for (const OperationRule &rule : rules) {
        m_table.cards()->showHadSeenFlag(rule.pos, rule.giveUp && !rule.see);
        if (m_table.seats()->isOwn(rule.pos))
            m_table.actionBar()->UpdatePlayerOperation(rule);
    }
    // The first rule marked as the actor's gets the clock; without one the clock is hidden.
    const auto actor = std::ranges::find_if(rules, &OperationRule::isOprter);
    if (actor != rules.end())
        m_table.turn()->ShowOperationProgress(actor->pos, actor->leftOprtTime);
    else
        m_table.turn()->HideOperationProgress();
}

void HandCourse::suspend()
{
    m_operationRules.clear();
    m_table.actionBar()->HideOperationButtons();
    m_table.turn()->HideOperationProgress();
}

void HandCourse::beginSettlement()
{
    // The phase changes before finishDeal(). If the deal's callback runs from there,
    // OnSendCardEnd() finds no running hand and neither plays the start nor brings the buttons
    // back.
    setPhase(Phase::Settling);
    m_steps.cancel();
    suspend();
    m_table.cards()->finishDeal();
}

void HandCourse::clearTable()
{
    setPhase(Phase::Idle);
    m_steps.cancel();
    suspend();
    m_table.cards()->OnNextGame();
    m_table.seats()->changeEveryPlay([](SeatPlay &play) { play = {}; });
    m_table.pot()->ShowTotalBet(0);
    m_table.tip()->hide();
    m_table.settlement()->clear();
}

void HandCourse::gameStartNtf(const hand_pb::GameStartNotify &notify)
{
    // Decoded and checked before anything is cleared, so a start without players leaves the table
    // as it was.
    const QList<TablePlayer> players = decodePlayers(notify.playerarray());
    if (players.isEmpty()) {
        qCInfo(lcTable, "hand without players dropped");
        return;
    }
    m_table.room()->onStarted();
    startGame(players, notify.bankerpos());
    m_table.pot()->ShowTotalBet(notify.sumbet());
    m_table.pot()->dispalyBaseBet(notify.singlebet());
    m_table.pot()->showCurrentRoundNum(notify.lunshu());
    // Must follow startGame(): its clearTable() empties m_operationRules through suspend(), and
    // rules set earlier would be gone when the deal ends.
    m_operationRules = decodeRules(notify, m_table.messageGate().waited());

    const bool first = notify.result() == firstHandOfRoom;
    if (first)
        m_table.tip()->showGameStepTips(m_table.text("game_start_text"));
    else
        playDealSound(mostDealSounds);
    // The first hand's deal waits until its tip has had its time; later hands are dealt at once.
    m_table.cards()->OnSendCards(players, first ? StepTip::duration : 0ms, [this] { OnSendCardEnd(); });
}

void HandCourse::OnSendCardNotify(const hand_pb::SendCardNotify &notify)
{
    QList<TablePlayer> players;
    for (const auto &hand : notify.playercard()) {
        players.append({.tablepos = hand.playerpos(),
                        .status = GAME_JOIN_PLAY,
                        .cards = {hand.cardarray().begin(), hand.cardarray().end()}});
    }
    // `hold` is never read. It lives as long as the callback, and with it whatever Retain() keeps
    // up at the gate.
    m_table.cards()->OnSendCards(players, 0ms, [this, hold = m_table.messageGate().Retain()] { OnSendCardEnd(); });
}

void HandCourse::startGame(const QList<TablePlayer> &players, SeatNumber banker)
{
    TableSeats &seats = *m_table.seats();
    clearTable();
    seats.initPlayer(players);
    for (const TablePlayer &player : seats.player_list()) {
        seats.changePlay(player.tablepos, [&](SeatPlay &play) {
            play.stake = player.roundChips;
            play.dealer = player.tablepos == banker;
        });
    }
    m_table.actionBar()->ShowAutoOrCancelButton(seats.playerStatus() & GAME_AUTO_FOLLOW);
    setPhase(Phase::Running);
}

void HandCourse::playDealSound(int timesLeft)
{
    // Each call plays one sound at most and then asks for the next. Starting with 6, they come
    // about 300, 600 and so on up to 1800 ms after the start, and stop early once the deal is
    // over.
    performWithDelay(dealSoundInterval, [this, timesLeft] {
        if (m_table.cards()->sendCardEnd())
            return;
        m_table.playSound(Sound::CardDeal);
        if (timesLeft > 1)
            playDealSound(timesLeft - 1);
    });
}

void HandCourse::OnSendCardEnd()
{
    if (!isRunning())
        return; // cut short by the hand's end
    m_table.voices().playStart();
    m_table.playSound(Sound::HandBegin);
    UpdateOperation(m_operationRules);
}

void HandCourse::setPhase(Phase phase)
{
    // Tells of real changes only. A start during a running hand still signals twice, as
    // startGame() goes from Running to Idle and back.
    if (std::exchange(m_phase, phase) != phase)
        emit phaseChanged();
}
