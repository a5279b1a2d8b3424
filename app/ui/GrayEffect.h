#pragma once

#include <QImage>
#include <span>

/// The picture greyed out, darker than a plain grey: white comes out at 56 per cent.
inline QImage withGrayEffect(const QImage &picture)
{
    QImage gray = picture.convertToFormat(QImage::Format_ARGB32);
    for (QRgb &pixel : std::span(reinterpret_cast<QRgb *>(gray.bits()), gray.width() * gray.height())) {
        const int level = qRound(0.3 * qRed(pixel) + 0.15 * qGreen(pixel) + 0.11 * qBlue(pixel));
        pixel = qRgba(level, level, level, qAlpha(pixel));
    }
    return gray;
}
