/*
 * Shows the applications to a club and its log on two tabs, and sends the decision on an
 * application. Both lists come page by page: the applications on activation, the log once its tab
 * is clicked. handleApply notes which row was decided, and recvHandleMemberApplyRsp writes the
 * server's verdict into it. The times in m_applicationsAt and m_logUntil go out with the requests
 * for further pages.
 */
#include "screens/clubs/notices/ClubNoticePart.h"

#include "model/texts/LangUtil.h"
#include "net/SocketManager.h"
#include "screens/clubs/ClubWire.h"
#include "shell/Days.h"
#include "shell/MyApp.h"

using namespace ClubCommands;

namespace {

constexpr int pageSize = 30;
constexpr int buyInApplication = 1;
constexpr int buyInEntry = 5;
// The order counts: setVerdict compares the server's applyresult with these values, from Waiting
// as 0 to Closed as 3.
enum ApplyResult { Waiting, Passed, Ignored, Closed };

/// What a result of the server makes of an application.
ApplyResult verdictOf(qint64 result)
{
    // Several codes of the server fall together here. An unknown one leaves the application
    // waiting, so that it can still be decided.
    switch (result) {
    case ClubResult::Passed:
        return Passed;
    case ClubResult::Ignored:
    case ClubResult::Ignored2:
        return Ignored;
    case ClubResult::DealtWith:
    case ClubResult::DealtWith2:
    case ClubResult::Lapsed:
    case ClubResult::Lapsed2:
    case ClubResult::Lapsed3:
        return Closed;
    default:
        return Waiting;
    }
}

QString wordsFor(const club_pb::GuestLog &entry, const LangUtil &texts)
{
    const QString key = QString("club_logs.%1").arg(entry.status());
    // A status without words of its own still gives a line, with this in their place.
    if (!texts.contains(key))
        return "XXX";
    // Just the buy-in entry needs more than its text: the amount goes into the words, and the name
    // of the one who decided follows them.
    if (entry.status() != buyInEntry)
        return texts.text(key);
    return texts.text(key, {qint64(entry.dragin_goldnum())}) + texts.text("club_log_by")
           + wordsOf(entry.operatiorname());
}

} // namespace

ClubNoticePart::ClubNoticePart(PartBase *owner) : ClubScreen(owner, "ClubNoticeLayer")
{
    listen<manage_pb::ClubGuestApplyListMsgAck>(MSG_GET_APPLY_LIST_RSP, &ClubNoticePart::recvGetApplyListRsp);
    listen<manage_pb::ClubGuestApplyDealMsgAck>(MSG_HANDLE_MEMBER_APPLY_RSP, &ClubNoticePart::recvHandleMemberApplyRsp);
    listenToAnswer<manage_pb::GuestLogListMsgAck>(MSG_USER_DYNAMINC_RSP, &ClubNoticePart::getUserDynamicRsp);
    expectAnswer(MSG_GET_APPLY_LIST_REQ, {MSG_GET_APPLY_LIST_RSP}, Wait::WithSpinner);
    expectAnswer(MSG_HANDLE_MEMBER_APPLY_REQ, {MSG_HANDLE_MEMBER_APPLY_RSP}, Wait::WithSpinner);
    expectAnswer(MSG_USER_DYNAMINC_REQ, {MSG_USER_DYNAMINC_RSP}, Wait::WithSpinner);
}

int ClubNoticePart::logBadge() const
{
    // Counts as read while the log is on show, whatever the red point says.
    return m_showsLog ? 0 : int(clubs().getRedPointByType(getClubId(), RED_POINT_TYPE::DYNAMIC));
}

void ClubNoticePart::onTabHandleClick()
{
    click();
    m_showsLog = false;
    emit clubChanged();
}

void ClubNoticePart::onTabRecordClick()
{
    click();
    // Worked out before m_showsLog is set, as logBadge gives 0 from then on. A click on the tab
    // that is already open therefore finds no news.
    const bool hasNews = logBadge() > 0 && m_log.status() != ListStatus::Loading;
    // m_logUntil is 0 until page one has been asked for, which marks the first visit.
    if (m_logUntil == 0 || hasNews) {
        m_log.askFirst();
        sendCancelReddotReq(RED_POINT_TYPE::DYNAMIC);
    }
    m_showsLog = true;
    emit clubChanged();
}

void ClubNoticePart::handleApply(bool isPass, const QVariantMap &application)
{
    click(Sound::None);
    manage_pb::ClubGuestApplyDealMsg deal;
    // The map is a row made by recvGetApplyListRsp, with its ids as text; a missing or unreadable
    // field turns into 0.
    deal.set_clubid(application["clubId"].toLongLong());
    deal.set_applyid(application["id"].toLongLong());
    deal.set_operation(isPass);
    deal.set_version(1);
    deal.set_apply_type(application["type"].toLongLong());
    deal.set_tableid(application["tableId"].toLongLong());
    // The answer brings back the applyid, which two rows may share, so the full key is kept with
    // it. A buy-in 7 at table 3 has the key "1_3_7", an application 7 to join without a table
    // "0_0_7".
    m_decided[deal.applyid()] = FetchedList::keyOf(application);
    send(deal, MSG_HANDLE_MEMBER_APPLY_REQ);
}

void ClubNoticePart::onActivate()
{
    m_applications.askFirst();
    sendCancelReddotReq(RED_POINT_TYPE::APPLY);
}

void ClubNoticePart::onReqTimeout(CommandId request)
{
    // A timeout of either list brings no message here.
    if (request == MSG_HANDLE_MEMBER_APPLY_REQ)
        tellTimeOut();
}

void ClubNoticePart::sendGetApplyListReq(int page)
{
    manage_pb::ClubGuestApplyListMsg query;
    query.set_clubid(getClubId());
    query.set_pageno(page);
    query.set_pagesize(pageSize);
    // The time that came with the last answer goes back to the server with the next page.
    query.set_timesec(m_applicationsAt);
    send(query, MSG_GET_APPLY_LIST_REQ);
}

void ClubNoticePart::getUserDynamicReq(int page)
{
    // What he has just done belongs to it, and the server's clock is late here by as long as its word was on the way.
    const SocketManager &net = app().getNetManager();
    // The end time is fixed with page one and repeated for the pages after it, so that entries
    // written meanwhile do not shift them.
    if (page == 1) {
        // Milliseconds become whole seconds: a server time of 10,600 and a delay of 500 give 11,
        // where the server time alone would give 10.
        m_logUntil = (net.getServerTime() + net.delay().count()) / 1000;
        m_lines.clear();
        m_log.setRows({}); // without an answer, the old ones would pass for all there is
    }
    manage_pb::GuestLogListMsg query;
    query.set_clubid(getClubId());
    query.set_pageno(page);
    query.set_pagesize(pageSize);
    query.set_endtimesec(m_logUntil);
    send(query, MSG_USER_DYNAMINC_REQ);
}

void ClubNoticePart::recvGetApplyListRsp(const manage_pb::ClubGuestApplyListMsgAck &answer)
{
    // Answers for another club, or for a page that is not awaited, must not add rows.
    if (!isOurs(MSG_GET_APPLY_LIST_RSP, answer.clubid()) || !m_applications.awaits(answer.pageno()))
        return;

    QList<FetchedList::Row> rows = m_applications.rows();
    for (const club_pb::GuestApply &one : answer.applies()) {
        const bool isBuyIn = one.apply_type() == buyInApplication;
        // The heading carries the total of its kind and goes to the first row of that kind. Of two
        // buy-ins, the first reads "(2)" and the second has an empty title.
        const QString title = text(isBuyIn ? "room_dairu" : "club_shenqing_join")
                              + QString(" (%1)").arg(isBuyIn ? answer.dragintotal() : answer.jointotal());
        rows << FetchedList::Row{
            {"key", QString("%1_%2_%3").arg(isBuyIn).arg(one.table_id()).arg(one.id())},
            {"id", QString::number(one.id())},
            {"title", m_titled.contains(isBuyIn) ? "" : title},
            {"clubId", QString::number(one.clubid())},
            {"type", QString::number(one.apply_type())},
            {"tableId", QString::number(one.table_id())},
            {"name", wordsOf(one.playername())},
            {"head", QString::fromStdString(one.headimageurl())},
            {"note", isBuyIn ? wordsOf(one.tablename()) : QString("ID: %1").arg(one.playerindex())},
            {"isBuyIn", isBuyIn},
            {"brought", double(one.dragined_goldnum())},
            {"asked", double(one.gold_num())}};
        setVerdict(rows.last(), one.applyresult());
        // Noted after the row is built, or the first of its kind would lose its heading.
        m_titled << isBuyIn;
    }
    m_applicationsAt = answer.timesec();
    m_applications.setRows(rows);
    m_applications.take(answer.pageno(), answer.totalpage());
}

void ClubNoticePart::recvHandleMemberApplyRsp(const manage_pb::ClubGuestApplyDealMsgAck &answer)
{
    // The words are still shown for an answer that is not ours, but no row is touched.
    if (!isOurs(MSG_HANDLE_MEMBER_APPLY_RSP, answer.clubid()))
        return showResult(answer.result());
    // Returns before the rows are changed, so the application goes on waiting.
    if (answer.result() == ClubResult::MayNotDecide)
        return showLostRights(answer.result());
    showResult(answer.result());
    QList<FetchedList::Row> rows = m_applications.rows();
    for (FetchedList::Row &row : rows) {
        const QString key = FetchedList::keyOf(row);
        // The id alone is not enough if a key was noted for it: with "1_3_7" noted, the row
        // "0_0_7" stays as it is. Without a note, the row's own key is the default, and the id
        // decides.
        const bool isMeant =
            row["id"].toLongLong() == answer.applyid() && m_decided.value(answer.applyid(), key) == key;
        if (isMeant && row["waits"].toBool()) // a second press changes nothing
            setVerdict(row, verdictOf(answer.result()));
    }
    m_applications.setRows(rows);
}

void ClubNoticePart::getUserDynamicRsp(const manage_pb::GuestLogListMsgAck &answer)
{
    if (!m_log.awaits(answer.pageno()))
        return;

    for (const club_pb::GuestLog &entry : answer.logs()) {
        // The key is the number of lines so far. It stays unique across pages, because the lines
        // are cleared only when page one is asked for again.
        m_lines << LogLine{entry.createtimesec(),
                           {{"key", m_lines.size()},
                            {"time", localTime(entry.createtimesec()).toString("HH:mm")},
                            {"name", wordsOf(entry.playername())},
                            {"info", wordsFor(entry, app().texts())}}};
    }
    // Newest first over all pages together; entries of the same second keep the order in which
    // they came.
    std::ranges::stable_sort(m_lines, std::greater(), &LogLine::createTimeSec);
    QList<FetchedList::Row> rows;
    DayTitles days(*this);
    // All rows are made anew, since the sort may put lines of the new page between older ones.
    for (const LogLine &line : std::as_const(m_lines)) {
        rows << line.row;
        rows.last()["title"] = days.titleFor(localTime(line.createTimeSec).date());
    }
    m_log.setRows(rows);
    m_log.take(answer.pageno(), answer.totalpage());
}

void ClubNoticePart::setVerdict(FetchedList::Row &row, qint64 applyResult) const
{
    // A closed application neither waits nor has a verdict in words.
    row["waits"] = applyResult == Waiting;
    row["verdict"] = applyResult == Passed ? text("pass") : applyResult == Ignored ? text("ignore") : "";
}
