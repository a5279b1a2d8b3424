/*
 * Holds what a snapshot says of the room and follows its start, pause and end. After load,
 * learnRights and setPhase complete the picture from the player's own record and the phase; the
 * on... methods then apply single reports.
 */
#include "table/state/TableRoom.h"

#include "kyd_game_message.pb.h"
#include "model/texts/Format.h"
#include "table/basics/TablePlayer.h"

void TableRoom::load(const game_pb::TableInfo &info, qint64 ownIndex)
{
    m_roomID = info.viptableid();
    m_name = QString::fromStdString(info.roomname());
    m_createrID = info.creatorid();
    m_creatorName = QString::fromStdString(info.creatorname());
    m_clubIndex = QString::fromStdString(info.clubindex());
    m_bottom = RoomConfig::chipsFrom(info.bottom());
    m_gameTotalTime = int(info.gamedeadtime());
    m_mixBuyIn = RoomConfig::chipsFrom(info.mixbuyin());
    m_maxBuyIn = RoomConfig::chipsFrom(info.maxbuyin());
    m_creator = info.creatorid() == ownIndex;
    // If the snapshot leaves him out, his rights stay as they were. If it has him, learnRights
    // must follow, or he is without them.
    if (std::ranges::count(decodePlayers(info.players()), ownIndex, &TablePlayer::playerIndex) > 0)
        m_creatorOrAdmin = false; // unless his record says so again
    emit changed();
}

void TableRoom::learnRights(const TablePlayer &own)
{
    const bool ownsRoom = m_creator && m_clubIndex.isEmpty(); // a club may have another owner by now
    // Only ever adds rights; load alone takes them away.
    m_creatorOrAdmin |= ownsRoom || own.playerType > 0;
    emit changed();
}

void TableRoom::setPhase(RoomConfig::RoomPhase phase, bool isPauseToCome)
{
    // A paused game counts as started too.
    m_started = phase != RoomConfig::RoomPhase::Waiting;
    const bool maySayLater = phase == RoomConfig::RoomPhase::Hand || phase == RoomConfig::RoomPhase::Settlement;
    // In any other phase the announced pause is ignored.
    m_paused = phase == RoomConfig::RoomPhase::Paused || (maySayLater && isPauseToCome);
    emit startKnown();
    emit changed();
}

QString TableRoom::number() const
{
    constexpr int group = 3;
    QString digits = roomDigits(m_roomID);
    // Only six digits are split, 482913 into "482 913"; any other length stays whole.
    return digits.size() == 2 * group ? digits.insert(group, ' ') : digits;
}

void TableRoom::onStarted()
{
    // Emitted only if there was a pause. m_paused is already false then, but m_started and the
    // other signals come after it.
    if (std::exchange(m_paused, false))
        emit resumed();
    m_started = true;
    emit startKnown();
    emit changed();
}

void TableRoom::onPaused()
{
    m_paused = true;
    emit changed();
}

void TableRoom::onEnded()
{
    m_ended = true;
    emit changed();
}
