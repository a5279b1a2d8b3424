#include "screens/help/FetchingPage.h"

void FetchingPage::onClickRetry()
{
    click();
    fetch();
}

void FetchingPage::fetch()
{
    m_rows.clear();
    m_status = ListStatus::Loading;
    emit changed();
    request(std::bind_front(&FetchingPage::refreshView, this));
}

void FetchingPage::refreshView(const FeedbackCenter::Answer &answer)
{
    for (const QJsonObject &row : answer.rows)
        m_rows << rowOf(row);
    m_status = answer.ok ? ListStatus::Loaded : ListStatus::Failed;
    emit changed();

    if (answer.ok)
        onLoaded();
    else
        showToast(answer.failure);
}
