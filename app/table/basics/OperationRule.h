#pragma once

#include "model/Clock.h"
#include "table/basics/RoomConfig.h"
#include "table/basics/TableMessages.h"

#include <QList>

struct RaiseChoice {
    qint64 score = 0; ///< its price
    qint64 status = 0;
    qint64 baseScore = 0; ///< its multiplier
};

/// What the server allows one player now.
struct OperationRule {
    qint64 playerId = 0;
    SeatNumber pos = 0;
    bool isOprter = false; ///< it is his turn
    qint64 leftOprtTime = 0;
    bool giveUp = false;
    bool see = false;
    bool follow = false;
    bool add = false;
    bool allIn = false;
    bool sideShow = false;
    bool show = false;
    qint64 flowBet = 0;        ///< the price of staying in
    QList<RaiseChoice> raises; ///< those on offer
};

OperationRule decodeRule(const hand_pb::PlayerOprtRule &rule);
/// `age` is the time since the rules came. The server's clock has run on meanwhile.
QList<OperationRule> aged(QList<OperationRule> rules, Milliseconds age);

/// It tells of no action; or of a look or a compare's answer, but without the rules that these are sent for.
bool isWithoutEffect(const hand_pb::PlayerOprtNotify &notify);

template <typename Notify>
QList<OperationRule> decodeRules(const Notify &notify, Milliseconds age)
{
    QList<OperationRule> rules;
    for (const hand_pb::PlayerOprtRule &rule : notify.oprtrulearray())
        rules << decodeRule(rule);
    return aged(std::move(rules), age);
}
