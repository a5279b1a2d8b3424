/*
 * Translates the server's betting rules into OperationRule and corrects their remaining time for
 * the delay since they arrived. decodeRules() in the header runs each row through decodeRule() and
 * then the whole list through aged().
 */
#include "table/basics/OperationRule.h"

#include "kyd_poker_message.pb.h"

OperationRule decodeRule(const hand_pb::PlayerOprtRule &rule)
{
    QList<RaiseChoice> raises;
    for (const auto &choice : rule.betrule().addbetselect()) {
        // A choice with status 0 is not on offer, so the raises in the list all have a nonzero
        // status.
        if (choice.status() != 0)
            raises.append({choice.score(), choice.status(), choice.basescore()});
    }
    // A permission counts only when its field is exactly 1; any other value reads as not allowed.
    return {.playerId = rule.playerid(),
            .pos = rule.pos(),
            .isOprter = rule.isoprter() == 1,
            .leftOprtTime = rule.leftoprttime(),
            .giveUp = rule.allowgiveupcard() == 1,
            .see = rule.allowseecard() == 1,
            .follow = rule.allowfolwbet() == 1,
            .add = rule.allowaddbet() == 1,
            .allIn = rule.allowallin() == 1,
            .sideShow = rule.allowcomparecard() == 1,
            .show = rule.allowshowcard() == 1,
            .flowBet = rule.betrule().flowbet(),
            .raises = raises};
}

bool isWithoutEffect(const hand_pb::PlayerOprtNotify &notify)
{
    constexpr int compareAnswer = 5;
    const bool bringsOnlyRules = notify.opttype() == RoomConfig::GAME_SEE || notify.opttype() == compareAnswer;
    return notify.opttype() == 0 || (bringsOnlyRules && notify.oprtrulearray().empty());
}

QList<OperationRule> aged(QList<OperationRule> rules, Milliseconds age)
{
    const qint64 gone = std::chrono::round<std::chrono::seconds>(age).count();
    // Taking the larger value first keeps the result from falling below 0: 10 seconds aged by 1.6
    // s become 8, and 1 second becomes 0.
    for (OperationRule &rule : rules)
        rule.leftOprtTime = std::max<qint64>(rule.leftOprtTime, gone) - gone;
    return rules;
}
