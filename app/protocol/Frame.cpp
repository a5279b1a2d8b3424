/*
 * Turns frames into bytes and a received stream back into frames. Call append() with what arrives,
 * then next() until it returns nothing; isBroken() tells a bad stream from a short one.
 */
#include "protocol/Frame.h"

#include <QtEndian>

QByteArray Frame::encode() const
{
    const quint32 header[] = {quint32(body.size()), command, gameId, userId};
    QByteArray bytes(headerSize, Qt::Uninitialized);
    qToBigEndian<quint32>(header, std::size(header), bytes.data());
    return bytes + body;
}

void FrameReader::append(const QByteArray &bytes)
{
    // Frames already handed out are dropped here, once per append, rather than moving the rest
    // after each frame.
    m_bytes.remove(0, std::exchange(m_read, 0));
    m_bytes.append(bytes);
}

std::optional<Frame> FrameReader::next()
{
    const qsizetype available = m_bytes.size() - m_read;
    if (m_broken || available < Frame::headerSize)
        return std::nullopt;

    const auto number = [this](int index) { return qFromBigEndian<quint32>(m_bytes.constData() + m_read + 4 * index); };
    const qsizetype size = number(0);
    m_broken = size > Frame::maxBodySize;
    // With a body of 5, nothing is taken until 21 bytes are there.
    if (m_broken || available < Frame::headerSize + size)
        return std::nullopt;

    Frame frame{number(1), number(2), number(3), m_bytes.sliced(m_read + Frame::headerSize, size)};
    m_read += Frame::headerSize + size;
    return frame;
}
