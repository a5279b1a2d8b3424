#pragma once

#include "hall/Hall.h"
#include "protocol/ClubCommands.h"
#include "support/Patience.h"
#include "support/ScreenTest.h"
#include "support/TestClient.h"

#include <QQuickItem>

/// A client with a name, on the Club page.
class ClubPlayer : public TestClient {
public:
    ClubPlayer(hall::Hall &hall, const QString &name, StartOptions options = {});

    [[nodiscard]] bool openHome(const hall::Club &club) { return click(row(club)) && sees("ClubHomeLayer"); }
    [[nodiscard]] bool openBrowser() { return click("Button_Add") && click("join_btn"); }
    [[nodiscard]] bool search(const QString &words);
    /// Over the one that the form suggests.
    [[nodiscard]] bool enterName(const QString &name);
    /// Says OK to the message box.
    [[nodiscard]] bool agree() { return click("LBTipsLayer/ok_btn"); }

    /// Of the list with that name, drawn or not.
    int rowsIn(const QString &list) { return item(list)->property("count").toInt(); }
    void scrollToEnd(const QString &list);

    static QString row(const hall::Club &club) { return QString("club_%1").arg(club.id); }

    const hall::UserId id;
};

class ClubsFixture : public ScreenTest {
    Q_OBJECT

protected:
    hall::Club &found(hall::UserId owner, const QString &name = "Friday Circle");
    /// He is let in, and closes the welcome.
    void join(ClubPlayer &player, hall::Club &club);
    hall::UserId newBot() { return hall().accounts().createBot().id; }
    hall::UserId newNamed(const QString &name);
    /// With a table, a record, a log entry, members and an applicant. Their names end in " of " and the club's.
    hall::Club &foundFull(hall::UserId owner, const QString &name);
};
