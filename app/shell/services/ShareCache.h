#pragma once

#include <QVariantMap>

/// What is remembered of a share while the player is away in the app that he shares to.
class ShareCache {
public:
    bool getShareState() const { return m_shareState; }
    void setShareState(bool state) { m_shareState = state; }

    QVariantMap getRedPacket() const { return m_redPacket; }
    /// Takes only what describes a red packet, in place of the one before.
    void setRedPacket(const QVariantMap &data)
    {
        clearRedPacket();
        for (const char *field : {"resultCode", "packetId", "gameId", "playerName", "activityId", "shareCode",
                                  "activityName", "activityDesc", "resultMessage"}) {
            if (data.contains(field))
                m_redPacket[field] = data[field];
        }
    }
    void clearRedPacket() { m_redPacket.clear(); }

private:
    bool m_shareState = false;
    QVariantMap m_redPacket;
};
