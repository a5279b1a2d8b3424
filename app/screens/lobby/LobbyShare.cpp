/*
 * Paints a poster, saves it in the data folder and hands the file to the chat app. The address of
 * the QR code comes from the Account's shareQrConfig, which LobbyWeb::requestShareQrConfig()
 * fills. The picture is fetched at once but painted only when the timer runs out, with whatever
 * the cache holds by then.
 */
#include "screens/lobby/LobbyShare.h"

#include "device/NativeBridge.h"
#include "device/social/ChatApp.h"
#include "model/account/GameUser.h"
#include "model/setup/AnalyticsEventConfig.h"
#include "net/PictureLoader.h"
#include "shell/MyApp.h"
#include "ui/Painting.h"
#include "ui/PictureFolder.h"

#include <QDir>
#include <QPainter>

namespace {

constexpr auto chatAppChannel = "18939904";
constexpr Milliseconds timeForQrCode = 1s;

constexpr QSize posterSize(720, 960);
// Both areas are centred across the poster's width of 720: 120 + 480 + 120 for the name, 160 + 400
// + 160 for the code.
constexpr QRect nameArea(120, 160, 480, 68);
constexpr QRect codeArea(160, 360, 400, 400);

QImage poster(const Assets &assets, const QImage &qrCode)
{
    QImage picture = cutToShape(QImage(PictureFolder::path(assets, "felt.jpg")), posterSize, 0);
    QPainter painter(&picture);
    painter.drawImage(nameArea, drawnPicture(assets, "wordmark", nameArea.size()));
    // Without a QR code the emblem takes the same square, so sharing doesn't depend on the fetch.
    painter.drawImage(codeArea, qrCode.isNull() ? drawnPicture(assets, "emblem", codeArea.size()) : qrCode);
    // Ended by hand, because the painter would otherwise still be active on the picture while it
    // is returned.
    painter.end();
    return picture;
}

} // namespace

PartBase::TimerId shareLobbyPicture(PartBase &lobby)
{
    MyApp &app = lobby.app();
    app.bridge().analyticsEvent(AnalyticsEventConfig::WEIXIN_SHARE);

    const QUrl qrAddress = PictureLoader::address(app.getGameUser().account().shareQrConfig.value(chatAppChannel));
    // The receiver can be empty, as the timer's function takes the picture from the cache.
    if (!qrAddress.isEmpty())
        app.pictures().fetch(qrAddress, &app, [](const QImage &) {});

    return lobby.schedulerFuncOnce(timeForQrCode, [&app, qrAddress] {
        const QString file = QDir(app.dataFolder()).filePath("share_lobby.jpg");
        if (poster(app.assets(), app.pictures().cached(qrAddress)).save(file))
            app.bridge().chatApp().shareImgToWx(file, ChatApp::Target::Chat);
    });
}
