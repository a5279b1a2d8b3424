#include "screens/help/HelpPage.h"

#include "model/setup/Constants.h"

HelpPage::HelpPage(PartBase *owner, const QString &layout) : PartBase(owner)
{
    setLayout(layout, Place::Dialog);
    connect(this, &PartBase::activated, this, [this] { playSound(Sound::PageIn); });
}

void HelpPage::backEvent()
{
    playSound(Sound::PageOut);
    deactivate();
}

void HelpPage::onClickBack()
{
    click(Sound::None);
    backEvent();
}

void HelpPage::openPage(const QString &partId, const std::any &data)
{
    if (PartBase *page = addPart(partId))
        page->activate(data);
}

GameId HelpPage::gameIdIn(const std::any &data)
{
    const auto *gameId = std::any_cast<GameId>(&data);
    return gameId ? *gameId : LOBBY_GAME_ID;
}
