#pragma once

#include "table/flow/PanelData.h"
#include "table/panels/TablePanelPart.h"
#include "table/panels/distances/PlayerDistances.h"

/// How far the players are from each other, and who hides where he is. It asks the server each time it opens.
class GpsPart : public TablePanelPart {
    Q_OBJECT
    QML_MADE_IN_CPP
    Q_PROPERTY(bool loading MEMBER m_loading NOTIFY changed)
    Q_PROPERTY(QVariantList rows READ rows NOTIFY changed)
    Q_PROPERTY(bool warning READ isWarning NOTIFY changed)
    Q_PROPERTY(bool mayDissolve READ mayDissolve NOTIFY changed)

public:
    explicit GpsPart(PartBase *owner);

    /// Each has `words`, and a `distance` unless it tells of a location that is off.
    QVariantList rows() const;
    /// Somebody's location is off.
    bool isWarning() const;
    bool mayDissolve() const;

public slots:
    void CheckClick();
    void DissolveClick();

signals:
    void changed();

private:
    void prepare(const std::any &data) override;
    void onActivate() override { sendGpsMsg(); }
    void onReqTimeout(CommandId request) override;
    void sendGpsMsg();
    void ShowDistance(const zhajinhua_message_pb::ShowPlayerDistanceResp &answer);

    GpsData m_asker;
    PlayerDistances m_distances;
    bool m_loading = false;
};
