/*
 * Turns what happens at the table into a spoken line. The seat's record gives the voice and the
 * event gives the name of the line, with the server's random number choosing where there are
 * several. Both meet in say, which hands them to the audio module.
 */
#include "table/state/TableVoices.h"

#include "device/audio/AudioManager.h"
#include "shell/MyApp.h"
#include "shell/PartBase.h"
#include "table/state/TableSeats.h"

using namespace RoomConfig;

namespace {

constexpr Milliseconds longestPackLine = 1300ms;

} // namespace

Speaker TableVoices::speakerOf(qint64 sex)
{
    constexpr int male = 1;
    return sex == male ? Speaker::Man : Speaker::Woman;
}

void TableVoices::playStart()
{
    say(speakerOf(m_seats.getPlayerInfo(m_seats.ownSeat()).sex), "begin");
}

void TableVoices::playAction(SeatNumber seat, qint64 operation)
{
    static const QHash<qint64, QString> lines{
        {GAME_BLIND, "blind"}, {GAME_CHAAL, "chaal"}, {GAME_PUT_IN, "raise"}, {GAME_SIDE_SHOW, "side-show"}};
    say(speakerAt(seat), lines.value(operation));
}

void TableVoices::playPack(SeatNumber seat, qint64 random)
{
    PlayGiveUpAudio(seat, random);
    // The speaker is looked up now, since 1300 ms later the seat may be free or taken by another.
    m_part.schedulerFuncOnce(longestPackLine, [this, speaker = speakerAt(seat)] { say(speaker, "pack"); });
}

void TableVoices::sayOneOf(SeatNumber seat, const QString &kind, int count, qint64 random)
{
    const qint64 index = (random % count + count) % count;
    say(speakerAt(seat), kind + "-line-" + QString::number(index + 1));
}

void TableVoices::say(Speaker speaker, const QString &line)
{
    m_part.app().getAudioModule().playVoice(speaker, line);
}

Speaker TableVoices::speakerAt(SeatNumber seat) const
{
    return m_seats.at(seat) ? speakerOf(m_seats.getPlayerInfo(seat).sex) : Speaker::Man;
}
