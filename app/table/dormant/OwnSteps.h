#pragma once

#include "table/basics/DelayedSteps.h"

class TablePart;

/// What a table could do without the player's press: bet for him, and tell him of the next hand. The server and the
/// Guidance do that.
class OwnSteps {
public:
    enum class ButtonState { Follow, AutoFollow, CancelAutoFollow };

    explicit OwnSteps(TablePart &table) : m_table(table) {}

    void ChangeBetButtonState(bool isOperator, bool isAuto);
    ButtonState buttonState() const { return m_buttonState; }
    /// CheckAutoSendBtn() half a second later.
    void OpenCheckAutoBet();
    /// Bets blind, if it is his turn or the automatic bet is on.
    void CheckAutoSendBtn();

    /// Three seconds later he reads that he plays the next hand, or the room's result if there is none.
    void OnNextGame();

private:
    TablePart &m_table;
    ButtonState m_buttonState = ButtonState::Follow;
    DelayedSteps m_steps;
};
