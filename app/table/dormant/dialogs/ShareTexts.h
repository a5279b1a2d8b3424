#pragma once

#include <QList>
#include <QString>
#include <QSysInfo>
#include <algorithm>
#include <optional>

class LangUtil;

// An invitation to a room, as a chat app takes it.

struct ShareSheetData {
    struct Parameter {
        qint64 paraId = 0; ///< of ClientParamConfig
        std::optional<QString> valueStr;
    };

    QList<Parameter> gameConfigList;
};

using GameParameters = QList<ShareSheetData::Parameter>;

/// How a room is played, in the player's words.
struct SharedRules {
    QString payment;
    QString gameCount;
    QString mode;
    QString roundRule = {};     ///< may be empty
    QString fullTableRule = {}; ///< may be empty
};

QString CreateShareTitle(const LangUtil &texts, const QString &roomName, qint64 roomNumber);
QString CreateShareContent(const LangUtil &texts, const QString &roomName, qint64 roomNumber, const SharedRules &rules);
/// The link for a phone of that system.
QString CreateShareURL(const LangUtil &texts, const GameParameters &gameConfigList,
                       const QString &system = QSysInfo::productType());

/// The last text that the game parameters give for the id.
std::optional<QString> gameParameter(const GameParameters &gameConfigList, int paraId);

/// The first item of that `Type`, or null.
template <typename Item>
const Item *SelectTypeFromItems(const QList<Item> &items, const decltype(Item::Type) &type)
{
    const auto found = std::ranges::find(items, type, &Item::Type);
    return found == items.end() ? nullptr : &*found;
}
