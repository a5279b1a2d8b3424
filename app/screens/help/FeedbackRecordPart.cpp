#include "screens/help/FeedbackRecordPart.h"

#include "model/account/GameUser.h"
#include "screens/help/FeedbackRecord.h"
#include "shell/MyApp.h"
#include "shell/services/RedPointCenter.h"

namespace {

constexpr int pageSize = 30;
constexpr int firstPage = 1;

} // namespace

FeedbackRecordPart::FeedbackRecordPart(PartBase *owner) : HelpPage(owner, "Help/FeedbackRecordLayer") {}

void FeedbackRecordPart::onClickFeedbackRecord(int index)
{
    click();
    openPage("FeedbackDetailPart", m_records.value(index).value<FeedbackRecord>());
}

void FeedbackRecordPart::onClickRetry()
{
    click();
    fetch();
}

void FeedbackRecordPart::prepare(const std::any &data)
{
    m_gameId = gameIdIn(data);
}

void FeedbackRecordPart::onActivate()
{
    fetch();
}

void FeedbackRecordPart::fetch()
{
    m_records.clear();
    m_status = ListStatus::Loading;
    emit changed();
    FeedbackCenter::of(app()).refreshFeedbackList(app().getGameUser().uid(), pageSize, firstPage, whileActive(),
                                                  std::bind_front(&FeedbackRecordPart::refreshView, this));
}

void FeedbackRecordPart::refreshView(const FeedbackCenter::Answer &answer)
{
    for (const QJsonObject &row : answer.rows)
        m_records << QVariant::fromValue(FeedbackRecord::read(row));
    m_status = answer.ok ? ListStatus::Loaded : ListStatus::Failed;
    emit changed();

    if (!answer.ok)
        return showToast(answer.failure);
    if (m_records.isEmpty())
        showToast(text("feedback_empty"));
    app().redPoints().sendCloseRedPointReq(RED_TYPE::FEEDBACK, m_gameId);
}
