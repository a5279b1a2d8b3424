// One client leaves the lobby and comes back again and again, by the clicks that a player makes.

#include "Figures.h"
#include "hall/Hall.h"
#include "shell/Stage.h"
#include "support/Patience.h"
#include "support/RoomSteps.h"

#include <QGuiApplication>

namespace {

// Done before each of the two measurements, since each kind of round fills caches of its own.
constexpr int roundsToWarmUp = 20; // fill the caches of types, pictures and letters
constexpr int rounds = 200;

bool isInLobby(TestClient &client)
{
    return client.scene() == "PlatformLobbyPart";
}

bool visitTable(TestClient &client, qint64 room)
{
    // The room must be joined before it can be left; if joining fails, the second step is skipped
    // and the round counts as stuck.
    return joinRoom(client, room) && leaveRoom(client);
}

bool visitClub(TestClient &client)
{
    return client.click("btn_club") && client.click("club_1") && client.click("ClubHomeLayer/back_btn");
}

bool visitLogin(TestClient &client)
{
    client.app().logoutAccount();
    // Logging out leaves the client outside the lobby, and this brings it back, so each round
    // starts where the last one ended.
    client.reachLobby();
    return isInLobby(client);
}

QString growthOver(hall::Hall &hall, TestClient &client, const std::function<bool()> &round)
{
    const auto memoryAfter = [&](int count) {
        for (int done = 0; done < count; ++done) {
            require(round() && client.awaitWebReplies(), "stuck at: " + client.texts().join(" | "));
            // Hall and client share this process, so requests kept by the hall would show up as
            // growth of the client.
            hall.levers().forgetRequests();
            pass(1s);
        }
        return Memory::now();
    };
    // The snapshot must be taken before the next call, which goes on with the same client. So the
    // growth covers rounds 21 to 220, and the first 20 don't count.
    const Memory before = memoryAfter(roundsToWarmUp);
    return before.growthTo(memoryAfter(rounds));
}

} // namespace

int main(int argc, char **argv)
{
    const QGuiApplication application(argc, argv);
    quietenLog();
    Clock::setStopped(true);
    hall::Hall hall({.sampleClubs = true});
    TestClient client(hall, {.windowSize = Stage::designSize});
    // The owner's id comes from reaching the lobby, so this one line also puts the client where
    // the first round expects it.
    const qint64 room = hall.rooms().open(client.reachLobby()).number();

    const QString table = growthOver(hall, client, [&] { return visitClub(client) && visitTable(client, room); });
    const QString login = growthOver(hall, client, [&] { return visitLogin(client); });
    std::printf("scenes: %d times to a club's home, a table and back: %s; to the login and back: %s (aim: flat)\n",
                rounds, qPrintable(table), qPrintable(login));
}
