/*
 * Plays and records through the real sound code and measures what comes out. SoundServer runs a
 * pulseaudio whose second sink writes to a named pipe; listen() reads it from the event loop and
 * keeps the length of the present silence and the loudest sample. The tests therefore have to wait
 * with functions that run the event loop, or nothing new is heard. init() starts a server before
 * it opens the player, and cleanup() ends them the other way round.
 */
#include "../programs/Program.h"
#include "device/audio/SoundFiles.h"
#include "device/audio/VoiceClip.h"
#include "device/desktop/DesktopSound.h"

#include <QSocketNotifier>
#include <QStandardPaths>
#include <QTemporaryDir>
#include <QTest>
#include <fcntl.h>

namespace {

/// A sound server that nobody hears. Its first loudspeaker is the "screen". What goes to the second, the "phones", is
/// listened to here, and heard by the microphone.
class SoundServer {
public:
    explicit SoundServer(const QTemporaryDir &folder)
    {
        const QString socket = folder.filePath("socket");
        const QString pipe = folder.filePath("phones");
        // If it stayed, the wait below would end at once, before the new server listens.
        QFile::remove(socket); // it was left by the server before
        // With -n the server skips its default script and loads just the modules listed here.
        QStringList options{"-n", "--daemonize=no", "--exit-idle-time=60", "--use-pid-file=no"};
        // The modules load in this order: the microphone needs the monitor of the phones, and the
        // socket comes last, so once it exists the pipe does too. The format of the pipe has to
        // match listen(), which reads 16-bit samples of one channel, and shortestSilence, which
        // counts on 44100 of them a second. The system clock paces the sink, not the speed at
        // which the pipe is emptied.
        for (const QString &module : {
                 QString("null-sink sink_name=screen"),
                 "pipe-sink sink_name=phones format=s16le rate=44100 channels=1 use_system_clock_for_timing=yes file="
                     + pipe,
                 QString("remap-source master=phones.monitor source_name=microphone"),
                 "native-protocol-unix auth-anonymous=1 socket=" + socket,
             })
            options << "-L"
                    << "module-" + module;
        m_program.emplace("pulseaudio", options);

        (void)QTest::qWaitFor([&] { return QFile::exists(socket); });
        // Without O_NONBLOCK, a read from an empty pipe would hold up the event loop. Unbuffered,
        // because the notifier knows nothing of bytes that QFile has read ahead.
        m_pipe.open(::open(QFile::encodeName(pipe), O_RDONLY | O_NONBLOCK), QFile::ReadOnly | QFile::Unbuffered,
                    QFile::AutoCloseHandle);
        m_notifier.emplace(m_pipe.handle(), QSocketNotifier::Read);
        // The notifier is also the context, so the connection ends with it. The lambda holds this,
        // so the object has to stay where it is.
        QObject::connect(&*m_notifier, &QSocketNotifier::activated, &*m_notifier, [this] { listen(); });
    }

    bool isHeard() const { return m_silence < shortestSilence; }
    /// The loudest sample since the last call.
    int loudest() { return std::exchange(m_loudest, 0); }

private:
    // 2205 samples, or 50 ms. Sound swings through zero all the time, so a shorter run of quiet
    // samples still counts as heard.
    static constexpr int shortestSilence = 44100 / 20;

    void listen()
    {
        constexpr int quiet = 100;
        qint16 samples[4096];
        const qint64 bytes = m_pipe.read(reinterpret_cast<char *>(samples), sizeof samples);
        // A failed read gives -1, and -1 / 2 is 0 in signed arithmetic, so the loop doesn't run.
        // Without the cast, the unsigned sizeof would turn it into a huge count.
        for (qint64 at = 0; at < bytes / qint64(sizeof *samples); ++at) {
            // std::abs() works on int here, so even -32768 has its positive counterpart.
            m_loudest = std::max<int>(m_loudest, std::abs(samples[at]));
            m_silence = std::abs(samples[at]) > quiet ? 0 : m_silence + 1;
        }
    }

    // Members go in reverse order: first the notifier, then the pipe that it watches, then the
    // server.
    std::optional<Program> m_program;
    QFile m_pipe;
    std::optional<QSocketNotifier> m_notifier;
    // It begins at the limit, so a new server counts as silent until the first loud sample.
    qint64 m_silence = shortestSilence; ///< how many samples long
    int m_loudest = 0;
};

const QString click = SoundFiles::of(Sound::Click).first();

} // namespace

/// The real plug-in, with a sound server of the test's own.
class SoundSystemTest : public QObject {
    Q_OBJECT

    QTemporaryDir m_folder;
    std::unique_ptr<SoundServer> m_server;
    std::unique_ptr<Headset> m_headset; ///< lasts as long as the test, and so does SDL's thread
    std::unique_ptr<AudioOutput> m_player;

    // A failure marks the test as failed but returns from here only; the caller goes on.
    static void choose(const QString &loudspeaker)
    {
        QCOMPARE(QProcess::execute("pactl", {"set-default-sink", loudspeaker}), 0);
    }

    /// How many the client keeps at the server.
    static qsizetype streams()
    {
        QProcess pactl;
        pactl.start("pactl", {"list", "short", "sink-inputs"});
        // pactl prints a line for each stream. -1 sets a failed call apart from a server without
        // streams.
        return pactl.waitForFinished() && pactl.exitCode() == 0 ? pactl.readAll().count('\n') : -1;
    }

    /// QTRY_VERIFY looks too seldom for a click.
    [[nodiscard]] bool isHeardSoon() const
    {
        return QTest::qWaitFor([this] { return m_server->isHeard(); });
    }
    [[nodiscard]] bool isSilentSoon() const
    {
        return QTest::qWaitFor([this] { return !m_server->isHeard(); });
    }

private slots:
    void initTestCase()
    {
        QVERIFY(loadSoundSystem()); // wants no server
        for (const char *program : {"pulseaudio", "pactl"}) {
            if (QStandardPaths::findExecutable(program).isEmpty())
                QSKIP("there is no pulseaudio");
        }
        for (const char *place : {"HOME", "PULSE_RUNTIME_PATH"})
            qputenv(place, m_folder.path().toUtf8());
        // Both pactl and the sound code under test find the server through this variable, at the
        // socket that SoundServer opens.
        qputenv("PULSE_SERVER", "unix:" + m_folder.filePath("socket").toUtf8());
        m_headset = usableSoundSystem()->makeHeadset();
    }

    void init()
    {
        m_server = std::make_unique<SoundServer>(m_folder);
        // The phones must be the default, since sound on the screen never reaches the pipe.
        choose("phones");
        m_player = usableSoundSystem()->openPlayer(SoundFiles::path);
        m_player->setVolumes(1, 1);
    }

    void cleanup()
    {
        m_player.reset();
        m_server.reset();
    }

    void everyPressIsHeardWhereThePlayerWants()
    {
        choose("screen");
        m_player->playEffect(click, true);
        // Long enough for a sound on the wrong loudspeaker to come through the pipe. The loop
        // keeps playing, so that the next choice has to move a running sound.
        QTest::qWait(200);
        QVERIFY(!m_server->isHeard());
        choose("phones");
        QVERIFY(isHeardSoon());
        m_player->stopEffect(click);
        QVERIFY(isSilentSoon());

        // Each press waits for the silence after the one before; otherwise a lost click would hide
        // behind its neighbour's sound.
        for (int press = 1; press <= 30; ++press) {
            m_player->playEffect(click, false);
            QVERIFY2(isHeardSoon(), qPrintable(QString::number(press)));
            QVERIFY(isSilentSoon());
        }
        // All the presses share one stream.
        QCOMPARE(streams(), 1);
    }

    void aPauseHoldsWhatLoops()
    {
        m_player->playEffect(click, true);
        QVERIFY(isHeardSoon());
        m_player->setPaused(true);
        QVERIFY(isSilentSoon());
        // An effect asked for during the pause must stay unheard as well.
        m_player->playEffect(SoundFiles::of(Sound::PotWon).first(), false);
        QTest::qWait(200);
        QVERIFY(!m_server->isHeard());
        m_player->setPaused(false);
        QVERIFY(isHeardSoon());
        m_player->stopEffects();
        QVERIFY(isSilentSoon());
    }

    void aLongSilenceLeavesTheServerAlone()
    {
        m_player->playMusic(SoundFiles::of(Music::Lobby));
        QVERIFY(isHeardSoon());
        m_player->setPaused(true);
        // The stream is given up only after some time without sound, hence the long timeout. Going
        // on afterwards has to bring it back.
        QTRY_COMPARE_WITH_TIMEOUT(streams(), 0, 20'000);
        m_player->setPaused(false);
        QVERIFY(isHeardSoon());
    }

    void fiveChipsAtOnceAreAsLoudAsOne()
    {
        int loudness[2];
        for (int chips : {1, 5}) {
            // One click plays at full volume, five play at half. If a click peaks at 8000, both
            // ways should give 8000 and 4000; were the five added up, the second would be 20000.
            m_player->setVolumes(chips == 1 ? 1 : 0.5, 0);
            (void)m_server->loudest();
            for (int chip = 0; chip < chips; ++chip)
                m_player->playEffect(click, false);
            // The silence has to come first, or the peak might be read before the whole click is
            // through.
            QVERIFY(isHeardSoon() && isSilentSoon());
            // Index 1 holds the single click, index 0 the five.
            loudness[chips == 1] = m_server->loudest();
        }
        QVERIFY2(std::abs(loudness[1] - 2 * loudness[0]) < 100, qPrintable(QString::number(loudness[0])));
    }

    void musicLoopsAtItsOwnVolume()
    {
        m_player->setVolumes(0, 1);
        // The click is short, so hearing it after half a second proves the loop, and silence after
        // playMusicOnce() proves its end.
        m_player->playMusic(click);
        QVERIFY(isHeardSoon());
        QTest::qWait(500);
        QVERIFY(m_server->isHeard());
        m_player->setVolumes(1, 0);
        QVERIFY(isSilentSoon());
        m_player->setVolumes(0, 1);
        QVERIFY(isHeardSoon());
        m_player->playMusicOnce(click);
        QVERIFY(isSilentSoon());
    }

    void anOutageEndsWithTheNextSound()
    {
        m_player->playMusic(SoundFiles::of(Music::Table));
        QVERIFY(isHeardSoon());
        m_server.reset();
        // Asked for while there is no server: it must do no harm, and is not made up for later.
        m_player->playEffect(click, false);
        QTest::qWait(300);
        m_server = std::make_unique<SoundServer>(m_folder);
        choose("phones");
        // The new server alone brings nothing back; the next effect does.
        QVERIFY(!m_server->isHeard());
        m_player->playEffect(click, false);
        QVERIFY(isHeardSoon());
        QTest::qWait(500);
        QVERIFY(m_server->isHeard()); // the music too
    }

    void aServerMayHaveNoLoudspeaker()
    {
        // With both sinks gone there is nothing to play on, and play() has to return no voice.
        for (const char *module : {"module-null-sink", "module-pipe-sink"})
            QCOMPARE(QProcess::execute("pactl", {"unload-module", module}), 0);
        const auto voices = usableSoundSystem()->makeVoices(SoundFiles::path);
        QTRY_VERIFY(!voices->play(click, false, 0, {})); // once the old stream has gone
    }

    void aVoiceEndsByItselfUnlessItLoopsOrIsHeld()
    {
        const auto voices = usableSoundSystem()->makeVoices(SoundFiles::path);
        QList<VoiceId> ended;
        const auto play = [&](const QString &file, bool loop) {
            return voices->play(file, loop, 0, [&ended](VoiceId id) { ended << id; });
        };

        const VoiceId looping = play(click, true).value();
        // The same file as the voice after it, and started earlier: if the pause failed, it would
        // be in the list by the time that one ends.
        const VoiceId held = play(click, false).value();
        voices->setPaused(held, true);
        const VoiceId once = play(click, false).value();
        QVERIFY(!play("no-such-file.wav", true));
        QTRY_COMPARE(ended, QList{once});
        QVERIFY(voices->isPlaying(looping) && !voices->isPlaying(held) && !voices->isPlaying(once));

        // A voice that is stopped does not report its end, so the list goes on with the held one
        // alone.
        voices->stop(looping);
        voices->setPaused(held, false);
        QTRY_COMPARE(ended, QList({once, held}));
    }

    void aMessageIsRecordedAndPlayed()
    {
        QVERIFY(m_headset->hasMicrophone());
        // The click goes to the phones, whose monitor is the microphone, so the recording has
        // something to pick up.
        m_player->playEffect(click, true);
        QVERIFY(isHeardSoon());
        m_headset->startRecording();
        QTest::qWait(1000);
        QByteArray message;
        m_headset->stopRecording([&](const QByteArray &samples) { message = samples; });
        // The samples come through the callback, perhaps later, so message may still be empty at
        // first.
        QTRY_VERIFY(message.size() > VoiceClip::bytesPerSecond / 10);
        m_player->stopEffects();
        QVERIFY(isSilentSoon());

        // A recording of about a second, ten times over, outlasts the five seconds that
        // isSilentSoon() waits, so the silence is due to stopPlaying().
        m_headset->play(message.repeated(10));
        QVERIFY(isHeardSoon());
        m_headset->stopPlaying();
        QVERIFY(isSilentSoon());
    }
};

QTEST_GUILESS_MAIN(SoundSystemTest)
#include "SoundSystemTest.moc"
