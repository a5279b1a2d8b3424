/*
 * Runs the countdown of the seat that acts. A turn starts only for an occupied seat; from then on
 * onTick tells the screen of changes and switches the warning sound.
 */
#include "table/state/TurnClock.h"

#include "device/audio/AudioManager.h"
#include "shell/MyApp.h"
#include "shell/PartBase.h"
#include "table/state/ActionBar.h"
#include "table/state/TableSeats.h"

namespace {

constexpr int hurrySeconds = 10;
constexpr int loudSeconds = 5;

} // namespace

void TurnClock::ShowOperationProgress(SeatNumber seat, qint64 seconds)
{
    if (!m_seats.at(seat))
        return;
    // A repeated call for the same seat restarts the time but isn't a new turn, so the sound and
    // ownTurnBegan don't come twice.
    const bool begins = std::exchange(m_seat, seat) != seat;
    m_time.start(seconds);
    if (begins && isOwn() && !m_actionBar.isPlayedForHim()) {
        m_part.playSound(Sound::YourTurn);
        emit ownTurnBegan();
    }
}

void TurnClock::HideOperationProgress()
{
    m_seat = 0;
    m_time.stop();
}

void TurnClock::stopAt(SeatNumber seat)
{
    if (seat == m_seat)
        HideOperationProgress();
}

int TurnClock::place() const
{
    return m_seats.changeSeatToView(m_seat);
}

bool TurnClock::isOwn() const
{
    return m_seats.isOwn(m_seat);
}

bool TurnClock::hurry() const
{
    return isOwn() && secondsLeft() <= hurrySeconds;
}

void TurnClock::onTick()
{
    const bool aloud = isOwn() && secondsLeft() > 0 && secondsLeft() <= loudSeconds;
    // Acts only on a change: the loop starts at 5 seconds, is left alone from 4 to 1, and stops at
    // 0.
    if (std::exchange(m_ticksAloud, aloud) != aloud) {
        AudioManager &audio = m_part.app().getAudioModule();
        aloud ? audio.loopSound(Sound::TimeLow) : audio.stopSound(Sound::TimeLow);
    }
    emit changed();
}
