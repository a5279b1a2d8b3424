#pragma once

#include "protocol/Frame.h"

#include <QString>

#include <map>
#include <optional>

/// What the server said during one evening at a table.
struct TableRecord {
    struct Message {
        CommandId cmd = 0;
        GameId gameId = 0;
        qint64 time = 0; ///< seconds since 1970
        QByteArray body;

        bool operator==(const Message &) const = default;
    };

    qint64 table_id = 0;
    qint64 user_id = 0;
    std::optional<QString> client_vs;
    std::map<qint64, Message> msg_array; ///< by the numbers that the file gives them
    QString file_name;                   ///< set by the loader, never written

    /// The numbers don't run from 1 to the highest.
    bool hasGap() const
    {
        return !msg_array.empty()
               && (msg_array.begin()->first != 1 || msg_array.rbegin()->first != std::ssize(msg_array));
    }

    bool operator==(const TableRecord &) const = default;
};
