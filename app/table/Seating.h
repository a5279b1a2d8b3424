#pragma once

#include "table/TablePlayer.h"

#include <QObject>
#include <QtQml/qqmlregistration.h>

class TablePart;

/// Sitting down and standing up: the own requests, and what the server tells of everybody's.
class Seating : public QObject {
    Q_OBJECT
    QML_ELEMENT
    QML_UNCREATABLE("A member of the table")

public:
    static constexpr int SIT_DOWN_OK = 4001;

    explicit Seating(TablePart &table);

    /// Seated, and no cards are being dealt.
    bool canStandUp() const;
    void OnStandUpButtonClick();

    // The echoes
    void addPlayer(const TablePlayer &player);
    void removePlayer(SeatNumber seat);

public slots:
    void OnClickSitDown(int place);

private:
    void playerSitDownRsp(const game_pb::StartGameMsgAck &answer);
    void OnDissolveNotify(const game_pb::PlayerGameOpertaionAck &notify);

    TablePart &m_table;
};
