#pragma once

#include "screens/help/FeedbackCenter.h"
#include "screens/help/HelpPage.h"
#include "ui/ListStatus.h"

/// A page that fetches its rows from the feedback service at each opening, and lets the player try again.
class FetchingPage : public HelpPage {
    Q_OBJECT
    QML_ANONYMOUS
    Q_PROPERTY(QVariantList rows MEMBER m_rows NOTIFY changed)
    Q_PROPERTY(ListStatus::Value status MEMBER m_status NOTIFY changed)

public:
    FetchingPage(PartBase *owner, const QString &layout) : HelpPage(owner, layout) {}

public slots:
    void onClickRetry();

signals:
    void changed();

protected:
    const QVariantList &rows() const { return m_rows; }

    virtual void request(FeedbackCenter::AnswerCallback callback) = 0;
    /// What the layout gets for one row of the answer.
    virtual QVariant rowOf(const QJsonObject &row) const = 0;
    virtual void onLoaded() {}

private:
    void onActivate() override { fetch(); }
    void fetch();
    void refreshView(const FeedbackCenter::Answer &answer);

    QVariantList m_rows;
    ListStatus::Value m_status = ListStatus::Loading;
};
