#pragma once

#include "model/Timer.h"
#include "ui/ListStatus.h"

#include <QAbstractListModel>

/// The rows of a list that comes from a server, whole or page by page, and how the request for them stands. One page
/// is awaited at a time, for 6 s. A `RowList` shows it; its delegates get each row as `row`.
class FetchedList : public QAbstractListModel {
    Q_OBJECT
    QML_ELEMENT
    QML_UNCREATABLE("A Part owns it")
    Q_PROPERTY(ListStatus::Value status READ status NOTIFY statusChanged)
    Q_PROPERTY(bool hasMore READ hasMore NOTIFY statusChanged)

public:
    /// "key" tells it from all others.
    using Row = QVariantMap;

    /// `send` sends the request for a page, counted from 1.
    explicit FetchedList(std::function<void(int page)> send) : m_send(std::move(send)) {}

    Q_INVOKABLE void askFirst() { ask(1); }
    Q_INVOKABLE void askNext();
    /// Whether this page is the one asked for last, and not yet taken. It may come after its time.
    bool awaits(qint64 page) const { return m_awaited != 0 && page == m_awaited; }
    bool isAwaiting() const { return m_awaited != 0; }
    /// The awaited page has come.
    void take(qint64 totalPages = 1);
    /// The first page has come as it was: the later ones stand.
    void takeUnchanged(qint64 totalPages);
    void fail();
    int pagesTaken() const { return m_taken; }
    ListStatus::Value status() const { return m_status; }
    bool hasMore() const { return m_taken < m_total; }

    /// Rows that stay keep their items, so that nothing jumps under a finger. Of a key that stands twice, the first
    /// row counts.
    void setRows(QList<Row> rows);
    const QList<Row> &rows() const { return m_rows; }

    int rowCount(const QModelIndex &parent = {}) const override { return parent.isValid() ? 0 : int(m_rows.size()); }
    QVariant data(const QModelIndex &index, int) const override { return m_rows.value(index.row()); }
    QHash<int, QByteArray> roleNames() const override { return {{Qt::UserRole, "row"}}; }

signals:
    void statusChanged();

private:
    void ask(int page);
    void setStatus(ListStatus::Value status);

    std::function<void(int)> m_send;
    QList<Row> m_rows;
    ListStatus::Value m_status = ListStatus::Loading;
    int m_awaited = 0;
    int m_taken = 0;
    qint64 m_total = 0;
    Timer m_patience;
};
