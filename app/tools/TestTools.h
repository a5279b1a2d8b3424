#pragma once

#include <QObject>
#include <QPointF>
#include <QPointer>
#include <optional>

class MyApp;
class PartBase;
class TestControlPart;
struct StartOptions;

/// Ties the testers' tools to one client: lays the test control over its scenes and follows the start options.
class TestTools : public QObject {
    Q_OBJECT

public:
    /// Before the first scene. The tools then live as long as `app`.
    static void install(MyApp &app, const StartOptions &options);

private:
    TestTools(MyApp &app, const StartOptions &options);

    void StartPixTouch();
    void onSceneEntered(PartBase *scene);
    void layControlOver(PartBase *scene);
    void openWantedPart(PartBase *scene);

    MyApp &m_app;
    bool m_showsControl = false;
    QString m_partToOpen;
    QPointer<TestControlPart> testControl_part;
    /// Where the tester has dragged it: back in the middle of a new scene it would take the taps that are played there.
    std::optional<QPointF> m_controlPlace;
};
