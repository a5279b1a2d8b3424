#pragma once

#include "table/Countdown.h"
#include "table/TablePlayer.h"

#include <QObject>
#include <QtQml/qqmlregistration.h>

class TablePart;

/// The end of a hand: the cards turn, the pot goes to the winners, the results show, and the table is cleared.
class Settlement : public QObject {
    Q_OBJECT
    QML_ELEMENT
    QML_UNCREATABLE("A member of the table")
    Q_PROPERTY(QString headline READ headline NOTIFY changed)
    Q_PROPERTY(double amount READ amount NOTIFY changed)

public:
    explicit Settlement(TablePart &table);
    void clear();

    /// Who has won; empty until the chips have reached him.
    QString headline() const { return m_headline; }
    double amount() const { return double(m_amount); }
    /// 0 when no hand is counted down to.
    int secondsToNextHand() const { return m_nextHand.seconds(); }

signals:
    void changed();

private:
    void OnGameOverNotify(const hand_pb::GameOverNotify &notify);
    void turnCards(const hand_pb::GameOverNotify &notify);
    void payOut(const QList<TablePlayer> &winners);
    void showResults(const hand_pb::GameOverNotify &notify, const QList<TablePlayer> &winners);
    QString headlineFor(const QList<TablePlayer> &winners) const;

    TablePart &m_table;
    QString m_headline;
    qint64 m_amount = 0;
    Countdown m_nextHand{[this] { emit changed(); }};
};
