#pragma once

#include "shell/QmlElement.h"

#include <QObject>

class PartBase;
class VoiceChat;

/// Live talk: the voice room of a table, and its two switches. Nobody talks without listening, so the microphone
/// takes the speaker on with it and goes off with it.
class VoiceRoom : public QObject {
    Q_OBJECT
    QML_MADE_IN_CPP
    Q_PROPERTY(bool shown MEMBER m_shown NOTIFY changed)
    Q_PROPERTY(bool bSpeaker MEMBER m_speaker NOTIFY changed)
    Q_PROPERTY(bool bMic MEMBER m_mic NOTIFY changed)
    Q_PROPERTY(bool bTips MEMBER m_tips NOTIFY changed)

public:
    explicit VoiceRoom(PartBase &part) : m_part(part) {}

    /// An empty name joins nothing.
    void start(const QString &roomName);
    void exitVoiceRoom();
    /// The layout has come: a room whose joining was refused is tried again.
    void onEnter();
    /// The layout has gone: a room whose leaving was refused is tried again.
    void onExit();
    /// Of the two buttons.
    void setShown(bool shown);

    void openVoiceSpeaker();
    void closeVoiceSpeaker();
    void openVoiceMic();
    void closeVoiceMic();

public slots:
    void onTouchSpeaker();
    void onTouchMic();

signals:
    void changed();

private:
    VoiceChat &service() const;
    void join(const QString &roomName);
    int ask(const QString &roomName, std::function<void()> joined);
    void openSpeakerFailed();
    void openMicFailed();
    void setMic(bool on);
    void showTip();

    PartBase &m_part;
    QString m_askedRoom;   ///< from the request on
    QString m_voiceRoomID; ///< from the service's report on
    bool m_hasJoinRoom = false;
    bool m_shown = true;
    bool m_speaker = false;
    bool m_mic = false;
    bool m_tips = false;
};
