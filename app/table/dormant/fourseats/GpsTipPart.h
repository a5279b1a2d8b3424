#pragma once

#include "table/panels/TablePanelPart.h"

/// Warns that two players of a table for four are too near each other, and offers to disband the room.
class GpsTipPart : public TablePanelPart {
    Q_OBJECT
    QML_MADE_IN_CPP
    Q_PROPERTY(QStringList names MEMBER m_names NOTIFY changed)
    Q_PROPERTY(QString distance MEMBER m_distance NOTIFY changed)
    Q_PROPERTY(bool mayDissolve READ mayDissolve NOTIFY changed)

public:
    struct Data {
        int pair = 1;        ///< 1 to 6, as in SeatDistances
        double distance = 0; ///< metres
    };

    explicit GpsTipPart(PartBase *owner) : TablePanelPart(owner, "GpsTipLayer") {}

    void setInfo(int pair, double distance);
    bool mayDissolve() const;

public slots:
    void CancelClick();
    void CloseVipRoomClick();

signals:
    void changed();

private:
    void prepare(const std::any &data) override;

    QStringList m_names;
    QString m_distance;
};
