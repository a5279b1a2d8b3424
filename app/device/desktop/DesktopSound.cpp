/*
 * Looks for a PulseAudio socket or server setting, and loads the sound plug-in once for the whole
 * program.
 */
#include "device/desktop/DesktopSound.h"

#include "model/setup/Assets.h"

#include <QDir>
#include <QPluginLoader>

namespace {

bool hasSoundServer()
{
    const auto isThere = [](const QString &folder) { return !folder.isEmpty() && QDir(folder).exists("pulse/native"); };
    return !qEnvironmentVariableIsEmpty("PULSE_SERVER") || isThere(qEnvironmentVariable("XDG_RUNTIME_DIR"))
           || isThere("/run");
}

} // namespace

SoundSystem *loadSoundSystem()
{
    // C++ runs a static local's initializer once, even when several threads arrive together. A
    // failure is kept as well: later calls return null without another try or warning.
    static SoundSystem *const system = [] {
        QPluginLoader loader(assetPath("plugins/sound"));
        auto *loaded = qobject_cast<SoundSystem *>(loader.instance());
        if (!loaded)
            qWarning().noquote() << "no sound:" << loader.errorString();
        return loaded;
    }();
    return system;
}

SoundSystem *usableSoundSystem()
{
    return hasSoundServer() ? loadSoundSystem() : nullptr;
}
