// The two longest lists, scrolled up and down in real time at full size: 64 members and 45 clubs.

#include "Figures.h"
#include "Regular.h"
#include "shell/Stage.h"
#include "support/Patience.h"

#include <QGuiApplication>
#include <QQuickItem>
#include <QVariantAnimation>

namespace {

// As many as the list shall show. The hall needs one more, see the loop in `main`.
constexpr size_t clubs = 45;
constexpr Milliseconds oneWay = 3s;
constexpr int ways = 4;

QString scroll(Regular &player, const QString &name)
{
    QQuickItem *list = player.item(name);
    require(list, "no list among: " + player.texts().join(" | "));

    QVariantAnimation finger;
    // One loop of the animation runs from the top to the end and back, so it lasts two ways, 6 s.
    // The measurement covers four ways, 12 s, and so two whole loops.
    finger.setKeyValues({{0, 0.0}, {0.5, 1.0}, {1, 0.0}});
    finger.setDuration(int(2 * oneWay.count()));
    finger.setLoopCount(-1);
    QObject::connect(&finger, &QVariantAnimation::valueChanged, list, [list](const QVariant &share) {
        // Both the height of the content and its origin are read anew at each beat, because a
        // ListView estimates them from the rows it has made and may correct them while it scrolls.
        // A content of 3000 in a view of 800 leaves a way of 2200.
        const qreal way = list->property("contentHeight").toReal() - list->height();
        list->setProperty("contentY", list->property("originY").toReal() + share.toReal() * way);
    });

    // The clock runs only while frames are measured. The clicks before and after rely on stopped
    // time, so it has to be stopped again before returning.
    Clock::setStopped(false);
    finger.start();
    const QList<double> work = workPerFrame(player.app().stage(), ways * oneWay);
    Clock::setStopped(true);
    // Four ways of 3 s divided by 1 s give the plain number 12, so 720 frames make 60 a second.
    return QString::asprintf("%d rows, %.1f frames a second, %.1f ms mean, %.1f ms at the 99th percentile",
                             list->property("count").toInt(), double(work.size()) / double(ways * oneWay / 1s),
                             mean(work), percentile(work, 0.99));
}

} // namespace

int main(int argc, char **argv)
{
    const QGuiApplication application(argc, argv);
    quietenLog();
    Clock::setStopped(true);
    hall::Hall hall({.sampleClubs = true});
    // The loop ends with 46 clubs in the book, which leaves 45 to be seen.
    while (hall.clubs().book().all().size() <= clubs) // one of the samples is hidden
        hall.clubs().found(hall.accounts().createBot().id, {.name = "One more club"});
    Regular player(hall, 1, {.windowSize = Stage::designSize});
    pass(1s);

    require(player.click("Button_Add") && player.click("join_btn"), "no way to the list of clubs");
    const QString browser = scroll(player, "JoinClubLayer/ListView");
    player.pressBack();
    require(player.click("club_1") && player.click("btn_menu") && player.click("btn_more_user"),
            "no way to the members");
    const QString members = scroll(player, "Panel_List");

    std::printf("lists: clubs: %s; members: %s (aim: 60, and 8 ms or less)\n", qPrintable(browser),
                qPrintable(members));
}
