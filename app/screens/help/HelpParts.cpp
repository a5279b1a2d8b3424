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
    config.addForTesters<AdviseFeedbackPart>("AdviseFeedbackPart");
    config.addForTesters<FeedbackDetailPart>("FeedbackDetailPart");
    config.addForTesters<FeedbackRecordPart>("FeedbackRecordPart");
    config.addForTesters<HelpFeedbackPart>("HelpFeedbackPart");
    config.addForTesters<ProblemClassifyPart>("ProblemClassifyPart");
    config.addForTesters<ProblemDetailPart>("ProblemDetailPart");
}
