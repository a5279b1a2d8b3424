/*
 * Builds one page for each settled hand from the settlement and the seats as they stand at that
 * moment, so it has to run before the players change.
 */
#include "table/dormant/CardRecord.h"

#include "kyd_poker_message.pb.h"
#include "table/state/TableSeats.h"

void CardRecord::saveCardRecord(const hand_pb::GameOverNotify &settlement, qsizetype game)
{
    Page page;
    for (const auto &hand : settlement.playercard()) {
        // A position without a place on the screen gets no row.
        const int place = m_seats.changeSeatToView(hand.playerpos());
        if (place == 0)
            continue;
        const TablePlayer player = m_seats.getPlayerInfo(hand.playerpos());
        page[place] = {.player = {.playerIndex = player.playerIndex,
                                  .nick_name = player.name,
                                  .headImg = player.headImgUrl,
                                  .score = GetPlayerScoreByViewID(settlement, place),
                                  .cards = QList<int>(hand.cardarray().begin(), hand.cardarray().end())},
                       .caculateResult = hand.cardtype()};
    }
    // Game 3 with one page stored goes to index 1, the end. A game number that comes again adds a
    // page before the old one and doesn't replace it.
    m_pages.insert(std::clamp<qsizetype>(game - 1, 0, m_pages.size()), page);
}

qint64 CardRecord::GetPlayerScoreByViewID(const hand_pb::GameOverNotify &settlement, int place) const
{
    for (const auto &outcome : settlement.overdataarray()) {
        if (m_seats.changeSeatToView(outcome.playerpos()) == place)
            return outcome.endsum();
    }
    return 0;
}
