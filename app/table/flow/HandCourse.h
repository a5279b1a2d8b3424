#pragma once

#include "shell/QmlElement.h"
#include "table/basics/DelayedSteps.h"
#include "table/basics/OperationRule.h"
#include "table/basics/TablePlayer.h"

#include <QObject>

class KnownHand;
class MessageGate;
class PartBase;
struct TableState;

/// One hand after the other: begins each, deals it and applies its rules. HandActions shows what the players do,
/// Settlement how it ends.
class HandCourse : public QObject {
    Q_OBJECT
    QML_MADE_IN_CPP
    Q_PROPERTY(bool idle READ isIdle NOTIFY phaseChanged)
    Q_PROPERTY(bool settling READ isSettling NOTIFY phaseChanged)

public:
    HandCourse(PartBase &part, MessageGate &gate, TableState &state);

    bool isIdle() const { return m_phase == Phase::Idle; }
    bool isRunning() const { return m_phase == Phase::Running; }
    bool isSettling() const { return m_phase == Phase::Settling; }
    /// No hand has run since the last snapshot.
    bool readyState() const { return m_readyState; }

    /// Lays out the hand of a snapshot, if it has one.
    void resume(const game_pb::TableInfo &info, const KnownHand &known);
    /// The server tells of a hand. The table may not have seen it begin, but behind a settlement it is the old one:
    /// then this is false.
    bool goOn();
    /// Buttons, turn and "seen" marks. During a deal they wait for its end.
    void UpdateOperation(const QList<OperationRule> &rules);
    /// Nobody acts until the next rules come.
    void suspend();
    /// The play is over: no step of it happens any more.
    void beginSettlement();
    /// Nothing of a hand is left on the table, and nothing of it is still to come.
    void clearTable();

    /// A step of this hand. It is dropped when the hand is settled or cleared away first.
    void performWithDelay(Milliseconds delay, Timer::Action step) { m_steps.performWithDelay(delay, std::move(step)); }

signals:
    void phaseChanged();
    void cleared();

private:
    enum class Phase { Idle, Running, Settling };

    void gameStartNtf(const hand_pb::GameStartNotify &notify);
    void OnSendCardNotify(const hand_pb::SendCardNotify &notify);
    void beginUnseen();
    void startGame(const QList<TablePlayer> &players, SeatNumber banker);
    void playDealSound(int timesLeft);
    void OnSendCardEnd();
    void setPhase(Phase phase);

    PartBase &m_part;
    MessageGate &m_gate;
    TableState &m_state;
    Phase m_phase = Phase::Idle;
    bool m_readyState = true;
    QList<OperationRule> m_operationRules;
    DelayedSteps m_steps;
};
