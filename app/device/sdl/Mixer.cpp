#include "device/sdl/Mixer.h"

#include <QLoggingCategory>
#include <chrono>
#include <pulse/error.h>
#include <pulse/simple.h>

using namespace std::chrono_literals;

namespace {

Q_LOGGING_CATEGORY(lcMixer, "velkora.audio.mixer")

constexpr int sampleRate = 44100;
constexpr int speakers = 2;
constexpr int samplesAtOnce = 1024;
constexpr int channels = 64;

/// SDL crashes on a sound server that has none, and Debian 13's leaves threads and files behind when it is refused.
bool hasLoudspeaker()
{
    constexpr pa_sample_spec format{PA_SAMPLE_S16NE, sampleRate, speakers};
    int error = 0;
    pa_simple *const stream = pa_simple_new(nullptr, "Velkora", PA_STREAM_PLAYBACK, nullptr, "Loudspeaker?", &format,
                                            nullptr, nullptr, &error);
    if (stream)
        pa_simple_free(stream);
    else
        SDL_SetError("%s", pa_strerror(error));
    return stream;
}

/// SDL tells once of each stream that has ended with its server.
bool hasLostStream()
{
    bool isLost = false;
    SDL_Event event;
    while (SDL_PeepEvents(&event, 1, SDL_GETEVENT, SDL_AUDIODEVICEREMOVED, SDL_AUDIODEVICEREMOVED) > 0)
        isLost |= event.adevice.which != 0 && !event.adevice.iscapture;
    return isLost;
}

bool isSilent()
{
    return Mix_Playing(-1) == 0 && (!Mix_PlayingMusic() || Mix_PausedMusic());
}

template <typename Loaded>
Loaded loadedFrom(const QString &path, Loaded loaded)
{
    if (!loaded)
        qCWarning(lcMixer) << "can't play" << path << Mix_GetError();
    return loaded;
}

} // namespace

SdlAudio::SdlAudio() : isStarted(hasLoudspeaker() && SDL_InitSubSystem(SDL_INIT_AUDIO) == 0) {}

Mixer::Mixer()
{
    SDL_SetHint(SDL_HINT_AUDIODRIVER, "pulseaudio"); // PipeWire speaks it too; ALSA would take a device for itself
    SDL_SetHint(SDL_HINT_NO_SIGNAL_HANDLERS, "1");   // Ctrl+C is the program's
    SDL_SetHint(SDL_HINT_APP_NAME, "Velkora");
    m_silence.setInterval(5s);
    connect(&m_silence, &QTimer::timeout, this, [this] {
        if (isSilent())
            close();
    });
}

bool Mixer::open()
{
    if (hasLostStream())
        close();
    if (!isOpen()) {
        m_audio.emplace();
        // Without a device's name the server leads the stream to the one that the player has chosen, now and later.
        if (!m_audio->isStarted
            || Mix_OpenAudioDevice(sampleRate, AUDIO_S16SYS, speakers, samplesAtOnce, nullptr, 0) != 0) {
            qCInfo(lcMixer) << "no loudspeaker:" << Mix_GetError();
            m_audio.reset();
            return false;
        }
        Mix_AllocateChannels(channels);
    }
    m_silence.start();
    return true;
}

void Mixer::close()
{
    if (!isOpen())
        return;
    emit closing();
    m_silence.stop();
    Mix_CloseAudio();
    m_audio.reset(); // the connection doesn't outlive its server
}

Mixer::Chunk Mixer::load(const QString &path)
{
    return loadedFrom(path, Chunk(Mix_LoadWAV(qUtf8Printable(path))));
}

Mixer::Music Mixer::loadMusic(const QString &path)
{
    return loadedFrom(path, Music(Mix_LoadMUS(qUtf8Printable(path))));
}

bool Mixer::play(const Chunk &chunk, bool looping) const
{
    return isOpen() && Mix_PlayChannel(-1, chunk.get(), looping ? -1 : 0) >= 0;
}

QList<int> Mixer::channelsOf(const Chunk &chunk) const
{
    QList<int> found;
    for (int channel = 0; isOpen() && channel < channels; ++channel) {
        if (Mix_Playing(channel) && Mix_GetChunk(channel) == chunk.get())
            found << channel;
    }
    return found;
}
