#pragma once

#include "model/setup/Assets.h"

#include <QDir>

/// Icons and names of the items in PropConfig.
class PropMgr {
public:
    /// Icon paths are relative to `assets`.
    explicit PropMgr(const QDir &assets = assetPath({})) : m_assets(assets) {}

    /// The icon with that prefix if there is such a file; otherwise the plain one, whether or not it exists.
    QString getPropIconPath(int iconId = 0, const QString &prefix = {}) const;
    /// "undefined" for an unknown item.
    static QString getPropName(int iconId);

private:
    QDir m_assets;
};
