#pragma once

#include "shell/PartBase.h"

/// Says why a room that checks locations has refused the player, and lets him have his position taken anew.
class LBGpsTipsPart : public PartBase {
    Q_OBJECT
    QML_MADE_IN_CPP
    Q_PROPERTY(QString title MEMBER m_title NOTIFY changed)
    Q_PROPERTY(QString info MEMBER m_info NOTIFY changed)
    Q_PROPERTY(bool refreshing MEMBER m_refreshing NOTIFY changed)

public:
    /// What it is opened with: asks for the room again, once a refresh has found a position. Each ends with
    /// EVENT_LOBBY_ENTRY_ENDED or with the dialog.
    using Retry = std::function<void()>;

    explicit LBGpsTipsPart(PartBase *owner);

    void backEvent() override {}

public slots:
    void onUpdateBtnClick();
    void onCancelClick();

signals:
    void changed();

private:
    void prepare(const std::any &data) override;
    void onActivate() override;
    void onRefreshed(bool found);
    void onEntryEnded();
    void setInfo();

    Retry m_retry;
    QString m_title;
    QString m_info;
    bool m_refreshing = false;
};
