/*
 * Turns the Alert in hand into what the view binds to. The getters read m_alert directly, so
 * `changed` has to follow when prepare() replaces it.
 */
#pragma once

#include "shell/Notices.h"
#include "shell/PartBase.h"

/// A titled alert with no button, one or two, which may close by itself. Activated with an Alert.
class AlertDialogPart : public PartBase {
    Q_OBJECT
    QML_MADE_IN_CPP
    Q_PROPERTY(QString title READ title NOTIFY changed)
    Q_PROPERTY(QString content READ content NOTIFY changed)
    Q_PROPERTY(bool hasOk READ hasOk NOTIFY changed)
    Q_PROPERTY(bool hasCancel READ hasCancel NOTIFY changed)
    Q_PROPERTY(bool fading MEMBER m_fading NOTIFY changed)
    Q_PROPERTY(int fadeTime READ fadeTime CONSTANT)

public:
    explicit AlertDialogPart(PartBase *owner);

    QString title() const { return m_alert.title.value_or(QString()); }
    QString content() const { return m_alert.content.value_or(QString()); }
    bool hasOk() const { return m_alert.itype != Alert::TextOnly; }
    bool hasCancel() const { return m_alert.itype == Alert::OkAndCancel; }
    int fadeTime() const;

public slots:
    void onButtonOK();
    void onButtonCancle();

signals:
    void changed();

private:
    void prepare(const std::any &data) override;
    void onActivate() override;
    // Lets go of the callbacks and what they captured, and leaves no itype behind, by which
    // onActivate() recognises a refused alert.
    void onDeactivate() override { m_alert = {}; }
    void fade();
    void answer(std::function<void()> callback, Sound sound);

    Alert m_alert;
    bool m_fading = false;
    // Serves the wait for showtime and then the fade, so prepare() can cancel whichever is
    // running.
    TimerId m_nextStep = 0;
};
