#pragma once

#include <QImage>
#include <QQuickPaintedItem>
#include <memory>

/// The picture behind a web address, cut to the item's shape. It shows nothing until that has arrived, or if it fails.
class LoadedPicture : public QQuickPaintedItem {
    Q_OBJECT
    QML_ELEMENT
    Q_PROPERTY(QString address READ address WRITE setAddress NOTIFY addressChanged)
    Q_PROPERTY(qreal radius MEMBER m_radius NOTIFY radiusChanged)
    Q_PROPERTY(bool grey MEMBER m_grey NOTIFY greyChanged)
    Q_PROPERTY(bool ready READ isReady NOTIFY pictureChanged)
    Q_PROPERTY(qreal aspect READ aspect NOTIFY pictureChanged)

public:
    explicit LoadedPicture(QQuickItem *parent = nullptr);

    QString address() const { return m_address; }
    void setAddress(const QString &address);
    bool isReady() const { return !m_picture.isNull(); }
    /// The picture's own width over its height; 1 until it is there.
    qreal aspect() const { return isReady() ? qreal(m_picture.width()) / m_picture.height() : 1; }

    void paint(QPainter *painter) override;

signals:
    void addressChanged();
    void radiusChanged();
    void greyChanged();
    void pictureChanged();

private:
    void show(const QImage &picture);

    QString m_address;
    qreal m_radius = 0;
    bool m_grey = false;
    QImage m_picture;
    std::unique_ptr<QObject> m_request; // goes with its address, and a late answer with it
};
