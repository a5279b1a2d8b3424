#pragma once

#include "shell/PartBase.h"

/// The player's own head, name and id, as they are when it opens.
class MyProfilePart : public PartBase {
    Q_OBJECT
    QML_MADE_IN_CPP
    Q_PROPERTY(QString photo MEMBER m_photo NOTIFY userInfoChanged)
    Q_PROPERTY(QString shortName MEMBER m_shortName NOTIFY userInfoChanged)
    Q_PROPERTY(QString uid MEMBER m_uid NOTIFY userInfoChanged)

public:
    explicit MyProfilePart(PartBase *owner);

signals:
    void userInfoChanged();

private:
    void prepare(const std::any &data) override;

    QString m_photo;
    QString m_shortName;
    QString m_uid;
};
