/*
 * Checks that the microphone and speaker buttons, the voice service and the game's volume stay in
 * step. A guest joins a table with or without the name of a voice room, the tests press buttons or
 * drop the room behind the chat's back, and switches() puts the service's state into words to
 * compare.
 */
#include "Talker.h"
#include "device/audio/AudioManager.h"

namespace {

/// What is on in the voice service, such as "mic speaker".
QString switches(Talker &guest)
{
    const auto &room = guest.service().room();
    if (!room)
        return "no room";
    return (QString(room->mic ? "mic " : "") + (room->speaker ? "speaker" : "")).trimmed();
}

} // namespace

class VoiceRoomTest : public AtTable {
    Q_OBJECT
private slots:
    void microphoneAndSpeakerFollowEachOther()
    {
        Talker asha(hall(), "Asha");
        asha.join(openRoom(asha.id), 1, "table-7");
        QCOMPARE(switches(asha), "speaker");
        QCOMPARE(asha.service().room()->name, "table-7");

        // The steps build on each other, starting from "speaker". The microphone can't be on
        // without the speaker: switching it on brings the speaker along, and switching the speaker
        // off takes it along, both with a tip. The volume is 0.06 while the microphone is on and
        // 0.6 otherwise.
        const struct {
            const char *button, *on;
            bool tip;
            double volume;
        } steps[]{{"mic_btn", "mic speaker", false, 0.06}, {"mic_btn", "speaker", false, 0.6},
                  {"speaker_btn", "", false, 0.6},         {"mic_btn", "mic speaker", true, 0.06},
                  {"speaker_btn", "", true, 0.6},          {"speaker_btn", "speaker", false, 0.6}};
        for (const auto &step : steps) {
            QVERIFY(asha.click(step.button));
            QCOMPARE(switches(asha), step.on);
            QCOMPARE(asha.audio().effectVolume, step.volume);
            QCOMPARE(asha.audio().musicVolume, step.volume);
            pass(999ms);
            QCOMPARE(asha.reads("Turn on the speaker as well"), step.tip);
            if (step.tip)
                asha.shot("tip");
            pass(1ms);
            QVERIFY(!asha.sees("Text_tips"));
        }

        // A press that is dragged off the button and lifted elsewhere must not switch anything.
        asha.drag(asha.pointIn("speaker_btn", 0.5, 0.5), asha.pointIn("TableScene", 0.5, 0.5));
        asha.lift();
        QCOMPARE(switches(asha), "speaker");

        QVERIFY(asha.click("btn_store") && asha.sees("lang_btn_recharge")); // none of them lies over it
    }

    void aLostRoomIsJoinedAgain()
    {
        Talker asha(hall(), "Asha");
        asha.join(openRoom(asha.id), 1, "table-7");
        asha.service().quitRoom("table-7", {});
        // The chat wasn't told of the loss, so the click has to join the room again and switch on
        // the microphone too.
        QVERIFY(asha.click("mic_btn"));
        QCOMPARE(switches(asha), "mic speaker");

        QVERIFY(asha.click("speaker_btn"));
        asha.service().quitRoom("table-7", {});
        QVERIFY(asha.click("speaker_btn"));
        QCOMPARE(switches(asha), "speaker");
    }

    void withoutANameNothingIsJoined()
    {
        Talker asha(hall(), "Asha");
        asha.join(openRoom(asha.id), 1);
        QVERIFY(asha.click("mic_btn"));
        QCOMPARE(switches(asha), "no room");
        // No room was joined, so the click mustn't lower the volume either.
        QCOMPARE(asha.audio().effectVolume, 0.6);

        asha.chat().hideVoice();
        QVERIFY(!asha.sees("mic_btn") && !asha.sees("speaker_btn") && asha.sees("chat_btn"));
        asha.chat().hideSzBtn();
        QVERIFY(!asha.sees("chat_btn"));
        asha.chat().setChatBtnStat(true);
        QVERIFY(asha.sees("mic_btn") && asha.sees("chat_btn"));

        asha.chat().activate(ChatData{"later"});
        settle();
        QCOMPARE(switches(asha), "speaker");
    }

    void leavingLeavesTheRoomAndRestoresTheVolume()
    {
        Talker asha(hall(), "Asha");
        asha.join(openRoom(asha.id), 1);
        asha.chat().activate(ChatData{"table-7"});
        // The joining is reported only during settle(), after the chat has gone, and must not
        // leave the guest in the room.
        asha.chat().deactivate(); // before the service has reported the joining
        settle();
        QCOMPARE(switches(asha), "no room");

        asha.chat().activate(ChatData{"table-7"});
        asha.chat().hideSz();
        // With the microphone on the volume is down to 0.06, so leaving has something to restore.
        QVERIFY(asha.click("mic_btn"));
        QCOMPARE(switches(asha), "mic speaker");
        asha.app().exitSubGame();
        settle();
        QCOMPARE(switches(asha), "no room");
        QCOMPARE(asha.audio().effectVolume, 0.6);
        QCOMPARE(asha.audio().musicVolume, 0.6);
    }
};

QTEST_MAIN(VoiceRoomTest)
#include "VoiceRoomTest.moc"
