#pragma once

#include "screens/clubs/page/ClubGuide.h"
#include "screens/clubs/page/ClubPushes.h"
#include "shell/LobbyPage.h"
#include "ui/FetchedList.h"

class ClubHomePart;
namespace kyd_lobby_club_list_message_pb {
class TeClubListRsp;
}

/// The lobby's page of the player's clubs, and the way to founding and finding one.
class LobbyClubPart : public LobbyPage {
    Q_OBJECT
    QML_MADE_IN_CPP
    Q_PROPERTY(FetchedList *clubs READ list CONSTANT)
    Q_PROPERTY(bool choosing MEMBER m_choosing NOTIFY choosingChanged)

public:
    explicit LobbyClubPart(PartBase *lobby);

    FetchedList *list() { return &m_list; }
    /// Whether the clubs have come since he entered the lobby.
    bool isListed() const { return m_list.hasCome(); }
    bool isInHome(ClubId id) const;
    /// The chooser, and all that opens from the page.
    void closeScreens();
    void closeHome(ClubId id);
    void goClubHomeView(ClubId id);
    void deleteClubData(ClubId id) { clubs().deleteClub(id); }
    void goCreateClub();
    void goJoinClub();
    void showCreateTips(bool shown);

public slots:
    void onAddClubClick();
    void onAddTipsClose();
    void onCreateClubClick();
    void onJoinClubClick();
    void onCellClick(const QString &clubId);

signals:
    void choosingChanged();
    void listed();
    void screenClosed();

private:
    void onActivate() override;
    void onDeactivate() override;
    void onShow() override;
    void onHide() override;
    void onReqTimeout(CommandId request) override;

    void reqAllClubList();
    void ackAllClubList(const kyd_lobby_club_list_message_pb::TeClubListRsp &answer);
    void openScreen(const QString &partId);
    void returnToHome();
    void updateClubList();
    void onLoggedInAgain();
    void checkRights() { m_list.askFirst(); }
    void startClubHeart();
    void stopClubHeart() { m_heart.stop(); }
    void sendClubHeart();
    void hideSpinner();
    ClubDataManager &clubs() const;

    FetchedList m_list{[this](int) { reqAllClubList(); }};
    ClubPushes m_pushes{*this};
    ClubGuide m_guide{*this};
    std::optional<Milliseconds> m_listedAt; ///< none: the next showing asks
    bool m_choosing = false;
    Timer m_heart;
    Timer m_retry;
    QPointer<ClubHomePart> m_home;
    QPointer<PartBase> m_screen; ///< the form or the browser
    QPointer<PartBase> m_spinner;
};
