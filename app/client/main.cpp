#include "client/Client.h"
#include "device/Device.h"
#include "model/Log.h"
#include "model/setup/Deployment.h"
#include "model/setup/StartOptions.h"

#include <QDir>
#include <QGuiApplication>
#include <iostream>

namespace {

int fail(const QString &reason)
{
    std::cerr << "velkora: " << reason.toStdString() << '\n';
    return EXIT_FAILURE;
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
