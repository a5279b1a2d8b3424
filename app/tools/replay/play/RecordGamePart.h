#pragma once

#include "tools/replay/records/TableRecord.h"

class RestoreManager;

/// The recorder: keeps what the server says from the way into a room until that room closes, wherever the player
/// goes meanwhile. His logout and the program's end are the record's end too.
class RecordGamePart {
public:
    explicit RecordGamePart(RestoreManager &manager) : m_manager(manager) {}

    /// Each frame that comes in record mode, before its listeners have it.
    void onMessage(const Frame &frame);
    bool isActivate() const { return m_curGameData.has_value(); }
    /// Ends the record and saves it.
    void deactivate();

private:
    void activate(qint64 tableId);
    QString clientVersion() const;
    void addRecordMsg(const Frame &frame);

    RestoreManager &m_manager;
    std::optional<TableRecord> m_curGameData;
};
