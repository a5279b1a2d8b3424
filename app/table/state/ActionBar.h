#pragma once

#include "model/Timer.h"
#include "shell/QmlElement.h"
#include "table/basics/OperationRule.h"

#include <QObject>

class PartBase;
class TableLine;

/// The own player's buttons. They follow the server's rule for his seat; a press sends a request and nothing more.
/// All then rest until that very press is answered: a bet by the end of his turn, a look by the turned cards.
class ActionBar : public QObject {
    Q_OBJECT
    QML_MADE_IN_CPP
    Q_PROPERTY(bool shown READ isShown NOTIFY changed)
    Q_PROPERTY(bool canSee READ canSee NOTIFY changed)
    Q_PROPERTY(QString betWord READ betWord NOTIFY changed)
    Q_PROPERTY(double betPrice READ betPrice NOTIFY changed)
    Q_PROPERTY(bool canRaise READ canRaise NOTIFY changed)
    Q_PROPERTY(double raisePrice READ raisePrice NOTIFY changed)
    Q_PROPERTY(bool pricesOld READ arePricesOld NOTIFY changed)
    Q_PROPERTY(QString fightWord READ fightWord NOTIFY changed)
    Q_PROPERTY(bool autoFollow READ isAuto NOTIFY changed)
    Q_PROPERTY(bool betGlows MEMBER m_betGlows NOTIFY changed)
    Q_PROPERTY(Button asked READ asked NOTIFY changed)

public:
    enum class Button { None, See, GiveUp, Bet, Add, Fight, Auto };
    Q_ENUM(Button)
    enum class BetType { None, Blind, Chaal, AllIn };

    /// After this he is told that the answer is late. Servers hold a look back during a compare, which takes 3 s.
    static constexpr Milliseconds answerTime = 4s;

    ActionBar(PartBase &part, TableLine &line) : m_part(part), m_line(line) {}

    void UpdatePlayerOperation(const OperationRule &rule);
    /// He is out, or the hand is over.
    void HideOperationButtons();
    void hideSeeCardBtn();
    void ShowAutoOrCancelButton(bool isAuto);
    /// A glow round the bet button. A hand never asks for it.
    void AutoBetAnimation(bool visible);
    /// If it was `button` that he pressed.
    void onAnswer(Button button);
    /// Whatever he pressed has been refused, or will get no answer.
    void endWait();

    /// He is in the hand, and so may pack.
    bool isShown() const { return m_rule.giveUp; }
    /// Also while he may do nothing else, as after going all in.
    bool canSee() const { return m_rule.see && !m_looked; }
    BetType getBetBtnType() const;
    QString betWord() const; ///< empty: no such button
    double betPrice() const;
    bool canRaise() const { return isShown() && m_rule.add; }
    double raisePrice() const; ///< 0 if it isn't known which of several the server will take
    QString fightWord() const; ///< empty: no such button
    bool showButton() const { return m_rule.show; }
    /// He has looked, and the rule is still that of a blind player.
    bool arePricesOld() const { return m_looked && m_rule.see; }
    bool isAuto() const { return m_auto; }
    /// The server will bet in his place. It never goes all in for him.
    bool isPlayedForHim() const { return m_auto && !m_rule.allIn; }
    /// What was pressed and hasn't been answered. The other buttons rest meanwhile.
    Button asked() const { return m_asked; }

public slots:
    void OnSeeCardClick();
    void OnGiveupButtonClick();
    void OnBetButtonClick();
    void OnAddButtonClick();
    void OnFightButtonClick();
    void OnAutoButtonClick();

signals:
    void changed();

private:
    void ask(Button button, bool allowed, int operation);
    void awaitAnswer();
    void onLateAnswer();
    void restWhatChanged(const OperationRule &before);

    PartBase &m_part;
    TableLine &m_line;
    OperationRule m_rule;
    bool m_looked = false;
    bool m_auto = false;
    bool m_betGlows = false;
    Button m_asked = Button::None;
    Timer m_wait;
    Timer m_late; ///< once m_wait has run out
};
