#pragma once

#include "hall/rooms/Rooms.h"
#include "support/RecordedAudio.h"
#include "support/ScreenTest.h"
#include "table/TablePart.h"

/// A client that is logged in and can go to a table. Its panels are stand-ins without a layout.
class Guest : public TestClient {
public:
    explicit Guest(hall::Hall &hall, const QString &name, StartOptions options = {});

    void enter(hall::Room &room);
    /// Enters, sits down and has chips.
    void settleIn(hall::Room &room, hall::Seat seat, hall::Chips chips = 1000);
    /// What the buy-in dialog does with its button.
    void apply(qint64 chips);

    TablePart &table() { return *part<TablePart>(); }
    bool isOpen(const QString &panelId);
    /// The text of an item at one of the five places.
    QString at(int place, const QString &name) { return textOf(QString("place%1/%2").arg(place).arg(name)); }
    QList<int> cardsAt(int place) { return cards(QString("place%1").arg(place)); }
    QString pot() { return textOf("chouma_all_txt"); }
    QString chips() { return textOf("left_coin_num"); }
    QString tip() { return textOf("gamestate_tips"); }
    QString guidance() { return textOf("guidance"); }
    /// What stands on the action buttons: "Pack, Blind 10, See". One that waits for its answer says nothing.
    QString buttons();
    /// Words that reach over their own box or over the edge of the screen.
    QStringList overflowingTexts();
    [[nodiscard]] bool awaitTurn();

    const hall::UserId id;

private:
    hall::Hall &m_hall;
};

/// The base of the table's screen tests.
class AtTable : public ScreenTest {
    Q_OBJECT

protected:
    static constexpr hall::ThreeCards low{0x32, 0x27, 0x09};
    static constexpr hall::ThreeCards pair{0x3b, 0x2b, 0x04};
    static constexpr hall::ThreeCards flush{0x1e, 0x1d, 0x18};
    static inline const QList<int> backs{0, 0, 0};
    static QList<int> codes(const hall::ThreeCards &cards) { return {cards.begin(), cards.end()}; }

    /// No bots come by themselves.
    hall::Room &openRoom(hall::UserId owner, const hall::RoomTerms &terms = {.name = "Friday evening"});
    /// One that does only what act() makes it do.
    hall::UserId addBot(hall::Room &room, const QString &name, hall::Seat seat, hall::Chips chips = 1000);
    /// One that waits for the owner's word.
    hall::UserId addApplicant(hall::Room &room, const QString &name, hall::Seat seat, hall::Chips chips);
    void act(hall::Room &room, hall::UserId player, int operation, qint64 value = 0);
    /// The server says something of its own.
    void push(const Guest &to, CommandId command, const google::protobuf::Message &message);
    /// How often that operation was asked for.
    int countRequests(int operation);
};
