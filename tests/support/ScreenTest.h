#pragma once

#include "hall/Hall.h"
#include "support/Patience.h"
#include "support/TestClient.h"

#include <QTest>

/// The base of screen tests. Each test function gets a hall of its own and a stopped Clock, and fails on any warning
/// from a layout.
class ScreenTest : public QObject {
    Q_OBJECT

public:
    /// As the program does: without it, Qt 6.8 ends a test whose layouts load the web engine.
    static void initMain() { QCoreApplication::setAttribute(Qt::AA_ShareOpenGLContexts); }

protected:
    hall::Hall &hall() { return *m_hall; }

protected slots:
    void init();
    void cleanup();

private:
    std::unique_ptr<hall::Hall> m_hall;
};
