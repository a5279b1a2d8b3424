/*
 * Records into and plays from memory buffers on a separate sound thread. Each method posts its
 * work there, and only that work touches the State, so no lock is needed. Samples have the same
 * format in both directions and go from one to the other without conversion.
 */
#include "device/multimedia/MultimediaHeadset.h"

#include "device/audio/VoiceClip.h"

#include <QMediaDevices>
#include <future>

namespace {

QAudioFormat clipFormat()
{
    QAudioFormat format;
    format.setSampleRate(VoiceClip::sampleRate);
    format.setChannelCount(1);
    format.setSampleFormat(QAudioFormat::Int16);
    return format;
}

bool findsMicrophone()
{
    return !QMediaDevices::audioInputs().isEmpty();
}

} // namespace

bool MultimediaHeadset::hasMicrophone()
{
    // Shared, because the posted call may run after the wait below was given up, when a local
    // promise would be gone.
    const auto answer = std::make_shared<std::promise<bool>>();
    post([answer](State &) { answer->set_value(findsMicrophone()); });
    std::future<bool> found = answer->get_future();
    // No answer in time counts as no microphone.
    return found.wait_for(m_thread.patience) == std::future_status::ready && found.get();
}

void MultimediaHeadset::startRecording()
{
    post([](State &state) {
        // Without a microphone no stream is made, and stopRecording() then delivers empty samples.
        if (!findsMicrophone())
            return;
        state.recording = std::make_unique<Stream<QAudioSource>>();
        state.recording->samples.open(QIODevice::WriteOnly);
        state.recording->device = std::make_unique<QAudioSource>(clipFormat());
        state.recording->device->start(&state.recording->samples);
    });
}

void MultimediaHeadset::stopRecording(Recorded recorded)
{
    post([](State &state) {
        if (state.recording)
            state.recording->device->stop();
    });
    post([recorded = std::move(recorded)](State &state) { // not if stopping it took so long that nobody waits any more
        // Taken out of the State, so the device and its buffer are released when this call ends,
        // after the samples were handed on. The receiver is called on the sound thread, and also
        // when nothing was recorded.
        const auto recording = std::move(state.recording);
        recorded(recording ? recording->samples.data() : QByteArray());
    });
}

void MultimediaHeadset::play(const QByteArray &samples)
{
    post([samples](State &state) {
        // Ends the sound before, even if there is no output for the new one.
        state.playing.reset();
        if (QMediaDevices::audioOutputs().isEmpty())
            return;
        state.playing = std::make_unique<Stream<QAudioSink>>();
        state.playing->samples.setData(samples);
        state.playing->samples.open(QIODevice::ReadOnly);
        state.playing->device = std::make_unique<QAudioSink>(clipFormat());
        state.playing->device->start(&state.playing->samples);
    });
}

void MultimediaHeadset::stopPlaying()
{
    post([](State &state) { state.playing.reset(); });
}

void MultimediaHeadset::post(SoundThread<State>::Call call)
{
    // Needed before each post, as any method may be the first to be called.
    m_thread.start();
    m_thread.post(std::move(call));
}
