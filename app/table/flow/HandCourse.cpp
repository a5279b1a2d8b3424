/*
 * Leads a hand through its phases: Idle, Running from the start or a snapshot, Settling, and Idle
 * again when the table is cleared. A start message fills the seats and the pot, then deals; the
 * rules that came with it wait in m_operationRules until the deal is over. resume() rebuilds a
 * running hand from a snapshot without dealing, and beginUnseen() makes do when a message of a
 * hand comes before its start. Whatever shows an action relies on the phase, so late messages and
 * callbacks find out there that the hand is over.
 */
#include "table/flow/HandCourse.h"

#include "kyd_poker_message.pb.h"
#include "model/games/CardUtil.h"
#include "model/games/HandType.h"
#include "protocol/TableCommands.h"
#include "shell/PartBase.h"
#include "table/basics/TableLog.h"
#include "table/flow/KnownHand.h"
#include "table/flow/MessageGate.h"
#include "table/state/TableState.h"

using namespace RoomConfig;

namespace {

constexpr int firstHandOfRoom = 1; // the `result` of its start
constexpr Milliseconds dealSoundInterval = 300ms;
constexpr int mostDealSounds = 6;

/// A snapshot doesn't name the hand that it shows. 0 unless all its cards are open.
int cardTypeOf(const QList<int> &codes)
{
    // value() gives 0 where the list is too short, so a hand with fewer than three codes doesn't
    // read past its end.
    const CardUtil::ThreeCards cards{codes.value(0), codes.value(1), codes.value(2)};
    const bool open = std::ranges::all_of(cards, [](int code) { return CardUtil::decodeCard(code).has_value(); });
    return open ? int(CardUtil::typeOf(cards)) : 0;
}

} // namespace

HandCourse::HandCourse(PartBase &part, MessageGate &gate, TableState &state)
    : m_part(part), m_gate(gate), m_state(state)
{
    gate.Register(TableCommands::MSG_GAME_START_NOTIFY, this, &HandCourse::gameStartNtf);
    gate.Register(TableCommands::MSG_SENDCARD_NOTIFY, this, &HandCourse::OnSendCardNotify);
}

void HandCourse::resume(const game_pb::TableInfo &info, const KnownHand &known)
{
    // Set before the early return, so that a table without a hand stays ready. If a hand is
    // rebuilt, startGame() clears it again through setPhase().
    m_readyState = true;
    const QList<TablePlayer> players = decodePlayers(info.players());
    const auto holdsCards = [](const TablePlayer &player) {
        return player.has(GAME_JOIN_PLAY) && !player.cards.isEmpty();
    };
    const auto phase = RoomPhase(info.tablestate());
    // A paused room may have stopped between hands or within one. Known rules, or a player in the
    // game who holds cards, speak for the latter.
    const bool isHalted =
        phase == RoomPhase::Paused && (!known.rules().isEmpty() || std::ranges::any_of(players, holdsCards));
    if (phase != RoomPhase::Hand && !isHalted)
        return;
    const auto isIn = [&known](const TablePlayer &player) {
        return player.has(GAME_JOIN_PLAY) && !known.isOut(player.tablepos);
    };
    // Goes before the figures and cards below, because it clears the table and would wipe them.
    startGame(players, known.banker());
    m_state.pot.ShowTotalBet(known.pot());
    m_state.pot.dispalyBaseBet(known.singleBet());
    m_state.pot.showCurrentRoundNum(known.round());
    for (const TablePlayer &player : m_state.seats.player_list()) {
        const QList<int> cards = player.cards.isEmpty() ? known.cardsAt(player.tablepos) : player.cards;
        if (isIn(player))
            m_state.cards.OnOpenCard(player.tablepos, cards, cardTypeOf(cards));
        else if (player.roundChips > 0)
            m_state.cards.OnGiveUpCard(player.tablepos);
    }

    // The rules may be older than a pack. With rules for seats 1, 2 and 3, where 2 could give up
    // and is out by now, his rule goes and the side show is taken from 1 and 3.
    QList<OperationRule> rules = known.rules();
    bool hasPackedSince = false;
    rules.removeIf([&](const OperationRule &rule) {
        const bool isOut = !isIn(m_state.seats.getPlayerInfo(rule.pos));
        hasPackedSince |= isOut && rule.giveUp;
        return isOut;
    });
    for (OperationRule &rule : rules)
        rule.sideShow &= !hasPackedSince; // it may have been with him, or only two are left
    UpdateOperation(rules);
}

// Whether an action may still be shown. While the table is ready for a hand, the message itself
// proves that one runs; during a settlement that followed a hand, it comes too late and gets
// false.
bool HandCourse::goOn()
{
    if (m_readyState)
        beginUnseen();
    return isRunning();
}

void HandCourse::beginUnseen()
{
    if (isRunning())
        return;
    if (isSettling())
        clearTable();
    m_state.pot.ShowTotalBet({});
    m_state.pot.dispalyBaseBet(0);
    setPhase(Phase::Running);
}

void HandCourse::UpdateOperation(const QList<OperationRule> &rules)
{
    // Kept even if the next test returns: OnSendCardEnd() applies them once the cards are dealt.
    m_operationRules = rules;
    m_state.betLevels.UpdateJettonButtons(rules);
    if (!isRunning() || !m_state.cards.sendCardEnd() || m_state.line.isReturning())
        return;
    // Works on a copy of each rule, so the corrections below are for the buttons and don't get
    // into m_operationRules.
    for (OperationRule rule : rules) {
        // Who may give up but no longer look has seen his cards: giveUp with see false sets the
        // flag, giveUp with see true doesn't.
        m_state.cards.showHadSeenFlag(rule.pos, rule.giveUp && !rule.see);
        rule.see &= m_state.seats.getPlayerInfo(rule.pos).has(GAME_JOIN_PLAY);
        if (!m_state.seats.isOwn(rule.pos))
            continue;
        if (rule.giveUp)
            m_state.seats.setStandingUp(false); // he was refused
        if (rule.allIn)
            rule.flowBet = m_state.seats.playerLeftCoin(); // less than a call
        m_state.actionBar.UpdatePlayerOperation(rule);
        if (m_state.seats.at(rule.pos)->isOpen())
            m_state.actionBar.hideSeeCardBtn(); // the rule may be older than his look
    }
    const auto actor = std::ranges::find_if(rules, &OperationRule::isOprter);
    if (actor != rules.end())
        m_state.turn.ShowOperationProgress(actor->pos, actor->leftOprtTime);
    else
        m_state.turn.HideOperationProgress();
}

void HandCourse::suspend()
{
    m_operationRules.clear();
    m_state.actionBar.HideOperationButtons();
    m_state.turn.HideOperationProgress();
}

void HandCourse::beginSettlement()
{
    // The phase changes before the deal is cut short, so that OnSendCardEnd() finds the hand over
    // and neither plays its sounds nor brings back the buttons.
    setPhase(Phase::Settling);
    m_steps.cancel();
    suspend();
    m_state.cards.finishDeal();
}

void HandCourse::clearTable()
{
    setPhase(Phase::Idle);
    m_steps.cancel();
    suspend();
    m_state.cards.OnNextGame();
    m_state.seats.changeEveryPlay([](SeatPlay &play) { play = {}; });
    m_state.pot.ShowTotalBet(0);
    m_state.tip.hide();
    emit cleared();
}

void HandCourse::gameStartNtf(const hand_pb::GameStartNotify &notify)
{
    const QList<TablePlayer> players = decodePlayers(notify.playerarray());
    // Tested before anything is touched: such a message leaves the table as it is.
    if (players.isEmpty()) {
        qCInfo(lcTable, "hand without players dropped");
        return;
    }
    m_state.room.onStarted();
    startGame(players, notify.bankerpos());
    m_state.pot.ShowTotalBet(notify.sumbet());
    m_state.pot.dispalyBaseBet(qint64(m_state.room.bottom()));
    m_state.pot.showCurrentRoundNum(notify.lunshu());
    // Has to follow startGame(), whose clearing empties the rules. They reach the buttons when the
    // deal ends.
    m_operationRules = decodeRules(notify, m_gate.waited());
    m_state.betLevels.startHand(m_operationRules);

    const bool first = notify.result() == firstHandOfRoom;
    if (first)
        m_state.tip.showGameStepTips(m_part.text("game_start_text"));
    else
        playDealSound(mostDealSounds);
    // The first hand of a room deals after its tip, without the row of deal sounds; later hands
    // deal at once.
    m_state.cards.OnSendCards(players, first ? StepTip::duration : 0ms, [this] { OnSendCardEnd(); });
}

void HandCourse::OnSendCardNotify(const hand_pb::SendCardNotify &notify)
{
    // Does nothing if the hand's start has been seen. Otherwise these cards are its first sign.
    beginUnseen();
    QList<TablePlayer> players;
    for (const auto &hand : notify.playercard()) {
        players.append({.tablepos = hand.playerpos(),
                        .status = GAME_JOIN_PLAY,
                        .cards = {hand.cardarray().begin(), hand.cardarray().end()}});
    }
    m_state.cards.OnSendCards(players, 0ms, [this, hold = m_gate.Retain()] { OnSendCardEnd(); });
}

void HandCourse::startGame(const QList<TablePlayer> &players, SeatNumber banker)
{
    TableSeats &seats = m_state.seats;
    clearTable();
    seats.initPlayer(players);
    for (const TablePlayer &player : seats.player_list()) {
        seats.changePlay(player.tablepos, [&](SeatPlay &play) {
            play.stake = player.roundChips;
            play.dealer = player.tablepos == banker;
        });
    }
    m_state.actionBar.ShowAutoOrCancelButton(seats.playerStatus() & GAME_AUTO_FOLLOW);
    // Comes last, so that whoever hears phaseChanged finds the seats, stakes and dealer of the new
    // hand.
    setPhase(Phase::Running);
}

void HandCourse::playDealSound(int timesLeft)
{
    // Each sound orders the next. Six at 300 ms would end after 1.8 s, but the row stops early
    // when the cards are dealt.
    performWithDelay(dealSoundInterval, [this, timesLeft] {
        m_part.playSound(Sound::CardDeal);
        if (timesLeft > 1 && !m_state.cards.sendCardEnd())
            playDealSound(timesLeft - 1);
    });
}

void HandCourse::OnSendCardEnd()
{
    if (!isRunning())
        return; // cut short by the hand's end
    m_state.voices.playStart();
    m_part.playSound(Sound::HandBegin);
    UpdateOperation(m_operationRules);
}

void HandCourse::setPhase(Phase phase)
{
    // Idle leaves the flag alone, so clearing the table in resume() doesn't undo it.
    if (phase != Phase::Idle)
        m_readyState = false;
    // m_phase holds the new value before the signal goes out, and setting the same phase again
    // emits nothing.
    if (std::exchange(m_phase, phase) != phase)
        emit phaseChanged();
}
