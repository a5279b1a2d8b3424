#include "device/NativeBridge.h"

#include "net/HttpTransfer.h"

bool NativeBridge::openUrl(const QUrl &url)
{
    return HttpTransfer::isWebAddress(url) && openInBrowser(url);
}

void NativeBridge::changeActivityOrientation(Orientation orientation)
{
    if (std::exchange(m_orientation, orientation) != orientation)
        emit orientationChanged(orientation);
}
