#pragma once

#include "kyd_game_message.pb.h"

#include <optional>

namespace hall {

/// What the hall passes on of a player's talk: the fields of its kind, and none that tell of the sender. Nothing for
/// an unknown kind or one outside its limits.
std::optional<kyd_game_message_pb::TalkingInGameMsg> checkedTalk(const kyd_game_message_pb::TalkingInGameMsg &said);

} // namespace hall
