/*
 * Keeps a stack of at most three notices, in which each new one moves the others on by a slot.
 * prepare() takes the notice and adds its row if the part is active already; otherwise
 * onActivate() does. A row goes when its own timer ends, or earlier if a fourth notice pushes it
 * out.
 */
#include "screens/common/ScrollToastPart.h"

#include "shell/MyApp.h"

namespace {

constexpr int mostRows = 3;

enum Role { WordsRole = Qt::UserRole, SlotRole, ShownRole };

} // namespace

ScrollToastTimes &ScrollToastTimes::of(MyApp &app)
{
    auto *times = app.findChild<ScrollToastTimes *>(QString(), Qt::FindDirectChildrenOnly);
    if (!times) {
        times = new ScrollToastTimes;
        times->setParent(&app);
    }
    return *times;
}

ScrollToastPart::ScrollToastPart(PartBase *owner) : PartBase(owner), m_times(ScrollToastTimes::of(app()))
{
    setLayout("Common/ScrollToastNode", Place::Toast);
    m_rows.setItemRoleNames({{WordsRole, "words"}, {SlotRole, "slot"}, {ShownRole, "shown"}});
}

void ScrollToastPart::prepare(const std::any &data)
{
    m_notice = dataOr<ScrollToast>(data);
    // A time that the notice leaves out stays as the last notice in any stack of this client set
    // it.
    m_times.show = m_notice.showTime.value_or(m_times.show);
    m_times.move = m_notice.moveTime.value_or(m_times.move);
    emit changed();
    if (isActivate()) // the first row waits for the layout, so that it slides in like the others
        addToastNode();
}

void ScrollToastPart::addToastNode()
{
    const bool wasFull = m_rows.rowCount() == mostRows;
    if (wasFull)
        m_rows.removeRow(0);

    auto *item = new QStandardItem;
    item->setData(m_notice.context, WordsRole);
    // In a full stack the new row waits hidden in slot 0 while the others move; otherwise it
    // starts at -1 and the loop below takes it to 0.
    item->setData(wasFull ? 0 : -1, SlotRole);
    item->setData(!wasFull, ShownRole);
    m_rows.appendRow(item);
    for (int row = 0; row < m_rows.rowCount(); ++row)
        m_rows.item(row)->setData(m_rows.rowCount() - 1 - row, SlotRole);

    const QPersistentModelIndex added = item->index(); // invalid once later rows have pushed it out
    if (wasFull)
        schedulerFuncOnce(m_times.move, [this, added] { m_rows.setData(added, true, ShownRole); });
    schedulerFuncOnce(m_times.show, [this, added] {
        if (added.isValid())
            m_rows.removeRow(added.row());
    });
}
