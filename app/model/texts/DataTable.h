#pragma once

#include <QVariant>

#include <map>
#include <optional>
#include <variant>

/// Numbers, texts and further tables under keys that are numbers or texts: the stuff of recorded games.
struct DataTable {
    using Key = std::variant<double, QString>;

    std::map<Key, QVariant> entries; ///< a table goes in by QVariant::fromValue

    bool operator==(const DataTable &) const = default;
};

/// `{[1] = 5,["name"] = "ok",}`. Values of other kinds are written as nil. The format has no escapes: a text with a
/// double quote in it can't be read back.
QString Table2String(const DataTable &table);

/// Nothing for a text that is invalid. An entry counts once its comma is read; what follows the last brace is ignored.
std::optional<DataTable> String2Table(const QString &text);
