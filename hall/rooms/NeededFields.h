#pragma once

#include "protocol/Frame.h"

namespace google::protobuf {
class Message;
}

namespace hall {

/// Clears whatever a client at the table doesn't read of that command. Commands that aren't listed stay as they are.
void keepNeededFields(google::protobuf::Message &message, CommandId command);

} // namespace hall
