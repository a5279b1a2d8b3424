/*
 * Drives simulated players through the way into a game room and checks what they see, where they
 * end up and which requests the hall gets. An entry runs in steps: a probe with
 * MSG_REQUEST_START_GAME, then an ask and an enter for the numbered room, and each step waits for
 * its own answer. The tests disturb that path through levers(), which delay, drop, damage or
 * replace answers, or through notices pushed at an awkward moment, and then let time go by with
 * pass() or passUntil(). Order matters: a lever has to be set before the click whose request it is
 * meant to hit, and forgetRequests() has to come before the traffic to be counted. A false result
 * from joinRoom() can mean a refusal or just an entry still under way.
 */
#include "RoomsFixture.h"
#include "device/NativeBridge.h"
#include "kyd_game_message.pb.h"
#include "kyd_roomProxy.pb.h"
#include "model/games/SubGameConfig.h"
#include "screens/rooms/EnterSubGamePart.h"
#include "shell/EventLobby.h"
#include "shell/SceneData.h"

#include <QQuickItem>
#include <QTemporaryFile>

using namespace SocketConfig;
using kyd_game_message_pb::ReqStartGame;
using kyd_game_message_pb::StartGameMsgAck;

namespace {

// Replaces the whole content, so a shorter position leaves no tail of a longer one behind. The
// flush is needed because the player reads the file by its name while the test keeps it open, and
// buffered bytes would not be seen there.
void moveTo(QFile &positionFile, const QByteArray &position)
{
    positionFile.resize(0);
    positionFile.seek(0);
    positionFile.write(position);
    positionFile.flush();
}

} // namespace

// Qt Test runs each private slot as a test, apart from those ending in _data, which fill the rows
// for the slot of the same name. steps() stands above the slots section so that it is not run as a
// test.
class EntryTest : public RoomsFixture {
    Q_OBJECT

    /// The requests of the way in that the hall has got, each as "tableid roomid ready".
    QStringList steps()
    {
        QStringList all;
        for (const Frame &frame : levers().requests()) {
            // Logins, link checks and room creations are passed over, so an empty result says only
            // that no entry was tried.
            if (frame.command != MSG_REQUEST_START_GAME && frame.command != MSG_ENTER_VIP_ROOM)
                continue;
            // Both commands carry the same message type, and the command itself is not kept. The
            // table id tells the steps apart: it is empty in the probe, then ask_enter_room, then
            // enter_room.
            const auto request = parseBody<ReqStartGame>(frame).value();
            all << QString("%1 %2 %3")
                       .arg(request.tableid().c_str())
                       .arg(request.roomid())
                       .arg(request.supportreadybeforeplaying());
        }
        return all;
    }

private slots:
    void eachAnswerLeadsOneStepOn_data()
    {
        // The command whose answer is doubled; 0 marks the row where nothing is disturbed.
        QTest::addColumn<CommandId>("answeredTwice");
        QTest::newRow("none") << CommandId(0);
        QTest::newRow("probe") << MSG_REQUEST_START_GAME;
        QTest::newRow("ask") << MSG_ENTER_VIP_ROOM;
    }
    void eachAnswerLeadsOneStepOn()
    {
        QFETCH(CommandId, answeredTwice);
        Player player(hall());
        const qint64 number = strangersRoom().number();
        levers().answerTwice(answeredTwice, 1);
        QVERIFY(joinRoom(player, number));
        // A doubled answer must not start a step twice, so the list stays at three entries in
        // every row. The first entry begins with a space because the probe names no table, and its
        // room field holds 2002 and not the number dialled.
        QCOMPARE(steps(), QStringList({" 2002 2", QString("ask_enter_room %1 0").arg(number),
                                       QString("enter_room %1 2").arg(number)}));
    }

    void aRefusalSaysWhyAndTheNextTryWorks_data()
    {
        // The first column picks the disturbance, the second is a part of the text that the box
        // must then contain. Rows that expect "Time out" are those where no usable answer arrives.
        QTest::addColumn<QString>("trouble");
        QTest::addColumn<QString>("words");
        QTest::newRow("full") << "full"
                              << "This room is full";
        QTest::newRow("over") << "over"
                              << "The game in this room is over";
        QTest::newRow("location") << "location off"
                                  << "Turn on location";
        QTest::newRow("busy") << "busy"
                              << "Server Busy";
        QTest::newRow("probe") << "silent probe"
                               << "Time out";
        QTest::newRow("ask") << "damaged answer"
                             << "Time out";
        QTest::newRow("empty") << "no snapshot"
                               << "That did not work";
    }
    void aRefusalSaysWhyAndTheNextTryWorks()
    {
        QFETCH(QString, trouble);
        QFETCH(QString, words);
        Player player(hall());
        // A capacity of 1 is used up by the stranger's room itself, so the "full" row needs no
        // lever and matches no branch below.
        hall::Room &room = strangersRoom({.capacity = trouble == "full" ? 1 : 20});
        // Starts from a permission for this very room and changes one flag, so the location
        // setting is the only reason left to turn him away.
        StartGameMsgAck locationOff = mayEnter(room.number());
        locationOff.set_isopengps(false);

        // One branch per row. The silent probe stops the first step, while the busy, location,
        // damaged and snapshot cases strike at the ask. The count of 1 keeps each trouble to a
        // single request, which lets the second entry below succeed.
        if (trouble == "over")
            room.endTime();
        else if (trouble == "location off")
            levers().answerWith(MSG_ENTER_VIP_ROOM, MSG_REQUEST_START_GAME_ACK, locationOff, 1);
        else if (trouble == "busy")
            levers().sayBusy(MSG_ENTER_VIP_ROOM, 1);
        else if (trouble == "silent probe")
            levers().ignore(MSG_REQUEST_START_GAME, 1);
        else if (trouble == "damaged answer")
            levers().damageAnswer(MSG_ENTER_VIP_ROOM, 1);
        else if (trouble == "no snapshot")
            levers().refuse(MSG_ENTER_VIP_ROOM, MsgResult::CMD_EXE_OK, 1);

        QVERIFY(!joinRoom(player, room.number()));
        // A refusal ends the waiting at once, but silence and a damaged answer leave him waiting
        // until the time limit of the step.
        QCOMPARE(player.isWaiting(), words == "Time out");
        // Six seconds is the limit for one step, so by now the time-out rows have their box too.
        pass(6s);
        QVERIFY2(player.box().contains(words), qPrintable(player.box()));
        player.shot(QString("refusal-") + QTest::currentDataTag());
        QVERIFY(player.click("ok_btn"));
        QVERIFY(!player.sees("LBTipsLayer") && !player.isWaiting());

        // Another room is needed here, because the first one stays full or over in some rows.
        const qint64 other = strangersRoom().number();
        QVERIFY(joinRoom(player, other));
        QCOMPARE(roomOf(player), other);
    }

    void aRefusalInWordsIsSaidOnce()
    {
        const QString words = "No rooms before six";
        Player player(hall());
        levers().answerWithError(MSG_REQUEST_START_GAME, words);
        QVERIFY(!joinRoom(player, strangersRoom().number()));
        QCOMPARE(player.box(), words);
        QVERIFY(player.click("ok_btn"));
        // The half minute would reveal a second box, and the count after it a repeated probe. An
        // error in words is a final answer, so neither may appear.
        QVERIFY(!passUntil([&] { return !player.box().isEmpty(); }, 30s));
        QCOMPARE(levers().count(MSG_REQUEST_START_GAME), 1);
        QVERIFY(!player.isWaiting());
    }

    void aServerThatHasForgottenHimIsAskedAnewHoweverOftenHePresses()
    {
        Player player(hall());
        const hall::UserId id = player.id();
        // The second round shows that a recovery leaves the client able to recover once more.
        for (int restart = 0; restart < 2; ++restart) {
            levers().forgetLogins();
            QVERIFY(openCreateRoom(player));
            // Clicks away a box if there is one, otherwise presses start. At 4s a round the
            // presses come faster than the 6s limit of a step, so some fall while a probe is still
            // unanswered; they must not keep putting off the new login.
            const auto pressAgain = [&] {
                (void)(player.click("LBTipsLayer/ok_btn") || player.click("start_now"));
                pass(4s);
                return hall().switchboard().isOnline(id);
            };
            QVERIFY(passUntil(pressAgain, 100s));
            pass(1s);
            player.pressBack();
        }
        QVERIFY(createRoom(player, hall()) != 0);
    }

    void theRoomsAloneMayHaveForgottenHim()
    {
        Player player(hall());
        const qint64 number = strangersRoom().number();
        // Both entry commands stay dead until the hall reports a login, so getting in at the end
        // proves that the client logged in anew, although the rest of the hall kept answering.
        for (const CommandId request : {MSG_REQUEST_START_GAME, MSG_ENTER_VIP_ROOM})
            levers().ignore(request);
        // The app is the context object, so the connection ends when the app is destroyed.
        connect(&hall().switchboard(), &hall::Switchboard::playerOnline, &player.app(), [this] {
            for (const CommandId request : {MSG_REQUEST_START_GAME, MSG_ENTER_VIP_ROOM})
                levers().release(request);
        });
        // Each try first clears what the last one left, a box or an open page. After a failure it
        // waits 15s, well past the limit of a step, so that the time-out is over before the next
        // try.
        const auto getsIn = [&] {
            (void)player.click("LBTipsLayer/ok_btn");
            player.pressBack();
            const bool isIn = joinRoom(player, number);
            pass(isIn ? 0s : 15s);
            return isIn;
        };
        QVERIFY(passUntil(getsIn, 2min));
    }

    void whoLeavesOnTheWayBackEntersTheNextRoomAtOnce()
    {
        Player player(hall());
        QVERIFY(createRoom(player, hall()) != 0);
        levers().ignore(MSG_REQUEST_START_GAME, 1);
        // Creating the room has already sent a probe. Without this reset the wait below would be
        // satisfied by that old one and not by the probe that follows the reconnection.
        levers().forgetRequests();
        levers().closeConnections();
        QVERIFY(passUntil([&] { return levers().count(MSG_REQUEST_START_GAME) > 0; }));
        // His probe for the old table is still unanswered when he leaves, and it must not hold up
        // the creation of the next room.
        QVERIFY(leaveRoom(player) && createRoom(player, hall()) != 0);
    }

    void whoClosesTheKeypadEarlyIsLoggedInAgainToo()
    {
        Player player(hall());
        const hall::UserId id = player.id();
        levers().forgetLogins();
        // He goes back right after dialling and tries again after 5s, less than the 6s limit, so
        // the page is closed before its probe can time out. The unanswered probe must still count
        // as a sign that the login is gone.
        const auto isBackAfterATry = [&] {
            (void)joinRoom(player, 123456);
            player.pressBack();
            pass(5s);
            return hall().switchboard().isOnline(id);
        };
        QVERIFY(passUntil(isBackAfterATry, 100s));
    }

    void aCreationWithoutItsRequestAsksForNothing()
    {
        Player player(hall());
        levers().forgetRequests();
        // The second member is the callable that would send the creation request. It is empty
        // here, so the event must not even start a probe.
        player.app().events().sendEvent(EventLobby::EVENT_LOBBY_CREATE_ROOM, {SubGameConfig::GAME_ID, {}});
        settle();
        QCOMPARE(steps(), QStringList());
    }

    void startPressedAgainWaitsForTheSameAnswer()
    {
        Player player(hall());
        levers().ignore(MSG_REQUEST_START_GAME);
        QVERIFY(openCreateRoom(player) && player.click("start_now"));
        pass(4s);
        // The repeat comes at 4s and the check at 6s, the limit counted from the first press. Had
        // the repeat begun a wait of its own, the box would come only at 10s.
        player.app().events().sendEvent(EventLobby::EVENT_LOBBY_CREATE_ROOM, {SubGameConfig::GAME_ID, [] {}});
        pass(2s);
        QCOMPARE(player.box(), player.text("time_out"));
    }

    void whereOnlyTheRoomsAreAwayHeSeldomComesAnew()
    {
        Player player(hall());
        levers().ignore(MSG_REQUEST_START_GAME);
        // The notice after a login says that he has a seat and so gives the client a reason to
        // probe again. With all probes ignored this could turn into a circle of probe, time-out
        // and new login.
        const auto tellOfSeat = [this](hall::UserId id) { // after each login
            kyd_roomProxy_pb::CheckPlayerRoomRsp seated;
            seated.set_gameid(SubGameConfig::GAME_ID);
            hall().notices().push(id, MSG_EXIST_ROOM_PUSH_ACK, seated);
        };
        connect(&hall().switchboard(), &hall::Switchboard::playerOnline, &player.app(), tellOfSeat);
        QVERIFY(!joinRoom(player, strangersRoom().number()));
        levers().forgetRequests();
        pass(2min);
        // Only what follows forgetRequests() is counted: two minutes of silence from the rooms may
        // cost one link check, not one per time-out.
        QCOMPARE(levers().count(MSG_LINK_VALIDATION), 1);
    }

    void aBusyServerHasNotForgottenHim()
    {
        Player player(hall());
        levers().ignore(MSG_REQUEST_START_GAME);
        QVERIFY(!joinRoom(player, strangersRoom().number()));
        // The first probe runs into its time-out, so the client has met silence before the busy
        // answers begin.
        pass(10s);
        levers().sayBusy(MSG_REQUEST_START_GAME);
        levers().forgetRequests();
        pass(2min);
        // Makes the zero below mean something: probes did go out in these two minutes and were
        // answered as busy. Busy is an answer, so it must not lead to a link check as silence
        // does.
        QVERIFY(levers().count(MSG_REQUEST_START_GAME) > 0);
        QCOMPARE(levers().count(MSG_LINK_VALIDATION), 0);
    }

    void aClubsRoomOnABusyServerIsReportedOnce()
    {
        Player player(hall());
        // Probes would be answered as busy too, so a wrongly sent one would bring a second box for
        // the same failure.
        levers().sayBusy(REQ_MSG_NEW_CREATE_ROOM);
        levers().sayBusy(MSG_REQUEST_START_GAME);
        player.app().getCurrentPart()->openPart("CreateRoomPart", CreateRoomData{.clubId = 7});
        QVERIFY(player.click("start_now"));
        QCOMPARE(player.box(), player.text("server_is_busy"));
        pass(6s);
        QCOMPARE(levers().count(MSG_REQUEST_START_GAME), 0);
    }

    void everyStepHasSixSecondsOfItsOwn()
    {
        Player player(hall());
        levers().delay(MSG_REQUEST_START_GAME, 5s);
        levers().delay(MSG_ENTER_VIP_ROOM, 5s);
        QVERIFY(!joinRoom(player, strangersRoom().number()));
        // Probe, ask and enter are each held for 5s, which is 15s together. Every step stays below
        // 6s, so no box may show at 14s, and one second later he sits at the table. One limit for
        // the whole entry would have ended it at 6s.
        pass(14s);
        QCOMPARE(player.box(), "");
        pass(1s);
        QVERIFY(isAtTable(player));
    }

    void anEntryThatHasEndedLeavesNothingForLaterProbes()
    {
        Player player(hall());
        const qint64 old = strangersRoom().number();
        levers().ignore(MSG_REQUEST_START_GAME, 1);
        QVERIFY(!joinRoom(player, old));
        pass(6s);
        QVERIFY(player.click("ok_btn") && player.click("btn_watch"));
        // A yes for the old room, sent after its entry has timed out and been dismissed. If it
        // were kept, the probe of the creation below could carry on to the old room.
        hall().notices().push(player.id(), MSG_REQUEST_START_GAME_ACK, mayEnter(old));
        pass(1s);

        const qint64 created = createRoom(player, hall());
        QVERIFY(created != 0 && created != old);
        // Counted over the whole test: the timed-out entry never got past its probe, and the
        // creation does not use this command.
        QCOMPARE(levers().count(MSG_ENTER_VIP_ROOM), 0);
    }

    void aLateYesForAnotherRoomIsNotTaken()
    {
        Player player(hall());
        const qint64 number = strangersRoom().number();
        levers().delay(MSG_ENTER_VIP_ROOM, 1s, 1);
        QVERIFY(!joinRoom(player, number));
        // Arrives within the second in which the ask for his own room is open. The answer has the
        // right type but names another room, so he must stay outside until the proper one comes.
        hall().notices().push(player.id(), MSG_REQUEST_START_GAME_ACK, mayEnter(strangersRoom().number()));
        settle();
        QCOMPARE(roomOf(player), 0);
        pass(1s);
        QCOMPARE(roomOf(player), number);
    }

    void theTableThatHeHasLeftDoesNotTakeHimBack()
    {
        Player player(hall());
        const qint64 left = createRoom(player, hall());
        // Brings the table close to the point where it probes by itself out of quiet; the wait
        // below allows 10s more for that.
        pass(55s);
        // Set after the creation so as not to slow it down. The quiet table's probe is then still
        // open when he leaves, and its answer falls into the creation of the next room.
        levers().delay(MSG_REQUEST_START_GAME, 3s);
        const int before = levers().count(MSG_REQUEST_START_GAME);
        QVERIFY(passUntil([&] { return levers().count(MSG_REQUEST_START_GAME) > before; }, 10s)); // it was so quiet
        QVERIFY(leaveRoom(player) && openCreateRoom(player) && player.click("start_now"));
        pass(6s);
        QVERIFY(player.tableNumber() != 0 && player.tableNumber() != left);
    }

    void aLateRefusalIsNotTakenForTheNextRoom()
    {
        Player player(hall());
        levers().delay(MSG_ENTER_VIP_ROOM, 8s, 1);
        // A room of capacity 1 refuses him, but the refusal comes 8s after the ask, when the
        // time-out at 6s has already ended this entry.
        QVERIFY(!joinRoom(player, strangersRoom({.capacity = 1}).number()));
        // The next probe is answered 3s after it is sent, at about 9s, so the refusal due at 8s
        // lands while the second entry is waiting.
        levers().delay(MSG_REQUEST_START_GAME, 3s);
        pass(6s);
        QVERIFY(player.click("ok_btn"));

        const qint64 number = strangersRoom().number();
        QVERIFY(!joinRoom(player, number));
        pass(3s);
        QCOMPARE(player.box(), "");
        QCOMPARE(roomOf(player), number);
    }

    void aSecondEntryDoesNotDisturbTheFirst()
    {
        Player player(hall());
        const qint64 first = strangersRoom().number();
        levers().delay(MSG_REQUEST_START_GAME, 1s, 1);
        QVERIFY(!joinRoom(player, first));
        // Sent while the first entry waits for its probe. The second room is dropped, not queued:
        // one second later he is in the first.
        player.app().events().sendEvent(EventLobby::EVNET_LOBBY_QUICK_JOIN_ROOM,
                                        {int(strangersRoom().number()), SubGameConfig::GAME_ID});
        pass(1s);
        QCOMPARE(roomOf(player), first);
    }

    void aClubsQuickJoinGoesTheSameWayAndUsesUpTheInvitation()
    {
        Player player(hall());
        const int number = int(strangersRoom().number());
        // An invitation to the same room lies in the clipboard; the entry has to clear it, so that
        // it is not left there once he is inside.
        player.app().bridge().copyToClipboard(QString("Join room %1").arg(number));
        player.part<EnterSubGamePart>()->clubQuickJoinSubGame({number, SubGameConfig::GAME_ID, "club", 7, 1});
        settle();
        QCOMPARE(player.tableNumber(), number);
        QCOMPARE(steps().size(), 3);
        QCOMPARE(player.app().bridge().getCopyFromClipboard(), "");
    }

    void aLostConnectionEndsTheEntry()
    {
        Player player(hall());
        levers().ignore(MSG_REQUEST_START_GAME, 1);
        QVERIFY(openCreateRoom(player) && player.click("start_now"));
        levers().closeConnections();
        settle();
        // The button is free as soon as the connection is lost, without waiting for the limit of
        // the step.
        QVERIFY(!player.item("start_now")->property("waiting").toBool());
        // Longer than the 6s limit, so a timer left over from the ended entry would show its box
        // here.
        pass(10s);
        QCOMPARE(player.box(), "");
        QVERIFY(player.click("start_now") && isAtTable(player));
    }

    void aWayBackThatWasInterruptedIsTakenUpAfterTheLogin()
    {
        Player player(hall());
        const qint64 number = strangersRoom().number();
        // Seats him directly in the hall, so the client learns of the seat only from the server
        // after the restart.
        hall().rooms().enter(player.id(), number);
        levers().ignore(MSG_REQUEST_START_GAME, 1);
        player.restart();
        QVERIFY(passUntil([&] { return player.sees("btn_main"); }));
        // Cuts the connection while the probe for the way back is unanswered. The entry is resumed
        // after the next login with no click from him, since he still has the seat.
        levers().closeConnections();
        QVERIFY(passUntil([&] { return isAtTable(player); }, 5s));
        QCOMPARE(player.tableNumber(), number);
    }

    void aDialledRoomIsNotEnteredAfterALostConnection()
    {
        Player player(hall());
        levers().ignore(MSG_REQUEST_START_GAME, 1);
        QVERIFY(!joinRoom(player, strangersRoom().number()));
        levers().closeConnections();
        settle();
        QVERIFY(player.reads(player.text("net_error")));
        pass(10s);
        QVERIFY(!isAtTable(player));
        // Unlike the way back to a seat, a dialled number is given up with the connection: ten
        // seconds later there is still just the one probe.
        QCOMPARE(levers().count(MSG_REQUEST_START_GAME), 1);
    }

    void whoIsInTheLobbyWithASeatElsewhereIsOfferedTheWayBack_data()
    {
        // Each row leaves him in the lobby while the hall has him seated, by a different road. All
        // of them must end in the same offer.
        QTest::addColumn<QString>("trouble");
        QTest::newRow("busy at the table") << "busy";
        QTest::newRow("no answer after a restart") << "silent";
        QTest::newRow("nor to the search for his seat") << "long silent";
        QTest::newRow("and too busy to search for his seat") << "silent, then busy";
        QTest::newRow("a room that opened unseen") << "unseen";
        QTest::newRow("a room that opened as the connection was lost") << "cut";
    }
    void whoIsInTheLobbyWithASeatElsewhereIsOfferedTheWayBack()
    {
        QFETCH(QString, trouble);
        Player player(hall());
        if (trouble == "unseen" || trouble == "cut") {
            // The hall opens the room, but the client cannot read the answer and does not know of
            // it, so createRoom() gives 0.
            levers().damageAnswer(REQ_MSG_NEW_CREATE_ROOM, 1);
            QCOMPARE(createRoom(player, hall()), 0);
            // "unseen" lets the creation time out before the connection goes; "cut" loses the
            // connection while the creation is still waiting.
            pass(trouble == "unseen" ? 6s : 0s);
            levers().closeConnections();
        } else {
            QVERIFY(createRoom(player, hall()) != 0);
            if (trouble == "busy") {
                levers().sayBusy(MSG_REQUEST_START_GAME, 1);
                levers().closeConnections();
                QVERIFY(passUntil([&] { return player.click("LBTipsLayer/ok_btn"); }));
            } else {
                // One ignored probe spoils the return after the restart. The second, for "long
                // silent", spoils the search for his seat that follows.
                levers().ignore(MSG_REQUEST_START_GAME, trouble == "long silent" ? 2 : 1);
                player.restart();
                if (trouble == "silent, then busy") {
                    // The creation sent the first probe, so more than one means that the ignored
                    // probe after the restart has gone out. The busy answers then hit the later
                    // ones.
                    QVERIFY(passUntil([&] { return levers().count(MSG_REQUEST_START_GAME) > 1; }));
                    levers().sayBusy(MSG_REQUEST_START_GAME, 2);
                }
            }
        }
        // The generous limit covers the rows in which several probes must fail or be repeated
        // before the offer can be made.
        QVERIFY(passUntil([&] { return player.box().contains(player.text("club_in_other_table_tips")); }, 70s));
        player.shot(QString("way-back-") + QTest::currentDataTag());
        QCOMPARE(player.textOf("LBTipsLayer/ok_btn"), "Back");
        QVERIFY(player.click("LBTipsLayer/ok_btn") && isAtTable(player));
        QCOMPARE(player.tableNumber(), roomOf(player));
    }

    void theWayBackIsOfferedOnce()
    {
        Player player(hall());
        hall().rooms().enter(player.id(), strangersRoom().number());
        levers().ignore(REQ_LOGIN, 2);
        levers().closeConnections();
        QVERIFY(passUntil([&] { return levers().count(REQ_LOGIN) == 2; }));
        pass(1s);
        QVERIFY(openCreateRoom(player) && player.click("start_now"));
        // The pressed start runs into its own time-out first. The offer may come only after that,
        // and is known by its cancel button; once declined, it must not return in the 10s that
        // follow.
        QVERIFY(passUntil([&] { return player.box() == player.text("time_out"); }, 7s));
        QVERIFY(passUntil([&] { return player.click("LBTipsLayer/cancel_btn"); }, 6s));
        pass(10s);
        QCOMPARE(player.box(), "");
    }

    void whoQuitsBeforeTheLoginIsAnsweredLeavesTheTable()
    {
        Player player(hall());
        QVERIFY(createRoom(player, hall()) != 0);
        levers().delay(REQ_LOGIN, 3s, 1);
        levers().closeConnections();
        QVERIFY(passUntil([&] { return levers().count(REQ_LOGIN) > 1; }));
        QVERIFY(leaveRoom(player));
        // The client has left the table, but the hall cannot act on it before the login is
        // answered, so the seat is still his. After the 3s delay the quit must get through.
        QVERIFY(roomOf(player) != 0);
        pass(3s);
        QCOMPARE(roomOf(player), 0);
        // Time enough for a wrong offer to return to the table he has just quit.
        pass(6s);
        QCOMPARE(player.box(), "");
    }

    void aQuitThatWasLostIsSentAgain_data()
    {
        QTest::addColumn<bool>("isReturning");
        QTest::newRow("before the table's answer") << true;
        QTest::newRow("before the seat's answer") << false;
    }
    void aQuitThatWasLostIsSentAgain()
    {
        QFETCH(bool, isReturning);
        Player player(hall());
        QVERIFY(createRoom(player, hall()) != 0);
        if (isReturning) {
            // In this row he leaves while the table's probe after a reconnection is still open; in
            // the other row the seat's answer reaches him only after he has left.
            levers().delay(MSG_REQUEST_START_GAME, 3s, 1);
            levers().forgetRequests();
            levers().closeConnections();
            QVERIFY(passUntil([&] { return levers().count(MSG_REQUEST_START_GAME) > 0; }));
        }
        // The hall drops the quit, so his seat is kept although he is already away from the table.
        levers().ignore(MSG_GAME_OPERATION);
        QVERIFY(leaveRoom(player));
        if (!isReturning) {
            StartGameMsgAck satDown;
            satDown.set_result(MsgResult::SIT_DOWN_OK);
            hall().notices().push(player.id(), MSG_REQUEST_START_GAME_ACK, satDown);
        }
        pass(3s);
        QVERIFY(roomOf(player) != 0);

        // Has to come before the connection is closed, or the quit repeated after the new login
        // would be lost as well.
        levers().release(MSG_GAME_OPERATION);
        levers().closeConnections();
        QVERIFY(passUntil([&] { return roomOf(player) == 0; }, 5s));
        pass(6s);
        QCOMPARE(player.box(), "");
    }

    void aWishTakesOverAProbeWithoutOne_data()
    {
        QTest::addColumn<QString>("wish");
        QTest::newRow("start") << "start";
        QTest::newRow("number") << "number";
        QTest::newRow("a number after start") << "both";
    }
    void aWishTakesOverAProbeWithoutOne()
    {
        QFETCH(QString, wish);
        Player player(hall());
        const qint64 number = strangersRoom().number();
        levers().delay(MSG_REQUEST_START_GAME, 3s);
        // The notice of a seat makes the client probe with no wish behind it. In the "both" row
        // the probe of the start button takes that place.
        if (wish != "both") {
            kyd_roomProxy_pb::CheckPlayerRoomRsp seated;
            seated.set_result(0);
            seated.set_gameid(SubGameConfig::GAME_ID);
            hall().notices().push(player.id(), MSG_EXIST_ROOM_PUSH_ACK, seated);
            settle();
        }
        if (wish != "number") {
            QVERIFY(openCreateRoom(player) && player.click("start_now"));
            player.pressBack();
        }
        if (wish != "start")
            QVERIFY(!joinRoom(player, number));
        pass(3s);
        QVERIFY(isAtTable(player));
        // Start alone leads to a table other than the dialled one. Wherever a number was dialled
        // it decides, even when start was pressed before it.
        QCOMPARE(player.tableNumber() == number, wish != "start");
    }

    void anAnswerFromTheTableThatHeHasLeftSpoilsNoEntry()
    {
        Player player(hall());
        levers().delay(MSG_REQUEST_START_GAME, 1s, 1);
        QVERIFY(openCreateRoom(player) && player.click("start_now"));
        StartGameMsgAck satDown;
        satDown.set_result(MsgResult::SIT_DOWN_OK);
        // Has the same type as the awaited answer to the probe but only confirms a seat, so the
        // entry must go on waiting for its own.
        hall().notices().push(player.id(), MSG_REQUEST_START_GAME_ACK, satDown);
        pass(1s);
        QVERIFY(isAtTable(player));
    }

    void whoSitsInARoomIsTakenThereInsteadOfANewOne()
    {
        Player player(hall());
        const qint64 number = strangersRoom().number();
        hall().rooms().enter(player.id(), number);
        QCOMPARE(createRoom(player, hall()), number);
        // The probe comes before the creation and reveals the seat, so no request for a new room
        // is sent.
        QCOMPARE(levers().count(REQ_MSG_NEW_CREATE_ROOM), 0);
    }

    void aRestartLeadsBackToTheTable()
    {
        Player player(hall());
        const qint64 number = createRoom(player, hall());
        player.restart();
        QVERIFY(passUntil([&] { return isAtTable(player); }, 10s));
        QCOMPARE(player.tableNumber(), number);
    }

    void aRoomThatOpensAfterTheTimeOutIsOfferedNotForced()
    {
        Player player(hall());
        levers().delay(REQ_MSG_NEW_CREATE_ROOM, 8s);
        QCOMPARE(createRoom(player, hall()), 0);
        // The answer comes at 8s, past the 6s limit. He has been told of a failure by then, so the
        // new room is offered in a box and not opened over whatever he is doing.
        pass(8s);
        QCOMPARE(player.box(), player.text("club_in_other_table_tips"));
        QVERIFY(player.click("ok_btn") && isAtTable(player));
    }

    void tooCloseOpensTheLocationDialog_data()
    {
        QTest::addColumn<QString>("language");
        QTest::newRow("en") << "en";
        QTest::newRow("hindi") << "in-2";
    }
    void tooCloseOpensTheLocationDialog()
    {
        QFETCH(QString, language);
        QTemporaryFile position;
        // The file is still empty, so the guest has no position at first. The leading '@' below
        // makes his position come from the file, while the host's is fixed.
        QVERIFY(position.open());
        Player host(hall(), {.position = "22.6,88.4"});
        const qint64 number = createRoom(host, hall());
        Player guest(hall(), {.language = language, .position = '@' + position.fileName()});
        // The hall places the guest on the very spot of the host, so he is refused even though his
        // own device gives no position.
        hall().rooms().setPosition(guest.id(), {{22.6, 88.4}});

        QVERIFY(!joinRoom(guest, number));
        QVERIFY(guest.reads(guest.text("location_off_title")) && !guest.isWaiting());
        QVERIFY(!guest.textOf("gpsinfo").isEmpty() && !guest.textOf("gpsinfo").contains("999"));
        guest.pressBack();
        guest.shot("location-off-" + language);
        QVERIFY(guest.click("refresh_btn"));
        QVERIFY(passUntil([&] { return guest.reads(guest.text("location_refresh_failed")); }, 5s));
        const QQuickItem *toast = guest.item("image_toast_frame");
        const QQuickItem *panel = guest.item("gpsinfo")->parentItem()->parentItem();
        // Both points are mapped to the scene, where y grows downwards: the lower edge of the
        // toast must lie above the upper edge of the dialog.
        QVERIFY(toast->mapToScene({0, toast->height()}).y() < panel->mapToScene({}).y());

        // Now the device does give a position, the same as the host's, so the dialog must change
        // from location off to too close.
        moveTo(position, "22.6,88.4");
        QVERIFY(guest.click("refresh_btn"));
        pass(5s);
        QVERIFY(guest.reads(guest.text("can_not_enter_room")));
        QCOMPARE(guest.textOf("gpsinfo"), guest.text("error_enter_room_tips_2"));
        guest.shot("location-near-" + language);

        QVERIFY(guest.click("cancel_btn"));
        QVERIFY(!guest.sees("gpsinfo"));
        // One whole degree away from the host, which is far enough to be let in.
        moveTo(position, "23.6,88.4");
        QVERIFY(joinRoom(guest, number));
    }

    void aNewcomerNextDoorIsRefusedUntilHeMovesAndRefreshes()
    {
        QTemporaryFile position;
        QVERIFY(position.open());
        moveTo(position, "22.6,88.4");
        Player host(hall(), {.position = "22.6,88.4"});
        const qint64 number = createRoom(host, hall());
        Player guest(hall(), {.position = '@' + position.fileName()});
        QVERIFY(!joinRoom(guest, number) && guest.reads(guest.text("error_enter_room_tips_2")));

        moveTo(position, "23.6,88.4");
        // After the move the distance is no obstacle, so this refusal has another reason. The
        // dialog must give way to the ordinary box and not stay open beneath it.
        levers().refuse(MSG_ENTER_VIP_ROOM, MsgResult::VIP_TABLE_IS_FULL, 1);
        QVERIFY(guest.click("refresh_btn"));
        QVERIFY(passUntil([&] { return guest.box().contains("full"); }, 5s));
        QVERIFY(!guest.sees("gpsinfo") && guest.click("ok_btn"));

        // Back beside the host, so the dialog opens anew. This time the refresh after the move
        // leads straight to the table without dialling again.
        moveTo(position, "22.6,88.4");
        QVERIFY(!joinRoom(guest, number));
        moveTo(position, "23.6,88.4");
        QVERIFY(guest.click("refresh_btn"));
        QVERIFY(passUntil([&] { return isAtTable(guest); }, 5s));
        QVERIFY(!guest.sees("gpsinfo"));
    }

    void theLocationDialogWaitsForTheRoomAndCancelEndsThat()
    {
        QTemporaryFile position;
        QVERIFY(position.open());
        moveTo(position, "22.6,88.4");
        Player host(hall(), {.position = "22.6,88.4"});
        const qint64 number = createRoom(host, hall());
        Player guest(hall(), {.position = '@' + position.fileName()});
        // Clears the count first, so the wait sees the ask sent by this click and not an earlier
        // one. It returns while the delayed answer is still open.
        const auto refresh = [&] {
            levers().forgetRequests();
            return guest.click("refresh_btn") && passUntil([&] { return levers().count(MSG_ENTER_VIP_ROOM) > 0; }, 5s);
        };
        QVERIFY(!joinRoom(guest, number));
        levers().delay(MSG_ENTER_VIP_ROOM, 2s);
        QVERIFY(refresh() && guest.item("refresh_btn")->property("waiting").toBool());
        pass(2s); // he is still too close
        QVERIFY(!guest.item("refresh_btn")->property("waiting").toBool());

        moveTo(position, "23.6,88.4");
        // The guest is far enough away, so the pending answer would be a yes. After cancel it must
        // neither seat him nor show him a table.
        QVERIFY(refresh() && guest.click("cancel_btn"));
        pass(10s);
        QVERIFY(!isAtTable(guest));
        QCOMPARE(roomOf(guest), 0);

        moveTo(position, "22.6,88.4");
        QVERIFY(!joinRoom(guest, number));
        pass(2s);
        moveTo(position, "23.6,88.4");
        QVERIFY(refresh());
        // Ask and enter are delayed by 2s each. After the first 2s the permission is there and the
        // cancel button gone; the table appears after the second, 4s from the click.
        pass(2s); // he may enter, and there is nothing left to cancel
        QVERIFY(!guest.sees("cancel_btn") && !isAtTable(guest));
        pass(2s);
        QVERIFY(isAtTable(guest));
    }

    void aRefusalAfterCancelIsNotTakenForTheNextRoom()
    {
        QTemporaryFile position;
        QVERIFY(position.open());
        moveTo(position, "22.6,88.4");
        Player host(hall(), {.position = "22.6,88.4"});
        const qint64 number = createRoom(host, hall());
        Player guest(hall(), {.position = '@' + position.fileName()});
        QVERIFY(!joinRoom(guest, number));

        moveTo(position, "23.6,88.4");
        levers().forgetRequests();
        levers().delay(MSG_ENTER_VIP_ROOM, 2s, 1);
        QVERIFY(guest.click("refresh_btn"));
        QVERIFY(passUntil([&] { return levers().count(MSG_ENTER_VIP_ROOM) > 0; }, 5s) && guest.click("cancel_btn"));
        hall().rooms().find(number)->disband(host.id());
        // The answer to the cancelled ask is due about 2s after the refresh, inside the 3s in
        // which this probe is open. It belongs to the disbanded room and must not end the new
        // entry.
        levers().delay(MSG_REQUEST_START_GAME, 3s, 1);
        const qint64 next = strangersRoom().number();
        QVERIFY(!joinRoom(guest, next));
        pass(3s);
        QCOMPARE(guest.box(), "");
        QCOMPARE(roomOf(guest), next);
    }

    void theNextTableSpeaksTheNewLanguageOnly()
    {
        Player player(hall());
        // Gives the texts of a table with its menu open, or an empty list if a step on the way in
        // or out fails.
        const auto wordsAtATable = [&] {
            // The name holds no letters, so it cannot turn up among the English words and be found
            // again in Hindi.
            hall::Room &room = strangersRoom({.name = "1"});
            if (!joinRoom(player, room.number()) || !player.click("menu_btn"))
                return QStringList();
            const QStringList words = player.texts();
            player.pressBack();
            return leaveRoom(player) ? words : QStringList();
        };
        const QStringList english = wordsAtATable().filter(QRegularExpression("[a-z]{3}"));
        // Guards the loop at the end, which would pass without checking anything if the list were
        // empty.
        QVERIFY(english.contains("Quit"));

        player.app().changeLang("in-2", true);
        player.reachLobby();
        const QStringList hindi = wordsAtATable();
        // Shows that the table was reached and speaks Hindi; an empty list would also contain no
        // English words.
        QVERIFY(!hindi.filter(QRegularExpression("\\p{Devanagari}")).isEmpty());
        for (const QString &words : english)
            QVERIFY2(!hindi.contains(words), qPrintable(words));
    }

    void aGameAcrossTheScreenTurnsItAndTheLobbyTurnsItBack()
    {
        TestClient client(hall());
        client.reachLobby();
        QList<Orientation> turns;
        // Declared after the list, so it is destroyed first and ends the connection before the
        // list goes. The client outlives both, and a turn during its destruction touches nothing.
        const QObject context;
        connect(&client.app().bridge(), &NativeBridge::orientationChanged, &context,
                [&turns](Orientation orientation) { turns << orientation; });
        client.part<EnterSubGamePart>()->readyEnterRoom();
        client.app().enterLobby();
        // The exact list also rules out a repeated turn or one in the wrong order.
        QCOMPARE(turns, (QList{Orientation::Landscape, Orientation::Portrait}));
    }
};

// Supplies main(), which runs the slots. The moc file has to be included after the class, because
// a class with Q_OBJECT is defined in this source file and not in a header.
QTEST_MAIN(EntryTest)
#include "EntryTest.moc"
