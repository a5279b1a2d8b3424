#pragma once

#include "screens/help/HelpPage.h"

/// A page whose title bar leads to the player's earlier feedback, with a red point while a reply is unread.
class PageWithRecords : public HelpPage {
    Q_OBJECT
    QML_ANONYMOUS
    Q_PROPERTY(int unread READ unread NOTIFY refreshRedPoint)

public:
    PageWithRecords(PartBase *owner, const QString &layout);

    int unread() const;

public slots:
    void onClickFeedbackRecord();

signals:
    void refreshRedPoint();

protected:
    void prepare(const std::any &data) override;
    GameId gameId() const { return m_gameId; }

private:
    GameId m_gameId = 0;
};
