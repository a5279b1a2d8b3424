#include "UpdateOffer.h"

#include "model/WholeFile.h"
#include "model/texts/LangUtil.h"

#include <QProcess>

UpdateOffer::UpdateOffer() : m_hall({.dataFolder = m_folder.filePath("hall")}) {}

StartOptions UpdateOffer::options()
{
    const QString key = m_folder.filePath("public.hex");
    if (!QFile::exists(key)) { // the first offer makes it
        offer("0", {});
        run(OFFER_SCRIPT, {"--withdraw"});
    }
    return {.checkUpdates = true, .updateKey = QByteArray::fromHex(readWholeFile(key))};
}

void UpdateOffer::offer(const QString &version, const Files &files, const QStringList &more)
{
    const QTemporaryDir changes;
    for (const auto &[path, content] : files.asKeyValueRange()) {
        QDir().mkpath(QFileInfo(changes.filePath(path)).path());
        writeWholeFile(changes.filePath(path), content);
    }
    run(OFFER_SCRIPT, QStringList{"--version", version, changes.path()} + more);
}

void UpdateOffer::signManifest(const QByteArray &json)
{
    writeWholeFile(m_folder.filePath("unsigned"), json);
    const QByteArray signature =
        run("openssl", {"pkeyutl", "-sign", "-rawin", "-inkey", m_folder.filePath("private.pem"), "-in",
                        m_folder.filePath("unsigned")});
    writeWholeFile(served("manifest"), signature.toHex() + '\n' + json);
}

QByteArray UpdateOffer::layoutWith(const QString &layout, const QByteArray &item)
{
    QByteArray source = readWholeFile(":/qt/qml/Velkora/" + layout + ".qml");
    return source.insert(source.indexOf(" {\n") + 3, item + '\n');
}

QByteArray UpdateOffer::run(const QString &program, const QStringList &arguments) const
{
    QProcessEnvironment environment = QProcessEnvironment::systemEnvironment();
    environment.insert("VELKORA_HALL_DATA", m_folder.filePath("hall"));
    environment.insert("VELKORA_UPDATE_KEYS", m_folder.path());
    QProcess process;
    process.setProcessEnvironment(environment);
    process.start(program, arguments);
    if (!process.waitForFinished(-1) || process.exitCode() != 0)
        qFatal("%s failed: %s", qPrintable(program), process.readAllStandardError().constData());
    return process.readAllStandardOutput();
}

bool shows(TestClient &client, const QString &textKey)
{
    return client.comesTo([&] { return client.reads(client.app().texts().text(textKey)); });
}
