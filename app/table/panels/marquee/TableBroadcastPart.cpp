/*
 * Makes one line of a notice's sender and message and gives it to the marquee, together with how
 * often it is to run.
 */
#include "table/panels/marquee/TableBroadcastPart.h"

namespace {

constexpr qint64 sentByPlayer = 2;

} // namespace

TableBroadcastPart::TableBroadcastPart(PartBase *owner) : PartBase(owner)
{
    setLayout("Table/TableBroadcastNode", Place::Fixed, "broadcast_node");
}

void TableBroadcastPart::startBroadcast(const MarqueeData &notice)
{
    const bool fromPlayer = notice.type == sentByPlayer;
    const QString sender = fromPlayer ? notice.sendUserName : text("notice_sender");
    // A loopNum above MAX_CACHE is cut down to it; zero or less is passed on as it is.
    m_marquee.add({text("notice_line", {sender, notice.msg}), fromPlayer},
                  std::min(notice.loopNum, Marquee::MAX_CACHE));
}
