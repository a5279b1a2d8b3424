#pragma once

#include <QMap>
#include <QString>

/// The paths of the tile games' sounds and calls by name, such as "FEMALE_G_3TONG". The files aren't shipped.
const QMap<QString, QString> &AudioResourceConfig();
