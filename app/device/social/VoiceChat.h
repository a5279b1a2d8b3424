#pragma once

#include "model/Clock.h"

#include <QObject>
#include <optional>

class AudioManager;

/// The phone's voice service: live talk in a room, and recorded messages. Its calls answer with a code.
class VoiceChat : public QObject {
    Q_OBJECT
public:
    enum Code { Ok = 0, NoService = -1, NotInRoom = 0x2001 };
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
    /// A note for callers, of the room that they mean to be in.
    QString getRoomID() const { return m_roomID; }
    void setRoomID(const QString &id) { m_roomID = id; }
    void clearRoomID() { m_roomID.clear(); }

    virtual void recordVoiceTouchDown(quint32 playerId) = 0;
    virtual void recordVoiceTouchUp() = 0;
    /// Plays a message while the game's sound pauses. With a callback, the file's bytes are delivered to it.
    void playRecordAudio(AudioManager &audio, const QString &path, double seconds, QObject *context = nullptr,
                         FileCallback callback = {});
    /// Only one file is waited for: this and playRecordAudio() drop the callback before them.
    void loadFile(const QString &path, QObject *context, FileCallback callback);
    static bool saveFile(const QString &path, const QByteArray &data);

    // Messages that the service itself carries, through its one recording file. Only a phone has it.
    virtual int startRecord() { return NoService; }
    virtual int stopRecord() { return NoService; }
    virtual int uploadFile() { return NoService; }
    virtual int downloadFile(const QString & /*id*/) { return NoService; }
    virtual int playRecordFile() { return NoService; }
    virtual int stopPlayFile() { return NoService; }

signals:
    void joinedRoom();
    void nativeOnRecordVoiceEnd(const QString &path, double seconds);

protected:
    virtual void play(const QString &path, double seconds) = 0;

private:
    QString m_roomID;
    quint64 m_lastLoad = 0;
};
