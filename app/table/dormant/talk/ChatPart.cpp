/*
 * Sends what the player says and shows what the server returns. Each message leaves through
 * sendTalkingInGameMsg; those that arrive come to recTalkingInGameMsg, which picks the method for
 * their type and translates the sender's seat into a place on the screen. Bubbles, faces and
 * speaking icons are TalkMarks that expire by themselves. Live talk is left to VoiceRoom and
 * recorded clips to VoiceClips, both of which follow this part's activation.
 */
#include "table/dormant/talk/ChatPart.h"

#include "device/audio/AudioManager.h"
#include "kyd_game_message.pb.h"
#include "model/texts/LangUtil.h"
#include "protocol/MsgDef.h"
#include "protocol/TableTalk.h"
#include "shell/MyApp.h"
#include "table/TablePart.h"
#include "table/basics/TableLog.h"
#include "table/dormant/talk/ChatPanelPart.h"

using game_pb::TalkingInGameMsg;
using MsgDef::MSG_TALKING_IN_GAME;

namespace {

constexpr Milliseconds clipDelay = 200ms;
constexpr qsizetype longestBubble = 200; // more than it shows; a frame full of text would take seconds to lay out

} // namespace

ChatPart::ChatPart(PartBase *owner)
    : PartBase(owner), m_table(*static_cast<TablePart *>(owner)), m_panel(new ChatPanelPart(*this))
{
    setLayout("Table/ChatLayer", Place::Fixed);
    listen<TalkingInGameMsg>(MSG_TALKING_IN_GAME, &ChatPart::recTalkingInGameMsg);
    connect(m_table.turn(), &TurnClock::ownTurnBegan, this, &ChatPart::hideSz);
    // A finished own recording goes out as a Clip message, without number or text.
    connect(&m_clips, &VoiceClips::recorded, this, [this](const QByteArray &clip, int seconds) {
        sendTalkingInGameMsg(TableTalk::Clip, {}, {}, clip, seconds);
    });
}

TablePlayer ChatPart::getPlayerInfo(SeatNumber seat) const
{
    return m_table.seats()->getPlayerInfo(seat);
}

QString ChatPart::phrasesKey(qint64 sex)
{
    // The voice in sendText is chosen by the same speakerOf, so the words and the speaker agree.
    return TableVoices::speakerOf(sex) == Speaker::Man ? "chatstr.1" : "chatstr.0";
}

void ChatPart::showChatType(int type)
{
    m_panel->showSelectChatType(type);
}

void ChatPart::hideSz()
{
    m_panel->deactivate();
}

void ChatPart::hideSzBtn()
{
    m_chatButtonShown = false;
    emit buttonsChanged();
}

void ChatPart::setChatBtnStat(bool shown)
{
    m_voice.setShown(shown);
    m_chatButtonShown = shown;
    emit buttonsChanged();
}

bool ChatPart::sendTalkingInGameMsg(int msgType, std::optional<int> msgNo, const QString &msgText,
                                    const QByteArray &audio, int audioLenth)
{
    TalkingInGameMsg message;
    message.set_playerindex(m_table.getSelfPlayerIndex());
    message.set_msgtype(msgType);
    // Face 0 and row 0 are real numbers, so "none" is an empty optional and leaves the field
    // unset.
    if (msgNo)
        message.set_msgno(*msgNo);
    message.set_msgtext(msgText.toStdString());
    message.set_audio(audio.toStdString());
    message.set_audiolenth(audioLenth);
    return m_table.line().send(message, MSG_TALKING_IN_GAME);
}

void ChatPart::exitVoiceRoom()
{
    m_clips.stop();
    m_voice.exitVoiceRoom();
}

// The voice is found by looking the text up among the phrases of the sender's sex. A text that
// isn't one of them gives 0 and stays silent.
void ChatPart::sendText(const QString &text, int place, bool withVoice, qint64 sex)
{
    if (text.isEmpty() || !RoomConfig::isSeatOrPlace(place))
        return;
    // TalkMarks::add doesn't replace anything, so without this two bubbles would lie on each
    // other.
    m_bubbles.removeAt(place);
    m_bubbles.add(place, text.left(longestBubble));
    // The sender's language may be another.
    if (const int number = withVoice ? app().texts().numberInAnyLanguage(phrasesKey(sex), text) : 0)
        app().getAudioModule().playVoice(TableVoices::speakerOf(sex), QString("chat-%1").arg(number));
}

void ChatPart::showFaceWithIndex(qint64 faceId, int place)
{
    // The range is checked before the number is narrowed to int; a huge one could otherwise wrap
    // round to a valid face.
    if (faceId >= 0 && faceId < TableTalk::FACE_NUM && RoomConfig::isSeatOrPlace(place))
        m_faces.add(place, int(faceId));
}

void ChatPart::playAudioMsg(const TalkingInGameMsg &message)
{
    const int place = placeOf(message);
    // The place is checked first, so a clip from nowhere isn't played, and a clip that can't be
    // played gets no speaking icon.
    if (RoomConfig::isSeatOrPlace(place) && m_clips.play(QByteArray::fromStdString(message.audio())))
        m_speakers.add(place);
}

void ChatPart::delayCallMsg(const TalkingInGameMsg &message)
{
    // The message is captured as a copy, since the reference may be gone when the delay is over.
    schedulerFuncOnce(clipDelay, [this, message] { playAudioMsg(message); });
}

void ChatPart::loadImgToSprite(QObject &sprite, const QString &url)
{
    if (!url.isEmpty())
        sprite.setProperty("address", url);
}

void ChatPart::ChatClick()
{
    qCInfo(lcTable, "please define click event ChatClick on view ChatLayer");
}

void ChatPart::prepare(const std::any &data)
{
    if (isActivate())
        return restart(data);
    m_data = dataOr<ChatData>(data);
    m_chatButtonShown = true;
    m_clips.setVoiceRecordState(false);
    m_panel->setTyped({});
}

void ChatPart::onActivate()
{
    // onEnter looks at what the last activation left behind, so it comes before start, which
    // resets m_hasJoinRoom and asks for the new room.
    m_voice.onEnter();
    m_voice.start(m_data.voiceRoomID);
    showChatType(ChatPanelPart::TEXT_TYPE);
}

void ChatPart::onDeactivate()
{
    // The order matters: onExit leaves a room only if its name is still stored, which after
    // exitVoiceRoom means that the first attempt was refused.
    exitVoiceRoom();
    m_voice.onExit();
    for (TalkMarks *marks : {&m_bubbles, &m_faces, &m_speakers})
        marks->clear();
}

void ChatPart::recTalkingInGameMsg(const TalkingInGameMsg &message)
{
    // A message of an unknown type is ignored. Only a Phrase asks for a voice; a typed text stays
    // silent even if it has the same words.
    switch (message.msgtype()) {
    case TableTalk::Phrase:
    case TableTalk::TypedText:
        return sendText(QString::fromStdString(message.msgtext()), placeOf(message),
                        message.msgtype() == TableTalk::Phrase, message.playersex());
    case TableTalk::Face:
        return showFaceWithIndex(message.msgno(), placeOf(message));
    case TableTalk::Clip:
        return playAudioMsg(message);
    }
}

int ChatPart::placeOf(const TalkingInGameMsg &message) const
{
    // The result isn't checked here; each method that shows something refuses a place out of
    // range.
    return m_table.seats()->changeSeatToView(message.playerpos());
}
