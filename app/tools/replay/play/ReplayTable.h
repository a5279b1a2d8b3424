#pragma once

#include "tools/replay/records/TableRecord.h"

class MyApp;
class TablePart;

/// The way from a record to the screen. A file may come from anywhere, so only what the table shows gets through,
/// and only while a replayed table is there to show it.
class ReplayTable {
public:
    explicit ReplayTable(MyApp &app) : m_app(app) {}

    /// A snapshot opens the table, as `player` saw it; with 0, as the tester would.
    void deliver(const TableRecord::Message &message, qint64 player);
    /// The table has handled all that it was given.
    bool isAtRest() const;
    void returnLobby();

    /// A change of scene that happens now is the replay's doing.
    bool isSteering() const { return m_steering; }

private:
    TablePart *table() const;
    void openOnSnapshot(const Frame &frame, qint64 player);

    MyApp &m_app;
    bool m_steering = false;
};
