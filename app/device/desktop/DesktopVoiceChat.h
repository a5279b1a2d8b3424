#pragma once

#include "device/social/VoiceChat.h"

/// Stands in for the voice service: rooms are joined and left, but nothing is recorded and nobody is heard.
class DesktopVoiceChat : public VoiceChat {
public:
    int setAppInfo(const QString &) override { return Ok; }
    void setMode(Mode) override {}
    bool isHasVoiceRecordPermission() const override { return false; }
    void requestVoiceRecordPermission() override {}

    int joinRoom(const QString &roomName, std::optional<Milliseconds>) override
    {
        m_room = roomName;
        QMetaObject::invokeMethod(this, &VoiceChat::joinedRoom, Qt::QueuedConnection);
        return Ok;
    }
    int quitRoom(const QString &roomName, std::optional<Milliseconds>) override
    {
        if (m_room != roomName)
            return NotInRoom;
        m_room.reset();
        return Ok;
    }
    int openMic() override { return roomCode(); }
    int closeMic() override { return roomCode(); }
    int openSpeaker() override { return roomCode(); }
    int closeSpeaker() override { return roomCode(); }

    void recordVoiceTouchDown(quint32) override {}
    void recordVoiceTouchUp() override {}

protected:
    void play(const QString &, double) override {}

private:
    int roomCode() const { return m_room ? Ok : NotInRoom; }

    std::optional<QString> m_room;
};
