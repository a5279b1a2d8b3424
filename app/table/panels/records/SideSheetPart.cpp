#include "table/panels/records/SideSheetPart.h"

#include "shell/MyApp.h"
#include "shell/Stage.h"

namespace {

constexpr Milliseconds slideOutTime = 210ms;

} // namespace

void SideSheetPart::CloseClick()
{
    if (isClosing())
        return;
    click(Sound::Close);
    app().stage().presses().restWhereItLay(view()); // now, or the time to slide out would be added
    m_slideOut.once(slideOutTime, [this] { deactivate(); });
    emit closingChanged();
}

void SideSheetPart::prepare(const std::any &data)
{
    m_slideOut.stop();
    emit closingChanged();
    fill(data);
}
