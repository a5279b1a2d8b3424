#include "device/social/VoiceChat.h"

#include "device/CallLater.h"
#include "device/audio/AudioManager.h"
#include "device/storage/WholeFile.h"

void VoiceChat::playRecordAudio(AudioManager &audio, const QString &path, double seconds, QObject *context,
                                FileCallback callback)
{
    audio.autoResume(seconds);
    loadFile(path, context, std::move(callback));
    play(path, seconds);
}

void VoiceChat::loadFile(const QString &path, QObject *context, FileCallback callback)
{
    const quint64 load = ++m_lastLoad;
    if (!callback)
        return;
    callLater(this, context, [=, this] {
        if (load == m_lastLoad)
            callback(readWholeFile(path));
    });
}

bool VoiceChat::saveFile(const QString &path, const QByteArray &data)
{
    return writeWholeFile(path, data);
}
