#include "HallClient.h"
#include "model/setup/Signature.h"

#include <QBuffer>
#include <QImageReader>
#include <QJsonArray>
#include <QJsonDocument>
#include <QNetworkAccessManager>
#include <QNetworkProxy>
#include <QNetworkReply>
#include <QTemporaryDir>
#include <QTest>

using namespace hall;

namespace {

const QByteArray gzippedLog = QByteArray::fromHex("1f8b08000000000000034b54c8c94f070009b73cb205000000"); // "a log"

int statusOf(const QNetworkReply *reply)
{
    return reply->attribute(QNetworkRequest::HttpStatusCodeAttribute).toInt();
}

QNetworkReply *finished(QNetworkReply *reply)
{
    if (!runUntil([reply] { return reply->isFinished(); }))
        QTest::qFail("no reply", __FILE__, __LINE__);
    return reply;
}

QJsonDocument jsonOf(QNetworkReply *reply)
{
    return QJsonDocument::fromJson(finished(reply)->readAll());
}

QByteArray formPart(const QByteArray &name, const QByteArray &content, const QByteArray &fileName = {})
{
    const QByteArray file = fileName.isEmpty() ? "" : "; filename=\"" + fileName + '"';
    return "--cut\r\nContent-Disposition: form-data; name=\"" + name + '"' + file + "\r\n\r\n" + content + "\r\n";
}

} // namespace

class WebServicesTest : public QObject {
    Q_OBJECT

    QNetworkReply *get(const QString &path) { return m_network.get(QNetworkRequest(m_hall->webAddress(path))); }

    QJsonDocument postSigned(const QString &path, QVariantMap parameters, const QByteArray &body = {},
                             const QByteArray &type = "application/octet-stream")
    {
        parameters.insert({{"uid", parameters.value("uid", m_player)}, {"timestamp", 5}});
        QVariantMap signedParameters = parameters;
        if (path == WebPaths::logUpload)
            signedParameters.remove("gid");
        QString query = "?sign=" + signature(signedParameters, m_hall->deployment().requestSigningKey);
        for (const auto &[name, value] : parameters.asKeyValueRange())
            query += '&' + name + '=' + QUrl::toPercentEncoding(value.toString());
        QNetworkRequest request(m_hall->webAddress(path) + query);
        request.setRawHeader("Content-Type", type);
        return jsonOf(m_network.post(request, body));
    }

    int checkReceipt(const QString &productId, const QString &storeSignature = "signed")
    {
        const QString receipt = QJsonDocument(QJsonObject{{"orderId", "order-1"}, {"productId", productId}}).toJson();
        const QJsonObject body{{"signature", storeSignature}, {"signed_data", receipt}};
        return postSigned(WebPaths::purchaseCheck, {{"gid", 9}}, QJsonDocument(body).toJson())["err_code"].toInt(-1);
    }

    qint64 goldBought() { return m_hall->accounts().find(m_player)->gold - Accounts::startingGold; }

    std::optional<QTemporaryDir> m_folder;
    std::optional<Hall> m_hall;
    UserId m_player = 0;
    QNetworkAccessManager m_network;

private slots:
    void init()
    {
        Clock::setStopped(true);
        m_network.setProxy(QNetworkProxy::NoProxy);
        m_hall.emplace(Hall::Options{.dataFolder = m_folder.emplace().path()});
        m_player = m_hall->accounts().create("guest:phone").id;
    }

    void cleanup() { m_hall.reset(); }

    void takesOnlyRealGzip_data()
    {
        QTest::addColumn<QByteArray>("body");
        QTest::addColumn<QByteArray>("type");
        QTest::addColumn<bool>("taken");
        const QByteArray plain = "application/gzip";
        const QByteArray form = formPart("uid", "7") + formPart("file", gzippedLog, "log.gz") + "--cut--\r\n";
        QTest::newRow("as the body") << gzippedLog << plain << true;
        QTest::newRow("in a form") << form << QByteArray("multipart/form-data; boundary=\"cut\"") << true;
        QTest::newRow("cut short") << gzippedLog.chopped(1) << plain << false;
        QTest::newRow("zlib") << qCompress("a log").mid(4) << plain << false;
        QTest::newRow("empty") << QByteArray() << plain << false;
    }

    void takesOnlyRealGzip()
    {
        QFETCH(QByteArray, body);
        QFETCH(QByteArray, type);
        QFETCH(bool, taken);
        const QString remark = "a+b & लॉग";
        QCOMPARE(postSigned(WebPaths::logUpload, {{"gid", 9}, {"remark", remark}}, body, type)["code"] == 0, taken);
        const auto upload = m_hall->logUploads().last().value_or(LogUploads::Upload());
        QCOMPARE(upload.text, taken ? "a log" : "");
        QCOMPARE(upload.remark, taken ? remark : "");
    }

    void checksEverySignature()
    {
        for (const auto path :
             {WebPaths::logUpload, WebPaths::androidOrder, WebPaths::iosOrder, WebPaths::purchaseCheck}) {
            m_hall->webLevers().spoilSignature(path);
            QCOMPARE(postSigned(path, {{"product_id", 1}}, gzippedLog)["err_code"], WebReply::WrongSignature);
        }
    }

    void ordersNeedAGoodAndAPlayer()
    {
        const auto order = [this](int good, UserId player) {
            return postSigned(WebPaths::androidOrder,
                              {{"product_id", good}, {"remark", ""}, {"uid", player}})["order_id"];
        };
        const QJsonValue first = order(1, m_player);
        QVERIFY(first.isString());
        QVERIFY(order(99, m_player).isUndefined());
        QVERIFY(order(1, m_player + 1).isUndefined());

        m_hall.emplace(Hall::Options{.dataFolder = m_folder->path()});
        const QJsonValue second = order(1, m_player);
        QVERIFY(second.isString() && second != first);
    }

    void aReceiptIsCreditedOnce()
    {
        HallClient client(*m_hall);
        client.logInAsGuest("phone");
        const QJsonValue good = jsonOf(get(WebPaths::goods))["list"][2];
        const QString product = good["product_id"].toString();
        QCOMPARE(checkReceipt(product), WebReply::WrongContent); // not ordered
        postSigned(WebPaths::androidOrder, {{"product_id", good["id"].toInt()}, {"uid", m_player}});
        QCOMPARE(checkReceipt("gold_700000"), WebReply::WrongContent);
        QCOMPARE(checkReceipt(product, ""), WebReply::WrongContent);
        QCOMPARE(goldBought(), 0);

        QCOMPARE(checkReceipt(product), 0);
        QCOMPARE(checkReceipt(product), 0);
        QCOMPARE(client.count(SocketConfig::MSG_GAME_UPDATE_PLAYER_PROPERTY), 1);
        m_hall.emplace(Hall::Options{.dataFolder = m_folder->path()});
        QCOMPARE(checkReceipt(product), 0);
        QCOMPARE(goldBought(), good["num"].toInteger());
    }

    void everyAddressItGivesOutIsAPicture()
    {
        QTest::failOnWarning(QRegularExpression(".")); // a missing SVG file
        const auto sizeAt = [this](const QString &address) {
            return QImage::fromData(finished(m_network.get(QNetworkRequest(address)))->readAll()).size();
        };
        const QJsonArray adverts = jsonOf(get(WebPaths::adverts))["data"].toArray();
        QCOMPARE(adverts.size(), 3);
        for (const QJsonValue &advert : adverts)
            QCOMPARE(sizeAt(advert["picture_url"].toString()), QSize(720, 700));
        for (int made = 0; made <= WebPaths::headCount; ++made)
            QCOMPARE(sizeAt(m_hall->accounts().createBot().head), QSize(256, 256));
    }

    void aFeedbackShowsPhotographsOnly_data()
    {
        QTest::addColumn<QByteArray>("picture");
        QTest::addColumn<int>("status");
        const auto photograph = [](const char *format, const QString &text = {}) {
            QImage image(8, 4, QImage::Format_RGB32);
            image.fill(Qt::red);
            image.setText("text", text);
            QBuffer bytes;
            image.save(&bytes, format);
            return bytes.data();
        };
        QTest::newRow("PNG") << photograph("png") << 200;
        QTest::newRow("JPEG") << photograph("jpeg") << 200;
        QTest::newRow("packed texts") << photograph("png", QString(100'000, 'x')) << 200;
        QTest::newRow("a video behind it") << photograph("jpeg") + QByteArray("\xff\xda\x80").repeated(1000) << 200;
        QTest::newRow("endless scans") << photograph("jpeg") + QByteArray("\xff\xda\0", 3).repeated(1000) << 404;
        QTest::newRow("a drawing") << QByteArray("<svg width='8' height='4'/>") << 404;
    }

    void aFeedbackShowsPhotographsOnly()
    {
        QFETCH(QByteArray, picture);
        QVariantMap fields{{"uid", m_player}, {"category", "Other"}, {"description", "Look"}};
        fields["sign"] = signature(fields, m_hall->deployment().requestSigningKey);
        QByteArray form;
        for (const auto &[name, value] : fields.asKeyValueRange())
            form += formPart(name.toUtf8(), value.toByteArray());
        form += formPart("images[0]", picture, "x.png") + "--cut--\r\n";
        QNetworkRequest request(m_hall->webAddress(WebPaths::feedbackUpload));
        request.setRawHeader("Content-Type", "multipart/form-data; boundary=cut");
        QCOMPARE(jsonOf(m_network.post(request, form))["ret_code"], 0);
        QNetworkReply *thumbnail = finished(get(WebPaths::feedbackThumbnail + QString("?fid=1")));
        QTEST(statusOf(thumbnail), "status");
        QVERIFY(!thumbnail->readAll().contains("zTXt"));
    }

    void trialPicturesAreWhatTheyClaim()
    {
        const auto headerOf = [this](const char *path) {
            QBuffer bytes;
            bytes.setData(finished(get(path))->readAll());
            QImageReader reader(&bytes);
            return std::pair(reader.format(), reader.size().width());
        };
        QCOMPARE(headerOf(WebPaths::jpegPicture), std::pair(QByteArray("jpeg"), 256));
        QCOMPARE(headerOf(WebPaths::movedPicture), std::pair(QByteArray("png"), 256));
        QCOMPARE(headerOf(WebPaths::hugePicture), std::pair(QByteArray("png"), 10'000));
        QCOMPARE(headerOf(WebPaths::brokenPicture).first, "");
        QVERIFY(finished(get(WebPaths::heavyPicture))->size() > 5'000'000);
        QCOMPARE(statusOf(finished(get(WebPaths::missingPicture))), 404);
        QCOMPARE(finished(get(WebPaths::loopingPicture))->error(), QNetworkReply::TooManyRedirectsError);
    }

    void lateRepliesWaitForTheClock()
    {
        WebLevers &levers = m_hall->webLevers();
        levers.ignore(WebPaths::adverts);
        levers.delay(WebPaths::goods, 5s);
        const QList replies{get(WebPaths::adverts), get(WebPaths::goods), get(WebPaths::slowPicture)};
        QVERIFY(runUntil([&] {
            return levers.count(WebPaths::adverts) && levers.count(WebPaths::goods)
                   && levers.count(WebPaths::slowPicture);
        }));
        finished(get(WebPaths::pngPicture));
        QVERIFY(std::ranges::none_of(replies, &QNetworkReply::isFinished));

        Clock::advance(5s);
        QCOMPARE(statusOf(finished(replies[1])), 200);
        QCOMPARE(statusOf(finished(replies[2])), 200);
        QVERIFY(!replies[0]->isFinished());
    }

    void noExchangeOutlastsTenMinutes()
    {
        QTcpSocket socket;
        socket.connectToHost(QHostAddress::LocalHost, m_hall->webPort());
        socket.write("POST /x HTTP/1.1\r\nContent-Length: 9\r\n\r\n");
        QVERIFY(runUntil([&] { return socket.state() == QTcpSocket::ConnectedState; }));
        finished(get(WebPaths::pngPicture)); // which was accepted after it
        Clock::advance(10min);
        QVERIFY(runUntil([&] { return socket.state() == QTcpSocket::UnconnectedState; }));
    }

    void leversHoldForOnePathUntilReleased()
    {
        WebLevers &levers = m_hall->webLevers();
        levers.failWithStatus(WebPaths::goods, 500);
        levers.appendBytes(WebPaths::adverts, "junk");
        QCOMPARE(statusOf(finished(get(WebPaths::goods))), 500);
        QVERIFY(finished(get(WebPaths::adverts))->readAll().endsWith("}junk"));
        levers.release(WebPaths::goods);
        QCOMPARE(jsonOf(get(WebPaths::goods + QString("?uid=7")))["list"].toArray().size(), 5);
        QCOMPARE(levers.last(WebPaths::goods).query.value("uid"), "7");
    }

    void refusesWhatIsNoRequest()
    {
        for (const auto &[bytes, status] : {std::pair("hello\r\n\r\n", "400"),
                                            {"POST /x HTTP/1.1\r\nContent-Length: 99999999999\r\n\r\n", "413"},
                                            {"GET /recharge/google-app HTTP/1.1\r\n\r\n", "405"}}) {
            QTcpSocket socket;
            socket.connectToHost(QHostAddress::LocalHost, m_hall->webPort());
            socket.write(bytes);
            QVERIFY(runUntil([&] { return socket.canReadLine(); }));
            QCOMPARE(socket.readLine().split(' ').value(1), status);
        }
    }
};

QTEST_GUILESS_MAIN(WebServicesTest)
#include "WebServicesTest.moc"
