/*
 * Stores all the hands of one answer as pages and then leafs through them without a further
 * request. The two buttons keep m_page between 1 and m_lastPage, and players() looks the page up
 * at m_page - 1.
 */
#include "table/panels/records/LastRecordPart.h"

#include "kyd_poker_message.pb.h"
#include "table/basics/RoomConfig.h"

#include <ranges>

using namespace RoomConfig;

void LastRecordPart::onUpPageBtnClick()
{
    click();
    if (m_page > 1)
        showPage(m_page - 1);
}

void LastRecordPart::onDownPageBtnClick()
{
    click();
    if (m_page < m_lastPage)
        showPage(m_page + 1);
}

void LastRecordPart::fill(const std::any &data)
{
    showRecordList(std::any_cast<const hand_pb::TableRoundInfoResp &>(data));
}

void LastRecordPart::showRecordList(const hand_pb::TableRoundInfoResp &record)
{
    m_pages.clear();
    for (const auto &hand : record.roundinfos()) {
        QVariantList &page = m_pages.emplace_back();
        // However much the server sends, a hand is cut to TableSeatNum rows and a row to HandCards
        // cards.
        for (const auto &row : hand.roundinfo() | std::views::take(TableSeatNum)) {
            page << QVariantMap{
                {"name", QString::fromStdString(row.playername())},
                {"head", QString::fromStdString(row.headimg())},
                {"score", qint64(row.score())},
                {"cards", QVariantList(row.cardarray().begin(), row.cardarray().end()).mid(0, HandCards)}};
        }
    }
    m_totalRound = std::max<qint64>(0, record.totalround());
    // At least 1, but not above the total: of 12 hands, a query for 0 opens page 1 and one for 15
    // opens page 12. Without any hand it is 0, and players() then finds nothing at index -1 and
    // gives an empty list.
    m_lastPage = std::min(std::max<qint64>(1, record.queryround()), m_totalRound);
    showPage(m_lastPage);
}

void LastRecordPart::showPage(qint64 page)
{
    m_page = page;
    emit changed();
}
