#pragma once

#include "model/Timer.h"
#include "protocol/Frame.h"

#include <QMap>
#include <QObject>

class GameUser;
class SocketManager;

namespace mail_cmd_pb {
class DeleteMailfResp;
class MailDetailsResp;
class MailListResp;
class ReceivedRewardResp;
} // namespace mail_cmd_pb

struct MailTitle {
    qint64 mailId = 0;
    bool isRead = false;
    bool isExistReward = false;
    bool isRewardReceived = false;
    qint64 sendDate = 0;

    bool hasUnclaimedReward() const { return isExistReward && !isRewardReceived; }
};

struct MailDetail {
    qint64 mailId = 0;
    QString textDetails;
    QList<qint64> rewardId;
    QList<qint64> rewardCount;
};

/// The player's mailbox: its titles, which go at logout, and the requests that change them.
class MailCenter : public QObject {
public:
    enum class NOTIFY { Refresh = 1, Delete, Modify };
    /// Gets all titles, the removed ones or the changed one.
    using Listener = std::function<void(NOTIFY, const QList<MailTitle> &)>;
    using Filter = std::function<bool(const MailTitle &)>;

    using ListCallback = std::function<void()>;
    using DetailCallback = std::function<void(const MailDetail &)>;
    using RewardCallback = std::function<void(bool success, const QList<qint64> &ids, const QList<qint64> &counts)>;
    using DeleteCallback = std::function<void(bool success)>;

    MailCenter(SocketManager &net, const GameUser &user);
    ~MailCenter() override;

    /// Answers are heard only between these two.
    void online();
    void offline();

    void setListener(const QString &key, Listener listener) { m_listeners[key] = std::move(listener); }
    void clearListener() { m_listeners.clear(); }

    /// As sorted when they came: unread first, then with a reward to claim, then the latest.
    QList<MailTitle> getAllTitles(const Filter &filter = {}) const;
    std::optional<MailTitle> getTitle(qint64 mailId) const;
    std::optional<MailTitle> getTitle(const Filter &filter) const;

    // False if nothing was sent. A callback runs before the titles change; the latest of its kind counts.
    bool requireList(GameId gameId, ListCallback callback = {});
    bool requireDetail(GameId gameId, qint64 mailId, DetailCallback callback = {});
    /// The answers to a claim and a delete name no mail, so a second one is refused until the first is answered or
    /// overdue.
    bool requireReward(GameId gameId, qint64 mailId, RewardCallback callback = {});
    bool requireDelete(GameId gameId, const QList<qint64> &mailIds, DeleteCallback callback = {});
    bool requireDelete(GameId gameId, qint64 mailId, DeleteCallback callback = {});
    /// All that are read and have nothing left to claim.
    bool requireDeleteAll(GameId gameId, DeleteCallback callback = {});

private:
    /// The requests of one kind that wait for their answers.
    template <typename Callback>
    struct Pending {
        int count = 0;
        Callback callback;
        QList<qint64> mailIds;
    };

    template <typename Message>
    void listen(CommandId command, void (MailCenter::*handler)(const Message &));
    void onList(const mail_cmd_pb::MailListResp &answer);
    void onDetail(const mail_cmd_pb::MailDetailsResp &answer);
    void onReward(const mail_cmd_pb::ReceivedRewardResp &answer);
    void onDelete(const mail_cmd_pb::DeleteMailfResp &answer);

    void markRead(qint64 mailId, bool rewardReceived);
    void notify(NOTIFY change, QList<MailTitle> titles);
    void followAccount();
    void forgetRequests();

    SocketManager &m_net;
    const GameUser &m_user;
    qint64 m_uid; // whose titles these are
    bool m_online = false;
    QList<MailTitle> m_titles;
    QMap<QString, Listener> m_listeners;

    Pending<ListCallback> m_list;
    Pending<DetailCallback> m_detail;
    Pending<RewardCallback> m_reward;
    Pending<DeleteCallback> m_delete;
    Timer m_rewardWait;
    Timer m_deleteWait;
};
