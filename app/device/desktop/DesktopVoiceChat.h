#pragma once

#include "device/audio/Headset.h"
#include "device/social/VoiceChat.h"
#include "model/Timer.h"

#include <QSet>

#include <memory>

/// Records and plays messages, as VoiceClip files in `folder`. There is no voice service behind it: rooms and their
/// switches keep their state but carry no sound, and nothing can be uploaded or downloaded.
class DesktopVoiceChat : public VoiceChat {
public:
    explicit DesktopVoiceChat(const QString &folder);

    /// In place of the system's microphone and loudspeaker.
    void setHeadset(std::unique_ptr<Headset> headset) { m_headset = std::move(headset); }

    int setAppInfo(const QString &) override { return Ok; }
    void setMode(Mode) override {}
    bool isHasVoiceRecordPermission() const override { return headset().hasMicrophone(); }
    void requestVoiceRecordPermission() override {}

    int joinRoom(const QString &roomName, std::optional<Milliseconds>) override;
    int quitRoom(const QString &roomName, std::optional<Milliseconds>) override;
    void enterRoom() override;
    int openMic() override { return turn(&Room::mic, true); }
    int closeMic() override { return turn(&Room::mic, false); }
    int openSpeaker() override { return turn(&Room::speaker, true); }
    int closeSpeaker() override { return turn(&Room::speaker, false); }

    struct Room {
        QString name;
        bool mic = false;
        bool speaker = false;
    };
    const std::optional<Room> &room() const { return m_room; }

    void recordVoiceTouchDown(quint32 playerId) override;
    void recordVoiceTouchUp() override { endRecording(); }
    void dropRecording() override;

    int startRecord() override;
    int stopRecord() override;
    int uploadFile() override;
    int downloadFile(const QString &id) override;
    int playRecordFile() override;
    int stopPlayFile() override;

protected:
    void play(const QString &path, double seconds) override;

private:
    Headset &headset() const;
    int turn(bool Room::*what, bool on);
    QString recordFile() const;
    bool beginRecording(const QString &path);
    void endRecording();
    void keepRecording(const QString &path, const QByteArray &samples);

    const QString m_folder;
    std::optional<Room> m_room;
    QString m_recordingPath; ///< empty while nothing is recorded
    QString m_messagePath;   ///< of the latest message
    QSet<QString> m_dropped; ///< messages whose samples are still to come
    Timer m_recordingEnd;
    Timer m_playingEnd;
    mutable std::unique_ptr<Headset> m_headset; ///< made when it is first needed
};
