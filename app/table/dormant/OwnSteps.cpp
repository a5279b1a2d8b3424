/*
 * Keeps the meaning of the bet button, and runs two delayed steps: a blind bet and the passage to
 * the next hand.
 */
#include "table/dormant/OwnSteps.h"

#include "table/TablePart.h"

void OwnSteps::ChangeBetButtonState(bool isOperator, bool isAuto)
{
    if (isAuto)
        m_buttonState = ButtonState::CancelAutoFollow;
    else
        m_buttonState = isOperator ? ButtonState::Follow : ButtonState::AutoFollow;
}

void OwnSteps::OpenCheckAutoBet()
{
    m_steps.performWithDelay(500ms, [this] { CheckAutoSendBtn(); });
}

void OwnSteps::CheckAutoSendBtn()
{
    // Follow (his turn) and CancelAutoFollow (automatic bet on) both send the bet.
    if (m_buttonState != ButtonState::AutoFollow)
        m_table.line().sendOperation(RoomConfig::GAME_BLIND);
}

void OwnSteps::OnNextGame()
{
    m_steps.performWithDelay(3s, [this] {
        // Asked after the wait, so a room that ends within the three seconds counts as ended.
        if (m_table.room()->hasEnded())
            m_table.commands()->OnGameEnd();
        else
            m_table.tip()->showGameStepTips(m_table.text("wait_next_game_start"));
    });
}
