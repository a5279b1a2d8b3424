/*
 * Runs a whole hall with bots under a clock that the tests advance by hand, and checks when bots
 * sit down, make room for people and stop playing. Company gives the shorter tests a room with one
 * person in it, while the two long tests set up their own hall and play hundreds of hands. Those
 * two lean on surplus(), which has to stay at zero after each step, since chips may only move
 * between accounts, purses and the pot.
 */
#include "TableClient.h"
#include "hall/rooms/Distances.h"

using namespace hall;
using namespace TableCommands;
using namespace TableOperations;

namespace {

/// A person has created a room and sat down, in a hall with four bots at a human pace.
struct Company {
    Company()
    {
        hall.rooms().setPace({});
        owner.settleIn(room, 1);
    }

    qint64 seated() const { return seatCount - std::ssize(room.state().freeSeats()); }
    void finishHand()
    {
        owner.operate(GAME_PACK);
        // The limit of 300 simulated seconds keeps a hand that doesn't end from hanging the test.
        for (int second = 0; second < 300 && room.state().hand; ++second)
            Clock::advance(1s);
    }

    QuietHall hall{{.bots = 4}};
    TableClient owner{hall, "owner"};
    Room &room = hall.rooms().open(owner.userId());
};

/// What all accounts and the room hold beyond the gold that the accounts began with.
Chips surplus(QuietHall &hall, const RoomState &room)
{
    // A buy-in of 1000 takes 1000 from an account's gold and adds it to its chips, so the sum
    // stays at 0. An account created in the middle of a test adds 0 as well.
    Chips sum = room.pot();
    for (const UserId id : hall.accounts().ids())
        sum += hall.goldOf(id) + room.chipsOf(id) - Accounts::startingGold;
    return sum;
}

} // namespace

class BotsTest : public QObject {
    Q_OBJECT
private slots:
    void theyAreLocatedAndFarApart()
    {
        Company company;
        Clock::advance(4s);
        const auto pairs = distancesIn(company.room.state(), company.hall.accounts());
        // Four members make 4 * 3 / 2 = 6 pairs; all five at the table would make ten.
        QCOMPARE(std::ssize(pairs), 6);
        QVERIFY(std::ranges::none_of(pairs, &Distance::isTooClose));
    }

    void theyJoinAPersonOneByOne_andWaitForTheDealToBeShown()
    {
        Company company;
        Clock::advance(999ms);
        QVERIFY(company.seated() <= 2);
        Clock::advance(3s + 1ms);
        QCOMPARE(company.seated(), 5);
        QCOMPARE(company.owner.count(MSG_BUY_IN_INFO), 0);

        company.owner.operate(GAME_START);
        QCOMPARE(company.room.state().pot(), 50);
        // The deal takes 2 s, 360 ms for each of the five players and 450 ms, 4250 ms in all. No
        // bot may act in the first second after it, and by the end of the next second one must
        // have.
        Clock::advance(2s + 5 * 360ms + 450ms + 1s - 1ms);
        QCOMPARE(company.owner.count(MSG_PLAYER_OPERATION_NOTIFY), 0);
        Clock::advance(1s);
        QVERIFY(company.owner.count(MSG_PLAYER_OPERATION_NOTIFY) > 0);
    }

    void noTwoAtATableHaveTheSameFace()
    {
        Company company;
        const auto headOf = [&](const Member &member) { return company.hall.accounts().find(member.id)->head; };
        const auto countFaces = [&] {
            std::set<QString> faces;
            std::ranges::transform(company.room.state().members, std::inserter(faces, faces.end()), headOf);
            return faces.size();
        };
        TableClient early(company.hall, "early");
        early.enter(company.room.number());
        constexpr int untilFacesRepeat = WebPaths::headCount - 2;
        for (int other = 0; other < untilFacesRepeat; ++other)
            company.hall.accounts().createBot();
        Clock::advance(5s);
        // The onlooker costs one bot its place: the owner, early and three bots are five members,
        // so five faces mean that no two are alike.
        QCOMPARE(countFaces(), 5U);

        company.room.sit(early.userId(), company.room.state().freeSeats().front());
        TableClient late(company.hall, "late");
        // Giving late the face of somebody present, before he enters, forces a clash that the bots
        // have to resolve.
        company.hall.accounts().change(
            late.userId(), [&](Account &account) { account.head = headOf(company.room.state().members.back()); });
        late.enter(company.room.number());
        Clock::advance(5s);
        QCOMPARE(company.room.state().members.size(), 5U);
        QCOMPARE(countFaces(), 5U);
    }

    void oneGivesItsSeatToAPerson()
    {
        Company company;
        TableClient early(company.hall, "early"), late(company.hall, "late");
        Clock::advance(5s);
        early.enter(company.room.number());
        Clock::advance(5s);
        // Looking on is enough to make a bot leave, so a seat is free before the person asks for
        // one.
        QCOMPARE(company.seated(), 4);
        early.settleIn(company.room, company.room.state().freeSeats().front());

        company.owner.operate(GAME_START);
        late.enter(company.room.number());
        Clock::advance(1s);
        // Nobody gives up a seat during a hand: late's arrival takes effect only once the hand is
        // over.
        QCOMPARE(company.seated(), 5);
        early.operate(GAME_PACK);
        company.finishHand();
        QCOMPARE(company.seated(), 4);

        late.request(GAME_OPERATION_PLAYER_LEFT_TABLE);
        Clock::advance(1s);
        QCOMPARE(company.seated(), 5);
    }

    void theyDoNotPlayOnAmongThemselves()
    {
        Company company;
        const RoomState &state = company.room.state();
        Clock::advance(5s);
        company.owner.operate(GAME_START);
        company.owner.disconnect();
        // The hall notices the lost connection only when the event loop runs, so the clock has to
        // wait for that.
        QVERIFY(runUntil([&] { return company.hall.switchboard().onlinePlayers().isEmpty(); }));
        Clock::advance(10min);
        // The hand under way is finished and recorded, but no other follows without a person.
        QCOMPARE(std::ssize(state.records), 1);

        TableClient again(company.hall, "owner");
        again.comeBack();
        QVERIFY(state.hand);
        again.request(GAME_OPERATION_PLAYER_LEFT_TABLE);
        Clock::advance(10min);
        QCOMPARE(std::ssize(state.records), 2);
        QVERIFY(state.members.empty());
        QCOMPARE(surplus(company.hall, state), 0);
    }

    // Qt Test calls this slot first, then runs the test of the same name once for each row.
    void aLongEveningLosesNoChipAndNeverStalls_data()
    {
        QTest::addColumn<Chips>("ante");
        QTest::addColumn<bool>("leavesGaps");
        QTest::newRow("deep stacks, human pace") << Chips(10) << true;
        QTest::newRow("short stacks, no gaps") << Chips(100) << false;
    }
    void aLongEveningLosesNoChipAndNeverStalls()
    {
        QFETCH(Chips, ante);
        QFETCH(bool, leavesGaps);
        constexpr size_t hands = 1000;
        QuietHall hall({.bots = 4});
        hall.rooms().setPace({leavesGaps, 4s});
        TableClient owner(hall, "owner");
        Room &room = hall.rooms().open(owner.userId(), {.ante = ante, .duration = 100h, .roundLimit = 5});
        const RoomState &state = room.state();
        owner.settleIn(room, 1);
        Clock::advance(5s);
        owner.operate(GAME_STAND_UP); // he looks on
        owner.operate(GAME_START);

        QMap<qint64, int> operations;
        Milliseconds turnEndsAt = Milliseconds::max();
        // Each pass must add a record, so there are at most 1000 passes of two minutes, about 33
        // hours, well within the room's 100.
        while (state.records.size() < hands) {
            const size_t played = state.records.size();
            bool isSound = true;
            Clock::advance(2min, [&] {
                // std::exchange returns the deadline noted at the previous call and stores the
                // present one, so a turn that lasts until its deadline is caught. Without an actor
                // there is none, hence max().
                isSound &= Clock::now() < std::exchange(turnEndsAt, state.actor() ? state.turnOpensAt + turnTime
                                                                                  : Milliseconds::max());
                const auto isInDebt = [&](const Member &member) { return state.chipsOf(member.id) < 0; };
                isSound &= surplus(hall, state) == 0 && std::ranges::none_of(state.members, isInDebt);
            });
            // QVERIFY returns from the function it stands in, so inside the lambda it would end
            // only that call. The flag carries the result out, and once false it stays false.
            QVERIFY(isSound);
            QVERIFY(state.records.size() > played);
            for (int left = owner.count(MSG_PLAYER_OPERATION_NOTIFY); left > 0; --left)
                ++operations[owner.takeAction().opttype()];
            owner.inbox().clear();
        }
        for (const int operation :
             {GAME_SEE, GAME_BLIND, GAME_CHAAL, GAME_PUT_IN, GAME_PACK, GAME_SIDE_SHOW, GAME_SHOW, GAME_ALL_IN})
            QVERIFY2(operations[operation] > 0, qPrintable(QString::number(operation, 16)));

        // Ending the room must empty each purse without changing the sum.
        room.end();
        QCOMPARE(surplus(hall, state), 0);
        QVERIFY(std::ranges::all_of(state.purses, [](const auto &entry) { return entry.second.chips == 0; }));
    }

    void norDoPlayersWhoDoAnythingAtAnyTime()
    {
        constexpr int operations[] = {GAME_SIT_DOWN, GAME_SIT_DOWN, GAME_SEE,       GAME_BLIND,  GAME_CHAAL,
                                      GAME_PUT_IN,   GAME_SHOW,     GAME_SIDE_SHOW, GAME_ALL_IN, GAME_AUTO_FOLLOW,
                                      GAME_PACK,     GAME_STAND_UP, GAME_START,     GAME_PAUSE,  GAME_START};
        QuietHall hall({.bots = 1});
        hall.rooms().setPace({});
        const UserId owner = hall.accounts().create("guest:owner").id; // a bot joins people only
        Room &room = hall.rooms().open(owner, {.ante = 50, .duration = 100h, .minBuyIn = 40, .roundLimit = 2});
        const RoomState &state = room.state();
        std::vector<UserId> players{owner};
        std::generate_n(std::back_inserter(players), 4, [&] { return hall.rooms().addScriptedBot(room); });

        // The fixed seed gives the same numbers on each run, so a failure can be repeated.
        std::mt19937 random(7);
        for (int step = 0; step < 200'000; ++step) {
            const UserId id = players[random() % players.size()];
            hall.rooms().enter(id, room.number());
            // The branches are tried in turn: 1% of the steps leave, 9.9% ask for 40 to 239 chips,
            // about 18% answer a request, whether or not there is one, and the remaining 71% try
            // an operation, allowed or not.
            if (random() % 100 == 0)
                room.leave(id);
            else if (random() % 10 == 0)
                room.operate(id, GAME_BUY_IN, 40 + random() % 200);
            else if (random() % 5 == 0)
                room.answerBuyIn(owner, id, random() % 4 > 0);
            else
                room.operate(id, operations[random() % std::size(operations)], 1 + random() % seatCount);
            Clock::advance(Milliseconds(random() % 500));
            QCOMPARE(surplus(hall, state), 0);
            QVERIFY(state.chipsOf(id) >= 0);
        }
        // Guards against a run in which nearly everything was refused and the checks above proved
        // little.
        QVERIFY(state.records.size() > 500);
        room.end();
        QCOMPARE(surplus(hall, state), 0);
    }
};

QTEST_GUILESS_MAIN(BotsTest)
#include "BotsTest.moc"
