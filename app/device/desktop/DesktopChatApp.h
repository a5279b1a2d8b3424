#pragma once

#include "device/desktop/SystemClipboard.h"
#include "device/social/ChatApp.h"

/// Stands in for the chat app: the words of a share go to the clipboard, or else the path of its file.
class DesktopChatApp : public ChatApp {
public:
    using ChatApp::ChatApp;

protected:
    void send(const Share &share) override
    {
        const Content &content = share.content;
        if (copyToSystemClipboard({content.title, content.text, content.url})
            || copyToSystemClipboard({fullPath(content.file)}))
            QMetaObject::invokeMethod(this, &ChatApp::shareCircleFriendSucess, Qt::QueuedConnection);
    }
};
