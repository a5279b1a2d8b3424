/*
 * Follows a player's request for chips from the dialog to the owner's answer. OnOpenBringInPay
 * sends it and marks it Sent, and onBuyInEcho turns it into Waits. The answer, a timeout or, while
 * it is only Sent, a server error ends it through dropApplication. Beside it, m_isCalled tells
 * that the server wants him to buy, m_leftTime counts down, and m_chipsFollow marks agreed chips
 * that come after the hand. isNeeded combines all this with the record of his seat, and
 * followOwnStatus closes the desk or asks for chips accordingly.
 */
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

constexpr Milliseconds lateAnswer = 2s; // after the countdown

} // namespace

BuyInDesk::BuyInDesk(PartBase &part, MessageGate &gate, TableState &state, TablePanels &panels, const HandCourse &hand)
    : m_part(part), m_gate(gate), m_state(state), m_panels(panels), m_hand(hand)
{
    gate.Register(TableCommands::MSG_GAME_GAME_OPERTAION_RSP, this, &BuyInDesk::applicantBuyinRsp);
    connect(&state.seats, &TableSeats::playersChanged, this, &BuyInDesk::changed);
    connect(&state.line, &TableLine::returningChanged, this, &BuyInDesk::changed);
    // With the table cleared for the next hand, chips that were promised for after the last one
    // are no longer awaited.
    connect(&hand, &HandCourse::cleared, this, [this] {
        m_chipsFollow = false;
        emit changed();
    });
}

bool BuyInDesk::getBringinStatus() const
{
    // A creator or admin gets chips without approval, so while some may be on their way the coins
    // known here may be too low, and a second purchase could pass the maximum. Others may apply
    // again.
    const bool mayBeComing = m_application == Application::Sent || m_chipsFollow || m_state.line.isReturning();
    return m_state.seats.playerStatus() != 0 && m_state.seats.playerLeftCoin() < m_state.room.maxBuyIn()
           && !(mayBeComing && m_state.room.creatorOrAdmin()); // who needs nobody's yes
}

// Being short isn't enough: there must also be an application, the buy-in flag or a running
// countdown. Chips that are already promised end the need.
bool BuyInDesk::isNeeded() const
{
    const TableSeats &seats = m_state.seats;
    return seats.isSeated() && isShort() && !m_chipsFollow
           && (hasApplied() || seats.playerStatus() & GAME_BUY_IN || isCounting());
}

bool BuyInDesk::isShort() const
{
    // A player who has staked his last coins isn't short while he is still in the hand, as he may
    // win it.
    return !hasAnte() && !isInHand();
}

bool BuyInDesk::hasAnte() const
{
    return m_state.seats.playerLeftCoin() >= m_state.room.bottom();
}

bool BuyInDesk::isInHand() const
{
    const TableSeat *own = m_state.seats.at(m_state.seats.ownSeat());
    return own && own->stake() > 0 && !own->isOut();
}

bool BuyInDesk::isSeatAtStake() const
{
    // isNeeded has to come first: it makes sure that he is seated, and the seat is used without a
    // check.
    return isNeeded() && m_state.seats.at(m_state.seats.ownSeat())->stake() == 0;
}

bool BuyInDesk::isCounting() const
{
    // With a bottom of 100, someone called at 0 who then wins 300 needs nothing, though the
    // countdown still runs.
    const bool mayNeedNone = m_isCalled && !isShort(); // he was called before the result of his hand
    return m_leftTime.seconds() > 0 && !mayNeedNone;
}

void BuyInDesk::OnOpenBringInPay(qint64 value)
{
    const qint64 held = m_state.seats.playerLeftCoin();
    // With a maximum of 1000 and 400 held, 600 may be bought and 700 is refused.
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
    // An application that already Waits keeps that state; set back to Sent, it would be dropped by
    // the next server error.
    if (!hasApplied())
        m_application = Application::Sent;
    expectAnswerFor(applicationTime);
    emit changed();
}

void BuyInDesk::beforeSnapshot()
{
    // Only an application that the server has confirmed, and on which his seat still depends,
    // outlives a snapshot.
    if (m_application == Application::Sent || !isSeatAtStake())
        dropApplication();
}

void BuyInDesk::followOwnStatus()
{
    if (!isNeeded()) {
        close();
    } else if (!hasApplied()) {
        m_isCalled = true; // some servers call him by his record alone
        askForChips();
    }
}

void BuyInDesk::onBuyInEcho(SeatNumber seat, qint64 leftTime)
{
    const bool isOwn = m_state.seats.isOwn(seat);
    // The own player is flagged only if he is short. Someone who adds chips to a sufficient stack
    // doesn't become one who has to buy.
    const bool needsChips = !isOwn || isShort();
    m_state.seats.changePlayer(seat, [needsChips](TablePlayer &player) {
        player.status |= GAME_SIT_DOWN | (needsChips ? GAME_BUY_IN : 0); // a refused application had taken it
    });
    if (!isOwn)
        return;
    m_state.seats.setStandingUp(false); // he was refused

    // Asked before m_isCalled and m_application change, because the answer depends on both.
    if (isAboutApplication()) {
        m_application = Application::Waits;
    } else {
        m_isCalled = !hasAnte();
        m_chipsFollow = false;
    }
    if (leftTime > 0)
        m_leftTime.start(leftTime, m_gate.waited() - 1s); // for its 0
    else
        m_leftTime.stop();

    if (m_application == Application::Waits) {
        // A countdown at 30 seconds gives the answer 32. Without a countdown the usual waiting
        // time applies.
        expectAnswerFor(leftTime > 0 ? std::chrono::seconds(m_leftTime.seconds()) + lateAnswer : applicationTime);
    } else if (!hasApplied() && !isInHand()) {
        m_part.playSound(Sound::BuyInNeeded);
        askForChips();
    }
}

// Tells whether an echo confirms his application or is a fresh call to buy. Without an open
// application it counts as a confirmation only if he has the ante and an answer may still come.
// With one, it is a call only if he is short, hasn't been called yet and no hand is running.
bool BuyInDesk::isAboutApplication() const
{
    if (!hasApplied()) // one that has ended here may wait there, but who is out of chips had better be asked again
        return hasAnte() && m_answerDue.isRunning();
    const bool isCallBetweenHands = isShort() && !m_isCalled && !m_hand.isRunning(); // it has crossed the application
    return !isCallBetweenHands;
}

void BuyInDesk::onServerError()
{
    // One that Waits has been confirmed by the server, so an error doesn't end it.
    if (m_application == Application::Sent)
        dropApplication();
}

void BuyInDesk::close()
{
    dropApplication();
    m_isCalled = false;
    m_chipsFollow = false;
    m_leftTime.stop();
    emit closed();
}

void BuyInDesk::dropApplication()
{
    if (!hasApplied())
        return;
    // If the server had called him as well, the countdown belongs to that call and runs on.
    if (std::exchange(m_application, Application::None) == Application::Waits && !m_isCalled)
        m_leftTime.stop();  // it was the application's
    m_panels.closeNotice(); // which asks him to wait
    emit changed();
}

void BuyInDesk::expectAnswerFor(Milliseconds time)
{
    // The timer isn't stopped when an application ends early; dropApplication then finds nothing
    // to do. While it runs it also shows that an answer may still arrive, which isAboutApplication
    // and applicantBuyinRsp rely on.
    m_answerDue.once(time, [this] { dropApplication(); });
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
    // Without a seat, an answer counts only while one is awaited.
    if (!m_answerDue.isRunning() && m_state.seats.ownSeat() == 0) {
        qCInfo(lcTable, "buy-in answer without a seat dropped");
        return;
    }
    const bool agreed = answer.opvalue() == 1;
    // Agreed during a hand, but the answer names the coins he already has: with 200 held, 200
    // means that the chips come later, and 1200 that they are included.
    const bool chipsFollow = agreed && m_hand.isRunning() && chipsFrom(answer.gold()) == m_state.seats.playerLeftCoin();
    m_chipsFollow = false; // the last word counts
    // Has to be worked out before close, which resets what isNeeded reads, and after m_chipsFollow
    // is cleared, since that alone would make the need false.
    const bool losesSeat = !agreed && isSeatAtStake();
    close();
    // Set again because close has cleared it.
    m_chipsFollow = chipsFollow;
    m_state.seats.changePlayer(m_state.seats.ownSeat(), [&](TablePlayer &own) {
        // A refusal that costs him the seat wipes his whole status; otherwise only the buy-in flag
        // goes and he stays seated.
        own.status = losesSeat ? 0 : own.status & ~GAME_BUY_IN;
        if (agreed)
            own.currentChips = chipsFrom(answer.gold());
    });
    if (agreed)
        m_part.playSound(Sound::BuyInAgreed);
    const QString decision = m_part.text(agreed ? "bring_in_agreed" : "bring_in_refused");
    const QString later = m_part.text("chips_after_hand");
    if (!m_state.room.creatorOrAdmin()) {
        // The notice is the context of the connection below, so the connection ends with it if he
        // closes it earlier.
        PartBase *notice = m_panels.showNotice(chipsFollow ? decision + '\n' + later : decision);
        if (notice && chipsFollow) // by the next hand they are there
            connect(&m_hand, &HandCourse::cleared, notice, &PartBase::deactivate);
    } else if (chipsFollow) {
        m_part.showToast(later, {}, ToastLength::LENGTH_LONG);
    }
}
