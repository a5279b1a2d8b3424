#pragma once

#include "shell/QmlElement.h"

#include <QObject>

/// One option of a new room: the values on offer, of which one is chosen.
class RoomOption : public QObject {
    Q_OBJECT
    QML_MADE_IN_CPP
    Q_PROPERTY(QStringList labels READ labels NOTIFY labelsChanged)
    Q_PROPERTY(int index READ index NOTIFY chosen)
    Q_PROPERTY(int value READ value NOTIFY chosen)

public:
    /// The choice keeps its position. `format` makes the label of a value.
    void offer(const QList<int> &values, const QString &format = "%d");
    /// A position outside the list changes nothing.
    void choose(int index);
    /// The first one, if this value isn't on offer.
    void chooseValue(int value);

    QStringList labels() const { return m_labels; }
    int index() const { return m_index; }
    int value() const { return m_values.value(m_index); }

signals:
    void labelsChanged();
    void chosen();

private:
    QList<int> m_values;
    QStringList m_labels;
    int m_index = 0;
};
