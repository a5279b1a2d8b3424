#pragma once

class Assets;
class PictureLoader;
class QObject;
class QQmlEngine;

/// Gives an engine what the layouts of Velkora.Ui need. Call it before the first of them is built.
void installUi(QQmlEngine &engine, PictureLoader &pictures);

/// The loader that the engine of an item was given.
PictureLoader &pictureLoaderOf(const QObject *item);
/// Those of the client that an item belongs to.
const Assets &assetsOf(const QObject *item);
