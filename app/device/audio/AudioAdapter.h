#pragma once

#include "device/audio/AudioVoices.h"

/// One voice with its own volume and mute. It steers the file that it started last.
class AudioAdapter {
public:
    explicit AudioAdapter(AudioVoices &voices) : m_voices(voices) {}

    /// Nothing if it can't start. The file before plays to its end; one that loops is stopped, as it has none.
    std::optional<VoiceId> play(const QString &filePath, bool loop, AudioVoices::Finished callback = {});
    void stop();
    /// Also forgets the file.
    void release();
    void pause() { setPaused(true); }
    void resume() { setPaused(false); }
    bool isPlaying() const { return m_audioId && m_voices.isPlaying(*m_audioId); }

    double getVolume() const { return m_volume; }
    void setVolume(double volume);
    void setMute(bool muted);

    std::optional<VoiceId> getAudioId() const { return m_audioId; }
    QString getFilePath() const { return m_filePath; }

private:
    void setPaused(bool paused);
    double heardVolume() const { return m_muted ? 0 : m_volume; }

    AudioVoices &m_voices;
    std::optional<VoiceId> m_audioId;
    QString m_filePath;
    bool m_looping = false;
    bool m_muted = false;
    double m_volume = 1;
};
