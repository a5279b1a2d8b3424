/*
 * Keeps a sorted copy of the mail titles and updates it from the server's answers. A request is
 * sent first and then entered in the Pending of its kind. The handler of the answer calls
 * deliver(), which counts it off and runs the callback, and only then changes the titles and tells
 * the listeners. As a callback may start new requests or log the player out, the handlers copy
 * beforehand what they still need. A change of account empties titles and requests alike.
 */
#include "shell/services/MailCenter.h"

#include "mail_cmd.pb.h"
#include "model/account/GameUser.h"
#include "net/SocketManager.h"
#include "protocol/SocketConfig.h"

#include <QLoggingCategory>
#include <algorithm>

Q_LOGGING_CATEGORY(lcMail, "velkora.mail")

using namespace mail_cmd_pb;
using namespace SocketConfig;

namespace {

constexpr int mailSuccess = 200;

// Drops each piece that isn't a whole number: "12|x|7" gives 12 and 7, and an empty text gives an
// empty list.
QList<qint64> numbersOf(const std::string &text)
{
    QList<qint64> numbers;
    for (const QString &piece : QString::fromStdString(text).split('|')) {
        bool isNumber = false;
        if (const qint64 number = piece.toLongLong(&isNumber); isNumber)
            numbers << number;
    }
    return numbers;
}

// Tuples compare member by member, and the list is sorted with std::greater, so true comes before
// false. An unread mail sent at 100 stands ahead of a read one sent at 200, whatever their
// rewards; mailId only breaks ties.
auto urgencyOf(const MailTitle &title)
{
    return std::tuple(!title.isRead, title.hasUnclaimedReward(), title.sendDate, title.mailId);
}

/// Counts one answer and runs the callback, once. False if no request of its kind was open.
template <typename Pending, typename... Values>
bool deliver(Pending &pending, const char *kind, const Values &...values)
{
    // forgetRequests() sets the count to 0, so an answer still on its way is dropped here unless a
    // new request of its kind has been sent.
    if (pending.count == 0) {
        qCWarning(lcMail, "nobody asked for this answer: %s", kind);
        return false;
    }
    --pending.count;
    // Emptied before the call, so that the callback can ask again and store a new one. With two
    // requests open, the first answer runs the latest callback and the second runs none.
    if (const auto callback = std::exchange(pending.callback, {}))
        callback(values...);
    return true;
}

} // namespace

MailCenter::MailCenter(SocketManager &net, const GameUser &user) : m_net(net), m_user(user), m_uid(user.uid())
{
    connect(&user, &GameUser::profileChanged, this, &MailCenter::followAccount);
}

// The registered handlers hold a bare `this`, so they have to go before it does.
MailCenter::~MailCenter()
{
    m_net.clearMsgListener(this);
}

template <typename Message>
void MailCenter::listen(CommandId command, void (MailCenter::*handler)(const Message &))
{
    m_net.registerMsgListener<Message>(
        command, [this, handler](const Message &answer, const Frame &) { (this->*handler)(answer); }, this);
}

void MailCenter::online()
{
    // A second call must not register the handlers again.
    if (std::exchange(m_online, true))
        return;
    listen(MAIL_LIST_RESP_CMD, &MailCenter::onList);
    listen(MAIL_DETAILS_RESP_CMD, &MailCenter::onDetail);
    listen(MAIL_RECEIVED_REWARD_RESP_CMD, &MailCenter::onReward);
    listen(MAIL_DETELE_RESP_CMD, &MailCenter::onDelete);
}

// The titles stay; it is followAccount() that empties them, once the uid changes.
void MailCenter::offline()
{
    m_online = false;
    m_net.clearMsgListener(this);
    forgetRequests();
}

QList<MailTitle> MailCenter::getAllTitles(const Filter &filter) const
{
    QList<MailTitle> titles = m_titles;
    if (filter)
        titles.removeIf(std::not_fn(filter));
    return titles;
}

std::optional<MailTitle> MailCenter::getTitle(qint64 mailId) const
{
    return getTitle([mailId](const MailTitle &title) { return title.mailId == mailId; });
}

// Finds the first match in sorted order, so the most urgent one as of the last list. Unlike in
// getAllTitles(), the filter must not be empty: calling an empty std::function throws.
std::optional<MailTitle> MailCenter::getTitle(const Filter &filter) const
{
    const auto title = std::ranges::find_if(m_titles, filter);
    return title == m_titles.end() ? std::nullopt : std::optional(*title);
}

bool MailCenter::requireList(GameId gameId, ListCallback callback)
{
    if (!m_net.sendProtoMsg(MailListReq(), MAIL_LIST_REQ_CMD, gameId))
        return false;
    // Entered only after a successful send, so that a failed one leaves the earlier request and
    // its callback as they were.
    m_list = {m_list.count + 1, std::move(callback)};
    return true;
}

bool MailCenter::requireDetail(GameId gameId, qint64 mailId, DetailCallback callback)
{
    MailDetailsReq request;
    request.set_mailid(mailId);
    if (!getTitle(mailId) || !m_net.sendProtoMsg(request, MAIL_DETAILS_REQ_CMD, gameId))
        return false;
    m_detail = {m_detail.count + 1, std::move(callback)};
    return true;
}

bool MailCenter::requireReward(GameId gameId, qint64 mailId, RewardCallback callback)
{
    if (m_rewardWait.isRunning() || !getTitle(mailId))
        return false;
    ReceivedRewardReq request;
    request.set_mailid(mailId);
    if (!m_net.sendProtoMsg(request, MAIL_RECEIVED_REWARD_REQ_CMD, gameId))
        return false;
    // The count starts at 1 again instead of growing: an overdue claim is written off, and mailIds
    // names the new mail only.
    m_reward = {1, std::move(callback), {mailId}};
    // The timer only lifts the refusal above. m_reward stays, so a late answer still reaches its
    // callback if no new claim has replaced it.
    m_rewardWait.once(TimeoutManager::TIMEOUT_SECONDS, [] { qCInfo(lcMail, "the answer to a claim is overdue"); });
    return true;
}

bool MailCenter::requireDelete(GameId gameId, const QList<qint64> &mailIds, DeleteCallback callback)
{
    // One known mail is enough: with 3 and 5 in the box, {5, 9} is sent whole, and onDelete()
    // later skips 9. An empty list matches nothing and is refused, which is how requireDeleteAll()
    // returns false when no mail qualifies.
    if (m_deleteWait.isRunning() || !getTitle([&](const MailTitle &title) { return mailIds.contains(title.mailId); }))
        return false;
    DeleteMailfReq request;
    for (const qint64 mailId : mailIds)
        request.add_mailid(mailId);
    if (!m_net.sendProtoMsg(request, MAIL_DETELE_REQ_CMD, gameId))
        return false;
    m_delete = {1, std::move(callback), mailIds};
    m_deleteWait.once(TimeoutManager::TIMEOUT_SECONDS, [] { qCInfo(lcMail, "the answer to a delete is overdue"); });
    return true;
}

bool MailCenter::requireDelete(GameId gameId, qint64 mailId, DeleteCallback callback)
{
    return requireDelete(gameId, QList<qint64>{mailId}, std::move(callback));
}

bool MailCenter::requireDeleteAll(GameId gameId, DeleteCallback callback)
{
    QList<qint64> mailIds;
    for (const MailTitle &title : std::as_const(m_titles)) {
        if (title.isRead && !title.hasUnclaimedReward())
            mailIds << title.mailId;
    }
    return requireDelete(gameId, mailIds, std::move(callback));
}

void MailCenter::onList(const MailListResp &answer)
{
    const qint64 addressee = m_uid; // the callback may log him out
    // If the callback changes the account, followAccount() moves m_uid, and these titles of the
    // former player must not fill the new one's box.
    if (!deliver(m_list, "list") || addressee != m_uid)
        return;
    m_titles.clear();
    for (const LobbyMailTitle &title : answer.lobbymailtitle()) {
        m_titles.append({title.mailid(), title.isread() != 0, title.isexistreward() != 0, title.isrewardreceived() != 0,
                         title.senddate()});
    }
    std::ranges::sort(m_titles, std::greater(), urgencyOf);
    notify(NOTIFY::Refresh, m_titles);
}

void MailCenter::onDetail(const MailDetailsResp &answer)
{
    const LobbyMailDetail &mail = answer.lobbymaildetail();
    const MailDetail detail{mail.mailid(), QString::fromStdString(mail.textdetails()), numbersOf(mail.rewardid()),
                            numbersOf(mail.rewardcount())};
    if (deliver(m_detail, "detail", detail))
        markRead(detail.mailId, false);
}

void MailCenter::onReward(const ReceivedRewardResp &answer)
{
    // Stopped before the callback runs, as requireReward() refuses a new claim while the timer
    // does. onDelete() keeps the same order.
    m_rewardWait.stop();
    const qint64 mailId = m_reward.mailIds.value(0); // the callback may claim the next
    const bool success = answer.result() == mailSuccess;
    if (deliver(m_reward, "reward", success, numbersOf(answer.rewardid()), numbersOf(answer.rewardcount())) && success)
        markRead(mailId, true);
}

void MailCenter::onDelete(const DeleteMailfResp &answer)
{
    m_deleteWait.stop();
    const QList<qint64> mailIds = m_delete.mailIds; // the callback may delete the next
    const bool success = answer.result() == mailSuccess;
    if (!deliver(m_delete, "delete", success) || !success)
        return;
    QList<MailTitle> removed;
    for (const qint64 mailId : mailIds) {
        // Looked up by id, since the titles may have been replaced after the request. takeAt()
        // keeps the order of the rest, so no new sort is needed.
        if (const auto title = std::ranges::find(m_titles, mailId, &MailTitle::mailId); title != m_titles.end())
            removed << m_titles.takeAt(title - m_titles.begin());
    }
    if (!removed.isEmpty())
        notify(NOTIFY::Delete, removed);
}

void MailCenter::markRead(qint64 mailId, bool rewardReceived)
{
    const auto title = std::ranges::find(m_titles, mailId, &MailTitle::mailId);
    if (title == m_titles.end())
        return;
    title->isRead = true;
    // Only ever added: opening a mail passes false and must not undo an earlier claim. The mail
    // also keeps its place in the list until the next one comes.
    title->isRewardReceived |= rewardReceived;
    notify(NOTIFY::Modify, {*title});
}

void MailCenter::notify(NOTIFY change, QList<MailTitle> titles)
{
    // Walks over a copy of the keys: a listener cleared meanwhile comes back empty and is skipped,
    // and one under a new key waits for the next change.
    for (const QString &key : m_listeners.keys()) { // a listener may set or clear listeners
        if (const Listener listener = m_listeners.value(key))
            listener(change, titles);
    }
}

void MailCenter::followAccount()
{
    // A profile can change under the same uid, and then titles and requests stay.
    if (std::exchange(m_uid, m_user.uid()) == m_user.uid())
        return;
    forgetRequests();
    // Emptied before the listeners run, so that one who reads the titles back finds none.
    if (!std::exchange(m_titles, {}).isEmpty())
        notify(NOTIFY::Refresh, {});
}

// The callbacks are dropped without being run, so whoever asked hears nothing more.
void MailCenter::forgetRequests()
{
    m_list = {};
    m_detail = {};
    m_reward = {};
    m_delete = {};
    m_rewardWait.stop();
    m_deleteWait.stop();
}
