/*
 * Keeps the values on offer, their labels and the chosen position.
 */
#include "screens/rooms/RoomOption.h"

#include "model/texts/Format.h"

void RoomOption::offer(const QList<int> &values, const QString &format)
{
    m_values = values;
    m_labels.clear();
    for (const int value : values)
        m_labels << fillPlaceholders(format, {value});
    emit labelsChanged();
    // With position 4 and three new values this chooses 2, the last. An empty list gives -1, which
    // choose ignores.
    choose(std::min(m_index, int(values.size()) - 1));
}

void RoomOption::choose(int index)
{
    if (index < 0 || index >= m_values.size())
        return;
    m_index = index;
    emit chosen();
}

void RoomOption::chooseValue(int value)
{
    choose(std::max(0, int(m_values.indexOf(value))));
}
