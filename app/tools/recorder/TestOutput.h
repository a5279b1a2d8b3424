#pragma once

#include <QObject>
#include <QPointer>

class MyApp;
class PartBase;

/// Tells the tester: in a message box, and in the day's file in the data folder.
class TestOutput : public QObject {
    Q_OBJECT

public:
    explicit TestOutput(MyApp &app);

    /// Each error is written. It gets a box unless that of an earlier one is still there.
    void error(const QString &text);
    void checkList(const QString &text, int failures);

private:
    void WriteOutputFile(const QString &data) const;
    PartBase *showBox(const QString &message, const QString &title);

    MyApp &m_app;
    const QString m_folder;
    int m_errors = 0;
    bool m_errorBoxComing = false;
    QPointer<PartBase> m_errorBox;
};
