/*
 * Renders shipped SVG drawings into images and cuts pictures to a rounded shape. Both start from a
 * transparent image, so that whatever isn't painted stays see-through. drawnPicture() gives a null
 * image for a file that can't be opened, cutToShape() for a null picture or an empty size.
 */
#include "ui/Painting.h"

#include "ui/PictureFolder.h"

#include <QFile>
#include <QPainter>
#include <QSvgRenderer>

namespace {

constexpr char ivory[] = "F4EEDC";

QImage emptyImage(QSize size)
{
    QImage image(size, QImage::Format_ARGB32_Premultiplied);
    image.fill(Qt::transparent);
    return image;
}

} // namespace

QImage drawnPicture(const Assets &assets, const QString &name, QSize size, const QString &ink)
{
    QFile file(PictureFolder::path(assets, name + ".svg"));
    if (!file.open(QFile::ReadOnly))
        return {};
    QByteArray drawing = file.readAll();
    // Replaces the colour's text throughout the file, but only where it is spelt in capitals like
    // this.
    if (!ink.isEmpty())
        drawing.replace(ivory, ink.toLatin1());

    QSvgRenderer svg(drawing);
    QImage image = emptyImage(size.isEmpty() ? svg.defaultSize() : size);
    QPainter painter(&image);
    svg.render(&painter);
    return image;
}

// A 400 by 300 picture for a size of 100 by 100 is first cut to its middle 300 by 300, then scaled
// down.
QImage cutToShape(const QImage &picture, QSize size, qreal radius)
{
    if (picture.isNull() || size.isEmpty())
        return {};
    // Cut before scaling: a picture one pixel high would otherwise grow without measure.
    QRect middle({}, size.scaled(picture.size(), Qt::KeepAspectRatio).expandedTo({1, 1}));
    middle.moveCenter(picture.rect().center());

    QImage image = emptyImage(size);
    QPainter painter(&image);
    painter.setRenderHint(QPainter::Antialiasing);
    painter.setPen(Qt::NoPen);
    // A brush, not a clip path: only so is the edge smooth.
    painter.setBrush(picture.copy(middle).scaled(size, Qt::IgnoreAspectRatio, Qt::SmoothTransformation));
    painter.drawRoundedRect(image.rect(), radius, radius);
    return image;
}
