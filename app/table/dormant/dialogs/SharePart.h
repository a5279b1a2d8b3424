#pragma once

#include "table/dormant/dialogs/ShareTexts.h"
#include "table/panels/TablePanelPart.h"

/// Shares an invitation to the game through the chat app, once, and closes. Activated with ShareSheetData, or with
/// nothing.
class SharePart : public TablePanelPart {
    Q_OBJECT
    QML_MADE_IN_CPP

public:
    explicit SharePart(PartBase *owner) : TablePanelPart(owner, "ShareLayer") {}

    QString GetShareTitle() const;
    QString GetShareContent() const;
    /// The link for a phone of that system.
    QString GetShareURL(const QString &system = QSysInfo::productType()) const;

public slots:
    void OnShareToWXButtonClick();
    void OnShareToWxCirleOfFriendButtonClick();
    void OnCloseButtonClick();

private:
    void prepare(const std::any &data) override { m_data = dataOr<ShareSheetData>(data); }

    ShareSheetData m_data;
};
