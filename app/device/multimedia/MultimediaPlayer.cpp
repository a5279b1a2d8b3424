/*
 * Plays short effects on a few reusable channels per file, and one piece of music at a time.
 * playEffect() decides whether an effect may sound, start() finds it a channel. Music begins in
 * startMusic(), and followMusicState() alone lets it run or rest. Pausing keeps the wish to loop
 * and the music's player, so that both can go on afterwards.
 */
#include "device/multimedia/MultimediaPlayer.h"

#include <QAudioOutput>
#include <QMediaPlayer>
#include <QSoundEffect>

namespace {

constexpr size_t maxChannels = 4;
constexpr std::chrono::milliseconds shortestRepeat{50}; // five chips at the same instant would clip

std::unique_ptr<QSoundEffect> makeChannel(const QUrl &source)
{
    auto channel = std::make_unique<QSoundEffect>();
    // An effect that is started while its file still loads loses its beginning, which is all of a click.
    const auto restart = [effect = channel.get()] {
        // isPlaying() is already true when play() was called during loading, so this begins such
        // an effect again from the start. One that was merely preloaded stays silent.
        if (effect->isLoaded() && effect->isPlaying())
            effect->play();
    };
    // Connected before the source is set, so that the end of loading can't be missed.
    QObject::connect(channel.get(), &QSoundEffect::loadedChanged, channel.get(), restart, Qt::QueuedConnection);
    channel->setSource(source);
    return channel;
}

} // namespace

MultimediaPlayer::MultimediaPlayer(SoundSystem::PathOf pathOf) : m_pathOf(pathOf) {}
MultimediaPlayer::~MultimediaPlayer() = default;

void MultimediaPlayer::playEffect(const QString &file, bool looping)
{
    Effect &effect = m_effects[file];
    // With a start at 0 ms, a repeat at 30 ms is dropped and one at 60 ms is played. The timer is
    // invalid until the first start, which therefore passes.
    const bool justStarted = effect.sinceStart.isValid() && !effect.sinceStart.hasExpired(shortestRepeat.count());
    if (effect.looping || (justStarted && !looping))
        return;
    // Remembered during a pause too: setPaused(false) then starts a loop, whereas a single effect
    // asked for meanwhile is lost.
    effect.looping = looping;
    if (!m_paused)
        start(file, effect);
}

void MultimediaPlayer::start(const QString &file, Effect &effect)
{
    auto &channels = effect.channels;
    auto channel = std::ranges::find_if(channels, [](const auto &each) { return !each->isPlaying(); });
    if (channel == channels.end()) {
        // With four channels busy, a fifth sound of the same file is left out instead of cutting
        // one off.
        if (channels.size() == maxChannels)
            return;
        channel = channels.insert(channel, makeChannel(urlOf(file)));
    }
    (*channel)->setVolume(float(m_effectVolume));
    (*channel)->setLoopCount(effect.looping ? int(QSoundEffect::Infinite) : 1);
    (*channel)->play();
    // Only a sound that got a channel restarts the clock for playEffect().
    effect.sinceStart.start();
}

void MultimediaPlayer::Effect::silence()
{
    for (const auto &channel : channels)
        channel->stop();
}

void MultimediaPlayer::stopEffect(const QString &file)
{
    Effect &effect = m_effects[file];
    // Cleared so that playEffect() accepts this file again and the end of a pause doesn't revive
    // it.
    effect.looping = false;
    effect.silence();
}

void MultimediaPlayer::stopEffects()
{
    // The names come from the map itself, so stopEffect() inserts nothing while the loop runs over
    // it.
    for (const auto &[file, effect] : m_effects)
        stopEffect(file);
}

void MultimediaPlayer::preloadEffect(const QString &file)
{
    // One channel is enough to have the file loaded; start() adds more when sounds overlap.
    if (auto &channels = m_effects[file].channels; channels.empty())
        channels.push_back(makeChannel(urlOf(file)));
}

void MultimediaPlayer::playMusic(const QString &file)
{
    // A new player for each round: one that seeks back to the start, as setLoops() does, often stands still for good.
    startMusic(file, [this, file] { playMusic(file); });
}

void MultimediaPlayer::playMusicOnce(const QString &file)
{
    startMusic(file, [this] { stopMusic(); });
}

void MultimediaPlayer::startMusic(const QString &file, std::function<void()> atEnd)
{
    // Replacing the player also ends the music before.
    m_music = std::make_unique<QMediaPlayer>();
    m_music->setAudioOutput(new QAudioOutput(m_music.get()));
    const auto onStatus = [this, atEnd = std::move(atEnd)] {
        // The call is queued, so the music may have been stopped or replaced by now: the current
        // player is asked, not the sender.
        if (m_music && m_music->mediaStatus() == QMediaPlayer::EndOfMedia)
            atEnd();
    };
    // Queued, because atEnd() destroys the player, which must not happen while it is still
    // emitting its signal.
    connect(m_music.get(), &QMediaPlayer::mediaStatusChanged, this, onStatus, Qt::QueuedConnection);
    m_music->setSource(urlOf(file));
    followMusicState();
}

void MultimediaPlayer::stopMusic()
{
    m_music.reset();
}

void MultimediaPlayer::setPaused(bool paused)
{
    // A repeated setPaused(false) would otherwise start each loop a second time on another
    // channel.
    if (std::exchange(m_paused, paused) == paused)
        return;
    for (auto &[file, effect] : m_effects) {
        if (paused)
            effect.silence();
        else if (effect.looping)
            start(file, effect);
    }
    followMusicState();
}

void MultimediaPlayer::setVolumes(double effects, double music)
{
    m_effectVolume = effects;
    m_musicVolume = music;
    // Reaches channels that are sounding now; idle ones get the volume again in start().
    for (const auto &[file, effect] : m_effects) {
        for (const auto &channel : effect.channels)
            channel->setVolume(float(effects));
    }
    followMusicState();
}

void MultimediaPlayer::followMusicState()
{
    if (!m_music)
        return;
    // Set before play(), so that music never begins at an outdated volume. As the player is only
    // paused, raising the volume from 0 goes on from the same place.
    m_music->audioOutput()->setVolume(float(m_musicVolume));
    if (m_paused || m_musicVolume == 0) // music that is switched off isn't decoded either
        m_music->pause();
    else
        m_music->play();
}
