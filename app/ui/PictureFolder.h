#pragma once

#include <QObject>
#include <QUrl>
#include <QtQml/qqmlregistration.h>

class Assets;

/// The pictures that the client is shipped with, or has from an update.
class PictureFolder : public QObject {
    Q_OBJECT
    QML_ELEMENT
    QML_SINGLETON
public:
    static QString path(const Assets &assets, const QString &file);
    Q_INVOKABLE QUrl url(const QString &file) const;
    /// The name of a card's picture: its face, or the back where the code has none.
    Q_INVOKABLE static QString card(int code);
};
