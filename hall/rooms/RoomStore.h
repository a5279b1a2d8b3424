#pragma once

#include "hall/rooms/RoomState.h"

namespace hall {

/// Keeps the rooms in the data folder, each by itself. A running hand isn't kept: after a restart it is void. Nor is a
/// finished room that nobody entered or played in.
class RoomStore {
public:
    explicit RoomStore(DataFolder &data) : m_data(data) {}

    std::vector<RoomState> loadAll();
    void save(const RoomState &room);

private:
    void saveIndex();

    DataFolder &m_data;
    std::set<RoomNumber> m_numbers;
};

} // namespace hall
