/*
 * Holds the state behind the query popup: a day and a uid that the view reads through four
 * properties with one shared change signal. The slots change them or act on them; uid is the one
 * property that the view can write directly.
 */
#pragma once

#include "tools/replay/panel/PanelMemory.h"
#include "tools/replay/panel/ToolPopupPart.h"

/// Which day and player to look for on the record server. The automatic run starts here too.
class ServerQueryPart : public ToolPopupPart {
    Q_OBJECT
    QML_MADE_IN_CPP
    Q_PROPERTY(int year READ year NOTIFY changed)
    Q_PROPERTY(int month READ month NOTIFY changed)
    Q_PROPERTY(int day READ day NOTIFY changed)
    Q_PROPERTY(QString uid READ uid WRITE setUid NOTIFY changed)

public:
    explicit ServerQueryPart(LobbyToolsPart *panel);

    int year() const { return m_query.day.year; }
    int month() const { return m_query.day.month; }
    int day() const { return m_query.day.day; }
    QString uid() const { return m_query.szUid; }
    void setUid(const QString &uid);

public slots:
    void onYearStep(int step);
    void onMonthStep(int step);
    void onDayStep(int step);
    void onMyUidClick();
    void onQueryClick();
    void onClearClick();
    void onAutoTestClick();

signals:
    void changed();

private:
    void onActivate() override;
    void query();
    void startRun(bool isGoOnPre);

    // A copy: the steps reach the panel memory with query, not before.
    PanelMemory::Query m_query;
};
