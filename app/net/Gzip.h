#pragma once

#include <QByteArray>

/// The contents of a ".gz" file, which qCompress() doesn't give. Empty after a failure.
QByteArray gzip(QByteArray bytes);
