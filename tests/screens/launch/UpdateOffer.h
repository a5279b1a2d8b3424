#pragma once

#include "support/ScreenTest.h"

#include <openssl/types.h>

/// A hall with a data folder, at which updates are offered as scripts/offer-update does it, only quicker.
class UpdateOffer {
public:
    using Files = QMap<QString, QByteArray>;

    UpdateOffer();

    hall::Hall &hall() { return m_hall; }
    /// Of a client that checks for updates and knows the key.
    StartOptions options() const;

    /// In place of the offer before. `more` is the offer's "store" or "packageSize".
    void offer(const QString &version, const Files &files, const QJsonObject &more = {});
    /// Puts a manifest with any content, but truly signed, in place of the offer's.
    void signManifest(const QByteArray &json);
    /// Where the hall has a file of the offer.
    QString served(const QString &path) const { return m_folder.filePath("hall/update/" + path); }
    int downloads(const QString &path) { return m_hall.webLevers().count("/update/" + path); }

    /// The package's layout "Module/Name" with one more item in front of its others.
    static QByteArray layoutWith(const QString &layout, const QByteArray &item);

private:
    QTemporaryDir m_folder;
    hall::Hall m_hall;
    std::shared_ptr<EVP_PKEY> m_key;
};

/// Lets the Clock run, but not while a download is on its way.
[[nodiscard]] bool shows(TestClient &client, const QString &textKey);
