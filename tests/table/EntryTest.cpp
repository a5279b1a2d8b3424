/*
 * Checks what lies between a room's door and a table that can be played at: the stored version,
 * the Parts that can be made there, sharing and invitations, and the table's treatment of login
 * answers. A test makes a guest, enters a room and then compares the client's state or the
 * requests that the hall has noted. The login tests push answers from the hall, some with the
 * reconnect Part running and some after stopping it, since that decides whether the table logs in
 * by itself.
 */
#include "device/NativeBridge.h"
#include "device/storage/StorageModule.h"
#include "kyd_game_message.pb.h"
#include "kyd_login_cmd.pb.h"
#include "kyd_login_message.pb.h"
#include "model/account/GameUser.h"
#include "model/account/Settings.h"
#include "model/games/SubGameConfig.h"
#include "panels/PanelGuest.h"
#include "protocol/MsgResult.h"
#include "protocol/SocketConfig.h"
#include "protocol/TableCommands.h"

#include <QClipboard>
#include <QGuiApplication>

using namespace TableCommands;
using kyd_login_cmd_pb::LoginResp;

/// What entering a room sets up, and the table's own login.
class EntryTest : public AtTable {
    Q_OBJECT

    static LoginResp loginOf(const Guest &me, int result, qint64 gameId)
    {
        // Token and name differ from what the guest has, so finding them later shows that the
        // client took this answer in.
        LoginResp answer;
        answer.set_result(result);
        answer.set_userid(me.id);
        answer.set_usertoken("fresh");
        answer.set_playername("Ishaan K");
        answer.mutable_playerinfo()->set_gameid(gameId);
        return answer;
    }

private slots:
    void theStoredVersionOnlyRises_data()
    {
        // A QVariant, so that an invalid one can stand for "nothing stored yet".
        QTest::addColumn<QVariant>("before");
        QTest::addColumn<int>("after");
        QTest::newRow("none") << QVariant() << 100000056;
        QTest::newRow("lower") << QVariant(100000055) << 100000056;
        QTest::newRow("higher") << QVariant(100010000) << 100010000;
    }
    void theStoredVersionOnlyRises()
    {
        QFETCH(QVariant, before);
        QFETCH(int, after);
        Guest me(hall(), "Ishaan");
        // Has to be stored before enter(), which is what raises it: 100000055 becomes 100000056,
        // while 100010000 is higher already and stays.
        if (before.isValid())
            me.app().settings().setValue("DUVVersion", before);
        me.enter(openRoom(me.id));
        // Read by another Settings object on the same folder, not by the client's own.
        QCOMPARE(Settings(me.dataFolder()).value("DUVVersion").toInt(), after);
    }

    void theGamesPartsCanBeMadeAtTheTableOnly()
    {
        const QStringList ids{
            "BringInPart",   "CommonTipsPart",    "DUVTipsPart",   "GpsPart",        "GpsTipPart",       "HelpPart",
            "JTGpsPart",     "LastRecordPart",    "PKPart",        "RoomManagePart", "RoomRecordPart",   "SettingsPart",
            "SharePart",     "SmallUserInfoPart", "TableMenuPart", "TablePart",      "VerticalTipsPart", "VipOverPart",
            "BroadcastPart", "ChatPart",          "PurchasePart",  "WifiAndNetPart"};
        PanelGuest me(hall(), "Ishaan");
        const PartConfig &config = me.app().partConfig();
        me.enter(openRoom(me.id));
        QHash<QString, PartConfig::Factory> atTable;
        for (const QString &id : ids) {
            QVERIFY2(me.table().addPart(id), qPrintable(id));
            // Remembered for the comparison after the return to the lobby. An id may be known
            // there as well, so the test asks for a different factory, not for none.
            atTable[id] = config.find(id);
        }
        // Two ids lead to the same kind of Part: the one asked for as JTGpsPart calls itself
        // GpsPart.
        QCOMPARE(me.table().getPart("JTGpsPart")->getPartId(), "GpsPart");
        me.table().commands()->returnLobby();
        for (const QString &id : ids)
            QVERIFY2(config.find(id) != atTable[id], qPrintable(id));
    }

    void theOlderShareCommandSaysThatItIsNotOpen()
    {
        PanelGuest me(hall(), "Ishaan");
        me.enter(openRoom(me.id));
        me.table().commands()->OnShareButtonClick();
        QVERIFY(me.reads("This is not here yet. Please look in again later."));
    }

    void theInvitationToAClubsRoomNamesTheClub()
    {
        Guest me(hall(), "Ishaan");
        const hall::Club &club = *hall().clubs().found(me.id, {.name = "Friday Circle"});
        // Opened without openRoom(), which takes no club.
        hall::Room &room = hall().rooms().open(me.id, {}, club.id);
        me.enter(room);
        me.table().commands()->inviteFriends();
        // The notice is awaited first, so that the clipboard isn't read before the link is in it.
        QVERIFY(passUntil([&] { return me.reads("The link is copied"); }));
        const QString link = QGuiApplication::clipboard()->text();
        QVERIFY2(link.contains(club.number()) && link.contains(QString::number(room.number())), qPrintable(link));
    }

    void besideTheControllerItHearsOnlyTheGamesLogin()
    {
        Guest me(hall(), "Ishaan");
        me.enter(openRoom(me.id));
        // Drops what the login and the entry have left, so that the counts below tell of the
        // pushed messages alone.
        hall().levers().forgetRequests();
        // A good answer for the right game, which would make the table log in if the controller
        // weren't running. Here no game login may follow.
        push(me, ACK_LOGIN, loginOf(me, MsgResult::LOGIN_OK, SubGameConfig::GAME_ID));
        QCOMPARE(hall().levers().count(MSG_GAME_LOGIN), 0);

        // Its fields don't matter; its arrival alone makes the table ask for the start of the
        // game.
        push(me, MSG_GAME_LOGIN_ACK, LoginResp());
        const auto request = hall().levers().last<game_pb::ReqStartGame>(MSG_REQUEST_START_GAME);
        QCOMPARE(request.gametype(), 1);
        // The same number that a new client stores under DUVVersion.
        QCOMPARE(request.psw(), "100000056");
        QCOMPARE(hall().levers().lastFrame(MSG_REQUEST_START_GAME).gameId, GameId(SubGameConfig::GAME_ID));
        QCOMPARE(me.scene(), "TablePart");
    }

    void withoutTheControllerItLogsInAndWaitsForTheSnapshot()
    {
        PanelGuest me(hall(), "Ishaan");
        // From here on nobody else handles a login answer, so the table has to do it.
        me.app().stopReconnectPart();
        me.settleIn(openRoom(me.id), 2);
        LoginResp answer = loginOf(me, MsgResult::LOGIN_OK, SubGameConfig::GAME_ID);
        push(me, ACK_LOGIN, answer);
        answer.set_usertoken(""); // the same as none
        push(me, ACK_LOGIN, answer);
        // Still the token of the first answer: the empty one that came after it hasn't replaced
        // it.
        QCOMPARE(me.app().getStorageModule().getString(enUserData::ASSETS_TOKEN), "fresh");
        QCOMPARE(me.app().getGameUser().name(), "Ishaan K");
        QCOMPARE(hall().levers().last<kyd_login_message_pb::LoginMsg>(MSG_GAME_LOGIN).machinecode(),
                 me.app().bridge().getDeviceInfo().imei.toStdString());
        // The game login is sent but not answered yet, so the table still shows that it is
        // waiting. The answer pushed next ends that.
        QVERIFY(me.isOpen(PanelId::Loading));

        push(me, MSG_GAME_LOGIN_ACK, LoginResp());
        QVERIFY(!me.isOpen(PanelId::Loading));
        QVERIFY(!me.table().line().isReturning());
        // The 1000 that settleIn() grants by default, as the screen writes them.
        QCOMPARE(me.chips(), "1,000");
    }

    void aLoginThatIsNotForThisTableLeadsToTheLoginScreen_data()
    {
        QTest::addColumn<int>("result");
        QTest::addColumn<int>("gameId");
        // Each row spoils one thing only: here the result is bad and the game right, below the
        // result is good and the game is the next number. Either must be enough for a refusal.
        QTest::newRow("refused") << MsgResult::WRONG_PASSWORD << SubGameConfig::GAME_ID;
        QTest::newRow("another game") << MsgResult::LOGIN_OK << SubGameConfig::GAME_ID + 1;
    }
    void aLoginThatIsNotForThisTableLeadsToTheLoginScreen()
    {
        QFETCH(int, result);
        QFETCH(int, gameId);
        Guest me(hall(), "Ishaan");
        me.app().stopReconnectPart();
        me.enter(openRoom(me.id));
        // Keeps the hall from answering a login of the client's own, so that the pushed answer is
        // the only one.
        hall().levers().ignore(SocketConfig::REQ_LOGIN);
        push(me, ACK_LOGIN, loginOf(me, result, gameId));
        QCOMPARE(me.scene(), "LoginPart");
        QCOMPARE(hall().levers().count(MSG_GAME_LOGIN), 0);
    }
};

// Calls the initMain() inherited from ScreenTest before it makes the application, which is when
// that attribute has to be set.
QTEST_MAIN(EntryTest)
#include "EntryTest.moc"
