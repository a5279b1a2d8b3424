#pragma once

#include "table/TableMessages.h"

#include <QObject>
#include <QtQml/qqmlregistration.h>

class TablePart;

/// In a room that checks locations: tells the server where the player is, and warns when two sit too close.
class DistanceCheck : public QObject {
    Q_OBJECT
    QML_ELEMENT
    QML_UNCREATABLE("A member of the table")
    Q_PROPERTY(bool forceGps MEMBER m_forceGps NOTIFY changed)
    Q_PROPERTY(bool warning MEMBER m_warning NOTIFY changed)

public:
    explicit DistanceCheck(TablePart &table) : m_table(table) {}
    void load(const game_pb::TableInfo &info);

    /// Does nothing in other rooms.
    void CheckDistance();
    void CheckDistanceResp(const zhajinhua_message_pb::CheckDistanceResp &answer);
    void SetGpsBtnState(bool warning);

public slots:
    void OnGpsButtonClick();

signals:
    void changed();

private:
    TablePart &m_table;
    bool m_forceGps = false;
    bool m_warning = false;
};
