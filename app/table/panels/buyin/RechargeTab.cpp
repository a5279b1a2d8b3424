/*
 * Offers the first few goods of the shop and orders the chosen one. The ShopManager's signals
 * drive it: a new list replaces the goods, a change of listing or ordering only refreshes the
 * view, and the end of an order may lead to bought().
 */
#include "table/panels/buyin/RechargeTab.h"

#include "shell/MyApp.h"
#include "shell/PartBase.h"

namespace {

constexpr int slotCount = 3;

} // namespace

RechargeTab::RechargeTab(PartBase &dialog) : m_dialog(dialog), m_shop(dialog.app().shop())
{
    connect(&m_shop, &ShopManager::listingChanged, this, &RechargeTab::onShopChanged);
    connect(&m_shop, &ShopManager::goodsListed, this, &RechargeTab::showShopList);
    connect(&m_shop, &ShopManager::orderedChanged, this, &RechargeTab::onShopChanged);
    connect(&m_shop, &ShopManager::orderEnded, this, &RechargeTab::onOrderEnded);
}

QStringList RechargeTab::prices() const
{
    QStringList prices;
    for (const Good &good : m_goods)
        prices << good.priceTag();
    return prices;
}

QString RechargeTab::offer() const
{
    if (m_goods.isEmpty())
        return m_dialog.text("buy_need_money");
    return m_dialog.text("buy_in_coins", {m_goods[m_chosen].price, m_goods[m_chosen].num});
}

void RechargeTab::OnChooseGoodsEvent(int index)
{
    m_dialog.click();
    m_chosen = index;
    emit changed();
}

void RechargeTab::OnClickSureBuy()
{
    m_dialog.click();
    // Without goods the button asks for the list again instead of buying.
    if (m_goods.isEmpty())
        return m_shop.requestPurchaseConfig();
    if (isOrdering())
        return;
    // Set before the request, so that an order which ends at once is still known as this tab's
    // own.
    m_ordered = true;
    m_shop.requestOrder(m_goods[m_chosen]);
}

/// The lobby asks for the goods as it opens. By then the table's texts have gone, but not yet its layouts.
void RechargeTab::onShopChanged()
{
    if (m_dialog.isActivate())
        emit changed();
}

void RechargeTab::showShopList(const QList<Good> &goods)
{
    m_goods = goods.mid(0, slotCount);
    // The old index could lie beyond the end of a shorter new list.
    m_chosen = 0;
    if (!m_goods.isEmpty() && m_dialog.isActivate()) {
        m_dialog.playSound(Sound::Click);
        m_dialog.rest("lang_btn_recharge");
    }
    emit changed();
}

void RechargeTab::onOrderEnded(bool purchaseStarted)
{
    // The mark is cleared even if no purchase started, and orders not begun here are ignored.
    if (std::exchange(m_ordered, false) && purchaseStarted)
        emit bought();
}
