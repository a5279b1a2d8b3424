#include "table/flow/BuyInDesk.h"

#include "kyd_game_message.pb.h"
#include "protocol/TableCommands.h"
#include "shell/PartBase.h"
#include "table/basics/TableFormat.h"
#include "table/basics/TableLog.h"
#include "table/flow/HandCourse.h"
#include "table/flow/MessageGate.h"
#include "table/flow/TablePanels.h"
#include "table/state/TableState.h"

using namespace RoomConfig;

namespace {

constexpr Milliseconds lateAnswer = 3s;

} // namespace

BuyInDesk::BuyInDesk(PartBase &part, MessageGate &gate, TableState &state, TablePanels &panels, const HandCourse &hand)
    : m_part(part), m_gate(gate), m_state(state), m_panels(panels), m_hand(hand)
{
    gate.Register(TableCommands::MSG_GAME_GAME_OPERTAION_RSP, this, &BuyInDesk::applicantBuyinRsp);
    connect(&state.seats, &TableSeats::playersChanged, this, &BuyInDesk::changed);
}

bool BuyInDesk::getBringinStatus() const
{
    return m_state.seats.playerStatus() != 0 && m_state.seats.playerLeftCoin() < m_state.room.maxBuyIn();
}

bool BuyInDesk::isNeeded() const
{
    if (!m_state.seats.isSeated() || !hasApplied())
        return isCalled();
    const TableSeat &own = *m_state.seats.at(m_state.seats.ownSeat());
    const bool plays = m_hand.isRunning() && own.player().has(GAME_JOIN_PLAY) && !own.isOut();
    return !plays && own.chips() < m_state.room.bottom();
}

bool BuyInDesk::isCalled() const
{
    const TableSeats &seats = m_state.seats;
    return seats.isSeated() && mayBeCalled() && (seats.playerStatus() & GAME_BUY_IN || secondsLeft() > 0);
}

bool BuyInDesk::mayBeCalled() const
{
    const TableSeat &own = *m_state.seats.at(m_state.seats.ownSeat());
    const bool wasDealtIn = m_hand.isRunning() && own.stake() > 0;
    return !wasDealtIn && own.chips() < m_state.room.bottom();
}

int BuyInDesk::secondsLeft() const
{
    return m_state.seats.isOwn(m_keptSeat) ? m_leftTime.seconds() : 0;
}

void BuyInDesk::OnOpenBringInPay(qint64 value)
{
    const qint64 held = m_state.seats.playerLeftCoin();
    if (value > m_state.room.maxBuyIn() - held) {
        m_panels.showNotice(m_part.text("bringin_over_max"), Tips::Type::Default);
        return;
    }
    if (!m_state.room.creatorOrAdmin()) {
        const QString owner = ConvertString(m_state.room.creatorName(), shortNameWidth);
        m_panels.showNotice(held != 0 ? m_part.text("second_bringin_tips")
                                      : m_part.text("buy_in_coins_sure", {owner, value}),
                            Tips::Type::Default);
    }
    m_state.line.sendOperation(GAME_BUY_IN, value);
    if (!m_application)
        m_application.emplace();
    if (m_state.seats.isSeated() && mayBeCalled())
        m_application->answerableFrom = Clock::now();
    endApplicationIn(applicationTime);
    emit changed();
}

void BuyInDesk::beforeSnapshot()
{
    if (!m_application || !m_application->waits || !isCalled())
        endApplication();
}

void BuyInDesk::arrive()
{
    if (!isNeeded())
        endApplication();
    followOwnStatus();
}

void BuyInDesk::followOwnStatus()
{
    if (hasApplied())
        return;
    if (isNeeded())
        askForChips();
    else
        endCall();
}

void BuyInDesk::onBuyInEcho(SeatNumber seat, qint64 leftTime)
{
    const bool isOwn = m_state.seats.isOwn(seat);
    const bool isForMore = isOwn && !mayBeCalled();
    if (isForMore && !m_application)
        m_application.emplace(); // it was made before a return, or behind another one
    const bool waits =
        isOwn && m_application && (isForMore || m_application->waits || arrival() >= m_application->answerableFrom);
    if (!isForMore)
        m_state.seats.changePlayer(seat, [](TablePlayer &player) { player.status |= GAME_BUY_IN; });
    if (m_state.seats.isSeated() && !isOwn)
        return;
    m_keptSeat = seat;
    m_leftTime.start(leftTime, m_gate.waited());
    if (waits) {
        m_application->waits = true;
        endApplicationIn(std::chrono::seconds(m_leftTime.seconds()) + lateAnswer);
    } else if (isOwn && !hasApplied()) { // without a seat it may still come to him, and the dialog with it
        m_part.playSound(Sound::BuyInNeeded);
        askForChips();
    }
}

void BuyInDesk::onServerError()
{
    if (m_application && !m_application->waits)
        endApplication();
}

void BuyInDesk::endCall()
{
    if (hasApplied())
        m_panels.closeNotice(); // which asks him to wait
    m_leftTime.stop();
    emit ended();
}

void BuyInDesk::stop()
{
    endApplication();
    endCall();
}

void BuyInDesk::endApplication()
{
    if (!m_application)
        return;
    m_application.reset();
    m_panels.closeNotice();
    emit changed();
}

/// Of the command that is being handled. He may have pressed something while it stood at the gate.
Milliseconds BuyInDesk::arrival() const
{
    return Clock::now() - m_gate.waited();
}

void BuyInDesk::endApplicationIn(Milliseconds time)
{
    m_application->end.once(time, [this] { endApplication(); });
}

void BuyInDesk::OnBringInButtonClick()
{
    m_part.click();
    openDialog();
}

void BuyInDesk::OnStoreButtonClick()
{
    m_part.click();
    if (!m_state.line.isReplay()) // a recording takes no balance: what he paid for wouldn't show
        openDialog(BringInData::RECHARGE_MODE);
}

/// Where the dialog is open already, he goes on choosing, or buying the coins for it.
void BuyInDesk::askForChips()
{
    if (!isOpen(m_part.getPart(PanelId::BringIn)))
        openDialog();
}

void BuyInDesk::openDialog(BringInData::Mode mode)
{
    m_panels.open(PanelId::BringIn,
                  BringInData{.mode = mode, .mixBuyIn = m_state.room.mixBuyIn(), .maxBuyIn = m_state.room.maxBuyIn()});
}

void BuyInDesk::applicantBuyinRsp(const game_pb::PlayerGameOpertaionAck &answer)
{
    if (answer.opertaionid() != GAME_OPERATION_ANSWER_BUY_IN)
        return;
    if (!hasApplied() && m_state.seats.ownSeat() == 0) {
        qCInfo(lcTable, "buy-in answer without a seat dropped");
        return;
    }
    const bool agreed = answer.opvalue() == 1;
    const bool chipsFollow = agreed && m_hand.isRunning() && chipsFrom(answer.gold()) == m_state.seats.playerLeftCoin();
    const bool losesSeat = !agreed && isCalled();
    endCall();
    endApplication(); // the echo of one behind it brings that back
    m_state.seats.changePlayer(m_state.seats.ownSeat(), [&](TablePlayer &own) {
        own.status = losesSeat ? 0 : own.status & ~GAME_BUY_IN;
        if (agreed)
            own.currentChips = chipsFrom(answer.gold());
    });
    if (agreed)
        m_part.playSound(Sound::BuyInAgreed);
    const QString decision = m_part.text(agreed ? "bring_in_agreed" : "bring_in_refused");
    const QString later = m_part.text("chips_after_hand");
    if (!m_state.room.creatorOrAdmin()) {
        PartBase *notice = m_panels.showNotice(chipsFollow ? decision + '\n' + later : decision);
        if (notice && chipsFollow) // by the next hand they are there
            connect(&m_hand, &HandCourse::cleared, notice, &PartBase::deactivate);
    } else if (chipsFollow) {
        m_part.showToast(later, {}, ToastLength::LENGTH_LONG);
    }
}
