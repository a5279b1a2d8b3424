/*
 * Keeps the pot as rows of a list model and hands them out to the winners. Both setJettons() build
 * a list of values that lay() turns into new chips. collectJettons() deals the rows into shares,
 * and collect() times each share in batches, which mark() first sends off and then reports as
 * gone. Rows are stored as numbers in the delayed steps, so m_chips may only be replaced through
 * lay(), which cancels those steps first.
 */
#include "table/dormant/marks/ChipPile.h"

#include "kyd_poker_message.pb.h"
#include "table/basics/RoomConfig.h"

#include <QRandomGenerator>

namespace {

enum Role { Image = Qt::UserRole, BetText, TextSize, Spot, GoesTo, Gone };

bool isLaidWhole(const kyd_poker_message_pb::Bet &bet)
{
    constexpr int baseBet = 0;
    constexpr int allIn = 4;
    constexpr int blind = 1;
    return bet.bettype() == baseBet || bet.bettype() == allIn || bet.cardshowtype() == blind;
}

} // namespace

ChipPile::ChipPile(std::function<void(Sound)> playSound) : m_playSound(std::move(playSound))
{
    // A first configuration, which stands until setJettonConfig() is called from outside.
    setJettonConfig(JettonFactory::RoomType::diamondRoom, 1, {1, 2, 3, 4, 5});
}

void ChipPile::setJettonConfig(JettonFactory::RoomType roomType, qint64 baseBet, const QList<qint64> &amounts)
{
    m_factory.setJettonConfig(roomType, baseBet, amounts);
}

void ChipPile::setJettons(qint64 total)
{
    QList<double> values;
    // The last chip may overshoot: for a total of 10, draws of 4, 4 and 5 lay three chips worth
    // 13. A total of zero or less lays none.
    for (double sum = 0; sum < double(total) && values.size() < mostChips; sum += values.last())
        values << double(m_factory.getRandomBet());
    lay(values);
}

void ChipPile::setJettons(const QList<kyd_poker_message_pb::PlayerBet> &records)
{
    QList<double> values;
    for (const auto &record : records) {
        for (const auto &bet : record.betarray()) {
            if (isLaidWhole(bet))
                values << bet.score();
            else
                values << bet.score() / 2.0 << bet.score() / 2.0;
        }
    }
    // The cut counts chips, not bets, so it may part the two halves of the last bet.
    lay(values.mid(0, mostChips));
}

void ChipPile::collectJettons(QList<int> winners, const Timer::Action &callback)
{
    m_playSound(Sound::ChipsGather);
    winners.removeIf(std::not_fn(RoomConfig::isSeatOrPlace));
    // Without a valid winner the chips stay where they are and the callback comes at once.
    if (winners.isEmpty())
        return callback();

    QList<QList<int>> shares(winners.size());
    // Chips already meant for a winner are passed over, so a second collection takes only the
    // rest. Seven free chips and three winners give the rows 0, 3, 6, then 1, 4, then 2, 5.
    for (int row = 0, dealt = 0; row < m_chips.size(); ++row) {
        if (m_chips[row].winner == 0)
            shares[dealt++ % shares.size()] << row;
    }
    // The shares have one counter between them, and the last one to finish calls back. It starts
    // at the full number, so an empty share, which reports at once, can't end the collection
    // early.
    const auto shareGone = [callback, left = std::make_shared<qsizetype>(shares.size())] {
        if (--*left == 0)
            callback();
    };
    for (int index = 0; index < winners.size(); ++index)
        collect(shares[index], winners[index], shareGone);
}

void ChipPile::removeAllJettons()
{
    lay({});
}

QVariant ChipPile::data(const QModelIndex &index, int role) const
{
    // An index without a chip yields a default one.
    const Chip chip = m_chips.value(index.row());
    switch (role) {
    case Image:
        return chip.face.image;
    case BetText:
        return chip.face.bet_text;
    case TextSize:
        return chip.face.textSize;
    case Spot:
        return chip.spot;
    case GoesTo:
        // The place stays 0 until the chip's batch starts, though its winner is set earlier.
        return chip.started ? chip.winner : 0;
    case Gone:
        return chip.gone;
    }
    return {};
}

QHash<int, QByteArray> ChipPile::roleNames() const
{
    return {{Image, "image"}, {BetText, "betText"}, {TextSize, "textSize"},
            {Spot, "spot"},   {GoesTo, "goesTo"},   {Gone, "gone"}};
}

void ChipPile::lay(const QList<double> &values)
{
    // The upper bound is exclusive, so the spots run from 0 to areaSize() itself.
    const auto anywhere = [] { return QRandomGenerator::global()->bounded(areaSize() + 1); };
    m_steps.cancel();
    beginResetModel();
    m_chips.clear();
    for (const double value : values)
        m_chips.append({.value = value, .face = m_factory.createJetton(value), .spot = {anywhere(), anywhere()}});
    endResetModel();
}

/// The batches grow with the share, so that any share is gone within two seconds.
void ChipPile::collect(const QList<int> &share, int place, const Timer::Action &callback)
{
    if (share.isEmpty())
        return callback();
    // The whole share is claimed before its first batch starts, so that another collection can't
    // deal these chips again.
    for (const int row : share)
        m_chips[row].winner = place;

    // 29 chips go one by one: the last starts after 1450 ms and is gone after 1950. 90 chips go in
    // fours, in 23 batches, and are gone after 1650.
    const qsizetype batchSize = share.size() / COLLECT_JETTON_RATIO + 1;
    Milliseconds start = 0ms;
    for (qsizetype first = 0; first < share.size(); first += batchSize) {
        const QList<int> batch = share.mid(first, batchSize);
        const bool isLast = first + batchSize >= share.size();
        start += COLLECT_JETTON_INTERVAL;
        m_steps.performWithDelay(start, [this, batch] { mark(batch, &Chip::started); });
        m_steps.performWithDelay(start + COLLECT_JETTON_MOVE_DURATION, [this, batch, isLast, callback] {
            mark(batch, &Chip::gone);
            if (isLast)
                callback();
        });
    }
    m_playSound(Sound::PotCount);
}

void ChipPile::mark(const QList<int> &rows, bool Chip::*flag)
{
    for (const int row : rows) {
        m_chips[row].*flag = true;
        // Either flag changes a single role, but both roles are named, so one method serves for
        // both flags.
        emit dataChanged(index(row), index(row), {GoesTo, Gone});
    }
}
