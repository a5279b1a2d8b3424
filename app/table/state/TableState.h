#pragma once

#include "table/state/ActionBar.h"
#include "table/state/BetLevels.h"
#include "table/state/CardPart.h"
#include "table/state/StepTip.h"
#include "table/state/TableLine.h"
#include "table/state/TablePot.h"
#include "table/state/TableRoom.h"
#include "table/state/TableSeats.h"
#include "table/state/TableVoices.h"
#include "table/state/TurnClock.h"

/// All that the table shows. Each member may use those above it; `part` gives texts, sounds and clicks.
struct TableState {
    PartBase &part;
    TableLine line{part};
    TableRoom room;
    TableSeats seats;
    CardPart cards{seats};
    TablePot pot{part, seats};
    ActionBar actionBar{part, line};
    BetLevels betLevels{line};
    TurnClock turn{part, seats, actionBar};
    StepTip tip;
    TableVoices voices{part, seats};
};
