/*
 * Pages through the waiting buy-in applications and sends the answer to the one on show. m_shown
 * is a copy of that application, and its page number is looked up in the live list each time, so
 * the list may change without another person slipping under the buttons.
 */
#include "table/panels/buyin/RoomManagePart.h"

#include "table/TablePart.h"

RoomManagePart::RoomManagePart(PartBase *owner) : TablePanelPart(owner, "RoomManageLayer")
{
    connect(table().incomingBuyIns(), &IncomingBuyIns::changed, this, [this] {
        if (isActivate())
            showBringinPlayerInfo();
    });
}

int RoomManagePart::page() const
{
    const QList<BuyInApplication> &list = playerList();
    const auto found = std::ranges::find(list, m_shown.playerIndex, &BuyInApplication::playerIndex);
    // Pages count from 1; 0 means that the applicant on show is no longer in the list.
    return found == list.end() ? 0 : int(found - list.begin()) + 1;
}

void RoomManagePart::OnLeftClick()
{
    click();
    showPage(page() - 1);
}

void RoomManagePart::OnRightClick()
{
    click();
    showPage(page() + 1);
}

void RoomManagePart::OnClickAgree()
{
    click();
    answer(true);
}

void RoomManagePart::OnClickRefuse()
{
    click();
    answer(false);
}

void RoomManagePart::prepare(const std::any &)
{
    showBringinPlayerInfo();
}

void RoomManagePart::onDeactivate()
{
    m_shown = {};
}

const QList<BuyInApplication> &RoomManagePart::playerList() const
{
    return table().incomingBuyIns()->applications();
}

/// Stays with the applicant on show for as long as he waits, so that an answer never goes to somebody else.
void RoomManagePart::showBringinPlayerInfo()
{
    const BuyInApplication before = m_shown;
    // If he has gone, page 0 becomes 1 and the first in the list follows. With an empty list
    // showPage() changes nothing.
    showPage(std::max(1, page()));
    if (m_shown == before)
        return;
    for (const char *button : {"btn_refuse", "btn_agree"})
        rest(button);
}

void RoomManagePart::showPage(int page)
{
    if (page < 1 || page > pageCount())
        return;
    m_shown = playerList().at(page - 1);
    emit changed();
}

void RoomManagePart::answer(bool agree)
{
    table().incomingBuyIns()->adminOperateSeq(agree, m_shown.playerIndex); // closes the dialog after the last one
    if (!isActivate())
        playSound(Sound::Close);
}
