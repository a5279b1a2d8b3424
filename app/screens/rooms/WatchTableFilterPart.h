#pragma once

#include "screens/rooms/TableCriteria.h"
#include "shell/PartBase.h"

/// Narrows the Watch page by stake, free seats and time left. It opens on the choice that was confirmed last.
class WatchTableFilterPart : public PartBase {
    Q_OBJECT
    QML_MADE_IN_CPP
    Q_PROPERTY(QStringList stakes READ stakes CONSTANT)
    Q_PROPERTY(QStringList seatRanges READ seatRanges CONSTANT)
    Q_PROPERTY(QStringList timeRanges READ timeRanges CONSTANT)
    Q_PROPERTY(QList<int> chosenStakes READ chosenStakes NOTIFY changed)
    Q_PROPERTY(int chosenSeats MEMBER m_seats NOTIFY changed)
    Q_PROPERTY(int chosenTime MEMBER m_time NOTIFY changed)

public:
    /// What it is opened with: gets the criteria once they are confirmed.
    using Receiver = std::function<void(const TableCriteria &)>;

    explicit WatchTableFilterPart(PartBase *owner);

    QStringList stakes() const;
    QStringList seatRanges() const;
    QStringList timeRanges() const;
    /// Positions count from 1 here and in the slots, as they do in the settings; 0 is none.
    QList<int> chosenStakes() const { return m_stakes.keys(true); }

public slots:
    void onStakeClick(int position);
    void onSeatsClick(int position);
    void onTimeClick(int position);
    void onClearClick();
    void onSubmitClick();

signals:
    void changed();

private:
    void prepare(const std::any &data) override;
    void store() const;
    TableCriteria getSubmitDatas() const;

    Receiver m_receiver;
    QMap<int, bool> m_stakes; ///< those that were ever touched
    int m_seats = 0;
    int m_time = 0;
};
