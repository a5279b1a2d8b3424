#pragma once

#include "shell/PartBase.h"

/// A notice that stays for a moment, fades and closes. Activated with ToastData; a new one takes the old one's place.
class ToastPart : public PartBase {
    Q_OBJECT
    QML_MADE_IN_CPP
    Q_PROPERTY(QString content READ content NOTIFY changed)
    Q_PROPERTY(bool placed READ isPlaced NOTIFY changed)
    Q_PROPERTY(QPointF position READ position NOTIFY changed)
    Q_PROPERTY(double dialogTop READ dialogTop NOTIFY changed)
    Q_PROPERTY(int fadeTime READ fadeTime NOTIFY changed)
    Q_PROPERTY(bool fading MEMBER m_fading NOTIFY fadingChanged)

public:
    explicit ToastPart(PartBase *owner);

    void showToast(const QString &content, ToastLength length, std::optional<QPointF> position = {});

    QString content() const { return m_toast.content; }
    bool isPlaced() const { return m_toast.position.has_value(); }
    QPointF position() const { return m_toast.position.value_or(QPointF()); }
    double dialogTop() const; ///< 0 without a dialog
    int fadeTime() const;

signals:
    void changed();
    void fadingChanged();

private:
    void prepare(const std::any &data) override;
    void onActivate() override;
    void fade();

    ToastData m_toast;
    bool m_fading = false;
    TimerId m_nextStep = 0;
};
