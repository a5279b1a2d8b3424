#include "table/state/TableVoices.h"

#include "device/audio/AudioManager.h"
#include "shell/MyApp.h"
#include "shell/PartBase.h"
#include "table/state/TableSeats.h"

using namespace RoomConfig;

void TableVoices::playStart()
{
    say(m_seats.ownSeat(), "begin");
}

void TableVoices::playAction(SeatNumber seat, qint64 operation)
{
    static const QHash<qint64, QString> lines{
        {GAME_BLIND, "blind"}, {GAME_CHAAL, "chaal"}, {GAME_PUT_IN, "raise"}, {GAME_SIDE_SHOW, "side-show"}};
    say(seat, lines.value(operation));
}

void TableVoices::PlayGiveUpAudio(SeatNumber seat, qint64 random)
{
    say(seat, random % 2 == 0 ? "pack-line-1" : "pack-line-2");
}

void TableVoices::say(SeatNumber seat, const QString &line)
{
    constexpr int male = 1;
    const Speaker speaker = m_seats.getPlayerInfo(seat).sex == male ? Speaker::Man : Speaker::Woman;
    m_part.app().getAudioModule().playVoice(speaker, line);
}
