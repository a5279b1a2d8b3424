/*
 * Holds what works alike on every device: a check of the address before openInBrowser(), a signal
 * only for a real change of orientation, and a keyboard height that is answered later.
 */
#include "device/NativeBridge.h"

#include "device/CallLater.h"
#include "net/HttpTransfer.h"

#include <QGuiApplication>
#include <QInputMethod>
#include <QRectF>

bool NativeBridge::openUrl(const QUrl &url)
{
    return HttpTransfer::isWebAddress(url) && openInBrowser(url);
}

void NativeBridge::changeActivityOrientation(Orientation orientation)
{
    // m_orientation starts empty, so the first call always emits, even for Portrait.
    if (std::exchange(m_orientation, orientation) != orientation)
        emit orientationChanged(orientation);
}

void NativeBridge::getkeyboardHeight(QObject *context, std::function<void(int)> callback)
{
    if (const int height = qRound(QGuiApplication::inputMethod()->keyboardRectangle().height()); height > 0)
        callLater(this, context, std::bind(std::move(callback), height));
}
