#pragma once

#include "shell/PartBase.h"

#include <QRectF>

/// One step of the new-player guide: the screen is dark but for one place, and a touch there becomes an event.
/// Activated with GuideData; it knows nothing of the steps themselves.
class GuidePart : public PartBase {
    Q_OBJECT
    QML_MADE_IN_CPP
    Q_PROPERTY(bool masked READ isMasked CONSTANT)
    Q_PROPERTY(QRectF litBox MEMBER m_litBox NOTIFY litBoxChanged)
    Q_PROPERTY(QString info READ info CONSTANT)
    Q_PROPERTY(QSizeF infoSize READ infoSize CONSTANT)
    Q_PROPERTY(QPointF offset READ offset CONSTANT)
    Q_PROPERTY(QPointF infoOffset READ infoOffset CONSTANT)
    Q_PROPERTY(bool slidesIn READ slidesIn CONSTANT)
    Q_PROPERTY(bool canShowMe READ canShowMe CONSTANT)
    Q_PROPERTY(bool canQuit READ canQuit NOTIFY litBoxChanged)

public:
    explicit GuidePart(PartBase *owner);

    bool isMasked() const { return m_step.isMask; }
    QString info() const { return m_step.info_text; }
    /// Of the bubble. A height of 0 follows the words.
    QSizeF infoSize() const;
    // In the layout's directions
    QPointF offset() const { return {m_step.offsetPos.x(), -m_step.offsetPos.y()}; }
    QPointF infoOffset() const { return {m_step.info_offsetPos.x(), -m_step.info_offsetPos.y()}; }
    bool slidesIn() const { return m_step.info_action; }
    bool canShowMe() const { return m_step.canQuit; }
    /// Also when the place to touch has gone: the guide never traps him.
    bool canQuit() const { return m_step.canQuit || (isMasked() && !m_step.clipNode.isEmpty() && hole().isEmpty()); }

    void backEvent() override {}

public slots:
    void onTouch(QPointF point);
    void onShowMeClick();
    void onQuitClick();

signals:
    void litBoxChanged();

private:
    void prepare(const std::any &data) override;
    void onActivate() override;
    void followLitItem();
    /// Takes the touch, and may be larger than what is lit.
    QRectF hole() const;
    void clickMask();
    void quitGuide();

    GuideData m_step;
    QRectF m_litBox;
    bool m_touched = false;
};
