#pragma once

#include "screens/help/FetchingPage.h"

/// The player's earlier feedback, a FeedbackRecord for each row. Once he has seen the list, the server is asked to put
/// the red point out.
class FeedbackRecordPart : public FetchingPage {
    Q_OBJECT
    QML_MADE_IN_CPP

public:
    explicit FeedbackRecordPart(PartBase *owner);

public slots:
    void onClickFeedbackRecord(int index);

private:
    void prepare(const std::any &data) override;
    void request(FeedbackCenter::AnswerCallback callback) override;
    QVariant rowOf(const QJsonObject &row) const override;
    void onLoaded() override;

    GameId m_gameId = 0;
};
