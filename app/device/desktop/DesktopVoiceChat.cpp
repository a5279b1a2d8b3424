/*
 * Records voice messages and one reusable clip through a headset, and keeps mere state for rooms.
 * Every recording starts in beginRecording() and ends in endRecording(), by request or by the time
 * limit. The headset then delivers the samples, and keepRecording() runs later through the event
 * loop to save, drop or announce them. m_recordingPath marks the recording under way, and the path
 * travels with the samples, so a new one can start before the last is saved.
 */
#include "device/desktop/DesktopVoiceChat.h"

#include "device/audio/VoiceClip.h"
#include "device/desktop/DesktopSound.h"
#include "model/WholeFile.h"

#include <QDir>
#include <QUuid>

DesktopVoiceChat::DesktopVoiceChat(const QString &folder) : m_folder(folder) {}

Headset &DesktopVoiceChat::headset() const
{
    // The choice is made once: if there is no sound system at this moment, NoHeadset stays until
    // setHeadset() replaces it.
    if (!m_headset) {
        SoundSystem *const sound = usableSoundSystem();
        m_headset = sound ? sound->makeHeadset() : std::make_unique<NoHeadset>();
    }
    return *m_headset;
}

int DesktopVoiceChat::joinRoom(const QString &roomName, std::optional<Milliseconds>)
{
    m_room = Room{.name = roomName};
    enterRoom();
    return Ok;
}

int DesktopVoiceChat::quitRoom(const QString &roomName, std::optional<Milliseconds>)
{
    if (!m_room || m_room->name != roomName)
        return NotInRoom;
    m_room.reset();
    return Ok;
}

void DesktopVoiceChat::enterRoom()
{
    if (m_room)
        QMetaObject::invokeMethod(this, &VoiceChat::joinedRoom, Qt::QueuedConnection);
}

void DesktopVoiceChat::recordVoiceTouchDown(quint32 playerId)
{
    const QString name = QString("record_%1_%2.wav").arg(playerId).arg(QUuid::createUuid().toString(QUuid::Id128));
    m_messagePath = QDir(m_folder).filePath(name);
    beginRecording(m_messagePath);
}

void DesktopVoiceChat::dropRecording()
{
    // Noted before the recording ends, because keepRecording() looks here when the samples arrive.
    m_dropped << m_messagePath;
    endRecording();
}

int DesktopVoiceChat::startRecord()
{
    return headset().hasMicrophone() && beginRecording(recordFile()) ? Ok : Failed;
}

int DesktopVoiceChat::stopRecord()
{
    // Only a recording that startRecord() began has this path. With none running, or a message
    // being recorded, nothing is stopped.
    if (m_recordingPath != recordFile())
        return Failed;
    endRecording();
    return Ok;
}

int DesktopVoiceChat::uploadFile()
{
    report(Report::UploadFailed, recordFile());
    return NoService;
}

int DesktopVoiceChat::downloadFile(const QString &id)
{
    report(Report::DownloadFailed, id);
    return NoService;
}

int DesktopVoiceChat::playRecordFile()
{
    const std::chrono::duration<double> length(VoiceClip::secondsOf(readWholeFile(recordFile())));
    // A clip without a length can't be played, and no timer is started for it.
    if (length == 0s) {
        report(Report::PlayFailed, recordFile());
        return Failed;
    }
    play(recordFile(), length.count());
    // The headset doesn't tell when it is done, so the clip's length decides. Rounding up keeps
    // the report from coming early: 1.2345 s becomes 1235 ms.
    m_playingEnd.once(std::chrono::ceil<Milliseconds>(length), [this] { report(Report::Played, recordFile()); });
    return Ok;
}

int DesktopVoiceChat::stopPlayFile()
{
    // Without this the timer would still report the clip as played to its end.
    m_playingEnd.stop();
    headset().stopPlaying();
    return Ok;
}

void DesktopVoiceChat::play(const QString &path, double)
{
    if (const QByteArray samples = VoiceClip::samplesOf(readWholeFile(path)); !samples.isEmpty())
        headset().play(samples);
}

int DesktopVoiceChat::turn(bool Room::*what, bool on)
{
    if (!m_room)
        return NotInRoom;
    (*m_room).*what = on;
    return Ok;
}

QString DesktopVoiceChat::recordFile() const
{
    return QDir(m_folder).filePath("record.wav");
}

bool DesktopVoiceChat::beginRecording(const QString &path)
{
    // Only one recording at a time: a second would take over the path of the first.
    if (!m_recordingPath.isEmpty())
        return false;
    m_recordingPath = path;
    headset().startRecording();
    m_recordingEnd.once(VoiceClip::longest, [this] { endRecording(); });
    return true;
}

void DesktopVoiceChat::endRecording()
{
    if (m_recordingPath.isEmpty())
        return;
    m_recordingEnd.stop();
    // The exchange empties m_recordingPath before the headset is asked, and the callback keeps the
    // old path for itself.
    headset().stopRecording([this, path = std::exchange(m_recordingPath, {})](const QByteArray &samples) {
        // The headset may call back on its own thread. The queued call moves the work to this
        // object's thread, where the members are used.
        QMetaObject::invokeMethod(
            this, [=, this] { keepRecording(path, samples); }, Qt::QueuedConnection);
    });
}

void DesktopVoiceChat::keepRecording(const QString &path, const QByteArray &samples)
{
    // remove() is true only if the path was listed, and it clears the entry in the same step.
    if (m_dropped.remove(path))
        return;
    const QByteArray clip = VoiceClip::fromSamples(samples);
    const double seconds = VoiceClip::secondsOf(clip);
    const bool isKept = seconds > 0 && saveFile(path, clip);
    // A message is always announced, with an empty path and 0 seconds if it wasn't kept. The
    // reusable clip sends no such signal.
    if (path != recordFile())
        emit nativeOnRecordVoiceEnd(isKept ? path : QString(), isKept ? seconds : 0);
    else if (!isKept)
        QFile::remove(path); // or the message before would pass for this one
}
