/*
 * Lists the final scores when the room is over and leads back to the lobby. The player's own row
 * is found by comparing each index with his own at the table.
 */
#include "table/panels/records/VipOverPart.h"

#include "kyd_poker_message.pb.h"
#include "table/TablePart.h"

// The back key comes here too through backEvent(), so both ways out do the same.
void VipOverPart::OnBackToLobbyButtonClick()
{
    click(Sound::Close);
    deactivate();
    table().commands()->OnBackToLobbyButtonClick();
}

void VipOverPart::prepare(const std::any &data)
{
    GameOverStatistics(std::any_cast<const hand_pb::EndCountDataNotify &>(data));
}

void VipOverPart::GameOverStatistics(const hand_pb::EndCountDataNotify &notify)
{
    // A further notice replaces the results instead of adding to them.
    m_results.clear();
    for (const auto &row : notify.pcontdataarray()) {
        const TablePlayer player = decodePlayer(row.player());
        m_results << QVariantMap{{"name", player.name},
                                 {"head", player.headImgUrl},
                                 {"score", qint64(row.score())},
                                 {"own", player.playerIndex == table().getSelfPlayerIndex()}};
    }
    emit changed();
}
