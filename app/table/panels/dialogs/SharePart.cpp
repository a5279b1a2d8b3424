/*
 * Puts together a title, a text and a link, hands them to the chat app for a chat or for the
 * circle of friends, and then closes the panel. Text and link come from the parameters in m_data,
 * with an entry of the text table as fallback.
 */
#include "table/panels/dialogs/SharePart.h"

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
    return parameterOr(WEIXIN_SHARE_CONTENT, "wx_one_friend");
}

QString SharePart::GetShareURL(const QString &system) const
{
    // Any system other than exactly "ios" gets the Android link, and both links share one
    // fallback.
    return parameterOr(system == "ios" ? WEIXIN_SHARE_URL_IOS : WEIXIN_SHARE_URL_ANDROID, "share_weixin_android_url");
}

void SharePart::OnShareToWXButtonClick()
{
    click();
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

QString SharePart::parameterOr(int paraId, const QString &defaultKey) const
{
    QString value = text(defaultKey);
    // There is no early exit, so of several entries with the same id the last one that has a value
    // wins. A value that is set but empty still replaces the fallback.
    for (const ShareSheetData::Parameter &parameter : m_data.gameConfigList) {
        if (parameter.paraId == paraId && parameter.valueStr)
            value = *parameter.valueStr;
    }
    return value;
}
