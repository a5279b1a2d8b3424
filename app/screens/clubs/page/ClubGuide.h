#pragma once

#include "shell/PartBase.h"

class LobbyClubPart;
namespace kyd_data_center_message_pb {
class GuideStepRsp;
}

/// The steps of the new-player guide on the Club page, and the rewards of all its steps. It begins once the adverts
/// are out of the way and the clubs are known.
class ClubGuide : public PartBase {
    Q_OBJECT

public:
    explicit ClubGuide(LobbyClubPart &page);

    void onListed();
    void createClubSuccess();
    void onScreenClosed();

private:
    void EVENT_LOBBY_AD_CLOSE();
    void GUIDE_CLICK_SHOW_ME();
    void GUIDE_CLICK_ADD_CLUB();
    void GUIDE_CLICK_CREATE_CLUB();
    void GUIDE_CLICK_CLUB_GO_HOME();
    void onGuideStepAck(const kyd_data_center_message_pb::GuideStepRsp &answer);

    void onClubsChanged();
    bool isFounding() const;
    void checkGuide();
    void showGuide(const GuideData &step);
    void showGuideReward(qint64 count);

    LobbyClubPart &m_page;
    bool m_pending = false; ///< it begins with the next list
    int m_stepsAsked = 0;   ///< that may still be answered
    QPointer<PartBase> m_overlay;
    qint64 m_litClub = 0; ///< by the overlay; 0 for none
};
