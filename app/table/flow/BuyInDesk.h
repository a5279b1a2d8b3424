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

    /// Seated, with less than the room's maximum, and no chips on their way that need nobody's yes.
    bool getBringinStatus() const;
    /// He can't play until he has brought chips.
    bool isNeeded() const;
    bool hasApplied() const { return m_application != Application::None; }
    /// A clock runs for his seat or his application. It shows its 0 for a second, too.
    bool isCounting() const;
    int secondsLeft() const { return isCounting() ? m_leftTime.seconds() - 1 : 0; }
    /// Applies for `value` chips, or says why not.
    void OnOpenBringInPay(qint64 value);

    /// The table will be shown anew. An application that was lost, or answered unheard, mustn't hide a call for chips:
    /// only one that the server has told of, and whose refusal would have cost the seat, is taken to wait still.
    void beforeSnapshot();
    /// By the own record that the server has sent: asks him for chips, or ends all this if he needs none.
    void followOwnStatus();
    /// The player there is called for chips, or an application of his waits.
    void onBuyInEcho(SeatNumber seat, qint64 leftTime);
    /// It may refuse an application, but not one that waits.
    void onServerError();
    /// Ends his application, a promise, and any call for chips with its clock.
    void close();

public slots:
    void OnBringInButtonClick();
    void OnStoreButtonClick();

signals:
    void changed();
    /// There is nothing to bring any more, or no seat to bring it to.
    void closed();

private:
    enum class Application { None, Sent, Waits }; ///< the server has told of one that waits

    /// He has less than the ante, and nothing to win.
    bool isShort() const;
    bool hasAnte() const;
    /// Until the result shows, for who isn't out.
    bool isInHand() const;
    /// He loses it if he is refused. While his hand runs, it is his.
    bool isSeatAtStake() const;
    /// Whether an echo for him tells of his application. Else it calls him for chips.
    bool isAboutApplication() const;
    void dropApplication();
    void expectAnswerFor(Milliseconds time);
    void askForChips();
    void openDialog(BringInData::Mode mode = BringInData::BRINGIN_MODE);
    void applicantBuyinRsp(const game_pb::PlayerGameOpertaionAck &answer);

    PartBase &m_part;
    const MessageGate &m_gate;
    TableState &m_state;
    TablePanels &m_panels;
    const HandCourse &m_hand;
    Countdown m_leftTime{[this] { emit changed(); }};
    bool m_isCalled = false;    ///< because he has less than the ante
    bool m_chipsFollow = false; ///< he has been promised some, and gets them before the next hand
    Application m_application = Application::None;
    Timer m_answerDue; ///< runs on after an application has ended: the server may yet tell of it
};
