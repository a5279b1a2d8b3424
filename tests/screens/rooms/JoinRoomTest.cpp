/*
 * Takes players through the room number keypad, from the lobby to a table in the test's hall. A
 * full number leads to two requests in turn, MSG_PLAYER_ROOMNO_CLUB and then
 * MSG_QUERY_ROOM_GAMEID_REQ, and the answer to either may name a different room from the one
 * typed. The levers make the hall ignore, delay, refuse or replace an answer. They have to be set
 * before the digit that completes the number, because that digit sends the first request. Success
 * is judged by where the hall has the player, not just by what his screen shows.
 */
#include "RoomsFixture.h"
#include "device/NativeBridge.h"
#include "kyd_lobby_club_manage_message.pb.h"
#include "kyd_roomProxy.pb.h"
#include "model/games/SubGameConfig.h"
#include "shell/Stage.h"

using namespace SocketConfig;
using namespace kyd_roomProxy_pb;

class JoinRoomTest : public RoomsFixture {
    Q_OBJECT

    static PlayerClubMsgRsp clubAnswer(qint64 number)
    {
        // The retcode stays unset, unlike in the members-only answer further down. A number of 0
        // serves as an answer that names no room.
        PlayerClubMsgRsp answer;
        answer.set_roomno(number);
        return answer;
    }

    static QueryRoomGameIDResponse gameAnswer(qint64 number)
    {
        QueryRoomGameIDResponse answer;
        answer.set_roomid(number);
        answer.set_gameid(SubGameConfig::GAME_ID);
        return answer;
    }

    // Hands the client an answer that the hall itself didn't send. The request decides the type of
    // message: the club question gets a club answer, anything else a game answer. The hall must
    // have been told to ignore that request, or the client would get two answers to it.
    static void answer(Player &player, CommandId request, qint64 number)
    {
        if (request == MSG_PLAYER_ROOMNO_CLUB)
            player.receive(MSG_PLAYER_ROOMNO_CLUB_ACK, clubAnswer(number));
        else
            player.receive(MSG_QUERY_ROOM_GAMEID_RSP, gameAnswer(number));
    }

private slots:
    void aFriendJoinsByTheSixDigits()
    {
        Player host(hall());
        const qint64 number = createRoom(host, hall());
        QVERIFY(number);

        Player guest(hall());
        // The invitation names the very room he is about to join, and joining must use it up: the
        // clipboard is empty afterwards.
        guest.app().bridge().copyToClipboard(QString("Come to room %1!").arg(number));
        QVERIFY(joinRoom(guest, number));
        QCOMPARE(roomOf(guest), number);
        QCOMPARE(guest.tableNumber(), number);
        QVERIFY(!guest.isWaiting());
        QCOMPARE(guest.app().bridge().getCopyFromClipboard(), "");
    }

    void aClipboardWithOtherWordsIsLeftAlone()
    {
        Player player(hall());
        player.app().bridge().copyToClipboard("milk and rice");
        QVERIFY(joinRoom(player, strangersRoom().number()));
        QCOMPARE(player.app().bridge().getCopyFromClipboard(), "milk and rice");
    }

    void onlyTheSixthDigitAsks()
    {
        Player player(hall());
        // With no answer at all, neither a table nor a refusal can change the display while the
        // digits are counted.
        levers().ignore(MSG_PLAYER_ROOMNO_CLUB);
        // Back on an empty keypad must do no harm. The five digits after it are one short of a
        // number, so nothing may be asked yet.
        QVERIFY(openKeypad(player) && player.click("button_number_back") && dial(player, "01234"));
        player.shot("keypad");
        QCOMPARE(levers().count(MSG_PLAYER_ROOMNO_CLUB), 0);
        // The 5 completes 012345 and sends the request. The 6 is a seventh digit, which must
        // neither show nor ask again. The zero in front is lost in the request, which carries
        // 12345.
        QVERIFY(dial(player, "56"));
        QCOMPARE(player.dialled(), "012345");
        QCOMPARE(levers().count(MSG_PLAYER_ROOMNO_CLUB), 1);
        QCOMPARE(levers().last<PlayerClubMsgReq>(MSG_PLAYER_ROOMNO_CLUB).roomno(), 12345);
    }

    void theKeyboardWorksTheKeypad()
    {
        Player player(hall(), {.language = "in-2", .windowSize = QSize(720, 1600)});
        const QString number = QString::number(strangersRoom().number());
        QVERIFY(openKeypad(player) && dial(player, "7"));
        // The x is no digit and must be passed over, so the backspace takes away the 7 dialled
        // before. For room 482913 the display then reads 4829, and the last two digits follow
        // below.
        player.type("x\b" + number.left(4));
        QCOMPARE(player.dialled(), number.left(4));
        player.shot("keypad-hindi-tall");
        player.type(number.mid(4));
        QVERIFY(isAtTable(player));
    }

    void aTouchBesideTheFrameClosesItAndOneInsideDoesNot()
    {
        Player player(hall());
        // The digit fields lie inside the frame, so this touch must leave the keypad open; the
        // point 5, 5 lies outside it.
        QVERIFY(openKeypad(player) && player.click("text_number_1"));
        QVERIFY(player.sees("JoinRoomLayer"));
        QTest::mouseClick(&player.app().stage(), Qt::LeftButton, {}, {5, 5});
        QVERIFY(!player.sees("JoinRoomLayer"));
    }

    void aWrongNumberEmptiesTheKeypadForAnotherTry()
    {
        Player player(hall());
        QVERIFY(openKeypad(player) && dial(player, "000001"));
        QCOMPARE(player.box(), player.errorText(MsgResult::VIP_TABLE_NOT_FOUND));
        player.shot("refusal-number");
        QVERIFY(player.click("ok_btn"));
        QCOMPARE(player.dialled(), "");
        // No backspaces here: the number fits only if the refused one has been cleared from the
        // display.
        player.type(QString::number(strangersRoom().number()));
        QVERIFY(isAtTable(player));
    }

    // Qt Test runs this first and then the test once for each row, so both steps of the search get
    // their turn at being slow.
    void aCorrectedNumberNeverJoinsTheOldRoom_data()
    {
        QTest::addColumn<CommandId>("slowRequest");
        QTest::newRow("club") << MSG_PLAYER_ROOMNO_CLUB;
        QTest::newRow("game") << MSG_QUERY_ROOM_GAMEID_REQ;
    }
    void aCorrectedNumberNeverJoinsTheOldRoom()
    {
        QFETCH(CommandId, slowRequest);
        Player player(hall());
        const qint64 wrong = strangersRoom().number();
        const qint64 right = strangersRoom().number();
        // The first number is asked at 0 s and answered at 2 s, the second asked at 1 s and
        // answered at 3 s. The check at 2.5 s thus falls between the two answers, and the one at
        // 3.5 s after both.
        levers().delay(slowRequest, 2s);
        QVERIFY(openKeypad(player) && dial(player, QString::number(wrong)));
        pass(1s);
        // Back takes away the spinner, which would hold up the typing. Without a spinner the press
        // would reach the keypad and close it.
        if (player.isWaiting())
            player.pressBack();
        player.type(QString(6, '\b') + QString::number(right));

        pass(1500ms); // the answer for the first number has come
        QVERIFY(player.sees("JoinRoomLayer"));
        pass(1s);
        QCOMPARE(roomOf(player), right);
    }

    void theServersOwnNumberForTheRoomLeadsIn_data()
    {
        QTest::addColumn<QString>("namedNext");
        for (const char *number : {"the typed", "another", "none"})
            QTest::newRow(number) << number;
    }
    void theServersOwnNumberForTheRoomLeadsIn()
    {
        QFETCH(QString, namedNext);
        Player player(hall());
        const qint64 typed = strangersRoom().number();
        const qint64 named = strangersRoom().number();
        // The game answer names the typed room, a third one or, with 0, none.
        const qint64 next = namedNext == "the typed" ? typed : namedNext == "another" ? strangersRoom().number() : 0;
        // The busy notice ends the first search but leaves the digits in place. One backspace and
        // the last digit, 3 for 482913, then start the search again with the prepared answers.
        levers().sayBusy(MSG_PLAYER_ROOMNO_CLUB, 1);
        QVERIFY(openKeypad(player) && dial(player, QString::number(typed)) && player.click("ok_btn"));

        levers().answerWith(MSG_PLAYER_ROOMNO_CLUB, MSG_PLAYER_ROOMNO_CLUB_ACK, clubAnswer(named));
        levers().answerWith(MSG_QUERY_ROOM_GAMEID_REQ, MSG_QUERY_ROOM_GAMEID_RSP, gameAnswer(next));
        player.type("\b" + QString::number(typed % 10));
        // The second question must be about the room that the club answer named, not the one
        // typed. If the game answer names a room in its turn, that one counts; with 0 the club's
        // room stands.
        QCOMPARE(levers().last<QueryRoomGameIDRequest>(MSG_QUERY_ROOM_GAMEID_REQ).roomid(), named);
        QCOMPARE(roomOf(player), next ? next : named);
    }

    void anAnswerForACorrectedNumberLeadsNowhere_data()
    {
        QTest::addColumn<CommandId>("request");
        QTest::addColumn<QString>("named");
        QTest::addColumn<Milliseconds>("pause");
        // Two steps with four rows each make eight runs. The very late rows wait 3.5 s instead of
        // 1 s before the correction and again before the answers.
        for (const auto &[step, request] :
             {std::pair("club", MSG_PLAYER_ROOMNO_CLUB), std::pair("game", MSG_QUERY_ROOM_GAMEID_REQ)}) {
            QTest::addRow("%s, as typed", step) << request << "typed" << Milliseconds(1s);
            QTest::addRow("%s, as typed, very late", step) << request << "typed" << Milliseconds(3500ms);
            QTest::addRow("%s, another", step) << request << "another" << Milliseconds(1s);
            QTest::addRow("%s, none", step) << request << "none" << Milliseconds(1s);
        }
    }
    void anAnswerForACorrectedNumberLeadsNowhere()
    {
        QFETCH(CommandId, request);
        QFETCH(QString, named);
        QFETCH(Milliseconds, pause);
        Player player(hall());
        const qint64 wrong = strangersRoom().number();
        const qint64 right = strangersRoom().number();
        const qint64 rightElsewhere = strangersRoom().number();
        const qint64 wrongElsewhere = strangersRoom().number();
        const auto name = [&](qint64 typed, qint64 another) {
            return named == "typed" ? typed : named == "another" ? another : 0;
        };
        // Ignored without limit, so both questions stay open until the test answers them by hand.
        levers().ignore(request);
        QVERIFY(openKeypad(player) && dial(player, QString::number(wrong)));
        pass(pause);
        if (player.isWaiting())
            player.pressBack();
        player.type(QString(6, '\b') + QString::number(right));
        pass(pause);
        QCOMPARE(levers().count(request), 2);

        // The answer to the given-up number comes first and must change nothing. In the rows with
        // none both answers carry 0, so nothing but their order tells which question each belongs
        // to.
        answer(player, request, name(wrong, wrongElsewhere));
        QVERIFY(player.sees("JoinRoomLayer"));
        answer(player, request, name(right, rightElsewhere));
        QCOMPARE(roomOf(player), named == "another" ? rightElsewhere : right);
    }

    void aLostAnswerDoesNotHoldUpTheNext()
    {
        Player player(hall());
        const qint64 right = strangersRoom().number();
        // Two questions, but just one answer. A client that merely counted answers would put it
        // down to the first number and drop it.
        levers().ignore(MSG_PLAYER_ROOMNO_CLUB, 1);
        QVERIFY(openKeypad(player) && dial(player, "123456"));
        player.type(QString(6, '\b') + QString::number(right));
        QCOMPARE(roomOf(player), right);
    }

    void aFailedSearchSaysWhyAndKeepsTheKeypad_data()
    {
        QTest::addColumn<CommandId>("request");
        QTest::addColumn<QString>("reason");
        QTest::newRow("club refused") << MSG_PLAYER_ROOMNO_CLUB << "club_query_room_error_tips";
        QTest::newRow("club busy") << MSG_PLAYER_ROOMNO_CLUB << "server_is_busy";
        QTest::newRow("club silent") << MSG_PLAYER_ROOMNO_CLUB << "time_out";
        QTest::newRow("game busy") << MSG_QUERY_ROOM_GAMEID_REQ << "server_is_busy";
        QTest::newRow("game silent") << MSG_QUERY_ROOM_GAMEID_REQ << "time_out";
    }
    void aFailedSearchSaysWhyAndKeepsTheKeypad()
    {
        QFETCH(CommandId, request);
        QFETCH(QString, reason);
        // Each lever works for one request only, so that the second try at the end can succeed.
        if (reason == "server_is_busy")
            levers().sayBusy(request, 1);
        else if (reason == "time_out")
            levers().ignore(request, 1);
        else
            levers().refuse(request, 1, 1);

        Player player(hall());
        const QString number = QString::number(strangersRoom().number());
        QVERIFY(openKeypad(player) && dial(player, number));
        // Long enough for the silent rows to run into their time-out.
        pass(6s);
        QCOMPARE(player.box(), player.text(reason));
        QVERIFY(player.click("ok_btn"));
        QVERIFY(!player.sees("LBTipsLayer") && !player.isWaiting());
        // One backspace and the last digit complete the number only if the other five digits have
        // been kept.
        QVERIFY(player.click("button_number_back") && dial(player, number.right(1)));
        QVERIFY(isAtTable(player));
    }

    void anAnswerAfterClosingDoesNothing()
    {
        Player player(hall());
        levers().delay(MSG_PLAYER_ROOMNO_CLUB, 1s);
        QVERIFY(openKeypad(player) && dial(player, QString::number(strangersRoom().number())));
        QVERIFY(player.click("close_btn"));
        // The answer comes 1 s after the question, when the keypad is gone. It must neither set
        // off the second request nor open a box.
        pass(10s);
        QCOMPARE(levers().count(MSG_QUERY_ROOM_GAMEID_REQ), 0);
        QCOMPARE(player.box(), "");
    }

    void theRoomOfAStrangeClubOffersToApply()
    {
        constexpr CommandId application = 0x0107010f;
        PlayerClubMsgRsp membersOnly;
        // This code together with a club's id makes the client offer an application instead of a
        // plain refusal.
        membersOnly.set_retcode(3);
        membersOnly.set_roomno(0); // some servers fill in what they don't tell
        membersOnly.set_clubid(77);
        levers().answerWith(MSG_PLAYER_ROOMNO_CLUB, MSG_PLAYER_ROOMNO_CLUB_ACK, membersOnly);

        Player player(hall());
        QVERIFY(openKeypad(player) && dial(player, "123456"));
        QCOMPARE(player.box(), player.text("club_enter_room_error_tips"));
        player.shot("refusal-club");
        QVERIFY(player.click("cancel_btn"));
        QCOMPARE(player.dialled(), "123456");
        QCOMPARE(levers().count(application), 0);

        // The prepared answer still stands, so completing the number again brings the same offer.
        // This time OK sends the application with the club's id, 77, and closes both box and
        // keypad.
        QVERIFY(player.click("button_number_back") && dial(player, "6") && player.click("ok_btn"));
        QCOMPARE(levers().last<kyd_lobby_club_manage_message_pb::ClubGuestApplyMsg>(application).clubid(), 77);
        QVERIFY(!player.sees("JoinRoomLayer") && !player.sees("LBTipsLayer"));
    }
};

// The class with Q_OBJECT is defined in a .cpp file, so the moc output has to be included at its
// end.
QTEST_MAIN(JoinRoomTest)
#include "JoinRoomTest.moc"
