#pragma once

#include "model/Clock.h"

#include <QObject>
#include <optional>

class AudioManager;

/// The phone's voice service: live talk in a room, and recorded messages. Its calls answer with a code.
class VoiceChat : public QObject {
    Q_OBJECT
public:
    enum Code { Ok = 0, NotInRoom = 0x2001 };
    enum class Mode { RealTime, Messages };
    using FileCallback = std::function<void(const QByteArray &)>;

    /// Registers the player as "GAMEID_USERID".
    virtual int setAppInfo(const QString &openId) = 0;
    virtual void setMode(Mode mode) = 0;
    virtual bool isHasVoiceRecordPermission() const = 0;
    virtual void requestVoiceRecordPermission() = 0;

    virtual int joinRoom(const QString &roomName, std::optional<Milliseconds> timeout = {}) = 0;
    virtual int quitRoom(const QString &roomName, std::optional<Milliseconds> timeout = {}) = 0;
    virtual int openMic() = 0;
    virtual int closeMic() = 0;
    virtual int openSpeaker() = 0;
    virtual int closeSpeaker() = 0;

    virtual void recordVoiceTouchDown(quint32 playerId) = 0;
    virtual void recordVoiceTouchUp() = 0;
    /// Plays a message while the game's sound pauses. With a callback, the file's bytes are delivered to it.
    void playRecordAudio(AudioManager &audio, const QString &path, double seconds, QObject *context = nullptr,
                         FileCallback callback = {});
    /// Only one file is waited for: this and playRecordAudio() drop the callback before them.
    void loadFile(const QString &path, QObject *context, FileCallback callback);
    static bool saveFile(const QString &path, const QByteArray &data);

signals:
    void joinedRoom();
    void nativeOnRecordVoiceEnd(const QString &path, double seconds);

protected:
    virtual void play(const QString &path, double seconds) = 0;

private:
    quint64 m_lastLoad = 0;
};
