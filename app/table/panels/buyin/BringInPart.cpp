/*
 * Lets the player choose an amount to bring in, by icon or by slider, and hands it to the buy-in
 * desk; a second tab sells coins. prepare() sets the bounds, the tab and the starting stop at each
 * opening. The chosen amount is not stored: value and lit icon are both derived from m_stop and
 * the two bounds.
 */
#include "table/panels/buyin/BringInPart.h"

#include "model/account/GameUser.h"
#include "shell/MyApp.h"
#include "table/TablePart.h"

namespace {

// Both are the index of the maximum, in icons() and in stops(), and must follow any change to
// those lists.
constexpr int lastIcon = 2;
constexpr int lastStop = 4;

} // namespace

BringInPart::BringInPart(PartBase *owner) : TablePanelPart(owner, "BringInLayer")
{
    connect(&app().getGameUser(), &GameUser::goldChanged, this, &BringInPart::goldChanged);
    connect(table().buyIn(), &BuyInDesk::changed, this, &BringInPart::secondsLeftChanged);
    connect(table().buyIn(), &BuyInDesk::changed, this, &BringInPart::modeChanged);
    // Each closes only its own tab: he may be busy on the other.
    connect(table().buyIn(), &BuyInDesk::closed, this, [this] {
        if (!m_recharges)
            deactivate();
    });
    connect(&m_recharge, &RechargeTab::bought, this, [this] {
        if (m_recharges)
            deactivate();
    });
}

bool BringInPart::getBringinStatus() const
{
    return !m_recharges || table().buyIn()->getBringinStatus();
}

void BringInPart::OnClickRechargeTag()
{
    click();
    // Asks for the goods only if the tab really changes and the dialog was opened on the other
    // one; otherwise prepare() has already asked.
    if (!std::exchange(m_recharges, true) && m_needReqGoodsList)
        app().shop().requestPurchaseConfig();
    emit modeChanged();
}

void BringInPart::OnClickBringInTag()
{
    click();
    // Stays on the coins tab when the desk does not allow a buy-in.
    m_recharges = !getBringinStatus();
    emit modeChanged();
}

QVariantList BringInPart::icons() const
{
    return {m_mixBuyIn, 2 * m_mixBuyIn, m_maxBuyIn};
}

QVariantList BringInPart::stops() const
{
    return {m_mixBuyIn, 2 * m_mixBuyIn, 3 * m_mixBuyIn, 4 * m_mixBuyIn, m_maxBuyIn};
}

qint64 BringInPart::bringinValue() const
{
    return stops().at(m_stop).toLongLong();
}

int BringInPart::litIcon() const
{
    // From 100 to 1000, stop 1 is 200 and lights icon 1, while stop 2 is 300, which no icon shows,
    // and lights the last.
    const qsizetype icon = icons().indexOf(bringinValue());
    return icon < 0 ? lastIcon : int(icon);
}

qint64 BringInPart::gold() const
{
    return app().getGameUser().gold();
}

int BringInPart::secondsLeft() const
{
    return table().buyIn()->isNeeded() ? table().buyIn()->secondsLeft() : 0;
}

void BringInPart::OnChooseBringinIconEvent(int icon)
{
    click();
    // From 100 to 200 the icons show 100, 200 and 200, so a click on the last finds index 1 and
    // goes to stop 1. From 100 to 1000 it finds index 2 and goes to stop 4.
    const int first = int(icons().indexOf(icons().at(icon))); // in a narrow room two icons show the same amount
    OnChooseCoins(first == lastIcon ? lastStop : first);
}

void BringInPart::OnClickSliderEvent(int stop)
{
    click();
    OnChooseCoins(stop);
}

void BringInPart::OnClickBringin()
{
    click(Sound::BuyInAsked);
    table().buyIn()->OnOpenBringInPay(bringinValue());
    deactivate();
}

void BringInPart::prepare(const std::any &data)
{
    // The dialog must be opened with a BringInData; any other content makes the cast throw.
    const auto room = std::any_cast<BringInData>(data);
    playSound(Sound::Click);
    bringinData(room.mixBuyIn, room.maxBuyIn);
    m_recharges = room.mode != BringInData::BRINGIN_MODE;
    m_needReqGoodsList = !m_recharges;
    m_recharge.reset();
    if (m_recharges)
        app().shop().requestPurchaseConfig();
    emit modeChanged();
}

void BringInPart::bringinData(qint64 mixBuyIn, qint64 maxBuyIn)
{
    m_mixBuyIn = mixBuyIn;
    m_maxBuyIn = maxBuyIn;
    emit boundsChanged();
    OnChooseCoins(0);
}

void BringInPart::OnChooseCoins(int stop)
{
    m_stop = stop;
    emit chosen();
}
