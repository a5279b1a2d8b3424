/*
 * Writes errors and check results to a text file named after the day and shows them in a native
 * message box together with a tips part. An error is written at once, while its box is queued to
 * the event loop and left out as long as another is open or on its way. A check list opens its box
 * directly and then writes its entry.
 */
#include "tools/recorder/TestOutput.h"

#include "device/NativeBridge.h"
#include "shell/Days.h"
#include "shell/MyApp.h"
#include "shell/PartBase.h"

#include <QDateTime>
#include <QDir>

namespace {

QString ruleAround(const QString &middle)
{
    const QString rule(16, '=');
    return '\n' + rule + middle + rule + '\n';
}

QString endOfEntry(int number)
{
    return ruleAround(QString("(%1)").arg(number));
}

} // namespace

TestOutput::TestOutput(MyApp &app) : m_app(app), m_folder(app.dataFolder()) {}

void TestOutput::error(const QString &text)
{
    WriteOutputFile(text + endOfEntry(++m_errors));
    // The flag covers the time between queueing and opening, when m_errorBox is still null;
    // without it, two errors in a row would queue two boxes.
    if (m_errorBox || std::exchange(m_errorBoxComing, true))
        return;
    const auto show = [this, text] {
        m_errorBox = showBox(text, "Error");
        m_errorBoxComing = false;
    };
    QMetaObject::invokeMethod(this, show, Qt::QueuedConnection); // the error may come from a layout that is half built
}

void TestOutput::checkList(const QString &text, int failures)
{
    showBox(text, failures > 0 ? "Error" : "Success");
    WriteOutputFile(ruleAround("CheckList") + text + endOfEntry(failures));
}

void TestOutput::WriteOutputFile(const QString &data) const
{
    // Taken anew for each entry, so a run past midnight goes on in the next day's file.
    const QDate today = localTime(Clock::secondsSinceEpoch()).date();
    QFile file(QDir(m_folder).filePath("auto_test_output_" + today.toString("yyyy_MM_dd") + ".txt"));
    if (file.open(QIODevice::Append))
        file.write(data.toUtf8());
}

/// The box belongs to no scene: it stays when the scene that failed has gone.
PartBase *TestOutput::showBox(const QString &message, const QString &title)
{
    m_app.bridge().showMessageBox(message, title);
    return m_app.rootPart().openPart("LBTipsPart", Tips{.info_txt = title + '\n' + message});
}
