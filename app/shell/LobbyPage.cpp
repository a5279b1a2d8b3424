/*
 * Toggles the visibility of a page's view, so that its Part stays active between showings, and
 * calls the matching hook.
 */
#include "shell/LobbyPage.h"

#include "shell/View.h"

LobbyPage::LobbyPage(PartBase *lobby, const QString &layout) : PartBase(lobby), m_pageLayout(layout) {}

bool LobbyPage::isShown() const
{
    return view() && view()->isVisible();
}

void LobbyPage::setShown(bool shown)
{
    if (shown && !view()) {
        setLayout(m_pageLayout, Place::Fixed, "main_panel");
        buildView();
    }
    // There is none if the build failed, or if a page never shown is being hidden.
    if (view())
        view()->setVisible(shown);
    if (shown)
        return onShow();
    onHide();
    for (PartBase *child : findChildren<PartBase *>(Qt::FindDirectChildrenOnly)) {
        if (child->view())
            child->deactivate(); // or it would lie over the page that shows now
    }
}
