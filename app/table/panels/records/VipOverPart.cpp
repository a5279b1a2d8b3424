#include "table/panels/records/VipOverPart.h"

#include "table/TablePart.h"

void VipOverPart::OnBackToLobbyButtonClick()
{
    click(Sound::Close);
    deactivate();
    table().commands()->OnBackToLobbyButtonClick();
}

void VipOverPart::GameOverStatistics(const RoomOverData &notify)
{
    m_results.clear();
    for (const auto &[player, score] : notify.rows) {
        m_results << QVariantMap{{"name", player.name},
                                 {"head", player.headImgUrl},
                                 {"score", score},
                                 {"own", player.playerIndex == table().getSelfPlayerIndex()}};
    }
    emit changed();
}
