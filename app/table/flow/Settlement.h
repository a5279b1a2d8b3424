#pragma once

#include "shell/QmlElement.h"
#include "table/basics/TablePlayer.h"

#include <QObject>

class HandCourse;
class MessageGate;
class PartBase;
struct TableState;

/// The end of a hand: the cards turn, the pot goes to the winners, the results show, and the table is cleared.
class Settlement : public QObject {
    Q_OBJECT
    QML_MADE_IN_CPP
    Q_PROPERTY(QString headline READ headline NOTIFY changed)
    Q_PROPERTY(double amount READ amount NOTIFY changed)

public:
    Settlement(PartBase &part, MessageGate &gate, TableState &state, HandCourse &hand);

    /// Who has won; empty until the chips have reached him.
    QString headline() const { return m_headline; }
    double amount() const { return double(m_amount); }

signals:
    void changed();

private:
    void clear();
    void OnGameOverNotify(const hand_pb::GameOverNotify &notify);
    void turnCards(const hand_pb::GameOverNotify &notify);
    void payOut(const QList<TablePlayer> &paid, const QList<TablePlayer> &winners);
    void showResults(const hand_pb::GameOverNotify &notify, const QList<TablePlayer> &winners);
    QString headlineFor(const QList<TablePlayer> &winners) const;

    PartBase &m_part;
    MessageGate &m_gate;
    TableState &m_state;
    HandCourse &m_hand;
    QString m_headline;
    qint64 m_amount = 0;
};
