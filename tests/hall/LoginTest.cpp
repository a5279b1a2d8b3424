/*
 * Checks how players get into the hall, what keeps them online and what is left of them after a
 * restart. Each test builds its own Hall and talks to it through one or more HallClients, usually
 * declared after it so that they are destroyed first. Answers are taken from the client's inbox,
 * while accounts and connections are also read directly from the hall in the same process. The
 * clock is stopped once for the whole run, so timeouts and retries happen only when a test
 * advances it. The storage tests start a further hall on the same folder or on a copy of it.
 */
#include "HallClient.h"
#include "kyd_cc_adapter_message.pb.h"
#include "kyd_game_message.pb.h"
#include "kyd_gameconfig.pb.h"
#include "link.pb.h"
#include "model/WholeFile.h"
#include "model/games/SubGameConfig.h"
#include "protocol/LineList.h"

#include <QSignalSpy>
#include <QTemporaryDir>
#include <QTest>
#include <sys/resource.h>
#include <unistd.h>

using namespace hall;
using namespace SocketConfig;
using kyd_game_message_pb::UpdatePlayerPropertyMsg;

namespace {

// Overwrites one 4096-byte page with zeros, counting pages from 0, so page 1 covers bytes 4096 to
// 8191. As many bytes go in as come out, which keeps the other pages at their offsets.
void clearPage(QByteArray &database, int page)
{
    constexpr int size = 4096;
    database.replace(page * size, size, QByteArray(size, '\0'));
}

} // namespace

class LoginTest : public QObject {
    Q_OBJECT

private slots:
    void initTestCase() { Clock::setStopped(true); }

    void acceptsOnlyItsProtocolVersion()
    {
        Hall hall;
        HallClient client(hall);
        // 699 is refused and 700 accepted on the same connection, so a refusal does not close it.
        for (const int version : {699, 700}) {
            link_pb::LinkCheckReq check;
            check.set_version(version);
            client.send(MSG_LINK_VALIDATION, GAME_ID, check);
            QCOMPARE(client.take<link_pb::LinkCheckAck>(MSG_LINK_VALIDATION_ACK).accepted(), version == 700);
        }
    }

    void heartbeatsTellTheTimeAndKeepAConnectionOpen()
    {
        Hall hall;
        HallClient beating(hall), silent(hall);
        silent.logInAsGuest("silent");
        // Silence is allowed for less than 45 seconds. At 44 both clients are still there and one
        // of them sends a heartbeat; one second later the other is dropped, while the first has
        // been silent for a single second. The client that beats has not logged in, so heartbeats
        // count without a player.
        Clock::advance(44s);
        beating.send(MSG_HEART_BEATING);
        QCOMPARE(beating.take<link_pb::HeartbeatAck>(MSG_HEART_BEATING_ACK).servertime(), Clock::sinceEpoch().count());
        QVERIFY(hall.switchboard().isOnline(silent.userId()));

        Clock::advance(1s);
        QVERIFY(!hall.switchboard().isOnline(silent.userId()));
        // The hall forgets the player at once, but the client learns of the closed socket only
        // through its event loop.
        QVERIFY(runUntil([&] { return !silent.isConnected(); }));
        beating.sync();
    }

    void letsPeopleInAgainOnceItHasDescriptors()
    {
        Hall hall;
        const HallClient client(hall); // not yet accepted
        rlimit files;
        getrlimit(RLIMIT_NOFILE, &files);
        // dup() returns the lowest free descriptor number, and the soft limit is one more than the
        // highest number allowed. If next is 20, the numbers up to 19 are all in use and the hall
        // gets no descriptor for the waiting connection.
        const int next = dup(STDIN_FILENO);
        close(next);
        const rlimit usedUp{rlim_t(next), files.rlim_max};
        setrlimit(RLIMIT_NOFILE, &usedUp);
        QCoreApplication::processEvents();
        // The limit must be back before anything else opens a file or socket. The waiting
        // connection gives no further sign of itself to the test, which only moves the clock by a
        // second to let the hall try again.
        setrlimit(RLIMIT_NOFILE, &files);
        QVERIFY(hall.switchboard().connections().isEmpty());
        Clock::advance(1s);
        QVERIFY(runUntil([&] { return !hall.switchboard().connections().isEmpty(); }));
    }

    void everyWayInLeadsToItsOwnAccount()
    {
        Hall hall;
        HallClient client(hall);
        const auto guest = client.logInAsGuest("same");
        QCOMPARE(guest.result(), MsgResult::LOGIN_OK);
        QCOMPARE(guest.firstlogin(), 1);
        QCOMPARE(guest.gold(), Accounts::startingGold);

        // The same principal under another type of login is another account, with its own id,
        // token and name. Since it arrives on the same connection, it also replaces the guest
        // there, and only the social account is online afterwards.
        const auto social = client.logIn(Entrance::SocialLogin, "same", "access");
        QCOMPARE(social.result(), MsgResult::LOGIN_OK);
        QVERIFY(social.userid() != guest.userid());
        QVERIFY(social.usertoken() != guest.usertoken());
        QVERIFY(social.playername() != guest.playername());
        QCOMPARE(hall.switchboard().onlinePlayers(), {UserId(social.userid())});

        // Both ways back lead to the first account, and its token stays the same, so a token a
        // client has kept goes on working. No notice of another login is sent, because no second
        // connection was involved.
        for (const auto &again :
             {client.logInAsGuest("same"), client.logIn(Entrance::TokenLogin, guest.usertoken().c_str())}) {
            QCOMPARE(again.userid(), guest.userid());
            QCOMPARE(again.usertoken(), guest.usertoken());
            QCOMPARE(again.firstlogin(), 0);
        }
        QCOMPARE(client.count(MSG_GAME_OTHERLOGIN_ACK), 0);
    }

    void refusesWhatIsWrong_data()
    {
        QTest::addColumn<int>("type");
        QTest::addColumn<QString>("principal");
        QTest::addColumn<int>("result");
        const auto row = [](const char *name, int type, const QString &principal, int result) {
            QTest::newRow(name) << type << principal << result;
        };
        row("unknown token", Entrance::TokenLogin, "guess", MsgResult::USERID_ERROR);
        row("a bot's empty token", Entrance::TokenLogin, "", MsgResult::USERID_ERROR);
        row("guest without device id", Entrance::GuestLogin, "", MsgResult::CMD_EXE_FAILED);
        row("social without access token", Entrance::SocialLogin, "someone", MsgResult::CMD_EXE_FAILED);
        row("unknown type", 99, "someone", MsgResult::CMD_EXE_FAILED);
    }

    void refusesWhatIsWrong()
    {
        QFETCH(int, type);
        QFETCH(QString, principal);
        Hall hall;
        // The bot gives a careless lookup an account to find. It also makes the count below
        // meaningful: one id at the end means that the refused login created no account.
        hall.accounts().createBot();
        // The column holds an int, and QTEST needs a value of that same type, hence the cast.
        QTEST(int(HallClient(hall).logIn(type, principal).result()), "result");
        QCOMPARE(hall.accounts().ids().size(), 1);
    }

    void secondLoginMakesTheOlderConnectionNobodys()
    {
        Hall hall;
        QSignalSpy offline(&hall.switchboard(), &Switchboard::playerOffline);
        HallClient older(hall), newer(hall);
        const UserId id = older.logInAsGuest("phone").userid();
        newer.logInAsGuest("phone");
        older.takeFrame(MSG_GAME_OTHERLOGIN_ACK);

        older.send(CHECK_UID_IN_GRAY_REQ); // the frame still carries his id
        QCOMPARE(older.count(CHECK_UID_IN_GRAY_RSP), 0);
        // The older connection belongs to nobody now, so its end must not report the player
        // offline. Only the end of the newer one may do that, and the signal then carries his id.
        older.disconnect();
        QVERIFY(runUntil([&] { return hall.switchboard().connections().size() == 1; }));
        QCOMPARE(offline.size(), 0);
        newer.send(CHECK_UID_IN_GRAY_REQ);
        QCOMPARE(newer.takeFrame(CHECK_UID_IN_GRAY_RSP).userId, id);

        newer.disconnect();
        QVERIFY(offline.wait());
        QCOMPARE(offline.first().first().toUInt(), id);
    }

    void lineListNamesThePortItListensOn()
    {
        Hall hall;
        HallClient client(hall);
        client.logInAsGuest("phone");
        client.send(MSG_GET_IP_LIST_CONFIG_REQ);
        const auto answer = client.take<kyd_gameconfig_pb::QueryGameIplistRsp>(MSG_GET_IP_LIST_CONFIG_RSP);
        const QByteArray text = LineList::unmask(QByteArray::fromStdString(answer.ipportlist()),
                                                 hall.deployment().lineMask1, hall.deployment().lineMask2);
        QCOMPARE(text.trimmed(), "127.0.0.1 " + QByteArray::number(hall.port()) + " 0");
    }

    void loginAndPushesTellWhereHeIs()
    {
        Hall hall;
        HallClient inLobby(hall), atTable(hall);
        // The account is made in advance under the key that a guest login as "seated" leads to, so
        // its id is known before he logs in. The room check then answers true for him alone,
        // without any room being opened.
        const UserId seated = hall.accounts().create("guest:seated").id;
        hall.switchboard().setRoomCheck([seated](UserId id) { return id == seated; });
        QCOMPARE(inLobby.logInAsGuest("other").playerinfo().gameid(), 0);
        QCOMPARE(atTable.logInAsGuest("seated").playerinfo().gameid(), SubGameConfig::GAME_ID);

        // One notice to everybody goes out with a different game id for each receiver, according
        // to where he is at that moment.
        hall.notices().marquee(Notices::everybody, "Welcome");
        QCOMPARE(inLobby.takeFrame(MSG_GAME_SEND_SCROLL_MES).gameId, GAME_ID);
        QCOMPARE(atTable.takeFrame(MSG_GAME_SEND_SCROLL_MES).gameId, SubGameConfig::GAME_ID);
        hall.notices().error(seated, "No");
        QCOMPARE(atTable.take<kyd_game_message_pb::ErrorMsg>(MSG_SERVER_ERROR).errormsg(), "No");
        QCOMPARE(inLobby.count(MSG_SERVER_ERROR), 0);
    }

    void closingARedPointEchoesItsType()
    {
        Hall hall;
        HallClient client(hall);
        client.logInAsGuest("phone");
        kyd_cc_adapter_message_pb::CloseRedPointMsgReq close;
        close.set_redpointtype(Notices::Mail);
        client.send(CLOSE_RED_POINT_REQ_CMD, GAME_ID, close);
        QCOMPARE(client.take<kyd_cc_adapter_message_pb::CloseRedPointMsgAck>(CLOSE_RED_POINT_RSP_CMD).redpointtype(),
                 Notices::Mail);
    }

    void goldIsPushedAndNeverOverdrawn()
    {
        Hall hall;
        HallClient client(hall);
        const UserId id = client.logInAsGuest("phone").userid();
        // One more than he owns is refused as a whole, not cut down to his balance. The refused
        // change pushes nothing either: after the push for the 300 has been taken, none is left.
        QVERIFY(!hall.accounts().addGold(id, -Accounts::startingGold - 1));
        QVERIFY(hall.accounts().addGold(id, -300));
        QCOMPARE(client.take<UpdatePlayerPropertyMsg>(MSG_GAME_UPDATE_PLAYER_PROPERTY).gold(),
                 Accounts::startingGold - 300);
        QCOMPARE(client.count(MSG_GAME_UPDATE_PLAYER_PROPERTY), 0);
    }

    void accountsOutliveTheHall()
    {
        QTemporaryDir folder;
        Hall before({.dataFolder = folder.path()});
        const auto first = HallClient(before).logInAsGuest("phone");
        before.accounts().change(first.userid(), [](Account &account) {
            // The name has letters beyond ASCII, markup and a "%1" that QString::arg would
            // replace, and must come back unchanged. The gold is too large for 32 bits.
            account.name = "प्रिया <b>%1";
            account.gold = 9'876'543'210;
            account.position = {28.6, 77.2};
        });
        QCoreApplication::processEvents(); // which ends the transaction
        QVERIFY(!QFileInfo(folder.filePath("hall.db")).permissions().testAnyFlags(QFile::ReadGroup | QFile::ReadOther));

        QTemporaryDir copy; // as a kill would leave it
        QVERIFY(QFile::copy(folder.filePath("hall.db"), copy.filePath("hall.db")));
        // The first hall is still running, so the copy holds only what had reached the file by
        // then; nothing is added by closing it.
        Hall after({.dataFolder = copy.path()});
        const auto again = HallClient(after).logIn(Entrance::TokenLogin, first.usertoken().c_str());
        QCOMPARE(again.userid(), first.userid());
        QCOMPARE(again.playername(), "प्रिया <b>%1");
        QCOMPARE(again.gold(), 9'876'543'210);
        QCOMPARE(again.firstlogin(), 0);
        // The picture's address is made by the hall that answers, so it is compared with the
        // second hall's address and not with the first one's.
        QCOMPARE(again.headimg().c_str(), after.webAddress(WebPaths::head(1)));
        QCOMPARE(after.accounts().find(first.userid())->position.value().longitude, 77.2);
        // New ids must go on after the stored ones, or a bot would take over the id of an existing
        // player.
        QVERIFY(after.accounts().createBot().id != first.userid());
    }

    void aDamagedFileIsSetAside_data()
    {
        using Damage = std::function<void(QByteArray &)>;
        // isSetAside tells whether the whole file is moved away, isKnown whether the player's
        // token still works afterwards. A broken index costs the file but not the account, whereas
        // a broken room or photo costs neither.
        QTest::addColumn<bool>("isSetAside");
        QTest::addColumn<bool>("isKnown");
        QTest::addColumn<Damage>("damage");
        const auto row = [](const char *name, bool isSetAside, bool isKnown, const Damage &damage) {
            QTest::newRow(name) << isSetAside << isKnown << damage;
        };
        row("no database", true, false, [](QByteArray &file) { file = "{\"accounts\": ["; });
        row("the table", true, false, [](QByteArray &file) { clearPage(file, 1); });
        row("its index", true, true, [](QByteArray &file) { clearPage(file, 2); });
        // This and the next two replacements keep the length of the text, so the file around it
        // stays intact and only the stored JSON can no longer be parsed.
        row("a text", true, false, [](QByteArray &file) { file.replace("{\"accounts\"", "{ accounts\""); });
        row("a room's text", false, true, [](QByteArray &file) { file.replace("\"terms\":", "\"terms\"="); });
        row("a photo's text", false, true, [](QByteArray &file) { file.replace("{\"bytes\"", "{ bytes\""); });
    }

    void aDamagedFileIsSetAside()
    {
        QFETCH(bool, isSetAside);
        QFETCH(bool, isKnown);
        QFETCH(std::function<void(QByteArray &)>, damage);
        const QTemporaryDir folder;
        const QString path = folder.filePath("hall.db");
        std::string token;
        {
            // The block closes the hall before its file is changed. The opened room, and the photo
            // saved after it, give the last two kinds of damage a text to spoil.
            Hall hall({.dataFolder = folder.path()});
            const auto guest = HallClient(hall).logInAsGuest("phone");
            token = guest.usertoken();
            hall.rooms().open(guest.userid());
        }
        DataFolder(folder.path()).save("feedback-picture-1", {{"bytes", "photo"}});
        QByteArray bytes = readWholeFile(path);
        damage(bytes);
        QVERIFY(writeWholeFile(path, bytes));

        // The test fails if an announced message does not come, so this line demands the warning
        // as well as hiding it.
        if (isSetAside)
            QTest::ignoreMessage(QtWarningMsg, QRegularExpression("damaged"));
        // The second start works on what the first one left behind and must come to the same
        // result for the player.
        for (int start = 1; start <= 2; ++start) {
            Hall hall({.dataFolder = folder.path()});
            QCOMPARE(HallClient(hall).logIn(Entrance::TokenLogin, token.c_str()).result() == MsgResult::LOGIN_OK,
                     isKnown);
        }
        // QFileInfo gives size 0 for a file that does not exist, so 0 stands for "nothing was set
        // aside". Otherwise the damaged file must have been kept at its full length.
        QCOMPARE(QFileInfo(path + ".damaged").size(), isSetAside ? bytes.size() : 0);
    }

    void junkIsDroppedAndSecretsStayOutOfTheLog()
    {
        QString log;
        Hall hall({.log = [&](const QString &line) { log += line + '\n'; }});
        HallClient client(hall);
        // Neither an unreadable body nor an unknown command ends the connection: the login after
        // them uses the same one. Both are logged with their command and size, but without their
        // content.
        client.send(REQ_LOGIN, GAME_ID, "\xff\xff");
        client.send(0x123456);
        const QString token = client.logInAsGuest("secret-device").usertoken().c_str();
        // Logs in with the token so that it also passes through the hall as a request, not just in
        // an answer, before the log is searched for it.
        QCOMPARE(client.logIn(Entrance::TokenLogin, token).result(), MsgResult::LOGIN_OK);
        QVERIFY(log.contains("dropped 0xf00001, 2 bytes: damaged body"));
        QVERIFY(log.contains("dropped 0x123456, 0 bytes: unknown command"));
        QVERIFY(!log.contains(token) && !log.contains("secret-device"));

        // A header of senseless bytes is treated differently from a bad body, and the hall closes
        // the connection.
        client.sendBytes(QByteArray(Frame::headerSize, '\x7f'));
        QVERIFY(runUntil([&] { return !client.isConnected(); }));
    }
};

QTEST_GUILESS_MAIN(LoginTest)
#include "LoginTest.moc"
