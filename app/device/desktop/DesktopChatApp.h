#pragma once

#include "device/desktop/SystemClipboard.h"
#include "device/social/ChatApp.h"

/// Stands in for the chat app: the words of a share go to the clipboard.
class DesktopChatApp : public ChatApp {
protected:
    void send(const Share &share) override
    {
        if (copyToSystemClipboard({share.content.title, share.content.text, share.content.url}))
            QMetaObject::invokeMethod(this, &ChatApp::shareCircleFriendSucess, Qt::QueuedConnection);
    }
};
