#pragma once

#include "kyd_lobby_club_common_message.pb.h"
#include "kyd_lobby_club_create_message.pb.h"
#include "kyd_lobby_club_flow_message.pb.h"
#include "kyd_lobby_club_heart_message.pb.h"
#include "kyd_lobby_club_list_message.pb.h"
#include "kyd_lobby_club_manage_message.pb.h"
#include "kyd_lobby_club_table_message.pb.h"
#include "protocol/ClubCommands.h"

// The clubs' messages, under short names.
namespace club_pb = kyd_lobby_club_common_message_pb;
namespace create_pb = kyd_lobby_club_create_message_pb;
namespace flow_pb = kyd_lobby_club_flow_message_pb;
namespace heart_pb = kyd_lobby_club_heart_message_pb;
namespace list_pb = kyd_lobby_club_list_message_pb;
namespace manage_pb = kyd_lobby_club_manage_message_pb;
namespace tables_pb = kyd_lobby_club_table_message_pb;
