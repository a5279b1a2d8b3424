#include "ui/Ui.h"

#include "net/PictureLoader.h"
#include "ui/Painting.h"

#include <QQmlEngine>
#include <QQuickImageProvider>

namespace {

constexpr char loaderProperty[] = "pictureLoader";

class PaintedImages : public QQuickImageProvider {
public:
    using Paint = QImage (*)(const QString &id, QSize size);

    explicit PaintedImages(Paint paint) : QQuickImageProvider(Image), m_paint(paint) {}

    QImage requestImage(const QString &id, QSize *size, const QSize &wanted) override
    {
        const QImage image = m_paint(id, wanted);
        *size = image.size();
        return image;
    }

private:
    const Paint m_paint;
};

/// "image://icon/NAME/RRGGBB"
QImage paintIcon(const QString &id, QSize size)
{
    return drawnPicture("icons/" + id.section('/', 0, 0), size, id.section('/', 1));
}

/// "image://round/NAME"
QImage paintRound(const QString &name, QSize size)
{
    const QImage square = drawnPicture(name, size);
    return cutToShape(square, square.size(), square.width() / 2.0);
}

} // namespace

void installUi(QQmlEngine &engine, PictureLoader &pictures)
{
    engine.setProperty(loaderProperty, QVariant::fromValue(&pictures));
    engine.addImageProvider("icon", new PaintedImages(paintIcon));
    engine.addImageProvider("round", new PaintedImages(paintRound));
}

PictureLoader &pictureLoaderOf(const QObject *item)
{
    return *qmlEngine(item)->property(loaderProperty).value<PictureLoader *>();
}
