/*
 * Checks what is remembered about a player, his games and his clubs, and which changes are
 * signalled. A Device holds settings in a temporary folder and a user on top of them. Several
 * tests log out and in, or build a second object on the same settings, to tell what lives in the
 * account from what is stored. Club data is tested without a Device.
 */
#include "model/account/ClubDataManager.h"
#include "model/account/GameUser.h"
#include "model/account/Settings.h"
#include "model/games/GameInfoManager.h"

#include <QSignalSpy>
#include <QTemporaryDir>
#include <QTest>

namespace {

struct Device {
    // The settings need the folder and the user needs the settings, so this order must stay.
    QTemporaryDir folder;
    // The folder does not exist yet, so saving has to create it.
    Settings settings{folder.filePath("not/yet/there")};
    GameUser user{settings};

    void logIn(qint64 uid)
    {
        user.update([uid](Account &account) { account.uid = uid; });
    }
};

} // namespace

class PlayerRecordTest : public QObject {
    Q_OBJECT

private slots:
    void onlyWhatDiffersIsSignalled()
    {
        Device device;
        const QSignalSpy profile(&device.user, &GameUser::profileChanged);
        const QSignalSpy gold(&device.user, &GameUser::goldChanged);
        // The amount does not fit into 32 bits. Setting it a second time must stay silent.
        device.user.setGold(5'000'000'000);
        device.user.setGold(5'000'000'000);
        QCOMPARE(gold.size(), 1);
        QCOMPARE(profile.size(), 0);
        // A new uid changes the profile but leaves the gold alone, so only one of the spies counts
        // it.
        device.logIn(7);
        QCOMPARE(gold.size(), 1);
        QCOMPARE(profile.size(), 1);
    }

    void logoutLeavesNothingForTheNextAccount()
    {
        Device device;
        device.user.update([](Account &account) {
            account.uid = 7;
            account.recommenderId = 12;
            account.purchaseGoldData = QJsonArray{1};
        });
        device.user.updateRedPointNumber(RED_TYPE::FEEDBACK, 1);
        device.user.setHistoryAdress(11);
        device.settings.setValue("addressCode", 11);
        // The spies start after the setup, so they count only what clear() signals.
        const QSignalSpy badges(&device.user, &GameUser::redPointChanged);
        const QSignalSpy goods(&device.user, &GameUser::goodsChanged);

        device.user.clear();
        QVERIFY(device.user.account() == Account());
        QVERIFY(device.user.getHistoryAdress().isEmpty());
        QVERIFY(!device.settings.contains("addressCode"));
        QCOMPARE(goods.size(), 1);
        QCOMPARE(badges.size(), 1);
        // The badge is announced with its new number, 0, so that a view can remove it.
        QCOMPARE(badges.first(), QVariantList({QVariant::fromValue(RED_TYPE::FEEDBACK), 0}));
    }

    void theThreeLatestLocationsAreKept()
    {
        Device device;
        // A repeated code moves to the end instead of appearing twice, and 0 is not stored: 11,
        // 22, 33 becomes 11, 33, 22.
        for (const int code : {11, 22, 33, 22, 0})
            device.user.setHistoryAdress(code);
        QCOMPARE(device.user.getHistoryAdress(), QList({11, 33, 22}));
        device.user.setHistoryAdress(44);
        // A fourth code pushes out the oldest, 11. The new user sees the same list because it is
        // read from the settings.
        QCOMPARE(GameUser(device.settings).getHistoryAdress(), QList({33, 22, 44}));
        // A 0 in the second place ends the list, so the 44 behind it is not read either.
        device.settings.setValue("historyAdcode2", 0);
        QCOMPARE(device.user.getHistoryAdress(), QList({33}));
    }

    void theTutorialFlagBelongsToOnePlayer()
    {
        Device device;
        // Without a logged-in player there is nobody to keep the flag for, and the call returns
        // false.
        QVERIFY(!device.user.setLocationTurorialsed(true));
        device.logIn(7);
        QVERIFY(device.user.setLocationTurorialsed(true));
        // Logging out keeps the stored flag: player 8 does not see it, and player 7 finds it
        // again.
        device.user.clear();
        device.logIn(8);
        QVERIFY(!device.user.isLocationTurorialsed());
        device.logIn(7);
        QVERIFY(device.user.isLocationTurorialsed());
    }

    void theGameListIsWrittenToTheDataFolder()
    {
        Device device;
        QCOMPARE(GameInfoManager(device.settings).getGameListVersion(), "1.0.0");
        // The comma and the Hindi letters must survive the ini file, where a bare comma separates
        // list items. The id is stored as text but looked up by number.
        const QJsonObject game{{"subGameId", "526081"}, {"subGameName", "तीन, पत्ती"}};
        GameInfoManager(device.settings).saveGameList({game}, "1.2");

        const QTemporaryDir copy; // within one process, a second reader of the same file would share the first's memory
        // device.settings is still open, so the copy holds the list only if saving wrote it to
        // disk at once.
        QVERIFY(QFile::copy(device.folder.filePath("not/yet/there/settings.ini"), copy.filePath("settings.ini")));
        Settings nextRun(copy.path());
        const GameInfoManager games(nextRun);
        QCOMPARE(games.getGameListVersion(), "1.2");
        QCOMPARE(games.getGameInfo(526081), game);
        QVERIFY(games.getGameInfo(1).isEmpty());
    }

    void aClubsBadgesAddUpAndItsOnlineMembersArePickedOut()
    {
        ClubDataManager clubs;
        clubs.updateClub({.id = 1});
        clubs.updateRedPoint(1, {{RED_POINT_TYPE::APPLY, 2}, {RED_POINT_TYPE::DYNAMIC, 5}});
        // The new APPLY number replaces the old one and DYNAMIC stays: 3 + 5 makes 8.
        clubs.updateRedPoint(1, {{RED_POINT_TYPE::APPLY, 3}});
        QCOMPARE(clubs.getAllRedPoint(1), 8);
        QCOMPARE(clubs.getAllRedPoint(2), 0);

        // Neither the default state of the first member nor KICK counts as online.
        clubs.setMembers(1, {{.playerIndex = 7},
                             {.playerIndex = 8, .online = CLUB_ONLINE_TYPE::ONLINE},
                             {.playerIndex = 9, .online = CLUB_ONLINE_TYPE::KICK}});
        QCOMPARE(clubs.getOnlineMembers(1).size(), 1);
        QCOMPARE(clubs.getOnlineMembers(1)[0].playerIndex, 8);
        QVERIFY(clubs.getOnlineMembers(2).isEmpty());
    }
};

QTEST_GUILESS_MAIN(PlayerRecordTest)
#include "PlayerRecordTest.moc"
