#include "shell/Sharing.h"

#include "device/social/FacebookBridge.h"
#include "shell/MyApp.h"
#include "shell/PartBase.h"

void shareLink(PartBase &sharer, const QString &title, const QString &description, ShareType type)
{
    const auto tell = [&sharer](ShareResult result) {
        if (result == ShareResult::CopiedToClipboard)
            sharer.showToast(sharer.text("link_copied"));
    };
    FacebookBridge(sharer.app().social(), sharer.app().deployment())
        .shareByData(type, {title, description}, sharer.whileActive(), tell);
}
