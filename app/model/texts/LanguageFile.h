#pragma once

#include "model/setup/Assets.h"

#include <QHash>
#include <QString>

/// The texts of one file in "texts" by their keys. A nested text has its path as key: "error_code.1300"; the items of
/// a list count from 1: "cardTypes.1".
using TextsByKey = QHash<QString, QString>;

/// `table` is "lobby", "table" or "shared". Empty for a file that isn't shipped. An update's texts lie over the
/// package's, key by key.
TextsByKey readLanguageFile(const QString &table, const QString &language, const Assets &assets = {});
