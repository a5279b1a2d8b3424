#include "ui/PictureFolder.h"

#include "model/games/CardUtil.h"
#include "model/setup/Assets.h"

QString PictureFolder::path(const QString &file)
{
    return assetPath("pictures/" + file);
}

QUrl PictureFolder::url(const QString &file)
{
    return QUrl::fromLocalFile(path(file));
}

QString PictureFolder::card(int code)
{
    return CardUtil::pictureName(code);
}
