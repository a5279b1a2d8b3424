#pragma once

#include "model/Timer.h"
#include "shell/QmlElement.h"
#include "table/basics/TableMessages.h"

#include <QObject>
#include <QPointer>
#include <any>

class BuyInDesk;
class HandCourse;
class KnownHand;
class MessageGate;
class PartBase;
class TablePanels;
struct TableState;

/// What concerns the room as a whole: start, pause, invite, disband, quit, and its end.
class RoomCommands : public QObject {
    Q_OBJECT
    QML_MADE_IN_CPP
    Q_PROPERTY(bool startAsked READ isStartAsked NOTIFY changed)

public:
    RoomCommands(PartBase &part, MessageGate &gate, TableState &state, KnownHand &knownHand, TablePanels &panels,
                 HandCourse &hand, BuyInDesk &buyIn);

    bool isStartAsked() const { return m_startAsked.isRunning(); }
    void stop();
    void onPaused();

    // The commands of the menu and of other panels, which log their own clicks
    void OnPauseButtonClick();
    void pauseToStart();
    void OnRuleButtonClick();
    void OnShareButtonClick();
    void OnDissolveButtonClick();
    void OnExitButtonClick();
    void OnBackToLobbyButtonClick() { returnLobby(); }
    void returnLobby();
    /// Shows the result of a room that has ended.
    void OnGameEnd();

public slots:
    void OnStartGameButtonClick();
    void inviteFriends();

signals:
    void changed();

private:
    void OnGameEndNotify(const hand_pb::EndCountDataNotify &notify);
    void exitGameTable();

    PartBase &m_part;
    TableState &m_state;
    KnownHand &m_knownHand;
    TablePanels &m_panels;
    HandCourse &m_hand;
    BuyInDesk &m_buyIn;
    Timer m_startAsked;
    QPointer<PartBase> m_quitQuestion;
    std::any m_result; ///< hand_pb::EndCountDataNotify
};
