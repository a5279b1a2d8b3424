/*
 * Runs the lobby scene: its pages, of which one is shown, the news marquee and what happens on
 * arrival. prepare() takes the login data and the page to start on; onActivate() activates the
 * pages, shows that one and then either returns to a room or welcomes the player. The page number
 * is kept in the Account as LOBBY_MENU_INDEX, written by showPage() and read by startPage(), so a
 * lobby opened later starts where the player left.
 */
#include "screens/lobby/PlatformLobbyPart.h"

#include "device/NativeBridge.h"
#include "model/account/GameUser.h"
#include "model/setup/AnalyticsEventConfig.h"
#include "screens/lobby/BroadcastPart.h"
#include "shell/EventLobby.h"
#include "shell/LobbyPage.h"
#include "shell/MyApp.h"

namespace {

constexpr std::pair<LobbyPage::Number, const char *> pageParts[] = {
    {LobbyPage::Watch, "LobbyWatchPart"},   {LobbyPage::Club, "LobbyClubPart"}, {LobbyPage::Quick, "LobbyQuickPart"},
    {LobbyPage::Career, "LobbyCareerPart"}, {LobbyPage::More, "LobbyMorePart"},
};
constexpr int DEFAULT_SWITCH_INDEX = LobbyPage::Club;
constexpr Milliseconds doubleBackWindow = 200ms;
constexpr int clicksForTestMode = 56;

} // namespace

PlatformLobbyPart::PlatformLobbyPart(PartBase *owner)
    : HjLobbyPart(owner), m_broadcast(static_cast<BroadcastPart *>(addPart("BroadcastPart")))
{
    setLayout("Lobby/PlatformLobbyScene", Place::Scene);
    listen(EventLobby::EVENT_LOBBY_MENU_CHOICE, &PlatformLobbyPart::switchToView);
    listen(EventLobby::EVENT_LOBBY_AD_CLOSE, &PlatformLobbyPart::EVENT_LOBBY_AD_CLOSE);
    // The lambda is mutable and keeps `wasShown` from one call to the next. A change of the
    // marquee that neither starts nor stops the news ends at the comparison.
    connect(m_broadcast->marquee(), &Marquee::changed, this, [this, wasShown = false]() mutable {
        if (std::exchange(wasShown, isNewsShown()) == isNewsShown())
            return;
        emit newsShownChanged();
        rest("main_panel"); // it moves
    });

    // qobject_cast gives null for a Part that isn't a LobbyPage, and the null stays in the map.
    // Loops over m_pages therefore test each entry.
    for (const auto &[number, partId] : pageParts)
        m_pages[number] = qobject_cast<LobbyPage *>(addPart(partId));
}

void PlatformLobbyPart::switchToView(int page)
{
    // The number comes from an event or from the layout, so one without an entry in the map is
    // ignored.
    if (page != m_page && m_pages.contains(page))
        showPage(page);
}

bool PlatformLobbyPart::isNewsShown() const
{
    return m_broadcast->marquee()->isRunning();
}

void PlatformLobbyPart::setTestMode(bool on)
{
    sendEvent(EventLobby::EVENT_LOBBY_TEST_MODE, on);
}

void PlatformLobbyPart::backEvent()
{
    // The timer has nothing to do when it runs out; only isRunning() matters. A second press
    // within 200 ms asks whether to quit, while a later one just starts the time again.
    if (m_backWindow.isRunning())
        askToQuit();
    else
        m_backWindow.once(doubleBackWindow, [] {});
}

void PlatformLobbyPart::onMuneClick(int page)
{
    click();
    switchToView(page);
}

void PlatformLobbyPart::TestModeClick1()
{
    // Clicks 1 to 55 end here. The 56th sets the count back to 0 and flips the mode, so another 56
    // flip it back.
    if (++m_testClicks < clicksForTestMode)
        return;
    m_testClicks = 0;
    m_testMode = !m_testMode;
    setTestMode(m_testMode);
}

void PlatformLobbyPart::prepare(const std::any &data)
{
    m_login = dataOr<LobbyData>(data);
    // A lobby that is already open takes the new login data but keeps its page.
    if (!isActivate())
        m_page = startPage();
}

void PlatformLobbyPart::onActivate()
{
    HjLobbyPart::onActivate();
    for (LobbyPage *page : std::as_const(m_pages)) {
        if (page)
            page->activate();
    }
    m_broadcast->activate();
    if (PartBase *wayIn = addPart("EnterSubGamePart"))
        wayIn->activate();
    // Called directly, because switchToView() would do nothing for a page that equals m_page,
    // which prepare() has already set.
    showPage(m_page);

    // What counts is whether the flag is there and not its value, so a game id of 0 would lead to
    // returnToRoom() too.
    if (m_login.reconnect_flag)
        returnToRoom(*m_login.reconnect_flag);
    else
        welcome();
}

void PlatformLobbyPart::showPage(int page)
{
    m_page = page;
    app().getGameUser().update([page](Account &account) { account.LOBBY_MENU_INDEX = page; });
    // Each page is told, the others with false, so the page shown before needn't be remembered.
    for (const auto &[number, part] : m_pages.asKeyValueRange()) {
        if (part)
            part->setShown(number == page);
    }
    emit pageChanged();
}

int PlatformLobbyPart::startPage() const
{
    return app().getGameUser().account().LOBBY_MENU_INDEX.value_or(DEFAULT_SWITCH_INDEX);
}

/// The adverts open once in a run. The new-player guide waits for them to close, so each account is told once that
/// they are out of the way.
void PlatformLobbyPart::welcome()
{
    if (app().switches().LOGIN_FLAG <= 1)
        app().bridge().analyticsEvent(AnalyticsEventConfig::GAME_HALL_LOGIN_SUCCESS);

    GameUser &user = app().getGameUser();
    if (user.account().welcomed) {
        // A guide to the first club has ended with the lobby before; its form has no way back.
        if (user.account().isGuidedTo(GuideType::FoundClub))
            user.update([](Account &account) { account.GUIDE_TYPE = GuideType::None; });
        return;
    }
    user.update([](Account &account) { account.welcomed = true; });

    // The flag is set before the opening is tried, so an advert that fails to open isn't tried
    // again in this run. For a second account the flag is already true and openPart() is skipped;
    // if that account needs the guide, the event is sent from here at once.
    const bool advertOpens = !std::exchange(app().switches().advertShown, true) && openPart("AdPart");
    if (!advertOpens && user.account().GUIDE_NEED)
        sendEvent(EventLobby::EVENT_LOBBY_AD_CLOSE);
}

void PlatformLobbyPart::askToQuit()
{
    showTips({.info_txt = text("is_exit_game_tips"), .left_click = [this] { app().endToScript(); }});
}

void PlatformLobbyPart::EVENT_LOBBY_AD_CLOSE()
{
    // welcome() has checked this before it sends the event, but the event can come from elsewhere,
    // and a player who needs no guide must stay on his page.
    if (app().getGameUser().account().GUIDE_NEED)
        switchToView(LobbyPage::Club); // where the guide begins
}
