#pragma once

#include "hall/Notices.h"
#include "hall/web/WebServer.h"

#include <QJsonArray>
#include <QSet>

namespace hall {

/// Takes the players' feedback, keeps it with its picture and its replies, and lights the red point of those who have
/// a reply to read.
class FeedbackDesk : public QObject {
public:
    static constexpr Milliseconds replyTime = 10s;

    struct Options {
        QString signingKey;
        QString webAddress;
        bool repliesByItself = false; ///< to each feedback, after replyTime
    };
    struct Feedback {
        QString id;
        UserId userId = 0;
        QString category;
        QString contact;
        QString description;
        QString datetime;
        QByteArray picture; ///< as it came; empty without one
        QJsonArray replies;
    };

    FeedbackDesk(WebServer &server, Switchboard &switchboard, Notices &notices, const Accounts &accounts,
                 DataFolder &data, Options options);

    /// The oldest first.
    const QList<Feedback> &received() const { return m_received; }
    /// False if there is no such feedback.
    bool reply(const QString &id, const QString &content);

private:
    WebReply receive(const WebRequest &request, UserId player);
    WebReply list(const WebRequest &request, UserId player);
    WebReply detail(const WebRequest &request, UserId player);
    WebReply thumbnail(const WebRequest &request);

    Feedback *find(const QString &id);
    void planReply(const Feedback &feedback);
    void remind(UserId player);
    void onRedPointClosed(UserId player, int type);
    void load();
    void save() const;

    Notices &m_notices;
    DataFolder &m_data;
    const Options m_options;
    QList<Feedback> m_received;
    QSet<UserId> m_unread; ///< who hasn't looked at his list since the last reply
};

} // namespace hall
