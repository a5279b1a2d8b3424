/*
 * Joins the deployment's hosts with fixed paths to form the base addresses of the web services,
 * and completes them on request. The constructor fills the map once, and later only
 * setPurchaseHost changes an entry. Some bases are bare hosts, some end in a slash and some stop
 * inside a query; url() looks at that shape to decide how to append the rest.
 */
#include "model/setup/HttpConfig.h"

#include <QRegularExpression>
#include <QUrl>

HttpConfig::HttpConfig(const Deployment &deployment)
{
    const WebHosts &web = deployment.web;
    const bool isTest = deployment.environment == Environment::Test;
    // The ending of each text matters: one with "?" is only ever lengthened by url(), while the
    // others get a slash where it is needed.
    m_bases = {
        {FACEBOOK_SHARE_URL, {web.socialShare + "/indexx.php"}},
        {AD_URL, {web.adminSite + "/slide-image/get-slide-image"}},
        {NEWS, {web.adminSite}},
        {TASK, {web.webSite + "/"}},
        {MISSIONSHOP, {web.webSite}},
        {FEEDBACK, {web.apiSite + "/"}},
        {HEADPHOTO, {web.apiSite + "/"}},
        {FILELOG, {web.apiSite + "/"}},
        {BINDAGENT, {web.agentSite + "/index.php?"}},
        {USERINFO, {web.agentSite + "/index.php?"}},
        {QUESTIONNAIRE, {web.adminApi + "/"}},
        {SIGNIN, {web.webSite + "/"}},
        {CLUBDATAREPORT, {web.adminSite + "/club-report/index?club_index="}},
        {AGENCY_QRCODE, {web.agentSite}},
        {CLUBONECLICKINVITATION, {web.adminSite + "/kyd-club/index?aid=" + (isTest ? "91" : "43") + "&club_id="}},
        {CLUBQRCODE, {web.activityApi + "/qr-code/load"}},
        {READMATH_SHARE, {web.adminSite + "/kyd-share/index"}},
        {LOTTERYCONFIG, {web.adminApi + "/honor-luck/config"}},
        {LOTTERYRESULT, {web.adminApi + "/honor-luck/click"}},
        {LOTTERYOTHER, {web.adminApi + "/honor-luck/extra-reward"}},
        {EXCHANGECENTER, {web.adminApi + "/goods/list?"}},
        {EXCHANGEDETAIL, {web.adminApi + "/goods/detail?"}},
        {EXCHANGECONFIRM, {web.adminApi + "/goods/exchange?"}},
        {EXCHANGEDADDRESS, {web.adminApi + "/player-address/list?"}},
        {EXCHANGEDADDRESSEDIT, {web.adminApi + "/player-address/"}},
        {EXCHANGERECORD, {web.adminApi + "/goods/exchange-list?"}},
        {EXCHANGERULE, {web.adminApi + "/goods/explain"}},
        {MISSIONENTERIMG, {web.adminApi + "/honor-luck/home-img"}},
        {HONORTASK, {web.webSite + "/honor/list"}},
        {PRESENTED, {web.agentSite + "/index.php?"}},
        {LOBBYSHARE, {web.adminApi}},
        {SHARECONFIG, {web.adminApi + "/"}},
        {PURCHASECONFIG, {web.webSite}},
        {AGENT_GUIDE, {web.adminApi + "/"}},
        {ACTIVENOTICEPOPUP, {web.adminApi + "/popup/popconfig"}},
        {RECOMMEND_BTN, {web.adminApi}},
        {SHARE_PHOTO_URL, {web.adminApi}},
        {INVITE_AWARD, {web.adminApi}},
        {SHARE_QR_CONFIG, {web.adminApi}},
        {BLUE_DIAMOND_FLOW, {web.adminApi}},
        {FIND_LOGIN_KEY, {web.adminSite + "/transfer/index?aid=" + (isTest ? "99" : "47")}},
    };
    // In production the key stays out of the map, so bases() gives an empty list and url() an
    // empty text.
    if (deployment.environment != Environment::Production)
        m_bases[CITYNEWS] = web.cityNews;
    if (isTest)
        m_bases[FBTINFORM] = {web.webSite + "/competition-information/"};
}

QString HttpConfig::url(Service service, const QString &rest) const
{
    const QString base = bases(service).value(0);
    if (base.isEmpty())
        return {};
    // A base that ends in "?club_index=" and a rest of "7" give "?club_index=7"; a slash put
    // between them would become part of the value.
    if (rest.isEmpty() || rest.startsWith('?') || base.contains('?'))
        return base + rest;
    // A base with or without its final slash and a rest of "a" or "/a" all meet in one slash. The
    // rest isn't empty here, so sliced(1) has a character to drop.
    return (base.endsWith('/') ? base : base + '/') + (rest.startsWith('/') ? rest.sliced(1) : rest);
}

bool HttpConfig::setPurchaseHost(const QString &host)
{
    // The pattern must match the whole text and has no "/", "@" or "?", so a host can't bring
    // along a path, a user name or a query.
    static const QRegularExpression plainHost(QRegularExpression::anchoredPattern(R"([A-Za-z0-9.-]+(:[1-9][0-9]*)?)"));
    const QString base = "https://" + host;
    // QUrl refuses what the pattern lets through, such as port 70000. After a refusal the former
    // base stays.
    if (!plainHost.match(host).hasMatch() || !QUrl(base, QUrl::StrictMode).isValid())
        return false;
    m_bases[PURCHASECONFIG] = {base};
    return true;
}
