/*
 * Records the player's own clips and plays all clips through the VoiceChat service. A touch down
 * sets m_recording and starts the service; a touch up only asks it to finish. The clip then
 * arrives in onRecordVoiceEnd, which plays and lists it, emits `recorded` for sending and clears
 * the flag. Clips of others enter through play, which writes them to a file first, as the service
 * plays from a path.
 */
#include "table/dormant/talk/VoiceClips.h"

#include "device/NativeBridge.h"
#include "device/audio/AudioManager.h"
#include "device/audio/VoiceClip.h"
#include "device/social/VoiceChat.h"
#include "model/Clock.h"
#include "model/WholeFile.h"
#include "model/account/GameUser.h"
#include "shell/MyApp.h"
#include "shell/PartBase.h"
#include "table/basics/TableLog.h"

#include <QDir>
#include <QRandomGenerator>
#include <QtMath>

VoiceClips::VoiceClips(PartBase &part) : m_part(part)
{
    connect(&service(), &VoiceChat::nativeOnRecordVoiceEnd, this, &VoiceClips::onRecordVoiceEnd);
}

void VoiceClips::recordVoiceTouchDown()
{
    if (m_recording || !m_part.isActivate())
        return;
    setRecording(true);
    service().recordVoiceTouchDown(quint32(m_part.app().getGameUser().uid()));
}

void VoiceClips::recordVoiceTouchUp()
{
    // m_recording stays set until the service reports the end; cleared here, it would make
    // onRecordVoiceEnd discard the clip.
    if (m_recording)
        service().recordVoiceTouchUp();
}

void VoiceClips::stop()
{
    if (!m_recording)
        return;
    // Cleared before the recording is dropped, so that an end reported because of it is ignored.
    setRecording(false);
    service().dropRecording();
}

bool VoiceClips::play(const QByteArray &clip)
{
    const double seconds = VoiceClip::secondsOf(clip); // what its sender says of its length doesn't count
    if (seconds <= 0)
        return false;
    const QString path = newFilePath();
    if (!VoiceChat::saveFile(path, clip)) {
        qCWarning(lcTable, "play audio msg save file fail");
        return false;
    }
    service().playRecordAudio(m_part.app().getAudioModule(), path, seconds);
    // Rounded up: 2.3 seconds are listed as 3.
    voiceListAddCell({.voice_path = path, .voice_lenth = qCeil(seconds)});
    return true;
}

void VoiceClips::playRecord(int index)
{
    if (index < 0 || index >= m_records.size())
        return;
    const QString &path = m_records[index].voice_path;
    // The length is taken from the file again, since the record has only whole seconds.
    service().playRecordAudio(m_part.app().getAudioModule(), path, VoiceClip::secondsOf(readWholeFile(path)));
}

VoiceChat &VoiceClips::service() const
{
    return m_part.app().bridge().voice();
}

void VoiceClips::setRecording(bool recording)
{
    m_recording = recording;
    m_part.app().getAudioModule().setRecording(recording);
}

void VoiceClips::onRecordVoiceEnd(const QString &vpath, double vlen)
{
    if (!m_recording)
        return; // that of another table's chat
    // From the file itself: the service hands back the bytes of the latest clip only, which may be another player's.
    if (const QByteArray clip = vlen > 0 ? readWholeFile(vpath) : QByteArray(); !clip.isEmpty()) {
        service().playRecordAudio(m_part.app().getAudioModule(), vpath, vlen);
        voiceListAddCell({.isme = true, .voice_path = vpath, .voice_lenth = int(vlen)});
        emit recorded(clip, qCeil(vlen));
    }
    // Also reached when the clip is empty or unreadable, or the game would stay silent.
    setRecording(false);
}

QString VoiceClips::newFilePath() const
{
    // The random number keeps clips saved within the same second apart.
    const QString name = QString("audio_%1_%2_%3.spx")
                             .arg(Clock::secondsSinceEpoch())
                             .arg(QRandomGenerator::global()->generate())
                             .arg(m_part.app().getGameUser().uid());
    return QDir(m_part.app().dataFolder()).filePath(name);
}
