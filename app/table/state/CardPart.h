#pragma once

#include "model/Timer.h"
#include "shell/QmlElement.h"
#include "table/basics/TablePlayer.h"

#include <QObject>

class TableSeats;

/// The cards at the seats: deals them, turns them and takes them away. At most one deal runs. Whatever else happens
/// to a seat's cards ends its share of that deal. It has no layout of its own: each seat draws its Hand.
class CardPart : public QObject {
    Q_OBJECT
    QML_MADE_IN_CPP
    Q_PROPERTY(bool sendCardEnd READ sendCardEnd NOTIFY dealChanged)
    Q_PROPERTY(bool dealing READ isDealing NOTIFY dealChanged)

public:
    static constexpr Milliseconds DEAL_CARD_INTERVAL = 120ms;
    /// From the last card's leaving the deck until all lie still.
    static constexpr Milliseconds landingTime = 450ms;
    static constexpr Milliseconds flipTime = 300ms;

    explicit CardPart(TableSeats &seats) : m_seats(seats) {}

    /// Deals to those of `players` who are in the hand, round by round, beginning after `lead`. `callback` comes
    /// exactly once, also when the deal is cut short.
    void OnSendCards(const QList<TablePlayer> &players, Milliseconds lead, Timer::Action callback);
    /// Lays the cards of a running deal out at once.
    void finishDeal();
    /// No deal runs, nor waits for its lead to pass.
    bool sendCardEnd() const { return !m_timer.isRunning(); }
    /// Cards are on their way to the seats.
    bool isDealing() const { return m_dealing; }

    /// These cards lie at the seat, however many lay there before.
    void OnOpenCard(SeatNumber seat, const QList<int> &codes, int cardType);
    void showHadSeenFlag(SeatNumber seat, bool isShow);
    /// He has packed, or lost a compare.
    void OnGiveUpCard(SeatNumber seat);
    void removePlayerCard(SeatNumber seat);
    void OnNextGame();

    /// Starts the turn notice. `callback` comes at once: it doesn't wait for the notice.
    void PlayRoundEffect(const Timer::Action &callback = {});

signals:
    void dealChanged();
    void effectAsked(const QString &range);

private:
    struct Card {
        SeatNumber seat;
        int code;
    };

    QList<Card> dealList(const QList<TablePlayer> &players);
    void dealNext();
    void dealAfter(Milliseconds wait, Timer::Action step);
    void SendCard(const Card &card);
    int checked(int code);

    TableSeats &m_seats;
    QList<Card> m_toDeal;
    Timer::Action m_callback;
    Timer m_timer;
    Milliseconds m_due{0}; ///< when the next step of the deal should be
    bool m_dealing = false;
    bool m_unknownCodeLogged = false;
};
