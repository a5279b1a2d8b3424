/*
 * Builds login requests and carries a good answer into the storage, the settings and the player
 * record. The token lies in the storage module and the user id in the settings, and keepToken()
 * needs both to judge an answer. Nothing here looks at the answer's result, so callers check it
 * first.
 */
#include "screens/login/LoginMessages.h"

#include "device/NativeBridge.h"
#include "device/storage/StorageModule.h"
#include "kyd_login_cmd.pb.h"
#include "model/account/GameUser.h"
#include "model/account/Settings.h"
#include "shell/MyApp.h"
#include "shell/Stage.h"

Q_LOGGING_CATEGORY(lcLogin, "velkora.login")

namespace {

constexpr qreal toastLevel = 0.55; // of the screen's height

/// The servers know two phones, and every other device by this name.
QString osType(MyApp &app)
{
    const QString system = QSysInfo::productType();
    const bool isPhone = system == "android" || system == "ios";
    // With QUICK_LOGIN on, a phone goes by the common name too.
    return isPhone && !app.switches().QUICK_LOGIN ? system : "windows";
}

/// The servers have given three of the older types new numbers.
int numberOnTheWire(LoginType type)
{
    static const QHash<int, int> renumbered{{1, 6}, {4, 7}, {11, 13}};
    // Type 1 goes out as 6, while type 2 is not in the table and stays 2.
    return renumbered.value(int(type), int(type));
}

} // namespace

QString storedToken(MyApp &app)
{
    return app.getStorageModule().getString(enUserData::ASSETS_TOKEN);
}

kyd_login_cmd_pb::LoginReq loginRequest(MyApp &app, LoginType type, const QString &principal)
{
    kyd_login_cmd_pb::LoginReq request;
    request.set_type(numberOnTheWire(type));
    request.set_principal(principal.toStdString());
    request.set_machinecode(app.bridge().getDeviceInfo().imei.toStdString());
    request.set_ostype(osType(app).toStdString());
    return request;
}

void keepToken(MyApp &app, const kyd_login_cmd_pb::LoginResp &answer)
{
    // An empty token for the same id leaves the stored one alone. For another id it overwrites it,
    // or the former player's token would serve the next login.
    const QString userId = QString::number(answer.userid());
    // An answer may leave out the token that its player has already.
    if (!answer.usertoken().empty() || userId != app.settings().value(enUserData::KEY_USER_ID).toString())
        app.getStorageModule().setString(enUserData::ASSETS_TOKEN, QString::fromStdString(answer.usertoken()));
}

void acceptLogin(MyApp &app, const kyd_login_cmd_pb::LoginResp &answer)
{
    qCInfo(lcLogin) << "logged in as" << answer.userid();
    // This must come before the new id is stored, as the ids would otherwise always match.
    keepToken(app, answer);
    app.settings().setValue(enUserData::KEY_USER_ID, QString::number(answer.userid()));
    app.settings().flush();

    app.getGameUser().update([&answer](Account &account) {
        account.uid = answer.userid();
        account.name = QString::fromStdString(answer.playername());
        account.photo = QString::fromStdString(answer.headimg());
        account.sex = int(answer.sex());
        account.blueDiamond = answer.bluediamond();
        account.gold = answer.gold();
    });
}

void tellAtLogin(MyApp &app, const QString &message)
{
    const QSizeF screen = app.stage().layoutSize();
    // On a screen 1000 high the toast is placed at 550.
    app.showToast(message, QPointF(screen.width() / 2, screen.height() * toastLevel));
}
