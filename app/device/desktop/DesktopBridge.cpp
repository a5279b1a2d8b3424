/*
 * Plays the part of a phone for the rest of the program, answering from constants, start options
 * and files in the data folder. The device id is settled once, in the constructor, while a
 * position is worked out at each request. Answers that go to a callback are computed at once and
 * handed to callLater() with the callback. Copied text and album pictures are stored by one method
 * and found again by its counterpart, so the two must agree on the settings key or the folder.
 */
#include "device/desktop/DesktopBridge.h"

#include "device/CallLater.h"
#include "device/desktop/DesktopChatApp.h"
#include "device/desktop/DesktopVoiceChat.h"
#include "model/WholeFile.h"
#include "model/account/Settings.h"
#include "model/setup/StartOptions.h"

#include <QDesktopServices>
#include <QDir>
#include <QLoggingCategory>
#include <QUuid>
#include <unistd.h>

namespace {

Q_LOGGING_CATEGORY(lcDevice, "velkora.device")

constexpr char deviceIdKey[] = "deviceId";
constexpr char clipboardKey[] = "tempClipboardStr";
constexpr char sampleAreaCode[] = "110101";
constexpr int fullBattery = 100;
constexpr int noPaymentService = -1;

/// The id is all that a guest's account rests on: it must last, and nobody may guess it. It has a file of its own,
/// which is written once.
QString storedDeviceId(const QString &dataFolder, Settings &settings)
{
    const QString file = QDir(dataFolder).filePath("device-id");
    QString id = readWholeFile(file).trimmed();
    // A stored id wins over everything below, so the file is written only while it is missing or
    // blank.
    if (!id.isEmpty())
        return id;
    // An older data folder has it in the settings.
    id = settings.value(deviceIdKey, QUuid::createUuid().toString(QUuid::Id128)).toString();
    // The settings entry goes last, after the file is written and closed to other users. If the
    // write fails, an id from an older data folder is still in the settings, and the next start
    // finds the same one.
    if (writeWholeFile(file, id.toUtf8()) && QFile::setPermissions(file, QFile::ReadOwner | QFile::WriteOwner))
        settings.remove(deviceIdKey);
    return id;
}

} // namespace

// An id from the start options is used as it is: storedDeviceId() isn't called then, and neither
// the file nor the settings are touched.
DesktopBridge::DesktopBridge(const StartOptions &options, Settings &settings)
    : m_settings(settings), m_dataFolder(options.dataFolder),
      m_deviceId(options.deviceId.isEmpty() ? storedDeviceId(options.dataFolder, settings) : options.deviceId),
      m_position(options.position), m_netMode(options.netMode),
      m_voice(std::make_unique<DesktopVoiceChat>(options.dataFolder)),
      m_chatApp(std::make_unique<DesktopChatApp>(options.dataFolder))
{
}

DesktopBridge::~DesktopBridge() = default;

DeviceInfo DesktopBridge::getDeviceInfo() const
{
    // Only imei differs between installs. The other values are the same for each of them, the
    // channel being fixed when the program is built.
    return {.imei = m_deviceId,
            .mac = "02:00:00:00:00:00",
            .deviceName = "GT-I9500",
            .system = "17",
            .netMode = "1",
            .versionName = "1.14",
            .versionCode = "114",
            .channel = APP_CHANNEL_ID};
}

int DesktopBridge::getBatteryStatus() const
{
    return fullBattery;
}

qint64 DesktopBridge::getTotalMemory() const
{
    // The second field of statm counts the resident pages: "5000 1200 300" gives 1200, which is
    // 4915200 bytes with pages of 4096. If the text has no such field, value(1) is empty and the
    // result is 0.
    const qint64 residentPages = readWholeFile("/proc/self/statm").split(' ').value(1).toLongLong();
    return residentPages * sysconf(_SC_PAGESIZE);
}

Position DesktopBridge::getPosition() const
{
    // "@/tmp/place" reads /tmp/place at each call, so editing that file moves the player while the
    // program runs. Text that can't be read as degrees ends as a default Position below.
    const QString text = m_position.startsWith('@') ? QString(readWholeFile(m_position.mid(1))) : m_position;
    const auto degrees = StartOptions::readDegrees(text);
    return degrees ? Position{degrees->first, degrees->second} : Position{};
}

Locality DesktopBridge::getLocality() const
{
    return {.cityCode = sampleAreaCode, .adCode = sampleAreaCode};
}

void DesktopBridge::requestGPS(QObject *context, std::function<void(Position)> callback)
{
    // getPosition() runs here, before the callback is queued, so the callback gets the place as it
    // was at the time of the request.
    callLater(this, context, std::bind(std::move(callback), getPosition()));
}

void DesktopBridge::copyToClipboard(const QString &text)
{
    m_settings.setValue(clipboardKey, text);
    m_settings.flush();
    // The result is ignored on purpose of the read-back: getCopyFromClipboard() takes the text
    // from the settings, which works without a desktop too.
    copyToSystemClipboard({text});
}

QString DesktopBridge::getCopyFromClipboard() const
{
    return m_settings.value(clipboardKey).toString();
}

bool DesktopBridge::savePicToPhotos(const QString &path)
{
    const QDir album(m_dataFolder + "/album");
    const QByteArray picture = readWholeFile(path);
    // The order matters: an empty picture ends the chain before the folder is made. Only the file
    // name is kept, so pictures from different folders with the same name share one place in the
    // album.
    return !picture.isEmpty() && album.mkpath(".")
           && writeWholeFile(album.filePath(QFileInfo(path).fileName()), picture);
}

bool DesktopBridge::getImageByAlbum(QObject *context, std::function<void(QString)> callback)
{
    // QDir::Time puts the latest change first, which is why first() is the newest. A missing album
    // gives an empty list: the caller then gets false, and the callback is never run.
    const QFileInfoList files = QDir(m_dataFolder + "/album").entryInfoList(QDir::Files, QDir::Time);
    if (files.isEmpty())
        return false;
    callLater(this, context, std::bind(std::move(callback), files.first().absoluteFilePath()));
    return true;
}

void DesktopBridge::payCall(int, const QString &, QObject *context, std::function<void(int)> callback)
{
    // Calling an empty std::function would throw, so a caller that passes none simply hears
    // nothing.
    if (callback)
        callLater(this, context, std::bind(std::move(callback), noPaymentService));
}

void DesktopBridge::analyticsEvent(const QString &eventId, const QVariantMap &)
{
    qCInfo(lcDevice) << "event" << eventId;
}

void DesktopBridge::showMessageBox(const QString &message, const QString &title)
{
    qCInfo(lcDevice) << title << message;
}

bool DesktopBridge::openInBrowser(const QUrl &url)
{
    return QDesktopServices::openUrl(url);
}

/// In both cases loading the web engine would end the program.
QString DesktopBridge::webViewObstacle() const
{
    // Qt wants this attribute set before the application object is created, so it can only be
    // reported here, no longer set.
    if (!QCoreApplication::testAttribute(Qt::AA_ShareOpenGLContexts))
        return "the program was started without shared OpenGL contexts";
    if (geteuid() == 0 && qEnvironmentVariable("QTWEBENGINE_DISABLE_SANDBOX") != "1")
        return "its sandbox doesn't run as root";
    return {};
}
