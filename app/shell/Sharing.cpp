#include "shell/Sharing.h"

#include "device/social/FacebookBridge.h"
#include "shell/MyApp.h"
#include "shell/PartBase.h"

void shareLink(PartBase &sharer, const QString &title, const QString &description,
               const std::function<void(ShareResult)> &ended)
{
    const auto tell = [&sharer, ended](ShareResult result) {
        if (result == ShareResult::CopiedToClipboard)
            sharer.showToast(sharer.text("link_copied"));
        if (ended)
            ended(result);
    };
    FacebookBridge(sharer.app().social(), sharer.app().deployment())
        .shareByData(ShareType::Link, {title, description}, sharer.whileActive(), tell);
}
