/*
 * Puts players, clubs, tables and applications into the hall directly, so that a test starts from
 * a known state and uses the screens only for what it checks. The hall's calls go round the
 * client, so some helpers pause before a test looks at the screen again.
 */
#include "ClubsFixture.h"

// Reaching the lobby yields the id, so the base class must be ready first. The name can only be
// set after that first login.
ClubPlayer::ClubPlayer(hall::Hall &hall, const QString &name, StartOptions options)
    : TestClient(hall, std::move(options)), id(reachLobby())
{
    hall.accounts().change(id, [&](hall::Account &account) { account.name = name; });
    pass(1s);
}

bool ClubPlayer::search(const QString &words)
{
    QQuickItem *field = item("TextField_Search");
    return field && field->setProperty("text", words) && click("btn_search");
}

bool ClubPlayer::enterName(const QString &name)
{
    if (!click("TextField_name"))
        return false;
    // Without this the typed name would be added to the suggested one instead of replacing it.
    QMetaObject::invokeMethod(item("TextField_name"), "selectAll");
    type(name);
    return true;
}

void ClubPlayer::scrollToEnd(const QString &list)
{
    QMetaObject::invokeMethod(item(list), "positionViewAtEnd");
    settle();
}

hall::Club &ClubsFixture::found(hall::UserId owner, const QString &name)
{
    return *hall().clubs().found(owner, {.name = name, .summary = "Cards after work"});
}

void ClubsFixture::join(ClubPlayer &player, hall::Club &club)
{
    hall().clubs().apply(club, player.id);
    // The application must have been entered by now, since the result of waiting() is
    // dereferenced.
    hall().clubs().decide(club, club.owner, club.waiting(player.id, 0)->id, true);
    settle();
    QVERIFY(player.agree());
}

hall::UserId ClubsFixture::newNamed(const QString &name)
{
    const hall::UserId id = newBot();
    hall().accounts().change(id, [&](hall::Account &account) { account.name = name; });
    return id;
}

hall::Club &ClubsFixture::foundFull(hall::UserId owner, const QString &name)
{
    hall::Club &club = found(owner, name);
    const hall::UserId member = newNamed("Member of " + name);
    hall().clubs().apply(club, member);
    hall().clubs().decide(club, owner, club.waiting(member, 0)->id, true);
    hall().clubs().apply(club, newNamed("Applicant of " + name));
    hall().rooms().open(owner, {.name = "Table of " + name}, club.id);
    hall().rooms().addPast({owner, member}, Clock::sinceEpoch() - 1h, 2, {.name = "Record of " + name}, club.id);
    return club;
}
