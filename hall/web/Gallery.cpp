/*
 * Registers a GET path for each picture and for the list of adverts, with a function that makes
 * the reply. serve runs that function on the first request and gives the same reply to later ones.
 * The trial pictures are awkward on purpose: moved, looping, late, too heavy, too large or broken,
 * to show how a loader copes.
 */
#include "hall/web/Gallery.h"

#include "hall/web/WebPaths.h"
#include "model/WholeFile.h"
#include "model/setup/Assets.h"

#include <QBuffer>
#include <QImage>
#include <QJsonArray>
#include <QPainter>
#include <QSvgRenderer>

namespace hall {

namespace {

QImage head(int number)
{
    // The image starts with undefined pixels and its format has no transparency, so the drawing
    // has to cover the whole square.
    constexpr int side = 256;
    QImage picture(side, side, QImage::Format_RGB32);
    QPainter painter(&picture);
    QSvgRenderer(assetPath(QString("pictures/heads/head_%1.svg").arg(number))).render(&painter);
    return picture;
}

// The format names both Qt's encoder and the content type, so it must be right for both: "jpeg",
// not "jpg".
WebReply encoded(const QImage &picture, const QByteArray &format)
{
    QBuffer buffer;
    picture.save(&buffer, format);
    return {.contentType = "image/" + format, .body = buffer.data()};
}

WebReply png(const QImage &picture)
{
    return encoded(picture, "png");
}

WebReply advert(const QString &name)
{
    return {.contentType = "image/jpeg", .body = readWholeFile(assetPath("adverts/" + name + ".jpg"))};
}

void serve(WebServer &server, const QString &path, std::function<WebReply()> make)
{
    // The lambda is mutable because it keeps the made reply in itself, one for each path. The
    // request is ignored, so make can't depend on it.
    server.get(path, [make, made = std::optional<WebReply>()](const WebRequest &) mutable {
        if (!made)
            made = make();
        return *made;
    });
}

void serveAdverts(WebServer &server, const QString &webAddress)
{
    QJsonArray list;
    for (const QString name : {"friends", "winning_hand", "treasure"}) {
        const QString path = "/pictures/adverts/" + name + ".jpg";
        serve(server, path, std::bind_front(advert, name));
        list.append(QJsonObject{{"picture_url", webAddress + path}});
    }
    // Comes after the loop, since the lambda copies the list as it stands at this point.
    serve(server, WebPaths::adverts, [list] { return WebReply::json({{"code", WebReply::Done}, {"data", list}}); });
}

WebReply goodPicture()
{
    return png(head(1));
}

WebReply slowPicture()
{
    WebReply reply = goodPicture();
    // The delay is part of the kept reply, so it belongs to later requests as well as the first.
    reply.delay = 5s;
    return reply;
}

WebReply heavyPicture()
{
    constexpr qsizetype size = 5 * 1024 * 1024; // the client takes 4
    WebReply reply = goodPicture();
    // The zeros follow the end of the PNG, so the picture itself stays whole and only its
    // 5,242,880 bytes are too many.
    reply.body = reply.body.leftJustified(size, '\0');
    return reply;
}

WebReply hugePicture()
{
    constexpr int side = 10'000;
    // One bit per pixel keeps this at about 12.5 MB here, and the blank picture packs into a small
    // file. A loader that decodes it to 4 bytes per pixel needs 400 MB.
    QImage picture(side, side, QImage::Format_Mono);
    picture.fill(0);
    return png(picture);
}

void serveTrials(WebServer &server, const QString &webAddress)
{
    serve(server, WebPaths::pngPicture, goodPicture);
    serve(server, WebPaths::jpegPicture, [] { return encoded(head(1), "jpeg"); });
    serve(server, WebPaths::movedPicture, [=] { return WebReply::redirect(webAddress + WebPaths::pngPicture); });
    // Redirects to itself, so a loader gets out only by limiting how many redirects it follows.
    serve(server, WebPaths::loopingPicture, [=] { return WebReply::redirect(webAddress + WebPaths::loopingPicture); });
    serve(server, WebPaths::slowPicture, slowPicture);
    serve(server, WebPaths::heavyPicture, heavyPicture);
    serve(server, WebPaths::hugePicture, hugePicture);
    serve(server, WebPaths::brokenPicture, [] { return WebReply{.contentType = "image/png", .body = "no picture"}; });
}

} // namespace

void serveGallery(WebServer &server, const QString &webAddress)
{
    // Numbers run from 1 to headCount inclusive, and each needs its own SVG among the assets.
    for (int number = 1; number <= WebPaths::headCount; ++number)
        serve(server, WebPaths::head(number), [number] { return png(head(number)); });
    serve(server, WebPaths::shareBanner, std::bind_front(advert, "friends"));
    serveAdverts(server, webAddress);
    serveTrials(server, webAddress);
}

} // namespace hall
