/*
 * Tells the player why a location check refused him and drives the new attempt. prepare takes over
 * the retry and setInfo picks the texts from the position known at that moment. The update button
 * asks the device for a new position, and a found one runs the retry. m_refreshing turns further
 * clicks away from the request until no position is found or the entry ends.
 */
#include "screens/rooms/LBGpsTipsPart.h"

#include "screens/rooms/ReportedPosition.h"
#include "shell/EventLobby.h"
#include "shell/MyApp.h"

namespace {
constexpr QPointF aboveTheDialog{360, 220};
}

LBGpsTipsPart::LBGpsTipsPart(PartBase *owner) : PartBase(owner)
{
    setLayout("Rooms/LBGpsTipsLayer", Place::MessageBox);
    listen(EventLobby::EVENT_LOBBY_ENTRY_ENDED, &LBGpsTipsPart::onEntryEnded);
}

void LBGpsTipsPart::onUpdateBtnClick()
{
    if (m_refreshing)
        return;
    click(Sound::Confirm);
    showToast(text("location_refreshing"), aboveTheDialog);
    m_refreshing = true;
    emit changed();
    app().bridge().requestGPS(whileActive(), [this](Position position) { onRefreshed(position.isKnown()); });
}

void LBGpsTipsPart::onCancelClick()
{
    click(Sound::Close);
    deactivate();
}

void LBGpsTipsPart::prepare(const std::any &data)
{
    m_retry = std::any_cast<Retry>(data);
    setInfo();
}

void LBGpsTipsPart::onActivate()
{
    playSound(Sound::DialogOpen);
}

void LBGpsTipsPart::onRefreshed(bool found)
{
    // m_refreshing stays true through the retry, and onEntryEnded resets it.
    if (found)
        return m_retry(); // whose end it waits for
    m_refreshing = false;
    emit changed();
    showToast(text("location_refresh_failed"), aboveTheDialog);
}

/// The room still refuses him, or he wouldn't see this dialog any more.
void LBGpsTipsPart::onEntryEnded()
{
    m_refreshing = false;
    setInfo();
    emit changed();
}

void LBGpsTipsPart::setInfo()
{
    // Zero counts as missing too, so a latitude of 0 brings up the location-off texts.
    const auto isMissing = [](double coordinate) { return coordinate == noCoordinate || coordinate == 0; };
    const Position position = reportedPosition(app().bridge());
    if (isMissing(position.latitude) || isMissing(position.longitude)) {
        m_title = text("location_off_title");
        m_info = text("location_off_text", {position.longitude, position.latitude});
        // reportedPosition gives noCoordinate for both values at once, so testing the latitude is
        // enough.
        if (position.latitude == noCoordinate)
            m_info = m_info.section('\n', 1).trimmed(); // without the line of coordinates
        return;
    }
    const QString address = app().bridge().getLocality().address;
    m_title = text("can_not_enter_room");
    m_info = address.isEmpty() ? text("error_enter_room_tips_2") : text("location_near_text", {address});
}
