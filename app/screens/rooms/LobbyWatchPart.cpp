#include "screens/rooms/LobbyWatchPart.h"

#include "kyd_game_message.pb.h"
#include "model/games/SubGameConfig.h"
#include "model/texts/Format.h"
#include "net/EnterSubGame.h"
#include "protocol/SocketConfig.h"
#include "screens/rooms/WatchTableFilterPart.h"
#include "shell/MyApp.h"

using namespace SocketConfig;
using kyd_game_message_pb::RequestMyTableListMsgAck;

namespace {

constexpr Milliseconds afterProbe = 300ms;
constexpr Milliseconds refreshInterval = 60s;
constexpr int longestCreator = 7;
constexpr int longestClub = 13;

WatchedTables::Table rowOf(const kyd_common_struct_pb::SimpleGameTable &table, const PartBase &page)
{
    const QString creator = StringUtils::GetShortName(QString::fromStdString(table.name()), longestCreator);
    return {.number = table.viptableid(),
            .roomName = QString::fromStdString(table.roomname()),
            .creator = page.text("create_user_name") + ": " + creator,
            .club = StringUtils::GetShortName(QString::fromStdString(table.clubname()), longestClub),
            .headUrl = QString::fromStdString(table.headurl()),
            .bottom = table.bottom(),
            .players = QString("%1/%2").arg(table.currentplayernum()).arg(table.totalplayernum()),
            .minutes = page.text("table_minutes", {qint64(table.leftmin()), qint64(table.totalmin())})};
}

} // namespace

LobbyWatchPart::LobbyWatchPart(PartBase *lobby) : LobbyPage(lobby, "Rooms/LobbyWatchLayer")
{
    listen<RequestMyTableListMsgAck>(MSG_REQUEST_MYTABLE_LIST_MSG_ACK, &LobbyWatchPart::onTableListAck);
    expectAnswer(MSG_REQUEST_MYTABLE_LIST_MSG, {MSG_REQUEST_MYTABLE_LIST_MSG_ACK, MSG_LOGIC_SERVER_FAKE_DEATH},
                 Wait::WithSpinner);
}

void LobbyWatchPart::onEmptyClick()
{
    click();
    if (m_freeSeatsOnly)
        narrow({}, false);
    else
        narrow({.minPlayers = 1}, true);
}

void LobbyWatchPart::onFilterClick()
{
    click();
    openPart("WatchTableFilterPart",
             WatchTableFilterPart::Receiver([this](const TableCriteria &criteria) { narrow(criteria, false); }));
}

void LobbyWatchPart::onCellClick(const QString &roomNumber)
{
    click();
    if (m_join)
        m_join->deactivate();
    m_join = openPart("JoinRoomPart", roomNumber);
}

void LobbyWatchPart::onShow()
{
    EnterSubGame(app().getNetManager(), SubGameConfig::GAME_ID).sendReconnectReq();
    m_firstRequest.once(afterProbe, [this] { reqTableList(); });
    m_refresh.every(refreshInterval, [this] { reqTableList(); });
    narrow({}, false);
}

void LobbyWatchPart::onHide()
{
    m_firstRequest.stop();
    m_refresh.stop();
    if (m_join)
        m_join->deactivate();
}

void LobbyWatchPart::onDeactivate()
{
    onHide();
}

void LobbyWatchPart::onReqTimeout(CommandId)
{
    showToast(text("time_out"));
}

void LobbyWatchPart::narrow(const TableCriteria &criteria, bool freeSeatsOnly)
{
    m_criteria = criteria;
    m_freeSeatsOnly = freeSeatsOnly;
    emit criteriaChanged();
    if (!m_firstRequest.isRunning()) // which will carry them
        reqTableList();
}

void LobbyWatchPart::reqTableList()
{
    kyd_game_message_pb::RequestMyTableListMsg request;
    request.set_minemptyplayers(m_criteria.minPlayers);
    request.set_maxemptyplayers(m_criteria.maxPlayers);
    request.set_surplusmintimes(m_criteria.minMin);
    request.set_surplusmaxtimes(m_criteria.maxMin);
    for (const int bottom : std::as_const(m_criteria.bottoms))
        request.add_bottoms(bottom);
    sendProtoMsg(request, MSG_REQUEST_MYTABLE_LIST_MSG, SubGameConfig::GAME_ID);
}

void LobbyWatchPart::onTableListAck(const RequestMyTableListMsgAck &answer)
{
    QList<WatchedTables::Table> rows;
    for (const auto &table : answer.mytablelist())
        rows << rowOf(table, *this);
    m_tables.updateList(rows);
    m_listIsNarrowed = m_criteria != TableCriteria();
    emit listed();
}
