/*
 * Checks a player's talk against the limits of its kind, then copies the fields of that kind into
 * a fresh message, so that whatever else the client set is lost. A kind without a case in
 * isWithinLimits is refused, so a new one needs its limits there and its fields in checkedTalk.
 */
#include "hall/rooms/Talk.h"

#include "protocol/TableTalk.h"

#include <QList>
#include <QString>
#include <algorithm>

using namespace TableTalk;
using kyd_game_message_pb::TalkingInGameMsg;

namespace hall {
namespace {

constexpr int longestPhrase = 100;
constexpr size_t mostClipBytes = 512 * 1024;
constexpr qint64 longestClipSeconds = 15;

bool isWithinLimits(const TalkingInGameMsg &said)
{
    const auto isOneOf = [&](int count) { return said.msgno() >= 0 && said.msgno() < count; };
    // Counts code points, not UTF-16 units, so an emoji stored as a surrogate pair counts as 1 and
    // not 2.
    const qsizetype codePoints = QString::fromStdString(said.msgtext()).toUcs4().size();
    switch (said.msgtype()) {
    case Phrase:
        return isOneOf(TEXT_NUM) && codePoints <= longestPhrase;
    case Face:
        return isOneOf(FACE_NUM);
    case TypedText:
        return codePoints > 0 && codePoints <= longestText;
    case Clip:
        return said.audio().size() >= fewestClipBytes && said.audio().size() <= mostClipBytes;
    default:
        return false;
    }
}

} // namespace

std::optional<TalkingInGameMsg> checkedTalk(const TalkingInGameMsg &said)
{
    if (!isWithinLimits(said))
        return std::nullopt;
    const qint64 kind = said.msgtype();
    TalkingInGameMsg talk;
    talk.set_msgtype(kind);
    if (kind == Phrase || kind == Face)
        talk.set_msgno(said.msgno());
    if (kind == Phrase || kind == TypedText)
        talk.set_msgtext(said.msgtext());
    if (kind == Clip) {
        talk.set_audio(said.audio());
        // A wrong length is corrected, not refused: 0 becomes 1 and 40 becomes 15.
        talk.set_audiolenth(std::clamp<qint64>(said.audiolenth(), 1, longestClipSeconds));
    }
    return talk;
}

} // namespace hall
