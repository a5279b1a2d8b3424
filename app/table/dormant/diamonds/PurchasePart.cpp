/*
 * Loads the goods and average prices from the purchase service, lists the goods, and takes a
 * chosen one through the payment question to an order that the phone pays. The panel stays hidden
 * behind the loading part until the goods arrive. A player without a partner first sees a price
 * comparison in the same tip box. Requests for the lists belong to the activation; an order
 * belongs to the app and may finish after the panel has closed.
 */
#include "table/dormant/diamonds/PurchasePart.h"

#include "device/NativeBridge.h"
#include "model/Clock.h"
#include "model/account/GameUser.h"
#include "model/setup/Deployment.h"
#include "model/texts/Format.h"
#include "net/HttpManager.h"
#include "net/WebQuery.h"
#include "shell/MyApp.h"
#include "shell/View.h"
#include "table/dormant/dialogs/TipsPart.h"

#include <QJsonArray>

namespace {

constexpr int mostGoods = 100;
constexpr int bindPartner = 2;

} // namespace

QVariantList PurchasePart::rows() const
{
    constexpr int diamondsAPicture = 10;
    constexpr int pictures = 6;
    QVariantList rows;
    for (const QJsonObject &good : m_goods) {
        // One picture more for every ten diamonds, up to the sixth: 35 give 35 / 10 + 1 = 4, and
        // 60 give 7, which is cut to 6.
        rows << QVariantMap{{"size", std::clamp(good["num"].toVariant().toInt() / diamondsAPicture + 1, 1, pictures)},
                            {"amount", plainText(good["num"].toVariant()) + text("diamonds")},
                            {"price", "￥" + plainText(good["price"].toVariant())}};
    }
    return rows;
}

void PurchasePart::selectPayMathon(int row)
{
    click();
    // A row outside the list yields an empty object, not a crash.
    const QJsonObject good = m_goods.value(row);
    auto *box = qobject_cast<TipsPart *>(openPart(PanelId::TipBox, payChoice(good)));
    // With a partner, the choice of payment that has just opened is all he needs.
    if (!box || !m_lacksPartner)
        return;
    // The averages are null if their request failed or hasn't answered yet; the good's own price
    // then stands in.
    const auto orPrice = [&good](const QVariant &average) {
        return average.isNull() ? good["price"].toVariant() : average;
    };
    const auto bind = [this] {
        if (m_data.getAgentConfig)
            m_data.getAgentConfig(bindPartner);
        deactivate();
    };
    // Turns the open box into the price form. Its left button puts the payment choice back into
    // the same box, so OK must not close it: okdeactivate is false. The right button asks for a
    // partner, if the owner can do that, and closes the whole panel.
    box->setInfo({.type = TipsInfo::Type::BindPrice,
                  .left_click = [this, box, good] { box->setInfo(payChoice(good)); },
                  .right_click = bind,
                  .okdeactivate = false,
                  .unbindPrice = text("unbindPrice", {orPrice(m_unbindAvgPrice)}),
                  .bindPrice = text("bindPrice", {orPrice(m_bindAvgPrice)})});
}

void PurchasePart::prepare(const std::any &data)
{
    // While open, the new data goes through restart(), and m_data isn't replaced at this point.
    if (isActivate())
        return restart(data);
    m_data = dataOr<PurchaseData>(data);
}

void PurchasePart::onActivate()
{
    view()->setVisible(false);
    if ((m_loading = openPart(PanelId::Loading))) {
        // The loading part also closes after success, so the view's visibility tells the two cases
        // apart: still hidden means that the goods never came.
        connect(m_loading, &PartBase::deactivated, whileActive(), [this] {
            if (!view()->isVisible()) // he went back
                deactivate();
        });
    }
    requestPurchaseConfig();
}

void PurchasePart::requestPurchaseConfig()
{
    // Clears the averages of an earlier opening. The two requests below are independent, and
    // either may answer first.
    m_bindAvgPrice = m_unbindAvgPrice = {};
    get("req_purchase_config", "/recharge/get-config",
        {{"gid", m_data.gameId}, {"cid", channel()}, {"key", "bindAvgPrice,unbindAvgPrice"}},
        [this](const QJsonObject &reply) {
            // The order follows the "key" parameter: bindAvgPrice, then unbindAvgPrice.
            m_bindAvgPrice = reply["data"][0].toVariant();
            m_unbindAvgPrice = reply["data"][1].toVariant();
        });
    get("req_goods_config", "/recharge/get-goods",
        {{"gid", m_data.gameId},
         {"channel_id", channel()},
         {"uid", app().getGameUser().uid()},
         {"type", m_data.goodsType}},
        [this](const QJsonObject &reply) { onGoods(reply); });
}

void PurchasePart::onGoods(const QJsonObject &reply)
{
    // A failed request arrives as an empty object and ends here, too. An empty array passes and
    // shows an empty list.
    if (!reply["list"].isArray()) {
        showToast(text("net_error"));
        return deactivate();
    }
    m_goods.clear();
    for (const QJsonValue &good : reply["list"].toArray())
        m_goods << good.toObject();
    m_goods = m_goods.mid(0, mostGoods);
    // A reply without referrer_id doesn't equal 0, so he isn't asked about a partner.
    m_lacksPartner = reply["referrer_id"] == 0;
    emit listed();
    // Must precede the closing of the loading part, whose handler in onActivate() would otherwise
    // take it for going back and close the panel.
    view()->setVisible(true);
    if (m_loading)
        m_loading->deactivate();
}

TipsInfo PurchasePart::payChoice(const QJsonObject &good)
{
    return {.info_txt = text("select_pay", {good["price"].toVariant()}),
            .left_click = [this, good] { requestOrder(ALI_PAY, good); },
            .right_click = [this, good] { requestOrder(WX_PAY, good); },
            .left_txt = text("alipay"),
            .right_txt = text("wxpay")};
}

void PurchasePart::requestOrder(PayType payType, const QJsonObject &good)
{
    WebQuery query{{"cid", channel()},
                   {"gid", m_data.gameId},
                   {"rid", good["id"].toVariant()},
                   {"timestamp", Clock::secondsSinceEpoch()},
                   {"uid", app().getGameUser().uid()}};
    query.sign(app().deployment().purchaseOrderKey);
    // Captures the app and the buyer's id but not this panel, which may be gone by then. If
    // another account is signed in when the order arrives, it isn't paid.
    const auto pay = [&app = app(), payType, buyer = app().getGameUser().uid()](int status, const QByteArray &order) {
        if (status == HTTP_STATE_SUCCESS && app.getGameUser().uid() == buyer)
            app.bridge().payCall(payType, order, &app, [](int) {});
    };
    app().http().get("req_order", addressOf(payType == WX_PAY ? "/recharge/wx-app" : "/recharge/alipay-app", query),
                     &app(), pay);
}

/// `read` gets an empty reply after any failure.
void PurchasePart::get(const QString &tag, const QString &path, const WebQuery &query,
                       std::function<void(const QJsonObject &)> read)
{
    app().http().get(tag, addressOf(path, query), whileActive(), [read](int status, const QByteArray &body) {
        const QJsonObject reply = HttpManager::jsonOf(status, body);
        // A missing err_code counts as a failure, since only an explicit 0 passes.
        read(reply["err_code"] == 0 ? reply : QJsonObject());
    });
}

QUrl PurchasePart::addressOf(const QString &path, const WebQuery &query) const
{
    return query.appendedTo(app().deployment().web.PURCHASE_URL + path);
}

int PurchasePart::channel() const
{
    return app().bridge().getDeviceInfo().channel;
}
