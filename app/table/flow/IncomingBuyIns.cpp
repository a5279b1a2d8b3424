#include "table/flow/IncomingBuyIns.h"

#include "kyd_poker_message.pb.h"
#include "net/SocketManager.h"
#include "shell/MyApp.h"
#include "shell/PartBase.h"
#include "table/flow/HandCourse.h"
#include "table/flow/TablePanels.h"
#include "table/state/TableState.h"

#include <ranges>

using namespace RoomConfig;

namespace {

constexpr int mostApplications = 100;

} // namespace

IncomingBuyIns::IncomingBuyIns(PartBase &part, TableState &state, TablePanels &panels, const HandCourse &hand)
    : m_part(part), m_state(state), m_panels(panels), m_hand(hand)
{
    connect(&state.turn, &TurnClock::ownTurnBegan, this, &IncomingBuyIns::putOffApproval);
    // Queued: a hand that begins clears the table first.
    connect(&state.turn, &TurnClock::changed, this, &IncomingBuyIns::offerApproval, Qt::QueuedConnection);
    connect(&hand, &HandCourse::cleared, this, &IncomingBuyIns::offerApproval, Qt::QueuedConnection);
}

void IncomingBuyIns::OnRoomManageButtonClick()
{
    m_isClickReqBringinInfo = true;
    m_state.line.sendGameOperation(GAME_OPERATION_GET_BUY_IN_LIST);
}

void IncomingBuyIns::forget()
{
    m_isClickReqBringinInfo = false; // its answer went with the line
    m_applications.clear();
    m_answered.clear();
    m_redFlag = false;
    emit changed();
    offerApproval();
}

void IncomingBuyIns::adminOperateSeq(bool agree, qint64 playerIndex)
{
    m_state.line.sendGameOperation(GAME_OPERATION_ANSWER_BUY_IN, agree, playerIndex);
    // Until the server has answered a later heartbeat, a list may be older than this.
    m_answered << playerIndex;
    m_part.app().getNetManager().sendHeartbeat([alive = QPointer(this), playerIndex] {
        if (alive)
            alive->m_answered.remove(playerIndex);
    });
    m_applications.removeIf([playerIndex](const BuyInApplication &one) { return one.playerIndex == playerIndex; });
    m_redFlag = false;
    emit changed();
    offerApproval();
}

void IncomingBuyIns::buyinInfoList(const hand_pb::PlayerBuyInInfoResp &list)
{
    if (!m_state.room.creatorOrAdmin())
        return;
    const bool asked = std::exchange(m_isClickReqBringinInfo, false);
    const QList<BuyInApplication> before = std::exchange(m_applications, {});
    m_redFlag = list.redflag() == 1 && list.playerbuyins().empty();
    bool anyNew = false;
    const auto stillWaits = [this](const auto &one) { return !m_answered.contains(one.playerindex()); };
    for (const auto &one : list.playerbuyins() | std::views::filter(stillWaits) | std::views::take(mostApplications)) {
        m_applications.append({one.playerindex(), QString::fromStdString(one.playername()),
                               QString::fromStdString(one.headimgurl()), one.buyin()});
        anyNew |= std::ranges::count(before, one.playerindex(), &BuyInApplication::playerIndex) == 0;
    }
    // He may apply anew while the server still has his first application.
    anyNew |= !before.isEmpty() && m_applications.size() == before.size();
    emit changed();

    if (anyNew && !asked)
        m_part.playSound(Sound::BuyInAsked);
    if (asked && m_applications.isEmpty())
        m_panels.showNotice(m_part.text("nothing"));
    else if (asked && !isOpen(m_part.getPart(PanelId::BringIn)))
        m_panels.open(PanelId::Approval);
    else
        m_approvalDue |= anyNew || asked;
    offerApproval();
}

/// A new application opens the dialog by itself, but not under the finger of an owner whose turn it is or who is
/// bringing chips himself, nor over cards that are dealt or compared.
void IncomingBuyIns::offerApproval()
{
    const TableSeat *own = m_state.seats.at(m_state.seats.ownSeat());
    if (own && own->compares())
        putOffApproval(); // he wants to see a compare that somebody else has asked for
    const PartBase *ownBuyIn = m_part.getPart(PanelId::BringIn);
    if (m_applications.isEmpty()) {
        m_approvalDue = false;
        m_panels.close(PanelId::Approval);
    } else if (isOpen(m_part.getPart(PanelId::Approval))) {
        m_approvalDue = false;
    } else if (isOpen(ownBuyIn)) {
        connect(ownBuyIn, &PartBase::deactivated, this, &IncomingBuyIns::offerApproval, Qt::UniqueConnection);
    } else if (!wouldDisturb() && std::exchange(m_approvalDue, false)) {
        m_panels.open(PanelId::Approval);
    }
}

bool IncomingBuyIns::wouldDisturb() const
{
    const bool nobodyActs = m_hand.isRunning() && m_state.turn.seat() == 0;
    return m_state.turn.isOwn() || nobodyActs || m_hand.isSettling() || m_state.room.hasEnded();
}

/// The dialog may have opened while he wasn't looking. It comes back after his turn, and one that he has asked for
/// comes only then.
void IncomingBuyIns::putOffApproval()
{
    const PartBase *dialog = m_part.getPart(PanelId::Approval);
    m_approvalDue |= isOpen(dialog) || m_isClickReqBringinInfo;
    m_isClickReqBringinInfo = false;
    m_panels.close(PanelId::Approval);
}
