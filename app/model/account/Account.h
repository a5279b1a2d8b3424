#pragma once

#include <QJsonArray>
#include <QJsonObject>
#include <QMap>

#include <optional>

/// The kinds of unread badge.
enum class RED_TYPE { FEEDBACK = 1, BACKPACK = 2, MAIL_BOX = 3 };

/// Where the new-player guide leads: to a first club, or through its home.
enum class GuideType { None, FoundClub, RunClub };

/// A game that the server offers.
struct GameInfo {
    int subGameId = 0;
    QString subGameName;
    QString version;

    bool operator==(const GameInfo &) const = default;
};

/// All that the client knows of whoever is logged in. What is put here goes at logout.
struct Account {
    qint64 uid = 0;
    QString name;
    QString photo; ///< the address of the head picture, as received
    int sex = 0;
    QString wxopenid;
    QString phoneNumber;
    bool isMobilePhoneLogin = false;
    bool isModifiedName = false;
    bool firstLogin = false;
    bool GUIDE_NEED = false; ///< the new-player guide is due
    GuideType GUIDE_TYPE = GuideType::None;
    bool isGuidedTo(GuideType type) const { return GUIDE_NEED && GUIDE_TYPE == type; }

    qint64 gold = 0;
    qint64 blueDiamond = 0;
    qint64 brokenMoney = 0;
    qint64 luckyStar = 0;
    qint64 coupon = 0;

    int agentFlag = 0;
    qint64 recommenderId = 0; ///< the player's agent
    int addressCode = 0;      ///< the player's region
    int defaultCode = 0;      ///< the region of those who have none

    std::optional<int> LOBBY_MENU_INDEX; ///< the lobby's page that showed last
    bool welcomed = false;               ///< has been in the lobby, other than on the way back to a room

    QMap<RED_TYPE, int> redPoints;
    QList<GameInfo> gameList;

    // Replies of the web services, absent until they have come.
    std::optional<QJsonArray> purchaseGoldData; ///< the goods of the shop
    std::optional<QJsonValue> sharePhotoUrl;
    QMap<QString, QString> shareQrConfig; ///< the address of a QR code for each channel id
    std::optional<QJsonObject> weatherData;
    qint64 weatherTime = 0; ///< when it came, in seconds
    QJsonValue noticeData;
    QJsonValue activeData;

    bool operator==(const Account &) const = default;
};
