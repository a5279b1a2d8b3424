/*
 * Plays each voice with a QMediaPlayer of its own, kept in a map under a rising id. play() enters
 * the voice and starts a round; the player's signals then lead to followPlayer(), which starts the
 * next round of a loop or removes the voice and reports its end. stop() only erases the voice, so
 * its callback isn't called.
 */
#include "device/multimedia/MultimediaVoices.h"

#include <QAudioDevice>
#include <QAudioOutput>
#include <QMediaDevices>
#include <QMediaPlayer>

MultimediaVoices::MultimediaVoices(SoundSystem::PathOf pathOf) : m_pathOf(pathOf) {}
MultimediaVoices::~MultimediaVoices() = default;

std::optional<VoiceId> MultimediaVoices::play(const QString &file, bool loop, double volume, Finished finished)
{
    if (QMediaDevices::audioOutputs().isEmpty())
        return {};
    // Ids start at 1 and aren't used again, so a late signal of an erased voice finds nothing.
    m_voices[++m_lastId] = {file, loop, volume, std::move(finished)};
    startRound(m_lastId);
    return m_lastId;
}

void MultimediaVoices::stop(VoiceId id)
{
    m_voices.erase(id);
}

void MultimediaVoices::setPaused(VoiceId id, bool paused)
{
    if (const auto voice = m_voices.find(id); voice != m_voices.end()) {
        voice->second.paused = paused;
        voice->second.steerPlayer();
    }
}

void MultimediaVoices::setVolume(VoiceId id, double volume)
{
    if (const auto voice = m_voices.find(id); voice != m_voices.end()) {
        voice->second.volume = volume;
        voice->second.steerPlayer();
    }
}

bool MultimediaVoices::isPlaying(VoiceId id) const
{
    return m_voices.contains(id) && !m_voices.at(id).paused;
}

void MultimediaVoices::Voice::steerPlayer() const
{
    if (player->mediaStatus() == QMediaPlayer::EndOfMedia)
        return; // it would start again
    player->audioOutput()->setVolume(float(volume));
    if (paused)
        player->pause();
    else
        player->play();
}

/// A new player for each round: one that seeks back to the start often stands still for good.
void MultimediaVoices::startRound(VoiceId id)
{
    Voice &voice = m_voices.at(id);
    voice.player = std::make_unique<QMediaPlayer>();
    QMediaPlayer *player = voice.player.get();
    player->setAudioOutput(new QAudioOutput(player));
    const auto follow = [this, id] { followPlayer(id); };
    // Queued, because followPlayer() may destroy the very player that sends the signal. It also
    // keeps `finished` from being called before play() has returned the id.
    connect(player, &QMediaPlayer::mediaStatusChanged, this, follow, Qt::QueuedConnection);
    connect(player, &QMediaPlayer::errorOccurred, this, follow, Qt::QueuedConnection);
    player->setSource(QUrl::fromLocalFile(m_pathOf(voice.file)));
    voice.steerPlayer();
}

void MultimediaVoices::followPlayer(VoiceId id)
{
    if (!m_voices.contains(id))
        return;
    const Voice &voice = m_voices.at(id);
    const bool failed = voice.player->error() != QMediaPlayer::NoError;
    if (!failed && voice.player->mediaStatus() != QMediaPlayer::EndOfMedia)
        return;
    // A loop that failed ends like any other voice; a new round would fail again and again.
    if (voice.loop && !failed) {
        startRound(id);
        return;
    }
    // A copy, since stop() destroys the voice to which the reference leads. The voice is gone
    // before the call, so the callback may start or stop voices here.
    const Finished finished = voice.finished;
    stop(id);
    if (finished)
        finished(id);
}
