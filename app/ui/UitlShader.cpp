/*
 * Sets `grey` on a node that has this property, or else on the first picture below it, searched
 * depth first. any_of() stops at the first success, so further pictures stay as they are. Null or
 * a node without a picture only logs a warning.
 */
#include "ui/UitlShader.h"

#include <QLoggingCategory>
#include <QQuickItem>
#include <algorithm>

Q_LOGGING_CATEGORY(lcGrey, "velkora.ui")

namespace {

/// False if there is no picture.
bool setGrey(QQuickItem *node, bool grey)
{
    if (!node)
        return false;
    if (node->property("grey").isValid())
        return node->setProperty("grey", grey);
    return std::ranges::any_of(node->childItems(), [grey](QQuickItem *child) { return setGrey(child, grey); });
}

} // namespace

void UitlShader::setAddGray(QQuickItem *node)
{
    if (!setGrey(node, true))
        qCWarning(lcGrey, "node no exit sprite");
}

void UitlShader::setRemoveGray(QQuickItem *node)
{
    if (!setGrey(node, false))
        qCWarning(lcGrey, "setRemoveGray error");
}
