#pragma once

#include "model/texts/RichTextMarkup.h"

#include <QColor>
#include <QFont>
#include <QQuickPaintedItem>
#include <QTextCharFormat>
#include <QTextDocument>
#include <memory>

/// Shows RichTextMarkup, wrapped to the item's width; its height follows at once. The runs are put into the document
/// one by one, so that nothing of the text is ever read as HTML.
class MarkupText : public QQuickPaintedItem {
    Q_OBJECT
    QML_ELEMENT
    Q_PROPERTY(QString text MEMBER m_text NOTIFY textChanged)
    Q_PROPERTY(QColor color MEMBER m_color NOTIFY lookChanged)
    Q_PROPERTY(QFont font MEMBER m_font NOTIFY lookChanged)
    /// The name of the drawn picture that stands in for those on their way. Without it no pictures are shown.
    Q_PROPERTY(QString imageBg MEMBER m_imageBg NOTIFY lookChanged)

public:
    explicit MarkupText(QQuickItem *parent = nullptr);

    /// The web address that the run at a point leads to, or an empty text.
    Q_INVOKABLE QString linkAt(qreal x, qreal y) const;

    void paint(QPainter *painter) override;

signals:
    void textChanged();
    void lookChanged();

private:
    void componentComplete() override;
    void compose();
    void layOut();
    QTextCharFormat formatOf(const RichTextMarkup::Component &run) const;
    void insertPicture(QTextCursor &cursor, const RichTextMarkup::Component &picture);

    QString m_text;
    QColor m_color;
    QFont m_font;
    QString m_imageBg;
    std::unique_ptr<QTextDocument> m_document; // also the context of its pictures' downloads
};
