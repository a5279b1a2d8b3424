#pragma once

#include "hall/web/WebServer.h"

namespace hall {

/// Serves the heads, the adverts with their list, and the pictures that try a loader. Each is made when it is
/// first asked for. `webAddress` is the server's own.
void serveGallery(WebServer &server, const QString &webAddress);

} // namespace hall
