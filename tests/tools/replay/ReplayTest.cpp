/*
 * Tests recording at a table and playing the record again. The main tests let the hall deal real
 * hands to a recording client, note what its screen shows after so many messages, and then compare
 * the screen of another client that plays the file. Others write small records by hand to test
 * which messages a replay lets through, its speed and pause, loops and lists, unreadable files and
 * what ends a play. Each replay has its own clock, which moves with the tests' Clock, so the exact
 * spans that pass decide what has been played.
 */
#include "AtReplay.h"

#include "kyd_game_message.pb.h"
#include "model/WholeFile.h"
#include "model/account/GameUser.h"
#include "net/SocketManager.h"
#include "protocol/MsgDef.h"
#include "protocol/SocketConfig.h"
#include "protocol/TableCommands.h"
#include "support/RoomSteps.h"
#include "table/TablePart.h"
#include "table/basics/RoomConfig.h"
#include "tools/replay/records/RecordFile.h"

using namespace RoomConfig;

namespace {

constexpr CommandId marquee = SocketConfig::MSG_GAME_SEND_SCROLL_MES;
constexpr Milliseconds timeToRest = 6s; // longer than anything that the table shows

/// Chips, stakes, pot, cards, turn and final scores, as the screen has them.
QString facts(TestClient &screen)
{
    // All goes into one text, so a single comparison covers the whole table. A place without the
    // turn still adds an empty field, which keeps the fields behind it in their positions.
    QStringList facts{screen.textOf("chouma_all_txt"), screen.textOf("left_coin_num")};
    for (int number = 1; number <= 5; ++number) {
        const QString place = QString("place%1").arg(number);
        const QString result = QString("result_panel%1").arg(number);
        facts << screen.textOf(place + "/chips") << screen.textOf(place + "/pay_coin_num")
              << (screen.sees(place + "/waitline_progress") ? "turn" : "") << screen.textOf(result + "/name_txt")
              << screen.textOf(result + "/score_txt");
        for (const int card : screen.cards(place))
            facts << QString::number(card);
    }
    return facts.join('|');
}

game_pb::ErrorMsg serverError(ErrorTypeDef type)
{
    game_pb::ErrorMsg error;
    error.set_errortype(int(type));
    error.set_errormsg("Not now");
    return error;
}

} // namespace

class ReplayTest : public ScreenTest {
    Q_OBJECT

    hall::Room *sitDownRecording(ReplayTester &me, int bots)
    {
        // The number of bots and the recording mode are both settled before the room is made, so
        // that the record starts with the entry into the room. The result is null when a press
        // fails or no room came about.
        hall().rooms().setBotsPerRoom(bots);
        if (!me.click("record_mode_btn") || !me.click("ModeChoiceLayer/close_btn"))
            return nullptr;
        hall::Room *room = hall().rooms().find(createRoom(me, hall()));
        if (room) {
            // He takes seat 2; the tests that script their opponents put them on seats 1 and 3.
            room->sit(me.id, 2);
            room->grantChips(me.id, 1000);
        }
        return room;
    }

    static QString nameOf(const hall::Room &room, const ReplayTester &me)
    {
        // Table number and player number, as in RecordFile::nameOf().
        return QString("%1_%2.rec").arg(room.number()).arg(me.id);
    }

private slots:
    void withoutTheOptionThereIsNoTool()
    {
        // The test environment alone is not enough: without the tool there is no part, no button
        // and no record folder.
        TestClient client(hall(), {.environment = Environment::Test});
        client.reachLobby();
        QVERIFY(!client.part<RestoreManager>() && !client.sees("table_tools_btn"));
        QVERIFY(!QFileInfo::exists(client.dataFolder() + "/record"));
        // The tool is refused outside the test environment, already when the options are read.
        QVERIFY(!StartOptions::parse({"velkora", "--tools", "replay"}, nullptr));
        QVERIFY(StartOptions::parse({"velkora", "--tools", "replay", "--environment", "test"}, nullptr));
    }

    void anotherAccountSeesTheEveningAsItWas_data()
    {
        QTest::addColumn<bool>("fast");
        QTest::newRow("normal") << false;
        QTest::newRow("fast") << true;
    }

    void anotherAccountSeesTheEveningAsItWas()
    {
        QFETCH(bool, fast);
        hall().rooms().seed(7);
        // The pause between hands is longer than timeToRest, so the screen can be noted at rest
        // before the next hand begins.
        hall().rooms().setPace({.betweenHands = 20s});
        ReplayTester player(hall(), "player");
        hall::Room *room = sitDownRecording(player, 0);
        QVERIFY(room && player.reads("Test: recording this table"));
        QVERIFY(!player.manager().chooseRestorePart());
        // What he has heard up to here is taken off later, so that the counts start at this point.
        const qsizetype beforeRecord = player.heard.size();
        for (const hall::Seat seat : {1, 3})
            hall().rooms().addScriptedBot(*room, seat, 1000);

        QList<std::pair<qsizetype, QString>> evening; // after so many messages
        const auto note = [&] {
            // Ends only when a whole timeToRest has brought no new message. The screen is then
            // still, and the count says exactly which messages led to it.
            for (qsizetype count = -1; count != player.heard.size(); pass(timeToRest))
                count = player.heard.size();
            evening.append({player.heard.size() - beforeRecord, facts(player)});
        };
        const auto play = [&](const QList<int> &operations) {
            note();
            for (qsizetype step = 0; room->state().actor() != 0; ++step) {
                // When the list is used up, whoever has the turn packs, so each hand comes to an
                // end.
                room->operate(room->state().actor(), operations.value(step, GAME_PACK));
                settle();
                note();
            }
        };
        room->operate(player.id, GAME_START);
        play({GAME_BLIND, GAME_PUT_IN, GAME_BLIND, GAME_SEE, GAME_CHAAL, GAME_PACK, GAME_BLIND, GAME_SHOW});
        QVERIFY(passUntil([&] { return room->state().actor() != 0; }));
        player.shot("recording");
        play({GAME_SEE, GAME_PUT_IN, GAME_BLIND});
        room->end();
        settle();
        QCOMPARE(player.box(), "Recording saved\n" + nameOf(*room, player));
        QVERIFY(!player.reads("Test: recording this table"));
        const QString finalScores = facts(player);
        const QByteArray file = readWholeFile(player.path("local/526080/" + nameOf(*room, player)));
        // The file also holds the messages that came before the counting began. With 43 in the
        // file and 40 heard since, 3 lie before.
        const qsizetype before =
            std::ssize(RecordFile::read(file).value().msg_array) - (player.heard.size() - beforeRecord);
        QVERIFY(evening.size() > 10);

        ReplayTester tester(hall());
        const qint64 gold = tester.app().getGameUser().gold();
        tester.putLocal("evening.rec", file);
        QVERIFY(tester.click("local_btn") && tester.click("row0/play_btn"));
        tester.sent.clear();
        QVERIFY(passUntil([&] { return tester.sees("speed_btn"); }));
        QVERIFY(!fast || tester.click("speed_btn"));
        for (const auto &[count, expected] : std::as_const(evening)) {
            // The number of the first message that is not yet part of the noted screen. With 3
            // before and a count of 10, the replay has to stand at 14, with 13 messages played.
            const qint64 next = before + count + 1;
            QVERIFY(passUntil([&] { return tester.replay().msgIdx() >= next; }));
            // Holds back the later messages while the table finishes what it has. The gate is open
            // again once its moves are through, and only then are the two screens comparable.
            tester.replay().pausePlay();
            QVERIFY(passUntil([&] { return !tester.part<TablePart>()->messageGate().Lock(); }));
            (void)tester.click("fight_giveup_btn");
            // Time enough for a press on a table button to send something or to start a wait for
            // an answer; in a replay it may do neither.
            pass(timeToRest);
            QVERIFY(!tester.reads("The server has not answered yet"));
            QCOMPARE(facts(tester), expected);
            if (count == evening[5].first)
                tester.shot("replay");
            tester.replay().resumePlay();
        }
        QVERIFY(tester.awaitBox());
        QCOMPARE(tester.box(), "Replay finished");
        QCOMPARE(facts(tester), finalScores);
        // He pressed fight_giveup_btn at each stop, and still nothing went to the server.
        QCOMPARE(tester.sent, QList<CommandId>());
        QCOMPARE(tester.app().getGameUser().gold(), gold);

        QVERIFY(tester.click("LBTipsLayer/ok_btn") && tester.isInLobby());
        QCOMPARE(tester.textOf("RecordListLayer/row0/name"), "evening.rec");
    }

    void aReturnInARecordShowsWhatItShowed()
    {
        hall().rooms().leaveOutExtras();
        ReplayTester player(hall(), "player");
        hall::Room *room = sitDownRecording(player, 0);
        QVERIFY(room);
        for (const hall::Seat seat : {1, 3})
            hall().rooms().addScriptedBot(*room, seat, 1000);
        room->operate(player.id, GAME_START);
        QVERIFY(passUntil([&] { return room->state().actor() == player.id; }));
        pass(timeToRest);
        room->operate(player.id, GAME_BLIND);
        settle();

        // New connections are refused before the old one is closed; the other way round the client
        // could be back at once.
        hall().levers().refuseConnections();
        hall().levers().closeConnections();
        settle();
        // Someone else plays while he is away, so the screen after his return can't be the one
        // from before.
        room->operate(room->state().actor(), GAME_PUT_IN);
        hall().levers().refuseConnections(false);
        // This answer brings the state of the table after the return and marks the place in the
        // record.
        QVERIFY(passUntil([&] { return player.heard.contains(TableCommands::MSG_REQUEST_START_GAME_ACK); }));
        pass(timeToRest);
        const QString shown = facts(player);
        room->end();
        settle();

        const QByteArray file = readWholeFile(player.path("local/526080/" + nameOf(*room, player)));
        const TableRecord record = RecordFile::read(file).value();
        const auto back = std::ranges::find_if(record.msg_array, [](const auto &entry) {
            return entry.second.cmd == TableCommands::MSG_REQUEST_START_GAME_ACK;
        });
        QVERIFY(back != record.msg_array.end());

        ReplayTester tester(hall());
        tester.putLocal("evening.rec", file);
        tester.manager().restoreGame(true, "evening.rec");
        // The index is past this entry only when its message has been played. The pause then keeps
        // the end of the room from changing the screen.
        QVERIFY(passUntil([&] { return tester.replay().msgIdx() > back->first; }));
        tester.replay().pausePlay();
        pass(timeToRest);
        QCOMPARE(facts(tester), shown);
    }

    void aFastPlayEndsOnlyWhenTheTableHasCaughtUp()
    {
        hall().rooms().seed(3);
        hall().rooms().setPace({});
        ReplayTester me(hall());
        hall::Room *room = sitDownRecording(me, 3);
        QVERIFY(room);
        pass(5s);
        // The hand has to be under way before the room ends, so that the record closes with moves
        // that take time on the screen.
        room->operate(me.id, GAME_START);
        QVERIFY(passUntil([&] { return room->state().actor() == me.id; }));
        pass(5s);
        room->operate(me.id, GAME_SEE); // turning the cards holds the gate, and the end waits behind it
        room->end();
        pass(timeToRest);
        const QString finalScores = facts(me);
        QVERIFY(me.click("LBTipsLayer/ok_btn") && me.click("VipOverLayer/back_btn"));

        QVERIFY(!me.sees("ModeChoiceLayer"));
        me.shot("entry");
        QVERIFY(me.click("table_tools_btn") && me.click("replay_mode_btn"));
        me.shot("mode_choice");
        // Set before a file is chosen, so the play is fast from its first message.
        me.replay().speedUp();
        QVERIFY(me.click("local_btn"));
        me.shot("local_files");
        QVERIFY(me.click("row0/play_btn") && me.awaitBox());
        // The closing scores lie behind the gate when the last message is handed over. A play that
        // ended at that moment would show its box without them.
        QVERIFY(me.sees("VipOverLayer"));
        QCOMPARE(facts(me), finalScores);
    }

    void aRecordHoldsNoSecretAndOutlastsTheLobby()
    {
        ReplayTester me(hall());
        me.app().setAppVersion("1.0.7"); // as after a hot update
        hall::Room *room = sitDownRecording(me, 0);
        QVERIFY(room);
        const LogLines log;
        // Answers that carry account data are left out of the record. The unknown command below
        // does go into the file, but the log names only its number and not its body.
        for (const CommandId command : {SocketConfig::ACK_LOGIN, MsgDef::MSG_POST_USER_INFO_ACK})
            me.app().getNetManager().onMessage({command, 0, 0, "secret"});
        me.app().getNetManager().onMessage({0x77, 0, 0, "private"});
        // Leaving the room doesn't end the recording; he comes back and the same record goes on
        // until the room closes.
        QVERIFY(leaveRoom(me) && me.manager().isRecordPartRunning());
        QVERIFY(joinRoom(me, room->number()));
        room->end();
        settle();

        const QByteArray file = readWholeFile(me.path("local/526080/" + nameOf(*room, me)));
        const TableRecord record = RecordFile::read(file).value();
        // Left out messages take no number, so the entries still run from 1 without a hole.
        QVERIFY(!record.hasGap());
        QCOMPARE(record.client_vs.value_or(""), "1.0.7");
        QCOMPARE(record.msg_array.begin()->second.cmd, TableCommands::MSG_PLAYER_ENTER_ROOM);
        QCOMPARE(record.msg_array.rbegin()->second.cmd, SocketConfig::MSG_GAME_VIP_ROOM_CLOSE);
        // Bodies are written as hexadecimal digits in capitals, so a search for the plain word
        // would find nothing.
        const QByteArray privateDigits = QByteArray("private").toHex().toUpper();
        QVERIFY(file.contains(privateDigits) && !file.contains(QByteArray("secret").toHex().toUpper()));
        QVERIFY(log.text().contains("addRecordMsg : cmd:0x77") && !log.text().contains(privateDigits));
    }

    void anUnfinishedRecordIsSaved_data()
    {
        QTest::addColumn<bool>("logout");
        QTest::newRow("at the logout") << true;
        QTest::newRow("at the program's end") << false;
    }
    void anUnfinishedRecordIsSaved()
    {
        QFETCH(bool, logout);
        ReplayTester me(hall());
        me.app().getGameUser().update([](Account &account) {
            // The game stands twice and the later entry gives the version, 2.2. The third entry
            // belongs to another game and must not be taken.
            account.gameList = {{526080, "", "2.1"}, {526080, "", "2.2"}, {526081, "", "2.3"}};
        });
        const hall::Room *room = sitDownRecording(me, 0);
        QVERIFY(room);
        const QString name = nameOf(*room, me);
        if (logout)
            me.app().logoutAccount();
        else
            me.restart();
        // After the logout there is still a screen to tell him; after the restart the file is
        // there, but no box.
        QCOMPARE(me.box(), logout ? "Recording saved\n" + name : "");
        const auto record = RecordFile::read(readWholeFile(me.path("local/526080/" + name)));
        QVERIFY(record && !record->msg_array.empty());
        QCOMPARE(record->client_vs.value_or(""), "2.2"); // the game's, not the client's
    }

    void aRecordThatIsLostSaysSo()
    {
        ReplayTester me(hall());
        hall::Room *room = sitDownRecording(me, 0);
        // A folder with the file's name stands in the way, so the writing must fail.
        QVERIFY(room && QDir().mkpath(me.path("local/526080/" + nameOf(*room, me))));
        room->end();
        QCOMPARE(me.box(), "The recording could not be saved\n" + nameOf(*room, me));
    }

    void onlyWhatTheTableShowsIsHeard()
    {
        ReplayTester me(hall());
        game_pb::UpdatePlayerPropertyMsg riches;
        riches.set_gold(1);
        const auto bare = [](CommandId command) { return TableRecord::Message{command}; };
        // Only the room's answer and the error with E_SHOWMSG may reach the listeners. Lines
        // before and after the table, login and configuration answers, the player's riches and the
        // error that asks for a reconnect are all held back.
        me.putLocal("a.rec", fileOf({marqueeLine("before the table", 0),
                                     me.snapshot(),
                                     messageOf(TableCommands::MSG_GAME_UPDATE_PLAYER_PROPERTY, riches),
                                     bare(SocketConfig::ACK_LOGIN),
                                     bare(SocketConfig::MSG_GAME_OTHERLOGIN_ACK),
                                     bare(SocketConfig::NOTIF_LOG_UPLOAD),
                                     bare(SocketConfig::MSG_GET_IP_LIST_CONFIG_RSP),
                                     bare(SocketConfig::MSG_GET_GAME_CONFIG_RSP),
                                     messageOf(SocketConfig::MSG_SERVER_ERROR, serverError(ErrorTypeDef::E_RECONNECT)),
                                     messageOf(SocketConfig::MSG_SERVER_ERROR, serverError(ErrorTypeDef::E_SHOWMSG)),
                                     {0x1000002, 0, 5},
                                     marqueeLine("after the table", 9)}));
        me.manager().restoreGame(true, "a.rec");
        pass(1s);
        QCOMPARE(me.heard, QList({TableCommands::MSG_PLAYER_ENTER_ROOM, SocketConfig::MSG_SERVER_ERROR}));
        QCOMPARE(me.box(), "Not now");

        me.sent.clear();
        // Buttons of the replayed table work on the screen but must not send anything to the real
        // server.
        QVERIFY(me.click("LBTipsLayer/ok_btn") && me.click("btn_sit_down1") && me.click("record_btn"));
        me.part<TablePart>()->distance()->OnGpsButtonClick();
        // The same change of gold arrives over the real connection too; during a replay it must
        // not touch the account either.
        me.receive(TableCommands::MSG_GAME_UPDATE_PLAYER_PROPERTY, riches);
        QCOMPARE(me.sent, QList<CommandId>());
        QVERIFY(me.app().getGameUser().gold() > 1);

        pass(5s);
        // The record has left the table, but its last message is still to come. The replay
        // therefore stays active in the lobby, with its exit in reach and the choice of mode
        // closed.
        QVERIFY(me.isInLobby() && me.replay().isActivate() && me.sees("exit_btn"));
        QVERIFY(me.click("table_tools_btn") && me.reads("A replay is running") && !me.sees("ModeChoiceLayer"));
        QVERIFY(me.awaitBox());
        QVERIFY(!me.heard.contains(marquee));
    }

    void speedAndPauseMoveTheReplaysOwnClock()
    {
        ReplayTester me(hall());
        // Second 7 has two lines, which must come together; the last line, at 99, is never
        // reached.
        me.putLocal("a.rec", me.recordWithLinesAt({7, 7, 18, 19, 26, 99}));
        const auto linesAfter = [&](Milliseconds span) {
            pass(span);
            return me.heard.count(marquee);
        };
        me.manager().restoreGame(true, "a.rec");
        QCOMPARE(linesAfter(3s), 0);
        QVERIFY(me.reads("a.rec [v: nil]") && me.reads("One file once") && !me.manager().chooseRecordPart());
        QVERIFY(me.click("pause_btn") && me.reads("[Paused]"));
        // A minute in the pause doesn't count. With the 3 s before it, 3.9 s more make 6.9 s of
        // play, and another 0.2 s make 7.1, just past second 7.
        QCOMPARE(linesAfter(60s), 0);
        QVERIFY(me.click("pause_btn"));
        QCOMPARE(linesAfter(3900ms), 0);
        QCOMPARE(linesAfter(200ms), 2);

        QVERIFY(me.click("speed_btn") && me.reads("Skipped 9 seconds") && me.reads("[Fast]"));
        // Second 18 is 10.9 s away, yet most of the gap is skipped and the line comes between 150
        // and 250 ms later.
        QCOMPARE(linesAfter(150ms), 2);
        QCOMPARE(linesAfter(100ms), 3);
        QCOMPARE(linesAfter(200ms), 4);
        QVERIFY(me.reads("Skipped 9 seconds") && me.reads("Skipped 6 seconds"));
        QVERIFY(me.click("speed_btn"));
        // Back at normal speed the line of second 26 comes in its time, and no further skip is
        // announced.
        QCOMPARE(linesAfter(10s), 5);
        QVERIFY(!me.reads("Skipped"));

        // Cancelling the question leaves the play as it was. After a real exit even 100 s must not
        // bring the line of second 99.
        QVERIFY(me.click("exit_btn") && me.click("cancel_btn") && me.replay().isPlaying());
        QVERIFY(me.click("exit_btn") && me.click("ok_btn") && me.isInLobby());
        QCOMPARE(linesAfter(100s), 5);
    }

    void theBarStaysInReachOverRecordedBoxes()
    {
        ReplayTester me(hall());
        const auto box = [](qint64 time) {
            return messageOf(SocketConfig::MSG_SERVER_ERROR, serverError(ErrorTypeDef::E_SHOWMSG), time);
        };
        me.putLocal("a.rec", fileOf({me.snapshot(), box(1), box(5), marqueeLine("the end", 99)}));
        me.manager().restoreGame(true, "a.rec");
        pass(2s);
        QCOMPARE(me.box(), "Not now");
        // The recorded box lies over the table, but the bar above it still takes presses.
        QVERIFY(me.click("pause_btn") && !me.replay().isPlaying());
        QVERIFY(me.click("pause_btn") && me.click("exit_btn"));
        const QString question = me.box();
        // The play goes on while the question is open, so at 6 s the recorded box of second 5 has
        // come up over it.
        pass(4s);
        QCOMPARE(me.box(), "Not now");
        me.shot("bar_over_box");

        QVERIFY(me.click("exit_btn"));
        // A second press brings the question to the front again and doesn't open another one.
        QCOMPARE(me.texts().count(question), 1);
        QVERIFY(me.click("ok_btn") && me.isInLobby());
    }

    void manyMessagesOfOneSecondNeedNoStack()
    {
        ReplayTester me(hall());
        // All have the same time, so they are due at once. If each one were played from within the
        // one before, the calls would pile up 60,000 deep.
        me.putLocal("a.rec", fileOf(QList<TableRecord::Message>(60'000, {0x77})));
        me.manager().restoreGame(true, "a.rec");
        pass(50ms);
        QCOMPARE(me.box(), "Replay finished");
        QVERIFY(me.isInLobby());
    }

    void aLoopPlaysAHundredTimes()
    {
        ReplayTester me(hall());
        me.putLocal("a.rec", me.recordWithLinesAt({1}));
        QVERIFY(me.click("local_btn") && me.click("row0/loop_btn"));
        QVERIFY(passUntil([&] { return me.reads("One file again and again [100 left]"); }));
        // Between two rounds the client goes back to the lobby, where the choice of mode must not
        // come up.
        QVERIFY(passUntil([&] { return me.isInLobby(); }) && !me.sees("ModeChoiceLayer"));
        QVERIFY(passUntil([&] { return me.reads("[99 left]"); }));
        me.replay().speedUp();
        // A hundred rounds need more than the usual limit, even at the higher speed.
        QVERIFY(me.awaitBox(300s));
        QCOMPARE(me.box(), "Passed\nPlayed 100 times\na.rec");
        // One line for each round, so no round was left out or played twice.
        QCOMPARE(me.heard.count(marquee), 100);
    }

    void aListGoesRoundInItsOrder()
    {
        ReplayTester me(hall());
        for (const char *name : {"a.rec", "b.rec"})
            me.putLocal(name, me.recordWithLinesAt({1}));
        QVERIFY(me.click("local_btn"));
        // The list shows b.rec on top, but a loop over it begins with a.rec.
        QCOMPARE(me.textOf("row0/name"), "b.rec");
        QVERIFY(me.click("play_all_btn") && me.awaitBox());
        QCOMPARE(me.box(), "Passed\nPlayed the list 1 times");

        QVERIFY(me.click("ok_btn") && me.click("loop_all_btn"));
        // Each file counts by itself: two files a hundred times each make 200, and every play
        // takes one off.
        for (const auto &[name, left] : {std::pair("a", 200), {"b", 199}, {"a", 198}}) {
            const QString mode = QString("All files again and again [%1 left]").arg(left);
            QVERIFY(passUntil([&] { return me.textOf("RestoreOperationView/mode") == mode; }));
            QCOMPARE(me.textOf("RestoreOperationView/file"), name + QString(".rec [v: nil]"));
        }
    }

    void filesThatFailAreNeverPassed()
    {
        ReplayTester me(hall());
        me.putLocal("broken.rec", "local M = {");
        me.putLocal("gap.rec", fileOf({me.snapshot()}, 2));
        me.putLocal("good.rec", me.recordWithLinesAt({1}));
        // Three of the four can't be played: one is cut off, one starts at message 2 and one
        // doesn't exist. The good one between them still has its turn.
        me.manager().restoreGame(true, {}, false, QStringList{"broken.rec", "gap.rec", "good.rec", "gone.rec"});
        QVERIFY(me.awaitBox());
        QCOMPARE(me.box(), "Failed: 3\nFiles in all: 4");
        QCOMPARE(me.heard.count(marquee), 1);
        QVERIFY(me.click("ok_btn"));

        for (const auto &[name, words] :
             {std::pair("broken.rec", "can't be read. Choose another one.\nlocal/526080/broken.rec"),
              {"gone.rec", "is not there. Choose another one.\nlocal/526080/gone.rec"},
              {"gap.rec", "gap.rec\nThe first message is missing"}}) {
            // A single file that can't be played says so at once, with its reason, and no play is
            // left running.
            me.manager().restoreGame(true, name, true);
            QVERIFY2(me.reads(words) && !me.manager().isRestorePartRunning(), name);
        }
    }

    void aNewLoginNeverAsksForTheTableOfAFinishedPlay()
    {
        ReplayTester me(hall());
        me.putLocal("a.rec", me.recordWithLinesAt({1}));
        me.manager().restoreGame(true, "a.rec");
        // The table of the finished play is still on the screen, but the server knows nothing of
        // it.
        QVERIFY(me.awaitBox() && !me.isInLobby());

        hall().levers().closeConnections();
        QVERIFY(passUntil([&] { return me.heard.contains(SocketConfig::ACK_LOGIN); }));
        // On its return from a lost connection the client would ask for the state of its table.
        // Here there is only a recorded one, so it must go to the lobby instead.
        QVERIFY(!me.sent.contains(SocketConfig::MSG_REQUEST_START_GAME));
        QVERIFY(me.isInLobby());
    }

    void whatEndsAPlayEndsItsRun_data()
    {
        QTest::addColumn<QString>("cause");
        QTest::addColumn<QString>("box");
        QTest::newRow("reconnect") << "reconnect"
                                   << "The connection was lost and the replay has ended. Start it again.";
        QTest::newRow("error") << "error"
                               << "ERROR\nSomething failed. Please look at the log.\n(a.rec)";
        QTest::newRow("back key") << "back"
                                  << "";
    }

    void whatEndsAPlayEndsItsRun()
    {
        QFETCH(QString, cause);
        ReplayTester me(hall());
        me.putLocal("a.rec", me.recordWithLinesAt({20}));
        me.manager().restoreGame(true, "a.rec", true);
        // One second into the play, long before its only line at second 20.
        pass(1s);
        if (cause == "reconnect")
            hall().levers().closeConnections();
        else if (cause == "error")
            me.app().onScriptError("broken");
        else
            me.pressBack();
        QVERIFY(passUntil([&] { return !me.manager().isRestorePartRunning(); }, 10s));
        // Goes past second 20, so a play that had only lost its bar would give itself away by the
        // line.
        pass(30s);
        QTEST(me.box(), "box");
        QVERIFY(!me.heard.contains(marquee) && !me.sees("RestoreOperationView"));
        // After an error the table stays on the screen; the other two causes lead to the lobby.
        QCOMPARE(me.isInLobby(), cause != "error");
        // In all three cases the player is connected to the hall at the end, also after his
        // connection was closed.
        QVERIFY(hall().switchboard().connectionOf(me.id));
    }
};

QTEST_MAIN(ReplayTest)
#include "ReplayTest.moc"
