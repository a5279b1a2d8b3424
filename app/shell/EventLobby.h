#pragma once

#include "protocol/Frame.h"
#include "shell/EventManager.h"

/// Back into the room that the player sits in.
struct ReconnectConf {
    GameId subGameId = 0;
    bool noLoading = false;
};

/// Into the room with this number; of a club's table it is the id that the club's list has.
struct QuickStartConf {
    qint64 roomId = 0;
    GameId subGameId = 0;
    QString roomType; ///< "club" for a club's table
    qint64 clubId = 0;
    int clubQuickStart = 0;
};

/// Into a new room: `callback` sends the creation once the server has said that the player is in no other.
struct CreateRoomConf {
    GameId subGameId = 0;
    std::function<void()> callback;
};

/// The events that Parts send each other. Their names also travel as data, so the odd spellings stay.
namespace EventLobby {

#define VELKORA_EVENT(name, Data)                                                                                      \
    inline constexpr Event<Data> name                                                                                  \
    {                                                                                                                  \
#name                                                                                                          \
    }

VELKORA_EVENT(EVENT_CLOSE_WIEW, QString); // the id of the Part to close
VELKORA_EVENT(EVENT_BRIDGE_PURCHASE_CALL, void);

VELKORA_EVENT(EVENT_LOBBY_MENU_CHOICE, int); // the page
VELKORA_EVENT(EVENT_LOBBY_ACCEOP_RECONNECT_MSG, bool);
VELKORA_EVENT(EVENT_LOBBY_RECONNECT_SUBGAME, ReconnectConf);
VELKORA_EVENT(EVNET_LOBBY_QUICK_JOIN_ROOM, QuickStartConf);
VELKORA_EVENT(EVENT_LOBBY_CREATE_ROOM, CreateRoomConf);
VELKORA_EVENT(EVENT_LOBBY_ENTER_NOT_FOUND_ROOM, void);
VELKORA_EVENT(EVENT_LOBBY_ENTRY_ENDED, void);     // the way into a room has ended, and not at a table
VELKORA_EVENT(EVENT_LOBBY_SERVER_BUSY, void);     // the server's busy answer, unless it was for a reconnect
VELKORA_EVENT(EVENT_LOBBY_LOGGED_IN_AGAIN, void); // after a lost connection
VELKORA_EVENT(EVENT_LOBBY_STILL_SEATED, GameId);  // he is in the lobby, but the server has him in a room of that game
VELKORA_EVENT(EVENT_LOBBY_SEAT_DENIED, void);     // he has a seat, but the server has him in no room
VELKORA_EVENT(EVENT_LOBBY_AD_CLOSE, void);
VELKORA_EVENT(EVENT_LOBBY_GOLD_UPDATE, void);
VELKORA_EVENT(EVENT_LOBBY_TEST_MODE, bool); // shows or hides the test control

VELKORA_EVENT(EVENT_CLUB_CHECK_CREATE_ROOM, void); // what is known of his clubs may be old

VELKORA_EVENT(GUIDE_CLICK_SHOW_ME, void);
VELKORA_EVENT(GUIDE_CLICK_ADD_CLUB, void);
VELKORA_EVENT(GUIDE_CLICK_CREATE_CLUB, void);
VELKORA_EVENT(GUIDE_CLICK_CLUB_GO_HOME, void);
VELKORA_EVENT(GUIDE_CLICK_CREATE_ROOM, void);
VELKORA_EVENT(GUIDE_CLICK_CREATE_ROOM_SUCCESS, void);
VELKORA_EVENT(GUIDE_CLICK_CLUB_SETTING, void);
VELKORA_EVENT(GUIDE_CLICK_SHARE_CLUB, void);
VELKORA_EVENT(GUIDE_CLOSE_ALL, void);

#undef VELKORA_EVENT

} // namespace EventLobby
