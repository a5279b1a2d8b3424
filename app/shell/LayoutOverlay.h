#pragma once

#include "model/setup/Assets.h"

#include <QQmlAbstractUrlInterceptor>

/// Has an engine read an update's "layouts/Module/Name.qml" in place of the package's. It must outlive the engine.
class LayoutOverlay : public QQmlAbstractUrlInterceptor {
public:
    explicit LayoutOverlay(Assets assets) : m_assets(std::move(assets)) {}

    /// Compiles every layout in a spare engine, the package's too: they may use what an updated one has lost. Empty
    /// if all compile that do so without the update: one wants the web engine, which may not be installed.
    static QString firstError(const Assets &assets);

    QUrl intercept(const QUrl &url, DataType type) override;

private:
    const Assets m_assets;
};
