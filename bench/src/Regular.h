#pragma once

#include "hall/Hall.h"
#include "support/TestClient.h"

#include <QRandomGenerator>

/// A player with a whole client, who knows only what his screen shows and works it by real clicks.
class Regular : public TestClient {
public:
    /// He is in the lobby afterwards.
    Regular(hall::Hall &hall, quint32 seed, StartOptions options = {});

    hall::UserId id() const { return m_id; }
    /// Opens a room that outlasts any run, and joins it. Bots take the seats that `people` leave.
    hall::Room &host(int people, hall::Chips minBuyIn = hall::RoomTerms().minBuyIn);
    void join(const hall::Room &room);

    /// Presses one thing, if anything is asked of him: answers a dialog, sits down, brings chips, or takes his turn.
    /// Others wait for his word on their chips.
    void play();
    /// Opens the dialog for more chips, unless it is his turn.
    void askForMore();
    /// From the table's menu, if it is offered now.
    void choose(const QString &menuItem);

private:
    bool wants(double odds) { return m_random.generateDouble() < odds; }
    bool clickAny(const QStringList &names);
    void takeTurn();

    hall::Hall &m_hall;
    const hall::UserId m_id;
    QRandomGenerator m_random;
};
