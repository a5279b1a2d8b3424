#include "screens/rooms/LBGpsTipsPart.h"

#include "screens/rooms/ReportedPosition.h"
#include "shell/MyApp.h"

LBGpsTipsPart::LBGpsTipsPart(PartBase *owner) : PartBase(owner)
{
    setLayout("Rooms/LBGpsTipsLayer", Place::MessageBox);
}

void LBGpsTipsPart::onUpdateBtnClick()
{
    if (m_refreshing)
        return;
    click(Sound::Confirm);
    showToast(text("location_refreshing"));
    m_refreshing = true;
    emit changed();
    app().bridge().requestGPS(whileActive(), [this](Position position) { onRefreshed(position.isKnown()); });
}

void LBGpsTipsPart::onCancelClick()
{
    click(Sound::Close);
    deactivate();
}

void LBGpsTipsPart::prepare(const std::any &)
{
    setInfo();
}

void LBGpsTipsPart::onActivate()
{
    playSound(Sound::DialogOpen);
}

void LBGpsTipsPart::onRefreshed(bool found)
{
    m_refreshing = false;
    if (found)
        setInfo();
    else
        showToast(text("location_refresh_failed"));
    emit changed();
}

void LBGpsTipsPart::setInfo()
{
    const auto isMissing = [](double coordinate) { return coordinate == noCoordinate || coordinate == 0; };
    const Position position = reportedPosition(app().bridge());
    if (isMissing(position.latitude) || isMissing(position.longitude)) {
        m_title = text("location_off_title");
        m_info = text("location_off_text", {position.longitude, position.latitude});
        return;
    }
    const QString address = app().bridge().getLocality().address;
    m_title = text("can_not_enter_room");
    m_info = address.isEmpty() ? text("error_enter_room_tips_2") : text("location_near_text", {address});
}
