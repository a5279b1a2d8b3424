#include "AtTable.h"

#include "kyd_game_message.pb.h"
#include "protocol/TableCommands.h"

using namespace RoomConfig;
using namespace TableCommands;

/// Back at the table after a lost connection, and thrown out of it.
class ReturnTest : public AtTable {
    Q_OBJECT

    /// The player at seat 2 acts first, against Meera and Tobias.
    hall::Room &startHand(Guest &me)
    {
        hall::Room &room = openRoom(me.id);
        me.settleIn(room, 2);
        addBot(room, "Meera", 1);
        addBot(room, "Tobias", 3);
        hall().rooms().giveNextDeal({{1, flush}, {2, pair}, {3, low}});
        act(room, me.id, GAME_START);
        return room;
    }
    void cutTheLine()
    {
        hall().levers().refuseConnections();
        hall().levers().closeConnections();
        hall().levers().forgetRequests();
        settle();
    }
    [[nodiscard]] bool mendTheLine()
    {
        hall().levers().refuseConnections(false);
        return passUntil([&] { return hall().levers().count(MSG_REQUEST_START_GAME) > 0; }, 2s);
    }

private slots:
    void inTheOwnTurn()
    {
        Guest me(hall(), "Ishaan");
        hall::Room &room = startHand(me);
        QVERIFY(me.awaitTurn());
        QVERIFY(me.click("btn_see_card"));
        pass(5s);
        cutTheLine();
        act(room, room.state().playerAt(3), GAME_PACK);
        pass(3s);
        QVERIFY(mendTheLine());

        QCOMPARE(me.cardsAt(1), codes(pair));
        QCOMPARE(me.at(1, "cards_tag"), "Pair");
        QCOMPARE(me.cardsAt(5), backs);
        QCOMPARE(me.at(2, "player_state_img"), "Packed");
        QCOMPARE(me.pot(), "30");
        QCOMPARE(me.buttons(), "Pack, Chaal 20, Raise 40, Show");
        QVERIFY(me.table().turn()->secondsLeft() >= 20 && me.table().turn()->secondsLeft() <= 23);
        me.shot("back");
        QVERIFY(me.click("fight_genzhu_btn"));
        QCOMPARE(me.chips(), "970");
    }

    void duringTheDeal()
    {
        Guest me(hall(), "Ishaan");
        startHand(me);
        pass(StepTip::duration + 300ms);
        cutTheLine();
        QVERIFY(mendTheLine());
        pass(3s);
        for (const int place : {1, 2, 5})
            QCOMPARE(me.cardsAt(place), backs);
        QCOMPARE(me.buttons(), "Pack, Blind 10, Raise 20, See");
    }

    void duringTheSettlement()
    {
        Guest me(hall(), "Ishaan");
        hall::Room &room = startHand(me);
        QVERIFY(me.awaitTurn());
        act(room, room.state().playerAt(1), GAME_PACK);
        act(room, room.state().playerAt(3), GAME_PACK);
        QVERIFY(me.table().messageGate().Lock());
        cutTheLine();
        QVERIFY(mendTheLine());
        QVERIFY(!me.table().messageGate().Lock());
        QCOMPARE(me.chips(), "1,020");
        QCOMPARE(me.textOf("headline"), "The next hand is coming");
        QVERIFY(passUntil([&] { return me.buttons() == "Pack, See"; }));
        QCOMPARE(me.pot(), "30");
    }

    void toARoomThatHasClosed()
    {
        Guest me(hall(), "Ishaan");
        hall::Room &room = startHand(me);
        cutTheLine();
        room.disband(me.id);
        QVERIFY(mendTheLine());
        QCOMPARE(me.scene(), "PlatformLobbyPart");
        QCOMPARE(me.box(), "The room was closed while you were away.");
    }

    void aRefusalOnTheOtherCommandCountsOnlyAfterALostLine()
    {
        Guest me(hall(), "Ishaan");
        startHand(me);
        game_pb::StartGameMsgAck refusal;
        refusal.set_result(1103);
        push(me, MSG_PLAYER_ENTER_ROOM, refusal);
        QCOMPARE(me.scene(), "TablePart");
        hall().levers().answerWith(MSG_REQUEST_START_GAME, MSG_PLAYER_ENTER_ROOM, refusal, 1);
        cutTheLine();
        QVERIFY(mendTheLine());
        QCOMPARE(me.scene(), "PlatformLobbyPart");
    }

    void theOwnerLearnsOfApplicationsThatCameMeanwhile()
    {
        Guest me(hall(), "Ishaan");
        hall::Room &room = openRoom(me.id);
        me.settleIn(room, 1);
        cutTheLine();
        act(room, addBot(room, "Meera", 2, 0), GAME_BUY_IN, 100);
        QVERIFY(mendTheLine());
        QVERIFY(me.isOpen(PanelId::Approval));
    }

    void aClientStartedAnewIsBackInItsHand()
    {
        Guest me(hall(), "Ishaan");
        startHand(me);
        QVERIFY(me.awaitTurn());
        me.restart();
        QVERIFY(passUntil([&] { return me.scene() == "TablePart"; }, 10s));
        QCOMPARE(me.buttons(), "Pack, Blind 10, Raise 20, See");
    }

    void aSecondLoginLeadsToTheLoginScreen_data()
    {
        QTest::addColumn<bool>("byKey");
        QTest::newRow("button") << false;
        QTest::newRow("back key") << true;
    }
    void aSecondLoginLeadsToTheLoginScreen()
    {
        QFETCH(bool, byKey);
        Guest me(hall(), "Ishaan", {.deviceId = "one phone"});
        startHand(me);
        QVERIFY(me.awaitTurn());
        TestClient second(hall(), {.deviceId = "one phone"});
        QCOMPARE(second.logIn(), me.id);
        QCOMPARE(me.box(), "Account login in other places, you have been offline");
        if (byKey)
            me.pressBack();
        else
            QVERIFY(me.click("ok_btn"));
        pass(20s);
        QCOMPARE(me.scene(), "LoginPart");
        QVERIFY(!second.reads("other places"));
    }

    void aTableReplacedFromOutsideLeavesNothingRunning()
    {
        Guest me(hall(), "Ishaan");
        hall::Room &room = startHand(me);
        QVERIFY(me.awaitTurn());
        pass(26s);
        act(room, me.id, GAME_SEE); // holds the gate, and the rules wait behind it
        const QPointer<TablePart> table = &me.table();
        hall().notices().error(me.id, "", hall::Notices::BackToLobby);
        settle();
        QVERIFY(!table);
        QVERIFY(me.audio().loops.isEmpty());
        me.audio().effects.clear();
        pass(20s);
        QCOMPARE(me.scene(), "PlatformLobbyPart");
        QCOMPARE(me.audio().effects, QStringList());
    }
};

QTEST_MAIN(ReturnTest)
#include "ReturnTest.moc"
