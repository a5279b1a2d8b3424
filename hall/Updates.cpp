/*
 * Answers a client's update check and hands out the files of the update. onCheck() builds its
 * answer from offer.json, with addresses below the web address; the constructor registers the
 * handlers for those paths. Both the check and the downloads read through contentOf() on each
 * request, so a changed folder takes effect without a restart.
 */
#include "hall/Updates.h"

#include "hall/DataFolder.h"
#include "hall/web/WebPaths.h"
#include "kyd_update_message.pb.h"
#include "model/WholeFile.h"
#include "model/update/UpdateManifest.h"
#include "protocol/SocketConfig.h"

#include <QFileInfo>
#include <QJsonDocument>

namespace hall {

namespace {

constexpr int usualLoginMode = 1;
constexpr int forcedStoreUpdate = 1;
constexpr int optionalStoreUpdate = 3;

WebReply storePage(const WebRequest &)
{
    return {.contentType = "text/html", .body = "<title>Velkora</title><p>Here a store would offer the new Velkora."};
}

} // namespace

Updates::Updates(Switchboard &switchboard, WebServer &webServer, const DataFolder &data, QString webAddress)
    : m_data(data), m_webAddress(std::move(webAddress))
{
    // Open to anybody, so that a client can check before it logs in.
    switchboard.on(SocketConfig::MSG_GET_CHECK_UPDATE_REQ, this, &Updates::onCheck, Switchboard::Access::Anybody);
    webServer.getBelow(WebPaths::update, std::bind_front(&Updates::serveFile, this));
    webServer.get(WebPaths::storePage, storePage);
}

void Updates::onCheck(const Request &request, const kyd_update_message_pb::GetCheckUpdateMsgReq &check)
{
    // Without the file, or with broken JSON, the object is empty and the answer offers nothing.
    // Values must be JSON strings: a packageSize of 1024 without quotes reads as "".
    const QJsonObject offer = QJsonDocument::fromJson(contentOf("offer.json").value_or("")).object();
    const auto offered = [&offer](const char *key) { return offer[key].toString().toStdString(); };

    kyd_update_message_pb::GetCheckUpdateMsgRsp answer;
    answer.set_ret_code(0);
    answer.set_login_mode(usualLoginMode);
    if (!offered("store").empty()) {
        auto *store = answer.mutable_strong_update_tge();
        store->set_isstrupdate(true);
        // Any text but "optional" forces the update: "optional" sends 3, "yes" sends 1.
        store->set_strongupdatetype(offered("store") == "optional" ? optionalStoreUpdate : forcedStoreUpdate);
        store->set_strupdate_android_url((m_webAddress + WebPaths::storePage).toStdString());
        store->set_strupdate_ios_url(store->strupdate_android_url());
    }
    // Only the first source that the client names is compared, and a client that names none gets
    // no hot update.
    const bool fits = check.hot_update_src_size() > 0 && check.hot_update_src(0).client_ver() == offered("package");
    if (fits && !offered("version").empty()) {
        auto *hot = answer.add_hot_update_tge();
        hot->set_game_id(SocketConfig::GAME_ID);
        hot->set_ishotupdate(true);
        hot->set_hotupdate_url((m_webAddress + WebPaths::update).toStdString());
        hot->set_update_version(offered("version"));
        hot->set_packagesize(offered("packageSize"));
    }
    request.answer(SocketConfig::MSG_GET_CHECK_UPDATE_RSP, answer);
}

std::optional<QByteArray> Updates::contentOf(const QString &path) const
{
    const QString file = m_data.pathOf("update/" + path);
    // Keeps a missing file, which gives nullopt, apart from an empty one, which gives empty
    // content.
    return QFileInfo(file).isFile() ? std::optional(readWholeFile(file)) : std::nullopt;
}

WebReply Updates::serveFile(const WebRequest &request) const
{
    // Drops the empty piece before the first slash and one folder name: "/a/b/c" becomes "b/c".
    const QString path = request.path.section('/', 2);
    // The name is checked before the disk is touched; a refused name and a missing file both end
    // in NotFound.
    const auto content = path == "manifest" || UpdateManifest::isFilePath(path) ? contentOf(path) : std::nullopt;
    if (!content)
        return {.status = WebReply::NotFound};
    return {.contentType = "application/octet-stream", .body = *content};
}

} // namespace hall
