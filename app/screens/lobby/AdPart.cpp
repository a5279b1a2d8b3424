/*
 * Shows pictures page by page: prepare fills the slides from the data given or from a request,
 * swipes and dot taps both end in pageViewEvent, and closing is announced to the lobby as an
 * event.
 */
#include "screens/lobby/AdPart.h"

#include "net/PictureLoader.h"
#include "screens/lobby/LobbyWeb.h"
#include "shell/EventLobby.h"
#include "shell/MyApp.h"
#include "shell/View.h"

AdPart::AdPart(PartBase *owner) : PartBase(owner)
{
    setLayout("Lobby/AdLayer", Place::Dialog);
}

void AdPart::pageViewEvent(int page)
{
    // A negative page is dropped before the exchange; the same page again sends no signal.
    if (page >= 0 && std::exchange(m_page, page) != page)
        emit pageChanged();
}

void AdPart::onDotClick(int page)
{
    click();
    pageViewEvent(page);
}

void AdPart::prepare(const std::any &data)
{
    initAdPageView(dataOr<QStringList>(data));
    // Asks whether data was given at all: an empty list shows our own picture and fetches nothing.
    if (!data.has_value())
        getAdImgList();
}

void AdPart::onActivate()
{
    // Queued: the slides go only after the layout has said that it goes.
    connect(view(), &QObject::destroyed, &app().pictures(), &PictureLoader::clearDownImgList, Qt::QueuedConnection);
}

void AdPart::onDeactivate()
{
    sendEvent(EventLobby::EVENT_LOBBY_AD_CLOSE);
}

void AdPart::getAdImgList()
{
    LobbyWeb::requestSlides(*this, [this](const QStringList &slides) { initAdPageView(slides); });
}

void AdPart::initAdPageView(const QStringList &slides)
{
    m_slides = slides.isEmpty() ? QStringList{QString()} : slides;
    emit slidesChanged();
    pageViewEvent(0);
}
