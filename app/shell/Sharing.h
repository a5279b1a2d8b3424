#pragma once

#include "device/social/FacebookBridge.h"

class PartBase;

/// Shares a link to the hall on the social network, and tells the player where it went to the clipboard instead.
void shareLink(PartBase &sharer, const ShareData &data, ShareType type = ShareType::Link);
