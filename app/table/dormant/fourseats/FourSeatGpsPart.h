#pragma once

#include "shell/PartBase.h"
#include "table/dormant/fourseats/SeatDistances.h"

class TablePart;

/// The distances at a table for four, worked out here from the players' positions: a button on the table that shows
/// them while it is held. Activated with the GameId to ask under.
class FourSeatGpsPart : public PartBase {
    Q_OBJECT
    QML_MADE_IN_CPP
    Q_PROPERTY(bool held MEMBER m_held NOTIFY changed)
    Q_PROPERTY(bool warning READ isWarning NOTIFY changed)
    Q_PROPERTY(QVariantList located READ located NOTIFY changed)
    Q_PROPERTY(QVariantList labels READ labels NOTIFY changed)

public:
    static constexpr char id[] = "FourSeatGpsPart";

    explicit FourSeatGpsPart(PartBase *owner);
    QString getPartId() const override { return "GpsPart"; }

    /// Two are nearer than the limit.
    bool isWarning() const;
    /// True or false for each of the four places.
    QVariantList located() const;
    /// For each pair its places `a` and `b`, its `words`, and whether they are `red`.
    QVariantList labels() const;

public slots:
    /// The finger comes down on the button, or moves.
    void onHeld();
    void onReleased();

signals:
    void changed();

private:
    void prepare(const std::any &data) override;
    void onActivate() override { sendGpsMsg(); }
    void sendGpsMsg();
    void onPositions(const kyd_game_message_pb::GetPlayersGpsInfoAck &answer);
    void showGpsTip(int pair, double distance);
    /// Kilometres are shown as they are, whatever the limit.
    bool showsAsTooClose(double distance) const;
    QString wordsFor(double distance) const;
    TablePart &table() const;

    GameId m_gameId = 0;
    SeatDistances m_distances;
    bool m_held = false;
    bool m_askedHimself = false; ///< he is looking, so the first close pair is no news
    bool m_tipShown = false;
};
