/*
 * The bet and request classes are called directly here, since no button leads to them, and are
 * judged by the state they keep, the panels they open or the requests that reach the hall. The
 * hall's levers record those requests, so a test first lets the traffic settle or time pass and
 * then reads the last request or a count. Where a panel would need a Part that is not registered,
 * Opened takes its place and hands its data back to the test.
 */
#include "table/panels/PanelGuest.h"

#include "kyd_data_center_message.pb.h"
#include "kyd_game_message.pb.h"
#include "kyd_poker_message.pb.h"
#include "protocol/TableCommands.h"
#include "table/dormant/OlderRequests.h"
#include "table/dormant/OwnSteps.h"
#include "table/dormant/TypedBet.h"
#include "zhajinhua_message.pb.h"

using namespace RoomConfig;
using namespace TableCommands;
namespace zjh = zhajinhua_message_pb;

namespace {

/// Stands in for a Part that the registry lacks, and keeps what it was opened with.
class Opened : public PartBase {
    Q_OBJECT

public:
    using PartBase::PartBase;
    std::any data;

private:
    // Keeps a copy, so a test can read it once the part is open. std::any_cast must name the exact
    // type that was passed, or it throws.
    void prepare(const std::any &given) override { data = given; }
};

} // namespace

/// The ways to bet and to ask that no control of the table takes.
class BetsTest : public AtTable {
    Q_OBJECT

    template <typename Request>
    QString sent(CommandId command)
    {
        // Without this the request may still be on its way, and last() would miss it.
        settle();
        // Request must be the message type that belongs to the command. The text lists the fields
        // that are set, so an unexpected extra field fails a comparison just as a wrong value
        // does.
        return QString::fromStdString(hall().levers().last<Request>(command).ShortDebugString());
    }

private slots:
    void keepsTheRaisesThatAreOfferedToTheOwnPlayer()
    {
        PanelGuest me(hall(), "Asha");
        me.settleIn(openRoom(me.id), 2);
        const BetLevels &levels = me.table().betLevels();
        // Reads the buttons afresh at each call, so the same lambda serves before and after each
        // message.
        const auto prices = [&] {
            QList<qint64> scores;
            for (const RaiseChoice &choice : levels.jettonButtons())
                scores << choice.score;
            return scores;
        };
        // The choice at position n gets base score n and score 10 × n, so the results tell which
        // positions were kept. It is generic because both the start and the later notify carry
        // such rules.
        const auto addRule = [](auto &notify, qint64 player, const QList<int> &statuses) {
            auto *rule = notify.add_oprtrulearray();
            rule->set_playerid(player);
            for (int index = 0; index < statuses.size(); ++index) {
                auto *choice = rule->mutable_betrule()->add_addbetselect();
                choice->set_status(statuses[index]);
                choice->set_basescore(index + 1);
                choice->set_score(10 * (index + 1));
            }
        };

        hand_pb::GameStartNotify start;
        start.add_playerarray()->set_uid(std::to_string(me.id));
        // A rule for somebody else must leave the own levels empty.
        addRule(start, me.id + 1, {1});
        push(me, MSG_GAME_START_NOTIFY, start);
        QVERIFY(levels.Jettons().diamond.multipliers.isEmpty() && prices().isEmpty());

        addRule(start, me.id, {0, 1, 0, 2});
        // The message now holds three rules, and the first one for the own player counts. Its
        // statuses 0, 1, 0, 2 keep positions 2 and 4, hence 20 and 40; the second would have given
        // 10.
        addRule(start, me.id, {1});
        push(me, MSG_GAME_START_NOTIFY, start);
        QCOMPARE(prices(), QList<qint64>({20, 40}));
        QVERIFY(!levels.Jettons().diamond.baseBet);

        hand_pb::PlayerOprtNotify later;
        addRule(later, me.id, {0, 0, 1});
        me.table().hand()->UpdateOperation(decodeRules(later, 0ms));
        QCOMPARE(prices(), QList<qint64>{30});
        // The later rules change only the prices, here to position 3 and its 30. The multipliers
        // stay at the base scores 2 and 4 from the start of the hand.
        QCOMPARE(levels.Jettons().diamond.multipliers, QList<qint64>({2, 4}));
        QCOMPARE(levels.Jettons().coin.multipliers, QList<qint64>({1, 2, 3, 4, 5}));

        // The fifth status decides, and it must be exactly 1: four entries are too few, and a 2 in
        // fifth place does not count. The case that turns it on comes first, so the next one also
        // proves that it is turned off again.
        const std::pair<QList<int>, bool> crazy[]{
            {{0, 0, 0, 0, 1}, true}, {{1, 1, 1, 1}, false}, {{1, 1, 1, 1, 2, 1}, false}, {{}, false}};
        for (const auto &[statuses, on] : crazy) {
            zjh::ZhajinhuaCreateVipRoomMsgExtend extend;
            for (const int status : statuses)
                extend.add_specialtypearray()->set_status(status);
            me.table().betLevels().disposeCrazyBet(extend);
            QCOMPARE(levels.open_crazy_bet(), on);
        }
    }

    void olderRequestsNameThePlayerAndTheRoom()
    {
        PanelGuest me(hall(), "Asha");
        PanelGuest other(hall(), "Ravi");
        hall::Room &room = openRoom(me.id);
        me.settleIn(room, 2);
        other.enter(room);
        OlderRequests requests(me.table());
        const QString own = QString("playerIndex: %1").arg(me.id);
        const QString table = QString("tableId: %1").arg(room.number());

        // Neither call may send anything: the other client has entered without taking a seat, and
        // the own player has not been offered a show yet.
        OlderRequests(other.table()).SendStartGameRequest();
        requests.OnShowButtonClick();
        settle();
        QCOMPARE(hall().levers().count(MSG_STARTGAME_REQ) + hall().levers().count(MSG_SHOW_REQ), 0);
        QVERIFY(!other.isOpen(PanelId::Loading));

        // With show among the offered operations, the same click that was silent before now sends
        // its request.
        me.table().actionBar()->UpdatePlayerOperation({.giveUp = true, .show = true});
        requests.OnShowButtonClick();
        QCOMPARE(sent<zjh::ReqShowCard>(MSG_SHOW_REQ), own + ' ' + table);
        requests.requestToStart(OlderRequests::Prepare::Cancel);
        QCOMPARE(sent<zjh::PrepareGameReq>(MSG_PREPAREGAME_REQ), own + ' ' + table + " type: 2");
        requests.SendFightRequest(77);
        QCOMPARE(sent<zjh::ReqCompareCard>(MSG_FIGHT_REQ), own + " toPlayerIndex: 77 " + table);
        requests.SendAutoBetRequest(1);
        QCOMPARE(sent<zjh::AutoBetChoiseReq>(MSG_AUTO_BET_REQ), table + " type: 1");
        requests.ShowPersonalInfo({.playerIndex = 77});
        QCOMPARE(sent<kyd_data_center_message_pb::QueryLobbyPlayerReq>(MSG_POST_PERSONAL_INFO), "playerIndex: 77");
        requests.SendStartGameRequest();
        QCOMPARE(sent<zjh::StartGameReq>(MSG_STARTGAME_REQ), own + ' ' + table);
        // The start request puts up the loading panel, which has to go away again without a
        // further call from the test.
        QVERIFY(me.isOpen(PanelId::Loading));
        QVERIFY(passUntil([&] { return !me.isOpen(PanelId::Loading); }));

        me.app().partConfig().addToSubGame<Opened>(OlderRequests::personalInfoId);
        kyd_data_center_message_pb::QueryLobbyPlayerResp answer;
        answer.mutable_player()->set_playername("Ravi");
        // The refusal comes first, while the panel is still closed; after a success it would be
        // open already and the check would prove nothing.
        for (const int retCode : {1, 0}) {
            answer.set_retcode(retCode);
            requests.HandleShowPersonalInfo(answer);
            QCOMPARE(me.isOpen(OlderRequests::personalInfoId), retCode == 0);
        }
        QCOMPARE(std::any_cast<TablePlayer>(me.part<Opened>()->data).name, "Ravi");
    }

    void theClientsOwnStepsComeLate()
    {
        PanelGuest me(hall(), "Asha");
        me.settleIn(openRoom(me.id), 2);
        // The levers still count an ignored request, which is what the test relies on. Forgetting
        // the earlier ones lets the counts start at 0.
        hall().levers().ignore(MSG_PLAYER_OPERATION_RESP);
        hall().levers().forgetRequests();
        OwnSteps steps(me.table());
        using enum OwnSteps::ButtonState;
        int bets = 0;
        for (const auto &[isOperator, isAuto, state] :
             {std::tuple(true, true, CancelAutoFollow), {false, false, AutoFollow}, {true, false, Follow}}) {
            steps.ChangeBetButtonState(isOperator, isAuto);
            QCOMPARE(steps.buttonState(), state);
            steps.OpenCheckAutoBet();
            // The bet is due 500ms after the check: nothing new at 499ms, one more a millisecond
            // later.
            pass(499ms);
            QCOMPARE(countRequests(GAME_BLIND), bets);
            pass(1ms);
            // AutoFollow, for a player who is neither on turn nor following automatically, sends
            // nothing, so the expected count runs 1, 1, 2.
            bets += state != AutoFollow;
            QCOMPARE(countRequests(GAME_BLIND), bets);
        }
        steps.OnNextGame();
        // The tip is due after 3 seconds, tested from both sides like the bets.
        pass(2999ms);
        QCOMPARE(me.tip(), "");
        pass(1ms);
        QCOMPARE(me.tip(), "You play from the next hand on");
    }

    void aTypedBetGoesOutOnlyWhenConfirmed()
    {
        PanelGuest me(hall(), "Asha");
        me.settleIn(openRoom(me.id), 2);
        hall().levers().ignore(MSG_PLAYER_OPERATION_RESP);
        hall().levers().forgetRequests();
        const TypedBet bet(me.table());
        me.app().partConfig().addToSubGame<Opened>(TypedBet::inputBoxId);
        bet.OnInputBetButtonClick(10, 50'000, false);
        // A copy of the box's callback, so typed amounts can be passed in several times without
        // using the box.
        const auto type = std::any_cast<InputBoxData>(me.part<Opened>()->data).onOk;

        // Zero is answered with a prompt that has a single button, not with a question to confirm.
        type(0);
        QVERIFY(me.reads("Please enter how many chips you want to bet"));
        QVERIFY(me.click("ok_btn_1"));
        type(30);
        QVERIFY(me.click("cancel_btn_2"));
        type(40);
        // Takes away the open question about 40 together with the input box, so that bet is never
        // sent.
        bet.deactivateInputBoxPart();
        QVERIFY(!me.isOpen(PanelId::TipBox) && !me.isOpen(TypedBet::inputBoxId));

        bet.showAllinComfirmDialog(true, 1000);
        // Replaces the question before it, so one press confirms 12,500 alone. 万 stands for
        // 10,000, which makes it 1.25万.
        bet.showAllinComfirmDialog(false, 12'500);
        QVERIFY(me.reads("Bet 1.25万 chips?"));
        QVERIFY(me.click("ok_btn_2"));
        // The count runs from forgetRequests(), so it also shows that 0, 30 and 40 sent nothing.
        QCOMPARE(hall().levers().count(MSG_PLAYER_OPERATION_RESP), 1);
        QCOMPARE(countRequests(GAME_PUT_IN), 1);
        QCOMPARE(hall().levers().last<game_pb::PlayerTableOperationMsg>(MSG_PLAYER_OPERATION_RESP).opvalue(), 12'500);

        bet.showAllinComfirmDialog(true, 1000);
        QVERIFY(me.click("ok_btn_2"));
        // The flag selects the operation: true goes out as GAME_ALL_IN, false as GAME_PUT_IN with
        // the typed amount.
        QCOMPARE(countRequests(GAME_ALL_IN), 1);
    }
};

QTEST_MAIN(BetsTest)
#include "BetsTest.moc"
