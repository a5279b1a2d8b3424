#pragma once

#include "shell/PartBase.h"
#include "table/basics/Countdown.h"
#include "table/basics/RoomConfig.h"
#include "table/dormant/marks/FloatingTexts.h"

class TableSeats;

/// Floating texts, a countdown in digits and the choice of whom to compare with. Its owner is the table.
class SeatMarksPart : public PartBase {
    Q_OBJECT
    QML_MADE_IN_CPP
    Q_PROPERTY(FloatingTexts *floatingTexts READ floatingTexts CONSTANT)
    Q_PROPERTY(QString countdown MEMBER m_digits NOTIFY countdownChanged) ///< empty until one has started

public:
    static constexpr char id[] = "SeatMarksPart";
    explicit SeatMarksPart(PartBase *owner);

    FloatingTexts *floatingTexts() { return &m_floatingTexts; }
    /// Takes the place of a running countdown. "00" stays when it is over.
    void startCountTime(int lastTime = RoomConfig::WaitTime) { m_countdown.start(lastTime); }

    /// With `flag`, those of the places `fighters` are on offer whose players have neither packed nor lost, never
    /// `myViewID`. Without it none is. The offer isn't drawn, and ends with the hand.
    void ShowFighters(const QList<int> &fighters, bool flag, int myViewID);
    /// Only ends the offer: the server picks whom he compares with.
    void selectPlayer(int place);
    const QList<int> &fighters() const { return m_fighters; }

signals:
    void countdownChanged();

private:
    void onDeactivate() override;
    void showSeconds();

    const TableSeats &m_seats;
    FloatingTexts m_floatingTexts;
    QString m_digits;
    Countdown m_countdown{[this] { showSeconds(); }};
    QList<int> m_fighters;
};
