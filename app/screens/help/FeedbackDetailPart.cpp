#include "screens/help/FeedbackDetailPart.h"

#include "model/account/GameUser.h"
#include "shell/MyApp.h"

FeedbackDetailPart::FeedbackDetailPart(PartBase *owner) : HelpPage(owner, "Help/FeedbackDetailLayer") {}

void FeedbackDetailPart::onClickRetry()
{
    click();
    fetch();
}

void FeedbackDetailPart::prepare(const std::any &data)
{
    if (!isActivate()) // an open page keeps the feedback that its replies belong to
        m_record = dataOr<FeedbackRecord>(data);
}

void FeedbackDetailPart::onActivate()
{
    fetch();
}

void FeedbackDetailPart::fetch()
{
    m_replies.clear();
    m_status = ListStatus::Loading;
    emit changed();
    FeedbackCenter::of(app()).refreshFeedbackDetail(app().getGameUser().uid(), m_record.f_id, whileActive(),
                                                    std::bind_front(&FeedbackDetailPart::refreshView, this));
}

void FeedbackDetailPart::refreshView(const FeedbackCenter::Answer &answer)
{
    for (const QJsonObject &row : answer.rows)
        m_replies << QVariantMap{{"content", row["content"].toString()}, {"datetime", row["datetime"].toString()}};
    m_status = answer.ok ? ListStatus::Loaded : ListStatus::Failed;
    emit changed();
    if (!answer.ok)
        showToast(answer.failure);
}
