#pragma once

// The messages that the table's headers name, without the cost of including their definitions.

namespace kyd_game_message_pb {
class PlayerGameOpertaionAck;
class PlayerInfo;
class PlayerTableOperationMsg;
class StartGameMsgAck;
class TableInfo;
class TalkingInGameMsg;
class UpdatePlayerPropertyMsg;
} // namespace kyd_game_message_pb

namespace kyd_gameconfig_pb {
class ScrollMsg;
}

namespace kyd_poker_message_pb {
class BetResult;
class EndCountDataNotify;
class GameOverNotify;
class GameStartNotify;
class PlayerBuyInInfoResp;
class PlayerOprtNotify;
class PlayerOprtRule;
class RespShowCard;
class SendCardNotify;
class TableRoundInfoResp;
class TableTotalInfoResp;
} // namespace kyd_poker_message_pb

namespace zhajinhua_message_pb {
class CheckDistanceResp;
}

namespace game_pb = kyd_game_message_pb;
namespace hand_pb = kyd_poker_message_pb;
