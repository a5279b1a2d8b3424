/*
 * Shows short texts at places on the table, each as a row that appears after its delay, later
 * fades and is then removed. ShowTextFloatInOut() waits out the delay, and TextFloatInOut() adds
 * the row and plans its two later steps. These steps find their row by its order, so rows are
 * added only at the end and removed only at the front.
 */
#include "table/dormant/marks/FloatingTexts.h"

#include "table/basics/RoomConfig.h"

namespace {

enum Role { PlaceNumber = Qt::UserRole, Words, Silver, Fading };

} // namespace

void FloatingTexts::ShowTextFloatInOut(int viewID, Milliseconds delay, const QString &text, Metal type,
                                       const Timer::Action &callback)
{
    // For an invalid place nothing is planned, and the callback doesn't come either.
    if (RoomConfig::isSeatOrPlace(viewID))
        m_steps.performWithDelay(delay, [=, this] { TextFloatInOut({viewID, text, type}, callback); });
}

void FloatingTexts::clear()
{
    // The steps go first, as one left over would reach for a row that no longer exists. Their
    // callbacks are dropped with them.
    m_steps.cancel();
    beginResetModel();
    m_texts.clear();
    endResetModel();
}

QVariant FloatingTexts::data(const QModelIndex &index, int role) const
{
    const Text text = m_texts.value(index.row());
    switch (role) {
    case PlaceNumber:
        return text.place;
    case Words:
        return text.words;
    case Silver:
        return text.metal == Metal::Silver;
    case Fading:
        return text.fading;
    }
    return {};
}

QHash<int, QByteArray> FloatingTexts::roleNames() const
{
    return {{PlaceNumber, "place"}, {Words, "words"}, {Silver, "silver"}, {Fading, "fading"}};
}

/// All texts live equally long, so each step is that of the oldest text that hasn't had it.
void FloatingTexts::TextFloatInOut(const Text &text, const Timer::Action &callback)
{
    beginInsertRows({}, rowCount(), rowCount());
    m_texts << text;
    endInsertRows();

    m_steps.performWithDelay(riseAndRestTime, [this] {
        // Fading texts stand at the front, so their number is the row of the first that isn't
        // fading: with one of three fading, row 1 is next.
        const int row = int(std::ranges::count_if(m_texts, &Text::fading));
        m_texts[row].fading = true;
        emit dataChanged(index(row), index(row), {Fading});
    });
    m_steps.performWithDelay(riseAndRestTime + fadeTime, [this, callback] {
        beginRemoveRows({}, 0, 0);
        m_texts.removeFirst();
        endRemoveRows();
        // Called after the row is gone, so the callback finds the list already up to date.
        if (callback)
            callback();
    });
}
