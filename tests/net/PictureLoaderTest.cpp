/*
 * Checks PictureLoader against a local web server: which replies become pictures, how askers share
 * downloads, and what the cache keeps or drops. Each callback appends the size of its picture to
 * Fixture::sizes, where a failed fetch shows as 0 by 0, the size of a null image. Comparing that
 * list therefore checks the outcome, the number of calls and their order at once. The clock is
 * stopped for the whole run, so a download times out only when a test advances it.
 */
#include "net/PictureLoader.h"
#include "../support/TinyWebServer.h"
#include "net/HttpTransfer.h"

#include <QBuffer>
#include <QImageWriter>
#include <QTemporaryFile>
#include <QTest>

namespace {

QByteArray pictureFile(QSize size, const char *format = "png")
{
    // One bit per pixel and a single colour keep even 5000 by 5000 pixels small as a file, so such
    // a picture is judged by its pixels and not by its bytes.
    QImage picture(size, QImage::Format_Mono);
    picture.fill(1);
    QBuffer buffer;
    picture.save(&buffer, format);
    return buffer.data();
}

QByteArray pictureReply(QSize size, const char *format = "png")
{
    return TinyWebServer::reply(pictureFile(size, format));
}

/// With its last scan written many times over.
QByteArray jpegWithScans(QSize size, int more)
{
    QImage picture(size, QImage::Format_RGB32);
    picture.fill(Qt::red);
    QBuffer buffer;
    QImageWriter writer(&buffer, "jpeg");
    writer.setProgressiveScanWrite(true);
    writer.write(picture);
    const QByteArray file = buffer.data();
    // FF DA opens a scan in a JPEG file, and the last two bytes are the end mark. The copies go in
    // before that mark, so the file still ends properly; with more at 0 it comes out unchanged.
    const QByteArray lastScan = file.mid(file.lastIndexOf("\xff\xda")).chopped(2); // before the end mark
    return file.chopped(2) + lastScan.repeated(more) + file.last(2);
}

constexpr QSize head(40, 30);
constexpr QSize none(0, 0);

struct Fixture {
    Fixture()
    {
        server.answers["/0"] = pictureReply(head);
        // Each path leads to the one below it, so "/3" takes three redirects to reach the picture
        // at "/0".
        for (int hops = 1; hops <= 6; ++hops)
            server.answers['/' + QByteArray::number(hops)] =
                TinyWebServer::redirect('/' + QByteArray::number(hops - 1));
    }

    void fetch(const QUrl &url, QObject *context = nullptr)
    {
        // The loader itself is the default context, so those askers last as long as the loader.
        // Passing another object lets a test end its asker early.
        loader.fetch(url, context ? context : &loader, [this](const QImage &picture) { sizes.append(picture.size()); });
    }

    TinyWebServer server;
    PictureLoader loader;
    QList<QSize> sizes;
};

} // namespace

class PictureLoaderTest : public QObject {
    Q_OBJECT
private slots:
    void packedTextsAreNeverUnpacked()
    {
        QImage picture(head, QImage::Format_RGB32);
        picture.fill(Qt::red);
        picture.setText("bomb", QString(1'000'000, 'x'));
        QBuffer file;
        picture.save(&file, "png");
        // Makes sure that the million characters were really stored compressed; otherwise the test
        // would prove nothing.
        QVERIFY(file.data().contains("zTXt"));
        Fixture web;
        web.server.answers["/bomb"] = TinyWebServer::reply(file.data());
        web.fetch(web.server.url("/bomb"));
        QTRY_COMPARE(web.sizes, QList{head});
        // The picture is shown as usual, but its text is left out and not unpacked.
        QCOMPARE(web.loader.cached(web.server.url("/bomb")).textKeys(), QStringList());
    }

    void initTestCase() { Clock::setStopped(true); }

    void givesThePictureOrNothing_data()
    {
        using Web = TinyWebServer;
        QTest::addColumn<QByteArray>("answer");
        QTest::addColumn<QSize>("size");
        QTest::newRow("png") << pictureReply(head) << head;
        QTest::newRow("jpeg") << pictureReply(head, "jpeg") << head;
        // Shows that progressive files are accepted as such, so the next row fails because of its
        // thousand extra scans.
        QTest::newRow("progressive jpeg") << Web::reply(jpegWithScans(head, 0)) << head;
        QTest::newRow("endless jpeg") << Web::reply(jpegWithScans(head, 1000)) << none;
        // Twice the width that is kept, so both sides are halved: 2560 by 100 becomes 1280 by 50.
        QTest::newRow("large") << pictureReply({2560, 100}) << QSize(1280, 50);
        // The redirect to "/4" is the first and four more lead from there to "/0", which makes
        // five. Starting at "/5" makes six, one too many.
        QTest::newRow("five redirects") << Web::redirect("/4") << head;
        QTest::newRow("six redirects") << Web::redirect("/5") << none;
        QTest::newRow("redirect loop") << Web::redirect("/picture") << none;
        QTest::newRow("redirect to nowhere") << Web::reply({}, 302) << none;
        // The body is a good picture, so it is the status that has to turn it down.
        QTest::newRow("missing") << Web::reply(pictureFile(head), 404) << none;
        QTest::newRow("broken") << Web::reply(pictureFile(head).first(20)) << none;
        QTest::newRow("too many pixels") << pictureReply({5000, 5000}) << none;
        // A whole picture stands in front of the padding, so only the size of the reply can be the
        // reason for refusing it.
        QTest::newRow("too many bytes") << Web::reply(pictureFile(head) + QByteArray(PictureLoader::maxBytes, 0))
                                        << none;
        QTest::newRow("drawing") << Web::reply("<svg xmlns='http://www.w3.org/2000/svg' width='9' height='9'/>")
                                 << none;
    }
    void givesThePictureOrNothing()
    {
        QFETCH(QByteArray, answer);
        QFETCH(QSize, size);
        Fixture f;
        f.server.answers["/picture"] = answer;
        f.fetch(f.server.url("/picture"));
        QTRY_COMPARE(f.sizes, QList{size});
    }

    void neverReadsALocalFile()
    {
        QTemporaryFile file;
        // The file holds a real picture, so an empty result means that it was not read, neither
        // when asked for directly nor through a redirect from the web.
        QVERIFY(file.open() && file.write(pictureFile(head)) > 0 && file.flush());
        const QUrl local = QUrl::fromLocalFile(file.fileName());
        Fixture f;
        f.server.answers["/trap"] = TinyWebServer::redirect(local.toEncoded());
        f.fetch(local);
        f.fetch(f.server.url("/trap"));
        QTRY_COMPARE(f.sizes, (QList{none, none}));
    }

    void cleansAddresses()
    {
        // White space is taken out inside the address as well as around it. What has no http or
        // https scheme, or no host, becomes an empty address.
        QCOMPARE(PictureLoader::address(" https://host/a\t b.png\n"), QUrl("https://host/ab.png"));
        for (const char *text : {"", "headImg", "qrc:/a.png", "ftp://host/a.png", "http://"})
            QVERIFY2(PictureLoader::address(text).isEmpty(), text);
    }

    void twentyAskersShareOneDownload()
    {
        Fixture f;
        const QUrl url = f.server.url("/0");
        auto gone = std::make_unique<QObject>();
        // This asker starts the download and is destroyed before the reply. The twenty others must
        // still get the picture, and its own callback must not run, which would make 21 sizes.
        f.fetch(url, gone.get());
        for (int row = 0; row < 20; ++row)
            f.fetch(url);
        gone.reset();
        QVERIFY(f.loader.cached(url).isNull());
        QTRY_COMPARE(f.sizes, QList<QSize>(20, head));

        QCOMPARE(f.loader.cached(url).size(), head);
        // Served from the cache: the size is reported once more while the server still counts a
        // single request.
        f.fetch(url);
        QTRY_COMPARE(f.sizes, QList<QSize>(21, head));
        QCOMPARE(f.server.requests.size(), 1);
    }

    void aSlowPictureFailsAndCanBeAskedForAgain()
    {
        Fixture f;
        f.fetch(f.server.url("/slow"));
        QTRY_COMPARE(f.server.requests.size(), 1);
        // Fails the first download. The answer is set only afterwards, so the second fetch can
        // succeed only by asking the server anew.
        Clock::advance(HttpTransfer::timeLimit);
        f.server.answers["/slow"] = pictureReply(head);
        f.fetch(f.server.url("/slow"));
        QTRY_COMPARE(f.sizes, (QList{none, head}));
    }

    void forgetsOldPicturesButNotWhereTheyMoved()
    {
        Fixture f;
        const QUrl moved = f.server.url("/1");
        f.fetch(moved);
        QTRY_COMPARE(f.sizes.size(), 1);
        f.server.answers["/poster"] = pictureReply({1024, 1024});
        // The queries differ, so these count as nine separate pictures, enough to push the first
        // one out of the cache.
        for (int poster = 0; poster < 9; ++poster)
            f.fetch(f.server.url("/poster?" + QString::number(poster)));
        QTRY_COMPARE(f.sizes.size(), 10);
        QVERIFY(f.loader.cached(moved).isNull());

        f.server.requests.clear();
        f.fetch(moved);
        QTRY_COMPARE(f.sizes.value(10), head);
        // The picture has to be loaded again, but the redirect is remembered: the request goes
        // straight to "/0" without asking "/1".
        QCOMPARE(f.server.requests.first().target, "/0");
    }

    void aPictureAtHandHasAFile()
    {
        Fixture web;
        const QString address = web.server.base() + "/0";
        // A path is given only for a picture already loaded; asking for it doesn't start a
        // download.
        QCOMPARE(web.loader.getDownLoadImagePath(address), "");
        web.fetch(address);
        QTRY_COMPARE(web.sizes, QList{head});
        // The address is cleaned here too, so stray white space still finds the same picture.
        QCOMPARE(QImage(web.loader.getDownLoadImagePath(" " + address + "\n")).size(), head);
        QCOMPARE(web.loader.getDownLoadImagePath("headImg"), "");
    }

    void clearingSparesWhatIsStillAwaited()
    {
        Fixture web;
        auto closed = std::make_unique<QObject>();
        // Only the screen that closes below waits for the advert, while the head also has an asker
        // that stays.
        web.fetch(web.server.url("/advert"), closed.get());
        QTRY_COMPARE(web.server.requests.size(), 1);
        web.fetch(web.server.url("/head"), closed.get());
        web.fetch(web.server.url("/head"));
        QTRY_COMPARE(web.server.requests.size(), 2);
        closed.reset();

        // Ends the advert's download, which nobody awaits any more, and leaves the head's
        // connection open so that its reply still arrives.
        web.loader.clearDownImgList();
        QTRY_COMPARE(web.server.requests[0].socket->state(), QAbstractSocket::UnconnectedState);
        web.server.requests[1].answer(pictureReply(head));
        QTRY_COMPARE(web.sizes, QList{head});

        web.server.answers["/advert"] = pictureReply({9, 9});
        // Ending a download must not leave its address marked as under way, or this fetch would
        // wait for a reply that can't come.
        web.fetch(web.server.url("/advert"));
        QTRY_COMPARE(web.sizes, (QList{head, QSize(9, 9)}));
    }
};

QTEST_GUILESS_MAIN(PictureLoaderTest)
#include "PictureLoaderTest.moc"
