#pragma once

#include "device/audio/Sound.h"
#include "shell/QmlElement.h"
#include "table/basics/DelayedSteps.h"
#include "table/dormant/marks/JettonFactory.h"

#include <QAbstractListModel>
#include <QPoint>

namespace kyd_poker_message_pb {
class PlayerBet;
}

/// The pot as single chips, in the order in which they were laid. A chip that has been collected stays in the list
/// until the pot is cleared.
class ChipPile : public QAbstractListModel {
    Q_OBJECT
    QML_MADE_IN_CPP
    Q_PROPERTY(int areaSize READ areaSize CONSTANT)

public:
    static constexpr int COLLECT_JETTON_RATIO = 30;
    static constexpr Milliseconds COLLECT_JETTON_INTERVAL = 50ms;
    static constexpr Milliseconds COLLECT_JETTON_MOVE_DURATION = 500ms;
    /// More would only cover each other, and a large pot of small chips would never be laid to its end.
    static constexpr int mostChips = 300;

    struct Chip {
        double value = 0;
        Jetton face;
        QPoint spot;    ///< in the pot's area
        int winner = 0; ///< the place that it is meant for
        bool started = false;
        bool gone = false;
    };

    explicit ChipPile(std::function<void(Sound)> playSound);

    void setJettonConfig(JettonFactory::RoomType roomType, qint64 baseBet, const QList<qint64> &amounts);
    /// Both take the place of what lay there. Random chips, until their values reach `total`:
    void setJettons(qint64 total);
    /// One chip for each bet, two halves for a seen one:
    void setJettons(const QList<kyd_poker_message_pb::PlayerBet> &records);
    /// Shares the chips out in turn to the winners' places. `callback` comes once, when all are gone.
    void collectJettons(QList<int> winners, const Timer::Action &callback);
    /// Also ends a collection, whose callback then never comes.
    void removeAllJettons();

    const QList<Chip> &jettonSprites() const { return m_chips; }
    static int areaSize() { return 50; }

    int rowCount(const QModelIndex & = {}) const override { return int(m_chips.size()); }
    QVariant data(const QModelIndex &index, int role) const override;
    QHash<int, QByteArray> roleNames() const override;

private:
    void lay(const QList<double> &values);
    void collect(const QList<int> &share, int place, const Timer::Action &callback);
    void mark(const QList<int> &rows, bool Chip::*flag);

    std::function<void(Sound)> m_playSound;
    JettonFactory m_factory;
    QList<Chip> m_chips;
    DelayedSteps m_steps;
};
