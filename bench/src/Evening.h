#pragma once

#include "Regular.h"

/// Two players and three bots at one table, on the stopped Clock, while the network fails in one way after another.
/// The first wrong or stuck screen ends the program.
class Evening {
public:
    Evening(hall::Hall &hall, quint32 seed);

    /// Until at least that many hands are settled, and both screens are found right after the last trouble.
    void playUpTo(int hands);
    /// Every hand that was dealt has been settled or is being played, and no chip has gone astray.
    void checkBooks() const;

    int hands() const { return int(m_room.records.size()); }
    int troubles() const { return m_troubles; }
    int comparisons() const { return m_comparisons; }

private:
    struct Trouble {
        const char *name;
        void (Evening::*cause)();
    };

    void cutOne();
    void cutTwice();
    void cutInsideFrame();
    void loseRequest();
    void refuse();
    void stall();
    void split();
    void sendToBackground();
    void recover();

    void playFor(Milliseconds span);
    void playUntil(const std::function<bool()> &condition, Milliseconds limit, const QString &complaint);
    void step();
    void onRoomChanged();
    bool isAtRest() const;
    bool isBack(Regular &player) const;
    void compareScreens();
    void check(bool holds, const QString &complaint) const;

    Regular &anybody();
    Milliseconds between(Milliseconds least, Milliseconds most);

    hall::Hall &m_hall;
    QRandomGenerator m_random;
    Regular m_owner;
    Regular m_guest;
    const hall::RoomState &m_room;
    const std::array<Regular *, 2> m_players{&m_owner, &m_guest};
    QObject m_watching;

    const char *m_trouble = "none";
    bool m_lineIsSound = true;
    Milliseconds m_changedAt{0};
    Milliseconds m_playedAt{0};
    bool m_compared = false; ///< since the last change
    bool m_handRuns = false;
    int m_dealt = 0;
    int m_troubles = 0;
    int m_comparisons = 0;
};
