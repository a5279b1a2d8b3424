#pragma once

#include "table/state/RoomConfig.h"

#include <QString>

class PartBase;
class TableSeats;

/// What the players say as they act, each in a man's or a woman's voice.
class TableVoices {
public:
    TableVoices(PartBase &part, const TableSeats &seats) : m_part(part), m_seats(seats) {}

    /// The own player's word as a hand begins.
    void playStart();
    /// A bet, a raise or a side show.
    void playAction(SeatNumber seat, qint64 operation);
    /// The server's `random` picks the line, so that everybody hears the same.
    void PlayGiveUpAudio(SeatNumber seat, qint64 random);

private:
    void say(SeatNumber seat, const QString &line);

    PartBase &m_part;
    const TableSeats &m_seats;
};
