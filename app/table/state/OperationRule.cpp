/*
 * Translates the server's rule for one player into an OperationRule, with the time left reduced by
 * the message's age.
 */
#include "table/state/OperationRule.h"

#include "kyd_poker_message.pb.h"

OperationRule decodeRule(const hand_pb::PlayerOprtRule &rule, Milliseconds age)
{
    const auto &raises = rule.betrule().addbetselect();
    // The first raise with a status other than 0 sets addBet; without one it is 0.
    const auto offered = std::find_if(raises.begin(), raises.end(), [](const auto &one) { return one.status() != 0; });
    const qint64 gone = std::chrono::round<std::chrono::seconds>(age).count();
    return {.pos = rule.pos(),
            .isOprter = rule.isoprter() == 1,
            .leftOprtTime = std::max<qint64>(rule.leftoprttime(), gone) - gone,
            .giveUp = rule.allowgiveupcard() == 1,
            .see = rule.allowseecard() == 1,
            .follow = rule.allowfolwbet() == 1,
            .add = rule.allowaddbet() == 1,
            .allIn = rule.allowallin() == 1,
            .sideShow = rule.allowcomparecard() == 1,
            .show = rule.allowshowcard() == 1,
            .flowBet = rule.betrule().flowbet(),
            .addBet = offered == raises.end() ? 0 : offered->score()};
}
