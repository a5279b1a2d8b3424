#pragma once

#include "shell/PartBase.h"

/// One of the lobby's five pages. It is active, and listens, as long as the lobby is. Its layout is built when the page
/// is first shown, and then kept.
class LobbyPage : public PartBase {
    Q_OBJECT
    QML_ANONYMOUS

public:
    /// In the order of the tabs; the numbers are those of EVENT_LOBBY_MENU_CHOICE.
    enum Number { Watch = 1, Club, Quick, Career, More };

    /// `layout` is "Module/Name", such as "Lobby/LobbyMoreLayer".
    LobbyPage(PartBase *lobby, const QString &layout);

    /// The lobby tells every page of every switch. What a page has opened closes with it.
    void setShown(bool shown);

protected:
    bool isShown() const;
    virtual void onShow() {}
    /// Also called on a page that wasn't showing.
    virtual void onHide() {}

private:
    const QString m_pageLayout;
};
