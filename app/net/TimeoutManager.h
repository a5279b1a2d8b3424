#pragma once

#include "model/Timer.h"
#include "protocol/Frame.h"

#include <QList>
#include <QObject>
#include <map>

/// Times the requests that somebody has listed, from their first send to one of their answers.
///
/// Few answers say what they answer, but they come in the order of their requests. So each is taken for the answer to
/// the oldest request that is still owed one. A request counts as owed for as long as it is timed: a lost answer must
/// not put the others out of step for good.
class TimeoutManager : public QObject {
    Q_OBJECT
public:
    static constexpr std::chrono::seconds TIMEOUT_SECONDS{6};

    using QObject::QObject;

    /// `load` asks for the spinner while the request waits. An owner's first row for a request stands.
    void registerMsgTimeoutCfg(const void *owner, CommandId request, QList<CommandId> acks, bool load,
                               std::function<void(CommandId)> onReqTimeout);
    /// With its last row a request stops waiting, and nobody is told.
    void unregisterMsgTimeoutCfg(const void *owner, CommandId request);

    void onMsgReq(CommandId request, bool isSent = true);
    void onMsgAck(CommandId command);
    /// What was asked on a connection is not answered on the next, nor for certain what was asked ahead of a login.
    void forgetOwed(Milliseconds sentBefore = Milliseconds::max())
    {
        std::erase_if(m_owed, [=](const Owed &owed) { return owed.sentAt < sentBefore; });
    }

    /// Whether the latest message of this command answered a request from before the owner's rows.
    bool wasForAnother(const void *owner, CommandId command) const;
    /// The latest message says itself that it answers the owner's request: those from before get no answer any more.
    void claim(const void *owner, CommandId command);
    /// The server has said something in words. As far as anybody can tell, that answers whatever waits.
    void onWords() { m_wordsAt = Clock::now(); }
    /// For when a request's time is over: the player has read why there is no answer. Then nobody says "Time out", and
    /// nobody asks again by himself for a minute. An answer that still comes counts.
    bool wasToldWhy(Milliseconds askedAt = Clock::now() - TIMEOUT_SECONDS) const { return m_wordsAt >= askedAt; }

    /// Whether an answer may still come.
    bool isOwed(CommandId request) const;

    bool isWaiting(CommandId request) const { return m_waits.contains(request); }
    bool hasOtherListener() const { return !m_waits.empty(); } ///< any request is waiting
    bool wantsSpinner() const { return m_wantsSpinner; }

signals:
    /// True with every request that starts to wait for the spinner, false when the last of them has ended.
    void spinnerWanted(bool wanted);
    /// Before the hooks of the request's rows.
    void timedOut(CommandId request);
    /// Its last row has gone before an answer came.
    void givenUp(CommandId request);

private:
    struct Row {
        const void *owner;
        CommandId request;
        QList<CommandId> acks;
        bool load;
        std::function<void(CommandId)> onReqTimeout;
        int firstNumber; ///< of the requests since
    };
    struct Wait {
        Timer timer;
        int number;
    };
    struct Owed {
        CommandId request;
        QList<CommandId> acks;
        int number;
        Milliseconds sentAt;
        bool hasLapsed() const { return Clock::now() - sentAt >= TIMEOUT_SECONDS; }
    };

    std::vector<Row>::iterator findRow(const void *owner, CommandId request);
    bool isListed(CommandId request) const;
    bool isMarkedForSpinner(CommandId request) const;
    bool answers(CommandId command, CommandId request) const;
    QList<CommandId> acksOf(CommandId request) const;
    void releaseSpinner();
    void handleTimeOut(CommandId request);

    std::vector<Row> m_rows;
    std::map<CommandId, Wait> m_waits;
    std::vector<Owed> m_owed;            ///< oldest first
    std::map<CommandId, int> m_answered; ///< by the latest message: the numbers of its requests
    int m_lastNumber = 0;
    std::optional<Milliseconds> m_wordsAt;
    bool m_wantsSpinner = false;
};
