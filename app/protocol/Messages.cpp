/*
 * Converts between protobuf messages and frame bodies, and logs what it refuses. Both directions
 * first silence the library's own log, then report failure through the return value, leaving the
 * caller to decide what follows.
 */
#include "protocol/Messages.h"

#include <QLoggingCategory>
#include <google/protobuf/message_lite.h>

namespace {

Q_LOGGING_CATEGORY(logProtocol, "velkora.protocol")

/// Left alone, the library would write about a peer's bad bytes to the standard error, past our log.
void silenceLibrary()
{
    // The static makes this run once, however many bodies are converted.
    [[maybe_unused]] static const auto previous = google::protobuf::SetLogHandler(nullptr);
}

} // namespace

bool parseBody(google::protobuf::MessageLite &message, const QByteArray &body, CommandId command)
{
    silenceLibrary();
    if (message.ParseFromArray(body.constData(), int(body.size())))
        return true;
    qCWarning(logProtocol, "dropped a body that doesn't parse, cmd:0x%x size:%lld", command, qlonglong(body.size()));
    return false;
}

std::optional<QByteArray> serialiseBody(const google::protobuf::MessageLite &message)
{
    silenceLibrary();
    if (!message.IsInitialized()) {
        qCWarning(logProtocol, "refused an incomplete %s", message.GetTypeName().c_str());
        return std::nullopt;
    }
    // ByteSizeLong() also caches the sizes that the serialising call below relies on, so the
    // message mustn't change in between.
    const auto size = qsizetype(message.ByteSizeLong());
    if (size > Frame::maxBodySize) {
        qCWarning(logProtocol, "refused an oversized %s", message.GetTypeName().c_str());
        return std::nullopt;
    }
    QByteArray body(size, Qt::Uninitialized);
    message.SerializeWithCachedSizesToArray(reinterpret_cast<quint8 *>(body.data()));
    return body;
}
