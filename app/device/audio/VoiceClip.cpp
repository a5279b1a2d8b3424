/*
 * Writes and checks recorded messages: fromSamples() puts the fixed header before the samples, and
 * the two readers accept a clip only if it would come out of fromSamples() unchanged.
 */
#include "device/audio/VoiceClip.h"

#include <QDataStream>
#include <QIODevice>

namespace VoiceClip {
namespace {

constexpr int headerSize = 44;

QByteArray headerFor(quint32 sampleBytes)
{
    constexpr quint32 formatSize = 16;
    constexpr quint16 plainSamples = 1;
    constexpr quint16 channels = 1;

    QByteArray header;
    QDataStream out(&header, QIODevice::WriteOnly);
    out.setByteOrder(QDataStream::LittleEndian);
    const auto tag = [&](QByteArrayView name) { out.writeRawData(name.data(), int(name.size())); };
    tag("RIFF");
    // The RIFF size leaves out its own tag and itself, 8 bytes: one second of 32000 bytes gives
    // 32036.
    out << quint32(headerSize - 8 + sampleBytes);
    tag("WAVEfmt ");
    out << formatSize << plainSamples << channels << quint32(sampleRate) << quint32(bytesPerSecond)
        << quint16(bytesPerSample) << quint16(8 * bytesPerSample);
    tag("data");
    out << sampleBytes;
    return header;
}

} // namespace

QByteArray fromSamples(const QByteArray &samples)
{
    // Half a sample at the end is dropped, so 5 bytes become 4; the limit is 15 * 32000 = 480000
    // bytes.
    const qsizetype whole = samples.size() - samples.size() % bytesPerSample;
    const qsizetype size = std::min<qsizetype>(whole, longest.count() * bytesPerSecond);
    return headerFor(quint32(size)) + samples.first(size);
}

QByteArray samplesOf(const QByteArray &clip)
{
    const QByteArray samples = clip.mid(headerSize);
    // Building the clip anew and comparing it catches a foreign header, a wrong size, an odd byte
    // and excess length in one step.
    return fromSamples(samples) == clip ? samples : QByteArray();
}

double secondsOf(const QByteArray &clip)
{
    return double(samplesOf(clip).size()) / bytesPerSecond;
}

} // namespace VoiceClip
