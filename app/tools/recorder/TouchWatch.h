#pragma once

#include <QObject>
#include <QPointF>
#include <QSet>
#include <functional>

class QEventPoint;
class Stage;

/// Sees every touch of the window, whatever takes it, and takes none itself. Its points are those of the layouts.
class TouchWatch : public QObject {
    Q_OBJECT

public:
    /// A touch that begins where `isIgnored` says so isn't reported. The watch lives as long as `stage`.
    TouchWatch(Stage &stage, std::function<bool(QPointF)> isIgnored);

signals:
    void touchEnded(QPointF point);

protected:
    bool eventFilter(QObject *watched, QEvent *event) override;

private:
    void follow(int id, const QEventPoint &touch);

    Stage &m_stage;
    std::function<bool(QPointF)> m_isIgnored;
    QSet<int> m_followed;
};
