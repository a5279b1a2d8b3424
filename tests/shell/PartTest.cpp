/*
 * Opens probes in the places of a stage and checks which of them get clicks, back presses, events
 * and timeouts, and what closing one takes along. A Fixture starts a client and shows its stage;
 * open() makes a probe under an owner, or under the root part, and activates it. The probe writes
 * what reaches it into `heard`, which is compared for parts that should hear and for parts that
 * shouldn't. The other tests concern the order of event listeners, the rows of the PartConfig,
 * scaling and a start over older data.
 */
#include "ProbePart.h"
#include "model/account/Settings.h"
#include "net/SocketManager.h"
#include "shell/PartConfig.h"
#include "shell/Stage.h"
#include "shell/View.h"
#include "support/ScreenTest.h"

#include <QSignalSpy>
#include <ranges>

void qml_register_types_Velkora_Probe();

using namespace EventLobby;

namespace {

struct Fixture : TestClient {
    explicit Fixture(const hall::Hall &hall, StartOptions options = {}) : TestClient(hall, std::move(options))
    {
        app().stage().show();
    }

    ProbePart *open(Place place, PartBase *owner = nullptr)
    {
        auto *part = new ProbePart(owner ? owner : &app().rootPart(), place);
        part->activate();
        return part;
    }
};

// The place is a template argument because PartConfig is given only the type, and the constructor
// takes nothing but the owner. The id tells which type was made.
template <Place place>
struct Placed : ProbePart {
    explicit Placed(PartBase *owner) : ProbePart(owner, place) {}
    QString getPartId() const override { return place == Place::Scene ? "scene" : "dialog"; }
};

} // namespace

class PartTest : public ScreenTest {
    Q_OBJECT

private slots:
    void initTestCase() { qml_register_types_Velkora_Probe(); }

    void aToolLiesOverDialogsAndTakesOnlyWhatHitsItsControls()
    {
        Fixture client(hall());
        ProbePart *scene = client.open(Place::Scene);
        ProbePart *tool = client.open(Place::Tool, scene);
        ProbePart *dialog = client.open(Place::Dialog, scene);
        QVERIFY(client.click("button"));
        // The tool was opened first and still got the first click; with its button hidden the next
        // falls through to the dialog.
        tool->view()->findChild<QQuickItem *>("button")->setVisible(false);
        QVERIFY(client.click("button"));
        client.pressBack();
        QCOMPARE(tool->heard, QStringList{"click"});
        QCOMPARE(dialog->heard, QStringList({"click", "back"}));
    }

    void aReplacedSceneIsTornDownWithAllItOwns()
    {
        Fixture client(hall());
        ProbePart *scene = client.open(Place::Scene);
        ProbePart *dialog = client.open(Place::Dialog, scene);
        const QPointer<View> view = dialog->view();
        dialog->schedulerFuncOnce(1s, [&] { dialog->heard << "timer"; });
        client.app().getNetManager().sendMsg({}, probeRequest, LOBBY_GAME_ID);
        PartBase *currentMeanwhile = nullptr;
        // Noted during the scene's own teardown: by then the new scene is already the current
        // part.
        scene->whenDeactivated = [&] { currentMeanwhile = client.app().getCurrentPart(); };

        ProbePart *next = client.open(Place::Scene);
        QCOMPARE(currentMeanwhile, next);
        // Past the dialog's timer of 1 s and long enough for the open request to time out. Only
        // `next` hears of it, although the request was sent before it existed.
        pass(6s);
        client.app().getNetManager().onMessage({probeAnswer});
        next->sendEvent(EVENT_LOBBY_MENU_CHOICE, 3);

        QCOMPARE(next->heard, QStringList({"timeout", "command", "page 3"}));
        QCOMPARE(scene->heard + dialog->heard, QStringList());
        QVERIFY(!view);
        QVERIFY(!dialog->activate());
    }

    void aPartMayCloseItsOwnerInItsOwnClick()
    {
        Fixture client(hall());
        ProbePart *scene = client.open(Place::Scene);
        ProbePart *owner = client.open(Place::Dialog, scene);
        ProbePart *dialog = client.open(Place::Dialog, owner);
        // Closes the owner, and with it the dialog, while the dialog's own slot is running. The
        // click must still be reported, and the next one reach the scene.
        dialog->whenClicked = [&] { owner->deactivate(); };
        QSignalSpy clicks(&client.app(), &MyApp::clicked);

        QVERIFY(client.click("button"));
        QVERIFY(!dialog->isActivate());
        QCOMPARE(clicks.takeFirst(), QVariantList({"ProbeLayer", "onProbeClick"}));
        QVERIFY(client.click("button"));
        QCOMPARE(scene->heard, QStringList({"click"}));
    }

    void anEventNeverReachesAPartThatIsGoing()
    {
        Fixture client(hall());
        ProbePart *scene = client.open(Place::Scene);
        ProbePart *dialog = client.open(Place::Dialog, scene);
        // Sent while both parts are closing; the scene listens for this event but must no longer
        // get it.
        dialog->whenDeactivated = [&] { dialog->sendEvent(EVENT_LOBBY_MENU_CHOICE, 2); };
        scene->deactivate();
        QCOMPARE(scene->heard, QStringList());
    }

    void anEventReachesItsListenersInTheirOrderUnlessRemovedMeanwhile()
    {
        constexpr Event<> bell{"bell"};
        EventManager events;
        std::string heard;
        const std::string names = "abcdefgh";
        // A reference, because each character's address is the key of its listener. Registered
        // from h to a, they are called in that order; f removes the address before its own, which
        // is e, the next in turn, so e stays silent.
        for (const char &name : names | std::views::reverse) {
            events.registEventListener(bell.name, &name, [&](const std::any &) {
                heard += name;
                if (name == 'f')
                    events.removeEventListenerByObj(&name - 1);
            });
        }
        events.sendEvent(bell);
        QCOMPARE(heard, "hgfdcba");
        events.removeAllEventListeners();
        events.sendEvent(bell);
        QCOMPARE(heard, "hgfdcba");
    }

    void eachBackPressHasOneAnswerFromTheTop()
    {
        Fixture client(hall());
        ProbePart *scene = client.open(Place::Scene);
        ProbePart *box = client.open(Place::MessageBox, scene);
        ProbePart *spinner = client.open(Place::Spinner);
        ProbePart *lower = client.open(Place::Dialog, scene);
        ProbePart *upper = client.open(Place::Dialog, scene);
        ProbePart *hidden = client.open(Place::Dialog, scene);
        hidden->view()->setVisible(false);
        const QList bystanders{hidden, client.open(Place::Toast), client.open(Place::Fixed, scene)};

        // Not the order of opening: the message box comes first although it is the oldest of the
        // four, then the spinner, then the dialogs from the newest down. The hidden dialog is
        // newer still and is passed over.
        for (ProbePart *top : {box, spinner, upper, lower}) {
            QVERIFY(top->isActivate());
            client.pressBack();
            QVERIFY(!top->isActivate());
        }
        QCOMPARE(scene->heard, QStringList());
        client.pressBack();
        client.pressBack();
        QCOMPARE(scene->heard, QStringList({"back", "back"}));
        QVERIFY(scene->isActivate());
        for (ProbePart *part : bystanders)
            QCOMPARE(part->heard, QStringList());
    }

    void aDialogKeepsTouchesFromTheSceneAndAToastDoesNot()
    {
        Fixture client(hall());
        ProbePart *scene = client.open(Place::Scene);
        ProbePart *page = client.open(Place::Fixed, scene);
        QCOMPARE(page->view()->mapRectToItem(scene->view(), page->view()->boundingRect()), QRectF(0, 400, 300, 300));
        // The probes share one layout and so the name "button"; the path needs a name of its own
        // for this view.
        page->view()->setObjectName("page");

        client.open(Place::Toast);
        QVERIFY(client.click("page/button"));
        client.open(Place::Dialog, scene);
        // The click finds the button but doesn't reach the page, which has heard only the one made
        // under the toast.
        QVERIFY(client.click("page/button"));
        QCOMPARE(page->heard, QStringList({"click"}));
    }

    void theCardGamesRowsLieOverTheLobbys()
    {
        Fixture client(hall());
        PartConfig &config = client.app().partConfig();
        config.add<Placed<Place::Dialog>>("Both");
        config.addToSubGame<Placed<Place::Scene>>("Both");
        const auto made = [&] { return client.app().createPart("Both", &client.app().rootPart())->getPartId(); };

        config.setSubGameLayer(true);
        QCOMPARE(made(), "scene");
        config.setSubGameLayer(false);
        QCOMPARE(made(), "dialog");
        QVERIFY(!client.app().rootPart().addPart("LobbyPart"));
    }

    void anOpenedPartClosesOnItsOwnIdAndIsDeleted()
    {
        Fixture client(hall());
        client.app().partConfig().add<Placed<Place::Dialog>>("dialog");
        ProbePart *scene = client.open(Place::Scene);
        const QPointer<PartBase> dialog = scene->openPart("dialog");

        // Both parts listen for this, but only the one whose id is sent closes; its deletion is
        // complete once the events have settled.
        scene->sendEvent(EVENT_CLOSE_WIEW, "dialog");
        settle();
        QVERIFY(!dialog);
        QVERIFY(scene->isActivate());
    }

    void layoutsAreScaledWholeAndTallScreensGetMoreRoom()
    {
        Fixture client(hall());
        View *view = client.open(Place::Scene)->view();
        client.app().stage().resize(360, 800);
        // The layout is drawn at half size: 720 x 1600 fills 360 x 800.
        QVERIFY(waitFor([&] { return view->size() == QSizeF(720, 1600); }));
        client.app().stage().resize(1000, 640);
        // At a height of 640 the layout is 360 wide and centred: (1000 - 360) / 2 = 320.
        QVERIFY(waitFor([&] { return view->mapRectToScene(view->boundingRect()) == QRectF(320, 0, 360, 640); }));
    }

    void aStoreUpdateClearsWhatWasDownloadedBefore()
    {
        QTemporaryDir data;
        QVERIFY(QDir(data.path()).mkpath("UpdateAssets/version"));
        // Must be stored before the client is built, for the clearing is done by the end of the
        // Fixture's constructor.
        Settings(data.path()).setValue(enUserData::STRONG_UPDATE_FLAG, true);
        Settings(data.path()).setValue(GAME_VERSION_LIST_KEY, "old");

        Fixture client(hall(), {.dataFolder = data.path()});
        QVERIFY(!QDir(data.path()).exists("UpdateAssets"));
        QVERIFY(!client.app().settings().contains(GAME_VERSION_LIST_KEY));
        QVERIFY(!client.app().settings().contains(enUserData::STRONG_UPDATE_FLAG));
    }
};

QTEST_MAIN(PartTest)
#include "PartTest.moc"
