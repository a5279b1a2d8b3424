#include "screens/help/FeedbackRecordPart.h"

#include "model/account/GameUser.h"
#include "screens/help/FeedbackRecord.h"
#include "shell/MyApp.h"
#include "shell/services/RedPointCenter.h"

namespace {

constexpr int pageSize = 30;
constexpr int firstPage = 1;

} // namespace

FeedbackRecordPart::FeedbackRecordPart(PartBase *owner) : FetchingPage(owner, "Help/FeedbackRecordLayer") {}

void FeedbackRecordPart::onClickFeedbackRecord(int index)
{
    click();
    openPage("FeedbackDetailPart", rows().value(index).value<FeedbackRecord>());
}

void FeedbackRecordPart::prepare(const std::any &data)
{
    m_gameId = gameIdIn(data);
}

void FeedbackRecordPart::request(FeedbackCenter::AnswerCallback callback)
{
    FeedbackCenter::of(app()).refreshFeedbackList(app().getGameUser().uid(), pageSize, firstPage, whileActive(),
                                                  std::move(callback));
}

QVariant FeedbackRecordPart::rowOf(const QJsonObject &row) const
{
    return QVariant::fromValue(FeedbackRecord::read(row));
}

void FeedbackRecordPart::onLoaded()
{
    if (rows().isEmpty())
        showToast(text("feedback_empty"));
    app().redPoints().sendCloseRedPointReq(RED_TYPE::FEEDBACK, m_gameId);
}
