#pragma once

#include "tools/replay/records/RecordDay.h"

#include <optional>

/// Where the tester was in the panel, so that the next lobby takes him there again.
struct PanelMemory {
    enum class Source { None, Local, Server };
    struct Query {
        RecordDay day;
        QString szUid;
    };

    Source normalChooseRestoreType = Source::None;
    std::optional<Query> normalChooseRestoreServerData;
};
