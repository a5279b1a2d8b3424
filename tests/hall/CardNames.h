#pragma once

#include "hall/rooms/ThreeCards.h"

#include <QString>

/// "As Th 2d": the ace of spades, the ten of hearts and the two of diamonds.
inline hall::ThreeCards cardsNamed(const QString &names)
{
    const auto card = [&](int at) {
        return int(QString("dchs").indexOf(names[at + 1]) * 16 + QString("..23456789TJQKA").indexOf(names[at]));
    };
    return {card(0), card(3), card(6)};
}
