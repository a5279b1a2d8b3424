/*
 * Plays the publisher of updates for tests: it fills the folder that a hall serves with files, a
 * signed manifest and an offer.json. The constructor generates an ED25519 key pair, whose public
 * half goes to the client through options() and whose private half signs in signManifest(). A
 * later signManifest() replaces just the manifest, so a test can make it disagree with the files
 * beside it.
 */
#include "UpdateOffer.h"

#include "model/WholeFile.h"
#include "model/setup/Constants.h"
#include "model/texts/LangUtil.h"

#include <QCryptographicHash>
#include <QJsonDocument>

#include <openssl/evp.h>

namespace {

unsigned char *bytesOf(QByteArray &bytes)
{
    return reinterpret_cast<unsigned char *>(bytes.data());
}

QByteArray textOf(const QJsonObject &json)
{
    return QJsonDocument(json).toJson(QJsonDocument::Compact);
}

} // namespace

UpdateOffer::UpdateOffer()
    : m_hall({.dataFolder = m_folder.filePath("hall")}),
      m_key(EVP_PKEY_Q_keygen(nullptr, nullptr, "ED25519"), EVP_PKEY_free)
{
}

StartOptions UpdateOffer::options() const
{
    // The raw ED25519 public key has 32 bytes, and OpenSSL writes them straight into the array,
    // which must have that length beforehand.
    size_t size = 32;
    QByteArray publicKey(qsizetype(size), '\0');
    EVP_PKEY_get_raw_public_key(m_key.get(), bytesOf(publicKey), &size);
    return {.checkUpdates = true, .updateKey = publicKey};
}

void UpdateOffer::offer(const QString &version, const Files &files, const QJsonObject &more)
{
    // Clearing the folder keeps files of the previous offer from being served beside the new ones.
    QDir(served({})).removeRecursively();
    QDir().mkpath(served({}));
    QJsonObject entries;
    for (const auto &[path, content] : files.asKeyValueRange()) {
        QDir().mkpath(QFileInfo(served(path)).path());
        writeWholeFile(served(path), content);
        const QByteArray sha256 = QCryptographicHash::hash(content, QCryptographicHash::Sha256);
        entries[path] = QJsonObject{{"size", content.size()}, {"sha256", QString(sha256.toHex())}};
    }
    signManifest(textOf({{"package", APP_VERSION}, {"version", version}, {"files", entries}}));

    QJsonObject offer{{"package", APP_VERSION}, {"version", version}, {"packageSize", "1M,1,5"}};
    // Runs after the defaults are set, so a "packageSize" in `more` replaces "1M,1,5".
    for (const QString &key : more.keys())
        offer[key] = more[key];
    writeWholeFile(served("offer.json"), textOf(offer));
}

QByteArray UpdateOffer::layoutWith(const QString &layout, const QByteArray &item)
{
    QByteArray source = readWholeFile(":/qt/qml/Velkora/" + layout + ".qml");
    // The 3 skips the space, the brace and the line break, so the item lands on the first line
    // inside the root. The layout must contain such an opening.
    return source.insert(source.indexOf(" {\n") + 3, item + '\n');
}

void UpdateOffer::signManifest(const QByteArray &json)
{
    size_t size = 64;
    QByteArray signature(qsizetype(size), '\0');
    const std::unique_ptr<EVP_MD_CTX, decltype(&EVP_MD_CTX_free)> context(EVP_MD_CTX_new(), EVP_MD_CTX_free);
    // ED25519 does its own hashing, so the digest stays null and the whole text is signed in one
    // call.
    EVP_DigestSignInit(context.get(), nullptr, nullptr, nullptr, m_key.get());
    EVP_DigestSign(context.get(), bytesOf(signature), &size, reinterpret_cast<const unsigned char *>(json.data()),
                   json.size());
    // The file is 128 hex digits, a line break, then exactly the bytes that were signed.
    writeWholeFile(served("manifest"), signature.toHex() + '\n' + json);
}

bool shows(TestClient &client, const QString &textKey)
{
    return client.comesTo([&] { return client.reads(client.app().texts().text(textKey)); });
}
