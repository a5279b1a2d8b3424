#include "table/panels/records/LastRecordPart.h"

qint64 LastRecordPart::lastPage() const
{
    return std::min(std::max<qint64>(1, m_record.queryRound), totalRound());
}

QVariantList LastRecordPart::players() const
{
    QVariantList players;
    for (const LastRecordData::Row &row : m_record.pages.value(m_page - 1)) {
        players << QVariantMap{{"name", row.nick_name},
                               {"head", row.headImg},
                               {"score", row.score},
                               {"cards", QVariantList(row.cards.begin(), row.cards.end())}};
    }
    return players;
}

void LastRecordPart::onUpPageBtnClick()
{
    click();
    if (m_page > 1)
        showPage(m_page - 1);
}

void LastRecordPart::onDownPageBtnClick()
{
    click();
    if (m_page < lastPage())
        showPage(m_page + 1);
}

void LastRecordPart::showRecordList(const LastRecordData &record)
{
    m_record = record;
    showPage(lastPage());
}

void LastRecordPart::showPage(qint64 page)
{
    m_page = page;
    emit changed();
}
