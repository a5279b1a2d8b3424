#pragma once

class QQuickItem;

/// Greys out and restores a picture of the kit, or the first one inside `node`. A layout binds `grey` instead.
namespace UitlShader {

void setAddGray(QQuickItem *node);
void setRemoveGray(QQuickItem *node);

} // namespace UitlShader
