/*
 * Offers sound through SDL as a Qt plugin. The objects it hands out are thin fronts: each owns an
 * OnSdlThread, which keeps the real player, voices or headset beside the one Mixer on the SDL
 * thread. Commands are posted and return at once; questions wait for an answer, most of them only
 * for a limited time. Callbacks travel the other way through callBack(), which wraps them before
 * they cross to the SDL thread.
 */
#include "device/audio/ForwardedAudio.h"
#include "device/audio/SoundSystem.h"
#include "device/sdl/MixerHeadset.h"
#include "device/sdl/MixerPlayer.h"
#include "device/sdl/MixerVoices.h"
#include "device/sdl/OnSdlThread.h"

#include <QCoreApplication>
#include <QPointer>

namespace {

/// What the client passes in is called on its own thread, and only while `asker` is there.
template <typename... Arguments>
std::function<void(Arguments...)> callBack(QObject *asker, std::function<void(Arguments...)> call)
{
    return [asker = QPointer(asker), call = std::move(call)](Arguments... arguments) {
        // The copies outlive the caller's arguments. `asker` is tested when the queued call runs,
        // not when it is queued, so an object destroyed in between gets no call. An empty `call`
        // is caught here too, so the SDL side can call the wrapper untested.
        const auto guarded = [=] {
            if (asker && call)
                call(arguments...);
        };
        QMetaObject::invokeMethod(qApp, guarded, Qt::QueuedConnection);
    };
}

// Forwards each call as a function that takes an AudioOutput, which MixerPlayer is.
class SdlPlayer : public ForwardedAudio {
public:
    explicit SdlPlayer(SoundSystem::PathOf pathOf) : m_player(pathOf)
    {
        // Waits without a limit until the first attempt to open has been made. Its result is
        // ignored: without a loudspeaker the player stays, and later sounds try again.
        m_player.ask(std::mem_fn(&MixerPlayer::open)).wait();
    }

private:
    void post(std::function<void(AudioOutput &)> call) override { m_player.post(std::move(call)); }

    OnSdlThread<MixerPlayer> m_player;
};

// A QObject so that callBack() can notice when it is gone.
class SdlVoices : public QObject, public AudioVoices {
public:
    explicit SdlVoices(SoundSystem::PathOf pathOf) : m_voices(pathOf) {}

    std::optional<VoiceId> play(const QString &file, bool loop, double volume, Finished finished) override
    {
        // Nothing comes back both when the voice can't start and when the answer takes longer than
        // the thread's patience.
        return m_voices.askInHaste([=, finished = callBack(this, std::move(finished))](MixerVoices &voices) {
            return voices.play(file, loop, volume, finished);
        });
    }
    void stop(VoiceId id) override
    {
        m_voices.post([=](MixerVoices &voices) { voices.stop(id); });
    }
    void setPaused(VoiceId id, bool paused) override
    {
        m_voices.post([=](MixerVoices &voices) { voices.setPaused(id, paused); });
    }
    void setVolume(VoiceId id, double volume) override
    {
        m_voices.post([=](MixerVoices &voices) { voices.setVolume(id, volume); });
    }
    bool isPlaying(VoiceId id) const override
    {
        // No answer in time counts as not playing.
        return m_voices.askInHaste([=](MixerVoices &voices) { return voices.isPlaying(id); });
    }

private:
    OnSdlThread<MixerVoices> m_voices;
};

class SdlHeadset : public QObject, public Headset {
public:
    // No answer in time counts as no microphone.
    bool hasMicrophone() override { return m_headset.askInHaste(std::mem_fn(&Headset::hasMicrophone)); }
    void startRecording() override { m_headset.post(std::mem_fn(&Headset::startRecording)); }
    void stopRecording(Recorded recorded) override
    {
        // Returns before the recording has ended; the samples reach `recorded` later through the
        // event loop of the application's thread.
        m_headset.post(
            [recorded = callBack(this, std::move(recorded))](Headset &headset) { headset.stopRecording(recorded); });
    }
    void play(const QByteArray &samples) override
    {
        m_headset.post([=](Headset &headset) { headset.play(samples); });
    }
    void stopPlaying() override { m_headset.post(std::mem_fn(&Headset::stopPlaying)); }

private:
    OnSdlThread<MixerHeadset> m_headset;
};

} // namespace

// Its openPlayer() gives a player even without a loudspeaker, not null.
class SdlPlugin : public QObject, public SoundSystem {
    Q_OBJECT
    Q_PLUGIN_METADATA(IID "velkora.SoundSystem")
    Q_INTERFACES(SoundSystem)

public:
    std::unique_ptr<AudioOutput> openPlayer(PathOf pathOf) override { return std::make_unique<SdlPlayer>(pathOf); }
    std::unique_ptr<AudioVoices> makeVoices(PathOf pathOf) override { return std::make_unique<SdlVoices>(pathOf); }
    std::unique_ptr<Headset> makeHeadset() override { return std::make_unique<SdlHeadset>(); }
};

#include "SdlPlugin.moc"
