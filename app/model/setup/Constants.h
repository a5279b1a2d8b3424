#pragma once

#include <QString>

#include <chrono>

/// What the socket reports about its connection.
enum class NET_STATE { CONNECT_SUC = 1, CONNECT_FAIL = 2, CONNECT_CHECK_OK = 4, CONNECT_RECONNECT = 5 };

/// The services of the application object.
enum class ModuleDef { NET_MOD = 1, AUDIO_MOD, STORAGE_MOD, BRIDGE_MOD, HTTP_MOD, AI_MOD };

/// What the server wants done about an error that it pushes.
enum class ErrorTypeDef { E_DEFAULT, E_NOOP, E_SHOWMSG, E_RECONNECT };

/// The operation of a message to or from a web view.
enum class WEBVIEW { POST_MESSAGE_OPERATION = 100, POST_MESSAGE_OPERATION_ACK, POST_MESSAGE_OPERATION_OPEN_WEBVIEW };

enum class SUB_GAME_EXIT_TYPE { RETURN_LOBBY, LOGOUT_ACCOUNT };

/// The deployment that the client talks to.
enum class Environment { Production, PreRelease, Test };

inline constexpr int LOBBY_GAME_ID = 0x00080700;
inline constexpr int APP_CHANNEL_ID = 0x0D210000;
inline constexpr char APP_CHANNEL_NAME[] = "all";
inline constexpr int APP_CMD_VERSION = 700;
/// Of the package. MyApp::appVersion() counts a hot update in.
inline constexpr char APP_VERSION[] = "1.0.0.20190604_r";

inline constexpr bool WRITE_LOG_TO_FILE_ENABLE = true;
inline constexpr int HTTP_STATE_SUCCESS = 200;
/// The step that ends the new-player guide; an account below it is still guided.
inline constexpr int GUIDE_FINISH_STATUS = 9999;
/// How long a full-screen page takes to slide in or out.
inline constexpr std::chrono::milliseconds SCEEN_MOVE_TIME{10};

/// Keys of stored values.
namespace enUserData {
inline constexpr char ASSETS_TOKEN[] = "ASSETS_TOKEN"; ///< the login token: in the encrypted store only
inline constexpr char KEY_USER_ID[] = "KEY_USER_ID";
inline constexpr char STRONG_UPDATE_FLAG[] = "STRONG_UPDATE_FLAG";
inline constexpr char HOT_UPDATE_VERSION[] = "APP_VERSION";
inline constexpr char WXOPEN_ID[] = "WXOPEN_ID";
inline constexpr char ADDRESS_CODE[] = "addressCode"; ///< the region of whoever is logged in
inline constexpr char AGREEMENT[] = "AGREEMENT";
inline constexpr char RECORD_PHONE_NUMBER[] = "RECORD_PHONE_NUMBER";
inline constexpr char KEY_SOUND_MUTE[] = "KEY_SOUND_MUTE";
inline constexpr char KEY_MUSIC_MUTE[] = "KEY_MUSIC_MUTE";
inline constexpr char KEY_CUR_MUSIC[] = "KEY_CUR_MUSIC";
inline constexpr char KEY_CUR_SOUND[] = "KEY_CUR_SOUND";
inline constexpr char PHONE_RECHANGE_HISTORY[] = "PHONE_RECHANGE_HISTORY";

/// The key of "don't offer this game's optional update again".
inline QString NOTUPTIPS(int gameId)
{
    return QString::number(gameId) + "_NOTUPTIPS";
}
} // namespace enUserData

inline constexpr char GAME_VERSION_LIST_KEY[] = "game_version_list";

/// What may differ from run to run, or change during one. The application object owns them.
struct Switches {
    bool QUICK_START_SUB_GAME = true;            ///< go to the login without checking for updates
    bool IOS_BACK_DELAY = true;                  ///< keep the socket open in the background
    bool ISAPPSTORE = false;                     ///< the app is under review by a store
    bool AUTO_TEST_RESTORE_GAME_SUPPORT = false; ///< start the tool that records and replays tables
    bool QUICK_LOGIN = false;                    ///< a developer's login, past the social and phone logins
    bool TEST_MODE = true;                       ///< the servers picked at launch are the test environment's
    bool ISYN = false;                           ///< the card game's other set of rule tables
    bool pickServers = false;                    ///< the test environment begins with the server picker
    int ENV_VALUE = 0;                           ///< the Environment, or that of the servers picked at launch
    int LOGIN_FLAG = 0;                          ///< the login answers of this run
    bool advertShown = false;
};
