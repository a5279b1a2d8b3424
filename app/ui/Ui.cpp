/*
 * Ties an engine to the picture loader and to four image providers, and finds loader and assets
 * again for an item. Three of the providers share one class and differ just in their paint
 * function; the fourth decodes its pictures ahead. The grey one calls the functions of the other
 * two itself. installUi() must have run on an engine before pictureLoaderOf() is asked about one
 * of its items.
 */
#include "ui/Ui.h"

#include "net/PictureLoader.h"
#include "shell/Stage.h"
#include "ui/GrayEffect.h"
#include "ui/Painting.h"
#include "ui/PictureFolder.h"

#include <QImageReader>
#include <QQmlEngine>
#include <QQuickImageProvider>
#include <future>

namespace {

constexpr char loaderProperty[] = "pictureLoader";

class PaintedImages : public QQuickImageProvider {
public:
    using Paint = QImage (*)(const Assets &assets, const QString &id, QSize size);

    PaintedImages(Paint paint, Assets assets) : QQuickImageProvider(Image), m_paint(paint), m_assets(std::move(assets))
    {
    }

    QImage requestImage(const QString &id, QSize *size, const QSize &wanted) override
    {
        const QImage image = m_paint(m_assets, id, wanted);
        *size = image.size();
        return image;
    }

private:
    // Const because Qt may ask a provider from several threads at once.
    const Paint m_paint;
    const Assets m_assets;
};

/// "image://ground/NAME": the pictures that fill a screen. They are decoded on threads while the first layouts load,
/// and kept.
class Grounds : public QQuickImageProvider {
public:
    explicit Grounds(const Assets &assets) : QQuickImageProvider(Image)
    {
        for (const QString name : {"felt", "night"}) {
            const QString file = PictureFolder::path(assets, name + ".jpg");
            // Shared, because get() on a plain future works only once, and a picture may be asked
            // for again.
            m_images[name] = std::async(std::launch::async, [file] { return QImage(file); }).share();
        }
    }

    QImage requestImage(const QString &name, QSize *size, const QSize &) override
    {
        // Waits here if the decoding isn't done yet. An unknown name gives a null image.
        const QImage image = m_images.contains(name) ? m_images.value(name).get() : QImage();
        *size = image.size();
        return image;
    }

private:
    QHash<QString, std::shared_future<QImage>> m_images;
};

/// "image://icon/NAME/RRGGBB"
QImage paintIcon(const Assets &assets, const QString &id, QSize size)
{
    // "arrow/FF0000" gives the file icons/arrow and the ink FF0000; without a slash the ink is
    // empty and the ivory stays.
    return drawnPicture(assets, "icons/" + id.section('/', 0, 0), size, id.section('/', 1));
}

/// "image://round/NAME"
QImage paintRound(const Assets &assets, const QString &name, QSize size)
{
    const QImage square = drawnPicture(assets, name, size);
    return cutToShape(square, square.size(), square.width() / 2.0);
}

/// "image://grey/ADDRESS", with the address of a file or one of the two above
QImage paintGrey(const Assets &assets, const QString &address, QSize size)
{
    const QUrl url(address);
    if (!url.isLocalFile())
        return withGrayEffect((url.host() == "icon" ? paintIcon : paintRound)(assets, url.path().mid(1), size));
    QImageReader file(url.toLocalFile());
    if (!size.isEmpty())
        file.setScaledSize(file.size().scaled(size, Qt::KeepAspectRatioByExpanding));
    return withGrayEffect(file.read());
}

} // namespace

void installUi(QQmlEngine &engine, PictureLoader &pictures)
{
    engine.setProperty(loaderProperty, QVariant::fromValue(&pictures));
    const Assets &assets = Stage::of(&engine).assets();
    // The engine takes over the providers and deletes them.
    engine.addImageProvider("ground", new Grounds(assets));
    engine.addImageProvider("icon", new PaintedImages(paintIcon, assets));
    engine.addImageProvider("round", new PaintedImages(paintRound, assets));
    engine.addImageProvider("grey", new PaintedImages(paintGrey, assets));
}

const Assets &assetsOf(const QObject *item)
{
    return Stage::of(qmlEngine(item)).assets();
}

PictureLoader &pictureLoaderOf(const QObject *item)
{
    return *qmlEngine(item)->property(loaderProperty).value<PictureLoader *>();
}
