#pragma once

#include <QImage>

class Assets;

/// A shipped SVG in `size`, or in its own where that is empty. With `ink` (RRGGBB) its ivory lines take that colour.
QImage drawnPicture(const Assets &assets, const QString &name, QSize size, const QString &ink = {});

/// Fills `size` with the middle of a picture, undistorted, and rounds the corners off.
QImage cutToShape(const QImage &picture, QSize size, qreal radius);
