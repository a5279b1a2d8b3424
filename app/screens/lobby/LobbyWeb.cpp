/*
 * Sends the lobby's requests to the web services and sorts the replies. Slides and weather are
 * fetched with GET; the share requests go through askShareService(), which posts the same small
 * JSON body to different addresses. Replies other than the weather pass whenGood() first. What is
 * left goes to the caller's function or, wrapped by intoAccount(), into the Account.
 */
#include "screens/lobby/LobbyWeb.h"

#include "device/NativeBridge.h"
#include "model/Clock.h"
#include "model/account/GameUser.h"
#include "model/setup/HttpConfig.h"
#include "model/texts/Format.h"
#include "net/HttpManager.h"
#include "shell/MyApp.h"
#include "shell/PartBase.h"

#include <QJsonDocument>

namespace {

using Reader = std::function<void(const QJsonObject &reply)>;
using AccountReader = void (*)(Account &, const QJsonObject &reply);

constexpr int mostSlides = 20;
constexpr auto defaultAreaCode = "110101";

/// Passes on only JSON whose member `code` is the number 0.
HttpManager::Callback whenGood(const QString &code, Reader read)
{
    return [code, read = std::move(read)](int status, const QByteArray &body) {
        const QJsonObject reply = HttpManager::jsonOf(status, body);
        // The comparison is with a JSON number: a `code` that is the text "0", or that is missing,
        // fails it, and the reply is dropped without a call to the reader.
        if (reply[code] == 0)
            read(reply);
    };
}

// Turns a function that writes to the Account into a Reader, with the writing done inside
// GameUser::update(). The result refers to the user and not to the asker. An AccountReader is a
// plain function pointer, so the lambdas passed here can't capture anything.
Reader intoAccount(PartBase &asker, AccountReader read)
{
    return [&user = asker.app().getGameUser(), read](const QJsonObject &reply) {
        user.update([&](Account &account) { read(account, reply); });
    };
}

QString addressOf(PartBase &asker, HttpConfig::Service service, const QString &path = {})
{
    return asker.app().httpConfig().url(service, path);
}

void askShareService(PartBase &asker, const QString &tag, const QString &address, Reader read)
{
    const QJsonDocument body(QJsonObject{{"sign", asker.app().deployment().shareConfigSign}});
    asker.app().http().post(tag, address, body.toJson(QJsonDocument::Compact), asker.whileActive(),
                            whenGood("code", std::move(read)), HttpManager::jsonType);
}

} // namespace

void LobbyWeb::requestSlides(PartBase &asker, std::function<void(const QStringList &)> callback)
{
    const auto read = [callback = std::move(callback)](const QJsonObject &reply) {
        QStringList addresses;
        // If `data` is missing or isn't an array, toArray() gives an empty one and the callback
        // gets an empty list. An entry without `picture_url` adds an empty string, which counts
        // towards the limit.
        for (const QJsonValue slide : reply["data"].toArray())
            addresses << slide["picture_url"].toString();
        // mid() takes what there is: of 25 addresses the first 20 are passed on, of 3 all 3.
        callback(addresses.mid(0, mostSlides));
    };
    const QUrl url = WebQuery{{"gid", LOBBY_GAME_ID}}.appendedTo(addressOf(asker, HttpConfig::AD_URL));
    asker.app().http().get("getAdImgList", url, asker.whileActive(), whenGood("code", read));
}

void LobbyWeb::requestShareConfig(PartBase &asker, std::function<void(const QJsonObject &)> callback)
{
    askShareService(asker, "lobbyGetShareConfig", addressOf(asker, HttpConfig::SHARECONFIG, "share/info"),
                    std::move(callback));
}

void LobbyWeb::requestShareQrConfig(PartBase &asker)
{
    const auto read = [](Account &account, const QJsonObject &reply) {
        // Entries are merged by channel: one in the reply replaces the address stored for its
        // channel, and channels that the reply doesn't name keep theirs. The id goes through a
        // QVariant, so it may come as a number or as text; the key is text either way, as
        // shareLobbyPicture() needs for its lookup.
        for (const QJsonValue entry : reply["data"].toArray())
            account.shareQrConfig[plainText(entry["channel_id"].toVariant())] = entry["imgurl"].toString();
    };
    askShareService(asker, "ShareQrConfig", addressOf(asker, HttpConfig::SHARE_QR_CONFIG, "/qrcode/qrcodeconfig"),
                    intoAccount(asker, read));
}

void LobbyWeb::requestSharePhotoUrl(PartBase &asker)
{
    // The value is stored whole, without a look at its form, so the code that reads it must check
    // what it is.
    const auto read = [](Account &account, const QJsonObject &reply) { account.sharePhotoUrl = reply["data"]; };
    askShareService(asker, "SharePhotoUrl", addressOf(asker, HttpConfig::SHARE_PHOTO_URL, "/imgconfig/shareconfig"),
                    intoAccount(asker, read));
}

void LobbyWeb::getWeatherInfo(PartBase &asker)
{
    MyApp &app = asker.app();
    const QString area = app.bridge().getLocality().adCode;
    // An empty area code, as when the device gives no locality, is replaced by the default, so
    // `city` is filled in either case.
    const WebQuery query{{"city", area.isEmpty() ? defaultAreaCode : area},
                         {"key", app.deployment().weatherKey},
                         {"extensions", "all"},
                         {"output", "JSON"}};
    const auto keep = [&user = app.getGameUser()](int status, const QByteArray &body) {
        const QJsonObject reply = HttpManager::jsonOf(status, body);
        // This service reports success by `status` 1 and not by `code` 0, so whenGood() doesn't
        // fit. Through the QVariant both 1 and "1" are accepted; a missing or unreadable value
        // becomes 0, and the weather stored before stays.
        if (reply["status"].toVariant().toInt() != 1)
            return;
        // Reply and time are written in one update, so the time belongs to the weather stored
        // beside it.
        user.update([&reply](Account &account) {
            account.weatherData = reply;
            account.weatherTime = Clock::secondsSinceEpoch();
        });
    };
    app.http().get("getWeatherInfo", query.appendedTo(app.deployment().web.weather + "/v3/weather/weatherInfo"),
                   asker.whileActive(), keep);
}
