#pragma once

#include "model/account/Account.h"
#include "protocol/Frame.h"

class MyApp;

/// Keeps the unread badges in step with the server. Screens read and follow them in GameUser.
class RedPointCenter {
public:
    explicit RedPointCenter(MyApp &app);
    ~RedPointCenter();

    /// Asks the server to clear a badge; the spinner shows until it has.
    void sendCloseRedPointReq(RED_TYPE type, GameId gameId);

private:
    void registerRedPointMsgListener();

    MyApp &m_app;
};
