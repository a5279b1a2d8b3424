#include "screens/lobby/MoreGamePart.h"
#include "shell/Stage.h"
#include "support/ScreenTest.h"

#include <QQmlComponent>

namespace {

// Answers the page's questions with fixed or stored values and notes the other calls as text.
// Being a PartBase as well, it can be the parent from which the page finds its owner.
struct Owner : PartBase, MoreGameOwner {
    using PartBase::PartBase;

    // Game 7 alone counts as present, so a test can ask for one that is there and one that is not.
    bool isGameExitsInLocalList(GameId gameId) const override { return gameId == 7; }
    void showUnopenTips() override { heard << "unopened"; }
    void setIsInDownloading(bool flag) override { downloading = flag; }
    bool getIsInDownloading() const override { return downloading; }
    void showInDownloading() override { heard << "downloading"; }
    void onUpdateGameSucceed(GameId gameId) override { heard << QString("updated %1").arg(gameId); }
    void setGameVersion(GameId gameId, const QString &version) override
    {
        heard << QString("%1 is ").arg(gameId) + version;
    }
    void startGame(GameId gameId) override { heard << QString("start %1").arg(gameId); }
    void onBackClick() override { heard << "back click"; }
    void backEvent() override { heard << "back event"; }

    bool downloading = false;
    QStringList heard;
};

/// A button with the game's name.
struct Cell : MoreGameCell {
    Cell(QStringList &heard, const QString &name, QQuickItem *node) : heard(heard), name(name)
    {
        QQmlComponent component(qmlEngine(node));
        component.setData("import Velkora.Ui\nPlainButton { anchors.fill: parent; text: objectName }", {"Cell.qml"});
        // The parent is an initial property so that `anchors.fill: parent` has an item to refer to
        // from the start. It is just the visual parent and does not own the button, which
        // therefore goes with the cell.
        button.reset(
            component.createWithInitialProperties({{"parent", QVariant::fromValue(node)}, {"objectName", name}}));
    }
    void showAssetsUpdateNode(int code) override { heard << name + ": " + QString::number(code); }
    void delGame(GameId gameId) override { heard << name + ": delete " + QString::number(gameId); }

    // Refers to the owner's list, so a cell must not outlive the Owner.
    QStringList &heard;
    QString name;
    std::unique_ptr<QObject> button;
};

struct Page : MoreGamePart {
    explicit Page(Owner &owner) : MoreGamePart(&owner), heard(owner.heard) {}

    std::unique_ptr<MoreGameCell> addAssetsNode(const QVariant &gameInfo, QQuickItem *node, int index) override
    {
        // An anchor's name ends in its place on the page, counted from 1: for g7, first on the
        // second page, pos5_1 comes with index 1. A mismatch shows up as an extra line in news().
        if (!node->objectName().endsWith(QString::number(index)))
            heard << "wrong index";
        return std::make_unique<Cell>(heard, gameInfo.toString(), node);
    }

    QStringList &heard;
};

struct Games : TestClient {
    Games(const hall::Hall &hall, int count) : TestClient(hall)
    {
        // The owner is activated before the page, which is its child, and both need the lobby's
        // stage to be up.
        reachLobby();
        owner.activate();
        page.activate();
        list(count);
    }
    ~Games()
    {
        owner.deactivate();
        settle(); // the layout goes before its Part
    }
    void list(int count)
    {
        QVariantList games;
        for (int game = 1; game <= count; ++game)
            games << QString("g%1").arg(game);
        page.setData(games);
    }
    /// The games on screen, in rows, each with its anchor.
    QString grid()
    {
        const QQuickItem *frame = item("PageView_GameList");
        // Sorted by y and then by x, so the text follows the places on screen and not the order in
        // which the games were listed.
        QMap<int, QMap<int, QString>> rows;
        // Stops at the first name without an item, which works because list() numbers the games
        // without gaps.
        for (int game = 1; const QQuickItem *cell = item(QString("g%1").arg(game)); ++game) {
            const QRectF place = cell->mapRectToItem(frame, cell->boundingRect());
            // A cell counts when it lies wholly within the frame. That leaves out the other pages
            // and, while a page is turning, the cells cut by the edge.
            if (frame->boundingRect().contains(place))
                rows[int(place.y())][int(place.x())] = cell->objectName() + '@' + cell->parentItem()->objectName();
        }
        QStringList lines;
        for (const auto &row : rows)
            lines << row.values().join(' ');
        return lines.join(" / ");
    }
    // Drags from the middle of the list, to the left for a negative distance. It does not wait for
    // the page to settle, so callers compare the grid with QTRY_COMPARE.
    void swipe(int distance)
    {
        const QQuickItem *frame = item("PageView_GameList");
        const auto at = [&](int x) { return frame->mapToScene({frame->width() / 2 + x, 120}).toPoint(); };
        QTest::mousePress(&app().stage(), Qt::LeftButton, {}, at(0));
        for (int step = 1; step <= 10; ++step)
            QTest::mouseMove(&app().stage(), at(distance * step / 10));
        QTest::mouseRelease(&app().stage(), Qt::LeftButton, {}, at(distance));
    }
    // Hands over the calls and empties the list, so a comparison covers just what came since the
    // last one.
    QStringList news() { return std::exchange(owner.heard, {}); }

    // Must stand before `page`, which takes its address and its list; members are destroyed in
    // reverse, so the page goes first.
    Owner owner{&app().rootPart()};
    Page page{owner};
};

const QString fullPage = "g1@pos5_1 g2@pos5_2 g3@pos5_3 / g4@pos5_4 g5@pos5_5 g6@pos5_6";

} // namespace

class MoreGamesTest : public ScreenTest {
    Q_OBJECT

private slots:
    void theGamesAreArrangedByTheirNumber()
    {
        // The grid's anchors change with the number of games, up to six on a page. Six comes twice
        // to show that listing the same number anew leaves neither doubled nor missing cells.
        const QList<std::pair<int, QString>> grids{{0, ""},
                                                   {1, "g1@pos1_1"},
                                                   {3, "g1@pos3_1 g2@pos3_2 g3@pos3_3"},
                                                   {4, "g1@pos4_1 g2@pos4_2 / g3@pos4_3 g4@pos4_4"},
                                                   {6, fullPage},
                                                   {6, fullPage},
                                                   {7, fullPage}};
        Games client(hall(), 0);
        for (const auto &[count, grid] : grids) {
            client.list(count);
            QCOMPARE(client.grid(), grid);
            QCOMPARE(client.sees("Btn_Panel"), count > 6);
            QCOMPARE(client.sees("MoreGameLayer/list_empty"), count == 0);
            client.shot(QString("more-games-%1").arg(count));
        }
        // No "wrong index" was noted for any of the grids.
        QCOMPARE(client.news(), QStringList());
    }

    void theButtonsStepFromThePageOnScreen()
    {
        Games client(hall(), 7);
        QVERIFY(client.click("btn_right"));
        // Seven games fill two pages, so swiping on from the second must stay at g7.
        client.swipe(-300);
        QTRY_COMPARE(client.grid(), "g7@pos5_1");

        // Thirteen games make pages of 6, 6 and 1.
        client.list(13);
        client.swipe(300);
        QTRY_COMPARE(client.grid(), fullPage);
        client.swipe(-300);
        // Compared without waiting: the page number has to be right as soon as the finger is
        // lifted.
        QCOMPARE(client.textOf("page_txt"), "2/3");
        QVERIFY(client.click("btn_right"));
        QTRY_COMPARE(client.grid(), "g13@pos5_1");
        client.swipe(300);
        // The swipe leads from page 3 to 2 and the button from there to 1. Buttons that kept a
        // count of their own would still stand at 3 and stop at page 2.
        QVERIFY(client.click("btn_left"));
        QTRY_COMPARE(client.grid(), fullPage);
    }

    void itStaysOpenWhileTheOwnerDownloads()
    {
        Games client(hall(), 1);
        // The page passes the flag on to its owner. While it is set, the back key and the arrow
        // each end in the owner's notice, and the second that passes shows that no closing is
        // merely delayed.
        client.page.setIsInDownloading(true);
        client.pressBack();
        QVERIFY(client.click("MoreGameLayer/back_btn"));
        pass(1s);
        QCOMPARE(client.news(), QStringList({"downloading", "downloading"}));

        client.page.setIsInDownloading(false);
        // The back key closes at once and tells the cells nothing, unlike the arrow.
        client.pressBack();
        QCOMPARE(client.news(), QStringList{"back event"});
        QVERIFY(!client.sees("MoreGameLayer"));
    }

    void theArrowTellsCellsAndOwnerOnceAndRemovesThePage()
    {
        Games client(hall(), 2);
        QVERIFY(client.click("MoreGameLayer/back_btn"));
        // The page is already on its way out, so this press must add no second call.
        client.pressBack();
        // At 299 ms just the first round has been told, with code 0; the last millisecond to 300
        // brings code -1, the owner's back event and the removal.
        pass(299ms);
        QCOMPARE(client.news(), QStringList({"g1: 0", "g2: 0", "back click"}));
        pass(1ms);
        QCOMPARE(client.news(), QStringList({"g1: -1", "g2: -1", "back event"}));
        QVERIFY(!client.sees("MoreGameLayer"));
    }

    void cellsAndOwnerReachEachOther()
    {
        Games client(hall(), 1);
        QVERIFY(client.page.isGameExits(7) && !client.page.isGameExits(8));
        client.page.showUnopenTips();
        client.page.setGameVersion(7, "v2");
        client.page.onUpdateGameSucceed(7);
        client.page.startGame(7);
        // Goes to the cells, whereas the calls before it go to the owner.
        client.page.delGame(7);
        QCOMPARE(client.news(), QStringList({"unopened", "7 is v2", "updated 7", "start 7", "g1: delete 7"}));
    }

    void theRegisteredPageNeedsNeitherCellsNorSuchAnOwner()
    {
        TestClient client(hall());
        client.reachLobby();
        // Opens the page by its registered id from a part that is no Owner, and without the
        // addAssetsNode() of Page. The layout for two games must still appear and the arrow must
        // still close it.
        client.app().getCurrentPart()->openPart("MoreGamePart");
        client.part<MoreGamePart>()->setData({1, 2});
        QVERIFY(client.sees("pos2_2"));
        QVERIFY(client.click("MoreGameLayer/back_btn"));
        pass(300ms);
        QVERIFY(!client.sees("MoreGameLayer"));
    }
};

QTEST_MAIN(MoreGamesTest)
#include "MoreGamesTest.moc"
