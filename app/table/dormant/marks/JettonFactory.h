#pragma once

#include <QList>
#include <QString>

/// A chip with its value written on it.
struct Jetton {
    int image = 1;
    QString bet_text;
    int textSize = 0;
};

/// What a JettonButton shows.
struct JettonButtonFace {
    int image = 1;
    QString title;
};

/// Chooses the chip for a bet: the higher the room's stakes and the bet, the richer its colour. A bet may have a
/// fraction, as a seen bet is laid in two halves.
class JettonFactory {
public:
    enum class RoomType { diamondRoom = 1, goldRoom };
    static constexpr int imageCount = 10;

    /// `amounts` are the usual bets, rising.
    void setJettonConfig(RoomType roomType, qint64 baseBet, const QList<qint64> &amounts);
    /// 0 to 5.
    int getLevel_(double bet) const;
    /// 1 to imageCount.
    int imageIndex(double bet) const { return std::min(m_startIndex + getLevel_(bet), imageCount); }

    Jetton createJetton(double bet) const;
    JettonButtonFace CreateJettonButton(double bet) const;
    /// The base bet or one of the amounts, all equally likely.
    qint64 getRandomBet() const;

private:
    QList<qint64> m_bets{1};
    int m_startIndex = 1;
};
