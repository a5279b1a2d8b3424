#pragma once

#include "shell/Notices.h"
#include "shell/PartBase.h"

#include <QStandardItemModel>

/// The times that all stacks of one client share.
class ScrollToastTimes : public QObject {
    Q_OBJECT

public:
    static ScrollToastTimes &of(MyApp &app);

    Milliseconds show = 1s;
    Milliseconds move = 200ms;
};

/// A stack of the last three notices. Every activation, with a ScrollToast, adds a row.
class ScrollToastPart : public PartBase {
    Q_OBJECT
    QML_MADE_IN_CPP
    /// The oldest first, each with `words`, `shown` and its `slot`: 0 for the newest, -1 where that comes from.
    Q_PROPERTY(QObject *rows READ rows CONSTANT)
    Q_PROPERTY(bool atTop READ isAtTop NOTIFY changed)
    Q_PROPERTY(int moveTime READ moveTime NOTIFY changed)

public:
    explicit ScrollToastPart(PartBase *owner);

    QObject *rows() { return &m_rows; }
    bool isAtTop() const { return m_notice.top; }
    int moveTime() const { return int(m_times.move.count()); }

signals:
    void changed();

private:
    void prepare(const std::any &data) override;
    void onActivate() override { addToastNode(); }
    void onDeactivate() override { m_rows.setRowCount(0); }
    void addToastNode();

    ScrollToastTimes &m_times;
    ScrollToast m_notice; // the latest
    QStandardItemModel m_rows;
};
