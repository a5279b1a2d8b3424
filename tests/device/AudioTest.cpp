#include "../support/RecordedAudio.h"
#include "device/Device.h"
#include "device/audio/AudioManager.h"
#include "device/audio/ResourceConfig.h"
#include "device/audio/ThreadedAudio.h"
#include "model/account/Settings.h"
#include "model/setup/StartOptions.h"

#include <QElapsedTimer>
#include <QLoggingCategory>
#include <QRegularExpression>
#include <QSemaphore>
#include <QTemporaryDir>
#include <QTest>

namespace {

struct Fixture {
    Fixture() { restart(); }
    void restart() { audio.emplace(settings, std::unique_ptr<AudioOutput>(output = new RecordedAudio)); }

    QTemporaryDir folder;
    Settings settings{folder.path()};
    RecordedAudio *output;
    std::optional<AudioManager> audio;
};

/// Hands over what it has recorded when it ends.
struct ReportingAudio : RecordedAudio {
    explicit ReportingAudio(RecordedAudio &report) : report(report) {}
    ~ReportingAudio() override { report = *this; }

    RecordedAudio &report;
};

} // namespace

class AudioTest : public QObject {
    Q_OBJECT
private slots:
    void initTestCase() { Clock::setStopped(true); }

    void everySoundHasItsFileAndEveryFileItsSound()
    {
        QStringList named;
        for (int sound = int(Sound::Click); sound <= int(Sound::PotWon); ++sound) {
            QVERIFY(!SoundFiles::of(Sound(sound)).isEmpty());
            named += SoundFiles::of(Sound(sound));
        }
        named.sort();
        QCOMPARE(named.replaceInStrings("effects/", ""), QDir(SoundFiles::path("effects")).entryList(QDir::Files));
        for (Music music : {Music::Lobby, Music::Table})
            QVERIFY(QFile::exists(SoundFiles::path(SoundFiles::of(music))));
    }

    void playsOnlyWhatThereIs()
    {
        Fixture f;
        f.audio->playSound(Sound::None);
        f.audio->playCue("ferrari");
        f.audio->playVoice(Speaker::Man, "chat-99");
        f.audio->playCue("putChip");
        f.audio->playVoice(Speaker::Woman, "side-show");
        QCOMPARE(f.output->effects, (QStringList{"effects/chip-throw.wav", "voices/woman-side-show.wav"}));
    }

    void stoppingAllEffectsSparesTheMusic()
    {
        Fixture f;
        f.audio->playMusic(Music::Table);
        f.audio->loopSound(Sound::TimeLow);
        QCOMPARE(f.output->loops.size(), 1);
        f.audio->StopAllSound();
        QVERIFY(f.output->loops.isEmpty() && f.output->isPlaying(Music::Table));
    }

    void aCueGoesToItsChannel_data()
    {
        QTest::addColumn<QString>("key");
        QTest::addColumn<QString>("effect");
        QTest::addColumn<QString>("music");
        const QString before = SoundFiles::of(Music::Lobby);
        QTest::newRow("clickbtn") << "SOUND_PUBLIC_CLICKBTN"
                                  << "effects/click.wav" << before;
        QTest::newRow("womanfangqi") << "SOUND_PEIYIN_WOMAN_FANGQI_FANGQI"
                                     << "voices/woman-pack.wav" << before;
        QTest::newRow("wxhhBG") << "MUSIC_MILLION_BG"
                                << ""
                                << "music/table.ogg";
        QTest::newRow("startBetTime") << "MUSIC_ROLLDICE_STARTBETTIME"
                                      << ""
                                      << "effects/your-turn.wav";
        QTest::newRow("goldsharkPanda") << "SOUND_GOLDSHARK_PANDA"
                                        << "" << before;
        QTest::newRow("goldsharkJump") << "MUSIC_GOLDSHARK_SHARKJUMP"
                                       << "" << before;
        QTest::newRow("mangendaodi") << "SOUND_PEIYIN_MAN_QUICKCHAT_GENDAODI"
                                     << "" << before;
        QTest::newRow("womanhuanpai") << "SOUND_PEIYIN_WOMAN_DAOJU_WOHUANPAI"
                                      << "" << before;
        QTest::newRow("no such cue") << ""
                                     << "" << before;
    }
    void aCueGoesToItsChannel()
    {
        QFETCH(QString, effect);
        QFETCH(QString, music);
        const QString cue = QTest::currentDataTag();
        QTEST(ResourceConfig().value(cue).key, "key");
        Fixture f;
        f.audio->playMusic(Music::Lobby);
        QLoggingCategory::setFilterRules({});
        if (effect.isEmpty() && music == f.output->music)
            QTest::ignoreMessage(QtInfoMsg, QRegularExpression("no sound for the cue \"" + cue));
        f.audio->playCue(cue);
        QCOMPARE(f.output->effects.join(' '), effect);
        QCOMPARE(f.output->music, music);
        QCOMPARE(f.output->musicLoops, cue != "startBetTime");

        f.audio->playMusic(Music::Lobby);
        QVERIFY(f.output->isPlaying(Music::Lobby));
    }

    void noCueIsLostOrSharesAnotherOnesKey()
    {
        QSet<QString> keys;
        for (const Cue &cue : ResourceConfig()) {
            keys << cue.key;
            QVERIFY2(cue.file.startsWith("cues/") || QFile::exists(SoundFiles::path(cue.file)), qPrintable(cue.key));
        }
        QCOMPARE(ResourceConfig().size(), 180);
        QCOMPARE(keys.size(), 179); // two games have the same music
    }

    void theTwoStatesAreApartAndSilenceNothing()
    {
        Fixture f;
        f.audio->setMusicState(true);
        QVERIFY(f.audio->getMusicState() && !f.audio->getSoundState());
        f.audio->playSound(Sound::Click);
        QCOMPARE(f.output->timesPlayed(Sound::Click), 1);
        f.audio->setSoundState(true);
        f.audio->setMusicState(false);
        f.audio->playMusic(Music::Lobby);
        QVERIFY(f.audio->getSoundState() && f.audio->isMusicPlaying());
    }

    void preloadsOneEffectAStep()
    {
        Fixture f;
        const QMap<QString, QString> paths{{"CONFIRM", "c"}, {"SOUND_A", "a"}, {"SOUND_B", ""}, {"SOUND_D", "d"}};
        const QStringList loadedAfterStep{"", "a", "a", "ad", "ad"};
        for (int step = 1; step <= loadedAfterStep.size(); ++step) {
            QCOMPARE(f.audio->initProgress(paths), step + 1);
            QCOMPARE(f.output->preloaded.join(""), loadedAfterStep[step - 1]);
        }
        QVERIFY(f.output->effects.isEmpty());
    }

    void neverDealsWithTheSameSoundTwice()
    {
        Fixture f;
        for (int card = 0; card < 100; ++card)
            f.audio->playSound(Sound::CardDeal);
        QCOMPARE(std::ranges::adjacent_find(f.output->effects), f.output->effects.end());
        QCOMPARE(f.output->effects.removeDuplicates(), 97);
    }

    void loopsAndMusicRunUntilStopped()
    {
        Fixture f;
        f.audio->loopSound(Sound::TimeLow);
        f.audio->playMusic(Music::Lobby);
        f.audio->playMusic(Music::Lobby);
        QCOMPARE(f.output->loops.size(), 1);
        QCOMPARE(f.output->musicStarts, 1);

        f.audio->stopSound(Sound::TimeLow);
        f.audio->StopMusic();
        QVERIFY(f.output->loops.isEmpty() && f.output->music.isEmpty() && !f.audio->isMusicPlaying());
        f.audio->playMusic(Music::Lobby);
        QVERIFY(f.output->isPlaying(Music::Lobby));
    }

    void keepsTheVolumesButNotTheirRatios()
    {
        Fixture f;
        QCOMPARE(f.output->effectVolume, 0.6);
        QCOMPARE(f.output->musicVolume, 0.6);
        f.audio->setVolume(0);
        f.audio->setMusic(1);
        f.audio->setMusciRatio(0.1);
        QCOMPARE(f.output->musicVolume, 0.1);
        f.audio->saveVolume();

        f.restart();
        QCOMPARE(f.output->effectVolume, 0);
        QCOMPARE(f.output->musicVolume, 1);
    }

    void aGameWithoutVolumesLeavesSoundOff()
    {
        Fixture f;
        f.audio->setVolume(0);
        f.settings.setValue("MusicVolume_526081", 0.25);
        f.audio->restoreGameVolumes(526081);
        QCOMPARE(f.output->effectVolume, 0);
        QCOMPARE(f.output->musicVolume, 0.25);
    }

    void pausesForAVoiceClip_data()
    {
        QTest::addColumn<double>("first");
        QTest::addColumn<double>("second"); // asked for a second later
        QTest::addColumn<int>("endsAfter");
        QTest::newRow("rounded up") << 2.5 << 0.0 << 3;
        QTest::newRow("a longer one starts anew") << 3.0 << 5.0 << 6;
        QTest::newRow("a shorter one changes nothing") << 4.0 << 2.0 << 4;
        QTest::newRow("nonsense changes nothing") << 4.0 << qQNaN() << 4;
    }
    void pausesForAVoiceClip()
    {
        QFETCH(double, first);
        QFETCH(double, second);
        QFETCH(int, endsAfter);
        Fixture f;
        f.audio->autoResume(first);
        Clock::advance(1s);
        f.audio->autoResume(second);
        Clock::advance(1s * (endsAfter - 1) - 1ms);
        f.audio->playSound(Sound::Click);
        QVERIFY(f.output->paused && f.output->effects.isEmpty());
        Clock::advance(1ms);
        QVERIFY(!f.output->paused);
    }

    void aPlainPauseHasNoEnd()
    {
        Fixture f;
        f.audio->pause();
        f.audio->autoResume(0);
        Clock::advance(1h);
        QVERIFY(f.output->paused);
    }

    void aPauseAndTheBackgroundDontEndEachOther()
    {
        Fixture f;
        f.audio->autoResume(2);
        f.audio->setInBackground(true);
        f.audio->setInBackground(false);
        QVERIFY(f.output->paused);

        f.audio->setInBackground(true);
        Clock::advance(2s);
        f.audio->playSound(Sound::YourTurn);
        QVERIFY(f.output->paused && f.output->effects.isEmpty());
        f.audio->setInBackground(false);
        QVERIFY(!f.output->paused);
    }

    void everyCallReachesASlowOutput()
    {
        const std::function<void(AudioOutput &)> calls[]{
            [](AudioOutput &output) { output.preloadEffect("click"); },
            [](AudioOutput &output) { output.stopEffect("one"); },
            [](AudioOutput &output) { output.stopEffects(); },
            [](AudioOutput &output) { output.playMusicOnce("end"); },
            [](AudioOutput &output) { output.stopMusic(); },
            [](AudioOutput &output) { output.setPaused(true); },
            [](AudioOutput &output) { output.setVolumes(0.2, 0.4); },
        };
        const auto state = [](const RecordedAudio &audio) {
            return QVariantList{audio.preloaded, audio.loops,        audio.music,      audio.musicLoops,
                                audio.paused,    audio.effectVolume, audio.musicVolume};
        };
        for (const auto &call : calls) {
            RecordedAudio direct;
            RecordedAudio heard;
            {
                ThreadedAudio threaded([&] { return std::make_unique<ReportingAudio>(heard); });
                Clock::advance(ThreadedAudio::startDelay);
                for (AudioOutput *output :
                     {static_cast<AudioOutput *>(&direct), static_cast<AudioOutput *>(&threaded)}) {
                    output->playMusic("music");
                    for (const char *effect : {"one", "two"})
                        output->playEffect(effect, true);
                    call(*output);
                }
            }
            QCOMPARE(state(heard), state(direct));
        }
    }

    void aSlowOutputHoldsNobodyUp()
    {
        RecordedAudio heard;
        QSemaphore mayOpen;
        {
            ThreadedAudio audio([&] {
                mayOpen.acquire();
                return std::make_unique<ReportingAudio>(heard);
            });
            audio.playMusic("music");
            Clock::advance(ThreadedAudio::startDelay);
            audio.playEffect("late click", false);
            audio.playEffect("loop", true);
            mayOpen.release();
        }
        QCOMPARE(heard.music, "music");
        QCOMPARE(heard.effects, QStringList{"loop"});
    }

    void anOutputThatHangsIsLeftBehind()
    {
        struct Output : RecordedAudio {
            explicit Output(const std::shared_ptr<QSemaphore> &ended) : ended(ended) {}
            ~Output() override { ended->release(); }
            void playMusic(const QString &) override { qFatal("played after the end"); }

            std::shared_ptr<QSemaphore> ended;
        };
        const auto mayOpen = std::make_shared<QSemaphore>();
        const auto ended = std::make_shared<QSemaphore>();
        QElapsedTimer time;
        time.start();
        {
            ThreadedAudio audio([=] {
                mayOpen->acquire();
                return std::make_unique<Output>(ended);
            });
            Clock::advance(ThreadedAudio::startDelay);
            audio.playMusic("music");
        }
        QVERIFY(time.elapsed() < 5000);
        mayOpen->release();
        QVERIFY(ended->tryAcquire(1, 5000)); // it tidies up by itself
    }

    void isQuietWithoutASoundDevice()
    {
        QTest::failOnWarning(QRegularExpression("."));
        Fixture f;
        qunsetenv("PULSE_SERVER");
        qputenv("XDG_RUNTIME_DIR", f.folder.path().toUtf8());
        AudioManager audio(f.settings, makeDevice({}, f.settings).audio);
        audio.playMusic(Music::Lobby);
        audio.loopSound(Sound::TimeLow);
        Clock::advance(ThreadedAudio::startDelay);
    }
};

QTEST_GUILESS_MAIN(AudioTest)
#include "AudioTest.moc"
