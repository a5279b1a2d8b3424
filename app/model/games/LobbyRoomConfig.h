#pragma once

/// The table constants that the lobby knows without any game: those of a tile game for four. The card game has its own.
namespace LobbyRoomConfig {

enum Table { TableSeatNum = 4, WaitTime = 15, HandCardNum = 13 };

enum Seat { MySeat = 1, DownSeat = 2, FrontSeat = 3, UpSeat = 4 };

enum TileArea { HandCard = 1, DownCard = 2, OutCard = 3, HuCard = 4, TingCard = 5, SpecialOutCard = 6, ReadyCard = 7 };

enum MeldFlag {
    Chi = 0x01,
    Peng = 0x02,
    AnGang = 0x04,
    MingGang = 0x08,
    BuGang = 0x20000000,
    LaiziGang = 0x400000,
    Gang = 0x2000000,
    LiangPai = 0x200000
};

enum Suit { Character = 0, Bamboo = 1, Dot = 2, Wind = 3, Hua = 4 };

enum GameOperation {
    GAME_OPERATION_SET_TUOGUAN = 1029,
    GAME_OPERATION_PLAYER_LEFT_TABLE = 1005,
    GAME_OPERATION_TABLE_ADD_NEW_PLAYER = 1004,
    GAME_OPERATION_APPLY_CLOSE_VIP_ROOM = 1034
};

enum RuleFlag {
    GAME_PLAY_RULE_HUAN_SAN_ZHANG = 0x01000,
    GAME_PLAY_START_HUAN_SAN_ZHANG = 0x20,
    GAME_PLAY_RULE_KAI_JU_DING_QUE = 0x10,
    PLAYER_OPERATION_BAIPAI = 0x1000000
};

} // namespace LobbyRoomConfig
