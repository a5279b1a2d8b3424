/*
 * Fills the status strip with time, battery and network delay, at once on activation and then
 * every four seconds. The update methods turn raw values into the levels that the layout draws,
 * and can also be called one by one. The frame rate is counted only after ShowFPS(), until the
 * strip closes.
 */
#include "screens/common/WifiAndNetPart.h"

#include "device/NativeBridge.h"
#include "shell/Days.h"
#include "shell/MyApp.h"
#include "shell/Stage.h"

namespace {

constexpr Milliseconds refreshInterval = 4s;
constexpr Milliseconds fpsInterval = 500ms;

} // namespace

WifiAndNetPart::WifiAndNetPart(PartBase *owner) : PartBase(owner) {}

void WifiAndNetPart::checkUpdateInfo()
{
    updateTime(localTime(Clock::secondsSinceEpoch()).toString("HH:mm"));
    updateBattery(app().bridge().getBatteryStatus());
    updateWifi(app().bridge().getNetStatus());
}

void WifiAndNetPart::updateTime(const QString &text)
{
    m_time = text;
    emit changed();
}

void WifiAndNetPart::updateBattery(int percent)
{
    constexpr int percentPerLevel = 20;
    // The clamp makes 0 count as 1. So 1 to 20 percent give level 1, 21 gives (21 - 1) / 20 + 1 =
    // 2, and 100 gives 5.
    m_batteryLevel = (std::clamp(percent, 1, 100) - 1) / percentPerLevel + 1;
    emit changed();
}

void WifiAndNetPart::updateWifi(int delay)
{
    // Widened before abs(), since the lowest int has no positive counterpart.
    const qint64 ms = std::abs(qint64(delay));
    // Level and quality have bounds of their own: 300 ms gives 2 and Fair, 700 ms gives 1 and
    // Poor.
    m_signalLevel = ms <= 200 ? 3 : ms <= 500 ? 2 : ms <= 1000 ? 1 : 0;
    m_quality = ms <= 50 ? Good : ms <= 500 ? Fair : Poor;
    m_delay = QString("%1ms").arg(ms);
    emit changed();
}

void WifiAndNetPart::ShowFPS()
{
    if (!isActivate() || m_countingSince)
        return;
    m_countingSince = Clock::now();
    m_frames = 0;
    connect(&app().stage(), &QQuickWindow::afterAnimating, whileActive(), [this] { countFrame(); });
}

void WifiAndNetPart::prepare(const std::any &data)
{
    if (isActivate())
        return restart(data); // the place may be another
    setLayout("Common/WifiAndNetNode", Place::Fixed, dataOr<StatusStripData>(data).node);
    m_countingSince.reset();
    m_fps.clear();
}

void WifiAndNetPart::startUpdate()
{
    checkUpdateInfo();
    schedulerFunc(refreshInterval, [this] { checkUpdateInfo(); });
}

void WifiAndNetPart::countFrame()
{
    ++m_frames;
    const std::chrono::duration<double> span = Clock::now() - *m_countingSince;
    if (span <= fpsInterval)
        return;
    // Divided by the time really passed, not by the interval: 30 frames in 0.6 s give 50. The
    // exchange starts the next count at 0.
    m_fps = text("fps", {std::exchange(m_frames, 0) / span.count()});
    m_countingSince = Clock::now();
    emit changed();
}
