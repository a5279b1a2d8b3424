#pragma once

#include "screens/launch/AssetsManager.h"

#include <map>

class MyApp;

/// Gives a class asset managers, one for each manifest name such as "version/526080".
class AssetsDelegate {
public:
    using Listener = std::function<void(const AssetsEvent &)>;

    explicit AssetsDelegate(MyApp &app) : m_application(app) {}

    /// The listener hears the manager while `node` lives. No manager is held if its local manifest doesn't load.
    void initServiceConfig(const QString &name, QObject *node, Listener listener);
    /// The same with a fresh manager. The one before ends with its download and its listeners.
    void reInitServiceConfig(const QString &name, QObject *node, Listener listener);

    /// These two do nothing without a manager.
    void checkUpdate(const QString &name);
    void updateFile(const QString &name);

    /// Null if none is held.
    AssetsManager *manager(const QString &name) const;

private:
    MyApp &m_application;
    std::map<QString, std::unique_ptr<AssetsManager>> am;
};
