/*
 * Shows the goods of the player's account and orders one by its row. Rows, the ordered row and a
 * purchase all go through goods(), which reads the account anew each time, so a row number holds
 * only until the goods change. Signals of the player record and the shop are passed on to QML.
 */
#include "screens/lobby/shop/ShopPart.h"

#include "model/account/GameUser.h"
#include "shell/MyApp.h"

ShopPart::ShopPart(PartBase *owner) : PartBase(owner)
{
    setLayout("Lobby/ShopLayer", Place::Dialog);
    connect(&app().getGameUser(), &GameUser::goldChanged, this, &ShopPart::goldChanged);
    // A second tap would buy what has just come to stand there, or the same again.
    const auto restGoods = [this] { rest("goods"); };
    connect(&app().getGameUser(), &GameUser::goodsChanged, this, &ShopPart::goodsChanged);
    connect(&app().getGameUser(), &GameUser::goodsChanged, this, restGoods);
    connect(&app().shop(), &ShopManager::orderedChanged, this, &ShopPart::orderedChanged);
    connect(&app().shop(), &ShopManager::orderEnded, this, restGoods);
}

QString ShopPart::gold() const
{
    return QString::number(app().getGameUser().gold());
}

QVariantList ShopPart::rows() const
{
    QVariantList rows;
    for (const Good &good : goods())
        rows << QVariantMap{{"num", good.num}, {"price", good.priceTag()}};
    return rows;
}

int ShopPart::ordered() const
{
    const QList<Good> all = goods();
    const std::optional<Good> &good = app().shop().ordered();
    // With three goods of which the second is ordered, the result is 1.
    return good ? int(std::ranges::find(all, good->id, &Good::id) - all.begin()) : -1;
}

void ShopPart::buyCoin(int row)
{
    click();
    // A row outside the list gives a default-constructed Good.
    app().shop().requestOrder(goods().value(row));
}

void ShopPart::onActivate()
{
    app().shop().requestPurchaseConfig();
    app().shop().checkGoogleHistoryOrderAgain();
}

QList<Good> ShopPart::goods() const
{
    // An account without purchase data is read as an empty array.
    return Good::listOf(app().getGameUser().account().purchaseGoldData.value_or(QJsonArray()));
}
