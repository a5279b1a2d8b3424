#pragma once

#include <QUrl>
#include <functional>

class QObject;

/// A file that the player has chosen from his album.
namespace AlbumPicture {

/// Decodes it in the background and gives a small copy as a "data:" address; an empty one if the file is no picture,
/// or too large. Never calls back after `context` has gone.
void loadThumbnail(const QString &path, QObject *context, std::function<void(const QUrl &)> callback);

} // namespace AlbumPicture
