/*
 * Puts a guest at a table with the chat running and gives tests short ways to use and read it.
 * join() has to come first, as it adds the chat part that the other chat helpers look up. Voice
 * runs through files in the guest's data folder: speak() fills the microphone's, and heard() reads
 * the loudspeaker's.
 */
#pragma once

#include "device/NativeBridge.h"
#include "device/desktop/DesktopVoiceChat.h"
#include "hall/Hall.h"
#include "hall/rooms/Rooms.h"
#include "shell/MyApp.h"
#include "support/FileHeadset.h"
#include "support/Patience.h"
#include "support/RecordedAudio.h"
#include "table/dormant/talk/ChatPanelPart.h"
#include "table/dormant/talk/ChatPart.h"
#include "table/panels/PanelGuest.h"

/// A guest who has the chat open once he is at the table.
class Talker : public PanelGuest {
public:
    using PanelGuest::PanelGuest;

    /// At seat 0 he watches. The panels are closed.
    void join(hall::Room &room, hall::Seat seat, const QString &voiceRoom = {})
    {
        if (seat == 0)
            enter(room);
        else
            settleIn(room, seat);
        table().addPart(ChatPart::id)->activate(ChatData{voiceRoom});
        chat().hideSz();
        settle();
    }
    ChatPart &chat() { return *table().getPart<ChatPart>(ChatPart::id); }
    // The cast is unchecked, so the app's bridge must hold the desktop voice service.
    DesktopVoiceChat &service() { return static_cast<DesktopVoiceChat &>(app().bridge().voice()); }

    QString bubble(int place) { return textOf(QString("chat_p%1").arg(place)); }
    int countMarks()
    {
        return chat().bubbles()->rowCount() + chat().faces()->rowCount() + chat().speakers()->rowCount();
    }
    QStringList spoken() { return audio().effects.filter("chat-"); }

    void speak(const QByteArray &samples) { writeWholeFile(FileHeadset::microphoneIn(dataFolder()), samples); }
    QByteArray heard() { return readWholeFile(FileHeadset::loudspeakerIn(dataFolder())); }
};
