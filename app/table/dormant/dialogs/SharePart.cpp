/*
 * Builds the invitation from the game parameters it was activated with, falling back to the
 * language texts, and hands it to the chat app. Both share buttons close the panel straight after
 * the call, without waiting for a result.
 */
#include "table/dormant/dialogs/SharePart.h"

#include "device/NativeBridge.h"
#include "device/social/ChatApp.h"
#include "model/setup/ClientParamConfig.h"
#include "shell/MyApp.h"

using namespace ClientParamConfig;

QString SharePart::GetShareTitle() const
{
    return text("game_title_yi_chang");
}

QString SharePart::GetShareContent() const
{
    return gameParameter(m_data.gameConfigList, WEIXIN_SHARE_CONTENT).value_or(text("wx_one_friend"));
}

QString SharePart::GetShareURL(const QString &system) const
{
    return CreateShareURL(app().texts(), m_data.gameConfigList, system);
}

void SharePart::OnShareToWXButtonClick()
{
    click();
    // A share to a friend carries no title; the one to the circle of friends below does.
    app().bridge().chatApp().ShareToWX(ChatApp::Kind::Text, {.text = GetShareContent(), .url = GetShareURL()},
                                       app().texts());
    deactivate();
}

void SharePart::OnShareToWxCirleOfFriendButtonClick()
{
    click();
    app().bridge().chatApp().shareToWxCirleOfFriend({GetShareTitle(), GetShareContent(), GetShareURL()});
    deactivate();
}

void SharePart::OnCloseButtonClick()
{
    click();
    deactivate();
}
