#include "screens/help/HelpParts.h"

#include "screens/help/AdviseFeedbackPart.h"
#include "screens/help/FeedbackDetailPart.h"
#include "screens/help/FeedbackRecordPart.h"
#include "screens/help/HelpFeedbackPart.h"
#include "screens/help/ProblemClassifyPart.h"
#include "screens/help/ProblemDetailPart.h"
#include "shell/PartConfig.h"

void addHelpParts(PartConfig &config)
{
    config.addForTesters<AdviseFeedbackPart, FeedbackDetailPart, FeedbackRecordPart, HelpFeedbackPart,
                         ProblemClassifyPart, ProblemDetailPart>();
}
