#include "ui/MarkupText.h"

#include "net/HttpTransfer.h"
#include "net/PictureLoader.h"
#include "ui/Painting.h"
#include "ui/Ui.h"

#include <QAbstractTextDocumentLayout>
#include <QPainter>
#include <QTextCursor>

using RichTextMarkup::Component;

namespace {

constexpr int lineGap = 5;
// The markup comes from outside and may ask for any size.
constexpr int largestLetters = 120;
constexpr int largestPicture = 720;
constexpr int greatestHeight = 4096;

} // namespace

MarkupText::MarkupText(QQuickItem *parent) : QQuickPaintedItem(parent), m_document(std::make_unique<QTextDocument>()) {}

QString MarkupText::linkAt(qreal x, qreal y) const
{
    return m_document->documentLayout()->anchorAt({x, y});
}

void MarkupText::paint(QPainter *painter)
{
    painter->setRenderHints(QPainter::Antialiasing | QPainter::SmoothPixmapTransform);
    m_document->drawContents(painter, boundingRect());
}

void MarkupText::componentComplete()
{
    QQuickPaintedItem::componentComplete();
    // Connected only now, so that setting the properties while the item is created composes
    // nothing; the one call below covers them all.
    connect(this, &MarkupText::textChanged, this, &MarkupText::compose);
    connect(this, &MarkupText::lookChanged, this, &MarkupText::compose);
    connect(this, &QQuickItem::widthChanged, this, &MarkupText::layOut);
    compose();
}

void MarkupText::compose()
{
    m_document = std::make_unique<QTextDocument>();
    m_document->setDocumentMargin(0);
    m_document->setDefaultFont(m_font);
    m_document->setUseDesignMetrics(true); // it is painted at any scale

    QTextCursor cursor(m_document.get());
    QTextBlockFormat lines;
    lines.setLineHeight(lineGap, QTextBlockFormat::LineDistanceHeight);
    cursor.setBlockFormat(lines);
    for (const Component &component : RichTextMarkup::parse(m_text)) {
        if (component.kind == Component::Kind::Text)
            cursor.insertText(component.text, formatOf(component));
        else if (component.kind == Component::Kind::LineBreak)
            cursor.insertBlock();
        else if (!m_imageBg.isEmpty())
            insertPicture(cursor, component);
    }
    layOut();
}

void MarkupText::layOut()
{
    m_document->setTextWidth(width());
    // Rounded up, so that the last line keeps its full height: 100.2 becomes 101. Longer texts
    // stop at 4096.
    setImplicitHeight(std::min<qreal>(std::ceil(m_document->size().height()), greatestHeight));
    update();
}

QTextCharFormat MarkupText::formatOf(const Component &run) const
{
    QFont font = m_font;
    font.setBold(run.bold);
    font.setItalic(run.italics);
    // A size of 0 or less leaves the item's own font size; 200 is cut to 120.
    if (run.size > 0)
        font.setPixelSize(std::min(run.size, largestLetters));

    QTextCharFormat format;
    format.setFont(font);
    format.setForeground(run.color ? QColor(*run.color) : m_color);
    if (run.outline > 0)
        format.setTextOutline(QPen(QColor(run.outlineColor), std::min(run.outline, largestLetters)));
    // Only a web address becomes an anchor, and so only such a one can come out of linkAt().
    if (HttpTransfer::isWebAddress(QUrl(run.url))) {
        format.setAnchor(true);
        format.setAnchorHref(run.url);
        format.setFontUnderline(true);
    }
    return format;
}

void MarkupText::insertPicture(QTextCursor &cursor, const Component &picture)
{
    // Under a name of our own: the document would open any other by itself.
    const QUrl name(QString("picture:%1").arg(cursor.position()));
    const auto show = [this, name](const QImage &image) {
        if (!image.isNull())
            m_document->addResource(QTextDocument::ImageResource, name, image);
        // This is enough: the size is fixed in the format below, so an arriving picture shifts no
        // line.
        update();
    };
    show(drawnPicture(assetsOf(this), m_imageBg, {}));
    if (const QUrl url = PictureLoader::address(picture.url); !url.isEmpty())
        pictureLoaderOf(this).fetch(url, m_document.get(), show);

    QTextImageFormat format;
    format.setName(name.toString());
    format.setWidth(std::min(picture.width, largestPicture));
    format.setHeight(std::min(picture.height, largestPicture));
    cursor.insertImage(format);
}
