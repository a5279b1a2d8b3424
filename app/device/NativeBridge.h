#pragma once

#include "model/Clock.h"

#include <QObject>
#include <QVariantMap>
#include <optional>

class ChatApp;
class VoiceChat;

struct DeviceInfo {
    QString imei; ///< the device id: machine code of every login, and the guest's account
    QString imsi;
    QString mac;
    QString deviceName;
    QString system;
    QString netMode;
    QString versionName;
    QString versionCode;
    int channel = 0;
};

struct Position {
    double latitude = 0;
    double longitude = 0;

    /// Both 0 means "no position", also to the servers.
    bool isKnown() const { return latitude != 0 || longitude != 0; }
};

/// Where the position lies, in words and in the codes of the weather service.
struct Locality {
    QString province;
    QString city;
    QString district;
    QString address;
    QString cityCode;
    QString adCode;
};

enum class Orientation { Portrait, Landscape };

/// What the phone itself offers. No call fails: what a device can't tell is answered with a default. A callback comes
/// later, at most once, and never after its `context` has gone.
class NativeBridge : public QObject {
    Q_OBJECT
public:
    static constexpr int mobileDataNetMode = 2;

    virtual DeviceInfo getDeviceInfo() const = 0;
    virtual int getNetMode() const = 0;
    /// The network's delay in milliseconds. No device knows it: it is asked of the source.
    int getNetStatus() const { return m_netDelay ? int(m_netDelay().count()) : 0; }
    void setNetDelaySource(std::function<Milliseconds()> source) { m_netDelay = std::move(source); }
    /// In percent.
    virtual int getBatteryStatus() const = 0;
    /// In bytes; 0 or less when it isn't known.
    virtual qint64 getTotalMemory() const = 0;
    static qint64 getCurTime() { return Clock::sinceEpoch().count(); }
    /// Of the format of notices that this client reads.
    static constexpr double getNoticeVersion() { return 2.0; }

    virtual bool isProvideGPSEnabled() const = 0;
    /// The last fix.
    virtual Position getPosition() const = 0;
    double getGPSLatitude() const { return getPosition().latitude; }
    double getGPSLongitude() const { return getPosition().longitude; }
    virtual Locality getLocality() const = 0;
    /// Asks for a fresh fix; after a failure the position isn't known.
    virtual void requestGPS(QObject *context, std::function<void(Position)> callback) = 0;

    virtual void copyToClipboard(const QString &text) = 0;
    virtual QString getCopyFromClipboard() const = 0;
    virtual bool savePicToPhotos(const QString &path) = 0;
    /// Lets the player choose a picture and gives its path; an empty one or "error" if that failed. False, and no
    /// callback, where there is no album to choose from.
    virtual bool getImageByAlbum(QObject *context, std::function<void(QString)> callback) = 0;
    /// Hands a web address to the browser; any other address is refused.
    bool openUrl(const QUrl &url);
    /// Why no web page can be shown inside the client; empty if one can.
    virtual QString webViewObstacle() const { return {}; }
    void changeActivityOrientation(Orientation orientation);
    /// Of the keyboard on the screen, in the window's pixels. No callback while none shows.
    void getkeyboardHeight(QObject *context, std::function<void(int)> callback);

    virtual VoiceChat &voice() = 0;
    virtual ChatApp &chatApp() = 0;

    /// Pays an order of the table's shop. The status 0 means paid. The callback may be empty.
    virtual void payCall(int type, const QString &order, QObject *context, std::function<void(int)> callback) = 0;
    /// Counts an event for the usage statistics.
    virtual void analyticsEvent(const QString &eventId, const QVariantMap &attributes = {}) = 0;
    virtual void showMessageBox(const QString &message, const QString &title) = 0;

    // What only a phone has to act on.
    virtual void resetGPS() {}
    virtual void startContinuousLocation() {}
    virtual void stopContinuousLocation() {}
    virtual void openGPSSetting() {}
    /// The system's own switch, where an app may read it. Screens ask isProvideGPSEnabled().
    virtual bool isOpenGPS() const { return false; }
    /// Shows how the location is switched on. False where the device has no such help.
    virtual bool openGPSGuide() { return false; }
    /// Opens the chat with customer service over the app. False where the device has none.
    virtual bool openOnlineServiceView(const QString & /*userid*/, const QString & /*nickname*/,
                                       const QString & /*headUri*/)
    {
        return false;
    }
    /// The whole screen goes into the album.
    virtual void savePicToPhotosAlbum() {}
    virtual void openFloatWindow(QObject * /*context*/, std::function<void()> /*closed*/) {}
    /// How long the app runs on after it has gone to the background.
    virtual void setBackDelayTime(Milliseconds) {}
    virtual void beginLogPageView(const QString & /*page*/) {}
    virtual void endLogPageView(const QString & /*page*/) {}
    virtual void setPlayerID(const QString &) {}
    virtual void startRegisterXGPush(const QString & /*userId*/) {}
    virtual void queryUpdate() {}

signals:
    /// A phone turns its screen on this; the window then follows its new size.
    void orientationChanged(Orientation orientation);

protected:
    virtual bool openInBrowser(const QUrl &url) = 0;

private:
    std::optional<Orientation> m_orientation;
    std::function<Milliseconds()> m_netDelay;
};
