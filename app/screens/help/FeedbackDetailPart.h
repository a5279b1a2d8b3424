#pragma once

#include "screens/help/FeedbackRecord.h"
#include "screens/help/FetchingPage.h"

/// The FeedbackRecord that it is activated with, whole and with its picture. Its rows are the service's replies, each
/// with a `content` and a `datetime`.
class FeedbackDetailPart : public FetchingPage {
    Q_OBJECT
    QML_MADE_IN_CPP
    Q_PROPERTY(FeedbackRecord record MEMBER m_record CONSTANT)

public:
    explicit FeedbackDetailPart(PartBase *owner);

private:
    void prepare(const std::any &data) override;
    void request(FeedbackCenter::AnswerCallback callback) override;
    QVariant rowOf(const QJsonObject &row) const override;

    FeedbackRecord m_record;
};
