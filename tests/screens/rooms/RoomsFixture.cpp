/*
 * Carries out the steps that the room tests share: it brings a client to the lobby, reads texts
 * and numbers off its screens, and opens rooms owned by bots in the hall.
 */
#include "RoomsFixture.h"

#include "model/account/GameUser.h"
#include "model/texts/LangUtil.h"

Player::Player(const hall::Hall &hall, const StartOptions &options) : TestClient(hall, options)
{
    reachLobby();
}

hall::UserId Player::id()
{
    return hall::UserId(app().getGameUser().uid());
}

QString Player::text(const QString &key)
{
    return app().texts().text(key);
}

QString Player::errorText(int code)
{
    return app().texts().getServerError(code);
}

QString Player::dialled()
{
    QString digits;
    for (int place = 1; place <= 6; ++place)
        digits += textOf(QString("text_number_%1").arg(place));
    return digits;
}

qint64 Player::tableNumber()
{
    // Everything but the digits is dropped, so "No. 012 345" gives 12345. Where no digits are left
    // the conversion fails and yields 0.
    return textOf("table_id_txt").remove(QRegularExpression("\\D")).toLongLong();
}

hall::Room &RoomsFixture::strangersRoom(const hall::RoomTerms &terms)
{
    const hall::UserId stranger = hall().accounts().createBot().id;
    hall::Room &room = hall().rooms().open(stranger, terms);
    hall().rooms().enter(stranger, room.number());
    return room;
}

qint64 RoomsFixture::roomOf(Player &player)
{
    const hall::Room *room = hall().rooms().roomOf(player.id());
    return room ? room->number() : 0;
}
