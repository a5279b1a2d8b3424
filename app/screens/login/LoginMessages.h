#pragma once

#include <QLoggingCategory>

namespace kyd_login_cmd_pb {
class LoginReq;
class LoginResp;
} // namespace kyd_login_cmd_pb
class MyApp;

// What the login at the login screen and the one after a lost connection have in common.

Q_DECLARE_LOGGING_CATEGORY(lcLogin)

/// What the principal of a request is: the token of an earlier login, the device's id, the social network's user id.
/// The servers know further types, which go by their numbers.
enum class LoginType { Token = 2, Guest = 3, Social = 15 };

/// Empty when nobody has logged in on this device, or he has logged out.
QString storedToken(MyApp &app);

kyd_login_cmd_pb::LoginReq loginRequest(MyApp &app, LoginType type, const QString &principal);

/// For the next login by token.
void keepToken(MyApp &app, const kyd_login_cmd_pb::LoginResp &answer);

/// Stores token and user id of a good answer, and puts its profile and gold into the player record.
void acceptLogin(MyApp &app, const kyd_login_cmd_pb::LoginResp &answer);

/// In a toast that leaves the login screen's emblem and name free.
void tellAtLogin(MyApp &app, const QString &message);
