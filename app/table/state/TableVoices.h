#pragma once

#include "device/audio/Sound.h"
#include "table/basics/RoomConfig.h"

#include <QString>

class PartBase;
class TableSeats;

/// What the players say as they act, each in a man's or a woman's voice.
class TableVoices {
public:
    TableVoices(PartBase &part, const TableSeats &seats) : m_part(part), m_seats(seats) {}

    /// For the server's number of a sex.
    static Speaker speakerOf(qint64 sex);

    /// The own player's word as a hand begins.
    void playStart();
    /// A bet, a raise or a side show.
    void playAction(SeatNumber seat, qint64 operation);
    /// The pack line, and the word "Pack" once that is over.
    void playPack(SeatNumber seat, qint64 random);

    // One of several lines. The server's `random` picks it, so that everybody hears the same.
    void PlayGiveUpAudio(SeatNumber seat, qint64 random) { sayOneOf(seat, "pack", 2, random); }
    void PlayFightAudio(SeatNumber seat, qint64 random) { sayOneOf(seat, "compare", 2, random); }
    void PlayBetAudio(SeatNumber seat, qint64 random) { sayOneOf(seat, "call", 3, random); }
    void PlayAddAudio(SeatNumber seat, qint64 random) { sayOneOf(seat, "raise", 2, random); }
    void PlayShowAudio(SeatNumber seat, qint64 random) { sayOneOf(seat, "look", 2, random); }

private:
    void sayOneOf(SeatNumber seat, const QString &kind, int count, qint64 random);
    void say(Speaker speaker, const QString &line);
    Speaker speakerAt(SeatNumber seat) const;

    PartBase &m_part;
    const TableSeats &m_seats;
};
