#pragma once

#include "table/basics/Countdown.h"
#include "table/flow/PanelData.h"

#include <QObject>
#include <QtQml/qqmlregistration.h>

class HandCourse;
class MessageGate;
class PartBase;
class TablePanels;
struct TableState;

/// Bringing chips to the table. What others want to bring waits at IncomingBuyIns.
class BuyInDesk : public QObject {
    Q_OBJECT
    QML_ELEMENT
    Q_PROPERTY(bool possible READ getBringinStatus NOTIFY changed)
    Q_PROPERTY(int secondsLeft READ secondsLeft NOTIFY changed)

public:
    /// The server has answered by then, or the application was lost.
    static constexpr Milliseconds applicationTime = 60s;

    BuyInDesk(PartBase &part, MessageGate &gate, TableState &state, TablePanels &panels, const HandCourse &hand);

    /// Seated, with less than the room's maximum.
    bool getBringinStatus() const;
    /// He can't play until he has brought chips.
    bool isNeeded() const;
    bool hasApplied() const { return m_application.isRunning(); }
    /// For which his seat is kept; 0 if no clock runs.
    int secondsLeft() const;
    /// Applies for `value` chips, or says why not.
    void OnOpenBringInPay(qint64 value);

    /// He has entered, or is back: an application may have been lost with the line, or answered meanwhile.
    void arrive();
    /// After the server has sent the own record: asks him for chips if it says so.
    void followOwnStatus();
    void onBuyInEcho(SeatNumber seat, qint64 leftTime);
    /// An error refuses an application that the server hasn't yet echoed. One that waits is not concerned.
    void onServerError();
    /// The server may free his seat before it tells him that he was refused.
    void onSeatLost();
    /// He needs no chips any more, or has no seat.
    void stop();

public slots:
    void OnBringInButtonClick();
    void OnStoreButtonClick();

signals:
    void changed();
    /// There is nothing to bring any more, or no seat to bring it to.
    void ended();

private:
    void endApplication();
    void askForChips();
    void openDialog(BringInData::Mode mode = BringInData::BRINGIN_MODE);
    void applicantBuyinRsp(const game_pb::PlayerGameOpertaionAck &answer);

    PartBase &m_part;
    const MessageGate &m_gate;
    TableState &m_state;
    TablePanels &m_panels;
    const HandCourse &m_hand;
    Countdown m_leftTime{[this] { emit changed(); }};
    SeatNumber m_keptSeat = 0;
    Timer m_application;
    bool m_topsUp = false;         ///< he has applied though he can play
    bool m_confirmed = false;      ///< the server has echoed the application
    bool m_mayHearRefusal = false; ///< though he has no seat any more
};
