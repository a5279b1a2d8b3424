/*
 * Holds the part of the voice service that is the same on each device: reading and saving
 * recordings, and passing reports to their handlers. A device's class calls report(), which looks
 * up the one listener for that kind and calls it later from the event loop. The register methods
 * replace the listener before. Joining a room goes by a signal connection instead of the listener
 * table.
 */
#include "device/social/VoiceChat.h"

#include "device/CallLater.h"
#include "device/audio/AudioManager.h"
#include "model/WholeFile.h"

void VoiceChat::playRecordAudio(AudioManager &audio, const QString &path, double seconds, QObject *context,
                                FileCallback callback)
{
    audio.autoResume(seconds);
    // Called even without a callback, since it also cancels a load that is still waiting.
    loadFile(path, context, std::move(callback));
    play(path, seconds);
}

void VoiceChat::loadFile(const QString &path, QObject *context, FileCallback callback)
{
    // Each call takes a new number, and a waiting load delivers only if its number is still the
    // latest. If load 1 waits and load 2 is asked for, m_lastLoad is 2 and the first callback is
    // dropped. The count goes up before the check for a callback, so a call without one cancels
    // too.
    const quint64 load = ++m_lastLoad;
    if (!callback)
        return;
    callLater(this, context, [=, this] {
        // The file is read only now, so a load that was overtaken costs no reading.
        if (load == m_lastLoad)
            callback(readWholeFile(path));
    });
}

bool VoiceChat::saveFile(const QString &path, const QByteArray &data)
{
    return writeWholeFile(path, data);
}

void VoiceChat::registerVoiceJoinRoomHandler(QObject *context, std::function<void()> handler)
{
    // Without this the old handler would run beside the new one. A call with no context or no
    // handler just ends the old connection.
    disconnect(m_joinHandler);
    if (context && handler)
        m_joinHandler = connect(this, &VoiceChat::joinedRoom, context, std::move(handler));
}

void VoiceChat::registerScriptMemberStatusChanged(QObject *context, Handler handler)
{
    m_listeners[Report::MemberStatus] = {context, std::move(handler)};
}

void VoiceChat::registerScriptApplyMessageKeyHandler(QObject *context, Handler handler)
{
    m_listeners[Report::MessageKey] = {context, std::move(handler)};
}

void VoiceChat::registerScriptUploadFileHanlder(QObject *context, Handler handler)
{
    m_listeners[Report::Uploaded] = {context, std::move(handler)};
}

void VoiceChat::registerScriptUploadFailHandler(QObject *context, Handler handler)
{
    m_listeners[Report::UploadFailed] = {context, std::move(handler)};
}

void VoiceChat::registerScriptDownloadFileHandler(QObject *context, Handler handler)
{
    m_listeners[Report::Downloaded] = {context, std::move(handler)};
}

void VoiceChat::registerScriptDownloadFileFailHandler(QObject *context, Handler handler)
{
    m_listeners[Report::DownloadFailed] = {context, std::move(handler)};
}

void VoiceChat::registerScriptPlayRecordHandler(QObject *context, Handler handler)
{
    m_listeners[Report::Played] = {context, std::move(handler)};
}

void VoiceChat::registerScriptPlayRecordFailHandler(QObject *context, Handler handler)
{
    m_listeners[Report::PlayFailed] = {context, std::move(handler)};
}

void VoiceChat::report(Report what, const QString &subject)
{
    callLater(this, this, [=, this] {
        // The listener is looked up when the call runs, so one registered after report() still
        // gets it. It is a copy, so the handler may register another in its place while it runs. A
        // context that was destroyed reads as null here, and the report is dropped.
        if (const Listener listener = m_listeners[what]; listener.context && listener.handler)
            listener.handler(subject);
    });
}
