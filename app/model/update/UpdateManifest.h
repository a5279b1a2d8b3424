#pragma once

#include <QList>
#include <QString>

#include <optional>

/// The signed list of all files in which an update differs from the package. Its first line is the Ed25519 signature
/// of the rest, in hexadecimal; the rest is JSON:
/// {"package": "…", "version": "1.0.1", "files": {"pictures/emblem.svg": {"size": 1234, "sha256": "…"}}}
struct UpdateManifest {
    static constexpr qint64 largestFile = 8 * 1024 * 1024;

    struct File {
        QString path;
        qint64 size = 0;
        QByteArray sha256;

        bool matches(const QByteArray &content) const;
    };

    QString version;
    QList<File> files;
    QByteArray signedText; ///< all of it, as it came

    /// Gives nothing, and in `fault` the reason, unless it is signed with that key, made for this package and well
    /// formed in every entry.
    static std::optional<UpdateManifest> read(const QByteArray &signedText, const QByteArray &publicKey,
                                              QString *fault);

    /// Empty unless the text has exactly 64 hexadecimal digits.
    static QByteArray readPublicKey(const QString &hex);
    /// Whether the path stays inside "texts", "pictures", "sounds" or "layouts".
    static bool isFilePath(const QString &path);
};
