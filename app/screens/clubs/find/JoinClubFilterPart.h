#pragma once

#include "screens/clubs/ClubScreen.h"

#include <QJsonDocument>

/// The browser's filter. It remembers its choice, which no request carries.
class JoinClubFilterPart : public ClubScreen {
    Q_OBJECT
    QML_MADE_IN_CPP
    Q_PROPERTY(bool withVacancies MEMBER m_withVacancies NOTIFY changed)

public:
    /// What it is opened with: gets the choice once it is confirmed.
    using Receiver = std::function<void(bool hasLevels, bool isShowEmpty)>;

    explicit JoinClubFilterPart(PartBase *owner) : ClubScreen(owner, "JoinClubFilterLayer") {}

public slots:
    void onCheckBoxEvent();
    void onClearClick();
    void onSubmitClick();

signals:
    void changed();

private:
    void prepare(const std::any &data) override;

    Receiver m_receiver;
    QJsonDocument m_levels; ///< as it was stored: no control chooses one
    bool m_withVacancies = false;
};
