/*
 * Joins and leaves the voice room and switches speaker and microphone in it. A join is only a
 * request: the service reports its success later, and then the speaker is opened and the room
 * stored in m_voiceRoomID. A switch that is answered with NotInRoom asks for the stored room again
 * and is repeated once that joining is reported. The two switch flags are raised only after the
 * service has answered Ok.
 */
#include "table/dormant/talk/VoiceRoom.h"

#include "device/NativeBridge.h"
#include "device/audio/AudioManager.h"
#include "device/social/VoiceChat.h"
#include "shell/MyApp.h"
#include "shell/PartBase.h"

namespace {

constexpr double ratioWhileTalking = 0.1;
constexpr Milliseconds tipTime = 1s;

} // namespace

void VoiceRoom::start(const QString &roomName)
{
    service().setMode(VoiceChat::Mode::RealTime);
    m_hasJoinRoom = false;
    setShown(true);
    if (!roomName.isEmpty())
        join(roomName);
}

void VoiceRoom::exitVoiceRoom()
{
    // Also a room whose joining hasn't been reported yet: he would stay in it.
    if (!m_askedRoom.isEmpty()) {
        // The handler goes first, so that a late report can't open the speaker of a room he is
        // leaving.
        service().registerVoiceJoinRoomHandler(nullptr, {});
        // The exchange makes a second call do nothing here. If leaving is refused, m_voiceRoomID
        // stays for onExit to try again.
        if (service().quitRoom(std::exchange(m_askedRoom, {})) == VoiceChat::Ok)
            m_voiceRoomID.clear();
    }
    m_speaker = false;
    m_tips = false;
    // Brings the volume back as well, and its signal also announces the two flags cleared above.
    setMic(false);
}

void VoiceRoom::onEnter()
{
    if (!m_hasJoinRoom && !m_voiceRoomID.isEmpty())
        join(m_voiceRoomID);
}

void VoiceRoom::onExit()
{
    if (!m_voiceRoomID.isEmpty())
        service().quitRoom(m_voiceRoomID);
}

void VoiceRoom::setShown(bool shown)
{
    m_shown = shown;
    emit changed();
}

void VoiceRoom::openVoiceSpeaker()
{
    const int code = service().openSpeaker();
    // This only starts a new request. The code is still NotInRoom, so the method returns below and
    // the flag waits for the repeated call.
    if (code == VoiceChat::NotInRoom)
        openSpeakerFailed();
    if (code != VoiceChat::Ok)
        return;
    m_speaker = true;
    emit changed();
}

void VoiceRoom::closeVoiceSpeaker()
{
    if (service().closeSpeaker() != VoiceChat::Ok)
        return;
    m_speaker = false;
    emit changed();
    if (m_mic) {
        showTip();
        closeVoiceMic();
    }
}

void VoiceRoom::openVoiceMic()
{
    const int code = service().openMic();
    if (code == VoiceChat::NotInRoom)
        openMicFailed();
    if (code != VoiceChat::Ok)
        return;
    setMic(true);
    if (!m_speaker) {
        openVoiceSpeaker();
        showTip();
    }
}

void VoiceRoom::closeVoiceMic()
{
    if (service().closeMic() == VoiceChat::Ok)
        setMic(false);
}

void VoiceRoom::onTouchSpeaker()
{
    m_part.click(Sound::None);
    if (m_speaker)
        closeVoiceSpeaker();
    else
        openVoiceSpeaker();
}

void VoiceRoom::onTouchMic()
{
    m_part.click(Sound::None);
    if (m_mic)
        closeVoiceMic();
    else
        openVoiceMic();
}

VoiceChat &VoiceRoom::service() const
{
    return m_part.app().bridge().voice();
}

void VoiceRoom::join(const QString &roomName)
{
    // The name is stored after the speaker is opened: while none is stored, a NotInRoom there
    // can't set off another request.
    const auto joined = [this, roomName] {
        openVoiceSpeaker();
        m_voiceRoomID = roomName;
    };
    // True means that the request was accepted, not that he is in the room.
    m_hasJoinRoom = ask(roomName, joined) == VoiceChat::Ok;
}

int VoiceRoom::ask(const QString &roomName, std::function<void()> joined)
{
    m_askedRoom = roomName;
    setShown(true);
    // Registered before the request, so that a prompt report finds its handler.
    service().registerVoiceJoinRoomHandler(m_part.whileActive(), std::move(joined));
    return service().joinRoom(roomName);
}

void VoiceRoom::openSpeakerFailed()
{
    if (!m_voiceRoomID.isEmpty())
        ask(m_voiceRoomID, [this] { openVoiceSpeaker(); });
}

void VoiceRoom::openMicFailed()
{
    if (m_voiceRoomID.isEmpty())
        return;
    ask(m_voiceRoomID, [this] {
        // openVoiceMic opens the speaker only if m_speaker is false. Here it is still true from
        // before, so the service has to be told separately.
        if (m_speaker) // it went off in the service when he dropped out of the room
            service().openSpeaker();
        openVoiceMic();
    });
}

void VoiceRoom::setMic(bool on)
{
    m_mic = on;
    AudioManager &audio = m_part.app().getAudioModule();
    audio.setRatio(on ? ratioWhileTalking : 1);
    audio.setMusciRatio(on ? ratioWhileTalking : 1);
    emit changed();
}

void VoiceRoom::showTip()
{
    m_tips = true;
    emit changed();
    m_part.schedulerFuncOnce(tipTime, [this] {
        m_tips = false;
        emit changed();
    });
}
