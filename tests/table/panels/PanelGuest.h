#pragma once

#include "shell/PartConfig.h"
#include "shell/Stage.h"
#include "table/AtTable.h"
#include "table/TableParts.h"

#include <QQuickItem>

/// A guest with the real panels.
class PanelGuest : public Guest {
public:
    PanelGuest(hall::Hall &hall, const QString &name, StartOptions options = {}) : Guest(hall, name, std::move(options))
    {
        addTableParts(app().partConfig());
    }

    /// The point of the window at these shares of an item's width and height.
    QPoint pointIn(const QString &path, qreal x, qreal y)
    {
        const QQuickItem *target = item(path);
        return target->mapToScene({x * target->width(), y * target->height()}).toPoint();
    }
    void tap(QPoint point)
    {
        QTest::mouseClick(&app().stage(), Qt::LeftButton, {}, point);
        settle();
    }
    /// Puts a finger down and draws it along. It stays down until lift().
    void drag(QPoint from, QPoint to)
    {
        constexpr int steps = 10;
        QTest::mousePress(&app().stage(), Qt::LeftButton, {}, from);
        for (int step = 1; step <= steps; ++step)
            QTest::mouseMove(&app().stage(), from + (to - from) * step / steps);
        m_finger = to;
    }
    void lift()
    {
        QTest::mouseRelease(&app().stage(), Qt::LeftButton, {}, m_finger);
        settle();
    }
    /// The texts of these items in every row `prefix`1, `prefix`2…, such as "No.1 Asha +120".
    QStringList rows(const QString &prefix, const QStringList &cells)
    {
        QStringList rows;
        for (int number = 1; sees(prefix + QString::number(number)); ++number) {
            QStringList words;
            for (const QString &cell : cells)
                words << textOf(prefix + QString::number(number) + '/' + cell);
            rows << words.join(' ').trimmed();
        }
        return rows;
    }

private:
    QPoint m_finger;
};
