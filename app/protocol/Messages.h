#pragma once

#include "protocol/Frame.h"

#include <QString>
#include <optional>

namespace google::protobuf {
class MessageLite;
}

/// Fills `message` from the body of a command. A damaged or incomplete body is logged by command and size.
[[nodiscard]] bool parseBody(google::protobuf::MessageLite &message, const QByteArray &body, CommandId command);

template <typename Message>
std::optional<Message> parseBody(const QByteArray &body, CommandId command)
{
    std::optional<Message> message(std::in_place);
    if (!parseBody(*message, body, command))
        message.reset();
    return message;
}

template <typename Message>
std::optional<Message> parseBody(const Frame &frame)
{
    return parseBody<Message>(frame.body, frame.command);
}

/// The body that carries `message`. One that lacks a required field or fits no frame is refused and logged by type.
std::optional<QByteArray> serialiseBody(const google::protobuf::MessageLite &message);

/// A name that a server sent, cut far above honest use.
inline QString wordsOf(const std::string &text, qsizetype longest = 200)
{
    return QString::fromStdString(text).left(longest);
}
