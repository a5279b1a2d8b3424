/*
 * Shares through a temporary FacebookBridge; any result but CopiedToClipboard passes without a
 * word.
 */
#include "shell/Sharing.h"

#include "shell/MyApp.h"
#include "shell/PartBase.h"

void shareLink(PartBase &sharer, const ShareData &data, ShareType type)
{
    // Holds `sharer` by reference, so it mustn't outlive the Part: hence whileActive() below.
    const auto tell = [&sharer](ShareResult result) {
        if (result == ShareResult::CopiedToClipboard)
            sharer.showToast(sharer.text("link_copied"), {}, ToastLength::LENGTH_LONG);
    };
    FacebookBridge(sharer.app().social(), sharer.app().deployment())
        .shareByData(type, data, sharer.whileActive(), tell);
}
