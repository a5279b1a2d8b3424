#include "screens/launch/AssetsDelegate.h"

#include "model/setup/Deployment.h"
#include "shell/MyApp.h"

#include <QLoggingCategory>

namespace {
Q_LOGGING_CATEGORY(lcAssets, "velkora.update.assets")
}

void AssetsDelegate::initServiceConfig(const QString &name, QObject *node, Listener listener)
{
    if (am.contains(name)) {
        qCInfo(lcAssets) << "the manager of" << name << "exists";
    } else {
        am[name] = std::make_unique<AssetsManager>(name.section('/', 1), m_application.updates(), m_application.http(),
                                                   m_application.deployment().web.hotUpdate);
    }
    if (!am[name]->isLocalManifestLoaded()) {
        qCInfo(lcAssets, "AssetsDelegate:initServiceConfig--fail to load manifest file: there is no updatePublicKey");
        am.erase(name);
        return;
    }
    QObject::connect(am[name].get(), &AssetsManager::reported, node, std::move(listener));
}

void AssetsDelegate::reInitServiceConfig(const QString &name, QObject *node, Listener listener)
{
    am.erase(name);
    initServiceConfig(name, node, std::move(listener));
}

void AssetsDelegate::checkUpdate(const QString &name)
{
    if (AssetsManager *held = manager(name))
        held->checkUpdate();
}

void AssetsDelegate::updateFile(const QString &name)
{
    if (AssetsManager *held = manager(name))
        held->update();
}

AssetsManager *AssetsDelegate::manager(const QString &name) const
{
    const auto held = am.find(name);
    return held == am.end() ? nullptr : held->second.get();
}
