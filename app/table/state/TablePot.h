#pragma once

#include "shell/QmlElement.h"
#include "table/basics/DelayedSteps.h"
#include "table/basics/RoomConfig.h"
#include "table/basics/TableMessages.h"

#include <QObject>

class PartBase;
class TableSeats;

/// The middle of the table in a hand: the pot, the price of a bet and the betting round, and the chips on their way.
class TablePot : public QObject {
    Q_OBJECT
    QML_MADE_IN_CPP
    Q_PROPERTY(double total READ total NOTIFY changed)
    Q_PROPERTY(bool known READ isKnown NOTIFY changed)
    Q_PROPERTY(double singleBet READ singleBet NOTIFY changed)
    Q_PROPERTY(int round READ round NOTIFY changed)

public:
    static constexpr Milliseconds flightTime = 300ms;

    TablePot(PartBase &part, TableSeats &seats) : m_part(part), m_seats(seats) {}

    /// A chip that is still on its way changes nothing any more. Without a total the pot shows no figure.
    void ShowTotalBet(std::optional<qint64> total);
    void dispalyBaseBet(qint64 singleBet);
    void showCurrentRoundNum(qint64 round);
    /// The player's figures change at once, the pot when his chip has landed.
    void OnBet(const hand_pb::BetResult &bet);
    /// A chip flies from the pot to him.
    void getBet(SeatNumber seat, qint64 amount);

    double total() const { return double(m_total.value_or(0)); }
    bool isKnown() const { return m_total.has_value(); }
    double singleBet() const { return double(m_singleBet); } ///< 0 while it isn't known
    int round() const { return m_round; }

signals:
    void changed();
    void chipFlies(int place, bool toPot, double amount);

private:
    void fly(SeatNumber seat, bool toPot, qint64 amount);

    PartBase &m_part;
    TableSeats &m_seats;
    std::optional<qint64> m_total = 0;
    qint64 m_singleBet = 0;
    int m_round = 0;
    DelayedSteps m_landings;
};
