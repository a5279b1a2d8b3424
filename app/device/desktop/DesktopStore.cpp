/*
 * Simulates a store whose purchases live in one JSON file, an object keyed by product id. Requests
 * are answered by signals from a delayed call, never from within the request itself. Each change
 * reads the whole file, alters the object and writes it back through keep(), so the file is the
 * only record of what is owned.
 */
#include "device/desktop/DesktopStore.h"

#include "device/CallLater.h"
#include "model/WholeFile.h"

#include <QCryptographicHash>
#include <QDir>
#include <QJsonArray>
#include <QJsonDocument>
#include <QUuid>

namespace {

template <typename Json>
QByteArray textOf(const Json &json)
{
    return QJsonDocument(json).toJson(QJsonDocument::Compact);
}

} // namespace

DesktopStore::DesktopStore(QString answer, const QString &dataFolder)
    : m_answer(std::move(answer)), m_file(QDir(dataFolder).filePath("store-purchases.json"))
{
}

void DesktopStore::setup()
{
    callLater(this, this, [this] {
        m_isSetUp = true;
        emit setupComplete(isSupported(), {});
        // This queues a call of its own, so history is emitted after setupComplete.
        checkHistory();
    });
}

void DesktopStore::loadProductList()
{
    callLater(this, this, [this] { emit productsLoaded(isSupported(), "[]"); }); // it sells whatever is asked for
}

void DesktopStore::makePurchase(const QString &orderId, const QString &pid, const QString &, const QString &)
{
    // Counted at once but lowered in the delayed call, so isPurchasing() holds in between. It is
    // lowered before the signal, so that a receiver no longer sees this purchase as running.
    ++m_purchases;
    callLater(this, this, [this, orderId, pid] {
        --m_purchases;
        if (m_answer != "pay")
            emit purchaseComplete(false, isSupported() ? "User Cancelled" : "Billing Unavailable");
        else if (owned().contains(pid))
            emit purchaseComplete(false, alreadyOwned);
        else
            pay(orderId, pid);
    });
}

void DesktopStore::checkHistory()
{
    callLater(this, this, [this] {
        QJsonArray purchases;
        for (const QJsonValue &purchase : owned())
            purchases << purchase;
        emit history(isSupported(), textOf(purchases));
    });
}

void DesktopStore::consume(const QString &pid)
{
    callLater(this, this, [this, pid] {
        QJsonObject rest = owned();
        // take() gives Undefined for a product that isn't owned. Then keep() is skipped and the
        // file stays as it is.
        emit consumeComplete(!rest.take(pid).isUndefined() && keep(rest), pid.toUtf8());
    });
}

void DesktopStore::delayDispose(int seconds)
{
    m_disposal.once(std::chrono::seconds(seconds), [this] { m_isSetUp = false; });
}

void DesktopStore::pay(const QString &orderId, const QString &pid)
{
    // The signature is a plain SHA-256 of these bytes, so originalJson must carry exactly the same
    // text: writing the JSON anew could change the hash.
    const QByteArray receipt = textOf(QJsonObject{
        {"orderId", orderId}, {"productId", pid}, {"purchaseToken", QUuid::createUuid().toString(QUuid::Id128)}});
    const QJsonObject purchase{
        {"productId", pid},
        {"signature", QString(QCryptographicHash::hash(receipt, QCryptographicHash::Sha256).toHex())},
        {"originalJson", QString(receipt)}};
    QJsonObject all = owned();
    all[pid] = purchase;
    const bool kept = keep(all);
    emit purchaseComplete(kept, kept ? textOf(purchase) : "Error");
}

QJsonObject DesktopStore::owned() const
{
    // A missing file or one that isn't valid JSON reads as an empty object, so nothing is owned.
    return QJsonDocument::fromJson(readWholeFile(m_file)).object();
}

bool DesktopStore::keep(const QJsonObject &owned) const
{
    return writeWholeFile(m_file, textOf(owned));
}
