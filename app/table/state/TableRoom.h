#pragma once

#include "shell/QmlElement.h"
#include "table/basics/RoomConfig.h"
#include "table/basics/TableMessages.h"

#include <QObject>

struct TablePlayer;

/// The room: what is fixed about it, and the state it is in.
class TableRoom : public QObject {
    Q_OBJECT
    QML_MADE_IN_CPP
    Q_PROPERTY(QString name READ name NOTIFY changed)
    Q_PROPERTY(QString number READ number NOTIFY changed)
    Q_PROPERTY(double bottom READ bottom NOTIFY changed)
    Q_PROPERTY(int gameTotalTime READ getGameTotalTime NOTIFY changed)
    Q_PROPERTY(bool creatorOrAdmin READ creatorOrAdmin NOTIFY changed)
    Q_PROPERTY(bool started READ isStarted NOTIFY changed)
    Q_PROPERTY(bool paused READ isPaused NOTIFY changed)

public:
    void load(const game_pb::TableInfo &info, qint64 ownIndex);
    /// His own record, of any snapshot: the first may leave him out, and the answer to a sit-down his type.
    void learnRights(const TablePlayer &own);
    /// Of a snapshot. Until a hand is settled, it may not tell of the pause that will follow.
    void setPhase(RoomConfig::RoomPhase phase, bool isPauseToCome);

    qint64 getTableid() const { return m_roomID; }
    QString name() const { return m_name; }
    QString number() const; ///< as it is read out: "482 913"
    qint64 createrID() const { return m_createrID; }
    QString creatorName() const { return m_creatorName; }
    QString clubIndex() const { return m_clubIndex; } ///< empty for a private room
    double bottom() const { return double(m_bottom); }
    int getGameTotalTime() const { return m_gameTotalTime; } ///< minutes
    qint64 mixBuyIn() const { return m_mixBuyIn; }
    qint64 maxBuyIn() const { return m_maxBuyIn; }
    bool creatorOrAdmin() const { return m_creatorOrAdmin; }
    bool Creater() const { return m_creator; } ///< the player has made this room

    bool isStarted() const { return m_started; }
    /// From the moment it was asked for; a running hand is still played out.
    bool isPaused() const { return m_paused; }
    bool hasEnded() const { return m_ended; }

    // What the server reports
    void onStarted();
    void onPaused();
    void onEnded();

signals:
    void changed();
    /// The server has said whether the game runs.
    void startKnown();
    void resumed();

private:
    qint64 m_roomID = 0;
    QString m_name;
    qint64 m_createrID = 0;
    QString m_creatorName;
    QString m_clubIndex;
    qint64 m_bottom = 0;
    int m_gameTotalTime = 0;
    qint64 m_mixBuyIn = 0;
    qint64 m_maxBuyIn = 0;
    bool m_creatorOrAdmin = false;
    bool m_creator = false;
    bool m_started = false;
    bool m_paused = false;
    bool m_ended = false;
};
