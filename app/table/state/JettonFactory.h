#pragma once

#include <QList>

/// Chooses the chip for a bet: the higher the room's stakes and the bet, the richer its colour.
class JettonFactory {
public:
    enum class RoomType { diamondRoom = 1, goldRoom };
    static constexpr int imageCount = 10;

    /// `amounts` are the usual bets, rising.
    void setJettonConfig(RoomType roomType, qint64 baseBet, const QList<qint64> &amounts);
    /// 0 to 5.
    int getLevel_(qint64 bet) const;
    /// 1 to imageCount.
    int imageIndex(qint64 bet) const { return std::min(m_startIndex + getLevel_(bet), imageCount); }

private:
    QList<qint64> m_bets{1};
    int m_startIndex = 1;
};
