/*
 * Turns picture file names into paths and local URLs below the assets' pictures folder; url()
 * finds the assets through the singleton's own engine.
 */
#include "ui/PictureFolder.h"

#include "model/games/CardUtil.h"
#include "model/setup/Assets.h"
#include "ui/Ui.h"

QString PictureFolder::path(const Assets &assets, const QString &file)
{
    return assets.path("pictures/" + file);
}

QUrl PictureFolder::url(const QString &file) const
{
    return QUrl::fromLocalFile(path(assetsOf(this), file));
}

QString PictureFolder::card(int code)
{
    return CardUtil::pictureName(code);
}
