/*
 * Builds a notice whose left button sends the reconnect event with the given game's id; showing it
 * is left to the caller.
 */
#include "shell/WayBack.h"

#include "model/texts/LangUtil.h"
#include "shell/EventLobby.h"
#include "shell/MyApp.h"

Tips wayBackOffer(MyApp &app, GameId gameId)
{
    const auto goBack = [&app, gameId] {
        app.events().sendEvent(EventLobby::EVENT_LOBBY_RECONNECT_SUBGAME, {.subGameId = gameId});
    };
    return {.info_txt = app.texts().text("club_in_other_table_tips"),
            .left_btn_text = app.texts().text("back"),
            .left_click = goBack};
}
