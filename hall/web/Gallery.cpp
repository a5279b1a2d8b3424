#include "hall/web/Gallery.h"

#include "hall/web/Paintings.h"
#include "hall/web/WebPaths.h"

#include <QBuffer>
#include <QImage>
#include <QJsonArray>

namespace hall {

namespace {

WebReply encoded(const QImage &picture, const QByteArray &format, int quality = -1)
{
    QBuffer buffer;
    picture.save(&buffer, format, quality);
    return {.contentType = "image/" + format, .body = buffer.data()};
}

WebReply png(const QImage &picture)
{
    return encoded(picture, "png");
}

WebReply jpeg(const QImage &picture)
{
    constexpr int quality = 94;
    return encoded(picture, "jpeg", quality);
}

void serve(WebServer &server, const QString &path, std::function<WebReply()> make)
{
    server.get(path, [make, made = std::optional<WebReply>()](const WebRequest &) mutable {
        if (!made)
            made = make();
        return *made;
    });
}

void serveAdverts(WebServer &server, const QString &webAddress)
{
    QJsonArray list;
    for (const auto paint : {Paintings::friendsAtTable, Paintings::winningHand, Paintings::treasure}) {
        const QString path = QString("/pictures/adverts/%1.jpg").arg(list.size() + 1);
        serve(server, path, [paint] { return jpeg(paint()); });
        list.append(QJsonObject{{"picture_url", webAddress + path}});
    }
    serve(server, WebPaths::adverts, [list] { return WebReply::json({{"code", WebReply::Done}, {"data", list}}); });
}

WebReply goodPicture()
{
    return png(Paintings::head(1));
}

WebReply slowPicture()
{
    WebReply reply = goodPicture();
    reply.delay = 5s;
    return reply;
}

WebReply heavyPicture()
{
    constexpr qsizetype size = 24 * 1024 * 1024;
    WebReply reply = goodPicture();
    reply.body = reply.body.leftJustified(size, '\0');
    return reply;
}

WebReply hugePicture()
{
    constexpr int side = 10'000;
    QImage picture(side, side, QImage::Format_Mono);
    picture.fill(0);
    return png(picture);
}

void serveTrials(WebServer &server, const QString &webAddress)
{
    serve(server, WebPaths::pngPicture, goodPicture);
    serve(server, WebPaths::jpegPicture, [] { return jpeg(Paintings::head(1)); });
    serve(server, WebPaths::movedPicture, [=] { return WebReply::redirect(webAddress + WebPaths::pngPicture); });
    serve(server, WebPaths::loopingPicture, [=] { return WebReply::redirect(webAddress + WebPaths::loopingPicture); });
    serve(server, WebPaths::slowPicture, slowPicture);
    serve(server, WebPaths::heavyPicture, heavyPicture);
    serve(server, WebPaths::hugePicture, hugePicture);
    serve(server, WebPaths::brokenPicture, [] { return WebReply{.contentType = "image/png", .body = "no picture"}; });
}

} // namespace

void serveGallery(WebServer &server, const QString &webAddress)
{
    for (int number = 1; number <= WebPaths::headCount; ++number)
        serve(server, WebPaths::head(number), [number] { return png(Paintings::head(number)); });
    serve(server, WebPaths::shareBanner, [] { return jpeg(Paintings::friendsAtTable()); });
    serveAdverts(server, webAddress);
    serveTrials(server, webAddress);
}

} // namespace hall
