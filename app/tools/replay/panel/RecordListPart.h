#pragma once

#include "tools/replay/panel/ToolPopupPart.h"

#include <QSet>

/// The records of this device, or one folder of the record server.
class RecordListPart : public ToolPopupPart {
    Q_OBJECT
    QML_MADE_IN_CPP
    Q_PROPERTY(QString title READ title CONSTANT)
    Q_PROPERTY(QStringList names MEMBER m_names CONSTANT)
    Q_PROPERTY(QVariantList kinds READ kinds NOTIFY changed) ///< apart from the names: the list keeps its place
    Q_PROPERTY(bool local MEMBER m_isLocal CONSTANT)
    Q_PROPERTY(bool offersAll READ offersAll CONSTANT)

public:
    enum Kind { Inert, Folder, Remote, Downloading, Playable };
    Q_ENUM(Kind)

    explicit RecordListPart(LobbyToolsPart *panel);
    /// With the `uid` 0, the day's folder.
    RecordListPart(LobbyToolsPart *panel, const QString &szDate, qint64 uid, const QStringList &entries);

    QString title() const;
    QVariantList kinds() const;
    bool offersAll() const { return !m_names.isEmpty() && !isDay(); }

public slots:
    void onPlayAllClick(bool looped);
    void onPlayClick(int row, bool looped);
    void onDownloadClick(int row);
    void onFolderClick(int row);

signals:
    void changed();

private:
    bool isDay() const { return !m_isLocal && m_uid == 0; }
    Kind kindOf(const QString &name) const;

    bool m_isLocal;
    QString m_date;
    qint64 m_uid = 0;
    QStringList m_names; ///< from the top down
    QSet<QString> m_downloading;
};
