#pragma once

#include "shell/QmlElement.h"
#include "table/basics/TableMessages.h"

#include <QObject>

class PartBase;
class TableLine;
class TablePanels;
class TableRoom;

/// In a room that checks locations: tells the server where the player is, and warns when two sit too close.
class DistanceCheck : public QObject {
    Q_OBJECT
    QML_MADE_IN_CPP
    Q_PROPERTY(bool forceGps MEMBER m_forceGps NOTIFY changed)
    Q_PROPERTY(bool warning MEMBER m_warning NOTIFY changed)

public:
    DistanceCheck(PartBase &part, TableLine &line, const TableRoom &room, TablePanels &panels)
        : m_part(part), m_line(line), m_room(room), m_panels(panels)
    {
    }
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
    PartBase &m_part;
    TableLine &m_line;
    const TableRoom &m_room;
    TablePanels &m_panels;
    bool m_forceGps = false;
    bool m_warning = false;
};
