/*
 * Builds icon paths from an id and looks names up in the item table.
 */
#include "model/games/PropMgr.h"

#include "model/games/PropConfig.h"

#include <QLoggingCategory>
#include <algorithm>

Q_LOGGING_CATEGORY(logProps, "velkora.props")

QString PropMgr::getPropIconPath(int iconId, const QString &prefix) const
{
    const QString folder = QString(PropConfig::Path) + '/';
    const QString icon = QString("icon_%1.png").arg(iconId);
    const QString prefixed = folder + prefix + '_' + icon;
    // Only the prefixed file is checked for; without it, id 201 gives
    // app/part/assets/icons/res/icon_201.png.
    return !prefix.isEmpty() && m_assets.exists(prefixed) ? prefixed : folder + icon;
}

QString PropMgr::getPropName(int iconId)
{
    const auto prop = std::ranges::find(PropConfig::PropInfo, iconId, &PropConfig::Prop::iconId);
    const bool isListed = prop != std::end(PropConfig::PropInfo);
    if (isListed && prop->name)
        return prop->name;
    // The last word tells the cases apart: PropInfo for an id that isn't listed, PropName for an
    // entry without a name.
    qCWarning(logProps, "PropMgr.getPropName\ticonId:\t%d\t%s is undefined, please defined in propConfig first.",
              iconId, isListed ? "PropName" : "PropInfo");
    return "undefined";
}
