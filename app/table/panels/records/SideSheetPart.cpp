#include "table/panels/records/SideSheetPart.h"

namespace {

constexpr Milliseconds slideOutTime = 210ms;

} // namespace

void SideSheetPart::CloseClick()
{
    if (isClosing())
        return;
    click(Sound::Close);
    m_slideOut.once(slideOutTime, [this] { deactivate(); });
    emit closingChanged();
}

void SideSheetPart::prepare(const std::any &data)
{
    m_slideOut.stop();
    emit closingChanged();
    fill(data);
}
