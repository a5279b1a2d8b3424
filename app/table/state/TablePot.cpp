/*
 * Keeps the figures in the middle of the table and announces the chips that fly to and from it. A
 * bet updates the seat at once through TableSeats, while the pot's new total waits in m_landings
 * for the chip.
 */
#include "table/state/TablePot.h"

#include "kyd_poker_message.pb.h"
#include "shell/PartBase.h"
#include "table/state/TableSeats.h"

void TablePot::ShowTotalBet(std::optional<qint64> total)
{
    // Otherwise a chip thrown earlier would land later and put its older total over this one.
    m_landings.cancel();
    if (total)
        total = RoomConfig::chipsFrom(*total);
    m_total = total;
    emit changed();
}

void TablePot::dispalyBaseBet(qint64 singleBet)
{
    m_singleBet = RoomConfig::chipsFrom(singleBet);
    emit changed();
}

void TablePot::showCurrentRoundNum(qint64 round)
{
    m_round = int(round);
    emit changed();
}

void TablePot::OnBet(const hand_pb::BetResult &bet)
{
    const SeatNumber seat = bet.playerpos();
    if (!m_seats.at(seat))
        return;
    const qint64 stake = RoomConfig::chipsFrom(bet.playersumbet());
    // Must come before the stake is changed, as the chip carries the difference: from 30 to 50 it
    // is 20.
    fly(seat, true, stake - qint64(m_seats.at(seat)->stake()));
    m_seats.changePlay(seat, [&](SeatPlay &play) { play.stake = stake; });
    m_seats.changePlayer(seat,
                         [&](TablePlayer &player) { player.currentChips = RoomConfig::chipsFrom(bet.playerchips()); });
    dispalyBaseBet(bet.singlebet());
    // The total is copied into the step, which runs after `bet` may be gone. It is set directly,
    // since ShowTotalBet would cancel the landings still to come.
    m_landings.performWithDelay(flightTime, [this, total = RoomConfig::chipsFrom(bet.betsum())] {
        m_part.playSound(Sound::ChipThrow);
        m_total = total;
        emit changed();
    });
}

void TablePot::getBet(SeatNumber seat, qint64 amount)
{
    fly(seat, false, amount);
}

void TablePot::fly(SeatNumber seat, bool toPot, qint64 amount)
{
    emit chipFlies(m_seats.changeSeatToView(seat), toPot, double(amount));
}
