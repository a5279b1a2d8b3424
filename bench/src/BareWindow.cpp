// The yardstick for the start: a Qt Quick window that shows one picture. bare_window PICTURE WIDTH HEIGHT

#include <QGuiApplication>
#include <QQmlComponent>
#include <QQmlEngine>
#include <QQuickItem>
#include <QQuickWindow>
#include <memory>

int main(int argc, char **argv)
{
    const QGuiApplication application(argc, argv);
    const QStringList arguments = QGuiApplication::arguments();

    QQuickWindow window;
    QQmlEngine engine;
    QQmlComponent layout(&engine);
    layout.setData("import QtQuick; Image { anchors.fill: parent; fillMode: Image.PreserveAspectCrop }", {});
    const std::unique_ptr<QObject> picture(layout.createWithInitialProperties(
        {{"parent", QVariant::fromValue(window.contentItem())}, {"source", QUrl::fromLocalFile(arguments.value(1))}}));

    window.resize(arguments.value(2).toInt(), arguments.value(3).toInt());
    window.show();
    return QGuiApplication::exec();
}
