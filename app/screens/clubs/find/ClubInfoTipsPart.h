#pragma once

#include "screens/clubs/ClubScreen.h"

/// The card of a club that he may apply to. Activated with its ClubData.
class ClubInfoTipsPart : public ClubScreen {
    Q_OBJECT
    QML_MADE_IN_CPP
    Q_PROPERTY(QVariantMap card MEMBER m_card NOTIFY changed)

public:
    explicit ClubInfoTipsPart(PartBase *owner) : ClubScreen(owner, "ClubInfoTipsLayer") {}

signals:
    void changed();

private:
    void prepare(const std::any &data) override
    {
        m_card = rowOf(dataOr<ClubData>(data));
        emit changed();
    }

    QVariantMap m_card;
};
