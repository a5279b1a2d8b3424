/*
 * Takes a typed bet through two panels: the input box hands the amount to onTyped(), which opens a
 * question, and the question's OK sends the operation to the server line.
 */
#include "table/dormant/TypedBet.h"

#include "table/TablePart.h"
#include "table/basics/TableFormat.h"

using namespace RoomConfig;

void TypedBet::OnInputBetButtonClick(qint64 input_min_bet, qint64 input_max_bet, bool show_cards) const
{
    // The callback holds a copy of this object, so it doesn't depend on this TypedBet living on;
    // the table it refers to must.
    m_table.panels()->open(inputBoxId, InputBoxData{input_min_bet, input_max_bet, show_cards,
                                                    [*this](qint64 inputBet) { onTyped(inputBet); }});
}

void TypedBet::showAllinComfirmDialog(bool isAllin, qint64 bet) const
{
    const auto send = [&line = m_table.line(), isAllin, bet] {
        if (isAllin)
            line.sendOperation(GAME_ALL_IN);
        else
            line.sendOperation(GAME_PUT_IN, bet);
    };
    m_table.panels()->open(
        PanelId::TipBox,
        TipsInfo{.info_txt = m_table.text("goldbar_allin_input_tips_text", {UtislMath(bet)}), .left_click = send});
}

void TypedBet::deactivateInputBoxPart() const
{
    m_table.panels()->close(inputBoxId);
    m_table.panels()->close(PanelId::TipBox);
}

void TypedBet::onTyped(qint64 inputBet) const
{
    // Zero or less, say an amount left at 0, gets a notice without a callback, so nothing is sent.
    if (inputBet > 0)
        showAllinComfirmDialog(false, inputBet);
    else
        m_table.panels()->open(PanelId::TipBox, TipsInfo{.info_txt = m_table.text("bet_missing")});
}
