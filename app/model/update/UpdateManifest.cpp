/*
 * Checks a signed list of update files and turns it into a manifest. read verifies the signature
 * over the raw bytes before it parses any JSON, then checks version, package and each file entry,
 * and stops at the first failure with a reason. readPublicKey turns the key's text into the bytes
 * that read expects, and File::matches compares a file's content with its entry.
 */
#include "model/update/UpdateManifest.h"

#include "model/setup/Constants.h"

#include <QCryptographicHash>
#include <QFile>
#include <QJsonDocument>
#include <QJsonObject>
#include <QRegularExpression>

#include <openssl/evp.h>

namespace {

const unsigned char *bytesOf(const QByteArray &bytes)
{
    return reinterpret_cast<const unsigned char *>(bytes.constData());
}

bool isSigned(const QByteArray &message, const QByteArray &signature, const QByteArray &publicKey)
{
    // A key of the wrong length, such as the empty one that readPublicKey may return, gives null
    // here, and the signature then counts as wrong.
    const std::unique_ptr<EVP_PKEY, decltype(&EVP_PKEY_free)> key(
        EVP_PKEY_new_raw_public_key(EVP_PKEY_ED25519, nullptr, bytesOf(publicKey), publicKey.size()), EVP_PKEY_free);
    const std::unique_ptr<EVP_MD_CTX, decltype(&EVP_MD_CTX_free)> check(EVP_MD_CTX_new(), EVP_MD_CTX_free);
    // Ed25519 does its own hashing, hence no digest is named, and it takes the message in one
    // call. Only 1 means success: errors may be negative, which a plain truth test would accept.
    return key && check && EVP_DigestVerifyInit(check.get(), nullptr, nullptr, nullptr, key.get()) == 1
           && EVP_DigestVerify(check.get(), bytesOf(signature), signature.size(), bytesOf(message), message.size())
                  == 1;
}

/// It becomes the name of a folder.
bool isVersion(const QString &text)
{
    // Allows no slash and no two points in a row: "1.0.1" passes, "1..1" doesn't. \z also refuses
    // a line break at the end, which $ would let through.
    static const QRegularExpression form(R"(\A[0-9]{1,18}(\.[0-9]{1,18}){0,9}\z)");
    return form.match(text).hasMatch();
}

/// A module knows only the layouts that it was built with.
bool isUnknownLayout(const QString &path)
{
    // "layouts/A.qml" is looked up as ":/qt/qml/Velkora/A.qml", since section drops the first part
    // of the path. Paths of other folders pass here.
    return path.startsWith("layouts/")
           && !(path.endsWith(".qml") && QFile::exists(":/qt/qml/Velkora/" + path.section('/', 1)));
}

} // namespace

bool UpdateManifest::File::matches(const QByteArray &content) const
{
    // The size is compared first, so content of another length isn't hashed.
    return content.size() == size && QCryptographicHash::hash(content, QCryptographicHash::Sha256) == sha256;
}

std::optional<UpdateManifest> UpdateManifest::read(const QByteArray &signedText, const QByteArray &publicKey,
                                                   QString *fault)
{
    const auto refuse = [fault](const QString &reason) {
        *fault = reason;
        return std::nullopt;
    };
    // Without a line break this is -1 and the test below refuses the text before any signature is
    // checked.
    const qsizetype lineEnd = signedText.indexOf('\n');
    const QByteArray json = signedText.mid(lineEnd + 1);
    if (lineEnd < 0 || !isSigned(json, QByteArray::fromHex(signedText.left(lineEnd)), publicKey))
        return refuse("wrong signature");

    const QJsonObject content = QJsonDocument::fromJson(json).object();
    UpdateManifest manifest{.version = content["version"].toString(), .signedText = signedText};
    if (!isVersion(manifest.version) || !content["files"].isObject())
        return refuse("wrong form");
    if (content["package"].toString() != APP_VERSION)
        return refuse("made for another package");

    const QJsonObject files = content["files"].toObject();
    for (const QString &path : files.keys()) {
        // A missing size becomes -1 and a missing hash an empty array, so both fail the tests
        // below, while an empty file with size 0 may be listed.
        const File file{path, files[path]["size"].toInteger(-1),
                        QByteArray::fromHex(files[path]["sha256"].toString().toLatin1())};
        if (!isFilePath(path) || isUnknownLayout(path))
            return refuse("wrong path " + path);
        if (file.size < 0 || file.size > largestFile
            || file.sha256.size() != QCryptographicHash::hashLength(QCryptographicHash::Sha256))
            return refuse("wrong size or hash of " + path);
        manifest.files << file;
    }
    return manifest;
}

QByteArray UpdateManifest::readPublicKey(const QString &hex)
{
    // The form is checked first because fromHex silently skips characters that aren't hexadecimal.
    // 64 digits make the 32 bytes of an Ed25519 key.
    static const QRegularExpression form(R"(\A[0-9A-Fa-f]{64}\z)");
    return !hex.isEmpty() && form.match(hex).hasMatch() ? QByteArray::fromHex(hex.toLatin1()) : QByteArray();
}

bool UpdateManifest::isFilePath(const QString &path)
{
    // Each part below the folder must begin with a letter, digit, underscore or hyphen, which
    // rules out "..", hidden names and empty parts: "pictures/a/b.svg" passes, "pictures/../b.svg"
    // and "pictures" alone don't.
    static const QRegularExpression form(R"(\A(texts|pictures|sounds|layouts)(/[A-Za-z0-9_-][A-Za-z0-9_.-]*)+\z)");
    return form.match(path).hasMatch();
}
