#include "ClubsFixture.h"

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
    hall().clubs().decide(club, club.owner, club.waiting(player.id, 0)->id, true);
    settle();
    QVERIFY(player.agree());
}
