#pragma once

#include "shell/LayoutOverlay.h"
#include "shell/Place.h"
#include "shell/PressGuard.h"

#include <QQmlEngine>
#include <QQuickWindow>

class LangUtil;
class PartBase;
class View;

/// The window: builds layouts, stacks them, scales them as a whole, and hands on the back key.
class Stage : public QQuickWindow {
    Q_OBJECT

public:
    static constexpr QSize designSize{720, 1280};

    explicit Stage(const LangUtil &texts, const Assets &assets = {});
    ~Stage() override;
    static Stage &of(QQmlEngine *engine);

    QQmlEngine &engine() { return m_engine; }
    const LangUtil &texts() const { return m_texts; }
    const Assets &assets() const { return m_assets; }
    const PressGuard &presses() const { return m_presses; }

    /// Reads the layouts "Module/Name" one by one between other events, so that they open sooner. Never load one in
    /// the background: Qt's loading thread then unloads others while the garbage collector walks through them.
    void preload(QStringList layouts);
    /// Builds a layout that is never shown and keeps it, so that its pictures stay in the cache.
    void hold(const QString &layout);
    /// Builds the layout "Module/Name" for `part`. A fixed one stands in `holder`. Null if it can't be built.
    View *open(PartBase *part, const QString &layout, Place place, QQuickItem *holder);
    /// Hides the View at once and deletes it later, as this may be one of its own click handlers.
    void close(View *view);
    /// Deletes all Views now, the closed ones too.
    void clear();

    /// One press of the back key: for the top-most visible dialog, else for the scene.
    void back();

    /// The top-most modal View that shows; null without one.
    const View *topView() const;
    /// A modal View lies over this one and takes its touches.
    bool isCovered(const View *view) const;

    /// How far down the panel of the top-most layout begins; 0 if it has none, or fills the screen.
    qreal panelTop() const;

    /// The room of the layouts in design units, and the way between those and the window's pixels.
    QSizeF layoutSize() const;
    QPointF toLayout(QPointF inWindow) const;
    QPointF toWindow(QPointF inLayout) const;

    qreal pixel() const;
    QMargins insets() const { return m_insets; }
    void setInsets(QMargins insets);
    qreal motion() const { return m_motion; }
    void setMotion(qreal factor);

signals:
    void displayChanged();
    /// A modal layout has opened or closed.
    void topChanged();
    /// A layout couldn't be built, or has warned. This may come in the middle of a binding.
    void layoutFailed(const QString &reason);
    /// The layout that couldn't be built was a scene or a message box: the player may have no way on.
    void wayBlocked();

protected:
    bool event(QEvent *event) override;
    void keyPressEvent(QKeyEvent *event) override;
    void keyReleaseEvent(QKeyEvent *event) override;

private:
    struct Shown {
        View *view;
        PartBase *part;
    };

    const Shown *topMost() const;
    void focusTopMost();
    void keepFocusOnTop(bool forward);
    void fit();

    const LangUtil &m_texts;
    const Assets m_assets;
    LayoutOverlay m_overlay;
    QQmlEngine m_engine;
    QQuickItem *m_root;
    QList<Shown> m_modal; // scene, dialogs and overlays, in the order they were opened
    QMargins m_insets;
    qreal m_motion = 1;
    PressGuard m_presses;
};
