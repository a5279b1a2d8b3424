#pragma once

#include "model/Timer.h"
#include "ui/ListStatus.h"
#include "ui/RowModel.h"

/// The rows of a list that comes from a server, whole or page by page, and how the request for them stands. One page
/// is awaited at a time, for 6 s. A `RowList` shows it.
class FetchedList : public RowModel {
    Q_OBJECT
    QML_MADE_IN_CPP
    Q_PROPERTY(ListStatus::Value status READ status NOTIFY statusChanged)
    Q_PROPERTY(bool hasMore READ hasMore NOTIFY statusChanged)

public:
    /// `send` sends the request for a page, counted from 1.
    explicit FetchedList(std::function<void(int page)> send) : m_send(std::move(send)) {}

    Q_INVOKABLE void askFirst() { ask(1); }
    Q_INVOKABLE void askNext();
    /// Whether this page is the one asked for last. It may come after its time. With a number below 1 the server says
    /// "no such page".
    bool awaits(qint64 page) const { return m_awaited != 0 && (page < 1 || page == m_awaited); }
    /// The page has come, of so many. A list that comes whole has one. "No such page" ends the list.
    void take(qint64 page = 1, qint64 totalPages = 1);
    void fail();
    /// Whether any page has come.
    bool hasCome() const { return m_taken > 0; }
    ListStatus::Value status() const { return m_status; }
    bool hasMore() const { return m_taken < m_total; }

signals:
    void statusChanged();

private:
    void ask(int page);
    void setStatus(ListStatus::Value status);

    std::function<void(int)> m_send;
    ListStatus::Value m_status = ListStatus::Loading;
    int m_awaited = 0; ///< the page asked for last, until it comes
    int m_taken = 0;   ///< the page taken last
    qint64 m_total = 0;
    Timer m_patience;
};
