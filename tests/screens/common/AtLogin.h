#pragma once

#include "support/ScreenTest.h"

#include <QQuickItem>

/// A connected client that rests at its login screen.
struct AtLogin : TestClient {
    explicit AtLogin(const hall::Hall &hall, StartOptions options = {}) : TestClient(hall, cancelling(options))
    {
        start();
        if (!reachesLogin())
            qFatal("the client doesn't reach its login screen");
    }

    /// Whether a press on the screen's own button gets through to it.
    bool takesTouches()
    {
        bool heard = false;
        const QObject context;
        QObject::connect(&app(), &MyApp::clicked, &context,
                         [&](const QString &screen) { heard = screen == "LoginScene"; });
        return click("social_btn") && heard;
    }

private:
    static StartOptions cancelling(StartOptions options)
    {
        options.social = "cancel"; // so that the press leads nowhere
        return options;
    }
};
