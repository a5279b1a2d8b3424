#pragma once

#include "screens/clubs/ClubScreen.h"

/// One finished table of a club. Activated with its row of ClubRecords; it asks the server for nothing.
class ClubRecordDetailPart : public ClubScreen {
    Q_OBJECT
    QML_MADE_IN_CPP
    Q_PROPERTY(QVariantMap record MEMBER m_record NOTIFY changed)

public:
    explicit ClubRecordDetailPart(PartBase *owner) : ClubScreen(owner, "ClubRecordDetailLayer") {}

signals:
    void changed();

private:
    void prepare(const std::any &data) override
    {
        m_record = dataOr<QVariantMap>(data);
        emit changed();
    }

    QVariantMap m_record;
};
