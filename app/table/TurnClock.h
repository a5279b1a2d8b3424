#pragma once

#include "table/Countdown.h"
#include "table/RoomConfig.h"

#include <QObject>
#include <QtQml/qqmlregistration.h>

class TablePart;

/// Whose turn it is, and how long he has left.
class TurnClock : public QObject {
    Q_OBJECT
    QML_ELEMENT
    QML_UNCREATABLE("A member of the table")
    Q_PROPERTY(int place READ place NOTIFY changed)
    Q_PROPERTY(bool own READ isOwn NOTIFY changed)
    Q_PROPERTY(int secondsLeft READ secondsLeft NOTIFY changed)
    Q_PROPERTY(int totalTime MEMBER totalTime CONSTANT)
    Q_PROPERTY(bool hurry READ hurry NOTIFY changed)

public:
    static constexpr int totalTime = 30;

    explicit TurnClock(TablePart &table) : m_table(table) {}

    void ShowOperationProgress(SeatNumber seat, qint64 seconds);
    void HideOperationProgress();
    /// Ends the turn if it is that seat's.
    void stopAt(SeatNumber seat);

    SeatNumber seat() const { return m_seat; } ///< 0 while nobody acts
    int place() const;
    bool isOwn() const;
    int secondsLeft() const { return m_time.seconds(); }
    /// The own time is nearly up.
    bool hurry() const;

signals:
    void changed();
    /// Not for a turn that the server plays for him.
    void ownTurnBegan();

private:
    void onTick();

    TablePart &m_table;
    SeatNumber m_seat = 0;
    Countdown m_time{[this] { onTick(); }};
    bool m_ticksAloud = false;
};
