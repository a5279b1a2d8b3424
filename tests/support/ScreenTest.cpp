/*
 * Frames each test function: init() stops the Clock before it makes the hall, and cleanup() takes
 * the hall down again.
 */
#include "support/ScreenTest.h"

#include <QLoggingCategory>

void ScreenTest::init()
{
    QLoggingCategory::setFilterRules("velkora.*.info=false\nvelkora.*.debug=false"); // QT_LOGGING_RULES overrides it
    // Qt Test drops these patterns after each test function, so they are set anew here.
    QTest::failOnWarning(QRegularExpression(
        R"(\.qml|qrc:|no text for the key|please define part|has no place|QObject::|DelegateModel::|OpenType support)"));
    Clock::setStopped(true);
    m_hall = std::make_unique<hall::Hall>();
    QVERIFY2(m_hall->error().isEmpty(), qPrintable(m_hall->error()));
}

void ScreenTest::cleanup()
{
    m_hall.reset();
    settle();
}
