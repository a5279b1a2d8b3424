#pragma once

#include <QByteArray>

#include <map>
#include <memory>
#include <variant>

/// `{ name = 1.5, text = [[words]], [2] = { } }`: the grammar of record files, whatever the fields mean.
struct TableLiteral {
    using Value = std::variant<double, QByteArray, std::unique_ptr<TableLiteral>>;

    std::map<QByteArray, Value> named;
    std::map<qint64, Value> indexed;

    /// Reads `local M = { … } return M`. Null for anything else.
    static std::unique_ptr<TableLiteral> read(const QByteArray &file);

    /// Null where the field is missing or of another kind.
    const double *number(const QByteArray &key) const;
    const QByteArray *longText(const QByteArray &key) const;
    const TableLiteral *table(const QByteArray &key) const;
};
