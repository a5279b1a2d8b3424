#pragma once

#include "shell/LobbyPage.h"

/// The last page: who plays here with how much gold, and the ways to his profile, the shop and the settings.
class LobbyMorePart : public LobbyPage {
    Q_OBJECT
    QML_MADE_IN_CPP
    Q_PROPERTY(QString name MEMBER m_name NOTIFY userInfoChanged)
    Q_PROPERTY(QString photo MEMBER m_photo NOTIFY userInfoChanged)
    Q_PROPERTY(QString gold READ gold NOTIFY goldChanged)
    Q_PROPERTY(QString version READ version CONSTANT)

public:
    explicit LobbyMorePart(PartBase *owner);

    QString gold() const;
    QString version() const;

public slots:
    void onUserClick();
    void onShopClick();
    void onSettingClick();

signals:
    void userInfoChanged();
    void goldChanged();

private:
    void prepare(const std::any &data) override;

    QString m_name;
    QString m_photo;
};
