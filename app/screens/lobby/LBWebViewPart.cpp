/*
 * Shows one web page in a dialog over the Part that owns it. Activation runs prepare(), which
 * clears the last address and asks the device bridge whether anything stands in the way of a web
 * view. loadURL() has to come after that, as it turns away calls while the Part isn't active.
 * Leaving by the arrow or by the back key ends in backEvent(), which waits for the closing move,
 * tells the owner and then deactivates.
 */
#include "screens/lobby/LBWebViewPart.h"

#include "device/NativeBridge.h"
#include "model/setup/Constants.h"
#include "net/HttpTransfer.h"
#include "shell/MyApp.h"

#include <QLoggingCategory>

Q_LOGGING_CATEGORY(lcWebPage, "velkora.webpage")

namespace {

/// Without all that may hold a secret.
QString forTheLog(const QUrl &address)
{
    return address.toString(QUrl::RemoveUserInfo | QUrl::RemoveQuery | QUrl::RemoveFragment);
}

} // namespace

LBWebViewPart::LBWebViewPart(PartBase *owner) : PartBase(owner)
{
    setLayout("Lobby/LBWebViewLayer", Place::Dialog);
}

LBWebViewPart *LBWebViewPart::loadURL(const QUrl &address)
{
    // The scheme is all that is logged of an address that fails here, since the rest of it could
    // be anything.
    if (!HttpTransfer::isWebAddress(address)) {
        qCWarning(lcWebPage).noquote() << "not a web address, scheme:" << address.scheme();
    } else if (!isActivate()) {
        qCWarning(lcWebPage).noquote() << "the page isn't open for" << forTheLog(address);
    } else {
        qCInfo(lcWebPage).noquote() << "loadURL" << forTheLog(address);
        m_address = address;
        emit addressChanged();
    }
    return this;
}

void LBWebViewPart::backEvent()
{
    // The first call sets the flag and goes on. A second one during the closing move finds it set
    // and returns, so the owner is told once and one timer runs.
    if (std::exchange(m_closing, true))
        return;
    playSound(Sound::PageOut);
    emit closingChanged();
    schedulerFuncOnce(SCEEN_MOVE_TIME, [this] {
        tellOwner();
        deactivate();
    });
}

void LBWebViewPart::onBackClick()
{
    click(Sound::None);
    backEvent();
}

void LBWebViewPart::prepare(const std::any &)
{
    // Preparing a page that is already open must not wipe its address or reset a closing that is
    // under way.
    if (isActivate())
        return;
    m_address.clear();
    m_closing = false;
    const QString obstacle = app().bridge().webViewObstacle();
    m_hasWebView = obstacle.isEmpty();
    if (!m_hasWebView)
        qCWarning(lcWebPage).noquote() << "no web view:" << obstacle;
}

void LBWebViewPart::tellOwner()
{
    // The owner is known here only as a PartBase, so the method is looked up by its signature
    // before it is invoked by name.
    if (owner()->metaObject()->indexOfMethod("BottomPanelMoveAction(bool)") >= 0)
        QMetaObject::invokeMethod(owner(), "BottomPanelMoveAction", Q_ARG(bool, true));
    else
        qCWarning(lcWebPage).noquote() << owner()->getPartId() << "has no BottomPanelMoveAction";
}
