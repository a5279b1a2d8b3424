#pragma once

#include "Regular.h"
#include "TableFacts.h"

/// Two players and three bots at one table, on the stopped Clock. They stand up, sit down and pause, and the network
/// fails in one way after another. The first wrong or stuck screen ends the program.
class Evening {
public:
    /// On a plain hall the screens are judged by what such a server tells.
    Evening(hall::Hall &hall, quint32 seed, bool isPlain);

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

    /// What the rules of a hand depend on.
    struct Situation {
        int hand = 0;
        hall::UserId actor = 0;
        hall::Chips pot = 0;
        int countIn = 0;
        qint64 looks = 0;

        bool operator==(const Situation &) const = default;
    };

    void cutOne();
    void cutTwice();
    void cutInsideFrame();
    void loseRequest();
    void refuse();
    void stall();
    void split();
    void sendToBackground();
    void answerLate();
    void forgetLogins();
    void pauseGame();
    void standUp();
    void recover();

    void playFor(Milliseconds span);
    void playUntil(const std::function<bool()> &condition, Milliseconds limit, const QString &complaint);
    void step();
    void onRoomChanged();
    bool isAtRest() const;
    Milliseconds longestTurn() const;
    bool isBack(Regular &player) const;
    void compareScreens();
    Situation situation() const;
    Told toldTo(const Regular &player) const;
    void check(bool holds, const QString &complaint) const;

    Regular &anybody();
    Milliseconds between(Milliseconds least, Milliseconds most);

    hall::Hall &m_hall;
    QRandomGenerator m_random;
    Regular m_owner;
    Regular m_guest;
    const hall::RoomState &m_room;
    const std::array<Regular *, 2> m_players{&m_owner, &m_guest};
    const bool m_isPlain;
    std::map<const Regular *, Situation> m_told; ///< when rules last reached him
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
