#pragma once

#include "model/setup/ServerEntry.h"

#include <QList>

/// The list of servers that the hall gives out after a login: a masked text with a line `host port type` for each.
namespace LineList {

QByteArray format(const QList<ServerEntry> &servers);
/// Only the lines that are well-formed. Every server but the loopback address is taken to speak TLS.
QList<ServerEntry> parse(const QByteArray &text);

/// XORs the bytes at odd places, counted from 1, with the first mask and those at even places with the second.
QByteArray mask(QByteArray text, quint8 mask1, quint8 mask2);
inline QByteArray unmask(const QByteArray &masked, quint8 mask1, quint8 mask2)
{
    return mask(masked, mask1, mask2);
}

} // namespace LineList
