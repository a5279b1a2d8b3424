/*
 * Plays at the hall's tables through connected clients: opening and entering rooms, sitting down,
 * buying chips, playing hands, and ending or restarting in the middle of it all. Most tests begin
 * with an Evening, which seats the owner and lets a guest in; others build a QuietHall themselves.
 * Clients send requests as frames, and the tests check the frames that come back as well as the
 * room's state and the players' gold. Time is moved with Clock::advance(). To restart, a test
 * closes one hall at the end of a block and opens another on the same data folder.
 */
#include "TableClient.h"
#include "hall/clubs/ClubNews.h"
#include "kyd_gameconfig.pb.h"
#include "kyd_newCreateTable.pb.h"
#include "kyd_roomProxy.pb.h"
#include "protocol/ClubCommands.h"
#include "protocol/MsgDef.h"
#include "protocol/TableTalk.h"
#include "zhajinhua_message.pb.h"

#include <QTemporaryDir>

using namespace hall;
using namespace MsgResult;
using namespace TableCommands;
using namespace TableOperations;
using kyd_newCreateTable_pb::NewCreateVipRoomMsg;
namespace zjh = zhajinhua_message_pb;

namespace {

// Terms that are all on offer, so a test can spoil a single one and know what was refused. The
// blanks around the name must be trimmed, and the 50 is read as minutes.
NewCreateVipRoomMsg goodRoom()
{
    NewCreateVipRoomMsg create;
    create.set_roomname(" Diwali ");
    create.set_bottom(20);
    create.set_gamedeadtime(50);
    create.set_mixbuyin(200);
    create.set_maxbuyin(1500);
    create.set_showturnlimit(10);
    create.set_isopengps(true);
    return create;
}

// The same kind of answer comes whether the room was opened or refused; only its result tells
// which.
game::StartGameMsgAck create(TableClient &client, const NewCreateVipRoomMsg &message)
{
    client.send(SocketConfig::REQ_MSG_NEW_CREATE_ROOM, SubGameConfig::GAME_ID, message);
    return client.take<game::StartGameMsgAck>(MSG_PLAYER_ENTER_ROOM);
}

// Takes one list out of the owner's inbox and returns the ids in it. An empty result means that a
// list came with nobody on it, not that none came.
Numbers applicantsToldTo(TableClient &owner)
{
    const auto list = owner.take<hand::PlayerBuyInInfoResp>(MSG_BUY_IN_INFO);
    return numbersIn(list.playerbuyins(), &hand::PlayerBuyIn::playerindex);
}

/// The owner sits at seat 1 with 1000 chips; the guest has entered.
struct Evening {
    explicit Evening(const RoomTerms &terms = {}, const Hall::Options &options = {})
        : hall(options), room(hall.rooms().open(owner.userId(), terms))
    {
        owner.settleIn(room, 1);
        guest.enter(room.number());
    }

    void startWithGuest()
    {
        guest.settleIn(room, 2);
        // The ante is paid at once: with the default of 10, each stack goes from 1000 to 990.
        owner.operate(GAME_START);
    }

    // The order of these members matters. They are initialised from top to bottom, so the owner is
    // logged in before his room is opened, and both clients are destroyed before the hall. The
    // tests that unpack an Evening into four names rely on the same order.
    QuietHall hall;
    TableClient owner{hall, "owner"}, guest{hall, "guest"};
    Room &room;
};

} // namespace

class RoomsTest : public QObject {
    Q_OBJECT
private slots:
    void aRoomIsCreatedFoundAndEntered()
    {
        QuietHall hall;
        TableClient owner(hall, "owner"), guest(hall, "guest");
        QCOMPARE(owner.probe().result(), CAN_ENTER_VIP_ROOM);
        const game::TableInfo table = create(owner, goodRoom()).tableinfo();
        const RoomNumber number = table.viptableid();
        QCOMPARE(QString::number(number).size(), 6);
        QVERIFY(hall.rooms().find(number)->state().terms == (RoomTerms{"Diwali", 20, 50min, 200, 1500, 10, true}));
        // The table position is 0 because creating a room does not seat its creator; seats are
        // counted from 1.
        QCOMPARE((Numbers{table.roomid(), table.tablestate(), table.tablepos(), table.bottom(), table.mixbuyin(),
                          table.maxbuyin(), table.gamedeadtime(), table.creatorid()}),
                 (Numbers{2002, 1, 0, 20, 200, 1500, 50, owner.userId()}));
        QCOMPARE(owner.probe().tableinfo().viptableid(), number);
        // He is already in the room he has just created, so he cannot open another by request.
        QCOMPARE(create(owner, goodRoom()).result(), IS_PLAYING_CAN_NOT_ENTER_ROOM);
        QCOMPARE(owner.logInAsGuest("owner").playerinfo().gameid(), SubGameConfig::GAME_ID);

        const auto asked = guest.ask(number);
        QVERIFY(asked.result() == VIP_TABLE_ASK_OK && asked.isopengps() && asked.isallowenter());
        // Asking only tells whether he may come in. He is in no room until he enters, and entering
        // twice still lists him once.
        QVERIFY(!hall.rooms().roomOf(guest.userId()));
        guest.enter(number);
        QCOMPARE(numbersIn(guest.enter(number).tableinfo().players(), &game::PlayerInfo::playertype), (Numbers{1, 0}));
    }

    void termsThatAreNotOnOfferAreRefused()
    {
        QuietHall hall;
        TableClient owner(hall, "owner");
        using Spoil = void (*)(NewCreateVipRoomMsg &);
        // Each function spoils one term and leaves the rest good, so every refusal has a single
        // cause. The element type is spelled out because each lambda has a type of its own and
        // only the conversion to Spoil makes them alike.
        for (const Spoil spoil : std::initializer_list<Spoil>{
                 [](auto &room) { room.set_roomname("  "); }, [](auto &room) { room.set_bottom(0); },
                 [](auto &room) { room.set_gamedeadtime(7); }, [](auto &room) { room.set_mixbuyin(50); },
                 [](auto &room) { room.set_maxbuyin(9000); }, [](auto &room) { room.set_showturnlimit(3); }}) {
            NewCreateVipRoomMsg message = goodRoom();
            spoil(message);
            QCOMPARE(create(owner, message).result(), CMD_EXE_FAILED);
        }
        QVERIFY(hall.rooms().openRooms().empty());
    }

    void theDoorSaysWhyItStaysShut()
    {
        Evening evening({.capacity = 2});
        auto &[hall, owner, guest, room] = evening;
        TableClient third(hall, "third");
        // Opened directly in the hall, which does not make its owner enter. He is therefore free
        // to knock at the full room, and his own room stays unvisited until the hour is over.
        Room &other = hall.rooms().open(third.userId());
        QCOMPARE(third.ask(42).result(), VIP_TABLE_NOT_FOUND);
        QCOMPARE(third.enter(room.number()).result(), VIP_TABLE_IS_FULL);
        QCOMPARE(guest.enter(other.number()).result(), IS_PLAYING_CAN_NOT_ENTER_ROOM);
        Clock::advance(1h);
        QCOMPARE(third.ask(other.number()).result(), VIP_TABLE_IS_GAME_OVER);
    }

    void lookUpsAndWatchedTables()
    {
        namespace proxy = kyd_roomProxy_pb;
        Evening evening;
        auto &[hall, owner, guest, room] = evening;
        const RoomNumber own = hall.rooms().open(guest.userId(), {.ante = 50, .duration = 100min}).number();
        // A room the guest has nothing to do with: it must not be among the two he gets without a
        // filter.
        hall.rooms().open(owner.userId());
        const auto watched = [&](const std::function<void(game::RequestMyTableListMsg &)> &narrow) {
            game::RequestMyTableListMsg filter;
            narrow(filter);
            evening.guest.send(SocketConfig::MSG_REQUEST_MYTABLE_LIST_MSG, SubGameConfig::GAME_ID, filter);
            const auto list =
                evening.guest.take<game::RequestMyTableListMsgAck>(SocketConfig::MSG_REQUEST_MYTABLE_LIST_MSG_ACK);
            return numbersIn(list.mytablelist(), &kyd_common_struct_pb::SimpleGameTable::viptableid);
        };
        QCOMPARE(watched([](auto &) {}).size(), 2);
        // The guest's own table has its five seats free, while the owner sits at the other one,
        // which leaves four.
        QCOMPARE(watched([](auto &filter) { filter.set_minemptyplayers(5); }), Numbers{own});
        // Asks for tables with at most 30 minutes left, which shuts out the guest's own room with
        // its 100.
        QCOMPARE(watched([](auto &filter) { filter.set_surplusmaxtimes(30); }), Numbers{room.number()});
        QCOMPARE(watched([](auto &filter) { filter.add_bottoms(50); }), Numbers{own});

        guest.send(SocketConfig::MSG_PLAYER_ROOMNO_BEFORE_QUICKLY_JOIN);
        QCOMPARE(
            guest
                .take<proxy::QueryPlayerRoomBeforeQuickJoinRsp>(SocketConfig::MSG_PLAYER_ROOMNO_BEFORE_QUICKLY_JOIN_ACK)
                .gameid(),
            SubGameConfig::GAME_ID);
        // The request names no room, so the answer is an error rather than a game id.
        guest.send(SocketConfig::MSG_QUERY_ROOM_GAMEID_REQ);
        QCOMPARE(guest.take<proxy::QueryRoomGameIDResponse>(SocketConfig::MSG_QUERY_ROOM_GAMEID_RSP).errcode(),
                 VIP_TABLE_NOT_FOUND);
    }

    void sittingDownAndBringingChips()
    {
        Evening evening;
        auto &[hall, owner, guest, room] = evening;
        guest.operate(GAME_SIT_DOWN, 3);
        // The second tap must neither be refused nor be announced again: the owner gets a single
        // echo for the seat.
        guest.operate(GAME_SIT_DOWN, 3); // a double tap
        QCOMPARE(guest.count(SocketConfig::MSG_SERVER_ERROR), 0);
        const auto seated = guest.take<game::StartGameMsgAck>(MSG_PLAYER_ENTER_ROOM);
        QCOMPARE(seated.result(), SIT_DOWN_OK);
        QCOMPARE(playerIn(seated.tableinfo().players(), guest.userId()).status(), 0x10001);
        // The echo tells how many seconds he has for getting chips.
        QCOMPARE(guest.takeEcho(GAME_BUY_IN).opvalue(), 60);
        QCOMPARE(owner.takeEcho(GAME_SIT_DOWN).playertablepos(), 3);
        QCOMPARE(owner.count(MSG_PLAYER_OPERATION_RESP), 0);

        guest.operate(GAME_BUY_IN, 400);
        QCOMPARE(applicantsToldTo(owner), Numbers{guest.userId()});
        owner.operate(GAME_START);
        // The owner's start is remembered although only he has chips. The hand then begins by
        // itself once the guest's chips arrive.
        QCOMPARE(room.state().phase(), RoomPhase::ShortOfPlayers);
        owner.request(GAME_OPERATION_ANSWER_BUY_IN, 1, guest.userId());
        // A second yes must not pay twice: 400 leaves his 100,000 gold once, which makes 99,600.
        owner.request(GAME_OPERATION_ANSWER_BUY_IN, 1, guest.userId());
        const auto answer = guest.take<game::PlayerGameOpertaionAck>(MSG_GAME_GAME_OPERTAION_RSP);
        QCOMPARE((Numbers{answer.opertaionid(), answer.opvalue(), answer.gold()}), (Numbers{1051, 1, 400}));
        QCOMPARE(guest.take<game::UpdatePlayerPropertyMsg>(MSG_GAME_UPDATE_PLAYER_PROPERTY).gold(), 99'600);
        QCOMPARE(hall.goldOf(guest.userId()), 99'600);
        QCOMPARE(owner.takeEcho(GAME_SIT_DOWN).player().status(), GAME_SIT_DOWN);
        QCOMPARE(room.state().phase(), RoomPhase::Hand);
    }

    void withoutAYesHeLosesAnEmptySeat_data()
    {
        // held is what he already has on the table when he asks for more. It decides whether he
        // keeps his seat; how the application fails makes no difference to that.
        QTest::addColumn<bool>("isAnswered");
        QTest::addColumn<Chips>("held");
        QTest::newRow("refused") << true << Chips(0);
        QTest::newRow("time over") << false << Chips(0);
        QTest::newRow("a top-up refused") << true << Chips(100);
        QTest::newRow("a top-up lapses") << false << Chips(100);
    }
    void withoutAYesHeLosesAnEmptySeat()
    {
        QFETCH(bool, isAnswered);
        QFETCH(Chips, held);
        Evening evening;
        auto &[hall, owner, guest, room] = evening;
        guest.settleIn(room, 2, held);
        guest.operate(GAME_BUY_IN, 500);
        QCOMPARE(applicantsToldTo(owner).size(), 1);
        // One second before the application lapses. A refusal arrives in time here, and without
        // one the next second ends it and the owner gets an empty list.
        Clock::advance(59s);
        if (isAnswered) {
            owner.request(GAME_OPERATION_ANSWER_BUY_IN, 0, guest.userId());
        } else {
            Clock::advance(1s);
            QCOMPARE(applicantsToldTo(owner), Numbers());
        }
        QCOMPARE(guest.take<game::PlayerGameOpertaionAck>(MSG_GAME_GAME_OPERTAION_RSP).opvalue(), 0);
        // Only a lapse is explained to him by a message; a refusal comes with the owner's answer
        // alone.
        QCOMPARE(guest.count(SocketConfig::MSG_GAME_SEND_SCROLL_MES), isAnswered ? 0 : 1);
        QCOMPARE(room.state().playerAt(2), held > 0 ? guest.userId() : 0);
        // The 500 he asked for have not touched his gold, so he is short only of the chips he had
        // brought before.
        QCOMPARE(hall.goldOf(guest.userId()), Accounts::startingGold - held);
    }

    void aBuyInBelowTheAnteIsRefused()
    {
        Evening evening({.ante = 200});
        evening.guest.settleIn(evening.room, 2, 0);
        // Chips that would not even pay the ante of 200 are useless at the table. The refusal goes
        // to the player, and his gold stays whole.
        evening.room.grantChips(evening.guest.userId(), 100);
        QVERIFY(evening.guest.wasRefused());
        QCOMPARE(evening.hall.goldOf(evening.guest.userId()), Accounts::startingGold);
    }

    void rightsAndLimitsAreChecked()
    {
        Evening evening;
        auto &[hall, owner, guest, room] = evening;
        // Seat 0 does not exist, seat 1 is the owner's and seat 6 is beyond the last. Someone
        // without a seat cannot buy chips, and starting or pausing is not for a guest.
        const std::pair<int, qint64> whileStanding[]{{GAME_SIT_DOWN, 0}, {GAME_SIT_DOWN, 1}, {GAME_SIT_DOWN, 6},
                                                     {GAME_BUY_IN, 500}, {GAME_START, 0},    {GAME_PAUSE, 0}};
        for (const auto &[operation, value] : whileStanding) {
            guest.operate(operation, value);
            QVERIFY2(guest.wasRefused(), qPrintable(QString::number(operation, 16)));
        }
        guest.settleIn(room, 2, 300);
        // With 600 gold left, 601 is one too many, and 701 would also bring his 300 chips to 1001.
        // 99 is one below the least buy-in of 100.
        hall.accounts().change(guest.userId(), [](Account &account) { account.gold = 600; });
        const std::pair<int, qint64> whileSeated[]{
            {GAME_SIT_DOWN, 3}, {GAME_BUY_IN, 99}, {GAME_BUY_IN, -500}, {GAME_BUY_IN, 701}, {GAME_BUY_IN, 601}};
        for (const auto &[operation, value] : whileSeated) {
            guest.operate(operation, value);
            QVERIFY2(guest.wasRefused(), qPrintable(QString::number(value)));
        }
        guest.operate(GAME_BUY_IN, 600);
        guest.operate(GAME_BUY_IN, 100); // which takes the place of the first
        QCOMPARE(guest.takeEcho(GAME_BUY_IN).opvalue(), 60);
        // These requests belong to the owner; the guest must not be able to say yes to himself.
        for (const int opid :
             {GAME_OPERATION_ANSWER_BUY_IN, GAME_OPERATION_GET_BUY_IN_LIST, GAME_OPERATION_APPLY_CLOSE_VIP_ROOM}) {
            guest.request(opid, 1, guest.userId());
            QVERIFY2(guest.wasRefused(), qPrintable(QString::number(opid)));
        }
        // After all the refusals nothing has moved: no hand has begun, his chips are the same, and
        // two applications have left him on the list once.
        QCOMPARE(room.state().phase(), RoomPhase::Waiting);
        QCOMPARE(room.state().chipsOf(guest.userId()), 300);
        QCOMPARE(room.applicants(), std::vector{guest.userId()});
    }

    void aPauseBeginsAfterTheHand()
    {
        Evening evening;
        evening.startWithGuest();
        // Asked for in mid-hand, the pause is announced at once but takes effect only when the
        // guest's pack has ended the hand. A minute later there is still no new hand, and the
        // owner's start ends the pause.
        evening.owner.operate(GAME_PAUSE);
        evening.guest.takeEcho(GAME_PAUSE);
        evening.guest.operate(GAME_PACK);
        Clock::advance(1min);
        QCOMPARE(evening.guest.probe().tableinfo().tablestate(), 7);
        evening.owner.operate(GAME_START);
        QCOMPARE(evening.room.state().phase(), RoomPhase::Hand);
    }

    void whoReadsNothingIsThrownOut_butNotByATalker()
    {
        Evening evening;
        const UserId deaf = evening.guest.userId();
        const Switchboard &switchboard = evening.hall.switchboard();
        evening.guest.stopReading();
        game::TalkingInGameMsg clip;
        clip.set_msgtype(TableTalk::Clip);
        clip.set_audio(std::string(512 * 1024, 'x'));
        // Sixty clips of half a MiB make 30 MiB for someone who reads nothing. Talk by another
        // player must not cost him his connection.
        for (int sent = 0; sent < 60; ++sent)
            evening.owner.send(MsgDef::MSG_TALKING_IN_GAME, SubGameConfig::GAME_ID, clip);
        evening.owner.sync();
        QVERIFY(switchboard.isOnline(deaf));

        // The same amount written straight to his connection does get him thrown out, so the limit
        // itself is in force.
        for (int sent = 0; sent < 60; ++sent)
            switchboard.connectionOf(deaf)->write(QByteArray(512 * 1024, 'x'));
        QVERIFY(runUntil([&] { return !switchboard.isOnline(deaf); }));
    }

    void leavingFreesTheSeatAndReturnsTheChips()
    {
        Evening evening;
        evening.startWithGuest();
        evening.guest.request(GAME_OPERATION_PLAYER_LEFT_TABLE);
        const auto notice = evening.owner.take<game::PlayerGameOpertaionAck>(MSG_DISSOLVE_NOTIFY);
        QCOMPARE((Numbers{notice.opertaionid(), notice.tablepos()}), (Numbers{1005, 2}));
        // He gets his remaining 990 chips back as gold. The ante of 10 was already in the pot and
        // stays there.
        QCOMPARE(evening.hall.goldOf(evening.guest.userId()), Accounts::startingGold - 10);
        QCOMPARE(evening.guest.comeBack().result(), CAN_ENTER_VIP_ROOM);
    }

    void disbandingTakesNoStakeBack()
    {
        // The ante equals the whole stack, so all chips are in the pot when the room is disbanded
        // and any stake handed back would show in the gold.
        Evening evening({.ante = 1000});
        auto &[hall, owner, guest, room] = evening;
        evening.startWithGuest();
        guest.forget();
        // The second tap must change nothing: the guest receives one notice and one message, in
        // that order, and no more.
        for (int tap = 0; tap < 2; ++tap)
            owner.request(GAME_OPERATION_APPLY_CLOSE_VIP_ROOM);
        guest.sync();
        QCOMPARE(numbersIn(guest.inbox(), &Frame::command),
                 (Numbers{MSG_DISSOLVE_NOTIFY, SocketConfig::MSG_GAME_SEND_SCROLL_MES}));
        // The room can still be entered while its last hand is being played. Whoever comes now is
        // told of the end too, and if he sits down he is marked as not taking part.
        TableClient late(hall, "late");
        late.enter(room.number());
        QCOMPARE(late.count(SocketConfig::MSG_GAME_SEND_SCROLL_MES), 1);
        late.startToOperate(GAME_SIT_DOWN, 5);
        const auto seated = late.take<game::StartGameMsgAck>(MSG_PLAYER_ENTER_ROOM);
        QCOMPARE(playerIn(seated.tableinfo().players(), late.userId()).status(), GAME_SIT_DOWN | GAME_NOT_JOIN);

        owner.forget();
        owner.operate(GAME_PACK);
        // The owner has no chips left after packing, but the table is closing, so he is not asked
        // to buy any. His 1000 went to the winner of a hand that was played to its end.
        Clock::advance(1s);
        const auto over = owner.take<hand::GameOverNotify>(MSG_GAME_OVER_NOTIFY);
        QCOMPARE(playerIn(over.players(), owner.userId()).status(), GAME_SIT_DOWN | GAME_NOT_JOIN);
        QCOMPARE(owner.count(MSG_PLAYER_OPERATION_RESP), 0); // nor is he asked for chips now
        QCOMPARE(owner.count(MSG_GAMEEND_NOTIFY), 1);
        QCOMPARE(hall.goldOf(owner.userId()), Accounts::startingGold - 1000);
    }

    void anEndAtOnceMakesTheHandVoid()
    {
        Evening evening;
        auto &[hall, owner, guest, room] = evening;
        // A third player who pays into the pot and has left by the time the hand becomes void. His
        // stake must still find its way back to him.
        const UserId leaver = hall.rooms().addScriptedBot(room, 5, 500);
        evening.startWithGuest();
        guest.operate(GAME_PUT_IN);
        room.leave(leaver);
        guest.forget();
        room.end();
        guest.sync();
        // The whole inbox is compared, so the order counts as well: first the final result, then
        // the gold, then the closing of the room.
        QCOMPARE(numbersIn(guest.inbox(), &Frame::command),
                 (Numbers{MSG_GAMEEND_NOTIFY, MSG_GAME_UPDATE_PLAYER_PROPERTY, SocketConfig::MSG_GAME_VIP_ROOM_CLOSE}));
        // Unlike disbanding, ending at once does not wait for the hand. Every stake is returned,
        // and all three have exactly what they started with.
        for (const UserId id : {owner.userId(), guest.userId(), leaver})
            QCOMPARE(hall.goldOf(id), Accounts::startingGold);
        QCOMPARE(guest.probe().result(), CAN_ENTER_VIP_ROOM);
    }

    void timeRunsFromTheFirstHand_andTheLastIsFinished()
    {
        Evening evening({.duration = 1min});
        auto &[hall, owner, guest, room] = evening;
        Clock::advance(10min);
        // Ten minutes of waiting do not count, because the time starts with the first hand.
        QCOMPARE(room.state().timeLeft(), 1min);
        evening.startWithGuest();
        // Three turns of 25 seconds make 75, which is past the one minute. The hand goes on all
        // the same, and the owner is told once that the time is over.
        for (TableClient *player : {&guest, &owner, &guest}) {
            Clock::advance(25s);
            player->operate(GAME_BLIND);
        }
        QCOMPARE(room.state().phase(), RoomPhase::Hand);
        QCOMPARE(owner.count(SocketConfig::MSG_GAME_SEND_SCROLL_MES), 1);
        owner.operate(GAME_PACK);
        Clock::advance(1s);
        const auto end = owner.take<hand::EndCountDataNotify>(MSG_GAMEEND_NOTIFY);
        // The owner has paid an ante of 10 and one blind bet of 10, so he loses 20 and the guest
        // wins as much.
        QCOMPARE(numbersIn(end.pcontdataarray(), &hand::VIPPlayerCountData::score), (Numbers{20, -20}));
        QCOMPARE((Numbers{end.winid(), end.winpos()}), (Numbers{guest.userId(), 2}));
        QCOMPARE(hall.goldOf(guest.userId()), Accounts::startingGold + 20);
    }

    void whoEntersBeforeTheFirstHandHasAWholeHour()
    {
        QuietHall hall;
        TableClient owner(hall, "owner"), guest(hall, "guest");
        const Room &room = hall.rooms().open(owner.userId());
        // Each entry starts the hour again. The guest enters after 118 minutes, the room is still
        // open 59 minutes later, and one more minute ends it.
        for (TableClient *player : {&owner, &guest}) {
            Clock::advance(59min);
            player->enter(room.number());
        }
        Clock::advance(59min);
        QVERIFY(!room.state().isOver);
        Clock::advance(1min);
        QVERIFY(room.state().isOver);
    }

    void aTableEndsWhenItIsDue_data()
    {
        QTest::addColumn<bool>("sleeps");
        QTest::addColumn<Milliseconds>("played");
        QTest::newRow("while the machine sleeps") << true << Milliseconds(0);
        QTest::newRow("while the hall is closed") << false << Milliseconds(0);
        QTest::newRow("before its last hand is over, and then the hall closes") << false << Milliseconds(30min + 5s);
    }
    // Whether the hall sleeps through the end or is closed at the time, the table must end at the
    // moment it was due, not at the moment this is noticed. The club's record, the open
    // application and the stakes must then be settled as usual.
    void aTableEndsWhenItIsDue()
    {
        QFETCH(bool, sleeps);
        QFETCH(Milliseconds, played);
        const QTemporaryDir folder;
        const Hall::Options options{.dataFolder = folder.path()};
        std::optional<QuietHall> hall(std::in_place, options);
        const UserId owner = hall->accounts().create("guest:owner").id;
        Club *club = hall->clubs().found(owner, {.name = "Friday"});
        Room *room = &hall->rooms().open(owner, {}, club->id);
        const UserId leaver = hall->rooms().addScriptedBot(*room, 1, 500);
        const UserId applicant = hall->rooms().addScriptedBot(*room, 2, 500);
        room->start(owner);
        Clock::advance(played);
        room->leave(leaver);
        room->operate(applicant, GAME_BUY_IN, 100);
        QVERIFY(runUntil([&] { return club->waiting(applicant, room->number()); }));
        // Worked out beforehand, since the room pointer does not survive the hall's being closed.
        const Milliseconds end = room->state().startedAt + room->state().terms.duration;

        if (sleeps) {
            Clock::advance(1s);
            Clock::sleep(24h);
            Clock::advance(10s);
        } else {
            hall.reset();
            Clock::advance(24h);
            hall.emplace(options);
            // The old hall took its club and room with it, so both pointers are fetched again from
            // the new one.
            club = hall->clubs().book().all().front();
            room = hall->rooms().allRooms().front();
        }
        QVERIFY(runUntil([&] { return club->members[owner].newRecords == 1; }));
        QCOMPARE(room->state().endsAt, end);
        QVERIFY(!club->waiting(applicant, room->number()));
        // Whoever won what from whom, the two together must own as much as they started with.
        QCOMPARE(hall->goldOf(applicant) + hall->goldOf(leaver), 2 * Accounts::startingGold);
    }

    void anApplicationThatItsTableHasForgottenGoesWithTheNextPress()
    {
        QuietHall hall;
        const UserId owner = hall.accounts().createBot().id;
        Club &club = *hall.clubs().found(owner, {.name = "Friday"});
        const Room &room = hall.rooms().addPast({owner}, Clock::sinceEpoch(), 1, {}, club.id);
        // The application is put into the club by hand for a finished room that knows nothing of
        // it. Saying yes must then report that it has lapsed and remove it, rather than leave it
        // waiting.
        club.applications = {{.id = 1, .applicant = owner, .room = room.number(), .chips = 100}};
        QCOMPARE(hall.clubs().decide(club, owner, 1, true), ClubResult::Lapsed);
        QVERIFY(!club.waiting(owner, room.number()));
    }

    void distances()
    {
        Evening evening({.checksLocation = true});
        auto &[hall, owner, guest, room] = evening;
        // Reports a position and returns whether the hall warns of somebody close by. In opengps a
        // 1 means that the location is switched off, hence isOff.
        const auto isWarned = [](TableClient &client, double latitude, int isOff = 0) {
            zjh::CheckDistanceReq check;
            check.set_latitude(latitude);
            check.set_longitude(77);
            check.set_opengps(isOff);
            client.send(CHECKDISTANCEREQ, SocketConfig::GAME_ID, check);
            return client.take<zjh::CheckDistanceResp>(CHECKDISTANCE_RESP).retcode() == 1;
        };
        QVERIFY(!isWarned(owner, 28));
        // One degree of latitude is about 111 km, so 0.0008 is some 89 m and brings a warning,
        // while 0.001 is some 111 m and does not. With the location switched off there is no
        // warning even at 89 m.
        QVERIFY(isWarned(guest, 28.0008));
        QVERIFY(!isWarned(guest, 28.0008, 1));
        QVERIFY(!isWarned(guest, 28.001));
        hall.rooms().addScriptedBot(room);
        owner.send(MSG_SHOW_PLAYER_DISTANCE);
        const auto panel = owner.take<zjh::ShowPlayerDistanceResp>(MSG_SHOW_PLAYER_DISTANCE_RESP);
        // The bot has no position, so it is listed as switched off and takes part in no distance.
        // Only the 111 m between owner and guest remain.
        QCOMPARE(numbersIn(panel.playergps(), &zjh::PlayerGps::opengps), (Numbers{0, 0, 1}));
        QCOMPARE(numbersIn(panel.playerdistance(), &zjh::PlayerDistance::distance), Numbers{111});

        TableClient neighbour(hall, "neighbour");
        // At this latitude 0.0005 degrees of longitude are some 49 m, too close to the owner. He
        // is warned when he asks and refused when he enters.
        hall.rooms().setPosition(neighbour.userId(), Account::Position{28, 77.0005});
        QVERIFY(!neighbour.ask(room.number()).isallowenter());
        QCOMPARE(neighbour.enter(room.number()).result(), CMD_EXE_FAILED);
    }

    void aRestartKeepsTheRoomAndLosesNoGold()
    {
        QTemporaryDir folder;
        RoomNumber number = 0;
        UserId leaver = 0;
        {
            Evening evening({.name = "Kept"}, {.dataFolder = folder.path()});
            number = evening.room.number();
            evening.startWithGuest();
            // The bot joins after the first hand has begun and so plays only in the second, the
            // one that the restart interrupts.
            leaver = evening.hall.rooms().addScriptedBot(evening.room, 5, 500);
            evening.guest.operate(GAME_PACK);
            Clock::advance(1s);
            evening.room.leave(leaver);
            evening.owner.operate(GAME_PUT_IN);
            // Three antes of 10 and the owner's 20. The hall is closed with this pot on the table.
            QCOMPARE(evening.room.state().pot(), 50);
        }
        QuietHall hall({.dataFolder = folder.path()});
        // The void hand gives the leaver his ante back although he had gone before the restart.
        QCOMPARE(hall.goldOf(leaver), Accounts::startingGold);
        TableClient owner(hall, "owner");
        const game::TableInfo table = owner.comeBack().tableinfo();
        QCOMPARE(table.viptableid(), number);
        QCOMPARE(table.roomname(), "Kept");
        // The result of the first hand stands, 10 from the guest to the owner, while the stakes of
        // the second are back in their stacks. The record likewise has the finished hand alone.
        QCOMPARE(numbersIn(table.players(), &game::PlayerInfo::currentchips), (Numbers{1010, 990}));
        QCOMPARE(owner.count(MSG_GAME_START_NOTIFY), 1);
        owner.request(GAME_OPERATION_LAST_HANDS);
        const auto hands = owner.take<hand::TableRoundInfoResp>(MSG_GET_GAMERECORD_RESP);
        QCOMPARE(hands.totalround(), 1);
        QCOMPARE(numbersIn(hands.roundinfos(0).roundinfo(), &hand::PlayerRoundInfo::score), (Numbers{-10, 10}));
    }

    void anApplicationOutlastsARestart()
    {
        QTemporaryDir folder;
        {
            Evening evening({}, {.dataFolder = folder.path()});
            evening.guest.operate(GAME_SIT_DOWN, 2);
            evening.guest.operate(GAME_BUY_IN, 300);
        }
        QuietHall hall({.dataFolder = folder.path()});
        TableClient owner(hall, "owner"), guest(hall, "guest");
        Room &room = *hall.rooms().roomOf(guest.userId());
        // Coming back brings the owner the list again; without it he would not know of the
        // application. At 59 seconds his yes is still in time.
        owner.comeBack();
        QCOMPARE(applicantsToldTo(owner), Numbers{guest.userId()});
        Clock::advance(59s);
        owner.request(GAME_OPERATION_ANSWER_BUY_IN, 1, guest.userId());
        QCOMPARE(room.state().chipsOf(guest.userId()), 300);
        QCOMPARE(room.appliedFor(guest.userId()), 0);
    }

    void chipsPromisedInMidHandOutlastARestart()
    {
        QTemporaryDir folder;
        {
            Evening evening({.maxBuyIn = 2000}, {.dataFolder = folder.path()});
            evening.startWithGuest();
            evening.owner.operate(GAME_BUY_IN, 300); // he needs nobody's yes
            evening.guest.operate(GAME_BUY_IN, 400);
            evening.owner.request(GAME_OPERATION_ANSWER_BUY_IN, 1, evening.guest.userId());
            // The approved chips wait until the hand is over, so the stack still shows 1000 less
            // the ante.
            QCOMPARE(evening.room.state().chipsOf(evening.guest.userId()), 990);
        }
        QuietHall hall({.dataFolder = folder.path()});
        const RoomState &room = hall.rooms().allRooms().front()->state();
        // The void hand returns the ante of 10 and the promised chips are added: 1000 and 300 for
        // the owner, 1000 and 400 for the guest.
        QCOMPARE(room.chipsOf(room.playerAt(1)), 1300);
        QCOMPARE(room.chipsOf(room.playerAt(2)), 1400);
    }

    void aRestartForgetsFinishedRoomsThatNobodyEntered()
    {
        QTemporaryDir folder;
        std::set<RoomNumber> kept;
        {
            QuietHall hall({.dataFolder = folder.path()});
            const UserId owner = hall.accounts().createBot().id;
            // Disbanded before anyone entered, so this is the one room to be forgotten. The others
            // stay: one that was visited, one still open and one with past players.
            hall.rooms().open(owner).disband(owner);
            Room &visited = hall.rooms().open(owner);
            hall.rooms().enter(owner, visited.number());
            visited.disband(owner);
            kept = {visited.number(), hall.rooms().open(owner).number(),
                    hall.rooms().addPast({owner, hall.accounts().createBot().id}, Clock::sinceEpoch(), 1).number()};
        }
        // The second start reads what the first one stored, which shows that clearing up did not
        // lose a room worth keeping.
        for (int start = 0; start < 2; ++start) {
            QuietHall hall({.dataFolder = folder.path()});
            std::set<RoomNumber> found;
            for (const Room *room : hall.rooms().allRooms())
                found.insert(room->number());
            QCOMPARE(found, kept);
        }
    }

    void whoWasLetIntoAClubIsToldAlsoAfterARestart()
    {
        QTemporaryDir folder;
        {
            QuietHall hall({.dataFolder = folder.path()});
            const UserId id = hall.accounts().create("guest:me").id;
            Club &club = *hall.clubs().found(hall.accounts().createBot().id, {.name = "Friday"});
            hall.clubs().apply(club, id);
            // Room 0 stands for the application to join the club itself. It is granted while the
            // applicant is not connected, so he cannot be told until later.
            hall.clubs().decide(club, club.owner, club.waiting(id, 0)->id, true);
        }
        QuietHall hall({.dataFolder = folder.path()});
        TableClient me(hall, "me");
        // The first query after the restart brings the news, the second must not repeat it. The
        // inbox is cleared in between so that only new frames are counted.
        for (const int told : {1, 0}) {
            me.send(ClubCommands::TE_CLUB_QUERYlIST_REQ);
            me.sync();
            QCOMPARE(me.count(ClubCommands::MSG_CLUB_PUSH_EVENT), told);
            me.inbox().clear();
        }
    }

    void aMemberLastPlayedInHisOwnLastHand()
    {
        QuietHall hall;
        TableClient owner(hall, "owner"), guest(hall, "guest"), other(hall, "other");
        Club &club = *hall.clubs().found(owner.userId(), {.name = "Friday"});
        hall.clubs().admit(club, guest.userId());
        hall.clubs().admit(club, other.userId());
        Room &room = hall.rooms().open(owner.userId(), {}, club.id);
        owner.settleIn(room, 1);
        guest.settleIn(room, 2);
        other.settleIn(room, 3);
        owner.operate(GAME_START);
        guest.operate(GAME_PACK);
        other.operate(GAME_PACK);
        // He gets up between the two hands. The second is played by the other two alone and ends
        // when the owner packs.
        guest.operate(GAME_STAND_UP);
        Clock::advance(10s);
        owner.operate(GAME_PACK);

        const std::vector<HandRecord> &hands = room.state().records;
        QCOMPARE(hands.size(), 2);
        const auto lastPlayed = [&](const TableClient &player) {
            return Seconds(hall.clubs().news().statusOf(club, player.userId()).lastplayclubtabletime());
        };
        // The club status holds whole seconds, so the end of each hand is rounded down before
        // comparing. The guest's time is that of the first hand, although the table played on
        // without him.
        QCOMPARE(lastPlayed(guest), std::chrono::floor<Seconds>(hands[0].endedAt));
        QCOMPARE(lastPlayed(other), std::chrono::floor<Seconds>(hands[1].endedAt));

        room.end();
        game::GetVipRoomListMsg firstPage;
        firstPage.set_pageindex(1);
        guest.send(SocketConfig::MSG_GET_VIP_ROOM_RECORD, SubGameConfig::GAME_ID, firstPage);
        const auto career = guest.take<game::GetVipRoomListMsgAck>(SocketConfig::MSG_GET_VIP_ROOM_RECORD_ACK);
        // His own record follows the same rule, here to the millisecond: it ends with his last
        // hand and not with the room.
        QCOMPARE(Milliseconds(career.record(0).endtime()), hands[0].endedAt);
    }

    void whoseHandARestartMadeVoidIsToldOnce()
    {
        using SocketConfig::MSG_GAME_SEND_SCROLL_MES;
        QTemporaryDir folder;
        // The temporary is destroyed at the end of this statement, which closes the hall in the
        // middle of the hand.
        Evening({}, {.dataFolder = folder.path()}).startWithGuest();
        {
            // A start that nobody visits must not use up the notice; it has to wait for the player
            // through one more restart.
            QuietHall hall({.dataFolder = folder.path()}); // nobody comes back to this one
        }
        QuietHall hall({.dataFolder = folder.path()});
        TableClient owner(hall, "owner");
        owner.comeBack();
        const Frame notice = owner.takeFrame(MSG_GAME_SEND_SCROLL_MES);
        QCOMPARE(notice.gameId, SubGameConfig::GAME_ID);
        QVERIFY(parseBody<kyd_gameconfig_pb::ScrollMsg>(notice)->msg().starts_with("Hand void"));
        // Once he has been told, coming back again brings no second notice.
        owner.comeBack();
        QCOMPARE(owner.count(MSG_GAME_SEND_SCROLL_MES), 0);
    }
};

QTEST_GUILESS_MAIN(RoomsTest)
#include "RoomsTest.moc"
