/*
 * Lets guests talk at a table by phrases, faces, typed text and voice clips, and checks what each
 * of them sees and hears. What a guest says goes to the hall, which checks it, fills in who spoke
 * and passes it on to the room, the speaker included. The tests enter this path at different
 * points: through the chat panel, by push() straight to a guest's app, or by sending straight to
 * the hall. Time is moved by pass(), so the moments at which marks and silence end are exact.
 */
#include "Talker.h"
#include "device/audio/VoiceClip.h"
#include "hall/Levers.h"
#include "kyd_game_message.pb.h"
#include "model/account/GameUser.h"
#include "model/texts/LangUtil.h"
#include "net/SocketManager.h"
#include "protocol/MsgDef.h"
#include "protocol/TableOperations.h"

#include <QDir>

using game_pb::TalkingInGameMsg;
using MsgDef::MSG_TALKING_IN_GAME;

namespace {

constexpr int man = 1;
constexpr int woman = 2;
// A single code point that takes two QChars, so it tells a limit in code points from one in
// QString units.
const QString grin = QString::fromUtf8("\xF0\x9F\x98\x80");

QByteArray samples(double seconds, char sound = 'a')
{
    return QByteArray(qsizetype(seconds * VoiceClip::bytesPerSecond), sound);
}

// The kinds used here are 0 for a ready phrase, 1 for a face chosen by number, 2 for typed text
// and 3 for a voice clip; 4 serves as an unknown one. Seat and number are 64 bits wide, to try
// values that an int can't hold. The length always claims 600, whatever the audio holds.
TalkingInGameMsg talk(qint64 kind, qint64 seat, qint64 number, const QString &text = {}, const QByteArray &audio = {})
{
    TalkingInGameMsg message;
    message.set_msgtype(kind);
    message.set_playerpos(seat);
    message.set_playersex(man);
    message.set_msgno(number);
    message.set_msgtext(text.toStdString());
    message.set_audio(audio.toStdString());
    message.set_audiolenth(600);
    return message;
}

TalkingInGameMsg clipFrom(qint64 seat, const QByteArray &samples)
{
    return talk(3, seat, 0, {}, VoiceClip::fromSamples(samples));
}

} // namespace

class TalkTest : public AtTable {
    Q_OBJECT

    void setSex(Talker &guest, int sex)
    {
        // The hall marks messages with the sex in its account, while the app keeps a copy of its
        // own, so both must change together.
        hall().accounts().change(guest.id, [=](hall::Account &account) { account.sex = sex; });
        guest.app().getGameUser().update([=](Account &account) { account.sex = sex; });
    }

private slots:
    void allThreeSeeWhatIsSaidAtItsSendersPlace()
    {
        Talker asha(hall(), "Asha"), ravi(hall(), "Ravi", {.language = "in-2"}), watcher(hall(), "Mira");
        setSex(asha, woman);
        setSex(ravi, man);
        hall::Room &room = openRoom(asha.id);
        asha.join(room, 2);
        ravi.join(room, 4);
        watcher.join(room, 0);

        // Holds back one message, to show that the click alone draws nothing: her own bubble waits
        // for the hall to send her words back.
        hall().levers().delay(MSG_TALKING_IN_GAME, 1s, 1);
        asha.chat().showChatType(2);
        asha.shot("phrases");
        QVERIFY(asha.sees("quick_txt6") && !asha.sees("face0"));
        QVERIFY(asha.click("quick_txt1"));
        QVERIFY(!asha.sees("ChatPanelLayer"));
        QCOMPARE(asha.countMarks(), 0);
        pass(1s);
        const QString phrase = "Don't look, stay blind!";
        // A place counts from the viewer's own seat, (seat - own + 5) % 5 + 1, so Asha at seat 2
        // is at (2 - 4 + 5) % 5 + 1 = 4 for Ravi. The watcher has no seat and sees the seat
        // numbers.
        QCOMPARE(asha.bubble(1), phrase);
        QCOMPARE(ravi.bubble(4), phrase);
        QCOMPARE(watcher.bubble(2), phrase);
        for (Talker *guest : {&asha, &ravi, &watcher})
            QCOMPARE(guest->spoken(), QStringList{SoundFiles::of(Speaker::Woman, "chat-2")});

        ravi.chat().showChatType(2);
        ravi.shot("phrases_hindi");
        QVERIFY(ravi.click("quick_txt4"));
        // Asha sees the phrase in Ravi's language and still hears its sound. The sounds count from
        // 1, so row 4 is chat-5, as row 1 was chat-2 above.
        QCOMPARE(asha.bubble(3), ravi.app().texts().texts("chatstr.1")[4]);
        QCOMPARE(asha.spoken().last(), SoundFiles::of(Speaker::Man, "chat-5"));

        ravi.chat().showChatType(1);
        ravi.shot("faces");
        QVERIFY(ravi.click("face19"));
        for (const auto &[guest, name] : {std::pair{&asha, "face_p3"}, {&ravi, "face_p1"}, {&watcher, "face_p4"}}) {
            QVERIFY(guest->sees(name));
            QCOMPARE(guest->item(name)->property("name").toString(), "chat/greet");
        }

        asha.chat().showChatType(2);
        QVERIFY(asha.click("input_feild"));
        asha.type(" <b>hi</b> ");
        QVERIFY(asha.click("send_btn"));
        QCOMPARE(asha.bubble(1), " <b>hi</b> ");
        QCOMPARE(ravi.bubble(4), " <b>hi</b> ");
        QCOMPARE(watcher.bubble(2), " <b>hi</b> ");
        // Typed text has no sound, so the count stays at the two phrases.
        QCOMPARE(watcher.spoken().size(), 2);
        QCOMPARE(asha.chat().panel().typed(), "");
    }

    void bubblesReplaceEachOtherAndEmojiOverlap()
    {
        Talker asha(hall(), "Asha");
        hall::Room &room = openRoom(asha.id);
        asha.join(room, 1);
        addBot(room, "Ravi", 2);
        for (const auto &message : {talk(2, 2, 0, "first"), talk(1, 2, 0)})
            push(asha, MSG_TALKING_IN_GAME, message);
        pass(1s);
        for (const auto &message : {talk(2, 2, 0, "second"), talk(1, 2, 1)})
            push(asha, MSG_TALKING_IN_GAME, message);
        QVERIFY(!asha.reads("first"));
        QVERIFY(asha.click("face_p2")); // the head under it takes the touch
        QVERIFY(asha.isOpen(PanelId::PlayerCard));
        asha.pressBack();

        // The faces came at 0 and 1000 ms and last 3600 each, so the first goes at 3600. The
        // second bubble came at 1000, lasts 4000 and goes at 5000; the end of the first one, due
        // at 4000, must not take it away.
        pass(2599ms);
        QCOMPARE(asha.chat().faces()->rowCount(), 2);
        pass(1ms);
        QCOMPARE(asha.chat().faces()->rowCount(), 1);
        pass(1399ms);
        QCOMPARE(asha.bubble(2), "second");
        pass(1ms);
        QCOMPARE(asha.countMarks(), 0);

        // 30 characters, as many as the input field lets through, and wide ones, to strain the
        // bubble's layout.
        for (int seat = 1; seat <= 5; ++seat)
            push(asha, MSG_TALKING_IN_GAME, talk(0, seat, 0, seat == 5 ? "Hi" : QString("WWWW ").repeated(6)));
        push(asha, MSG_TALKING_IN_GAME, talk(1, 4, 6));
        push(asha, MSG_TALKING_IN_GAME, clipFrom(2, samples(1)));
        push(asha, MSG_TALKING_IN_GAME, clipFrom(5, samples(1)));
        asha.shot("bubbles");
        QCOMPARE(asha.overflowingTexts(), QStringList());
    }

    void onlyAnOpenPanelTakesTheBackKey()
    {
        Talker asha(hall(), "Asha");
        asha.settleIn(openRoom(asha.id), 1);
        QVERIFY(asha.table().openPart(ChatPart::id));
        QVERIFY(asha.click("send_btn")); // it begins with the text panel; an empty line isn't sent
        QVERIFY(!asha.sees("ChatPanelLayer"));
        QCOMPARE(hall().levers().count(MSG_TALKING_IN_GAME), 0);

        ChatPart &chat = *asha.part<ChatPart>();
        // Type 1 shows the faces and 2 the text page; with 3 neither is seen. A tap outside closes
        // the panel in each case.
        for (const int type : {1, 2, 3}) {
            chat.showChatType(type);
            QCOMPARE(asha.sees("face0"), type == 1);
            QCOMPARE(asha.sees("send_btn"), type == 2);
            asha.tap(asha.pointIn("TableScene", 0.5, 0.1));
            QVERIFY(!asha.sees("ChatPanelLayer"));
        }
        QVERIFY(asha.click("chat_btn") && !asha.sees("ChatPanelLayer")); // it leads nowhere
        chat.showChatType(2);
        chat.panel().showSelectedPage(1);
        QVERIFY(asha.sees("face0") && !asha.sees("quick_txt0"));
        // The first press closes just the panel and leaves the chat itself; the second one reaches
        // the table.
        asha.pressBack();
        QVERIFY(!asha.sees("ChatPanelLayer") && asha.sees("ChatLayer"));
        QCOMPARE(asha.box(), "");
        asha.pressBack();
        QVERIFY(asha.scene() != "TablePart" || !asha.box().isEmpty());
    }

    void theOwnTurnClosesThePanelAndThirtyCodePointsStay()
    {
        Talker asha(hall(), "Asha");
        hall::Room &room = openRoom(asha.id);
        asha.join(room, 1);
        const hall::UserId bot = addBot(room, "Ravi", 2);
        act(room, asha.id, TableOperations::GAME_START);
        asha.chat().showChatType(2);
        asha.chat().panel().setTyped(grin.repeated(28));
        asha.tap(asha.pointIn("input_feild", 0.5, 0.5));
        // The position counts QChars, two for each of the 28 faces, so this is the end of the
        // text. From there "ab" brings it to 30 code points and "cd" no longer fits.
        asha.item("input_feild")->setProperty("cursorPosition", grin.size() * 28);
        asha.type("abcd");
        const QString typed = grin.repeated(28) + "ab";
        QCOMPARE(asha.textOf("input_feild"), typed);

        QVERIFY(passUntil([&] { return room.state().actor() != 0; }));
        // If the bot is the first to act, it plays blind so that the turn passes on to Asha.
        if (room.state().actor() == bot)
            act(room, bot, TableOperations::GAME_BLIND);
        QVERIFY(asha.awaitTurn());
        QVERIFY(!asha.sees("ChatPanelLayer"));
        asha.chat().showChatType(2);
        QVERIFY(asha.click("send_btn"));
        QCOMPARE(asha.bubble(1), typed);
        asha.shot("own_turn");
    }

    void badInputShowsNothing()
    {
        Talker asha(hall(), "Asha");
        asha.join(openRoom(asha.id), 1);
        const QByteArray clip = VoiceClip::fromSamples(samples(1));
        // Each message breaks a rule. Face 20 is one past the last; 1LL << 32 and (1LL << 32) + 2
        // would become the valid 0 and 2 if cut to 32 bits; one clip is cut to 39 bytes, and
        // another has its first four bytes replaced.
        for (const auto &message :
             {talk(4, 2, 0, "kind"), talk(1, 2, 20), talk(1, 2, -1), talk(1, 2, 1LL << 32), talk(2, 0, 0, "nowhere"),
              talk(0, 6, 0, "A bluff? Against me?"), talk(2, (1LL << 32) + 2, 0, "far"), talk(1, 6, 0),
              clipFrom(0, samples(1)), talk(3, 2, 0, {}, clip.first(39)), talk(3, 2, 0, {}, "OggS" + clip.mid(4))}) {
            push(asha, MSG_TALKING_IN_GAME, message);
            QCOMPARE(asha.countMarks(), 0);
        }
        QVERIFY(asha.heard().isEmpty() && !asha.audio().paused);
        QVERIFY(QDir(asha.dataFolder()).entryList({"audio_*"}).isEmpty());

        // The words are shown but not spoken: talk() makes the sender a man, and neither text has
        // a sound for him.
        for (const QString text : {"In no list", "Don't look, stay blind!"}) { // the second is a woman's
            push(asha, MSG_TALKING_IN_GAME, talk(0, 2, 1, text));
            QCOMPARE(asha.bubble(2), text);
        }
        push(asha, MSG_TALKING_IN_GAME, talk(2, 2, 0, "A bluff? Against me?"));
        QCOMPARE(asha.spoken(), QStringList());
        // 12000 characters that never went through the hall's checks: the app itself cuts them,
        // but still shows the beginning.
        push(asha, MSG_TALKING_IN_GAME, talk(2, 2, 0, QString("flood ").repeated(2000)));
        QVERIFY(asha.bubble(2).startsWith("flood") && asha.bubble(2).size() < 1000);

        const QString away = asha.dataFolder() + "-away";
        QVERIFY(QDir().rename(asha.dataFolder(), away));
        // With the folder gone the clip can't be saved. ignoreMessage() also demands the warning:
        // without it the test fails.
        QTest::ignoreMessage(QtWarningMsg, "play audio msg save file fail");
        push(asha, MSG_TALKING_IN_GAME, clipFrom(2, samples(1)));
        QVERIFY(QDir().rename(away, asha.dataFolder()));
        QVERIFY(!asha.sees("speaking_p2") && !asha.audio().paused);
    }

    void theHallSaysWhoSpokeAndKeepsItsLimits()
    {
        Talker asha(hall(), "Asha"), watcher(hall(), "Mira");
        setSex(asha, woman);
        hall::Room &room = openRoom(asha.id);
        asha.join(room, 3);
        watcher.join(room, 0);
        QList<TalkingInGameMsg> passed;
        watcher.app().getNetManager().registerMsgListener<TalkingInGameMsg>(
            MSG_TALKING_IN_GAME, [&](const TalkingInGameMsg &message, const Frame &) { passed << message; }, this);
        const auto say = [](Talker &guest, const TalkingInGameMsg &message) {
            // Goes straight to the hall, so its own checks are tested and not those of the panel.
            guest.table().line().send(message, MSG_TALKING_IN_GAME);
            settle();
        };

        say(watcher, talk(2, 1, 0, "unseated"));
        // Several stand one step past a limit: face 20 after 19, 31 code points after 30, 39 bytes
        // before 40, and one byte over 512 KiB.
        for (const auto &message :
             {talk(4, 1, 0, "kind"), talk(0, 1, 7, "row"), talk(0, 1, 0, QString(101, 'x')), talk(1, 1, 20),
              talk(1, 1, -1), talk(2, 1, 0), talk(2, 1, 0, grin.repeated(31)), talk(3, 1, 0, {}, QByteArray(39, 'x')),
              talk(3, 1, 0, {}, QByteArray(512 * 1024 + 1, 'x'))})
            say(asha, message);
        // The one message that passes is sent last, so that its arrival shows the others were
        // dropped. The hall replaces the claimed player, seat and sex with the sender's own, cuts
        // the length from 600 to 15 and removes the text.
        TalkingInGameMsg forged = talk(3, 1, 0, "stowaway", QByteArray(40, 'x'));
        forged.set_playerindex(watcher.id);
        say(asha, forged);

        QVERIFY(waitFor([&] { return !passed.isEmpty(); }));
        QCOMPARE(passed.size(), 1);
        QCOMPARE(passed[0].playerindex(), asha.id);
        QCOMPARE(passed[0].playerpos(), 3);
        QCOMPARE(passed[0].playersex(), woman);
        QCOMPARE(passed[0].audiolenth(), 15);
        QVERIFY(passed[0].msgtext().empty());
        // The listener writes to a local list, so it has to go before the list does.
        watcher.app().getNetManager().clearMsgListener(this);
    }

    void aClipIsHeardByBothAndSilencesTheGameForItsLength()
    {
        Talker asha(hall(), "Asha"), ravi(hall(), "Ravi");
        hall::Room &room = openRoom(asha.id);
        asha.join(room, 2);
        ravi.join(room, 1);
        asha.speak(samples(2.5));
        QVERIFY(asha.service().isHasVoiceRecordPermission());

        asha.chat().recordVoiceTouchDown();
        push(asha, MSG_TALKING_IN_GAME, clipFrom(1, samples(1, 'r')));
        pass(2500ms);
        QVERIFY(asha.audio().paused); // the end of his clip doesn't end her silence
        asha.chat().recordVoiceTouchUp();
        asha.chat().playAudioMsg(clipFrom(1, samples(1, 'r'))); // nor does this one take the place of hers
        QVERIFY(waitFor([&] { return ravi.sees("speaking_p2"); }));

        QCOMPARE(asha.heard(), samples(2.5));
        QCOMPARE(ravi.heard(), samples(2.5));
        // Place 1 is her own: she hears her clip but gets no speaking mark.
        QVERIFY(!asha.sees("speaking_p1"));
        // 2.5 s are sent as 3, rounded up, and the silence below lasts those 3 s, while her own
        // record says 2.
        QCOMPARE(hall().levers().last<TalkingInGameMsg>(MSG_TALKING_IN_GAME).audiolenth(), 3);
        const VoiceClips::Record own = asha.chat().clips().record_list().last();
        QVERIFY(own.isme && own.voice_lenth == 2);
        QVERIFY(own.voice_path.contains(QString("record_%1_").arg(asha.id)));
        QCOMPARE(readWholeFile(ravi.chat().clips().record_list().last().voice_path), readWholeFile(own.voice_path));
        pass(2999ms);
        QVERIFY(asha.audio().paused && ravi.audio().paused);
        pass(1ms);
        QVERIFY(!asha.audio().paused && !ravi.audio().paused);

        push(ravi, MSG_TALKING_IN_GAME, clipFrom(2, samples(1, 'b'))); // it claims ten minutes
        pass(1s);
        QVERIFY(!ravi.audio().paused);
        ravi.chat().clips().playRecord(0);
        QCOMPARE(ravi.heard(), samples(2.5));
        pass(4600ms);
        QCOMPARE(ravi.countMarks(), 0);
    }

    void clipsOfOneSecondKeepTheirOwnFiles()
    {
        Talker asha(hall(), "Asha");
        asha.join(openRoom(asha.id), 1);
        for (int clip = 0; clip < 31; ++clip)
            asha.chat().delayCallMsg(clipFrom(2, samples(0.01)));
        QVERIFY(asha.heard().isEmpty());
        pass(200ms);
        const VoiceClips &clips = asha.chat().clips();
        // The clips arrived with no time passing between them, so names made of the time and the
        // id alone would have overwritten each other.
        QCOMPARE(QDir(asha.dataFolder()).entryList({QString("audio_*_%1.spx").arg(asha.id)}).size(), 31);
        // The full list keeps all 31, but voiceList() holds the latest 30, so it begins with the
        // second record.
        QCOMPARE(clips.voiceList().size(), 30);
        QCOMPARE(clips.voiceList().first().voice_path, clips.record_list()[1].voice_path);
    }

    void everyEndOfARecordingBringsTheSoundBack()
    {
        Talker asha(hall(), "Asha"), ravi(hall(), "Ravi");
        hall::Room &room = openRoom(asha.id);
        asha.join(room, 1);
        ravi.join(room, 2);
        const auto sent = [this] { return hall().levers().count(MSG_TALKING_IN_GAME); };

        QVERIFY(!asha.service().isHasVoiceRecordPermission());
        // The first round has no microphone file; speak({}) at its end leaves an empty one for the
        // second.
        for (const char *why : {"no microphone", "no samples"}) {
            asha.chat().recordVoiceTouchDown();
            QVERIFY2(asha.audio().paused, why);
            asha.chat().recordVoiceTouchUp();
            settle();
            QVERIFY2(!asha.audio().paused && sent() == 0, why);
            asha.speak({});
        }

        asha.speak(samples(20));
        asha.chat().recordVoiceTouchDown();
        // A recording ends by itself after 15 s, so 15 of the 20 s are sent. The release that
        // comes later must not send them again.
        pass(15s);
        QVERIFY(waitFor([&] { return ravi.heard() == samples(15); }));
        pass(15s);
        QVERIFY(!asha.audio().paused);
        asha.chat().recordVoiceTouchUp();

        // One that is thrown away leaves nothing, and doesn't go out in the next one's name.
        asha.chat().recordVoiceTouchDown();
        asha.chat().exitVoiceRoom();
        asha.speak(samples(1, 'n'));
        asha.chat().recordVoiceTouchDown();
        asha.chat().recordVoiceTouchUp();
        QVERIFY(waitFor([&] { return ravi.heard() == samples(1, 'n'); }));
        pass(1s);

        asha.chat().recordVoiceTouchDown();
        asha.app().exitSubGame();
        settle();
        QVERIFY(!asha.audio().paused);
        pass(15s);
        // These are the 15 s clip and the 'n' clip. The recordings that were thrown away or broken
        // off by leaving were neither sent nor kept as files.
        QCOMPARE(sent(), 2);
        QCOMPARE(QDir(asha.dataFolder()).entryList({"record_*"}).size(), 2);
    }
};

QTEST_MAIN(TalkTest)
#include "TalkTest.moc"
