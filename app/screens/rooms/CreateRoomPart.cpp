/*
 * Loads the choices for a new room, stores them again at Start and turns them into one creation
 * request. prepare() reads the stored JSON, getChoiceData() gathers it again, and sendCreation()
 * reads the same keys, so the three must agree. A club's room is requested at once and the dialog
 * closes. A private one goes out with EVENT_LOBBY_CREATE_ROOM as a callback, and the form stays in
 * its starting state until EVENT_LOBBY_ENTRY_ENDED.
 */
#include "screens/rooms/CreateRoomPart.h"

#include "kyd_newCreateTable.pb.h"
#include "model/account/GameUser.h"
#include "model/account/Settings.h"
#include "model/games/SubGameConfig.h"
#include "model/texts/Format.h"
#include "net/EnterSubGame.h"
#include "net/SocketManager.h"
#include "protocol/RoomEntry.h"
#include "protocol/SocketConfig.h"
#include "screens/rooms/ReportedPosition.h"
#include "shell/EventLobby.h"
#include "shell/MyApp.h"

#include <QJsonDocument>

using namespace EventLobby;

namespace {

/// Of the stored choices.
namespace Key {
// These spellings, "mixmum" and "maxmum" too, are in the settings that players have stored. Under
// another key a stored choice would no longer be found and would read as 0.
constexpr QLatin1String stake("bottom");
constexpr QLatin1String duration("time");
constexpr QLatin1String minBuyIn("mixmum");
constexpr QLatin1String maxBuyIn("maxmum");
constexpr QLatin1String roundLimit("round");
constexpr QLatin1String checksLocation("isChoiceGps");
constexpr QLatin1String name("name");
constexpr QLatin1String nameIsPreset("isPresetName");
} // namespace Key

/// Needs nothing of the dialog, which may have closed by the time the server is ready for it.
void sendCreation(MyApp &app, const QJsonObject &choices, qint64 clubId = 0)
{
    kyd_newCreateTable_pb::NewCreateVipRoomMsg request;
    request.set_gametype(EnterSubGame::gameType);
    request.set_roomid(RoomEntry::privateRoomType);
    request.set_psw(EnterSubGame::psw);
    // A club's room doesn't take its creator in, a private one does.
    request.set_notenter(clubId != 0);
    request.set_roomno(0);
    request.set_clubid(clubId);
    request.set_lobbyclubtype(clubId != 0);
    request.set_maxround(0);
    request.set_showchipslimit(0);

    request.set_roomname(choices[Key::name].toString().toStdString());
    request.set_bottom(choices[Key::stake].toInt());
    request.set_gamedeadtime(choices[Key::duration].toInt());
    request.set_mixbuyin(choices[Key::minBuyIn].toInt());
    request.set_maxbuyin(choices[Key::maxBuyIn].toInt());
    request.set_showturnlimit(choices[Key::roundLimit].toInt());
    request.set_isopengps(choices[Key::checksLocation].toBool());

    // Read on sending and not at Start: a private room is created only once the server has said
    // that he sits in no other.
    const Position position = reportedPosition(app.bridge());
    request.mutable_gpsinfo()->set_latitude(position.latitude);
    request.mutable_gpsinfo()->set_longitude(position.longitude);

    // Goes out before the request, so that EnterSubGamePart already expects a refusal for a club's
    // room. For a private room it is at Step::Create by then, and the event changes nothing.
    app.events().sendEvent(EVENT_LOBBY_ACCEOP_RECONNECT_MSG, true);
    app.getNetManager().sendProtoMsg(request, SocketConfig::REQ_MSG_NEW_CREATE_ROOM, SubGameConfig::GAME_ID);
}

} // namespace

CreateRoomPart::CreateRoomPart(PartBase *owner) : PartBase(owner)
{
    setLayout("Rooms/CreateRoomLayer", Place::Dialog);
    listen(EVENT_LOBBY_ENTRY_ENDED, &CreateRoomPart::onEntryEnded);

    const auto *options = SubGameConfig::getRoomConfigByGameId(SubGameConfig::GAME_ID);
    QList<int> minimums;
    for (const SubGameConfig::BuyIn &row : options->buyin)
        minimums << row.min;
    // A row of buyin holds one minimum and the maximums that go with it. As minimums keeps the
    // order of the rows, the index of the chosen minimum finds its row. Nothing else fills
    // m_maxBuyIn.
    connect(&m_minBuyIn, &RoomOption::chosen, this,
            [this, options] { m_maxBuyIn.offer(options->buyin[m_minBuyIn.index()].max); });

    m_stake.offer(options->bottom);
    m_duration.offer(options->time, text("room_minutes"));
    m_minBuyIn.offer(minimums);
    m_roundLimit.offer(options->maxmum_round);
}

void CreateRoomPart::backEvent()
{
    if (!m_guided)
        deactivate();
}

void CreateRoomPart::onSliderEvent(RoomOption *option, int index)
{
    // The same index again is no new choice, so it makes no click.
    if (index == option->index())
        return;
    click(Sound::None);
    option->choose(index);
}

void CreateRoomPart::onStepClick(RoomOption *option, int index)
{
    click();
    option->choose(index);
}

void CreateRoomPart::onGpsChoiceClick()
{
    click();
    m_checksLocation = !m_checksLocation;
    emit checksLocationChanged();
}

void CreateRoomPart::onStartNormalClick()
{
    click();
    // A name of nothing but spaces counts as empty. Nothing is stored or sent then.
    if (m_name.trimmed().isEmpty())
        return showToast(text("room_not_be_null"));

    const QJsonObject choices = getChoiceData();
    // Stored before anything is sent, so that the choices outlast a refusal. Private and club
    // rooms share them.
    app().settings().setValue(getPartId(), QString(QJsonDocument(choices).toJson(QJsonDocument::Compact)));
    if (m_clubId != 0) {
        sendCreation(app(), choices, m_clubId);
        return deactivate();
    }
    // Set before the event: an entry that ended while the event is handled would otherwise leave
    // the form starting.
    setStarting(true);
    sendEvent(EVENT_LOBBY_CREATE_ROOM,
              CreateRoomConf{SubGameConfig::GAME_ID, [&app = app(), choices] { sendCreation(app, choices); }});
}

void CreateRoomPart::prepare(const std::any &data)
{
    m_clubId = dataOr<CreateRoomData>(data).clubId;
    m_guided = m_clubId != 0 && app().getGameUser().account().isGuidedTo(GuideType::RunClub);
    const QJsonObject stored = QJsonDocument::fromJson(app().settings().value(getPartId()).toByteArray()).object();
    // A preset name is made anew for the present player and language. The default also stands in
    // where no name is stored.
    m_name = stored[Key::nameIsPreset].toBool() ? defaultName() : stored[Key::name].toString(defaultName());
    m_stake.chooseValue(stored[Key::stake].toInt());
    m_duration.chooseValue(stored[Key::duration].toInt());
    // Must come before the maximum, whose values depend on the chosen minimum.
    m_minBuyIn.chooseValue(stored[Key::minBuyIn].toInt());
    m_maxBuyIn.chooseValue(stored[Key::maxBuyIn].toInt());
    m_roundLimit.chooseValue(stored[Key::roundLimit].toInt());
    m_checksLocation = stored[Key::checksLocation].toBool(true);
}

void CreateRoomPart::onEntryEnded()
{
    setStarting(false);
}

/// "Aarav's table". Where that is too long, it is the player's name that gives way, by whole characters.
QString CreateRoomPart::defaultName() const
{
    const QString player = app().getGameUser().name();
    const QString ending = text("de_pai_ju");
    // With "'s table", which has 8 characters, 21 - 8 leaves 13 for the player's name. Trimming
    // removes a space that the cut has left at the end.
    return StringUtils::leftByLength(player, longestName() - int(ending.size())).trimmed() + ending;
}

// The same object is stored and sent, so the next form opens on just what was asked for.
QJsonObject CreateRoomPart::getChoiceData() const
{
    return {{Key::name, m_name.trimmed()},
            {Key::nameIsPreset, m_name == defaultName()}, // which suits neither another player nor another language
            {Key::stake, m_stake.value()},
            {Key::duration, m_duration.value()},
            {Key::minBuyIn, m_minBuyIn.value()},
            {Key::maxBuyIn, m_maxBuyIn.value()},
            {Key::roundLimit, m_roundLimit.value()},
            {Key::checksLocation, m_checksLocation}};
}

void CreateRoomPart::setStarting(bool starting)
{
    m_starting = starting;
    emit startingChanged();
}
