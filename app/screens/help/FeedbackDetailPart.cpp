#include "screens/help/FeedbackDetailPart.h"

#include "model/account/GameUser.h"
#include "shell/MyApp.h"

FeedbackDetailPart::FeedbackDetailPart(PartBase *owner) : FetchingPage(owner, "Help/FeedbackDetailLayer") {}

void FeedbackDetailPart::prepare(const std::any &data)
{
    if (!isActivate()) // an open page keeps the feedback that its replies belong to
        m_record = dataOr<FeedbackRecord>(data);
}

void FeedbackDetailPart::request(FeedbackCenter::AnswerCallback callback)
{
    FeedbackCenter::of(app()).refreshFeedbackDetail(app().getGameUser().uid(), m_record.f_id, whileActive(),
                                                    std::move(callback));
}

QVariant FeedbackDetailPart::rowOf(const QJsonObject &row) const
{
    return QVariantMap{{"content", row["content"].toString()}, {"datetime", row["datetime"].toString()}};
}
