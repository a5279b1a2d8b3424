#pragma once

#include <QByteArray>
#include <optional>

using CommandId = quint32;
using GameId = quint32;

/// One command on the wire: four big-endian 32-bit numbers (body size, command, game id, user id), then the body.
struct Frame {
    static constexpr qsizetype headerSize = 16;
    static constexpr qsizetype maxBodySize = 1024 * 1024;

    CommandId command = 0;
    GameId gameId = 0;
    quint32 userId = 0;
    QByteArray body;

    QByteArray encode() const;
};

/// Cuts a stream of bytes into frames, however TCP has split or joined them.
class FrameReader {
public:
    void append(const QByteArray &bytes);
    /// The next whole frame, if there is one.
    std::optional<Frame> next();
    /// A frame announced a body over the limit: nothing after it can be trusted.
    bool isBroken() const { return m_broken; }

private:
    QByteArray m_bytes;
    qsizetype m_read = 0;
    bool m_broken = false;
};
