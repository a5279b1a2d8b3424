/*
 * Strips an outgoing message down to the fields that a table lists for its command.
 * keepNeededFields() picks the rows for the command and for the kind of event that the message
 * tells of, and keep() walks through the message and its nested messages, clearing what no row
 * names. Rows add up: a field stays if any row that applies lists it. A command without rows is
 * left untouched.
 */
#include "hall/rooms/NeededFields.h"

#include "protocol/MsgResult.h"
#include "protocol/TableCommands.h"
#include "protocol/TableOperations.h"

#include <QList>
#include <google/protobuf/descriptor.h>
#include <google/protobuf/message.h>

using namespace TableCommands;
using namespace TableOperations;
using google::protobuf::FieldDescriptor;

namespace hall {
namespace {

struct Needed {
    QList<CommandId> commands;
    QByteArray where; ///< the field that holds the message; empty for the body itself
    QByteArray fields;
    QList<qint64> kinds = {}; ///< of the command, if it is so for these only
};

const QList<Needed> &everythingNeeded()
{
    using MsgResult::CMD_EXE_OK, MsgResult::SIT_DOWN_OK;
    // The lists are joined and later split at spaces, so each needs its space at the end; without
    // it two names would run together.
    static const QByteArray person = "uid playerIndex name headImgUrl sex careerRate sevenRate ";
    static const QByteArray seat = "tablepos status currentChips roundChips ";
    static const QList<CommandId> snapshot{MSG_REQUEST_START_GAME_ACK, MSG_PLAYER_ENTER_ROOM};
    static const QList<Needed> everything{
        {snapshot, "", "result isOpenGps isAllowEnter"},
        {snapshot, "tableinfo", "tablepos tableState"},
        {snapshot, "tableinfo.players", person + seat},
        {snapshot, "tableinfo.players", "cards", {SIT_DOWN_OK}},
        {snapshot, "tableinfo.players", "coin playerType", {CMD_EXE_OK}},
        {snapshot,
         "tableinfo",
         "viptableid roomid roomName creatorid creatorname clubIndex isOpenGps gameDeadTime mixBuyIn maxBuyIn bottom "
         "bankerPos currentTurn",
         {CMD_EXE_OK}},

        {{MSG_GAME_START_NOTIFY}, "", "result sumBet lunshu oprtRuleArray"},
        {{MSG_GAME_START_NOTIFY}, "playerArray", person + seat + "cards"},

        {{MSG_PLAYER_OPERATION_NOTIFY}, "", "optType pos nextPlayerPos lunshu result random oprtRuleArray"},
        {{MSG_PLAYER_OPERATION_NOTIFY}, "", "playerIndex", {GAME_PACK}},
        {{MSG_PLAYER_OPERATION_NOTIFY}, "betResult", "playerPos singleBet betSum playerSumBet playerChips"},
        {{MSG_PLAYER_OPERATION_NOTIFY}, "compareResult", "winerPos", {GAME_PACK, GAME_SIDE_SHOW}},
        {{MSG_PLAYER_OPERATION_NOTIFY}, "compareResult", "loserPos", {GAME_SHOW, GAME_SIDE_SHOW}},

        {{MSG_GAME_OVER_NOTIFY}, "", "result winnerPosArray playerCard"},
        {{MSG_GAME_OVER_NOTIFY}, "overDataArray", "endSum playerPos playerIndex"},
        {{MSG_GAME_OVER_NOTIFY}, "players", "uid " + seat},

        {{MSG_PLAYER_OPERATION_RESP}, "", "operation playerTablePos opValue"},
        {{MSG_PLAYER_OPERATION_RESP}, "player", person + seat, {GAME_SIT_DOWN}},
        {{MSG_PLAYER_OPERATION_RESP}, "player", "uid tablepos", {GAME_STAND_UP}},
        {{MSG_PLAYER_OPERATION_RESP}, "player", "tablepos", {GAME_BUY_IN}},

        {{MSG_GAMEEND_NOTIFY}, "", "winPos winId"},
        {{MSG_GAMEEND_NOTIFY}, "pcontDataArray", "score"},
        {{MSG_GAMEEND_NOTIFY}, "pcontDataArray.player", "name headImgUrl"},
    };
    return everything;
}

/// Which operation, action or result it tells of.
qint64 kindOf(const google::protobuf::Message &body)
{
    // The first name that the message type has decides. An operation notice has both an optType
    // and a result, so the order makes the operation its kind. The field must be a 64-bit integer,
    // as GetInt64() accepts no other type.
    for (const char *name : {"operation", "optType", "result"}) {
        if (const FieldDescriptor *field = body.GetDescriptor()->FindFieldByName(name))
            return body.GetReflection()->GetInt64(body, field);
    }
    return 0;
}

/// `rows` are those of the command and its kind.
void keep(google::protobuf::Message &message, const QList<Needed> &rows, const QByteArray &where = {})
{
    QByteArrayList needed;
    for (const Needed &row : rows) {
        if (row.where == where)
            needed << row.fields.split(' ');
    }
    const google::protobuf::Reflection &content = *message.GetReflection();
    std::vector<const FieldDescriptor *> filled;
    content.ListFields(message, &filled);
    // ListFields() has put the filled fields into a list of its own, so clearing them on the way
    // doesn't disturb the loop.
    for (const FieldDescriptor *field : filled) {
        const QByteArray name = QByteArray::fromStdString(field->name());
        const QByteArray path = where.isEmpty() ? name : where + '.' + name;
        // A row for a deeper path keeps the way to it open: "tableinfo.players" starts with
        // "tableinfo", so that message is entered and thinned out rather than cleared.
        const bool isNeededInPart =
            std::ranges::any_of(rows, [&](const Needed &row) { return row.where.startsWith(path); });
        if (isNeededInPart && field->is_repeated()) {
            for (int index = 0; index < content.FieldSize(message, field); ++index)
                keep(*content.MutableRepeatedMessage(&message, field, index), rows, path);
        } else if (isNeededInPart) {
            // A field that is named in a row but has no rows of its own below it is not entered
            // and stays whole, as playerCard does.
            keep(*content.MutableMessage(&message, field), rows, path);
        } else if (!needed.contains(name)) {
            content.ClearField(&message, field);
        }
    }
}

} // namespace

void keepNeededFields(google::protobuf::Message &message, CommandId command)
{
    QList<Needed> rows = everythingNeeded();
    // Works on a copy, so the shared table keeps all its rows for the next message.
    rows.removeIf([&](const Needed &row) { return !row.commands.contains(command); });
    if (rows.isEmpty())
        return;
    // Read before anything is cleared, since the field that tells the kind might go too.
    const qint64 kind = kindOf(message);
    // Rows without kinds apply to all of them. So a notice of GAME_SIDE_SHOW keeps the positions
    // of both winner and loser, GAME_SHOW only the loser's, and after GAME_PUT_IN no row is left
    // for compareResult, which is cleared as a whole.
    rows.removeIf([kind](const Needed &row) { return !row.kinds.isEmpty() && !row.kinds.contains(kind); });
    keep(message, rows);
}

} // namespace hall
