#pragma once

#include "table/flow/PanelData.h"

#include <QMap>

class TableSeats;

/// The last hands as the table itself saw them settled. The panel of the last hands takes the server's record instead.
class CardRecord {
public:
    struct Player {
        qint64 playerIndex = 0;
        QString nick_name;
        QString headImg;
        qint64 score = 0;
        QList<int> cards; ///< 0 where it wasn't shown
    };
    struct Row {
        Player player;
        int caculateResult = 0; ///< the type of his hand
    };
    using Page = QMap<int, Row>; ///< by place

    explicit CardRecord(const TableSeats &seats) : m_seats(seats) {}

    /// `game` counts the settled hands from 1, and says where the page goes.
    void saveCardRecord(const hand_pb::GameOverNotify &settlement, qsizetype game);
    /// What was won or lost at that place; 0 where the settlement names nobody.
    qint64 GetPlayerScoreByViewID(const hand_pb::GameOverNotify &settlement, int place) const;

    const QList<Page> &record_card() const { return m_pages; }

private:
    const TableSeats &m_seats;
    QList<Page> m_pages;
};
