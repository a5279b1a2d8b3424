#pragma once

#include <QtGlobal>

/// Text colours as opaque 0xAARRGGBB, which QColor takes both as RGB and as RGBA.
namespace ColorConfig {

inline constexpr quint32 WHITE = 0xffffffff;
inline constexpr quint32 BACLK = 0xff000000;
inline constexpr quint32 RED = 0xffff6666;
inline constexpr quint32 YELLOW = 0xffdec242;
inline constexpr quint32 GRAY = 0xff9b9b9b;
inline constexpr quint32 GREEN = 0xff33cc33;

constexpr quint32 ofScore(qint64 score)
{
    return score > 0 ? RED : GREEN;
}

} // namespace ColorConfig
