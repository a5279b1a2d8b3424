/*
 * Draws the hall's pictures: a head as a square of 256 pixels, and three adverts made of vector
 * pictures, discs, rings, gradients and shadows. Each of the public functions makes a Canvas of
 * its own, paints layer upon layer and hands out the image through finish(). What is painted later
 * covers what was there, so the order of calls is the order of depth. Positions are pixels of the
 * finished picture.
 */
#include "hall/web/Paintings.h"

#include "model/setup/Assets.h"

#include <QPainter>
#include <QPainterPath>
#include <QSvgRenderer>
#include <QtMath>

namespace hall::Paintings {

namespace {

constexpr int headSide = 256;
constexpr QSize advertSize(720, 700);
constexpr QPointF middle(360, 350);

constexpr QColor night(0x0a, 0x1f, 0x1a);
constexpr QColor felt(0x0f, 0x3d, 0x2e);
constexpr QColor lamplight(0x26, 0x7a, 0x59);
constexpr QColor ivory(0xf4, 0xee, 0xdc);
constexpr QColor gold(0xe3, 0xb3, 0x41);
constexpr QColor goldLight(0xf3, 0xd2, 0x7a);
constexpr QColor goldDeep(0xb9, 0x85, 0x22);

QColor faded(QColor colour, float opacity)
{
    colour.setAlphaF(opacity);
    return colour;
}

/// Angles are in degrees, clockwise from the top.
QPointF around(QPointF centre, double radius, double angle)
{
    // y grows downwards, so the cosine is subtracted to put 0 degrees at the top. Around (360,
    // 366) with radius 242, 90 degrees gives (602, 366), to the right.
    return centre + radius * QPointF(qSin(qDegreesToRadians(angle)), -qCos(qDegreesToRadians(angle)));
}

QString headFile(int number)
{
    return QString("heads/head_%1").arg(number);
}

class Canvas {
public:
    explicit Canvas(QSize size) : m_image(size, QImage::Format_RGB32), m_painter(&m_image)
    {
        m_painter.setRenderHint(QPainter::Antialiasing);
        // A new QImage holds arbitrary pixels, so the ground has to be filled before anything
        // translucent goes over it.
        m_painter.fillRect(m_image.rect(), night);
    }

    QImage finish()
    {
        m_painter.end();
        return m_image;
    }

    void picture(const QString &name, QPointF centre, double width, double angle = 0)
    {
        QSvgRenderer svg(assetPath("pictures/" + name + ".svg"));
        // The height follows from the view box: one of 100 by 140 drawn 50 wide becomes 70 high.
        const QSizeF size = svg.viewBoxF().size() * width / svg.viewBoxF().width();
        m_painter.save();
        m_painter.translate(centre);
        m_painter.rotate(angle);
        svg.render(&m_painter, QRectF(QPointF(-size.width(), -size.height()) / 2, size));
        m_painter.restore();
    }

    void disc(QPointF centre, double radius, const QBrush &brush) { m_painter.fillPath(circle(centre, radius), brush); }

    void ring(QPointF centre, double radius, const QBrush &brush, double width)
    {
        m_painter.strokePath(circle(centre, radius), QPen(brush, width));
    }

    /// Full colour out to `core`, a share of the radius, and none at the rim.
    void glow(QPointF centre, double radius, QColor colour, double core = 0)
    {
        QRadialGradient gradient(centre, radius);
        gradient.setStops({{core, colour}, {1, faded(colour, 0)}});
        disc(centre, radius, gradient);
    }

    void shadow(QPointF centre, double radius)
    {
        // The middle lies an eighth of the radius lower, so more of the shadow shows below than
        // above. For radius 66 it is 8.25 lower and reaches out 85.8; its full darkness ends at
        // 51.5, under the disc that is drawn over it.
        glow(centre + QPointF(0, radius / 8), radius * 1.3, {0, 0, 0, 130}, 0.6);
    }

    void rays(QPointF centre, QColor colour)
    {
        constexpr double length = 460, step = 15;
        QRadialGradient gradient(centre, length);
        gradient.setStops({{0, colour}, {1, faded(colour, 0)}});
        // Each ray is 7.5 degrees wide, with a gap as wide after it. The first runs from -3.75 to
        // 3.75, upright; the last of the 24 begins at 341.25. Going on to 356.25 would paint the
        // first one twice.
        for (double angle = -step / 4; angle < 360 - step / 2; angle += step) {
            QPainterPath ray;
            ray.addPolygon(QList{centre, around(centre, length, angle), around(centre, length, angle + step / 2)});
            m_painter.fillPath(ray, gradient);
        }
    }

    void sparkle(QPointF centre, double radius)
    {
        QPainterPath star(around(centre, radius, 0));
        // The centre as control point pulls each side inwards, which leaves four thin points. The
        // last curve ends at the top, where the first began.
        for (const double angle : {90, 180, 270, 360})
            star.quadTo(centre, around(centre, radius, angle));
        m_painter.fillPath(star, goldLight);
    }

    void portrait(int head, QPointF centre, double radius)
    {
        shadow(centre, radius);
        // The shadow comes before the clip and the ring after it, since both reach beyond the
        // circle. The ring, 5 wide, also covers the edge of the cut.
        m_painter.setClipPath(circle(centre, radius));
        picture(headFile(head), centre, 2 * radius);
        m_painter.setClipping(false);
        ring(centre, radius, ivory, 5);
    }

    /// Three cards around `centre`, spread from a point below them.
    void fan(const QStringList &cards, QPointF centre, double cardWidth)
    {
        constexpr double spread = 17;
        // The pivot lies this far below the middle card, whose own place is exactly the centre.
        // For a width of 116 it is 208.8, which puts the outer cards 61 to the side and 9 lower.
        const double reach = cardWidth * 1.8;
        double angle = -spread;
        for (const QString &card : cards) {
            const QPointF place = around(centre + QPointF(0, reach), reach, angle);
            cardShadow(place, cardWidth, angle);
            picture("cards/card_" + card, place, cardWidth, angle);
            angle += spread;
        }
    }

    void chip(int kind, QPointF centre, double width, double angle)
    {
        shadow(centre, width / 2);
        picture(QString("table/chip_%1").arg(kind), centre, width, angle);
    }

private:
    static QPainterPath circle(QPointF centre, double radius)
    {
        QPainterPath path;
        path.addEllipse(centre, radius, radius);
        return path;
    }

    void cardShadow(QPointF centre, double width, double angle)
    {
        const QRectF card(-width / 2, -width * 0.64, width, width * 1.32);
        const QTransform place = QTransform::fromTranslate(centre.x(), centre.y()).rotate(angle);
        // Each layer is one pixel larger all round and almost transparent. They add up under the
        // card and thin out towards the edge: a width of 116 gives nine layers, blur 0 to 8.
        for (double blur = 0; blur < width / 14; ++blur) {
            QPainterPath layer;
            layer.addRoundedRect(card.adjusted(-blur, -blur, blur, blur), width / 12 + blur, width / 12 + blur);
            m_painter.fillPath(place.map(layer), QColor(0, 0, 0, 7));
        }
    }

    // Must stay above the painter, which is built on it and has to be gone before it.
    QImage m_image;
    QPainter m_painter;
};

QBrush polishedGold()
{
    // Runs in coordinates of the canvas, not of the shape: what is painted with it is light near y
    // 100 and dark near y 600, wherever it stands.
    QLinearGradient gradient(0, 100, 0, 600);
    gradient.setStops({{0, goldLight}, {0.5, gold}, {1, goldDeep}});
    return gradient;
}

} // namespace

QImage head(int number)
{
    Canvas canvas({headSide, headSide});
    canvas.picture(headFile(number), QPointF(headSide, headSide) / 2, headSide);
    return canvas.finish();
}

QImage friendsAtTable()
{
    constexpr QPointF table(360, 366);
    constexpr double radius = 232;
    Canvas canvas(advertSize);
    canvas.glow(middle, 560, felt.lighter(125), 0.35);
    canvas.shadow(table, radius + 14);
    canvas.disc(table, radius, felt);
    canvas.glow(table, radius * 1.05, lamplight, 0.25);
    canvas.ring(table, radius + 4, night, 26);
    canvas.ring(table, radius - 10, polishedGold(), 4);
    canvas.ring(table, radius - 32, faded(gold, 0.35f), 1.5);

    canvas.fan({"14", "46", "62"}, table + QPointF(0, -44), 116);
    canvas.picture("table/pile_large", table + QPointF(0, 106), 168);
    double angle = 0;
    for (const int head : {1, 3, 9, 10, 5}) {
        canvas.portrait(head, around(table, radius + 10, angle), 66);
        angle += 72;
    }
    return canvas.finish();
}

QImage winningHand()
{
    Canvas canvas(advertSize);
    canvas.glow(middle, 600, lamplight, 0.1);
    canvas.rays(middle, faded(goldLight, 0.22f));
    canvas.fan({"44", "45", "46"}, {360, 290}, 236);
    canvas.chip(2, {132, 530}, 92, -24);
    canvas.chip(1, {590, 536}, 88, 28);
    canvas.chip(4, {490, 556}, 112, 14);
    canvas.chip(3, {232, 556}, 116, -12);
    canvas.chip(5, {360, 548}, 150, 0);
    canvas.sparkle({108, 122}, 26);
    canvas.sparkle({158, 82}, 13);
    canvas.sparkle({604, 108}, 20);
    canvas.sparkle({646, 420}, 14);
    return canvas.finish();
}

QImage treasure()
{
    constexpr QPointF seal(360, 268);
    Canvas canvas(advertSize);
    canvas.glow(middle, 600, lamplight.darker(115), 0.1);
    canvas.rays(seal, faded(goldLight, 0.2f));
    canvas.glow(seal, 280, faded(gold, 0.35f), 0.45);
    canvas.disc(seal, 176, night);
    canvas.glow(seal, 190, felt.lighter(135));
    canvas.ring(seal, 176, polishedGold(), 8);
    canvas.ring(seal, 160, faded(gold, 0.5f), 1.5);
    canvas.picture("emblem", seal + QPointF(0, 8), 232);

    canvas.picture("coins2", {178, 520}, 250);
    canvas.picture("coins2", {552, 520}, 250);
    // Painted after the two pictures beside it, which it overlaps: it spans 205 to 515, while they
    // end at 303 and begin at 427.
    canvas.picture("coins3", {360, 530}, 310);
    canvas.picture("coin", {104, 300}, 66, -20);
    canvas.picture("coin", {612, 196}, 56, 24);
    canvas.picture("coin", {624, 348}, 42, -10);
    canvas.sparkle({126, 150}, 24);
    canvas.sparkle({560, 92}, 15);
    canvas.sparkle({82, 402}, 12);
    return canvas.finish();
}

} // namespace hall::Paintings
