#pragma once

#include "screens/lobby/HjLobbyPart.h"
#include "shell/SceneData.h"

class BroadcastPart;
class LobbyPage;

/// The player's home: five pages over a tab bar, with the marquee and the adverts. Activated with LobbyData.
class PlatformLobbyPart : public HjLobbyPart {
    Q_OBJECT
    QML_MADE_IN_CPP
    Q_PROPERTY(int page READ page NOTIFY pageChanged)
    Q_PROPERTY(bool newsShown READ isNewsShown NOTIFY newsShownChanged)

public:
    explicit PlatformLobbyPart(PartBase *owner);

    /// A LobbyPage::Number.
    int page() const { return m_page; }
    void switchToView(int page);
    /// The pages make room while a notice runs.
    bool isNewsShown() const;

    /// Shows or hides the test control.
    void setTestMode(bool on);

    /// Two presses in quick succession ask whether to quit.
    void backEvent() override;

public slots:
    void onMuneClick(int page);
    /// Every 56th call flips the test mode. No control is bound to it.
    void TestModeClick1();

signals:
    void pageChanged();
    void newsShownChanged();

private:
    void prepare(const std::any &data) override;
    void onActivate() override;
    void showPage(int page);
    int startPage() const;
    void welcome();
    void askToQuit();
    void EVENT_LOBBY_AD_CLOSE();

    LobbyData m_login;
    BroadcastPart *const m_broadcast;
    QMap<int, LobbyPage *> m_pages;
    int m_page = 0;
    Timer m_backWindow;
    int m_testClicks = 0;
    bool m_testMode = false;
};
