#include "model/HarmlessPicture.h"

#include <QtEndian>

namespace {

/// A small PNG can hold texts and colour profiles that unpack to gigabytes.
QByteArray withoutPackedExtras(const QByteArray &png)
{
    constexpr qsizetype signatureSize = 8;
    constexpr qsizetype chunkFrame = 12; // length, type, checksum
    QByteArray kept = png.left(signatureSize);
    for (qsizetype at = signatureSize; at + chunkFrame <= png.size();) {
        const qsizetype size = chunkFrame + qFromBigEndian<quint32>(png.constData() + at);
        const QByteArray type = png.mid(at + 4, 4);
        if (type != "zTXt" && type != "iTXt" && type != "iCCP")
            kept += png.mid(at, size);
        at += size;
    }
    return kept;
}

/// Each scan of a JPEG goes over the whole picture, and a small file can hold thousands.
bool hasTooManyScans(const QByteArray &jpeg)
{
    constexpr qsizetype mostScans = 40;
    constexpr QByteArrayView scan("\xff\xda\0", 3); // with the zero, as a video behind the picture has many of the rest
    return jpeg.count(scan) > mostScans;
}

} // namespace

QByteArray harmlessPicture(const QByteArray &file)
{
    if (file.startsWith("\x89PNG"))
        return withoutPackedExtras(file);
    return file.startsWith("\xff\xd8") && hasTooManyScans(file) ? QByteArray() : file;
}
