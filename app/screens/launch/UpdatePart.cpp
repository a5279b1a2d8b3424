/*
 * Runs the update check as a chain: onActivate sends the question after a short wait,
 * recvCheckUpdateAck takes one answer, and checkStrUpdate or checkHotUpdate follows. A store
 * update comes first; a hot update is looked at if there is none or the player declines an
 * optional one. From startUpdateFile on, the outcome arrives as events in onAssetsEvent, which
 * leads to app().run(), to a restart or to fail(). m_checking marks an open question, while
 * isHotUpdate, firstUpdate and updating together decide whether a tap may try again.
 */
#include "screens/launch/UpdatePart.h"

#include "device/NativeBridge.h"
#include "device/storage/StorageModule.h"
#include "device/storage/UpdateStore.h"
#include "model/account/Settings.h"
#include "model/setup/Deployment.h"
#include "model/update/Version.h"
#include "net/SocketManager.h"
#include "protocol/SocketConfig.h"
#include "screens/launch/UpdateMessages.h"
#include "shell/MyApp.h"
#include "shell/services/CrashReport.h"

#include <QCryptographicHash>
#include <QLoggingCategory>
#include <QUrl>

using SocketConfig::MSG_GET_CHECK_UPDATE_REQ;
using SocketConfig::MSG_GET_CHECK_UPDATE_RSP;

namespace {

Q_LOGGING_CATEGORY(lcUpdate, "velkora.update")

constexpr int reviewLoginMode = 2;
constexpr int optionalStoreUpdate = 3;

/// Tells devices apart in crash reports. The id itself would open a guest's account.
QString digestOf(const QString &deviceId)
{
    // Twelve hex digits are the first six bytes of the hash; the same id gives the same text each
    // time.
    constexpr int digits = 12;
    return QCryptographicHash::hash(deviceId.toUtf8(), QCryptographicHash::Sha256).toHex().left(digits);
}

} // namespace

UpdatePart::UpdatePart(PartBase *owner)
    : PartBase(owner), AssetsDelegate(owner->app()), gameid(LOBBY_GAME_ID),
      manifestName("version/" + QString::number(LOBBY_GAME_ID)), hotUpdateUrl(app().deployment().web.hotUpdate)
{
    setLayout("Launch/UpdateScene", Place::Scene);
    listen<Answer>(MSG_GET_CHECK_UPDATE_RSP, &UpdatePart::recvCheckUpdateAck);
    expectAnswer(MSG_GET_CHECK_UPDATE_REQ, {MSG_GET_CHECK_UPDATE_RSP}, Wait::Quietly);

    const DeviceInfo device = app().bridge().getDeviceInfo();
    app().getNetManager().setChannel(device.channel);
    app().crashReport().setCrashKeyAndValue("imei", digestOf(device.imei));
}

void UpdatePart::ClickUpdateInfo()
{
    // Before the first download and during one hasFailed is false, so such taps do nothing.
    if (!hasFailed())
        return;
    click();
    startUpdateFile();
}

void UpdatePart::onActivate()
{
    checkHotUpdateVersion();
    // checkHotUpdate asks for this manager before it accepts an offer; without it the client runs
    // on as it is.
    reInitServiceConfig(manifestName, whileActive(), makeListener());

    schedulerFuncOnce(timeToDraw / 2, [this] { openSecretStore(); });
    schedulerFuncOnce(timeToDraw, [this] {
        if (app().switches().QUICK_START_SUB_GAME)
            app().run();
        else
            sendCheckUpdateReq();
    });
    connect(&app(), &MyApp::socketCheckOk, whileActive(), [this] {
        // m_checking is set by the first request, so a connection that comes up earlier, or a
        // quick start, sends nothing here.
        if (m_checking) // the question went down with the connection before
            sendCheckUpdateReq();
    });
}

void UpdatePart::checkHotUpdateVersion()
{
    app().updates().claimForPackage();
}

/// The first reading is the slow one: it falls into the wait here, and the login finds the store open.
void UpdatePart::openSecretStore()
{
    app().getStorageModule().getString(enUserData::ASSETS_TOKEN);
}

void UpdatePart::sendCheckUpdateReq()
{
    closeBox();
    m_checking = true;
    showUpdateMessage(text("update_check_ing"));

    const qint64 userId = app().settings().value(enUserData::KEY_USER_ID).toLongLong();
    app().crashReport().setCrashUserId(QString::number(userId));
    app().crashReport().setCrashKeyAndValue("appID", QString::number(LOBBY_GAME_ID));
    sendProtoMsg(UpdateMessages::checkRequest(UpdateMessages::thisPlatform(), userId), MSG_GET_CHECK_UPDATE_REQ,
                 SocketConfig::GAME_ID);
}

void UpdatePart::recvCheckUpdateAck(const Answer &rsp)
{
    // A second answer, for instance to a question sent again after a reconnect, would otherwise
    // start the update or open a box twice.
    if (!m_checking)
        return;
    // m_checking stays set on failure, so a new connection asks again by itself and closes the
    // failure box.
    if (rsp.ret_code() != 0) {
        qCWarning(lcUpdate, "UpdatePart:recvCheckUpdateAck--ret_code=%lld, check update failed",
                  qint64(rsp.ret_code()));
        return showCheckFailure();
    }
    m_checking = false;
    closeBox();
    showUpdateMessage({});

    // Set before either branch, because unlessInReview reads it for the messages that follow.
    app().switches().ISAPPSTORE = rsp.login_mode() == reviewLoginMode;
    if (rsp.strong_update_tge().isstrupdate())
        checkStrUpdate(rsp);
    else
        checkHotUpdate(rsp);
}

void UpdatePart::onReqTimeout(CommandId)
{
    showCheckFailure();
}

void UpdatePart::showCheckFailure()
{
    closeBox();
    showUpdateMessage({});
    m_box = showTips({.info_txt = text("update_failed"),
                      .mid_btn_text = text("try_again"),
                      .mid_click = [this] { sendCheckUpdateReq(); },
                      .disableBackEvent = true});
}

void UpdatePart::closeBox()
{
    if (m_box)
        m_box->deactivate();
}

void UpdatePart::checkStrUpdate(const Answer &rsp)
{
    const QString address = UpdateMessages::storeAddress(rsp.strong_update_tge(), UpdateMessages::thisPlatform(),
                                                         app().deployment().storePage);
    const bool optional = rsp.strong_update_tge().strongupdatetype() == optionalStoreUpdate;
    // Holds its own copy of rsp: the click comes after the handler has returned, when the
    // reference it was given can no longer be relied on.
    const auto decline = [this, rsp, optional] {
        // Only type 3 lets the player go on; after declining any other type the client ends.
        if (!optional)
            return quit();
        // Must come before checkHotUpdate, which may put the box of the download question into
        // m_box.
        QMetaObject::invokeMethod(m_box, "setCloseLayer", Q_ARG(bool, true));
        checkHotUpdate(rsp);
    };
    m_box = showTips({.info_txt = text(optional ? "update_new_version" : "must_new_version"),
                      .left_click = [this, address] { openStore(address); },
                      .right_click = decline,
                      .isCloseLayer = false});
}

/// The address may be one that only a phone opens.
void UpdatePart::openStore(const QString &address)
{
    const auto opens = [this](const QString &page) { return app().bridge().openUrl(QUrl(page)); };
    if (address.isEmpty()) {
        qCWarning(lcUpdate, "UpdatePart:recvCheckUpdateAck--strong_update_url error");
    } else if (opens(address) || opens(app().deployment().storePage)) {
        // Reached if either page opened; flushed at once, since the player is leaving for the
        // store.
        app().settings().setValue(enUserData::STRONG_UPDATE_FLAG, true);
        app().settings().flush();
    } else {
        showToast(text("load_failed"));
    }
}

void UpdatePart::quit()
{
    app().endToScript(EXIT_FAILURE);
}

void UpdatePart::checkHotUpdate(const Answer &rsp)
{
    // The size is checked first: element 0 of an empty repeated field can't be read.
    isHotUpdate = rsp.hot_update_tge_size() > 0 && rsp.hot_update_tge(0).ishotupdate();
    if (!isHotUpdate || !manager(manifestName))
        return app().run();

    const auto &offer = rsp.hot_update_tge(0);
    // 0 or a number that GameId can't hold leaves the lobby's id in place.
    if (offer.game_id() > 0 && std::in_range<GameId>(offer.game_id()))
        gameid = GameId(offer.game_id());
    if (!offer.hotupdate_url().empty())
        hotUpdateUrl = QString::fromStdString(offer.hotupdate_url());

    const QString installed = app().settings().value(enUserData::HOT_UPDATE_VERSION, "0").toString();
    if (!Version::isNewer(QString::fromStdString(offer.update_version()), installed))
        return app().run();

    const auto size = UpdateMessages::PackageSize::read(QString::fromStdString(offer.packagesize()));
    // Needs the gameid set above: the wish not to be asked is stored per game.
    const bool asks = !app().settings().value(enUserData::NOTUPTIPS(gameid)).toBool();
    // With "12M,12,5" the player is asked on mobile data; on any other network the download starts
    // at once.
    if (size.isLarge && asks && app().bridge().getNetMode() == NativeBridge::mobileDataNetMode)
        askBeforeDownload(size.text);
    else
        startUpdateFile();
}

void UpdatePart::askBeforeDownload(const QString &size)
{
    const auto agree = [this] {
        QMetaObject::invokeMethod(m_box, "setGameUpTips", Q_ARG(GameId, gameid));
        startUpdateFile();
    };
    m_box = showTips({.info_txt = text("update_info_tips", {size}),
                      .tipType = Tips::Type::UpdatePrompt,
                      .left_click = agree,
                      .right_click = [this] { quit(); }});
}

void UpdatePart::startUpdateFile()
{
    if (updating) {
        qCInfo(lcUpdate, "an update is running");
        return;
    }
    // firstUpdate stays false from here on, which lets hasFailed report a failure. updating is set
    // before the steps that may call fail(), since fail() clears it.
    firstUpdate = false;
    updating = true;
    showUpdateMessage(unlessInReview(text("update_check_ing")));

    reInitServiceConfig(manifestName, whileActive(), makeListener());
    if (!manager(manifestName))
        return fail(text("update_error_01"));
    manager(manifestName)->setBaseUrl(hotUpdateUrl);
    updateFile(manifestName);
}

UpdatePart::Listener UpdatePart::makeListener()
{
    return std::bind_front(&UpdatePart::onAssetsEvent, this);
}

void UpdatePart::onAssetsEvent(const AssetsEvent &event)
{
    qCInfo(lcUpdate) << "event" << int(event.code) << event.assetId << event.percent << event.message << "game"
                     << gameid;
    switch (event.code) {
    case AssetsEvent::NoLocalManifest:
        return fail(text("update_error_01"));
    case AssetsEvent::ManifestNotDownloaded:
        return fail(text("update_error_02"));
    case AssetsEvent::ManifestRefused:
        return fail(unlessInReview(text("update_error_03")));
    case AssetsEvent::UpdateFailed:
    case AssetsEvent::AssetUnusable:
        return fail(unlessInReview(text("update_error_04")));
    case AssetsEvent::NoRemoteVersion:
        // The query is kept out of the log; toDisplayString leaves out a password too.
        qCWarning(lcUpdate) << "there is no manifest at" << QUrl(hotUpdateUrl).toDisplayString(QUrl::RemoveQuery);
        return fail(unlessInReview(text("update_error_05")));
    case AssetsEvent::NewVersionFound:
        return showUpdateMessage(unlessInReview(text("update_please_wait")));
    case AssetsEvent::Progress:
        return updateProgress(event.percent);
    case AssetsEvent::AlreadyUpToDate:
        // Nothing new was installed, so the client runs on without a restart. updating stays true,
        // so a tap can't begin a second download.
        setAppVersion(manager(manifestName)->localVersion());
        return app().run();
    case AssetsEvent::UpdateFinished:
        // The version is stored before the restart; otherwise the next check would compare the
        // offer with the old one and find it newer again.
        setAppVersion(manager(manifestName)->localVersion());
        return app().restart();
    case AssetsEvent::AssetUpdated:
    case AssetsEvent::AssetFailed:
        // Single files don't decide anything here; UpdateFailed and UpdateFinished do.
        return;
    }
}

void UpdatePart::fail(const QString &message)
{
    updating = false;
    showUpdateMessage(message);
}

void UpdatePart::setAppVersion(const QString &version)
{
    // The version never goes down: with 1.0.5 running and 1.0.3 reported, 1.0.5 is what gets
    // stored.
    if (Version::isNewer(version, app().appVersion()))
        app().setAppVersion(version);
    app().settings().setValue(enUserData::HOT_UPDATE_VERSION, app().appVersion());
    app().settings().flush();
}

void UpdatePart::showUpdateMessage(const QString &message)
{
    m_message = message;
    emit changed();
}

void UpdatePart::updateProgress(double percent)
{
    // For 0 or less the last figure stays; fractions are cut, so 99.9 shows as 99.
    if (percent <= 0)
        return;
    m_percent = int(percent);
    emit changed();
}

/// A store's reviewer reads nothing about updates.
QString UpdatePart::unlessInReview(const QString &message) const
{
    return app().switches().ISAPPSTORE ? QString() : message;
}
