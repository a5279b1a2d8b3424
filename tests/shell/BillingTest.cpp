/*
 * Drives the bridge with a store whose signals the tests emit by hand, so that set-up, history and
 * purchase answers can come early, late, twice or not at all. Calls for set-up, purchases and
 * history go into one list, and comparing it proves which were made and in what order. The last
 * test takes the DesktopStore and the Clock instead, and follows a purchase through a set-up that
 * has lapsed.
 */
#include "device/StoreBilling.h"
#include "device/desktop/DesktopStore.h"
#include "shell/shop/GooglePayBridge.h"

#include <QSignalSpy>
#include <QTemporaryDir>
#include <QTest>

namespace {

/// A store that notes what it is asked and answers only when the test does.
struct NotingStore : StoreBilling {
    // Only notes the call: `setUp` stays false until the test sets it, so the bridge finds the
    // store unready for as long as a test needs.
    void setup() override { calls << "setup"; }
    bool isSetupComplete() const override { return setUp; }
    bool isSupported() const override { return supported; }
    bool isPurchasing() const override { return false; }
    void loadProductList() override {}
    void makePurchase(const QString &orderId, const QString &pid, const QString &uid, const QString &channel) override
    {
        // Joined with the order id first, so callPay("coins", "first", "7") is noted as "first
        // coins 7 Default".
        calls << QStringList{orderId, pid, uid, channel}.join(' ');
    }
    void checkHistory() override { calls << "history"; }
    void consume(const QString &) override {}
    void delayDispose(int) override {}

    bool setUp = false;
    bool supported = true;
    QStringList calls;
};

} // namespace

/// The bridge to the store, in the orders of events that only a phone's store brings about.
class BillingTest : public QObject {
    Q_OBJECT

private slots:
    void onePurchaseWaitsForTheSetUp_data()
    {
        QTest::addColumn<bool>("isSuccess");
        QTest::addColumn<QByteArray>("history");
        // Counts how often openOrdersListed is emitted, not the orders: a failed query, an empty
        // array and text that isn't JSON all give 0.
        QTest::addColumn<int>("openOrders");
        const QByteArray one = R"([{"productId":"old"}])";
        QTest::newRow("nothing open") << true << QByteArray("[]") << 0;
        QTest::newRow("one open") << true << one << 1;
        QTest::newRow("failed") << false << one << 0;
        QTest::newRow("no JSON") << true << QByteArray("Error") << 0;
    }
    void onePurchaseWaitsForTheSetUp()
    {
        QFETCH(bool, isSuccess);
        QFETCH(QByteArray, history);
        NotingStore store;
        GooglePayBridge bridge(store);
        int listed = 0;
        connect(&bridge, &GooglePayBridge::openOrdersListed, [&] { ++listed; });

        QCOMPARE(bridge.callPay("coins", "first", "7"), GooglePayBridge::Started);
        store.setUp = true;
        emit store.setupComplete(true, {});
        // The set-up alone sends nothing: the first purchase still waits for the history, and
        // meanwhile a second is turned away.
        QCOMPARE(bridge.callPay("gems", "second", "7"), GooglePayBridge::AnotherWaits);
        QCOMPARE(store.calls, QStringList{"setup"});

        emit store.history(isSuccess, history);
        QTEST(listed, "openOrders");
        emit store.history(isSuccess, history); // nothing is paid twice
        // Goes straight to the store, which is set up and whose history has come, so no second
        // "setup" is noted.
        QCOMPARE(bridge.callPay("gems", "third", "7", "Web"), GooglePayBridge::Started);
        QCOMPARE(store.calls, (QStringList{"setup", "first coins 7 Default", "third gems 7 Web"}));
    }

    void whatIsCancelledOrRefusedIsNeverPaid()
    {
        NotingStore store;
        GooglePayBridge bridge(store);
        bridge.callPay("coins", "first", "7");
        bridge.cancelPay();
        store.setUp = true;
        store.supported = false;
        QCOMPARE(bridge.callPay("coins", "second", "7"), GooglePayBridge::Unsupported);
        // This answer would release a waiting purchase; the first was cancelled and the second
        // refused, so none goes out.
        emit store.history(true, "[]");
        QCOMPARE(store.calls, QStringList{"setup"});
    }

    void onlySuccessesArePassedOn()
    {
        NotingStore store;
        GooglePayBridge bridge(store);
        QStringList told;
        connect(&bridge, &GooglePayBridge::purchased,
                [&](const StoreOrder &order) { told << order.productId + order.signature + order.originalJson; });
        connect(&bridge, &GooglePayBridge::consumed, [&](const QString &pid) { told << "consumed " + pid; });
        const QByteArray order = R"({"productId":"a","signature":"b","originalJson":"c"})";

        emit store.purchaseComplete(false, "User Cancelled");
        emit store.purchaseComplete(true, "no JSON");
        emit store.delivered(false, order);
        emit store.consumeComplete(false, "a");
        // Both lists in one comparison: the four signals above told nobody anything and asked
        // nothing of the store.
        QCOMPARE(told + store.calls, QStringList());

        emit store.delivered(true, order);
        emit store.consumeComplete(true, "a");
        QCOMPARE(told, (QStringList{"abc", "consumed a"}));
    }

    void theDesktopsStoreIsSetUpAgainAfterItWasLetGo()
    {
        const QTemporaryDir folder;
        DesktopStore store("pay", folder.path());
        GooglePayBridge bridge(store);
        const QSignalSpy purchased(&bridge, &GooglePayBridge::purchased);
        store.setup();
        store.loadProductList();
        QTRY_VERIFY(bridge.products() && store.isSetupComplete());
        store.delayDispose(30);
        // Reaches the 30 seconds exactly, which is enough for the set-up to lapse; callPay then
        // has to bring it back by itself.
        Clock::advance(30s);
        QVERIFY(!store.isSetupComplete());

        QCOMPARE(bridge.callPay("coins", "first", "7"), GooglePayBridge::Started);
        QTRY_COMPARE(purchased.size(), 1);
        QVERIFY(!store.isPurchasing());
        // A failed load also takes away the products loaded earlier.
        emit store.productsLoaded(false, "Error");
        QVERIFY(!bridge.products());
    }
};

QTEST_GUILESS_MAIN(BillingTest)
#include "BillingTest.moc"
