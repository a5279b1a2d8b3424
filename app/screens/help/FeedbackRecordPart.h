#pragma once

#include "screens/help/FeedbackCenter.h"
#include "screens/help/HelpPage.h"
#include "ui/ListStatus.h"

/// The player's earlier feedback. Once he has seen the list, the server is asked to put the red point out.
class FeedbackRecordPart : public HelpPage {
    Q_OBJECT
    QML_ELEMENT
    QML_UNCREATABLE("")
    Q_PROPERTY(QVariantList records MEMBER m_records NOTIFY changed)
    Q_PROPERTY(ListStatus::Value status MEMBER m_status NOTIFY changed)

public:
    explicit FeedbackRecordPart(PartBase *owner);

public slots:
    void onClickFeedbackRecord(int index);
    void onClickRetry();

signals:
    void changed();

private:
    void prepare(const std::any &data) override;
    void onActivate() override;
    void fetch();
    void refreshView(const FeedbackCenter::Answer &answer);

    GameId m_gameId = 0;
    QVariantList m_records; // of FeedbackRecord
    ListStatus::Value m_status = ListStatus::Loading;
};
