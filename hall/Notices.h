#pragma once

#include "hall/Switchboard.h"

namespace kyd_game_message_pb {
class ErrorMsg;
}

namespace hall {

/// What the hall tells players outside a game: balances, marquee, errors, red points.
class Notices : public QObject {
    Q_OBJECT
public:
    /// In place of a user id: all who are online.
    static constexpr UserId everybody = 0;
    enum ErrorType { ShowText = 2, BackToLobby = 3 };
    enum RedPoint { Feedback = 1, Backpack = 2, Mail = 3 };

    Notices(Switchboard &switchboard, const Accounts &accounts);

    /// Sent by itself whenever his gold changes. A reminder opens a box.
    void balance(UserId to, const QString &reminder = {});
    void marquee(UserId to, const QString &text, int loops = 1);
    void error(UserId to, const QString &text, ErrorType type = ShowText);
    static kyd_game_message_pb::ErrorMsg errorMessage(const QString &text, ErrorType type = ShowText);
    void redPoint(UserId to, RedPoint type, int unread);
    void askForLog(UserId to);

    /// Any other push, under the game id of the place where each receiver is.
    void push(UserId to, CommandId command, const Message &message);
    void push(UserId to, CommandId command, const QByteArray &body = {});

signals:
    /// He has seen what a red point stood for.
    void redPointClosed(hall::UserId id, int type);

private:
    Switchboard &m_switchboard;
    const Accounts &m_accounts;
};

} // namespace hall
