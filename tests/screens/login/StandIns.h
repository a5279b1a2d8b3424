#pragma once

#include "shell/PartBase.h"
#include "shell/SceneData.h"

/// A scene without a layout that sends nothing, for where it only matters that the player is at a table.
class BareTable : public PartBase {
    Q_OBJECT

public:
    explicit BareTable(PartBase *owner) : PartBase(owner) { setLayout({}, Place::Scene); }
};

/// In the lobby's place: keeps what the login hands over.
class BareLobby : public BareTable {
    Q_OBJECT

public:
    using BareTable::BareTable;

    LobbyData data;

private:
    void prepare(const std::any &given) override { data = dataOr<LobbyData>(given); }
};
