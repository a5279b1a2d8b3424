/*
 * Leads a new player to his first club, or into the one he owns, by laying one masked step after
 * another over the Club page. checkGuide picks the track from whether he owns a club and shows its
 * first step; it runs once the adverts are over and the list is in, and again when founding
 * succeeds, fails or the lit club goes. Each step names the event that brings on the next, and the
 * method listening to that event shows it. Rewards run apart from this path: reported steps are
 * counted as they are sent, and their answers open the popup.
 */
#include "screens/clubs/page/ClubGuide.h"

#include "kyd_data_center_message.pb.h"
#include "model/account/GameUser.h"
#include "net/SocketManager.h"
#include "protocol/SocketConfig.h"
#include "screens/clubs/page/LobbyClubPart.h"
#include "shell/EventLobby.h"
#include "shell/GuideSteps.h"
#include "shell/MyApp.h"

using namespace SocketConfig;
using kyd_data_center_message_pb::GuideStepRsp;

namespace {

constexpr QPointF besideFigure(150, 0);
constexpr int clubFounded = 1;

} // namespace

ClubGuide::ClubGuide(LobbyClubPart &page) : PartBase(&page), m_page(page)
{
    listen(EventLobby::EVENT_LOBBY_AD_CLOSE, &ClubGuide::EVENT_LOBBY_AD_CLOSE);
    listen(EventLobby::GUIDE_CLICK_SHOW_ME, &ClubGuide::GUIDE_CLICK_SHOW_ME);
    listen(EventLobby::GUIDE_CLICK_ADD_CLUB, &ClubGuide::GUIDE_CLICK_ADD_CLUB);
    listen(EventLobby::GUIDE_CLICK_CREATE_CLUB, &ClubGuide::GUIDE_CLICK_CREATE_CLUB);
    listen(EventLobby::GUIDE_CLICK_CLUB_GO_HOME, &ClubGuide::GUIDE_CLICK_CLUB_GO_HOME);
    listen<GuideStepRsp>(MSG_GUIDE_STEP_ACK, &ClubGuide::onGuideStepAck);
    expectAnswer(MSG_GUIDE_STEP_REQ, {MSG_GUIDE_STEP_ACK}, Wait::WithSpinner);
    // The club's settings and the skip link report steps too, and their rewards are shown here.
    connect(&app().getNetManager(), &SocketManager::frameSent, this,
            [this](const Frame &frame) { m_stepsAsked += frame.command == MSG_GUIDE_STEP_REQ; });
    connect(&app().getGameUser().clubs(), &ClubDataManager::changed, this, &ClubGuide::onClubsChanged);
}

void ClubGuide::onListed()
{
    // The list already holds a club of his while the guide still stands at founding: the answer to
    // the creation never arrived, so the list stands in for it.
    const bool foundedUnheard = m_overlay && isFounding() && !app().getGameUser().clubs().getMyClubs().isEmpty();
    // The exchange clears the flag, so that a later list doesn't start the guide a second time.
    if (std::exchange(m_pending, false))
        EVENT_LOBBY_AD_CLOSE();
    else if (foundedUnheard)
        createClubSuccess();
}

/// Without the lit club there is nothing to touch.
void ClubGuide::onClubsChanged()
{
    GameUser &user = app().getGameUser();
    // m_litClub is 0 during the other steps, so changes of the model pass them by. When the lit
    // club goes, checkGuide lights another of his or falls back to founding.
    const bool isLit = isOpen(m_overlay) && m_litClub != 0 && user.account().isGuidedTo(GuideType::RunClub);
    if (isLit && !user.clubs().getClubData(m_litClub))
        checkGuide();
}

// Reached both from ClubPushes::clubCreated and from onListed. Once checkGuide has moved the
// account on to RunClub, a second call ends at the first test, so the step is reported once.
void ClubGuide::createClubSuccess()
{
    if (!isFounding())
        return;
    // The club must be in the model by now, or checkGuide would choose founding again.
    checkGuide();
    sendGuideStep(*this, clubFounded, Reward::Earned);
}

/// Without a club, he is back at the first step, which he can skip.
void ClubGuide::onScreenClosed()
{
    if (isFounding())
        checkGuide();
}

void ClubGuide::EVENT_LOBBY_AD_CLOSE()
{
    // checkGuide chooses by the clubs in the model, and before the first list an empty model would
    // look like a player without a club. Until then the start is only noted in m_pending.
    if (!app().getGameUser().account().GUIDE_NEED)
        return;
    if (m_page.isListed())
        checkGuide();
    else
        m_pending = true;
}

void ClubGuide::GUIDE_CLICK_SHOW_ME()
{
    showGuide({.isMask = true,
               .clipNode = "Button_Add",
               .clipScale = 1.5,
               .clipEvent = EventLobby::GUIDE_CLICK_ADD_CLUB,
               .info_text = text("guide_tips_add_club"),
               .info_offsetPos = besideFigure});
}

void ClubGuide::GUIDE_CLICK_ADD_CLUB()
{
    m_page.showCreateTips(true);
    showGuide({.isMask = true,
               .clipNode = "Panel_Tips_Bg",
               .clipEvent = EventLobby::GUIDE_CLICK_CREATE_CLUB,
               .info_text = text("guide_tips_create_club"),
               .info_offsetPos = besideFigure});
}

void ClubGuide::GUIDE_CLICK_CREATE_CLUB()
{
    // No step follows here: the next one comes from createClubSuccess, or from onScreenClosed if
    // the form closes without a club.
    m_page.goCreateClub();
}

void ClubGuide::GUIDE_CLICK_CLUB_GO_HOME()
{
    const QList<ClubData> own = app().getGameUser().clubs().getMyClubs();
    if (own.isEmpty())
        checkGuide(); // the lit club has become somebody else's
    else
        m_page.goClubHomeView(own.first().id);
}

void ClubGuide::onGuideStepAck(const GuideStepRsp &answer)
{
    // An answer counts only against a report that was sent. After two reports, two answers bring
    // the count from 2 to 0, and a third is dropped without a popup.
    if (m_stepsAsked == 0)
        return;
    --m_stepsAsked;
    if (answer.result() == 0 && answer.goldnum() > 0)
        showGuideReward(answer.goldnum());
}

void ClubGuide::showGuideReward(qint64 count)
{
    if (PartBase *popup = addPart("GuideRewardPart"))
        popup->activate(count);
}

bool ClubGuide::isFounding() const
{
    return app().getGameUser().account().isGuidedTo(GuideType::FoundClub);
}

void ClubGuide::checkGuide()
{
    GameUser &user = app().getGameUser();
    const QList<ClubData> own = user.clubs().getMyClubs();
    user.update(
        [&](Account &account) { account.GUIDE_TYPE = own.isEmpty() ? GuideType::FoundClub : GuideType::RunClub; });
    sendEvent(EventLobby::EVENT_LOBBY_MENU_CHOICE, int(LobbyPage::Club));
    m_page.closeScreens(); // a step can't open what is open already, and that would lie under the dark
    if (own.isEmpty()) {
        showGuide({.isMask = true,
                   .info_text = text("guide_tips_start"),
                   .info_offsetPos = besideFigure,
                   .info_action = true,
                   .showmeEvent = EventLobby::GUIDE_CLICK_SHOW_ME,
                   .canQuit = true});
    } else {
        // The node is found by the club's id: if his first club is 42, "club_42" is lit.
        showGuide({.isMask = true,
                   .clipNode = QString("club_%1").arg(own.first().id),
                   .clipEvent = EventLobby::GUIDE_CLICK_CLUB_GO_HOME,
                   .offsetPos = {0, -150},
                   .info_text = text("guide_tips_go_club_home"),
                   .info_offsetPos = besideFigure});
        // This has to follow showGuide, which sets m_litClub back to 0 for every step.
        m_litClub = own.first().id;
    }
}

void ClubGuide::showGuide(const GuideData &step)
{
    // The step before goes first, so that two masks don't lie over each other. m_overlay is null
    // if that part has been destroyed.
    if (m_overlay)
        m_overlay->deactivate();
    m_litClub = 0;
    m_overlay = m_page.openPart("GuidePart", step);
}
