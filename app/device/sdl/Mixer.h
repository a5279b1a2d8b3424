#pragma once

#include <QList>
#include <QTimer>
#include <SDL.h>
#include <SDL_mixer.h>
#include <memory>
#include <optional>

/// SDL's connection to the sound server. It lasts as long as the last of these.
struct SdlAudio {
    SdlAudio();
    ~SdlAudio()
    {
        if (isStarted)
            SDL_QuitSubSystem(SDL_INIT_AUDIO);
    }
    Q_DISABLE_COPY_MOVE(SdlAudio)

    const bool isStarted; ///< false without a loudspeaker
};

/// The loudspeaker: one stream into which all that sounds is mixed. An open one costs processor time, so it closes
/// where there is nothing to hear for some seconds.
class Mixer : public QObject {
    Q_OBJECT

public:
    struct Free {
        void operator()(Mix_Chunk *chunk) const { Mix_FreeChunk(chunk); }
        void operator()(Mix_Music *music) const { Mix_FreeMusic(music); }
    };
    /// A sound. One that is freed falls silent.
    using Chunk = std::unique_ptr<Mix_Chunk, Free>;
    using Music = std::unique_ptr<Mix_Music, Free>; ///< read while it plays

    Mixer();
    ~Mixer() override { close(); }

    /// To be called before anything is loaded or started. False while no sound server answers. One that has come back
    /// gets a new stream; what sounded in the old one is over.
    bool open();
    bool isOpen() const { return m_audio.has_value(); }

    /// Null if the file isn't there or can't be played.
    static Chunk load(const QString &path);
    static Music loadMusic(const QString &path);
    /// False if it can't be started.
    bool play(const Chunk &chunk, bool looping) const;
    /// The channels on which it sounds or is held.
    QList<int> channelsOf(const Chunk &chunk) const;

    static int level(double volume) { return qRound(qBound(0.0, volume, 1.0) * MIX_MAX_VOLUME); }

signals:
    /// The last moment for the music: it ends with the stream.
    void closing();

private:
    void close();

    std::optional<SdlAudio> m_audio;
    QTimer m_silence{this};
};
