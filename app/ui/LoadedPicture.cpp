/*
 * Shows a web picture in the item's rounded shape. A new address takes the cached copy at once or
 * starts a download; either way the image passes through show(), which turns painting on or off.
 * paint() cuts the stored picture afresh, so radius and grey can change without another download.
 */
#include "ui/LoadedPicture.h"

#include "net/PictureLoader.h"
#include "ui/GrayEffect.h"
#include "ui/Painting.h"
#include "ui/Ui.h"

#include <QPainter>

LoadedPicture::LoadedPicture(QQuickItem *parent) : QQuickPaintedItem(parent)
{
    setFlag(ItemHasContents, false); // or it would get a canvas of its size, to stay empty
    connect(this, &LoadedPicture::radiusChanged, this, [this] { update(); });
    connect(this, &LoadedPicture::greyChanged, this, [this] { update(); });
}

void LoadedPicture::setAddress(const QString &address)
{
    if (address == m_address)
        return;
    m_address = address;
    m_request = std::make_unique<QObject>();

    PictureLoader &loader = pictureLoaderOf(this);
    const QUrl url = PictureLoader::address(address);
    show(loader.cached(url));
    if (!isReady() && !url.isEmpty())
        loader.fetch(url, m_request.get(), [this](const QImage &picture) { show(picture); });
    emit addressChanged();
}

void LoadedPicture::paint(QPainter *painter)
{
    const QSize pixels = painter->deviceTransform().mapRect(boundingRect()).size().toSize();
    // The radius is in item units but the cut is in device pixels: 8 on an item 100 wide, painted
    // over 200 pixels, becomes 16.
    const QImage cut = cutToShape(m_picture, pixels, m_radius * pixels.width() / width());
    painter->drawImage(boundingRect(), m_grey ? withGrayEffect(cut) : cut);
}

void LoadedPicture::show(const QImage &picture)
{
    m_picture = picture;
    setFlag(ItemHasContents, isReady());
    update();
    emit pictureChanged();
}
