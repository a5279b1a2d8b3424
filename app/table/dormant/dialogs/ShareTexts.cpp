/*
 * Composes the title, content and link of an invitation, taking the link from the game parameters
 * where they give one.
 */
#include "table/dormant/dialogs/ShareTexts.h"

#include "model/setup/ClientParamConfig.h"
#include "model/texts/LangUtil.h"

QString CreateShareTitle(const LangUtil &texts, const QString &roomName, qint64 roomNumber)
{
    return texts.text("invite_friend_title", {roomName, roomNumber});
}

QString CreateShareContent(const LangUtil &texts, const QString &roomName, qint64 roomNumber, const SharedRules &rules)
{
    QStringList mode{rules.mode, rules.roundRule, rules.fullTableRule};
    // Empty rules go before the join, so that no stray commas appear: "A", "" and "C" become
    // "A,C".
    mode.removeAll(QString());
    return texts.text("invite_friend_content", {roomName, roomNumber, rules.payment, rules.gameCount, mode.join(',')});
}

QString CreateShareURL(const LangUtil &texts, const GameParameters &gameConfigList, const QString &system)
{
    using namespace ClientParamConfig;
    constexpr char defaultLink[] = "share_weixin_android_url"; // in the texts that all languages share
    // Every system other than "ios" gets the Android link.
    return gameParameter(gameConfigList, system == "ios" ? WEIXIN_SHARE_URL_IOS : WEIXIN_SHARE_URL_ANDROID)
        .value_or(texts.text(defaultLink));
}

std::optional<QString> gameParameter(const GameParameters &gameConfigList, int paraId)
{
    std::optional<QString> value;
    for (const ShareSheetData::Parameter &parameter : gameConfigList) {
        // An entry without a value doesn't wipe out an earlier one: "a" followed by no value
        // yields "a", while "a" followed by "b" yields "b".
        if (parameter.paraId == paraId && parameter.valueStr)
            value = parameter.valueStr;
    }
    return value;
}
