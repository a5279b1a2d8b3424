/*
 * Buys coins and diamonds through the client's own screens, then compares the gold, the messages
 * and the requests that follow. A test bends a web path with webLevers(), by a delay, a status or
 * a fixed reply, then clicks and lets finish() carry the purchase through its stages. The requests
 * counted on purchaseCheck and androidOrder tell whether something was asked again, which the
 * balance alone wouldn't show. Waiting times are moved on with pass(), so a delayed request has to
 * be seen at the service first.
 */
#include "device/StoreBilling.h"
#include "hall/web/WebPaths.h"
#include "model/account/GameUser.h"
#include "model/games/SubGameConfig.h"
#include "model/texts/LangUtil.h"
#include "shell/shop/ShopManager.h"
#include "table/dormant/diamonds/PurchasePart.h"
#include "table/panels/PanelGuest.h"

#include <QJsonDocument>

using namespace hall::WebPaths;

/// From a touch on a price to the coins: the shop, the store and the purchase service together.
class PurchasesTest : public AtTable {
    Q_OBJECT

    static constexpr qint64 start = hall::Accounts::startingGold;

    // False as soon as one step fails, since the later ones are then skipped.
    [[nodiscard]] static bool openShop(TestClient &me)
    {
        // Replies still on their way are taken in first, so that they don't change the screens
        // between the clicks.
        return me.awaitWebReplies() && me.click("btn_more") && me.click("Panel_Shop");
    }

    // The gold as the client knows it, not as the hall keeps it.
    static qint64 goldOf(TestClient &me) { return me.app().getGameUser().account().gold; }

    /// Until order, payment, check and consumption have had their turns.
    [[nodiscard]] static bool finish(TestClient &me)
    {
        // One reply leads to the next request, so a single wait would end too early. The comma
        // runs settle() first and makes the result of awaitWebReplies() the answer of the round;
        // all_of stops at the first round that fails.
        return std::ranges::all_of(std::array{1, 2, 3}, [&](int) { return settle(), me.awaitWebReplies(); });
    }

private slots:
    // The second purchase of good_2 goes through only if the first has been brought to its end.
    // From 100000 the balance goes to 155000 and then to 210000.
    void theSameGoodIsBoughtTwice()
    {
        TestClient me(hall());
        me.reachLobby();
        QVERIFY(openShop(me));
        QCOMPARE(me.textOf("good_3/price_btn").contains("9.5"), true);
        QCOMPARE(me.textOf("lang_lb_my_coin"), "My coins");
        QCOMPARE(me.textOf("text_my_gold"), "100000");
        me.shot("shop");

        for (const qint64 balance : {start + 55'000, start + 110'000}) {
            QVERIFY(me.click("good_2/price_btn") && finish(me));
            QCOMPARE(me.textOf("text_my_gold"), QString::number(balance));
        }
    }

    // The rows differ in whether the service had given the gold before the trouble, and in whether
    // the client goes on running.
    void whatIsPaidComesOnce_data()
    {
        QTest::addColumn<bool>("credited");
        QTest::addColumn<bool>("killed");
        QTest::newRow("service down, shop opened again") << false << false;
        QTest::newRow("service down, client killed") << false << true;
        QTest::newRow("the yes is lost, client killed") << true << true;
    }

    // Whatever goes wrong with the check, the 10'000 have to arrive exactly once, and nothing may
    // be left to check afterwards.
    void whatIsPaidComesOnce()
    {
        QFETCH(bool, credited);
        QFETCH(bool, killed);
        TestClient me(hall());
        me.reachLobby();
        // Spoilt bytes after the reply leave the service's work done but its answer unreadable; a
        // 503 means that no gold was given. The client can't tell the two apart by the answer.
        if (credited)
            hall().webLevers().appendBytes(purchaseCheck, "spoilt");
        else
            hall().webLevers().failWithStatus(purchaseCheck, 503);
        QVERIFY(openShop(me) && me.click("good_1/price_btn") && finish(me));
        // With the spoilt answer the gold is there already: 110000 against 100000 in the rows with
        // the 503.
        QCOMPARE(goldOf(me), start + (credited ? 10'000 : 0));
        const auto saysToWait = [&] { return me.reads(me.app().texts().text("purchase_waiting")); };
        // The message isn't there at once; it comes within two seconds, and only while the gold is
        // still missing.
        QVERIFY(!saysToWait());
        pass(2s);
        QCOMPARE(saysToWait(), !credited);
        // From here on the service answers properly, so the next check can settle what is open.
        hall().webLevers().release(purchaseCheck);

        // Both ways lead to the shop again: a new start of the client, or a step back and in again
        // while it runs.
        const auto comeBack = [&] {
            if (killed) {
                me.restart();
                me.reachLobby();
            } else {
                me.pressBack();
            }
            return openShop(me) && finish(me);
        };
        // In the rows with the 503 this return brings the gold. In the other one it must not add a
        // second 10'000.
        QVERIFY(comeBack());
        QCOMPARE(goldOf(me), start + 10'000);
        // The count is taken after the first return. If the second adds nothing to it, the
        // purchase is closed and isn't offered for a check again.
        const int checks = hall().webLevers().count(purchaseCheck);
        QVERIFY(comeBack());
        QCOMPARE(hall().webLevers().count(purchaseCheck), checks);
    }

    // Only JSON from the service counts as an answer. A refusal with an err_code is one, so it
    // ends the checks; a 503 or a page of HTML isn't, although the page comes with status 200.
    void aCheckWithoutAProperAnswerIsRepeated_data()
    {
        QTest::addColumn<int>("status");
        QTest::addColumn<QByteArray>("reply");
        QTest::addColumn<bool>("repeated");
        QTest::newRow("service down") << 503 << QByteArray() << true;
        QTest::newRow("another's page") << 200 << QByteArray("<html>") << true;
        QTest::newRow("refused") << 200 << QByteArray("{\"err_code\":7}") << false;
    }

    // The repeat is due 30 seconds after the check that failed.
    void aCheckWithoutAProperAnswerIsRepeated()
    {
        QFETCH(int, status);
        QFETCH(QByteArray, reply);
        QFETCH(bool, repeated);
        TestClient me(hall());
        me.reachLobby();
        hall().webLevers().replyWith(purchaseCheck, {.status = status, .body = reply});
        QVERIFY(openShop(me) && me.click("good_1/price_btn") && finish(me));
        // One second short of the repeat. finish() before the count gives a request that was sent
        // too early the time to show up.
        pass(29s);
        QVERIFY(finish(me));
        QCOMPARE(hall().webLevers().count(purchaseCheck), 1);
        // 29 + 1 = 30 seconds: now the second check goes out, unless the service has refused.
        pass(1s);
        QVERIFY(finish(me));
        QCOMPARE(hall().webLevers().count(purchaseCheck), repeated ? 2 : 1);

        // The second check met the same bad reply, so the gold comes with the one after another 30
        // seconds. A refused purchase stays without gold even though the service would answer now.
        hall().webLevers().release(purchaseCheck);
        pass(30s);
        QVERIFY(finish(me));
        QCOMPARE(goldOf(me), start + (repeated ? 10'000 : 0));
    }

    // The order belongs to the shop manager and not to the page, so it goes on when he leaves the
    // page, and no other can start beside it.
    void oneOrderRunsAtATimeAndOutlivesItsScreen()
    {
        TestClient me(hall());
        me.reachLobby();
        hall().webLevers().delay(androidOrder, 1s);
        QVERIFY(openShop(me) && me.click("good_1/price_btn"));
        // The click fails because the first order is still waiting for its reply.
        QVERIFY(!me.click("good_2/price_btn"));
        me.pressBack();

        // The request has to be at the service before the time moves, or the second could pass
        // before the delay has begun.
        QVERIFY(waitFor([&] { return hall().webLevers().count(androidOrder) == 1; }));
        pass(1s);
        QVERIFY(finish(me));
        QCOMPARE(goldOf(me), start + 10'000);
    }

    // While the service still holds back its reply to the check, resume() makes the shop look at
    // its purchases anew. The receipt under way must not be sent again, so the count stays at 1
    // and the gold is added once.
    void aReceiptThatTurnsUpDuringItsCheckIsNotCheckedTwice()
    {
        TestClient me(hall());
        me.reachLobby();
        hall().webLevers().delay(purchaseCheck, 1s);
        QVERIFY(openShop(me) && me.click("good_1/price_btn"));
        QVERIFY(waitFor([&] { return hall().webLevers().count(purchaseCheck) == 1; }));
        me.app().shop().resume();
        settle();
        pass(1s);
        QVERIFY(finish(me));
        QCOMPARE(hall().webLevers().count(purchaseCheck), 1);
        QCOMPARE(goldOf(me), start + 10'000);
    }

    // The first click pays but the 503 keeps the gold back. The second click then brings the
    // 10'000 that are owed without a new payment, and only the third buys again, which makes
    // 20'000 after three clicks.
    void aGoodThatIsStillOwnedIsCreditedAndNotPaidAgain()
    {
        TestClient me(hall());
        me.reachLobby();
        hall().webLevers().failWithStatus(purchaseCheck, 503);
        QVERIFY(openShop(me) && me.click("good_1/price_btn") && finish(me));
        hall().webLevers().release(purchaseCheck);
        for (const qint64 balance : {start + 10'000, start + 20'000}) {
            QVERIFY(me.click("good_1/price_btn") && finish(me));
            QCOMPARE(goldOf(me), balance);
        }
    }

    // The logout falls between the order's request and its reply. When the reply comes a second
    // later nobody is there to pay, and without a payment there is no receipt to check.
    void anOrderIsNotPaidAfterALogout()
    {
        TestClient me(hall());
        me.reachLobby();
        hall().webLevers().delay(androidOrder, 1s);
        QVERIFY(openShop(me) && me.click("good_1/price_btn"));
        QVERIFY(waitFor([&] { return hall().webLevers().count(androidOrder) == 1; }));
        me.app().exitSubGame(SUB_GAME_EXIT_TYPE::LOGOUT_ACCOUNT);
        pass(1s);
        QVERIFY(finish(me));
        QCOMPARE(hall().webLevers().count(purchaseCheck), 0);
    }

    // A row's paid amount is what has to be there after the next login: nothing if the store never
    // came to the payment, 10'000 if it did.
    void aLogoutOverAPurchaseLosesNothing_data()
    {
        QTest::addColumn<bool>("isStoreSetUp");
        QTest::addColumn<qint64>("paid");
        QTest::newRow("before the store is set up") << false << qint64(0);
        QTest::newRow("while he pays") << true << qint64(10'000);
    }

    // The logout comes at the very moment the order ends, before a check can go out. What was paid
    // has to wait for the next login.
    void aLogoutOverAPurchaseLosesNothing()
    {
        QFETCH(bool, isStoreSetUp);
        QFETCH(qint64, paid);
        TestClient me(hall());
        me.reachLobby();
        QVERIFY(openShop(me));
        ShopManager &shop = me.app().shop();
        // Puts the store out of use, so that the purchase has to begin with setting it up.
        if (!isStoreSetUp) {
            shop.billing().store().delayDispose(1);
            pass(1s);
        }
        const auto logOut = [&me] { me.app().exitSubGame(SUB_GAME_EXIT_TYPE::LOGOUT_ACCOUNT); };
        // Only the first end of an order logs him out; otherwise one after the new login would do
        // it again.
        connect(&shop, &ShopManager::orderEnded, this, logOut, Qt::SingleShotConnection);
        QVERIFY(me.click("good_1/price_btn") && finish(me));
        QCOMPARE(me.scene(), "LoginPart");
        // No check went out under the login that ended, so the gold below can come only from the
        // purchase taken up afterwards.
        QCOMPARE(hall().webLevers().count(purchaseCheck), 0);

        me.reachLobby();
        QVERIFY(finish(me));
        QCOMPARE(goldOf(me), start + paid);
    }

    // Who cancels at the store knows it himself and is told nothing. The other two failures he
    // couldn't know of.
    void inTheLobbyHeReadsThatAnOrderFailed_data()
    {
        QTest::addColumn<QString>("store");
        QTest::addColumn<QByteArray>("orderReply");
        QTest::addColumn<bool>("told");
        QTest::newRow("cancelled at the store") << "cancel" << QByteArray("{\"order_id\":7}") << false;
        QTest::newRow("no order id") << "pay" << QByteArray("{\"err_code\":0}") << true;
        QTest::newRow("no store") << "unsupported" << QByteArray("{\"order_id\":7}") << true;
    }

    void inTheLobbyHeReadsThatAnOrderFailed()
    {
        QFETCH(QString, store);
        QFETCH(QByteArray, orderReply);
        QFETCH(bool, told);
        StartOptions options;
        // The store is chosen at the start, so this has to be set before the client is built.
        options.store = store;
        TestClient me(hall(), options);
        me.reachLobby();
        hall().webLevers().replyWith(androidOrder, {.body = orderReply});
        QVERIFY(openShop(me) && me.click("good_1/price_btn") && finish(me));
        QCOMPARE(me.reads(me.app().texts().text("purchase_failed")), told);
        me.shot("order-failed");
    }

    // An empty orderReply leaves the order service to answer by itself.
    void atTheTable_data()
    {
        QTest::addColumn<QString>("store");
        QTest::addColumn<QByteArray>("orderReply");
        QTest::addColumn<bool>("bought");
        QTest::newRow("paid") << "pay" << QByteArray() << true;
        QTest::newRow("no store") << "unsupported" << QByteArray() << false;
        QTest::newRow("no order id") << "pay" << QByteArray("{\"err_code\":0}") << false;
        QTest::newRow("no JSON") << "pay" << QByteArray("<html>") << false;
    }

    // The same purchase from the table's own store, by a guest without a seat.
    void atTheTable()
    {
        QFETCH(QString, store);
        QFETCH(QByteArray, orderReply);
        QFETCH(bool, bought);
        StartOptions options;
        options.store = store;
        PanelGuest onlooker(hall(), "Amina", options);
        QVERIFY(onlooker.awaitWebReplies());
        onlooker.enter(openRoom(onlooker.id));
        if (!orderReply.isEmpty())
            hall().webLevers().replyWith(androidOrder, {.body = orderReply});

        QVERIFY(onlooker.click("btn_store") && onlooker.awaitWebReplies() && onlooker.click("btn_goods3"));
        onlooker.shot("buy_coins");
        (void)onlooker.click("BringInLayer/choice_1"); // he has no seat to bring chips to
        QVERIFY(onlooker.click("lang_btn_recharge") && finish(onlooker));
        QCOMPARE(goldOf(onlooker), start + (bought ? 120'000 : 0));
        // A purchase that succeeds closes the store; one that fails leaves it open, so that he can
        // try again.
        QCOMPARE(onlooker.sees("lang_btn_recharge"), !bought);
        QCOMPARE(onlooker.reads(onlooker.app().texts().text("purchase_failed")), !bought);
        // Long enough for the message about waiting, which must not come in any row: the gold has
        // either arrived or was never paid for.
        pass(2s);
        QVERIFY(!onlooker.reads(onlooker.app().texts().text("purchase_waiting")));
    }

    // The long number is beyond 2^53, up to which a double holds whole numbers exactly. Read as a
    // double it would become 202406041234567904. Empty text and 0 are no ids, so nothing is paid
    // under them.
    void anOrderIsPaidUnderTheIdThatItWasGiven_data()
    {
        QTest::addColumn<QByteArray>("given");
        QTest::addColumn<QString>("paid");
        QTest::newRow("text") << QByteArray("\"7\"") << "7";
        QTest::newRow("number") << QByteArray("202406041234567890") << "202406041234567890";
        QTest::newRow("empty text") << QByteArray("\"\"") << "";
        QTest::newRow("0") << QByteArray("0") << "";
    }

    void anOrderIsPaidUnderTheIdThatItWasGiven()
    {
        QFETCH(QByteArray, given);
        QFETCH(QString, paid);
        TestClient me(hall());
        me.reachLobby();
        // The id is put in as it stands, so the row itself decides by its quotes whether it is
        // text or a number.
        hall().webLevers().replyWith(androidOrder, {.body = "{\"order_id\":" + given + '}'});
        QVERIFY(openShop(me) && me.click("good_1/price_btn") && finish(me));
        // The receipt is JSON carried as text inside the JSON of the check, so it is parsed in two
        // steps. An absent orderId reads as empty text, just like an empty one.
        const QJsonDocument check = QJsonDocument::fromJson(hall().webLevers().last(purchaseCheck).body);
        const QJsonDocument receipt = QJsonDocument::fromJson(check["signed_data"].toString().toUtf8());
        QCOMPARE(receipt["orderId"].toString(), paid);
    }

    // An order without an id fails only after a second. Meanwhile the owner's answer lays a box
    // over the store, and then he leaves the store himself; the message has to reach him all the
    // same.
    void neitherTheOwnersAnswerNorHisOwnWayOutHidesThatAnOrderFailed()
    {
        PanelGuest me(hall(), "Amina");
        const hall::UserId owner = hall().accounts().createBot().id;
        hall::Room &room = openRoom(owner);
        hall().rooms().enter(owner, room.number());
        me.settleIn(room, 1, 100);
        me.apply(200);
        hall().webLevers().replyWith(androidOrder, {.body = "{}", .delay = 1s});
        QVERIFY(me.click("ok_btn") && me.click("btn_store") && me.awaitWebReplies() && me.click("lang_btn_recharge"));
        QVERIFY(waitFor([&] { return hall().webLevers().count(androidOrder) == 1; }));

        // The answer comes while the order is open. Its box goes with one click and the store
        // beneath is still there.
        room.answerBuyIn(owner, me.id, true);
        settle();
        QVERIFY(me.click("LBTipsLayer/ok_btn") && me.sees("lang_btn_recharge"));
        me.pressBack();
        QVERIFY(!me.sees("lang_btn_recharge"));
        pass(1s);
        QVERIFY(finish(me) && me.reads(me.app().texts().text("purchase_failed")));
    }

    // The amount is picked before the turn to the goods and still holds after the way back, so 200
    // chips are brought in.
    void theBuyInDialogTurnsToTheGoodsAndBack()
    {
        PanelGuest me(hall(), "Amina");
        me.enter(openRoom(me.id));
        QVERIFY(me.click("btn_sit_down1") && me.click("btn_bringin2") && me.click("BringInLayer/choice_0"));
        QVERIFY(me.awaitWebReplies() && !me.sees("lang_btn_bringin") && me.sees("btn_goods3"));
        QVERIFY(me.click("BringInLayer/choice_1") && me.click("lang_btn_bringin"));
        QCOMPARE(me.chips(), "200");
    }

    // He leaves the table while the goods are on show and their replies have come in.
    void theGoodsStayQuietWhenTheTableCloses()
    {
        PanelGuest me(hall(), "Amina");
        me.enter(openRoom(me.id));
        QVERIFY(me.click("btn_sit_down1") && me.click("BringInLayer/choice_0") && me.awaitWebReplies());
        me.app().exitSubGame(); // any warning fails the test
        settle();
        QCOMPARE(me.scene(), "PlatformLobbyPart");
    }

    // Two requests for the list overlap, and the older is answered last. Its reply must not
    // replace the newer list or undo the choice made in it.
    void onlyTheNewestListOfGoodsCounts()
    {
        PanelGuest me(hall(), "Amina");
        QVERIFY(me.awaitWebReplies());
        me.enter(openRoom(me.id));
        // The list may have been asked for before, so the test waits for one request more than
        // this.
        const int asked = hall().webLevers().count(goods);
        hall().webLevers().delay(goods, 1s);
        QVERIFY(me.click("btn_sit_down1") && me.click("BringInLayer/choice_0"));
        QVERIFY(waitFor([&] { return hall().webLevers().count(goods) > asked; }));
        // Without offers there is nothing to buy, so the button can't be pressed yet.
        QVERIFY(me.sees("offers_loading") && !me.click("lang_btn_recharge"));
        me.shot("offers_loading");

        hall().webLevers().release(goods);
        // Going to the chips and back asks for the list again, this time without a delay.
        QVERIFY(me.click("BringInLayer/choice_1") && me.click("BringInLayer/choice_0"));
        QVERIFY(waitFor([&] { return me.sees("btn_goods3"); }) && me.click("btn_goods3"));
        // Now the late first reply is due as well. The good chosen from the second list has to
        // stay checked.
        pass(1s);
        QVERIFY(me.awaitWebReplies() && me.isChecked("btn_goods3"));
    }

    // The panel opens only once its goods have arrived, so a failed request leaves it closed.
    void theDiamondShopAsksForThePriceAndThePayment()
    {
        PanelGuest me(hall(), "Amina");
        me.enter(openRoom(me.id));
        const auto open = [&] {
            me.table().panels()->open(PanelId::DiamondShop, PurchaseData{.gameId = SubGameConfig::GAME_ID});
            return finish(me);
        };

        hall().webLevers().failWithStatus(goods, 500);
        QVERIFY(open() && !me.isOpen(PanelId::DiamondShop));
        hall().webLevers().release(goods);

        QVERIFY(open());
        const int asked = hall().webLevers().count(goods);
        // Opening it while it is open asks for the goods once more, not twice.
        QVERIFY(open()); // over itself
        QCOMPARE(hall().webLevers().count(goods), asked + 1);
        me.shot("diamonds");
        QVERIFY(me.click("purchase_2") && me.click("Button_continue") && me.click("ok_btn_2") && finish(me));
        // The payment chosen decides which of the two paths gets the order; the one with a request
        // is looked at.
        const QString path = diamondOrders[hall().webLevers().count(diamondOrders[0]) ? 0 : 1];
        QCOMPARE(hall().webLevers().last(path).query["rid"].toInt(), 18);
        QVERIFY(hall().webLevers().last(path).isSignedWith(hall().deployment().purchaseOrderKey));
    }

    // Goes through a wait that is broken off, an empty list, and the shop with a partner and
    // without one.
    void theDiamondShopsOtherRoads()
    {
        PanelGuest me(hall(), "Amina");
        me.enter(openRoom(me.id));
        QList<int> binding;
        const auto open = [&] {
            const auto bind = [&](int step) { binding << step; };
            me.table().panels()->open(PanelId::DiamondShop, PurchaseData{SubGameConfig::GAME_ID, 6, bind});
        };
        // Answers with the given partner and goods, and opens the shop on them. A partner of 0
        // means that he has none.
        const auto offer = [&](int partner, const QByteArray &list) {
            const QByteArray head = "{\"err_code\":0,\"referrer_id\":" + QByteArray::number(partner);
            hall().webLevers().replyWith(goods, {.body = head + ",\"list\":[" + list + "]}"});
            open();
            return finish(me);
        };
        const QByteArray good = "{\"id\":4,\"num\":60,\"price\":6}";
        hall().webLevers().replyWith(diamondPrices, {.body = "{\"err_code\":0,\"data\":[0.95,1.05]}"});

        // No reply comes at all, so the spinner would stay. Going back has to take away both the
        // spinner and the shop that was to open.
        hall().webLevers().ignore(goods);
        open();
        QVERIFY(me.sees("LoadingLayer"));
        me.pressBack(); // he doesn't wait
        QVERIFY(!me.sees("LoadingLayer") && !me.isOpen(PanelId::DiamondShop));

        // An empty list still opens the shop, with no goods in it.
        QVERIFY(offer(7, {}) && me.sees("PurchaseLayer") && !me.sees("purchase_1") && !me.sees("LoadingLayer"));
        QVERIFY(offer(7, good) && !me.sees("purchase_tips"));
        QVERIFY(me.click("purchase_1") && me.click("cancel_btn_2") && finish(me));
        QCOMPARE(hall().webLevers().count(diamondOrders[0]), 1);

        // Without a partner the shop shows a hint, and a click on the good leads to the partner's
        // prices and the offer to bind one.
        QVERIFY(offer(0, good) && me.sees("purchase_tips") && me.click("purchase_1"));
        me.shot("partner_prices");
        QVERIFY(me.reads("￥0.95") && me.reads("￥1.05"));
        QVERIFY(me.click("Button_bind") && !me.isOpen(PanelId::DiamondShop));
        // The callback has run once, with 2; the rounds before must not have called it.
        QCOMPARE(binding, QList{2});
    }
};

QTEST_MAIN(PurchasesTest)
#include "PurchasesTest.moc"
