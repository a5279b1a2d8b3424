/*
 * Kills the hall program at random moments, evening after evening on the same data folder, and
 * checks that the accounts, rooms and clubs on disk still agree. prepare() fills the folder
 * through a Hall in this process, which is gone when the function returns, so that the program
 * finds the files free. Each evening a newcomer founds a club and the host takes some steps at his
 * table; after the kill addUp() reads the files directly.
 */
#include "Program.h"
#include "TableClient.h"
#include "protocol/ClubMessages.h"

#include <QTemporaryDir>
#include <random>
#include <thread>

using namespace hall;
using namespace TableOperations;

namespace {

constexpr int evenings = 25;
constexpr int longestStep = 1000; // microseconds

/// Coins become chips, a hand begins, and what is left of the chips becomes coins.
constexpr std::pair<int, qint64> steps[] = {
    {GAME_SIT_DOWN, 1}, {GAME_BUY_IN, 500}, {GAME_START, 0}, {GAME_STAND_UP, 0}};

/// The host has a room in which a bot waits for him.
UserId prepare(const QString &folder)
{
    Hall hall({.dataFolder = folder});
    const UserId host = hall.accounts().create("guest:host").id;
    Room &room = hall.rooms().open(host);
    hall.rooms().enter(host, room.number());
    hall.rooms().addScriptedBot(room, 2, 1000);
    return host;
}

void foundClub(HallClient &client)
{
    create_pb::ClubCreateMsg form;
    form.set_name("Night Owls");
    client.send(ClubCommands::MSG_CLUB_CREATE_REQ, SocketConfig::GAME_ID, form);
    // Once the hall has confirmed the club it has to survive the kill, as addUp() expects one for
    // each newcomer.
    client.takeFrame(ClubCommands::MSG_CLUB_CREATE_ACK);
    client.sync();
}

void addUp(const QString &folder, int newcomers)
{
    DataFolder data(folder);
    const Accounts accounts(data, {});
    int people = 0;
    Chips surplus = 0;
    for (const UserId id : accounts.ids()) {
        people += !accounts.find(id)->isBot();
        // Coins may only change places: a host who buys 500 chips is 500 below the start here, and
        // the 500 in his purse below bring the sum back to 0. Bots count in this sum, though not
        // as people.
        surplus += accounts.find(id)->gold - Accounts::startingGold;
    }
    for (const RoomState &room : RoomStore(data).loadAll()) {
        for (const auto &[id, purse] : room.purses)
            surplus += purse.chips;
    }
    QCOMPARE(surplus, 0);
    QCOMPARE(people, 1 + newcomers);
    // The clubs made by --sample-clubs are left out.
    QCOMPARE(std::ranges::count(ClubBook(data).all(), false, &Club::isSample), newcomers);
}

} // namespace

class HallKilledTest : public QObject {
    Q_OBJECT

private slots:
    /// Each evening ends with a kill while the hall is at the host's last step.
    void accountsCoinsAndClubsAddUp()
    {
        // Logged so that a failing run's draws can be repeated; the timing of the processes can't
        // be.
        const quint32 seed = std::random_device()();
        qInfo() << "seed" << seed;
        std::mt19937 random(seed);
        const auto draw = [&random](int most) { return std::uniform_int_distribution(0, most)(random); };

        const QTemporaryDir folder;
        const UserId hostId = prepare(folder.path());
        // A failed check in addUp() returns only from addUp(), so the loop has to ask for itself
        // whether to stop.
        for (int evening = 1; evening <= evenings && !QTest::currentTestFailed(); ++evening) {
            Program hall(HALL_PROGRAM, {"--port", "0", "--data", folder.path(), "--bots", "4", "--sample-clubs"});
            QVERIFY(hall.prints(R"(listening on [\d.]+:(\d+),)"));
            const quint16 port = hall.captured(1).toUShort();
            TableClient newcomer(port, QString("newcomer %1").arg(evening));
            foundClub(newcomer);
            TableClient host(port, "host");
            QCOMPARE(host.userId(), hostId);

            // draw(5) gives 0 to 5, so last is odd, from 1 to 11, and its remainder by 4 is 1 or
            // 3: the buying in or the standing up.
            const int last = 1 + 2 * draw(5); // chips come or go with it
            for (int step = 0; step <= last; ++step) {
                const auto &[operation, value] = steps[step % std::size(steps)];
                // Only the last step is begun without being completed here, so that the kill can
                // fall before, during or after the hall's work on it.
                step < last ? host.operate(operation, value) : host.startToOperate(operation, value);
            }
            std::this_thread::sleep_for(std::chrono::microseconds(draw(longestStep)));
            hall.kill();
            addUp(folder.path(), evening);
        }
    }
};

QTEST_GUILESS_MAIN(HallKilledTest)
#include "HallKilledTest.moc"
