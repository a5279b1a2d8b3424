/*
 * Takes a signed upload of a gzipped log, unpacks it in memory and keeps it with its sender and
 * remark in m_last, where the next good upload replaces it.
 */
#include "hall/web/LogUploads.h"

#include "hall/web/WebPaths.h"

#define ZLIB_CONST
#include <zlib.h>

namespace hall {

namespace {

constexpr qsizetype maxLogSize = 64 * 1024 * 1024;

/// Nothing unless `packed` is one whole gzip file with the right checksum.
std::optional<QByteArray> gunzip(const QByteArray &packed)
{
    // Adding 16 to the window bits makes zlib accept the gzip format alone and check its checksum.
    constexpr int gzipOnly = 16 + MAX_WBITS;
    z_stream stream{.next_in = reinterpret_cast<const Bytef *>(packed.constData()), .avail_in = uInt(packed.size())};
    int state = inflateInit2(&stream, gzipOnly);
    QByteArray text;
    // The size is checked between pieces, so unpacking stops at most 16 KiB past the limit. A file
    // cut short ends the loop with an error state, as inflate can't go on without input.
    while (state == Z_OK && text.size() <= maxLogSize) {
        char piece[16 * 1024];
        stream.next_out = reinterpret_cast<Bytef *>(piece);
        stream.avail_out = sizeof piece;
        state = inflate(&stream, Z_NO_FLUSH);
        text.append(piece, sizeof piece - stream.avail_out);
    }
    inflateEnd(&stream);
    // Input left over means that something follows the first gzip stream, and the whole upload is
    // refused.
    return state == Z_STREAM_END && stream.avail_in == 0 ? std::optional(text) : std::nullopt;
}

} // namespace

LogUploads::LogUploads(WebServer &server, QString signingKey) : m_signingKey(std::move(signingKey))
{
    server.post(WebPaths::logUpload, std::bind_front(&LogUploads::upload, this));
}

WebReply LogUploads::upload(const WebRequest &request)
{
    if (!request.isSignedWith(m_signingKey, {"gid"}))
        return WebReply::failure(WebReply::WrongSignature, "wrong signature");
    const std::optional<QByteArray> text = gunzip(request.uploadedFile());
    if (!text)
        return WebReply::failure(WebReply::WrongContent, "the log is no gzip file");
    // Reached only after unpacking has worked, so a bad upload leaves the earlier log in place.
    m_last = {request.query["uid"].toUInt(), request.query["remark"].toString(), *text};
    return WebReply::json({{"code", WebReply::Done}});
}

} // namespace hall
