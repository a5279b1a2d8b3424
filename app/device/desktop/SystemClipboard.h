#pragma once

#include <QClipboard>
#include <QGuiApplication>

/// Offers the lines that aren't empty to the desktop's other programs. Fails without any, or without a desktop.
inline bool copyToSystemClipboard(QStringList lines)
{
    lines.removeAll(QString());
    if (lines.isEmpty() || !qobject_cast<QGuiApplication *>(QCoreApplication::instance()))
        return false;
    QGuiApplication::clipboard()->setText(lines.join('\n'));
    return true;
}
