#pragma once

#include "model/setup/Deployment.h"

/// The base addresses of the web services, made from the deployment's hosts.
class HttpConfig {
public:
    enum Service {
        FACEBOOK_SHARE_URL,
        AD_URL,
        NEWS,
        TASK,
        MISSIONSHOP,
        FEEDBACK,
        HEADPHOTO,
        FILELOG,
        BINDAGENT,
        USERINFO,
        QUESTIONNAIRE,
        CITYNEWS,
        SIGNIN,
        FBTINFORM,
        CLUBDATAREPORT,
        AGENCY_QRCODE,
        CLUBONECLICKINVITATION,
        CLUBQRCODE,
        READMATH_SHARE,
        LOTTERYCONFIG,
        LOTTERYRESULT,
        LOTTERYOTHER,
        EXCHANGECENTER,
        EXCHANGEDETAIL,
        EXCHANGECONFIRM,
        EXCHANGEDADDRESS,
        EXCHANGEDADDRESSEDIT,
        EXCHANGERECORD,
        EXCHANGERULE,
        MISSIONENTERIMG,
        HONORTASK,
        PRESENTED,
        LOBBYSHARE,
        SHARECONFIG,
        PURCHASECONFIG,
        AGENT_GUIDE,
        ACTIVENOTICEPOPUP,
        RECOMMEND_BTN,
        SHARE_PHOTO_URL,
        INVITE_AWARD,
        SHARE_QR_CONFIG,
        BLUE_DIAMOND_FLOW,
        FIND_LOGIN_KEY,
    };

    explicit HttpConfig(const Deployment &deployment);

    /// Only CITYNEWS has two. It has none in production, and FBTINFORM has one only in the test environment.
    QStringList bases(Service service) const { return m_bases.value(service); }

    /// The first base with `rest` behind it, and exactly one slash between a base and a path. What begins with "?", or
    /// goes on with a base's query, is appended as it is. Empty for a service without a base.
    QString url(Service service, const QString &rest = {}) const;

    /// Moves PURCHASECONFIG to "https://" and a plain "host" or "host:port". Anything else is refused.
    bool setPurchaseHost(const QString &host);

private:
    QMap<Service, QStringList> m_bases;
};
