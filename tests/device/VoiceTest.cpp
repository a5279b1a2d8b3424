/*
 * Checks voice clips and the voice chat without any sound hardware. Service records and plays
 * through a FileHeadset, whose microphone and loudspeaker are files in the test's folder, and
 * opens report() to the tests. Reports reach their handlers through the event loop, so a test has
 * to let it run before it looks at the result. The clock stands still from initTestCase() on and
 * moves only where a test advances it.
 */
#include "../support/FileHeadset.h"
#include "device/audio/VoiceClip.h"
#include "device/desktop/DesktopVoiceChat.h"

#include <QSignalSpy>
#include <QTemporaryDir>
#include <QTest>

namespace {

// 16000 bytes last half a second at two bytes a sample and 16000 samples a second.
const QByteArray halfSecond(16000, 'x');

struct Service : DesktopVoiceChat {
    explicit Service(const QTemporaryDir &folder) : DesktopVoiceChat(folder.path())
    {
        setHeadset(std::make_unique<FileHeadset>(folder.path()));
    }
    using VoiceChat::Report;
    using VoiceChat::report;
};

} // namespace

class VoiceTest : public QObject {
    Q_OBJECT
private slots:
    void initTestCase() { Clock::setStopped(true); }

    void aClipIsAPlainWavOfFifteenSecondsAtMost()
    {
        const QByteArray clip = VoiceClip::fromSamples(halfSecond);
        QCOMPARE(clip.first(44), QByteArray::fromHex("52494646 a43e0000 57415645 666d7420 10000000 0100 0100"
                                                     "803e0000 007d0000 0200 1000 64617461 803e0000"));
        QCOMPARE(VoiceClip::samplesOf(clip), halfSecond);
        QCOMPARE(VoiceClip::secondsOf(clip), 0.5);
        // 31 halves would be 15.5 seconds; what goes beyond 15 is cut off.
        QCOMPARE(VoiceClip::secondsOf(VoiceClip::fromSamples(halfSecond.repeated(31))), 15.0);
    }

    void nothingElseCountsAsAClip()
    {
        const QByteArray clip = VoiceClip::fromSamples(halfSecond);
        // Nothing at all, a header cut short, a header without samples, and clips that are two
        // bytes shorter or longer than their header says.
        QByteArrayList others{{}, clip.first(39), clip.first(44), clip.chopped(2), clip + "xx"};
        // One flipped bit in any byte of the header is enough to refuse the clip.
        for (int at = 0; at < 44; ++at)
            others.emplace_back(clip)[at] ^= 1;
        for (const QByteArray &other : others)
            QCOMPARE(VoiceClip::samplesOf(other), QByteArray());
    }

    void withoutASoundSystemARecordingEndsWithNothing()
    {
        QTemporaryDir folder;
        DesktopVoiceChat voice(folder.path());
        voice.setHeadset(std::make_unique<NoHeadset>());
        QSignalSpy ended(&voice, &VoiceChat::nativeOnRecordVoiceEnd);
        QVERIFY(!voice.isHasVoiceRecordPermission());
        voice.recordVoiceTouchDown(7);
        voice.recordVoiceTouchUp();
        // wait() counts only signals that come after it is called, so the end must be announced
        // from the event loop, not from within recordVoiceTouchUp().
        QVERIFY(ended.wait());
        QCOMPARE(ended.first(), (QVariantList{QString(), 0.0}));
    }

    void eachReportGoesToItsOwnLatestHandler()
    {
        using enum Service::Report;
        // Pairs each report with the method that registers its handler. The values run from 0 to 7
        // in this order, which the expected text relies on.
        const std::pair<Service::Report, void (VoiceChat::*)(QObject *, VoiceChat::Handler)> reports[]{
            {MemberStatus, &VoiceChat::registerScriptMemberStatusChanged},
            {MessageKey, &VoiceChat::registerScriptApplyMessageKeyHandler},
            {Uploaded, &VoiceChat::registerScriptUploadFileHanlder},
            {UploadFailed, &VoiceChat::registerScriptUploadFailHandler},
            {Downloaded, &VoiceChat::registerScriptDownloadFileHandler},
            {DownloadFailed, &VoiceChat::registerScriptDownloadFileFailHandler},
            {Played, &VoiceChat::registerScriptPlayRecordHandler},
            {PlayFailed, &VoiceChat::registerScriptPlayRecordFailHandler}};
        QTemporaryDir folder;
        Service voice(folder);
        auto screen = std::make_unique<QObject>();
        QStringList heard;
        for (const auto &[what, registerHandler] : reports) {
            const QString name = QString::number(int(what));
            (voice.*registerHandler)(screen.get(), [&](const QString &) { heard << "replaced"; });
            (voice.*registerHandler)(screen.get(), [&, name](const QString &subject) { heard << name + subject; });
            voice.report(what, name);
        }
        QTRY_COMPARE(heard.join(' '), "00 11 22 33 44 55 66 77");

        // This report is still on its way when the screen goes, and must be dropped with it: the
        // count stays at 8.
        voice.report(Played, "late");
        screen.reset();
        QCoreApplication::processEvents();
        QCOMPARE(heard.size(), 8);
    }

    void enteringReportsOnlyARoomThatHeIsIn()
    {
        QTemporaryDir folder;
        Service voice(folder);
        int joins = 0;
        // Replaced by the next one. If it were still called, the sum would jump by 100.
        voice.registerVoiceJoinRoomHandler(this, [&] { joins += 100; });
        voice.registerVoiceJoinRoomHandler(this, [&] { ++joins; });
        voice.enterRoom();
        voice.joinRoom("room", {});
        voice.enterRoom();
        QCoreApplication::processEvents();
        // Of the three calls, the first enterRoom() comes before there is a room and reports
        // nothing; otherwise this would be 3.
        QCOMPARE(joins, 2);
    }

    void theServicesOwnFileIsRecordedAndPlayedButNotCarried()
    {
        QTemporaryDir folder;
        Service voice(folder);
        QStringList heard;
        // The text is captured by value, since the inner lambda outlives the call that made it.
        const auto note = [&](const char *what) { return [&heard, what](const QString &) { heard << what; }; };
        voice.registerScriptPlayRecordHandler(this, note("played"));
        voice.registerScriptPlayRecordFailHandler(this, note("unplayed"));
        voice.registerScriptUploadFailHandler(this, note("unsent"));
        voice.registerScriptDownloadFileFailHandler(this, note("unfetched"));
        // There is no microphone file yet, so recording fails, and so does playing, as nothing was
        // recorded.
        QVERIFY(voice.startRecord() != 0);
        QVERIFY(voice.playRecordFile() != 0);

        QVERIFY(writeWholeFile(FileHeadset::microphoneIn(folder.path()), halfSecond));
        QCOMPARE(voice.startRecord(), 0);
        QCOMPARE(voice.stopRecord(), 0);
        // Lets the end of the recording through the event loop before the file is played.
        QCoreApplication::processEvents();
        QCOMPARE(voice.playRecordFile(), 0);
        QCOMPARE(readWholeFile(FileHeadset::loudspeakerIn(folder.path())), halfSecond);
        // The length of the clip. With the clock stopped, "played" would otherwise never be due.
        Clock::advance(500ms);
        // Sending and fetching fail twice over: at once by the result, and later through the
        // handler.
        QVERIFY(voice.uploadFile() != 0);
        QVERIFY(voice.downloadFile("id") != 0);
        QTRY_COMPARE(heard.join(' '), "unplayed played unsent unfetched");
    }
};

QTEST_MAIN(VoiceTest)
#include "VoiceTest.moc"
