#pragma once

#include "device/NativeBridge.h"

#include <memory>

class Settings;
struct StartOptions;

/// A phone's answers on the desktop: fixed ones, and those that the start options give.
class DesktopBridge : public NativeBridge {
    Q_OBJECT
public:
    DesktopBridge(const StartOptions &options, Settings &settings);
    ~DesktopBridge() override;

    /// As the start option: "LAT,LON", or "@FILE" for a file with such a text, which is read anew each time.
    void setPosition(const QString &position) { m_position = position; }

    DeviceInfo getDeviceInfo() const override;
    int getNetMode() const override { return m_netMode; }
    int getBatteryStatus() const override;
    qint64 getTotalMemory() const override;

    bool isProvideGPSEnabled() const override { return getPosition().isKnown(); }
    Position getPosition() const override;
    Locality getLocality() const override;
    void requestGPS(QObject *context, std::function<void(Position)> callback) override;

    /// Only what this client has copied is read back: it neither reads nor clears what other programs put there.
    void copyToClipboard(const QString &text) override;
    QString getCopyFromClipboard() const override;
    /// The album is the folder "album" in the data folder.
    bool savePicToPhotos(const QString &path) override;
    /// Chooses the newest file there.
    bool getImageByAlbum(QObject *context, std::function<void(QString)> callback) override;

    VoiceChat &voice() override { return *m_voice; }
    ChatApp &chatApp() override { return *m_chatApp; }

    void payCall(int type, const QString &order, QObject *context, std::function<void(int)> callback) override;
    void analyticsEvent(const QString &eventId, const QVariantMap &attributes) override;
    void showMessageBox(const QString &message, const QString &title) override;
    QString webViewObstacle() const override;

protected:
    bool openInBrowser(const QUrl &url) override;

private:
    Settings &m_settings;
    QString m_dataFolder;
    QString m_deviceId;
    QString m_position;
    int m_netMode;
    std::unique_ptr<VoiceChat> m_voice;
    std::unique_ptr<ChatApp> m_chatApp;
};
