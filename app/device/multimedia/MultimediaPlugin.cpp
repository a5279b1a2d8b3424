/*
 * Offers sound through Qt Multimedia as a Qt plugin: each factory method hands out a new object
 * that its caller owns. Paths are resolved by the caller's function.
 */
#include "device/audio/SoundSystem.h"
#include "device/multimedia/MultimediaHeadset.h"
#include "device/multimedia/MultimediaPlayer.h"
#include "device/multimedia/MultimediaVoices.h"

#include <QAudioDevice>
#include <QMediaDevices>

class MultimediaPlugin : public QObject, public SoundSystem {
    Q_OBJECT
    Q_PLUGIN_METADATA(IID "velkora.SoundSystem")
    Q_INTERFACES(SoundSystem)

public:
    std::unique_ptr<AudioOutput> openPlayer(PathOf pathOf) override
    {
        // Null tells the caller that the system has no sound output now; voices check this
        // themselves at each play().
        return QMediaDevices::audioOutputs().isEmpty() ? nullptr : std::make_unique<MultimediaPlayer>(pathOf);
    }
    std::unique_ptr<AudioVoices> makeVoices(PathOf pathOf) override
    {
        return std::make_unique<MultimediaVoices>(pathOf);
    }
    std::unique_ptr<Headset> makeHeadset() override { return std::make_unique<MultimediaHeadset>(); }
};

#include "MultimediaPlugin.moc"
