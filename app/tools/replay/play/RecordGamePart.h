#pragma once

#include "tools/replay/records/TableRecord.h"

class RestoreManager;

/// The recorder: keeps what the server says from the way into a room until that room closes, wherever the player
/// goes meanwhile.
class RecordGamePart {
public:
    explicit RecordGamePart(RestoreManager &manager) : m_manager(manager) {}

    /// Each frame that comes in record mode, before its listeners have it.
    void onMessage(const Frame &frame);
    bool isActivate() const { return m_curGameData.has_value(); }

private:
    void activate(qint64 tableId);
    void addRecordMsg(const Frame &frame);
    void deactivate();

    RestoreManager &m_manager;
    std::optional<TableRecord> m_curGameData;
};
