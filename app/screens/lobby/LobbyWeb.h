#pragma once

#include <QJsonObject>
#include <QStringList>
#include <functional>

class PartBase;

/// What the lobby asks of the web services. A request ends with the Part that asked; a reply that fails in any way
/// leaves what was there.
namespace LobbyWeb {

/// The addresses of the adverts' pictures.
void requestSlides(PartBase &asker, std::function<void(const QStringList &)> callback);

/// What a share earns. The service's reply is handed on as it is.
void requestShareConfig(PartBase &asker, std::function<void(const QJsonObject &)> callback);

// The replies to these go into the Account.
void requestShareQrConfig(PartBase &asker);
void requestSharePhotoUrl(PartBase &asker);
void getWeatherInfo(PartBase &asker);

} // namespace LobbyWeb
