#pragma once

#include "protocol/MsgResult.h"
#include "protocol/SocketConfig.h"
#include "support/RoomSteps.h"
#include "support/ScreenTest.h"

/// A client whose player has logged in and stands in the lobby.
class Player : public TestClient {
public:
    explicit Player(const hall::Hall &hall, const StartOptions &options = {});

    hall::UserId id();
    QString text(const QString &key);
    QString errorText(int code);
    bool isWaiting() { return sees("LBLoadingLayer"); }
    /// The digits in the keypad's display.
    QString dialled();
    /// The room number that his table shows; 0 where he isn't at one.
    qint64 tableNumber();
};

class RoomsFixture : public ScreenTest {
    Q_OBJECT

protected:
    hall::Levers &levers() { return hall().levers(); }
    /// A room that somebody else has created and sits in.
    hall::Room &strangersRoom(const hall::RoomTerms &terms = {});
    /// The room that the hall has him in; 0 for none.
    qint64 roomOf(Player &player);
};
