/*
 * Lets the player pick stakes, a range of free seats and a range of time left, and turns the picks
 * into TableCriteria. prepare loads the stored choice into the members, the click slots change
 * them, and onSubmitClick writes them to the settings, closes the dialog and hands the criteria to
 * the receiver. Nothing is stored before that, so closing the dialog unconfirmed leaves the
 * settings as they were. The members hold positions, and criteriaOf looks up the values behind
 * them.
 */
#include "screens/rooms/WatchTableFilterPart.h"

#include "model/account/Settings.h"
#include "model/games/SubGameConfig.h"
#include "shell/MyApp.h"

#include <QJsonArray>
#include <QJsonDocument>

namespace {

constexpr auto stakesKey = "WatchTableFilterLayer-BottomChoice"; // true, false or null for each stake
constexpr auto othersKey = "WatchTableFilterLayer-OtherChoice";  // 0, the seats, the time

struct Range {
    int min = 0;
    int max = 0;
};
using Ranges = std::array<Range, 2>;

constexpr std::chrono::hours threshold{1};
constexpr int thresholdMinutes = std::chrono::minutes(threshold).count();
constexpr Ranges freeSeats{{{1, 2}, {3, 5}}};
// Position 1 means at most 60 minutes and position 2 at least 60, since a bound of 0 sets no
// limit.
constexpr Ranges minutesLeft{{{0, thresholdMinutes}, {thresholdMinutes, 0}}};

Range rangeAt(const Ranges &ranges, int position)
{
    // Position 0, or a stored one past the end, gives a range of two zeros, which lets every table
    // through.
    return position >= 1 && position <= std::ssize(ranges) ? ranges[position - 1] : Range();
}

const QList<int> &bottoms()
{
    return SubGameConfig::getRoomConfigByGameId(SubGameConfig::GAME_ID)->bottom;
}

QJsonArray getSetting(const Settings &settings, const char *key)
{
    // A setting that is absent or can't be parsed, and the "{}" that saveSetting writes for an
    // empty list, come out as an empty array. Reading past the end of a QJsonArray gives an
    // undefined value, which storedChoice turns into 0 or false.
    return QJsonDocument::fromJson(settings.value(key).toByteArray()).array();
}

void saveSetting(Settings &settings, const char *key, const QJsonArray &list)
{
    settings.setValue(key, QString(list.isEmpty() ? "{}" : QJsonDocument(list).toJson(QJsonDocument::Compact)));
}

/// The positions of the chosen options.
struct Choice {
    QList<int> stakes;
    int seats = 0;
    int time = 0;
};

Choice storedChoice(const Settings &settings)
{
    const QJsonArray others = getSetting(settings, othersKey);
    const QJsonArray stakes = getSetting(settings, stakesKey);
    Choice choice{.seats = others.at(1).toInt(), .time = others.at(2).toInt()};
    // Runs over the stakes on offer now, so stored entries beyond them are ignored.
    for (int position = 1; position <= bottoms().size(); ++position) {
        if (stakes.at(position - 1).toBool())
            choice.stakes << position;
    }
    return choice;
}

TableCriteria criteriaOf(const Choice &choice)
{
    const Range seats = rangeAt(freeSeats, choice.seats);
    const Range time = rangeAt(minutesLeft, choice.time);
    TableCriteria criteria{.minPlayers = seats.min, .maxPlayers = seats.max, .minMin = time.min, .maxMin = time.max};
    for (const int position : choice.stakes)
        criteria.bottoms << bottoms().value(position - 1);
    return criteria;
}

} // namespace

WatchTableFilterPart::WatchTableFilterPart(PartBase *owner) : PartBase(owner)
{
    setLayout("Rooms/WatchTableFilterLayer", Place::Dialog);
}

QStringList WatchTableFilterPart::stakes() const
{
    QStringList labels;
    for (const int bottom : bottoms())
        labels << QString::number(bottom);
    return labels;
}

QStringList WatchTableFilterPart::seatRanges() const
{
    QStringList labels;
    for (const Range &range : freeSeats)
        labels << QString("%1-%2").arg(range.min).arg(range.max);
    return labels;
}

QStringList WatchTableFilterPart::timeRanges() const
{
    const QString hours = QString::number(threshold.count()) + text("hour");
    return {text("less_than") + hours, text("greater_than") + hours};
}

void WatchTableFilterPart::onStakeClick(int position)
{
    click();
    // value gives false for a stake that was never touched, so its first click chooses it. A
    // second click leaves an entry with false in the map, which chosenStakes passes over.
    m_stakes[position] = !m_stakes.value(position);
    emit changed();
}

void WatchTableFilterPart::onSeatsClick(int position)
{
    click();
    // A click on the chosen range takes the choice back; a click on the other one replaces it.
    m_seats = m_seats == position ? 0 : position;
    emit changed();
}

void WatchTableFilterPart::onTimeClick(int position)
{
    click();
    m_time = m_time == position ? 0 : position;
    emit changed();
}

void WatchTableFilterPart::onClearClick()
{
    click(Sound::None);
    for (bool &chosen : m_stakes)
        chosen = false;
    m_seats = m_time = 0;
    emit changed();
}

void WatchTableFilterPart::onSubmitClick()
{
    click();
    store();
    deactivate();
    if (m_receiver)
        m_receiver(getSubmitDatas());
}

void WatchTableFilterPart::prepare(const std::any &data)
{
    m_receiver = dataOr<Receiver>(data);

    const Choice choice = storedChoice(app().settings());
    m_seats = choice.seats;
    m_time = choice.time;
    for (const int position : choice.stakes)
        m_stakes[position] = true;
}

void WatchTableFilterPart::store() const
{
    QJsonArray stakes;
    // QMap runs through its keys in ascending order, which the padding relies on: the entry for
    // position p must land at index p - 1. With 2 chosen and 4 chosen and taken back, the array
    // becomes null, true, null, false.
    for (const auto &[position, chosen] : m_stakes.asKeyValueRange()) {
        while (stakes.size() < position - 1)
            stakes << QJsonValue::Null;
        stakes << chosen;
    }
    saveSetting(app().settings(), stakesKey, stakes);
    saveSetting(app().settings(), othersKey, {0, m_seats, m_time});
}

TableCriteria WatchTableFilterPart::getSubmitDatas() const
{
    return criteriaOf({chosenStakes(), m_seats, m_time});
}
