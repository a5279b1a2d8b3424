#pragma once

#include "model/Clock.h"

#include <QObject>
#include <QPointer>
#include <map>
#include <optional>

class AudioManager;

/// The phone's voice service: live talk in a room, and recorded messages. Its calls answer with a code.
class VoiceChat : public QObject {
    Q_OBJECT
public:
    enum Code { Ok = 0, NoService = -1, Failed = -2, NotInRoom = 0x2001 };
    enum class Mode { RealTime, Messages };
    using FileCallback = std::function<void(const QByteArray &)>;

    /// Registers the player as "GAMEID_USERID".
    virtual int setAppInfo(const QString &openId) = 0;
    virtual void setMode(Mode mode) = 0;
    virtual bool isHasVoiceRecordPermission() const = 0;
    virtual void requestVoiceRecordPermission() = 0;

    virtual int joinRoom(const QString &roomName, std::optional<Milliseconds> timeout = {}) = 0;
    virtual int quitRoom(const QString &roomName, std::optional<Milliseconds> timeout = {}) = 0;
    /// Takes up the room that he is in once more, for a new screen: its joining is reported anew.
    virtual void enterRoom() = 0;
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
    /// Throws the latest message away, even if only its end is still to be reported.
    virtual void dropRecording() = 0;
    /// Plays a message while the game's sound pauses. With a callback, the file's bytes are delivered to it.
    void playRecordAudio(AudioManager &audio, const QString &path, double seconds, QObject *context = nullptr,
                         FileCallback callback = {});
    /// Only one file is waited for: this and playRecordAudio() drop the callback before them.
    void loadFile(const QString &path, QObject *context, FileCallback callback);
    static bool saveFile(const QString &path, const QByteArray &data);

    // Messages that the service itself carries, through its one recording file.
    virtual int startRecord() = 0;
    virtual int stopRecord() = 0;
    virtual int uploadFile() = 0;
    virtual int downloadFile(const QString &id) = 0;
    virtual int playRecordFile() = 0;
    virtual int stopPlayFile() = 0;

    // What the service reports later. Each report has one handler, the latest, for as long as its `context` lives.
    void registerVoiceJoinRoomHandler(QObject *context, std::function<void()> handler);
    /// `subject` is the member, key, file or message id that the report is about.
    using Handler = std::function<void(const QString &subject)>;
    void registerScriptMemberStatusChanged(QObject *context, Handler handler);
    void registerScriptApplyMessageKeyHandler(QObject *context, Handler handler);
    void registerScriptUploadFileHanlder(QObject *context, Handler handler);
    void registerScriptUploadFailHandler(QObject *context, Handler handler);
    void registerScriptDownloadFileHandler(QObject *context, Handler handler);
    void registerScriptDownloadFileFailHandler(QObject *context, Handler handler);
    void registerScriptPlayRecordHandler(QObject *context, Handler handler);
    void registerScriptPlayRecordFailHandler(QObject *context, Handler handler);

signals:
    void joinedRoom();
    /// Follows every recordVoiceTouchDown() but a dropped one; with no path and 0 seconds if no message came of it.
    void nativeOnRecordVoiceEnd(const QString &path, double seconds);

protected:
    enum class Report {
        MemberStatus,
        MessageKey,
        Uploaded,
        UploadFailed,
        Downloaded,
        DownloadFailed,
        Played,
        PlayFailed
    };

    /// Calls the handler from the event loop.
    void report(Report what, const QString &subject);
    virtual void play(const QString &path, double seconds) = 0;

private:
    struct Listener {
        QPointer<QObject> context;
        Handler handler;
    };

    QMetaObject::Connection m_joinHandler;
    std::map<Report, Listener> m_listeners;
    QString m_roomID;
    quint64 m_lastLoad = 0;
};
