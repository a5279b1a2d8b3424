/*
 * Keeps short-lived marks as rows of a list model, the newest last. Whether a mark goes by time,
 * by place or with all others, it leaves through removeIf, which tells the views.
 */
#include "table/dormant/talk/TalkMarks.h"

namespace {

enum Role { PlaceRole = Qt::UserRole, ContentRole };

} // namespace

void TalkMarks::add(int place, const QVariant &content)
{
    beginInsertRows({}, rowCount(), rowCount());
    Mark *mark = m_marks.emplace_back(std::make_unique<Mark>()).get();
    mark->place = place;
    mark->content = content;
    // The mark is found by its address, not its row: rows move up when earlier ones go.
    mark->end.once(m_lifeTime, [this, mark] { removeIf([mark](const Mark &each) { return &each == mark; }); });
    endInsertRows();
}

void TalkMarks::removeAt(int place)
{
    removeIf([place](const Mark &mark) { return mark.place == place; });
}

void TalkMarks::clear()
{
    removeIf([](const Mark &) { return true; });
}

QVariant TalkMarks::data(const QModelIndex &index, int role) const
{
    const Mark &mark = *m_marks.at(index.row());
    return role == PlaceRole ? mark.place : mark.content;
}

QHash<int, QByteArray> TalkMarks::roleNames() const
{
    return {{PlaceRole, "place"}, {ContentRole, "content"}};
}

void TalkMarks::removeIf(const std::function<bool(const Mark &)> &goes)
{
    // From the last row down, so that an erased row doesn't shift those still to be checked. Rows
    // are announced singly because those that go needn't be neighbours.
    for (int row = rowCount() - 1; row >= 0; --row) {
        if (!goes(*m_marks[row]))
            continue;
        beginRemoveRows({}, row, row);
        m_marks.erase(m_marks.begin() + row);
        endRemoveRows();
    }
}
