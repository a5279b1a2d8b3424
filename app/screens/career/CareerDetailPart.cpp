/*
 * Turns the hands of one room into maps for QML and leafs through them, one hand to a page.
 * showHands fills m_hands and goes to page 1; the arrow slots all pass through goRound, which
 * keeps m_page within 1 and lastPage. Heads carry keys, and m_named holds a timer for each clicked
 * key, so a name shows for a while and then goes.
 */
#include "screens/career/CareerDetailPart.h"

#include "kyd_game_message.pb.h"
#include "protocol/Messages.h"

#include <ranges>

using std::views::take;

namespace {

// Longer lists in an answer are cut to these lengths.
constexpr int mostPlayers = 5;
constexpr int mostCards = 3;
constexpr int mostChanges = 20;
constexpr Milliseconds nameTime = 3s;
constexpr QLatin1String ofRow("row");

template <typename Player>
QVariantMap headOf(const Player &player, const QString &key)
{
    return {
        {"key", key}, {"name", wordsOf(player.playername())}, {"head", QString::fromStdString(player.playerheadimg())}};
}

template <typename Players>
QVariantList headsOf(const Players &players, const QString &group)
{
    QVariantList heads;
    // The size before the append is the number in the key: the third who joined becomes "join2".
    for (const auto &player : players | take(mostChanges))
        heads << headOf(player, group + QString::number(heads.size()));
    return heads;
}

QVariantMap pageOf(const kyd_game_message_pb::VipGameRecord &hand)
{
    QVariantList players;
    for (const auto &player : hand.records() | take(mostPlayers)) {
        // Keys run from "row0". onHeadClick tells players from those who left or joined by this
        // prefix.
        QVariantMap row = headOf(player, ofRow + QString::number(players.size()));
        QVariantList cards;
        for (const int code : player.cardvalue() | take(mostCards))
            cards << code;
        row["cards"] = cards;
        row["score"] = double(player.score());
        players << row;
    }
    return {{"quit", headsOf(hand.quitplayers(), "quit")},
            {"join", headsOf(hand.joinplayers(), "join")},
            {"players", players}};
}

} // namespace

CareerDetailPart::CareerDetailPart(PartBase *owner) : PartBase(owner)
{
    setLayout("Career/CareerDetailLayer", Place::Dialog);
}

// Without hands lastPage is 0: hand() gives an empty map and goRound refuses every page.
void CareerDetailPart::showHands(const kyd_game_message_pb::GetVipGameRecordMsgAck &answer)
{
    m_hands.clear();
    std::ranges::transform(answer.records(), std::back_inserter(m_hands), pageOf);
    m_page = 1;
    emit turned();
}

QStringList CareerDetailPart::named() const
{
    QStringList keys;
    // An entry whose timer has run out may still be in the map, so only running ones count.
    for (const auto &[key, timer] : m_named) {
        if (timer.isRunning())
            keys << key;
    }
    return keys;
}

void CareerDetailPart::onFirstClick()
{
    click();
    goRound(1);
}

void CareerDetailPart::onLeftClick()
{
    click();
    goRound(m_page - 1);
}

void CareerDetailPart::onRightClick()
{
    click();
    goRound(m_page + 1);
}

void CareerDetailPart::onLastClick()
{
    click();
    goRound(lastPage());
}

/// The heads of those who left and joined stand close together: only one of their names shows.
void CareerDetailPart::onHeadClick(const QString &key)
{
    click();
    // After "join0", a click on "quit1" hides "join0" but leaves "row0"; a click on a player hides
    // nothing.
    if (!key.startsWith(ofRow))
        std::erase_if(m_named, [](const auto &entry) { return !entry.first.startsWith(ofRow); });
    m_named[key].once(nameTime, [this] { emit namedChanged(); });
    emit namedChanged();
}

// The names must go with the page, because the next hand uses the same keys: a running "row0"
// would show the name of another player. On the last of 8 pages a right click asks for 9 and
// changes nothing.
void CareerDetailPart::goRound(int round)
{
    if (round < 1 || round > lastPage())
        return;
    m_page = round;
    m_named.clear();
    emit turned();
    emit namedChanged();
}
