#pragma once

#include "shell/PartBase.h"

#include <QRectF>

/// The floating control that opens the test panel. It starts hidden, and has no layout until it is first shown.
/// Activated with a std::optional<QPointF>: the place of its middle, if not that of the scene.
class TestControlPart : public PartBase {
    Q_OBJECT
    QML_MADE_IN_CPP
    Q_PROPERTY(bool shown READ isShown NOTIFY changed)
    Q_PROPERTY(QRectF square READ square NOTIFY changed)

public:
    explicit TestControlPart(PartBase *owner);

    void setEnabled(bool enabled);
    /// It makes way for its panel.
    bool isShown() const;
    /// Always within the scene, with room for the caption above it.
    QRectF square() const;
    /// A touch there would go to the control or its panel.
    bool takesTouchAt(QPointF point) const;
    void openTestMgrPanel();

public slots:
    void onLayerTouch(QPointF point);
    void onTestClick();

signals:
    void changed();
    void dragged(QPointF middle);

private:
    void prepare(const std::any &data) override;
    bool isPanelOpen() const { return isOpen(m_panel); }

    bool m_enabled = false;
    std::optional<QPointF> m_middle;
    QPointer<PartBase> m_panel;
};
