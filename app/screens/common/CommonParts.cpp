/*
 * Hands the part classes to PartConfig as template arguments, which is why their headers are
 * included here.
 */
#include "screens/common/CommonParts.h"

#include "screens/common/AlertDialogPart.h"
#include "screens/common/LBLoadingPart.h"
#include "screens/common/LBTipsPart.h"
#include "screens/common/LangChoicePart.h"
#include "screens/common/LoadingOfflinePart.h"
#include "screens/common/ScrollToastPart.h"
#include "screens/common/ToastPart.h"
#include "screens/common/WifiAndNetPart.h"
#include "screens/common/guide/GuidePart.h"
#include "screens/common/guide/GuideRewardPart.h"
#include "shell/PartConfig.h"

void addCommonParts(PartConfig &config)
{
    config.add<AlertDialogPart, GuidePart, GuideRewardPart, LBLoadingPart, LBTipsPart, LangChoicePart,
               LoadingOfflinePart, ScrollToastPart, ToastPart>();
    // Goes in by a call of its own, apart from the nine above, so a new part needs the right one
    // of the two.
    config.addToSubGame<WifiAndNetPart>();
}
