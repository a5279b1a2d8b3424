/*
 * Lists clubs to join, page by page or by search, and sends applications. m_search decides which:
 * m_list calls request, which asks for a page of all clubs while it is empty and sends the search
 * otherwise. Both answers fill m_clubs, and showRows draws them. Applications are kept twice:
 * m_waitReply marks the rows, and m_unanswered holds the order in which answers are matched.
 */
#include "screens/clubs/find/JoinClubPart.h"

#include "screens/clubs/ClubWire.h"
#include "screens/clubs/find/JoinClubFilterPart.h"
#include "shell/EventLobby.h"

using namespace ClubCommands;

namespace {

/// Unlike one of his own, it has no level unless the server names one.
ClubData foundClub(const club_pb::Club &club)
{
    ClubData data = copyClubData(club);
    data.clublevel = club.has_clublevel() ? club.clublevel() : 0;
    return data;
}

} // namespace

JoinClubPart::JoinClubPart(PartBase *owner) : ClubScreen(owner, "JoinClubLayer")
{
    listenToAnswer<list_pb::TeQueryAllClubRsp>(MSG_QUERY_JOIN_LIST_ACK, &JoinClubPart::onJoinListAck);
    listenToAnswer<list_pb::ClubFindMsgAck>(MSG_SEARCH_CLUB_RSP, &JoinClubPart::ackClubSearch);
    // Heard with listen, as ackGuestApply checks isForAnother itself, after it has shown the
    // result.
    listen<manage_pb::ClubGuestApplyMsgAck>(MSG_GUEST_APPLY_RSP, &JoinClubPart::ackGuestApply);
    listen(EventLobby::EVENT_LOBBY_LOGGED_IN_AGAIN, &JoinClubPart::onLoggedInAgain);
    expectAnswer(MSG_QUERY_JOIN_LIST_REQ, {MSG_QUERY_JOIN_LIST_ACK}, Wait::WithSpinner);
    expectAnswer(MSG_SEARCH_CLUB_REQ, {MSG_SEARCH_CLUB_RSP}, Wait::Quietly);
    expectAnswer(MSG_GUEST_APPLY_REQ, {MSG_GUEST_APPLY_RSP}, Wait::WithSpinner);
    // Whether a row counts as joined depends on his own clubs, so a change there redraws the rows.
    connect(this, &ClubScreen::clubChanged, this, &JoinClubPart::showRows);
}

void JoinClubPart::searchClub(const QString &words)
{
    // Words of blanks alone mean no search and bring back the whole list.
    m_search = words.trimmed().isEmpty() ? QString() : words;
    m_clubs.clear();
    showRows();
    m_list.askFirst();
}

void JoinClubPart::choiceFilter(bool hasLevels, bool isShowEmpty)
{
    if (!hasLevels && !isShowEmpty)
        searchClub({});
}

void JoinClubPart::onSearchClick(const QString &words)
{
    click();
    searchClub(words);
}

void JoinClubPart::onShaiXuanClick()
{
    click();
    openPart("JoinClubFilterPart", JoinClubFilterPart::Receiver(std::bind_front(&JoinClubPart::choiceFilter, this)));
}

void JoinClubPart::onCellIconClick(const QString &clubId)
{
    click();
    showClubInfo(clubId.toLongLong());
}

void JoinClubPart::showClubInfo(ClubId id)
{
    // The list may have been replaced since the click's row was drawn; then nothing opens.
    if (const auto club = std::ranges::find(m_clubs, id, &ClubData::id); club != m_clubs.end())
        openPart("ClubInfoTipsPart", *club);
}

void JoinClubPart::onCellJoinClick(const QString &clubId)
{
    click();
    joinClub(clubId.toLongLong());
}

void JoinClubPart::joinClub(ClubId id)
{
    manage_pb::ClubGuestApplyMsg application;
    application.set_clubid(id);
    // The row shows that it waits at once, before any answer.
    m_waitReply << application.clubid();
    m_unanswered << application.clubid();
    send(application, MSG_GUEST_APPLY_REQ);
    showRows();
}

void JoinClubPart::onActivate()
{
    m_list.askFirst();
}

void JoinClubPart::onReqTimeout(CommandId request)
{
    if (request == MSG_GUEST_APPLY_REQ) {
        // All applications still unanswered lose their mark. Those answered earlier have left
        // m_unanswered and keep theirs.
        for (const ClubId id : std::exchange(m_unanswered, {}))
            m_waitReply.remove(id);
        showRows();
        tellTimeOut();
    }
}

void JoinClubPart::request(int page)
{
    // A search has no pages, so the page number matters only for the whole list.
    if (m_search.isEmpty())
        return reqJoinList(page);
    m_searches << m_search;
    list_pb::ClubFindMsg search;
    search.set_clubflag(m_search.toStdString());
    send(search, MSG_SEARCH_CLUB_REQ);
}

void JoinClubPart::reqJoinList(int page)
{
    list_pb::TeQueryAllClubReq query;
    query.set_pageno(page);
    query.set_pagesize(getPageSize());
    send(query, MSG_QUERY_JOIN_LIST_REQ);
}

void JoinClubPart::onJoinListAck(const list_pb::TeQueryAllClubRsp &answer)
{
    const qint64 page = answer.result() == ClubResult::NoSuchPage ? 0 : answer.pageno();
    // A late page of the whole list must not mix with the results of a search begun since.
    if (!m_search.isEmpty() || !m_list.awaits(page))
        return;
    std::ranges::transform(answer.clubs(), std::back_inserter(m_clubs), foundClub);
    showRows();
    m_list.take(page, answer.totalpage());
}

/// No answer names its search, so each is taken for the oldest one's. If that isn't what he looks for now, his search
/// is sent once more: an answer may have been lost, and this be the last to come.
void JoinClubPart::ackClubSearch(const list_pb::ClubFindMsgAck &answer)
{
    // After searches for "ab" and "cd", the first answer takes "ab" from the queue, so "cd" is
    // sent again and its next answer is shown. The queue is shortened even when no search is on,
    // to stay in step with the answers.
    const bool isForEarlier = !m_searches.isEmpty() && m_searches.takeFirst() != m_search;
    if (m_search.isEmpty())
        return;
    if (isForEarlier)
        return m_list.askFirst();

    // Replaced, not appended, because a search sent twice may be answered twice.
    m_clubs.clear();
    if (answer.result() == ClubResult::Found || answer.result() == ClubResult::FoundOne)
        std::ranges::transform(answer.clubs(), std::back_inserter(m_clubs), foundClub);
    else
        showResult(answer.result());
    showRows();
    m_list.take();
}

void JoinClubPart::ackGuestApply(const manage_pb::ClubGuestApplyMsgAck &answer)
{
    showResult(answer.result());
    if (m_unanswered.isEmpty() || isForAnother(MSG_GUEST_APPLY_RSP))
        return;
    // Taken as the answer to the oldest application. With 7 and 9 waiting, a NotAllowed clears the
    // mark of 7 and leaves 9; other results than these two keep the mark.
    const ClubId id = m_unanswered.takeFirst();
    if (answer.result() == ClubResult::NotAllowed || answer.result() == ClubResult::NoSuchClub)
        m_waitReply.remove(id);
    showRows();
}

void JoinClubPart::showRows()
{
    QList<FetchedList::Row> rows;
    for (const ClubData &club : std::as_const(m_clubs)) {
        rows << rowOf(club);
        // Membership is tested first, so a club that has accepted him shows as joined although
        // m_waitReply may still hold its id.
        rows.last()["state"] = clubs().getClubData(club.id)    ? text("club_yi_jiaru")
                               : m_waitReply.contains(club.id) ? text("club_waiting_reply")
                                                               : "";
    }
    m_list.setRows(rows);
}
