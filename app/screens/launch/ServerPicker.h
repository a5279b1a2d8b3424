#pragma once

#include "screens/launch/ServerList.h"
#include "shell/QmlElement.h"

#include <QObject>

class PartBase;

/// The launch screen's panel on which a developer chooses the game servers of this run. A list is shown as a row
/// {addresses, envName}.
class ServerPicker : public QObject {
    Q_OBJECT
    QML_MADE_IN_CPP
    Q_PROPERTY(bool shown MEMBER m_shown NOTIFY changed)
    Q_PROPERTY(bool customTab READ isCustomTab NOTIFY changed)
    Q_PROPERTY(QVariantList rows READ rows NOTIFY rowsChanged)
    Q_PROPERTY(int chosenRow READ chosenRow NOTIFY changed)
    Q_PROPERTY(QVariantMap chosen READ chosen NOTIFY changed)
    Q_PROPERTY(bool adding MEMBER m_adding NOTIFY changed)
    Q_PROPERTY(QString input MEMBER m_input NOTIFY changed)
    Q_PROPERTY(QString example READ example CONSTANT)
    Q_PROPERTY(int envButton MEMBER m_envButton NOTIFY changed)

public:
    enum IP_TYPE { LOCAL = 1, CUSTOM = 2 };

    explicit ServerPicker(PartBase &launch);

    void initUI(bool show);
    /// The list of the last start, if there was one.
    std::optional<ServerList> lastChoice() const;

    bool isCustomTab() const { return m_tab == CUSTOM; }
    /// Of the open tab.
    QVariantList rows() const;
    /// -1 if the chosen list isn't on the open tab.
    int chosenRow() const;
    QVariantMap chosen() const { return updateIPItem(m_chosen); }
    QString example() const;

public slots:
    void onLocalBtn();
    void onCustomBtn();
    void onRowClick(int row);
    void onDeleteClick(int row);
    void onAddIPBtn();
    /// 1 test, 2 pre-release, 3 production.
    void onSelectEnv(int index);
    void onInputCancel();
    void onInputConfirm();
    void onStartGame();

signals:
    void changed();
    void rowsChanged();
    void started(const ServerList &list);

private:
    const QList<ServerList> &listsOfTab() const { return isCustomTab() ? m_custom : m_local; }
    QVariantMap updateIPItem(const ServerList &list) const;
    void showListview(bool isShowCustom);
    void selectedIP(const ServerList &list);

    static std::optional<ServerList::Entry> checkIP(const QString &text);
    void addCustomIP(const ServerList &list);
    void deleteCustomIP(IP_TYPE iptype, int index);
    void saveCustomLists();

    QJsonValue getIPList(const QString &key) const;
    void saveIPList(const QString &key, const QJsonValue &list);
    static QString getIPListJsonStr(const QJsonValue &list);
    void deleteAllGameData();

    PartBase &m_launch;
    QList<ServerList> m_local;
    QList<ServerList> m_custom; // newest first
    ServerList m_chosen;
    IP_TYPE m_tab = LOCAL;
    bool m_shown = false;
    bool m_adding = false;
    QString m_input;
    int m_envButton = 1;
};
