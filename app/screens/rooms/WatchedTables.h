#pragma once

#include <QAbstractListModel>
#include <QtQml/qqmlregistration.h>

/// The rows of the Watch page. They change in place, so that the list never jumps under a finger.
class WatchedTables : public QAbstractListModel {
    Q_OBJECT
    QML_ELEMENT
    QML_UNCREATABLE("")

public:
    struct Table {
        qint64 number = 0;
        QString roomName;
        QString creator;
        QString club;
        QString headUrl;
        qint64 bottom = 0;
        QString players;
        QString minutes;
    };

    /// A table that stays keeps its place, a new one goes to the end.
    void updateList(const QList<Table> &tables);

    int rowCount(const QModelIndex &parent = {}) const override;
    QVariant data(const QModelIndex &index, int role) const override;
    QHash<int, QByteArray> roleNames() const override;

private:
    enum Role { Number = Qt::UserRole, RoomName, Creator, Club, HeadUrl, Bottom, Players, Minutes };

    void removeAllBut(const QList<Table> &tables);
    void put(Table table);

    QList<Table> m_tables;
};
