/*
 * Points an engine's requests for packaged layouts at an update's files, and tests beforehand
 * whether the updated set compiles. An error counts only if the same layout compiles in a second
 * engine without the update.
 */
#include "shell/LayoutOverlay.h"

#include <QDirIterator>
#include <QQmlComponent>
#include <QQmlEngine>

namespace {

constexpr QLatin1StringView modules("/qt/qml/Velkora/");

QString errorOf(const QString &layout, QQmlEngine &engine)
{
    const QQmlComponent component(&engine, QUrl(layout));
    return component.isReady() ? QString() : layout + ": " + component.errorString();
}

} // namespace

QString LayoutOverlay::firstError(const Assets &assets)
{
    QStringList layouts;
    for (QDirIterator files(':' + QString(modules), {"*.qml"}, QDir::Files, QDirIterator::Subdirectories);
         files.hasNext();)
        layouts << "qrc" + files.next();
    layouts.sort(); // a singleton compiles only after a layout has imported its module, and the kit comes last

    // Declared before the engines, so that it is destroyed after them.
    LayoutOverlay overlay(assets);
    QQmlEngine updated, package;
    for (QQmlEngine *engine : {&updated, &package})
        engine->addImportPath("qrc:/qt/qml");
    updated.addUrlInterceptor(&overlay);
    for (const QString &layout : std::as_const(layouts)) {
        if (const QString error = errorOf(layout, updated); !error.isEmpty() && errorOf(layout, package).isEmpty())
            return error;
    }
    return {};
}

QUrl LayoutOverlay::intercept(const QUrl &url, DataType type)
{
    if (type != QmlFile || url.scheme() != "qrc" || !url.path().startsWith(modules))
        return url;
    // For "qrc:/qt/qml/Velkora/Lobby/Page.qml" this asks for "layouts/Lobby/Page.qml"; an empty
    // answer leaves the package's file in use.
    const QString file = m_assets.updated("layouts/" + url.path().mid(modules.size()));
    return file.isEmpty() ? url : QUrl::fromLocalFile(file);
}
