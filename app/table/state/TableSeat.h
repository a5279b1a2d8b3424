/*
 * Holds one place on the screen as two records, the player who sits there and what the seat shows
 * of the hand, and offers both to QML as read-only properties. TableSeats replaces a record as a
 * whole and emits the signal that belongs to it, so the two can change independently.
 */
#pragma once

#include "shell/QmlElement.h"
#include "table/basics/TablePlayer.h"

#include <QObject>

/// What a seat shows of the hand.
struct SeatPlay {
    QList<int> cards; ///< the codes of those that lie there; 0 is face down
    int cardType = 0; ///< 1 to 7, once they are open
    qint64 stake = 0; ///< what he has put in
    qint64 result = 0;
    bool dealer = false;
    bool seen = false;
    bool packed = false;
    bool lost = false; ///< his cards were compared, and beaten
    // Unlike `lost`, this doesn't put him out of the hand: isOut leaves it aside.
    bool compares = false;
    bool won = false;
    bool grey = false; ///< his head

    // TableSeats compares the old and new state with this to decide on playChanged. A new field is
    // included by itself, but its type must be comparable.
    bool operator==(const SeatPlay &) const = default;
};

/// One of the five places on the screen, and who sits there. Only TableSeats changes it.
class TableSeat : public QObject {
    Q_OBJECT
    QML_MADE_IN_CPP
    Q_PROPERTY(bool taken READ isTaken NOTIFY playerChanged)
    Q_PROPERTY(bool own READ isOwn NOTIFY playerChanged)
    Q_PROPERTY(QString name READ name NOTIFY playerChanged)
    Q_PROPERTY(QString headImgUrl READ headImgUrl NOTIFY playerChanged)
    Q_PROPERTY(double chips READ chips NOTIFY playerChanged)
    Q_PROPERTY(bool waitsForChips READ waitsForChips NOTIFY playerChanged)
    Q_PROPERTY(QList<int> cards READ cards NOTIFY playChanged)
    Q_PROPERTY(bool open READ isOpen NOTIFY playChanged)
    Q_PROPERTY(int cardType READ cardType NOTIFY playChanged)
    Q_PROPERTY(double stake READ stake NOTIFY playChanged)
    Q_PROPERTY(double result READ result NOTIFY playChanged)
    Q_PROPERTY(bool dealer READ isDealer NOTIFY playChanged)
    Q_PROPERTY(bool seen READ hasSeen NOTIFY playChanged)
    Q_PROPERTY(bool packed READ hasPacked NOTIFY playChanged)
    Q_PROPERTY(bool lost READ hasLost NOTIFY playChanged)
    Q_PROPERTY(bool out READ isOut NOTIFY playChanged)
    Q_PROPERTY(bool compares READ compares NOTIFY playChanged)
    Q_PROPERTY(bool won READ hasWon NOTIFY playChanged)
    Q_PROPERTY(bool grey READ isGrey NOTIFY playChanged)

public:
    const TablePlayer &player() const { return m_player; }
    // Seat numbers begin at 1, so a record with 0 marks an empty place.
    bool isTaken() const { return m_player.tablepos != 0; }
    bool isOwn() const { return m_own; }
    QString name() const { return m_player.name; }
    QString headImgUrl() const { return m_player.headImgUrl; }
    // QML gets a double, which is exact for whole numbers up to 2^53, beyond the limit that
    // chipsFrom sets.
    double chips() const { return double(m_player.currentChips); }
    bool waitsForChips() const { return m_player.has(RoomConfig::GAME_BUY_IN); }

    QList<int> cards() const { return m_play.cards; }
    // The first card decides for the whole hand. An empty list gives 0 as well, so a seat without
    // cards isn't open.
    bool isOpen() const { return m_play.cards.value(0) != 0; }
    int cardType() const { return m_play.cardType; }
    double stake() const { return double(m_play.stake); }
    double result() const { return double(m_play.result); }
    bool isDealer() const { return m_play.dealer; }
    bool hasSeen() const { return m_play.seen; }
    bool hasPacked() const { return m_play.packed; }
    bool hasLost() const { return m_play.lost; }
    bool isOut() const { return m_play.packed || m_play.lost; }
    bool compares() const { return m_play.compares; }
    bool hasWon() const { return m_play.won; }
    bool isGrey() const { return m_play.grey; }

signals:
    // Comes with each record that is put here, even an equal one; playChanged comes only if
    // something differs.
    void playerChanged();
    void playChanged();

private:
    friend class TableSeats;

    TablePlayer m_player;
    SeatPlay m_play;
    // Worked out whenever m_player is set, so it has to be set together with it.
    bool m_own = false;
};
