#pragma once

#include "shell/PartBase.h"
#include "table/basics/TableMessages.h"
#include "table/basics/TablePlayer.h"
#include "table/dormant/talk/TalkMarks.h"
#include "table/dormant/talk/VoiceClips.h"
#include "table/dormant/talk/VoiceRoom.h"

class ChatPanelPart;
class TablePart;

struct ChatData {
    QString voiceRoomID; ///< empty for no live talk
};

/// Talk at the table, which is its owner: phrases, emoji, typed lines and voice. Activated with ChatData, it begins
/// with its text panel open. Nothing shows before the server has returned it.
class ChatPart : public PartBase {
    Q_OBJECT
    QML_MADE_IN_CPP
    Q_PROPERTY(TalkMarks *bubbles READ bubbles CONSTANT)
    Q_PROPERTY(TalkMarks *faces READ faces CONSTANT)
    Q_PROPERTY(TalkMarks *speakers READ speakers CONSTANT)
    Q_PROPERTY(VoiceRoom *voice READ voice CONSTANT)
    Q_PROPERTY(bool chatButtonShown MEMBER m_chatButtonShown NOTIFY buttonsChanged)

public:
    static constexpr char id[] = "ChatPart";

    explicit ChatPart(PartBase *owner);

    TalkMarks *bubbles() { return &m_bubbles; }
    TalkMarks *faces() { return &m_faces; }
    TalkMarks *speakers() { return &m_speakers; }
    VoiceRoom *voice() { return &m_voice; }
    VoiceClips &clips() { return m_clips; }
    ChatPanelPart &panel() { return *m_panel; }
    TablePlayer getPlayerInfo(SeatNumber seat) const;
    /// The key of the phrases that a player of this sex says.
    static QString phrasesKey(qint64 sex);
    /// What is said at these places opens to the left.
    Q_INVOKABLE bool isOnRight(int place) const
    {
        return place == RoomConfig::DownSeat || place == RoomConfig::FrontSeat;
    }

    // Panels and buttons
    void showChatType(int type); ///< a ChatPanelPart::Type
    void hideSz();
    void showVoice() { m_voice.setShown(true); }
    void hideVoice() { m_voice.setShown(false); }
    void hideSzBtn();
    void setChatBtnStat(bool shown);

    // Saying
    /// False without a connection.
    bool sendTalkingInGameMsg(int msgType, std::optional<int> msgNo = {}, const QString &msgText = {},
                              const QByteArray &audio = {}, int audioLenth = 0);
    void recordVoiceTouchDown() { m_clips.recordVoiceTouchDown(); }
    void recordVoiceTouchUp() { m_clips.recordVoiceTouchUp(); }
    /// Ends live talk and any recording, and gives the game its sound back.
    void exitVoiceRoom();

    // Showing. A place outside 1 to 5 shows nothing.
    /// A bubble, in place of the one there. It sends nothing.
    void sendText(const QString &text, int place, bool withVoice, qint64 sex);
    void showFaceWithIndex(qint64 faceId, int place);
    void playAudioMsg(const game_pb::TalkingInGameMsg &message);
    /// The same, a moment later.
    void delayCallMsg(const game_pb::TalkingInGameMsg &message);
    /// `sprite` is a HeadPicture, which fetches what it shows. Without an address it stays as it is.
    static void loadImgToSprite(QObject &sprite, const QString &url);

public slots:
    /// The chat button has no action: panels are opened by the owner.
    void ChatClick();

signals:
    void buttonsChanged();

private:
    void prepare(const std::any &data) override;
    void onActivate() override;
    void onDeactivate() override;
    void recTalkingInGameMsg(const game_pb::TalkingInGameMsg &message);
    int placeOf(const game_pb::TalkingInGameMsg &message) const;

    TablePart &m_table;
    ChatPanelPart *const m_panel;
    TalkMarks m_bubbles{4s};
    TalkMarks m_faces{3600ms};
    TalkMarks m_speakers{5600ms};
    VoiceRoom m_voice{*this};
    VoiceClips m_clips{*this};
    ChatData m_data;
    bool m_chatButtonShown = true;
};
