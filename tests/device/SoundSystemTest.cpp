#include "device/audio/SoundFiles.h"
#include "device/desktop/DesktopSound.h"

#include <QTest>

/// The real plug-in. What needs a loudspeaker is skipped where there is none, and makes no noise.
class SoundSystemTest : public QObject {
    Q_OBJECT

    static QString click() { return SoundFiles::of(Sound::Click).first(); }

private slots:
    void thePluginLoads() { QVERIFY(loadSoundSystem()); }

    void aVoiceEndsByItselfUnlessItLoopsOrIsHeld()
    {
        if (!usableSoundSystem() || !usableSoundSystem()->openPlayer(SoundFiles::path))
            QSKIP("no loudspeaker");
        const auto voices = usableSoundSystem()->makeVoices(SoundFiles::path);
        QList<VoiceId> ended;
        const auto play = [&](const QString &file, bool loop) {
            return voices->play(file, loop, 0, [&ended](VoiceId id) { ended << id; }).value();
        };

        const VoiceId looping = play(click(), true);
        const VoiceId held = play(click(), false);
        voices->setPaused(held, true);
        const VoiceId once = play(click(), false);
        const VoiceId missing = play("no-such-file.wav", true);
        QTRY_VERIFY(ended.contains(once) && ended.contains(missing));
        QTest::qWait(500);
        QCOMPARE(ended.size(), 2);
        QVERIFY(voices->isPlaying(looping) && !voices->isPlaying(held) && !voices->isPlaying(once));

        voices->stop(looping);
        voices->setPaused(held, false);
        QTRY_VERIFY(ended.contains(held));
        QVERIFY(!ended.contains(looping));
    }
};

QTEST_MAIN(SoundSystemTest)
#include "SoundSystemTest.moc"
