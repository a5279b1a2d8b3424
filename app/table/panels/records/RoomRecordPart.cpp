/*
 * Shows the room's figures, its players and its spectators, and counts down the time that is left.
 * An answer replaces the figures and lists together and emits changed once. The time has a signal
 * of its own, so the tick of each second doesn't make the lists be read again.
 */
#include "table/panels/records/RoomRecordPart.h"

#include "kyd_poker_message.pb.h"
#include "table/TablePart.h"

#include <ranges>

using std::chrono::minutes;
using std::chrono::seconds;
using std::views::take;

namespace {

constexpr int mostRows = 500;

/// "01:05"; the minutes take as many digits as they need.
QString getLeftTimeIntToStr(seconds left)
{
    const auto twoDigits = [](qint64 number) { return QString::number(number).rightJustified(2, '0'); };
    // The padding doesn't shorten longer numbers: 6000 s gives "100:00".
    return twoDigits(left / 1min) + ':' + twoDigits((left % 1min).count());
}

} // namespace

void RoomRecordPart::fill(const std::any &data)
{
    showRoomRecordInfo(std::any_cast<const hand_pb::TableTotalInfoResp &>(data));
}

void RoomRecordPart::showRoomRecordInfo(const hand_pb::TableTotalInfoResp &record)
{
    m_round = record.round();
    m_maxPot = record.maxpot();
    m_avgPot = record.avgpot();
    m_players.clear();
    for (const auto &score : record.playerscore() | take(mostRows)) {
        m_players << QVariantMap{{"name", QString::fromStdString(score.playername())},
                                 {"buyIn", qint64(score.buyin())},
                                 {"total", qint64(score.totalpot())},
                                 {"away", score.playerstatus() == 0}};
    }
    m_spectators.clear();
    for (const auto &spectator : record.spectators() | take(mostRows))
        m_spectators << QString::fromStdString(spectator.headimg());
    emit changed();
    setLeftTime(seconds(record.remtime()));
}

void RoomRecordPart::setLeftTime(seconds left)
{
    // The timer of the answer before would otherwise go on writing its own time over the new one.
    unScheduler(m_leftTimer);
    showLeftTime(left);
    // While the whole playing time is left, the clock stands still: in a room of 30 minutes, 1800
    // s shows "30:00" without a timer, and 1799 s starts one.
    const bool notBegun = left == minutes(table().room()->getGameTotalTime());
    if (left <= 0s || notBegun)
        return;
    // By the time that has passed, not by the ticks: those come late on a busy phone.
    m_leftTimer = schedulerFunc(1s, [this, left, since = Clock::now()] {
        // Only full seconds are taken off: 2.7 s after an answer of 90 s, 88 s are shown. The
        // lower bound matters because showLeftTime() blanks a negative time.
        showLeftTime(std::max(0s, left - std::chrono::floor<seconds>(Clock::now() - since)));
    });
}

void RoomRecordPart::showLeftTime(seconds left)
{
    // Zero is still a time and shows as "00:00".
    m_timeLeft = left < 0s ? QString() : getLeftTimeIntToStr(left);
    emit timeLeftChanged();
}
