#include "ui/PictureFolder.h"

#include "model/Assets.h"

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
    constexpr int suits = 4, codesInSuit = 16, ace = 14;
    const int suit = code / codesInSuit, rank = code % codesInSuit;
    if (suit >= suits || rank < 1 || rank > ace)
        return "cards/card_back";
    return QString("cards/card_%1").arg(suit * codesInSuit + (rank == 1 ? ace : rank));
}
