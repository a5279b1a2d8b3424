#pragma once

#include "shell/QmlElement.h"

#include <QAbstractListModel>

/// Rows that change in place, so that a list never jumps under a finger. A delegate gets its row as `row`.
class RowModel : public QAbstractListModel {
    Q_OBJECT
    QML_MADE_IN_CPP

public:
    /// "key" tells it from all others.
    using Row = QVariantMap;

    static constexpr qsizetype mostRows = 5000; // far above honest use

    static QString keyOf(const Row &row) { return row.value("key").toString(); }

    /// Rows that stay keep their items. Of a key that stands twice, the first row counts.
    void setRows(QList<Row> rows);
    const QList<Row> &rows() const { return m_rows; }

    int rowCount(const QModelIndex &parent = {}) const override { return parent.isValid() ? 0 : int(m_rows.size()); }
    QVariant data(const QModelIndex &index, int role) const override;
    QHash<int, QByteArray> roleNames() const override { return {{Qt::UserRole, "row"}}; }

private:
    void sortLike(const QList<Row> &rows, const QHash<QString, Row> &kept);

    QList<Row> m_rows;
};
