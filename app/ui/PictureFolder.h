#pragma once

#include <QObject>
#include <QUrl>
#include <QtQml/qqmlregistration.h>

/// The pictures that the client is shipped with.
class PictureFolder : public QObject {
    Q_OBJECT
    QML_ELEMENT
    QML_SINGLETON
public:
    static QString path(const QString &file);
    Q_INVOKABLE static QUrl url(const QString &file);
    /// The name of a card's picture: its face, or the back where the code has none.
    Q_INVOKABLE static QString card(int code);
};
