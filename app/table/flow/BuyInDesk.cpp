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

constexpr Milliseconds lateAnswer = 1s;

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
    return m_state.seats.playerStatus() & GAME_BUY_IN && !m_topsUp;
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
    m_topsUp = !isNeeded();
    m_confirmed = false;
    m_application.once(applicationTime, [this] { endApplication(); });
    emit changed();
}

void BuyInDesk::arrive()
{
    const bool stillWaits = m_confirmed && m_state.seats.playerStatus() & GAME_BUY_IN;
    if (!stillWaits) {
        m_application.stop();
        m_topsUp = false;
        emit changed();
    }
    followOwnStatus();
}

void BuyInDesk::followOwnStatus()
{
    if (isNeeded() && !hasApplied())
        askForChips();
    else if (!isNeeded() && !(m_topsUp && m_state.seats.isSeated()))
        stop();
}

void BuyInDesk::onBuyInEcho(SeatNumber seat, qint64 leftTime)
{
    m_state.seats.changePlayer(seat, [](TablePlayer &player) { player.status |= GAME_BUY_IN; });
    if (m_state.seats.isSeated() && !m_state.seats.isOwn(seat))
        return;
    m_keptSeat = seat;
    m_leftTime.start(leftTime, m_gate.waited());
    if (!m_state.seats.isOwn(seat))
        return; // it may still come to him, and the dialog with it
    if (hasApplied()) {
        m_confirmed = true;
        m_application.once(std::chrono::seconds(m_leftTime.seconds()) + lateAnswer, [this] { endApplication(); });
    } else {
        m_part.playSound(Sound::BuyInNeeded);
        askForChips();
    }
}

void BuyInDesk::onServerError()
{
    if (hasApplied() && !m_confirmed)
        endApplication();
}

void BuyInDesk::endApplication()
{
    if (hasApplied())
        m_panels.closeNotice();
    m_application.stop();
    if (std::exchange(m_topsUp, false))
        m_state.seats.changePlayer(m_state.seats.ownSeat(), [](TablePlayer &own) { own.status &= ~GAME_BUY_IN; });
    emit changed();
}

void BuyInDesk::onSeatLost()
{
    m_mayHearRefusal = hasApplied();
    stop();
}

void BuyInDesk::stop()
{
    endApplication();
    m_leftTime.stop();
    emit ended();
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
    if (!std::exchange(m_mayHearRefusal, false) && m_state.seats.ownSeat() == 0) {
        qCInfo(lcTable, "buy-in answer without a seat dropped");
        return;
    }
    const bool agreed = answer.opvalue() == 1;
    const bool chipsFollow = agreed && m_hand.isRunning() && chipsFrom(answer.gold()) == m_state.seats.playerLeftCoin();
    stop();
    m_state.seats.changePlayer(m_state.seats.ownSeat(), [&](TablePlayer &own) {
        if (agreed) {
            own.currentChips = chipsFrom(answer.gold());
            own.status &= ~GAME_BUY_IN;
        } else if (own.currentChips == 0 && !own.has(GAME_JOIN_PLAY)) {
            own.status = 0;
        }
    });
    if (agreed)
        m_part.playSound(Sound::BuyInAgreed);
    if (!m_state.room.creatorOrAdmin())
        m_panels.showNotice(m_part.text(agreed ? "bring_in_agreed" : "bring_in_refused"));
    if (chipsFollow)
        m_part.showToast(m_part.text("chips_after_hand"), {}, ToastLength::LENGTH_LONG);
}
