#pragma once

#include "shell/PartBase.h"

/// The status strip: time, battery and the network's delay. Activated with StatusStripData.
class WifiAndNetPart : public PartBase {
    Q_OBJECT
    QML_MADE_IN_CPP
    Q_PROPERTY(QString time MEMBER m_time NOTIFY changed)
    Q_PROPERTY(int batteryLevel MEMBER m_batteryLevel NOTIFY changed) // 1 to 5
    Q_PROPERTY(int signalLevel MEMBER m_signalLevel NOTIFY changed)   // 0 to 3
    Q_PROPERTY(Quality quality MEMBER m_quality NOTIFY changed)
    Q_PROPERTY(QString delay MEMBER m_delay NOTIFY changed)
    Q_PROPERTY(QString fps MEMBER m_fps NOTIFY changed)

public:
    enum Quality { Good, Fair, Poor };
    Q_ENUM(Quality)

    explicit WifiAndNetPart(PartBase *owner);

    /// Reads and shows all three.
    void checkUpdateInfo();
    void updateTime(const QString &text);
    void updateBattery(int percent);
    void updateWifi(int delay);
    /// Adds the rate at which frames are drawn, until the strip closes.
    void ShowFPS();

signals:
    void changed();

private:
    void prepare(const std::any &data) override;
    void onActivate() override { startUpdate(); }
    void startUpdate();
    void countFrame();

    QString m_time;
    int m_batteryLevel = 1;
    int m_signalLevel = 0;
    Quality m_quality = Poor;
    QString m_delay;
    QString m_fps;
    std::optional<Milliseconds> m_countingSince;
    int m_frames = 0;
};
