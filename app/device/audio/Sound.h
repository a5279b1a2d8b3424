#pragma once

/// The effects. `ui/sounds/sounds.tsv` tells when each one plays.
enum class Sound {
    None,

    Click,
    Confirm,
    Close,
    DialogOpen,
    PageIn,
    PageOut,
    Refuse,
    Notice,

    SitDown,
    BuyInNeeded,
    BuyInAsked,
    BuyInAgreed,
    HandBegin,
    CardDeal, ///< one of three, never the same twice running
    CardTurn,
    CardsSee,
    CardsFold,
    CardsShow,
    SideShow,
    CompareWon,
    CompareLost,
    YourTurn,
    TimeLow, ///< made to loop
    ChipThrow,
    ChipsGather,
    PotCount,
    PotWon,
};

enum class Music { Lobby, Table };

/// Who speaks a voice line.
enum class Speaker { Man, Woman };
