/*
 * Shows the user's data on the More page and opens other Parts by name. Name and photo are copied
 * in prepare(), while gold() reads the user afresh at each call, so the gold event needs only to
 * emit goldChanged for the layout to ask again.
 */
#include "screens/lobby/LobbyMorePart.h"

#include "model/account/GameUser.h"
#include "shell/EventLobby.h"
#include "shell/MyApp.h"

LobbyMorePart::LobbyMorePart(PartBase *owner) : LobbyPage(owner, "Lobby/LobbyMoreLayer")
{
    listen(EventLobby::EVENT_LOBBY_GOLD_UPDATE, &LobbyMorePart::goldChanged);
}

QString LobbyMorePart::gold() const
{
    return QString::number(app().getGameUser().gold());
}

QString LobbyMorePart::version() const
{
    return text("version_text", {app().appVersion()});
}

void LobbyMorePart::onUserClick()
{
    click();
    openPart("MyProfilePart");
}

void LobbyMorePart::onShopClick()
{
    click();
    openPart("ShopPart");
}

void LobbyMorePart::onSettingClick()
{
    click();
    openPart("SettingPart");
}

void LobbyMorePart::prepare(const std::any &)
{
    m_name = app().getGameUser().shownName();
    m_photo = app().getGameUser().photo();
    emit userInfoChanged();
}
