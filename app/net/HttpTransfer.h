#pragma once

#include "model/Timer.h"

#include <QNetworkRequest>
#include <QObject>

class QNetworkReply;

/// One web request on its way, held to a size and, while little moves, to a time. It reports once and then deletes
/// itself; deleted earlier, it breaks the request off and reports nothing.
class HttpTransfer : public QObject {
    Q_OBJECT
public:
    static constexpr Milliseconds timeLimit = 20s;
    /// So much, sent or received, begins the time anew: a slow line may take long, a silent one may not.
    static constexpr qint64 bytesInTime = 64 * 1024;
    /// The system says of so much that it is sent while a slow line still carries it. It gets the time for that.
    static constexpr qint64 mostOnItsWay = 1024 * 1024;
    static constexpr int maxRedirects = 5;
    /// The codes of a request that brought no whole reply; every other code is the server's status.
    enum Failure { NotSent = -1, NoConnection = -2, TimedOut = -3, TooLarge = -4 };

    /// Only http and https are: the network would as readily read a local file.
    static bool isWebAddress(const QUrl &url);
    /// A request that follows only a few redirects, and only to web addresses that are no less safe.
    static QNetworkRequest request(const QUrl &url);

    /// Takes `reply` over.
    HttpTransfer(QNetworkReply *reply, qsizetype maxBytes, QObject *parent);

signals:
    void sent(int percent);
    /// `source` is where the body came from, behind all redirects.
    void finished(int code, const QByteArray &body, const QUrl &source);

private:
    void startTimeOut();
    void followProgress();
    void onData();
    void onEnd();
    void finish(int code, const QByteArray &body = {});

    QNetworkReply *m_reply;
    qsizetype m_maxBytes;
    Timer m_timeOut;
    qint64 m_sent = 0;
    qint64 m_onItsWay = 0;
    qint64 m_movedInTime = 0; ///< both ways, when the time last began
};
