/*
 * Asks the web service for a recommended match and passes the reply to the function given by the
 * screen. Nothing is sent while the screen is inactive, and a failed request or a reply of another
 * form ends silently, so the receiver can't count on being called.
 */
#include "screens/lobby/MatchRecommendDelegate.h"

#include "model/setup/HttpConfig.h"
#include "net/HttpManager.h"
#include "shell/MyApp.h"
#include "shell/PartBase.h"

#include <QJsonDocument>

// The screen is held by reference and must outlive the delegate.
MatchRecommendDelegate::MatchRecommendDelegate(PartBase &screen, Receiver setRecommendInfo)
    : m_screen(screen), m_setRecommendInfo(std::move(setRecommendInfo))
{
}

void MatchRecommendDelegate::requestRecommendInfo() const
{
    if (!m_screen.isActivate())
        return;
    // The callback has its own copy of the receiver, so it doesn't need the delegate when the
    // reply comes.
    const auto handOn = [setRecommendInfo = m_setRecommendInfo](int status, const QByteArray &body) {
        if (const auto reply = QJsonDocument::fromJson(body); status == HTTP_STATE_SUCCESS && reply.isObject())
            setRecommendInfo(reply.object());
    };
    MyApp &app = m_screen.app();
    const QString address = app.httpConfig().url(HttpConfig::RECOMMEND_BTN, "/match/recommend");
    app.http().get("requestRecommendInfo", WebQuery{{"gid", LOBBY_GAME_ID}}.appendedTo(address), m_screen.whileActive(),
                   handOn);
}
