#pragma once

#include "table/basics/TableMessages.h"
#include "table/panels/TablePanelPart.h"

/// The room is over: what everybody has won or lost. The only way on is to the lobby.
class VipOverPart : public TablePanelPart {
    Q_OBJECT
    QML_MADE_IN_CPP
    Q_PROPERTY(QVariantList results MEMBER m_results NOTIFY changed) ///< name, head, score, own

public:
    explicit VipOverPart(PartBase *owner) : TablePanelPart(owner, "VipOverLayer") {}

    void backEvent() override { OnBackToLobbyButtonClick(); }

public slots:
    void OnBackToLobbyButtonClick();

signals:
    void changed();

private:
    void prepare(const std::any &data) override;
    void GameOverStatistics(const hand_pb::EndCountDataNotify &notify);

    QVariantList m_results;
};
