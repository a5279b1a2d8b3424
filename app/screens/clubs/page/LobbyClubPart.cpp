/*
 * Runs the Club page: it fetches the clubs, shows them as rows, opens a home or a form over them
 * and tells the server by a regular beat which clubs he is looking at. A list goes from
 * reqAllClubList through ackAllClubList into ClubDataManager, whose changed signal rebuilds the
 * rows in updateClubList; pushes take the same way to the screen. The page also activates
 * ClubPushes and ClubGuide and passes foundings, lists and closed screens on to the guide.
 * CLUB_HOME_ID in the model names the home to go back to, and returnToHome is tried wherever the
 * page may have become free.
 */
#include "screens/clubs/page/LobbyClubPart.h"

#include "model/account/GameUser.h"
#include "model/texts/LangUtil.h"
#include "screens/clubs/ClubWire.h"
#include "screens/clubs/home/ClubHomePart.h"
#include "shell/EventLobby.h"
#include "shell/MyApp.h"

using namespace ClubCommands;

namespace {

constexpr Milliseconds listGoodFor = 300s;
constexpr Milliseconds heartInterval = 15s;
constexpr int allPages = -1;
constexpr qsizetype mostClubs = 1000;

} // namespace

LobbyClubPart::LobbyClubPart(PartBase *lobby) : LobbyPage(lobby, "Clubs/LobbyClubLayer")
{
    listenToAnswer<list_pb::TeClubListRsp>(TE_CLUB_QUERYlIST_RSP, &LobbyClubPart::ackAllClubList);
    listen(EventLobby::EVENT_LOBBY_LOGGED_IN_AGAIN, &LobbyClubPart::onLoggedInAgain);
    listen(EventLobby::EVENT_CLUB_CHECK_CREATE_ROOM, &LobbyClubPart::checkRights);
    expectAnswer(TE_CLUB_QUERYlIST_REQ, {TE_CLUB_QUERYlIST_RSP}, Wait::Quietly);
    connect(&m_pushes, &ClubPushes::clubCreated, &m_guide, &ClubGuide::createClubSuccess);
    connect(this, &LobbyClubPart::listed, &m_guide, &ClubGuide::onListed);
    // Connected before returnToHome, as Qt calls slots in the order of connection. A guide that
    // goes back to its first step clears CLUB_HOME_ID, and no home opens beneath it.
    connect(this, &LobbyClubPart::screenClosed, &m_guide, &ClubGuide::onScreenClosed);
    connect(this, &LobbyClubPart::screenClosed, this, &LobbyClubPart::returnToHome);
}

bool LobbyClubPart::isInHome(ClubId id) const
{
    return isOpen(m_home) && m_home->getClubId() == id;
}

void LobbyClubPart::closeScreens()
{
    showCreateTips(false);
    clubs().CLUB_HOME_ID = 0; // or that home would open once the page is free
    // Deactivating m_screen emits screenClosed, which runs returnToHome, so the id above has to be
    // cleared before this loop.
    for (PartBase *screen : std::initializer_list<PartBase *>{m_home, m_screen}) {
        if (screen)
            screen->deactivate();
    }
}

void LobbyClubPart::closeHome(ClubId id)
{
    // The call may come late, from a message box; a home of another club is left alone.
    if (isInHome(id))
        sendEvent(EventLobby::EVENT_CLOSE_WIEW, m_home->getPartId());
}

void LobbyClubPart::goClubHomeView(ClubId id)
{
    // One home at a time, and only for a club in the model. An id of 0, as from a text that isn't
    // a number, ends here too.
    if (isOpen(m_home) || !clubs().getClubData(id))
        return;
    m_home = qobject_cast<ClubHomePart *>(openPart("ClubHomePart", id));
    // Sent at once, or the server would learn of the open home only with the next beat, up to 15
    // seconds later.
    sendClubHeart();
}

void LobbyClubPart::goCreateClub()
{
    openScreen("CreateClubPart");
}

void LobbyClubPart::goJoinClub()
{
    openScreen("JoinClubPart");
}

void LobbyClubPart::openScreen(const QString &partId)
{
    if (isOpen(m_screen))
        return;
    if ((m_screen = openPart(partId)))
        connect(m_screen, &PartBase::deactivated, whileActive(), [this] { emit screenClosed(); });
}

void LobbyClubPart::showCreateTips(bool shown)
{
    // exchange returns the old value, so asking for the state that already holds, as closeScreens
    // often does, neither signals nor pauses input.
    if (std::exchange(m_choosing, shown) == shown)
        return;
    emit choosingChanged();
    rest(); // or a second tap would close it again, or open what lies under it
}

void LobbyClubPart::onAddClubClick()
{
    click();
    showCreateTips(true);
}

void LobbyClubPart::onAddTipsClose()
{
    click(Sound::None);
    showCreateTips(false);
    returnToHome();
}

void LobbyClubPart::onCreateClubClick()
{
    click();
    showCreateTips(false);
    goCreateClub();
}

void LobbyClubPart::onJoinClubClick()
{
    click();
    showCreateTips(false);
    goJoinClub();
}

void LobbyClubPart::onCellClick(const QString &clubId)
{
    click();
    goClubHomeView(clubId.toLongLong());
}

void LobbyClubPart::onActivate()
{
    m_pushes.activate();
    m_guide.activate();
    connect(&clubs(), &ClubDataManager::changed, whileActive(), [this] { updateClubList(); });
    // The connection reports only later changes; what the model holds already is shown by this
    // call.
    updateClubList();
}

void LobbyClubPart::onDeactivate()
{
    m_retry.stop();
    stopClubHeart();
}

void LobbyClubPart::onShow()
{
    // The age counts from the request: a list asked for 200 seconds ago is kept, one of 301
    // seconds is fetched again.
    if (!m_listedAt || Clock::now() - *m_listedAt > listGoodFor) {
        m_list.askFirst();
        if (!isOpen(m_spinner))
            m_spinner = openPart("LBLoadingPart");
    }
    startClubHeart();
    returnToHome();
}

void LobbyClubPart::onHide()
{
    // Only the beat stops with the page hidden; a retry that is due still runs, until onDeactivate
    // stops it.
    stopClubHeart();
    showCreateTips(false);
}

/// Until there is an answer: the page may show what is long over, and the guide can't begin without it.
void LobbyClubPart::onReqTimeout(CommandId)
{
    hideSpinner();
    m_listedAt.reset();
    if (!isShown() && wasToldWhy())
        return; // or he would read the same words on every page

    m_retry.once(pauseAfterWords(), [this] { reqAllClubList(); }); // no spinner, or he could never do anything else
}

void LobbyClubPart::reqAllClubList()
{
    list_pb::TeClubListReq request;
    request.set_pageno(allPages);
    // Noted on asking, not on the answer. A timeout or a refused list resets it, so that the next
    // onShow asks again.
    m_listedAt = Clock::now();
    sendProtoMsg(request, TE_CLUB_QUERYlIST_REQ, LOBBY_GAME_ID);
}

void LobbyClubPart::ackAllClubList(const list_pb::TeClubListRsp &answer)
{
    hideSpinner();
    if (answer.result() == ClubResult::ListFailed) {
        m_listedAt.reset();
        m_list.fail();
        return showToast(app().texts().getServerError(ClubResult::ListFailed));
    }

    QList<ClubData> all;
    for (const auto *infos : {&answer.mycreateclubs(), &answer.joinclubs()}) {
        for (const club_pb::ClubInfo &info : *infos) {
            // His own clubs come first, so the limit falls on the joined ones: with 20 own and 990
            // joined, 980 of the joined are kept. The break leaves the inner loop only, but a full
            // list ends the next group at its first club.
            if (all.size() == mostClubs)
                break;
            all << copyClubData(info.club());
            // It lasts for one turn of the loop, so updateClubInfoList below signals normally and
            // the rows are rebuilt from the whole list.
            const QSignalBlocker untilAllAreIn(clubs());
            clubs().updateRedPoint(info.club().id(), redPointsOf(info.reddot()));
        }
    }
    // The model must be filled before listed is emitted, since the guide picks its step from it.
    clubs().updateClubInfoList(all);
    m_list.take();
    if (!clubs().getClubData(clubs().CLUB_HOME_ID))
        clubs().CLUB_HOME_ID = 0; // he has lost it while he played
    emit listed();
    returnToHome(); // last: a guide that has just begun has cleared CLUB_HOME_ID
}

/// After a game he comes back to the home that he went from, once the list is here and nothing lies over the page.
void LobbyClubPart::returnToHome()
{
    const bool isFree = isShown() && !m_choosing && !isOpen(m_screen);
    if (isFree && isListed() && clubs().CLUB_HOME_ID != 0)
        goClubHomeView(clubs().CLUB_HOME_ID);
}

void LobbyClubPart::updateClubList()
{
    QList<FetchedList::Row> rows;
    for (const auto &[key, group] :
         {std::pair("my_club", clubs().getMyClubs()), {"club_list", clubs().getJoinClubs()}}) {
        QString title = text(key) + QString(" (%1)").arg(group.size());
        for (const ClubData &club : group) {
            rows << ClubScreen::rowOf(club);
            // The exchange empties the title after its first use, so only the first row of a group
            // carries it. With 2 own and 3 joined clubs, rows 0 and 2 have the titles with (2) and
            // (3). An empty group has no row and so no title.
            rows.last()["title"] = std::exchange(title, "");
            rows.last()["badge"] = clubs().getRedPointByType(club.id, RED_POINT_TYPE::APPLY_DYNAMIC_FLOW);
        }
    }
    m_list.setRows(rows);
    // Whether a push or a list took the club away, its open home goes with it.
    if (isOpen(m_home) && !clubs().getClubData(m_home->getClubId()))
        closeHome(m_home->getClubId());
}

/// Pushes were lost meanwhile, and the server may have forgotten the open home.
void LobbyClubPart::onLoggedInAgain()
{
    m_listedAt.reset();
    // With neither the page nor a home in use, the reset above is enough: the next onShow will
    // ask.
    if (!m_heart.isRunning() && !isOpen(m_home))
        return;
    m_list.askFirst();
    sendClubHeart();
}

void LobbyClubPart::startClubHeart()
{
    // onShow may come while the beat is running; starting again would send an extra beat.
    if (m_heart.isRunning())
        return;
    m_heart.every(heartInterval, [this] { sendClubHeart(); });
    sendClubHeart();
}

void LobbyClubPart::sendClubHeart()
{
    heart_pb::ClubHeartMsg beat;
    for (const ClubData &club : clubs().getAllClubs())
        beat.add_onelevelclubid(int(club.id));
    // The first level names all his clubs, the second the open home or 0. With clubs 7 and 9 and
    // the home of 9 open, it sends 7 and 9, then 9. Without clubs nothing is sent.
    beat.set_twolevelclubid(isOpen(m_home) ? int(m_home->getClubId()) : 0);
    if (!beat.onelevelclubid().empty())
        sendProtoMsg(beat, MSG_CLUB_HEART_REQ, LOBBY_GAME_ID);
}

void LobbyClubPart::hideSpinner()
{
    if (m_spinner)
        m_spinner->deactivate();
}

ClubDataManager &LobbyClubPart::clubs() const
{
    return app().getGameUser().clubs();
}
