/*
 * Keeps the id of the voice that started last and steers that one alone. Volume and mute are
 * stored here and reach the voices as one number, heardVolume().
 */
#include "device/audio/AudioAdapter.h"

#include <QLoggingCategory>

Q_LOGGING_CATEGORY(lcVoice, "velkora.audio.voice")

std::optional<VoiceId> AudioAdapter::play(const QString &filePath, bool loop, AudioVoices::Finished callback)
{
    qCDebug(lcVoice) << "play at volume" << heardVolume();
    const std::optional<VoiceId> id = m_voices.play(filePath, loop, heardVolume(), std::move(callback));
    if (!id) {
        qCWarning(lcVoice, "AudioAdapter:play - play error: %s", qUtf8Printable(filePath));
        return {};
    }
    // m_looping and m_audioId still describe the file before, so stop() has to come ahead of the
    // new id. A failed start has returned by now and leaves the old file playing.
    if (std::exchange(m_looping, loop))
        stop();
    m_audioId = id;
    m_filePath = filePath;
    return id;
}

void AudioAdapter::stop()
{
    if (const std::optional<VoiceId> id = std::exchange(m_audioId, std::nullopt))
        m_voices.stop(*id);
}

void AudioAdapter::release()
{
    stop();
    m_filePath.clear();
}

void AudioAdapter::setVolume(double volume)
{
    m_volume = volume;
    if (m_audioId)
        m_voices.setVolume(*m_audioId, heardVolume());
}

void AudioAdapter::setMute(bool muted)
{
    m_muted = muted;
    // Sends the volume anew: at 0.5, muting sends 0 and unmuting 0.5 again.
    setVolume(m_volume);
}

void AudioAdapter::setPaused(bool paused)
{
    if (m_audioId)
        m_voices.setPaused(*m_audioId, paused);
}
