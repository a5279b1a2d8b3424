#pragma once

#include "device/audio/Headset.h"
#include "model/WholeFile.h"

/// A headset of two files in a folder. There is a microphone while the one exists, and a recording gives its samples;
/// the other holds the samples that were played last.
class FileHeadset : public Headset {
public:
    static QString microphoneIn(const QString &folder) { return folder + "/microphone.pcm"; }
    static QString loudspeakerIn(const QString &folder) { return folder + "/loudspeaker.pcm"; }

    explicit FileHeadset(const QString &folder) : m_folder(folder) {}

    bool hasMicrophone() override { return QFile::exists(microphoneIn(m_folder)); }
    void startRecording() override { m_recording = true; }
    void stopRecording(Recorded recorded) override
    {
        recorded(std::exchange(m_recording, false) ? readWholeFile(microphoneIn(m_folder)) : QByteArray());
    }
    void play(const QByteArray &samples) override { writeWholeFile(loudspeakerIn(m_folder), samples); }
    void stopPlaying() override { QFile::remove(loudspeakerIn(m_folder)); }

private:
    const QString m_folder;
    bool m_recording = false;
};
