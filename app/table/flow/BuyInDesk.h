#pragma once

#include "shell/QmlElement.h"
#include "table/basics/Countdown.h"
#include "table/flow/PanelData.h"

#include <QObject>

class HandCourse;
class MessageGate;
class PartBase;
class TablePanels;
struct TableState;

/// Bringing chips to the table. What others want to bring waits at IncomingBuyIns.
class BuyInDesk : public QObject {
    Q_OBJECT
    QML_MADE_IN_CPP
    Q_PROPERTY(bool possible READ getBringinStatus NOTIFY changed)
    Q_PROPERTY(int secondsLeft READ secondsLeft NOTIFY changed)
    Q_PROPERTY(bool counting READ isCounting NOTIFY changed)

public:
    /// The server has answered by then, or the application was lost.
    static constexpr Milliseconds applicationTime = 60s;

    BuyInDesk(PartBase &part, MessageGate &gate, TableState &state, TablePanels &panels, const HandCourse &hand);

    /// Seated, with less than the room's maximum.
    bool getBringinStatus() const;
    /// He can't play until he has brought chips.
    bool isNeeded() const;
    bool hasApplied() const { return m_application.has_value(); }
    /// A clock runs for his seat or his application. It shows its 0 for a second, too.
    bool isCounting() const;
    int secondsLeft() const { return isCounting() ? m_leftTime.seconds() - 1 : 0; }
    /// Applies for `value` chips, or says why not.
    void OnOpenBringInPay(qint64 value);

    /// The table will be shown anew. An application that was lost, or answered unheard, mustn't hide a call for chips:
    /// only one that was echoed, and whose refusal would have cost the seat, is taken to wait still.
    void beforeSnapshot();
    /// He has entered, or is back.
    void arrive();
    /// After the server has sent the own record: asks him for chips if it says so.
    void followOwnStatus();
    /// The player there is called for chips, or an application of his waits.
    void onBuyInEcho(SeatNumber seat, qint64 leftTime);
    /// An error refuses an application that the server hasn't yet echoed. One that waits is not concerned.
    void onServerError();
    /// He needs no chips any more, or has lost his seat. The answer to his application may still come.
    void endCall();
    void endApplication();
    void stop();

public slots:
    void OnBringInButtonClick();
    void OnStoreButtonClick();

signals:
    void changed();
    /// There is nothing to bring any more, or no seat to bring it to.
    void ended();

private:
    /// From the press until the answer.
    struct Application {
        /// From then on an echo that finds him short of chips is the answer to it, and no call.
        Milliseconds answerableFrom = Milliseconds::max();
        bool waits = false; ///< the server has told of it
        Timer end;

        Application() {} // to clang an implicit one is unknown before the end of BuyInDesk
    };

    /// He has less than the ante, and nothing to win.
    bool isShort() const;
    bool hasAnte() const;
    /// Until the result shows, for who isn't out.
    bool isInHand() const;
    /// He loses it if he is refused. While his hand runs, it is his.
    bool isSeatAtStake() const;
    void endApplicationIn(Milliseconds time);
    Milliseconds arrival() const;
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
    bool m_isForAnte = false;    ///< the time runs because he had less
    Milliseconds m_answerDue{0}; ///< of his latest application, which may be forgotten sooner
    std::optional<Application> m_application;
};
