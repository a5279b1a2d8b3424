/*
 * Handles the chips that players bring to the table, both for the player who applies and for the
 * owner who approves. OnOpenBringInPay() sends the own buy-in and starts m_application, which the
 * answer in applicantBuyinRsp() ends by way of stop(). On the owner's side buyinInfoList()
 * replaces m_applications with the server's list. offerApproval() then opens or closes the
 * approval dialog, depending on that list, on m_approvalDue and on whose turn it is.
 */
#include "table/BuyInDesk.h"

#include "kyd_poker_message.pb.h"
#include "protocol/TableCommands.h"
#include "table/TableFormat.h"
#include "table/TableLog.h"
#include "table/TablePart.h"

using namespace RoomConfig;

BuyInDesk::BuyInDesk(TablePart &table) : m_table(table)
{
    table.messageGate().Register(TableCommands::MSG_GAME_GAME_OPERTAION_RSP, this, &BuyInDesk::applicantBuyinRsp);
    table.messageGate().Register(TableCommands::MSG_BUY_IN_INFO, this, &BuyInDesk::buyinInfoList);
    // getBringinStatus() and isNeeded() are worked out from the seats, so a change there is passed
    // on as a change here.
    connect(table.seats(), &TableSeats::playersChanged, this, &BuyInDesk::changed);
    connect(table.turn(), &TurnClock::changed, this, &BuyInDesk::offerApproval);
    connect(table.turn(), &TurnClock::ownTurnBegan, this, &BuyInDesk::putOffApproval);
}

// With a maximum of 1000, a player holding 400 may bring more in, and one holding 1000 may not.
// Status 0 rules it out regardless of chips.
bool BuyInDesk::getBringinStatus() const
{
    return m_table.seats()->playerStatus() != 0 && m_table.seats()->playerLeftCoin() < m_table.room()->maxBuyIn();
}

bool BuyInDesk::isNeeded() const
{
    return m_table.seats()->playerStatus() & GAME_BUY_IN;
}

void BuyInDesk::OnOpenBringInPay(qint64 value)
{
    const TableRoom &room = *m_table.room();
    const qint64 held = m_table.seats()->playerLeftCoin();
    // The limit applies to the held chips and the new ones together: with a maximum of 1000 and
    // 400 held, 600 passes and 601 is refused before anything is sent.
    if (value > room.maxBuyIn() - held) {
        m_table.panels()->showNotice(m_table.text("bringin_over_max"), Tips::Type::Default);
        return;
    }
    if (!room.creatorOrAdmin()) {
        const QString owner = ConvertString(room.creatorName(), shortNameWidth);
        m_table.panels()->showNotice(held != 0 ? m_table.text("second_bringin_tips")
                                               : m_table.text("buy_in_coins_sure", {owner, value}),
                                     Tips::Type::Default);
    } else if (m_table.hand()->isRunning() && m_table.seats()->playerStatus() & GAME_JOIN_PLAY) {
        m_table.showToast(m_table.text("chips_after_hand"));
    }
    m_table.sendOperation(GAME_BUY_IN, value);
    // When the time runs out nothing is sent or cancelled here; changed() just has the state read
    // again. It is emitted below too, after the start, so that receivers find the timer running.
    m_application.once(applicationTime, [this] { emit changed(); });
    emit changed();
}

void BuyInDesk::followOwnStatus()
{
    if (!isNeeded())
        stop();
    else if (!hasApplied())
        openDialog();
}

void BuyInDesk::onBuyInEcho(SeatNumber seat, qint64 leftTime)
{
    // The flag is set for whichever seat the echo names, before the check for the own seat,
    // because other players' seats show their status too.
    m_table.seats()->changePlayer(seat, [](TablePlayer &player) { player.status |= GAME_BUY_IN; });
    if (!m_table.seats()->isOwn(seat) || hasApplied())
        return;
    m_leftTime.start(leftTime);
    m_table.playSound(Sound::BuyInNeeded);
    openDialog();
}

void BuyInDesk::dropApplication()
{
    // Without this return, closeNotice() could close a notice that has nothing to do with a
    // buy-in.
    if (!hasApplied())
        return;
    m_application.stop();
    m_table.panels()->closeNotice();
    emit changed();
}

void BuyInDesk::stop()
{
    dropApplication();
    m_leftTime.stop();
    m_table.panels()->close(PanelId::BringIn);
}

void BuyInDesk::OnRoomManageButtonClick()
{
    // Set before the request, so that buyinInfoList() can tell the list the owner asked for from
    // one that comes unasked.
    m_isClickReqBringinInfo = true;
    m_table.sendGameOperation(GAME_OPERATION_GET_BUY_IN_LIST);
}

void BuyInDesk::catchUp()
{
    // A seated player is alone when the list holds one player, himself; an onlooker is alone when
    // it is empty. Then there is nobody whose application could be fetched.
    const bool alone = m_table.seats()->player_list().size() == (m_table.seats()->isSeated() ? 1 : 0);
    m_isClickReqBringinInfo = false; // its answer went with the line
    // As the list is emptied, buyinInfoList() will take the applications it gets next as new, and
    // so sound and offer them again.
    m_applications.clear();
    emit applicationsChanged();
    if (m_table.room()->creatorOrAdmin() && !alone)
        m_table.sendGameOperation(GAME_OPERATION_GET_BUY_IN_LIST);
}

void BuyInDesk::adminOperateSeq(bool agree, qint64 playerIndex)
{
    m_table.sendGameOperation(GAME_OPERATION_ANSWER_BUY_IN, agree, playerIndex);
    // The entry goes at once, without waiting for the server. When it was the last one,
    // offerApproval() closes the dialog.
    m_applications.removeIf([playerIndex](const BuyInApplication &one) { return one.playerIndex == playerIndex; });
    emit applicationsChanged();
    offerApproval();
}

void BuyInDesk::OnStoreButtonClick()
{
    m_table.click();
    openDialog();
}

void BuyInDesk::openDialog()
{
    m_table.panels()->open(PanelId::BringIn,
                           BringInData{.mixBuyIn = m_table.room()->mixBuyIn(), .maxBuyIn = m_table.room()->maxBuyIn()});
}

void BuyInDesk::applicantBuyinRsp(const game_pb::PlayerGameOpertaionAck &answer)
{
    if (answer.opertaionid() != GAME_OPERATION_ANSWER_BUY_IN)
        return;
    // Seat 0 means that the player has no seat, so there is no entry to update.
    if (m_table.seats()->ownSeat() == 0) {
        qCInfo(lcTable, "buy-in answer without a seat dropped");
        return;
    }
    const bool agreed = answer.opvalue() == 1;
    stop();
    m_table.seats()->changePlayer(m_table.seats()->ownSeat(), [&](TablePlayer &own) {
        // The server's gold replaces the chips and isn't added to them, and just the buy-in bit is
        // cleared. After a refusal, a player with no chips and no part in the hand falls back to
        // status 0, for which getBringinStatus() is false; others keep their status.
        if (agreed) {
            own.currentChips = answer.gold();
            own.status &= ~GAME_BUY_IN;
        } else if (own.currentChips == 0 && !own.has(GAME_JOIN_PLAY)) {
            own.status = 0;
        }
    });
    if (agreed)
        m_table.playSound(Sound::BuyInAgreed);
    if (!m_table.room()->creatorOrAdmin())
        m_table.panels()->showNotice(m_table.text(agreed ? "bring_in_agreed" : "bring_in_refused"));
}

void BuyInDesk::buyinInfoList(const hand_pb::PlayerBuyInInfoResp &list)
{
    if (!m_table.room()->creatorOrAdmin())
        return;
    // The flag is used up by the first list that arrives, so later lists count as unasked.
    const bool asked = std::exchange(m_isClickReqBringinInfo, false);
    const QList<BuyInApplication> before = std::exchange(m_applications, {});
    bool anyNew = false;
    for (const auto &one : list.playerbuyins()) {
        m_applications.append({one.playerindex(), QString::fromStdString(one.playername()),
                               QString::fromStdString(one.headimgurl()), one.buyin()});
        // New means that the previous list lacked this player: after {7}, the list {7, 9} makes 9
        // new, and {7} alone brings neither sound nor dialog.
        anyNew |= std::ranges::count(before, one.playerindex(), &BuyInApplication::playerIndex) == 0;
    }
    emit applicationsChanged();

    if (anyNew && !asked)
        m_table.playSound(Sound::BuyInAsked);
    if (asked && m_applications.isEmpty())
        m_table.panels()->showNotice(m_table.text("nothing"));
    else if (asked)
        m_table.panels()->open(PanelId::Approval);
    // Or-ing keeps an earlier offer that is still put off, even if this list brings nothing new.
    m_approvalDue |= anyNew && !asked;
    offerApproval();
}

/// A new application opens the dialog by itself, but not under the finger of an owner whose turn it is.
void BuyInDesk::offerApproval()
{
    // With applications left, m_approvalDue is read and cleared only when it isn't the own turn.
    // During that turn it stays set, and the next change of the turn calls this again.
    if (m_applications.isEmpty()) {
        m_approvalDue = false;
        m_table.panels()->close(PanelId::Approval);
    } else if (!m_table.turn()->isOwn() && std::exchange(m_approvalDue, false)) {
        m_table.panels()->open(PanelId::Approval);
    }
}

/// The dialog may have opened while he wasn't looking. It comes back after his turn.
void BuyInDesk::putOffApproval()
{
    const PartBase *dialog = m_table.getPart(PanelId::Approval);
    // This must be read before close(), which would hide that the dialog was open.
    m_approvalDue |= dialog && dialog->isActivate();
    m_table.panels()->close(PanelId::Approval);
}
