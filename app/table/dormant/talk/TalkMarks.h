/*
 * Declares a list model whose entries end by themselves: every mark holds its own timer, and all
 * marks of one model share one lifetime.
 */
#pragma once

#include "model/Timer.h"
#include "shell/QmlElement.h"

#include <QAbstractListModel>
#include <memory>
#include <vector>

/// Bubbles, emoji or speaking icons at the places of the table. Each goes when its time is over.
class TalkMarks : public QAbstractListModel {
    Q_OBJECT
    QML_MADE_IN_CPP
    Q_PROPERTY(int lifeTime READ lifeTime CONSTANT)

public:
    explicit TalkMarks(Milliseconds lifeTime) : m_lifeTime(lifeTime) {}

    // In milliseconds.
    int lifeTime() const { return int(m_lifeTime.count()); }

    // Marks already at the place stay.
    void add(int place, const QVariant &content = {});
    void removeAt(int place);
    void clear();

    int rowCount(const QModelIndex & = {}) const override { return int(m_marks.size()); }
    QVariant data(const QModelIndex &index, int role) const override;
    QHash<int, QByteArray> roleNames() const override;

private:
    struct Mark {
        int place = 0;
        QVariant content;
        Timer end;
    };

    void removeIf(const std::function<bool(const Mark &)> &goes);

    const Milliseconds m_lifeTime;
    // Held by pointer because a mark's timer action remembers its address, which has to survive
    // the growth of the vector.
    std::vector<std::unique_ptr<Mark>> m_marks;
};
