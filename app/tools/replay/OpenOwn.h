#pragma once

#include "shell/PartBase.h"

/// PartBase::openPart() for the Parts that only this tool can make, and that the registry therefore doesn't know.
template <typename Part, typename Owner, typename... Argument>
Part *openOwn(Owner *owner, Argument &&...arguments)
{
    if (!owner)
        return nullptr;
    auto *part = new Part(owner, std::forward<Argument>(arguments)...);
    QObject::connect(part, &PartBase::deactivated, part, &QObject::deleteLater);
    if (part->activate())
        return part;
    part->deleteLater();
    return nullptr;
}
