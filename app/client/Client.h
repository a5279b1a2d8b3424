#pragma once

#include "model/Timer.h"
#include "model/setup/Deployment.h"
#include "model/setup/StartOptions.h"
#include "shell/MyApp.h"

#include <future>

/// The whole client: the application with every screen registered. The program, the tests and the benchmarks start it.
class Client : public QObject {
    Q_OBJECT

public:
    Client(const StartOptions &options, const Deployment &deployment, const MyApp::DeviceMaker &makeDevice);

    /// After a hot update it is another one.
    MyApp &app() { return *m_app; }
    /// Shows the window with the launch screen. False if that can't be built.
    bool start();

signals:
    void ended(int status);

private:
    void makeApp();
    void remakeApp();
    void restart(MyApp::Restart how);
    bool fallBackOnPackage(MyApp::Restart how);
    void startAnew(MyApp::Restart how);
    void prepareWayToLobby();
    void prepareWayToTable();

    StartOptions m_options;
    Deployment m_deployment;
    MyApp::DeviceMaker m_makeDevice;
    std::optional<MyApp> m_app;
    std::future<void> m_fonts;
    Timer m_idle;
};
