/*
 * Deals cards to the seats step by step on one timer, and turns or removes them on request.
 * OnSendCards fills m_toDeal, dealNext takes from its front, and finishDeal lays out the rest and
 * calls back. The cards themselves are kept in TableSeats, so each change goes through changePlay,
 * which passes over an empty seat.
 */
#include "table/state/CardPart.h"

#include "model/games/CardUtil.h"
#include "table/basics/TableLog.h"
#include "table/state/TableSeats.h"

using namespace RoomConfig;

void CardPart::OnSendCards(const QList<TablePlayer> &players, Milliseconds lead, Timer::Action callback)
{
    // A deal still running is completed first, and its callback called, before m_callback is
    // overwritten.
    finishDeal();
    m_toDeal = dealList(players);
    for (const Card &card : std::as_const(m_toDeal))
        m_seats.changePlay(card.seat, [](SeatPlay &play) { play.cards.clear(); });
    m_callback = std::move(callback);
    m_due = Clock::now();
    // Lead, first gap and cards are all reckoned from m_due. With a lead of 500 ms the first card
    // comes at 620 ms, the second at 740 ms.
    dealAfter(lead, [this] {
        m_dealing = true;
        dealAfter(DEAL_CARD_INTERVAL, [this] { dealNext(); });
        emit dealChanged();
    });
    emit dealChanged();
    // With nobody to deal to, the callback comes now and the lead isn't waited for.
    if (m_toDeal.isEmpty())
        finishDeal();
}

void CardPart::finishDeal()
{
    // The list is emptied before the cards are laid, so none can be dealt twice.
    for (const Card &card : std::exchange(m_toDeal, {}))
        SendCard(card);
    m_timer.stop();
    m_dealing = false;
    emit dealChanged();
    // Taken out of m_callback before the call, so it runs once and may itself start the next deal.
    if (const Timer::Action callback = std::exchange(m_callback, {}))
        callback();
}

void CardPart::OnOpenCard(SeatNumber seat, const QList<int> &codes, int cardType)
{
    // Otherwise the running deal would add further cards to the open ones. The deal's timer goes
    // on, so its callback still comes.
    m_toDeal.removeIf([seat](const Card &card) { return card.seat == seat; });
    m_seats.changePlay(seat, [&](SeatPlay &play) {
        play.cards.resize(HandCards);
        for (int index = 0; index < HandCards; ++index) {
            // A list that is too short gives 0 for the missing cards, and those added by resize
            // are 0, face down.
            if (const int code = checked(codes.value(index))) // 0 leaves a card as it lies
                play.cards[index] = code;
        }
        play.cardType = cardType;
    });
}

void CardPart::showHadSeenFlag(SeatNumber seat, bool isShow)
{
    m_seats.changePlay(seat, [isShow](SeatPlay &play) { play.seen = isShow; });
}

void CardPart::OnGiveUpCard(SeatNumber seat)
{
    removePlayerCard(seat);
    m_seats.changePlay(seat, [](SeatPlay &play) { play.packed = true; });
}

// Leaves `packed` as it is, which OnGiveUpCard sets afterwards.
void CardPart::removePlayerCard(SeatNumber seat)
{
    m_toDeal.removeIf([seat](const Card &card) { return card.seat == seat; });
    m_seats.changePlay(seat, [](SeatPlay &play) {
        play.cards.clear();
        play.cardType = 0;
        play.seen = false;
    });
}

void CardPart::OnNextGame()
{
    for (SeatNumber seat = 1; seat <= TableSeatNum; ++seat)
        removePlayerCard(seat);
    // By now no card is left to lay out, so this only stops the timer and calls back.
    finishDeal();
}

void CardPart::PlayRoundEffect(const Timer::Action &callback)
{
    emit effectAsked("myturn");
    if (callback)
        callback();
}

QList<CardPart::Card> CardPart::dealList(const QList<TablePlayer> &players)
{
    QList<Card> cards;
    // One round for each card of a hand: seats 1 and 2 get 1, 2, 1, 2, 1, 2. `served` lets only
    // the first record for a seat count in a round.
    for (int index = 0; index < HandCards; ++index) {
        QList<SeatNumber> served;
        for (const TablePlayer &player : players) {
            if (!player.has(GAME_JOIN_PLAY) || !m_seats.at(player.tablepos) || served.contains(player.tablepos))
                continue;
            served << player.tablepos;
            if (index < player.cards.size())
                cards.append({player.tablepos, checked(player.cards[index])});
        }
    }
    return cards;
}

void CardPart::dealNext()
{
    if (!m_toDeal.isEmpty())
        SendCard(m_toDeal.takeFirst());
    // Also true if the last waiting cards were withdrawn meanwhile; the landing time is waited for
    // all the same.
    if (m_toDeal.isEmpty())
        dealAfter(landingTime, [this] { finishDeal(); });
    else
        dealAfter(DEAL_CARD_INTERVAL, [this] { dealNext(); });
}

/// A step that comes late delays none after it: the turn begins with the deal's end.
void CardPart::dealAfter(Milliseconds wait, Timer::Action step)
{
    m_due += wait;
    // If the step due at 120 ms runs at 150 ms, the next, due at 240 ms, is set to 90 ms.
    m_timer.once(m_due - Clock::now(), std::move(step));
}

void CardPart::SendCard(const Card &card)
{
    m_seats.changePlay(card.seat, [&](SeatPlay &play) { play.cards << card.code; });
}

/// A code without a face lies face down.
int CardPart::checked(int code)
{
    if (code == CardUtil::FACE_DOWN || CardUtil::decodeCard(code))
        return code;
    // Only the first unknown code is logged, so that a whole run of them can't fill the log.
    if (!std::exchange(m_unknownCodeLogged, true))
        qCInfo(lcTable) << "unknown card code" << code;
    return 0;
}
