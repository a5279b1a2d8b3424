#pragma once

#include "shell/PartBase.h"
#include "table/flow/PanelData.h"
#include "ui/Marquee.h"

/// Notices of the hall and of players, running across the top of the table.
class TableBroadcastPart : public PartBase {
    Q_OBJECT
    QML_MADE_IN_CPP
    Q_PROPERTY(Marquee *marquee READ marquee CONSTANT)

public:
    explicit TableBroadcastPart(PartBase *owner);

    QString getPartId() const override { return PanelId::Marquee; }
    Marquee *marquee() { return &m_marquee; }

private:
    void prepare(const std::any &data) override { startBroadcast(std::any_cast<const MarqueeData &>(data)); }
    void onDeactivate() override { m_marquee.stop(); }
    void startBroadcast(const MarqueeData &notice);

    Marquee m_marquee{this};
};
