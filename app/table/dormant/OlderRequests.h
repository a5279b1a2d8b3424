#pragma once

#include "table/basics/TablePlayer.h"

class TablePart;
namespace kyd_data_center_message_pb {
class QueryLobbyPlayerResp;
}

/// What the table can ask with a command of its own, where its controls send an operation.
class OlderRequests {
public:
    enum class Prepare { Ready = 1, Cancel = 2 };
    /// Activated with a TablePlayer. The registry has no such row.
    static constexpr char personalInfoId[] = "PersonalInfoPart";

    explicit OlderRequests(TablePart &table) : m_table(table) {}

    void requestToStart(Prepare type);
    /// Only the room's creator asks; an administrator doesn't.
    void SendStartGameRequest();
    /// Only while his rule allows a show.
    void OnShowButtonClick();
    /// `fightID` is the user id of the one to compare with.
    void SendFightRequest(qint64 fightID);
    /// The others who have neither packed nor lost.
    QList<TablePlayer> GetFighters() const;
    void SendAutoBetRequest(int type);

    void ShowPersonalInfo(const TablePlayer &record);
    void HandleShowPersonalInfo(const kyd_data_center_message_pb::QueryLobbyPlayerResp &answer);

private:
    template <typename Request>
    Request ownRequest() const;

    TablePart &m_table;
};
