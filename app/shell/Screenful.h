#pragma once

#include <QObject>
#include <QtQml/qqmlregistration.h>

class QJSEngine;
class QQmlEngine;
class Stage;

/// What layouts need to know of the display that they are shown on.
class Screenful : public QObject {
    Q_OBJECT
    QML_ELEMENT
    QML_SINGLETON
    Q_PROPERTY(qreal pixel READ pixel NOTIFY changed)
    Q_PROPERTY(int insetTop READ insetTop NOTIFY changed)
    Q_PROPERTY(int insetBottom READ insetBottom NOTIFY changed)
    Q_PROPERTY(qreal motion READ motion NOTIFY changed)

public:
    static Screenful *create(QQmlEngine *engine, QJSEngine *);

    /// The display's pixels for one design unit.
    qreal pixel() const;
    /// Design units kept free for the phone's camera and gesture bar.
    int insetTop() const;
    int insetBottom() const;
    /// The factor of every duration in a layout.
    qreal motion() const;

signals:
    void changed();

private:
    explicit Screenful(const Stage &stage);

    const Stage &m_stage;
};
