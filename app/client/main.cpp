#include "client/Client.h"
#include "device/Device.h"
#include "model/Log.h"
#include "model/setup/Deployment.h"
#include "model/setup/StartOptions.h"

#include <QDir>
#include <QGuiApplication>
#include <QOpenGLContext>
#include <QQuickWindow>
#include <QSocketNotifier>
#include <csignal>
#include <iostream>
#include <sys/eventfd.h>

namespace {

int fail(const QString &reason)
{
    std::cerr << "velkora: " << reason.toStdString() << '\n';
    return EXIT_FAILURE;
}

/// Ctrl+C ends the client as closing its window does, so that nothing is lost; a second one ends it at once.
/// The signals aren't blocked: the programs that the client opens would inherit that.
void quitOnSignals(QCoreApplication &application)
{
    static const int wakeUp = eventfd(0, EFD_CLOEXEC);
    auto *notifier = new QSocketNotifier(wakeUp, QSocketNotifier::Read, &application);
    QObject::connect(notifier, &QSocketNotifier::activated, &application, [] { QCoreApplication::exit(); });
    struct sigaction ending = {};
    ending.sa_handler = [](int) { eventfd_write(wakeUp, 1); };
    ending.sa_flags = SA_RESETHAND | SA_RESTART;
    for (const int signal : {SIGINT, SIGTERM})
        sigaction(signal, &ending, nullptr);
}

int run(int argc, char **argv)
{
    QCoreApplication::setApplicationName("velkora");

    QString message;
    std::optional<StartOptions> options;
    {
        const QCoreApplication withoutWindow(argc, argv); // --help and wrong options or settings need no display
        options = StartOptions::parse(QCoreApplication::arguments(), &message);
        if (StartOptions::asksForHelp(QCoreApplication::arguments())) {
            std::cout << message.toStdString() << '\n';
            return EXIT_SUCCESS;
        }
    }
    if (!options)
        return fail(message);

    auto deployment = Deployment::read(options->settingsFile, options->environment, &message);
    if (!deployment)
        return fail(message);
    if (options->server)
        deployment->useHall(*options->server, options->server->port + 1);
    if (!QDir().mkpath(options->dataFolder))
        return fail("can't make the data folder " + options->dataFolder);

    QCoreApplication::setAttribute(Qt::AA_ShareOpenGLContexts); // or the web view can't be loaded later
    QGuiApplication application(argc, argv);
    if (const auto *shared = QOpenGLContext::globalShareContext(); !shared || !shared->isValid())
        QQuickWindow::setGraphicsApi(QSGRendererInterface::Software); // over "ssh -X" Qt would try OpenGL, and abort
    quitOnSignals(application);
    if (WRITE_LOG_TO_FILE_ENABLE)
        Log::start(options->dataFolder);
    Client client(*options, *deployment, makeDevice);
    QObject::connect(&client, &Client::ended, &application, &QCoreApplication::exit, Qt::QueuedConnection);
    if (!client.start())
        return fail("the first screen could not be built");
    return QGuiApplication::exec();
}

} // namespace

int main(int argc, char **argv)
{
    const int status = run(argc, argv);
    std::cout.flush();
    std::_Exit(status); // exit() lets the libraries tidy up, and the sound's waits there for a server that hangs
}
