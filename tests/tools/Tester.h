#pragma once

#include "shell/MyApp.h"
#include "shell/Stage.h"
#include "support/Patience.h"
#include "support/TestClient.h"
#include "tools/recorder/TestMgr.h"

#include <QQuickItem>
#include <QTest>

/// A client of the test environment, in the lobby.
class Tester : public TestClient {
public:
    explicit Tester(const hall::Hall &hall, StartOptions options = {.tools = {"overlay"}})
        : TestClient(hall, forTesters(std::move(options)))
    {
        reachLobby();
    }

    TestMgr &manager() { return TestMgr::getInstance(app()); }
    /// Opens the test panel and presses one of its buttons.
    [[nodiscard]] bool choose(const QString &button) { return click("test_btn") && click(button); }

    /// In the window's pixels.
    QPoint middleOf(const QString &path)
    {
        const QQuickItem *found = item(path);
        return found ? found->mapToScene(found->boundingRect().center()).toPoint() : QPoint();
    }
    /// `place` is in design units.
    void dragControlTo(QPointF place)
    {
        Stage &stage = app().stage();
        const QPoint grip = item("Panel_control")->mapToScene({30, 30}).toPoint();
        QTest::mousePress(&stage, Qt::LeftButton, {}, grip);
        QTest::mouseMove(&stage, stage.toWindow(place).toPoint());
        QTest::mouseRelease(&stage, Qt::LeftButton, {}, stage.toWindow(place).toPoint());
        settle();
    }

private:
    static StartOptions forTesters(StartOptions options)
    {
        options.environment = Environment::Test;
        return options;
    }
};
