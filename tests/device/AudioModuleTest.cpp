#include "device/audio/AudioModule.h"
#include "device/audio/SoundFiles.h"
#include "device/storage/FileKeyStore.h"
#include "device/storage/StorageModule.h"
#include "model/setup/Constants.h"

#include <QRegularExpression>
#include <QTemporaryDir>
#include <QTest>

namespace {

struct RecordedVoices : AudioVoices {
    struct Voice {
        bool loop = false;
        double volume = -1;
        Finished finished;
        bool paused = false;
    };

    std::optional<VoiceId> play(const QString &, bool loop, double volume, Finished finished) override
    {
        if (broken)
            return {};
        sounding[++last] = {loop, volume, finished};
        return last;
    }
    void stop(VoiceId id) override { sounding.remove(id); }
    void setPaused(VoiceId id, bool paused) override
    {
        if (sounding.contains(id))
            sounding[id].paused = paused;
    }
    void setVolume(VoiceId id, double volume) override
    {
        if (sounding.contains(id))
            sounding[id].volume = volume;
    }
    bool isPlaying(VoiceId id) const override { return sounding.contains(id) && !sounding[id].paused; }
    void finish(VoiceId id) { sounding.take(id).finished(id); }

    QMap<VoiceId, Voice> sounding;
    VoiceId last = 0;
    bool broken = false;
};

struct Fixture {
    Fixture() { restart(); }
    void restart()
    {
        audio.reset();
        storage.emplace(folder.path(), std::make_unique<FileKeyStore>(folder.path()));
        audio.emplace(*storage, std::unique_ptr<AudioVoices>(voices = new RecordedVoices));
        audio->activate();
    }
    void playBoth()
    {
        audio->playMusic(music);
        audio->playSound(effect);
    }
    QList<double> volumes() const
    {
        QList<double> all;
        for (const RecordedVoices::Voice &voice : std::as_const(voices->sounding))
            all << voice.volume;
        return all;
    }

    const QString music = SoundFiles::of(Music::Lobby);
    const QString effect = SoundFiles::of(Sound::Click).first();
    QTemporaryDir folder;
    std::optional<StorageModule> storage;
    RecordedVoices *voices;
    std::optional<AudioModule> audio;
};

} // namespace

class AudioModuleTest : public QObject {
    Q_OBJECT

private slots:
    void initTestCase() { Clock::setStopped(true); }

    void musicAndAnEffectHaveAVoiceEach()
    {
        Fixture f;
        f.playBoth();
        QCOMPARE(f.volumes(), QList({1.0, 1.0}));
        QVERIFY(f.voices->sounding[1].loop && !f.voices->sounding[2].loop);

        f.audio->playMusic(f.music, false);
        QCOMPARE(f.voices->sounding.keys(), QList({2, 3}));
        QVERIFY(!f.voices->sounding[3].loop && f.audio->isMusicPlaying());
        f.audio->deactivate();
        QVERIFY(f.voices->sounding.isEmpty() && !f.audio->isMusicPlaying());
    }

    void mutesAndVolumesReachTheVoicesAndHoldOverARestart()
    {
        Fixture f;
        f.audio->setSoundMute(false);
        QVERIFY(!f.storage->getGlobalItem(enUserData::KEY_SOUND_MUTE));

        f.playBoth();
        f.audio->setMusic(0.25);
        f.audio->setVolume(0.5);
        QCOMPARE(f.volumes(), QList({0.25, 0.5}));
        f.audio->setMusicMute(true);
        QCOMPARE(f.volumes(), QList({0.0, 0.5}));
        f.audio->setSoundMute(true);
        QCOMPARE(f.volumes(), QList({0.0, 0.0}));

        f.restart();
        f.playBoth();
        QCOMPARE(f.volumes(), QList({0.0, 0.0}));
        f.audio->setMusicMute(false);
        f.audio->setSoundMute(false);
        QCOMPARE(f.volumes(), QList({0.25, 0.5}));
    }

    void nothingStartsWhilePaused()
    {
        Fixture f;
        f.playBoth();
        f.audio->autoResume(2.5);
        f.audio->autoResume(1);
        Clock::advance(2999ms);
        f.playBoth();
        QCOMPARE(f.voices->last, 2);
        QVERIFY(!f.voices->isPlaying(1) && !f.voices->isPlaying(2));
        Clock::advance(1ms);
        QVERIFY(f.voices->isPlaying(1) && f.voices->isPlaying(2));
        QVERIFY(f.audio->playSound(f.effect));
    }

    void theNextEffectEndsALoopButLetsAnyOtherPlayOut()
    {
        Fixture f;
        f.audio->playSound(f.effect, true);
        const VoiceId earlier = f.audio->playSound(f.effect).value();
        const VoiceId latest = f.audio->playSound(f.effect).value();
        QCOMPARE(f.voices->sounding.keys(), QList({earlier, latest}));
        f.voices->finish(earlier);
        QCOMPARE(f.audio->currentSound(), latest);
        f.voices->finish(latest);
        QVERIFY(!f.audio->currentSound());
    }

    void anIdStopsAnEffectOnlyOnce()
    {
        Fixture f;
        const VoiceId first = f.audio->playSound(f.effect).value();
        f.audio->stopSound(first);
        const VoiceId second = f.audio->playSound(f.effect).value();
        f.audio->stopSound(first);
        f.audio->stopSound(99);
        QCOMPARE(f.voices->sounding.keys(), QList{second});
    }

    void whatCannotPlayIsLoggedAndChangesNothing()
    {
        Fixture f;
        f.audio->playMusic(f.music);
        f.audio->playSound(f.effect, true);
        for (const char *complaint : {"playMusic - .*gone.mp3", "playSound - .*gone.wav", "play error"})
            QTest::ignoreMessage(QtWarningMsg, QRegularExpression(complaint));
        f.audio->playMusic("gone.mp3");
        QVERIFY(!f.audio->playSound("gone.wav"));
        f.voices->broken = true;
        QVERIFY(!f.audio->playSound(f.effect));
        QCOMPARE(f.voices->sounding.keys(), QList({1, 2}));
    }

    void aPartsAudioIsFoundWhileItIsRegistered()
    {
        Fixture f;
        QObject own;
        f.audio->registerPartAudio("TablePart", &own);
        QCOMPARE(f.audio->getPartAudio("TablePart"), &own);
        f.audio->unRegisterPartAudio("TablePart");
        QTest::ignoreMessage(QtWarningMsg, QRegularExpression("partDef = TablePart"));
        QVERIFY(!f.audio->getPartAudio("TablePart"));
    }
};

QTEST_GUILESS_MAIN(AudioModuleTest)
#include "AudioModuleTest.moc"
