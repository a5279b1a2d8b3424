#include "screens/help/PageWithRecords.h"

#include "model/account/GameUser.h"
#include "shell/MyApp.h"

PageWithRecords::PageWithRecords(PartBase *owner, const QString &layout) : HelpPage(owner, layout)
{
    connect(&app().getGameUser(), &GameUser::redPointChanged, this, &PageWithRecords::refreshRedPoint);
}

int PageWithRecords::unread() const
{
    return app().getGameUser().getRedPointNumber(RED_TYPE::FEEDBACK);
}

void PageWithRecords::onClickFeedbackRecord()
{
    click();
    openPage("FeedbackRecordPart", m_gameId);
}

void PageWithRecords::prepare(const std::any &data)
{
    m_gameId = gameIdIn(data);
}
