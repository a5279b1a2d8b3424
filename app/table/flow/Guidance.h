#pragma once

#include "shell/QmlElement.h"

#include <QObject>
#include <optional>

class BuyInDesk;
class HandCourse;
class PartBase;
struct TableState;

/// Tells the player what he can do next or what he is waiting for, whenever it isn't his turn.
class Guidance : public QObject {
    Q_OBJECT
    QML_MADE_IN_CPP
    Q_PROPERTY(Step step READ step NOTIFY changed)
    Q_PROPERTY(QString line READ line NOTIFY changed)
    Q_PROPERTY(QString caption READ caption NOTIFY changed)

public:
    enum class Step { None, BringIn, Start };
    Q_ENUM(Step)

    Guidance(const PartBase &part, const TableState &state, const HandCourse &hand, const BuyInDesk &buyIn);

    /// The button that brings him on.
    Step step() const;
    /// At his edge of the table.
    QString line() const;
    /// Over the room's number, while no hand is played.
    QString caption() const;

    struct ReadyCount {
        qsizetype ready = 0; ///< seated, with nothing else to wait for
        qsizetype all = 0;
        bool operator==(const ReadyCount &) const = default;
    };
    /// Nothing once a hand has started. No layout shows it.
    std::optional<ReadyCount> UpdateGameTips() const;

signals:
    void changed();

private:
    QString lineInHand() const;
    QString lineBetweenHands() const;
    bool isShortOfPlayers() const;

    const PartBase &m_part;
    const TableState &m_state;
    const HandCourse &m_hand;
    const BuyInDesk &m_buyIn;
};
