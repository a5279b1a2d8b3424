#pragma once

#include "shell/QmlElement.h"
#include "table/basics/Countdown.h"
#include "table/basics/RoomConfig.h"

#include <QObject>

class ActionBar;
class PartBase;
class TableSeats;

/// Whose turn it is, and how long he has left.
class TurnClock : public QObject {
    Q_OBJECT
    QML_MADE_IN_CPP
    Q_PROPERTY(int place READ place NOTIFY changed)
    Q_PROPERTY(bool own READ isOwn NOTIFY changed)
    Q_PROPERTY(int secondsLeft READ secondsLeft NOTIFY changed)
    Q_PROPERTY(int totalTime MEMBER totalTime CONSTANT)
    Q_PROPERTY(bool hurry READ hurry NOTIFY changed)

public:
    static constexpr int totalTime = 30;

    TurnClock(PartBase &part, const TableSeats &seats, const ActionBar &actionBar)
        : m_part(part), m_seats(seats), m_actionBar(actionBar)
    {
    }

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

    PartBase &m_part;
    const TableSeats &m_seats;
    const ActionBar &m_actionBar;
    SeatNumber m_seat = 0;
    Countdown m_time{[this] { onTick(); }};
    bool m_ticksAloud = false;
};
