#pragma once

#include "device/audio/Sound.h"

#include <QStringList>

/// Which file in the sounds folder holds what.
namespace SoundFiles {

/// The variants of an effect: one as a rule, none for Sound::None.
QStringList of(Sound sound);
QString of(Music music);
/// Empty for a line that nobody has spoken.
QString of(Speaker speaker, const QString &line);

/// Where such a file lies on the disk.
QString path(const QString &file);

} // namespace SoundFiles
