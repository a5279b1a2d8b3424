#pragma once

#include <QByteArray>

/// A picture that nobody vouches for, without what would fill the memory. Empty if it would keep a decoder busy.
QByteArray harmlessPicture(const QByteArray &file);
