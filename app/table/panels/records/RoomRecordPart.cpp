#include "table/panels/records/RoomRecordPart.h"

#include "table/TablePart.h"

using std::chrono::minutes;
using std::chrono::seconds;

namespace {

/// "01:05"; the minutes take as many digits as they need.
QString getLeftTimeIntToStr(seconds left)
{
    const auto twoDigits = [](qint64 number) { return QString::number(number).rightJustified(2, '0'); };
    return twoDigits(left / 1min) + ':' + twoDigits((left % 1min).count());
}

} // namespace

void RoomRecordPart::showRoomRecordInfo(const RoomRecordData &record)
{
    m_round = record.round;
    m_maxPot = record.maxPot;
    m_avgPot = record.avgPot;
    m_players.clear();
    for (const RoomRecordData::Score &score : record.playerScore) {
        m_players << QVariantMap{
            {"name", score.playerName}, {"buyIn", score.BuyIn}, {"total", score.totalPot}, {"away", !score.playing}};
    }
    m_spectators.clear();
    for (const RoomRecordData::Spectator &spectator : record.spectators)
        m_spectators << spectator.headImg;
    emit changed();
    setLeftTime(seconds(record.remTime));
}

void RoomRecordPart::setLeftTime(seconds left)
{
    unScheduler(m_leftTimer);
    showLeftTime(left);
    const bool notBegun = left == minutes(table().room()->getGameTotalTime());
    if (left <= 0s || notBegun)
        return;
    // By the time that has passed, not by the ticks: those come late on a busy phone.
    m_leftTimer = schedulerFunc(1s, [this, left, since = Clock::now()] {
        showLeftTime(std::max(0s, left - std::chrono::floor<seconds>(Clock::now() - since)));
    });
}

void RoomRecordPart::showLeftTime(seconds left)
{
    m_timeLeft = left < 0s ? QString() : getLeftTimeIntToStr(left);
    emit timeLeftChanged();
}
