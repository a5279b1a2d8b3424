#pragma once

#include "screens/help/FeedbackCenter.h"
#include "screens/help/FeedbackRecord.h"
#include "screens/help/HelpPage.h"
#include "ui/ListStatus.h"

/// The FeedbackRecord that it is activated with, whole and with its picture, and the service's replies to it.
class FeedbackDetailPart : public HelpPage {
    Q_OBJECT
    QML_ELEMENT
    QML_UNCREATABLE("")
    Q_PROPERTY(FeedbackRecord record MEMBER m_record NOTIFY changed)
    Q_PROPERTY(QVariantList replies MEMBER m_replies NOTIFY changed)
    Q_PROPERTY(ListStatus::Value status MEMBER m_status NOTIFY changed)

public:
    explicit FeedbackDetailPart(PartBase *owner);

public slots:
    void onClickRetry();

signals:
    void changed();

private:
    void prepare(const std::any &data) override;
    void onActivate() override;
    void fetch();
    void refreshView(const FeedbackCenter::Answer &answer);

    FeedbackRecord m_record;
    QVariantList m_replies; // each has a "content" and a "datetime"
    ListStatus::Value m_status = ListStatus::Loading;
};
