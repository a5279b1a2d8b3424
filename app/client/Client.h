#pragma once

#include "model/Timer.h"
#include "net/PictureLoader.h"
#include "shell/MyApp.h"

#include <future>

/// The whole client: the application with every screen registered. The program, the tests and the benchmarks start it.
class Client {
public:
    Client(const StartOptions &options, const Deployment &deployment, const MyApp::DeviceMaker &makeDevice);

    MyApp &app() { return m_app; }
    /// Shows the window with the launch screen. False if that can't be built.
    bool start();

private:
    void prepareWayToLobby();
    void prepareWayToTable();

    PictureLoader m_pictures;
    MyApp m_app;
    std::future<void> m_fonts;
    Timer m_idle;
};
