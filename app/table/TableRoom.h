#pragma once

#include "model/Timer.h"
#include "table/TableMessages.h"

#include <QObject>
#include <QtQml/qqmlregistration.h>

class TablePart;

/// The room: what is fixed about it, the state it is in, and the commands that concern it as a whole.
class TableRoom : public QObject {
    Q_OBJECT
    QML_ELEMENT
    QML_UNCREATABLE("A member of the table")
    Q_PROPERTY(QString name READ name NOTIFY changed)
    Q_PROPERTY(QString number READ number NOTIFY changed)
    Q_PROPERTY(double bottom READ bottom NOTIFY changed)
    Q_PROPERTY(int gameTotalTime READ getGameTotalTime NOTIFY changed)
    Q_PROPERTY(bool creatorOrAdmin READ creatorOrAdmin NOTIFY changed)
    Q_PROPERTY(bool started READ isStarted NOTIFY changed)
    Q_PROPERTY(bool paused READ isPaused NOTIFY changed)
    Q_PROPERTY(bool startAsked READ isStartAsked NOTIFY changed)

public:
    enum class Status { Waiting = 1, ShortOfPlayers = 2, Playing = 4, Settling = 5, Paused = 7 };

    explicit TableRoom(TablePart &table);
    void load(const game_pb::TableInfo &info);
    void stop() { m_startAsked.stop(); }

    qint64 getTableid() const { return m_roomID; }
    QString name() const { return m_name; }
    QString number() const; ///< as it is read out: "482 913"
    QString creatorName() const { return m_creatorName; }
    double bottom() const { return double(m_bottom); }
    int getGameTotalTime() const { return m_gameTotalTime; } ///< minutes
    qint64 mixBuyIn() const { return m_mixBuyIn; }
    qint64 maxBuyIn() const { return m_maxBuyIn; }
    bool creatorOrAdmin() const { return m_creatorOrAdmin; }

    bool isStarted() const { return m_started; }
    /// From the moment it was asked for; a running hand is still played out.
    bool isPaused() const { return m_paused; }
    bool isStartAsked() const { return m_startAsked.isRunning(); }
    bool hasEnded() const { return m_ended; }

    // What the server reports
    void onStarted();
    void onPaused();

    // The commands of the menu and of other panels, which log their own clicks
    void OnPauseButtonClick();
    void pauseToStart();
    void OnRuleButtonClick();
    void OnDissolveButtonClick();
    void OnExitButtonClick();
    void OnBackToLobbyButtonClick() { returnLobby(); }
    void returnLobby();

public slots:
    void OnStartGameButtonClick();
    void inviteFriends();

signals:
    void changed();

private:
    void OnGameEndNotify(const hand_pb::EndCountDataNotify &notify);
    void exitGameTable();

    TablePart &m_table;
    qint64 m_roomID = 0;
    QString m_name;
    QString m_creatorName;
    QString m_clubIndex;
    qint64 m_bottom = 0;
    int m_gameTotalTime = 0;
    qint64 m_mixBuyIn = 0;
    qint64 m_maxBuyIn = 0;
    bool m_creatorOrAdmin = false;
    bool m_started = false;
    bool m_paused = false;
    bool m_ended = false;
    Timer m_startAsked;
};
