#include "table/dormant/TypedBet.h"

#include "shell/PartBase.h"
#include "table/basics/TableFormat.h"
#include "table/flow/TablePanels.h"
#include "table/state/TableLine.h"

using namespace RoomConfig;

void TypedBet::OnInputBetButtonClick(qint64 input_min_bet, qint64 input_max_bet, bool show_cards)
{
    m_panels.open(inputBoxId, InputBoxData{input_min_bet, input_max_bet, show_cards,
                                           [this](qint64 inputBet) { onTyped(inputBet); }});
}

void TypedBet::showAllinComfirmDialog(bool isAllin, qint64 bet)
{
    const auto send = [this, isAllin, bet] {
        if (isAllin)
            m_line.sendOperation(GAME_ALL_IN);
        else
            m_line.sendOperation(GAME_PUT_IN, bet);
    };
    m_panels.open(PanelId::TipBox, TipsInfo{.info_txt = m_part.text("goldbar_allin_input_tips_text", {UtislMath(bet)}),
                                            .left_click = send});
}

void TypedBet::deactivateInputBoxPart()
{
    m_panels.close(inputBoxId);
    m_panels.close(PanelId::TipBox);
}

void TypedBet::onTyped(qint64 inputBet)
{
    if (inputBet > 0)
        showAllinComfirmDialog(false, inputBet);
    else
        m_panels.open(PanelId::TipBox, TipsInfo{.info_txt = m_part.text("bet_missing")});
}
