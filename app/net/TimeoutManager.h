#pragma once

#include "model/Timer.h"
#include "protocol/Frame.h"

#include <QList>
#include <QObject>
#include <map>

/// Times the requests that somebody has listed, from their first send to one of their answers.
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

    void onMsgReq(CommandId request);
    void onMsgAck(CommandId command);

    bool isWaiting(CommandId request) const { return m_waits.contains(request); }
    bool wantsSpinner() const { return m_wantsSpinner; }

signals:
    /// True with every request that starts to wait for the spinner, false when the last of them has ended.
    void spinnerWanted(bool wanted);
    /// Before the hooks of the request's rows.
    void timedOut(CommandId request);

private:
    struct Row {
        const void *owner;
        CommandId request;
        QList<CommandId> acks;
        bool load;
        std::function<void(CommandId)> onReqTimeout;
    };

    std::vector<Row>::iterator findRow(const void *owner, CommandId request);
    bool isListed(CommandId request) const;
    bool isMarkedForSpinner(CommandId request) const;
    bool answers(CommandId command, CommandId request) const;
    void releaseSpinner();
    void handleTimeOut(CommandId request);

    std::vector<Row> m_rows;
    std::map<CommandId, Timer> m_waits;
    bool m_wantsSpinner = false;
};
