#include "device/multimedia/MultimediaHeadset.h"

#include "device/audio/VoiceClip.h"

#include <QAudioSink>
#include <QAudioSource>
#include <QMediaDevices>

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

MultimediaHeadset::MultimediaHeadset()
{
    m_thread.setObjectName("headset");
    m_mailbox.moveToThread(&m_thread);
}

MultimediaHeadset::~MultimediaHeadset()
{
    if (!m_thread.isRunning())
        return;
    post([this] {
        m_recording.reset();
        m_playing.reset();
        m_thread.quit();
    });
    m_thread.wait();
}

bool MultimediaHeadset::hasMicrophone()
{
    bool found = false;
    post([&] { found = findsMicrophone(); }, Qt::BlockingQueuedConnection);
    return found;
}

void MultimediaHeadset::startRecording()
{
    post([this] {
        if (!findsMicrophone())
            return;
        m_recording = std::make_unique<Stream<QAudioSource>>();
        m_recording->samples.open(QIODevice::WriteOnly);
        m_recording->device = std::make_unique<QAudioSource>(clipFormat());
        m_recording->device->start(&m_recording->samples);
    });
}

void MultimediaHeadset::stopRecording(Recorded recorded)
{
    post([this, recorded = std::move(recorded)] {
        const auto recording = std::move(m_recording);
        if (recording)
            recording->device->stop();
        recorded(recording ? recording->samples.data() : QByteArray());
    });
}

void MultimediaHeadset::play(const QByteArray &samples)
{
    post([this, samples] {
        m_playing.reset();
        if (QMediaDevices::audioOutputs().isEmpty())
            return;
        m_playing = std::make_unique<Stream<QAudioSink>>();
        m_playing->samples.setData(samples);
        m_playing->samples.open(QIODevice::ReadOnly);
        m_playing->device = std::make_unique<QAudioSink>(clipFormat());
        m_playing->device->start(&m_playing->samples);
    });
}

void MultimediaHeadset::stopPlaying()
{
    post([this] { m_playing.reset(); });
}

void MultimediaHeadset::post(std::function<void()> call, Qt::ConnectionType type)
{
    m_thread.start();
    QMetaObject::invokeMethod(&m_mailbox, std::move(call), type);
}
