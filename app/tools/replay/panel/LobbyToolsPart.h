#pragma once

#include "shell/PartBase.h"

class RestoreManager;

/// The tool's face for one visit of the lobby: the way in, its popups, and what the record server has listed.
class LobbyToolsPart : public PartBase {
    Q_OBJECT
    QML_MADE_IN_CPP

public:
    LobbyToolsPart(PartBase *lobby, RestoreManager &manager);

    RestoreManager &manager() const { return m_manager; }

    void showChoosePartView();
    void showRestoreLocalFilesView();
    void showRestoreServerSelectView();
    /// Lists a player's folder, or with the `uid` 0 the day's.
    void requestServerBrowser(const QString &szDate, qint64 uid);
    void closePopups();

public slots:
    void onEntryClick();

private:
    struct Listing {
        QStringList list;
        qint64 save_time; ///< in seconds
    };

    void onActivate() override;
    void showServerFileList(qint64 uid, const QString &szDate, const QStringList &list);
    void showNoticAutoDownloadAndPlay();
    void hideNoticAutoDownloadAndPlay();

    RestoreManager &m_manager;
    bool m_isRequesting = false;
    QMap<std::pair<QString, qint64>, Listing> m_requestDataSaveArray; ///< by date and uid
    QPointer<PartBase> m_listing;
    QPointer<PartBase> m_notice;
};
