/*
 * Works out which moves the player is offered and sends his presses to the server.
 * UpdatePlayerOperation() takes in each new rule, the getters derive words and prices from it, and
 * the button slots all go through ask(), which lets out one press at a time. m_asked holds that
 * press until a rule or an answer settles it, or until two timers have run out one after the
 * other: the first shows a toast and sends a heartbeat, the second frees the buttons.
 */
#include "table/state/ActionBar.h"

#include "net/SocketManager.h"
#include "shell/MyApp.h"
#include "shell/PartBase.h"
#include "table/state/TableLine.h"

using namespace RoomConfig;

namespace {

constexpr Milliseconds longestDelay = 8s; // beyond answerTime

} // namespace

void ActionBar::UpdatePlayerOperation(const OperationRule &rule)
{
    const OperationRule before = std::exchange(m_rule, rule);
    m_looked = false;
    // Once his turn is over, an open bet, raise or fight is settled, whether it counted or came
    // too late. See, GiveUp and Auto aren't bound to that and stay open here; Auto is settled in
    // ShowAutoOrCancelButton().
    if (!rule.isOprter) {
        for (const Button endsTurn : {Button::Bet, Button::Add, Button::Fight})
            onAnswer(endsTurn);
    }
    if (fightWord().isEmpty() || rule.show != before.show)
        onAnswer(Button::Fight); // somebody has packed first, and the server drops the press
    if (rule.allIn && !before.allIn)
        onAnswer(Button::Bet); // he has looked, can't pay it any more, and the server drops it
    if (before.isOprter)
        restWhatChanged(before);
    // Only the first timer starts afresh. Once the toast has been shown, a new rule doesn't put
    // off the end of the wait.
    if (m_wait.isRunning())
        awaitAnswer(); // which comes only after what has just been shown
    emit changed();
}

void ActionBar::HideOperationButtons()
{
    UpdatePlayerOperation({});
    // Also drops a press that the empty rule leaves open, such as Auto.
    endWait();
}

void ActionBar::hideSeeCardBtn()
{
    // Holds until the next rule, which sets it back.
    m_looked = true;
    emit changed();
}

void ActionBar::ShowAutoOrCancelButton(bool isAuto)
{
    m_auto = isAuto;
    onAnswer(Button::Auto);
    emit changed();
}

void ActionBar::AutoBetAnimation(bool visible)
{
    m_betGlows = visible;
    emit changed();
}

ActionBar::BetType ActionBar::getBetBtnType() const
{
    if (!isShown() || !(m_rule.follow || m_rule.allIn))
        return BetType::None;
    // The order counts: a rule with both follow and allIn gives AllIn. Otherwise see decides
    // between Blind and Chaal.
    if (m_rule.allIn)
        return BetType::AllIn;
    return m_rule.see ? BetType::Blind : BetType::Chaal;
}

QString ActionBar::betWord() const
{
    switch (getBetBtnType()) {
    case BetType::Blind:
        return m_part.text("blind");
    case BetType::Chaal:
        return m_part.text("chaal");
    case BetType::AllIn:
        return m_part.text("all_in");
    case BetType::None:
        break;
    }
    return {};
}

double ActionBar::betPrice() const
{
    return double(m_rule.flowBet);
}

double ActionBar::raisePrice() const
{
    // A price is given only when there is exactly one raise to choose; with none or several it is
    // 0.
    return m_rule.raises.size() == 1 ? double(m_rule.raises[0].score) : 0;
}

QString ActionBar::fightWord() const
{
    QStringList words;
    if (isShown() && m_rule.show)
        words << m_part.text("show_button");
    if (isShown() && m_rule.sideShow)
        words << m_part.text("side_show_button");
    // With both on offer the button has two lines, and OnFightButtonClick() then sends the show.
    // An empty word means that there is nothing to press.
    return words.join('\n');
}

void ActionBar::OnSeeCardClick()
{
    m_part.click();
    ask(Button::See, canSee(), GAME_SEE);
}

void ActionBar::OnGiveupButtonClick()
{
    m_part.click(Sound::None);
    ask(Button::GiveUp, isShown(), GAME_PACK);
}

void ActionBar::OnBetButtonClick()
{
    const BetType type = getBetBtnType();
    m_part.click(type == BetType::AllIn ? Sound::Click : Sound::None);
    // BetType::None ends up as GAME_CHAAL here, but it is never sent, since ask() gets allowed as
    // false.
    const int operation = type == BetType::AllIn ? GAME_ALL_IN : type == BetType::Blind ? GAME_BLIND : GAME_CHAAL;
    ask(Button::Bet, type != BetType::None, operation);
}

void ActionBar::OnAddButtonClick()
{
    m_part.click(Sound::None);
    ask(Button::Add, canRaise(), GAME_PUT_IN);
}

void ActionBar::OnFightButtonClick()
{
    m_part.click(Sound::None);
    ask(Button::Fight, !fightWord().isEmpty(), m_rule.show ? GAME_SHOW : GAME_SIDE_SHOW);
}

void ActionBar::OnAutoButtonClick()
{
    m_part.click();
    ask(Button::Auto, isShown(), GAME_AUTO_FOLLOW);
}

void ActionBar::ask(Button button, bool allowed, int operation)
{
    // While one press is open, all the others are dropped, not queued. In a replay nothing is sent
    // and no wait begins.
    if (!allowed || m_asked != Button::None || m_line.isReplay())
        return;
    m_line.sendOperation(operation);
    m_asked = button;
    awaitAnswer();
    emit changed();
}

void ActionBar::awaitAnswer()
{
    m_wait.once(answerTime, [this] { onLateAnswer(); });
}

/// The buttons still rest: a second press might count in a turn that he hasn't seen.
void ActionBar::onLateAnswer()
{
    m_part.showToast(m_part.text("no_answer_yet"), {}, ToastLength::LENGTH_LONG);
    // The buttons thus come free 8 s after the toast at the latest; an answer before that stops
    // this timer through endWait().
    m_late.once(longestDelay, [this] { endWait(); });
    m_part.app().getNetManager().sendHeartbeat({}); // in case the line is dead
}

/// As when somebody else packs in the middle of his turn. Where it has ended, the next may begin at once.
void ActionBar::restWhatChanged(const OperationRule &before)
{
    const bool ends = !m_rule.isOprter;
    if (ends || m_rule.show != before.show)
        m_part.rest("fight_bipai_btn");
    const bool isOwnLook = m_asked == Button::See; // which doubles the price, as he knows
    // A flowBet going from 10 to 20 rests both buttons, but not while his own See is open. A
    // changed allIn or the end of the turn rests them even then. This relies on See not being
    // settled before this method is called.
    if (ends || m_rule.allIn != before.allIn || (m_rule.flowBet != before.flowBet && !isOwnLook)) {
        m_part.rest("fight_genzhu_btn");
        m_part.rest("fight_jiazhu_btn");
    }
}

void ActionBar::onAnswer(Button button)
{
    // An answer for a button other than the open one is ignored, so callers can report one without
    // checking what was asked.
    if (m_asked == button)
        endWait();
}

void ActionBar::endWait()
{
    m_asked = Button::None;
    // Both timers have to stop, or the toast could still come for a settled press, or the later
    // timer could end the wait of the next one.
    m_wait.stop();
    m_late.stop();
    emit changed();
}
