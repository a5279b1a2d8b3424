#include "client/Client.h"
#include "device/Device.h"
#include "model/Deployment.h"
#include "model/Log.h"
#include "model/StartOptions.h"

#include <QGuiApplication>
#include <iostream>

namespace {

int fail(const QString &reason)
{
    std::cerr << "velkora: " << reason.toStdString() << '\n';
    return EXIT_FAILURE;
}

} // namespace

int main(int argc, char **argv)
{
    QCoreApplication::setApplicationName("velkora");

    // Read before there is a window: --help needs no display.
    const QStringList arguments(argv, argv + argc);
    QString message;
    const auto options = StartOptions::parse(arguments, &message);
    if (StartOptions::asksForHelp(arguments)) {
        std::cout << message.toStdString();
        return EXIT_SUCCESS;
    }
    if (!options)
        return fail(message);

    QGuiApplication application(argc, argv);
    auto deployment = Deployment::read(options->settingsFile, options->environment, &message);
    if (!deployment)
        return fail(message);
    if (options->server)
        deployment->useHall(options->server->host, options->server->port, options->server->port + 1);
    if (!QDir().mkpath(options->dataFolder))
        return fail("can't make the data folder " + options->dataFolder);
    Log::start(options->dataFolder);

    Client client(*options, *deployment, makeDevice);
    QObject::connect(&client.app(), &MyApp::ended, &application, &QCoreApplication::quit, Qt::QueuedConnection);
    if (!client.start())
        return fail("the first screen could not be built");
    return QGuiApplication::exec();
}
