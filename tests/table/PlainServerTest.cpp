#include "AtTable.h"
#include "kyd_game_message.pb.h"
#include "kyd_poker_message.pb.h"
#include "protocol/MsgResult.h"
#include "protocol/TableCommands.h"

using namespace RoomConfig;
using namespace TableCommands;

/// At the table of a server that does no more than it must. The player sits at seat 2 and acts first.
class PlainServerTest : public AtTable {
    Q_OBJECT

    struct Game {
        Game(PlainServerTest &test, bool owns)
            : me(test.hall(), "Ishaan"), room(test.openRoom(owns ? me.id : test.hall().accounts().createBot().id)),
              owner(room.state().creator)
        {
            test.hall().rooms().leaveOutExtras();
            test.hall().rooms().enter(owner, room.number());
            me.settleIn(room, 2, 500);
            meera = test.addBot(room, "Meera", 1);
            tobias = test.addBot(room, "Tobias", 3);
            test.act(room, owner, GAME_START);
            if (!me.awaitTurn())
                qFatal("his turn doesn't come");
        }

        Guest me;
        hall::Room &room;
        const hall::UserId owner;
        hall::UserId meera = 0;
        hall::UserId tobias = 0;
    };

    /// The line breaks, `meanwhile` happens, and he is back.
    [[nodiscard]] bool beAway(const std::function<void()> &meanwhile)
    {
        hall().levers().refuseConnections();
        hall().levers().closeConnections();
        hall().levers().forgetRequests();
        settle();
        meanwhile();
        hall().levers().refuseConnections(false);
        return passUntil([&] { return hall().levers().count(MSG_REQUEST_START_GAME) > 0; }, 2s);
    }

private slots:
    void aLookAndARefusalEndTheWait()
    {
        Game game(*this, true);
        QVERIFY(game.me.click("btn_see_card"));
        QCOMPARE(game.me.buttons(), "Pack, Blind, Raise"); // the old prices would be wrong
        hall().levers().ignore(MSG_PLAYER_OPERATION_RESP, 1);
        QVERIFY(game.me.click("fight_jiazhu_btn"));
        hall().notices().error(game.me.id, "Not now");
        settle();
        QVERIFY(game.me.click("fight_genzhu_btn"));
        pass(4s);
        QCOMPARE(game.me.pot(), "50");
        QVERIFY(!game.me.reads("The server has not answered yet"));
    }

    void aTopUpCountsDownAndItsRefusalLeavesTheButtons()
    {
        Game game(*this, false);
        game.me.apply(200);
        QCOMPARE(game.me.table().buyIn()->secondsLeft(), 60);
        QVERIFY(!game.me.isOpen(PanelId::BringIn));
        hall().notices().error(game.me.id, "About something else");
        settle();
        QVERIFY(game.me.table().buyIn()->hasApplied());

        game.room.answerBuyIn(game.owner, game.me.id, false);
        settle();
        QCOMPARE(game.me.table().buyIn()->secondsLeft(), 0);
        QVERIFY(!game.me.sees("bringin_btn") && game.me.click("fight_genzhu_btn"));
        QCOMPARE(game.me.chips(), "480");
    }

    void afterAReturnThePotIsRightOrNotShown()
    {
        Game game(*this, true);
        QVERIFY(game.me.click("fight_genzhu_btn"));
        QVERIFY(beAway([] {}));
        pass(1s);
        QCOMPARE(game.me.pot(), "40");

        QVERIFY(beAway([&] { act(game.room, game.tobias, GAME_PUT_IN); }));
        QVERIFY(!game.me.sees("chouma_all_txt") && !game.me.sees("base_score_txt"));
        act(game.room, game.meera, GAME_BLIND);
        pass(1s);
        QCOMPARE(game.me.pot(), "80");
        QCOMPARE(game.me.buttons(), "Pack, Blind 20, Raise 40, See");
        QCOMPARE(hall().levers().count(MSG_GAME_GAME_OPERTAION), 0); // the list of buy-ins is the menu's to ask for
    }

    void theSnapshotDecidesAboutAPause()
    {
        Game game(*this, true);
        QVERIFY(beAway([&] {
            for (const auto &[id, operation] :
                 {std::pair(game.owner, GAME_PAUSE), {game.tobias, GAME_PACK}, {game.meera, GAME_PACK}})
                act(game.room, id, operation);
        }));
        QVERIFY(game.me.sees("startgame_btn"));
        QVERIFY(beAway([&] { act(game.room, game.owner, GAME_START); }));
        QVERIFY(!game.me.sees("startgame_btn") && !game.me.table().room()->isPaused());
    }

    void aCallForChipsMayComeBeforeTheSeatAndARefusalAfterIt()
    {
        Guest me(hall(), "Ishaan");
        hall::Room &room = openRoom(hall().accounts().createBot().id);
        hall().rooms().leaveOutExtras();
        me.enter(room);
        game_pb::PlayerTableOperationMsg call;
        call.set_operation(GAME_BUY_IN);
        call.set_playertablepos(3);
        call.set_opvalue(15);
        push(me, MSG_PLAYER_OPERATION_RESP, call);
        QVERIFY(!me.isOpen(PanelId::BringIn));
        QVERIFY(me.click("btn_sit_down3"));
        QVERIFY(me.isOpen(PanelId::BringIn));
        QCOMPARE(me.at(1, "left_time_text"), "15");

        me.apply(100);
        game_pb::PlayerTableOperationMsg seatFreed;
        seatFreed.set_operation(GAME_STAND_UP);
        seatFreed.set_playertablepos(3);
        push(me, MSG_PLAYER_OPERATION_RESP, seatFreed);
        game_pb::PlayerGameOpertaionAck refusal;
        refusal.set_opertaionid(GAME_OPERATION_ANSWER_BUY_IN);
        push(me, MSG_GAME_GAME_OPERTAION_RSP, refusal);
        QCOMPARE(me.box(), "President refused");
    }

    void aReturnMayBeAnsweredLikeASitDownAndAHandGoesOnInAnyState()
    {
        Game game(*this, true);
        game_pb::StartGameMsgAck answer;
        answer.set_result(MsgResult::SIT_DOWN_OK);
        answer.mutable_tableinfo()->set_tablestate(int(RoomConfig::RoomPhase::Paused));
        answer.mutable_tableinfo()->set_tablepos(2);
        for (const hall::Member &member : game.room.state().members) {
            game_pb::PlayerInfo &player = *answer.mutable_tableinfo()->add_players();
            player.set_playerindex(member.id);
            player.set_tablepos(member.seat);
            player.set_status(GAME_SIT_DOWN);
        }
        hall().levers().answerWith(MSG_REQUEST_START_GAME, MSG_PLAYER_ENTER_ROOM, answer);
        QVERIFY(beAway([] {}));
        QVERIFY(!game.me.table().line().isReturning());
        act(game.room, game.tobias, GAME_PACK);
        QVERIFY(game.me.click("fight_genzhu_btn"));
        pass(1s);
        QCOMPARE(game.me.pot(), "40");
    }
};

QTEST_MAIN(PlainServerTest)
#include "PlainServerTest.moc"
