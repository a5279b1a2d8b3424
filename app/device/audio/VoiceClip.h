#pragma once

#include <QByteArray>
#include <chrono>

/// The one form of a recorded message: WAV, 16 kHz, mono, 16 bit, at most 15 s, with the plain header of 44 bytes.
namespace VoiceClip {

inline constexpr int sampleRate = 16000;
inline constexpr int bytesPerSample = 2;
inline constexpr int bytesPerSecond = sampleRate * bytesPerSample;
inline constexpr std::chrono::seconds longest{15};

/// What goes beyond the longest clip is cut off.
QByteArray fromSamples(const QByteArray &samples);
/// Empty for all that fromSamples() wouldn't have made, so another player's bytes never meet a decoder.
QByteArray samplesOf(const QByteArray &clip);
/// 0 for all that isn't a clip.
double secondsOf(const QByteArray &clip);

} // namespace VoiceClip
