#pragma once

#include "shell/PartBase.h"

#include <QUrl>

/// A web page inside the client: activate it, then loadURL(). When the player has left it, the owner's invokable
/// `BottomPanelMoveAction(bool)` is called, if it has one.
class LBWebViewPart : public PartBase {
    Q_OBJECT
    QML_MADE_IN_CPP
    Q_PROPERTY(bool hasWebView MEMBER m_hasWebView CONSTANT)
    Q_PROPERTY(QUrl address MEMBER m_address NOTIFY addressChanged)
    Q_PROPERTY(bool closing MEMBER m_closing NOTIFY closingChanged)

public:
    explicit LBWebViewPart(PartBase *owner);

    /// Takes http and https only.
    LBWebViewPart *loadURL(const QUrl &address);

    void backEvent() override;

public slots:
    void onBackClick();

signals:
    void addressChanged();
    void closingChanged();

private:
    void prepare(const std::any &data) override;
    void onActivate() override { playSound(Sound::PageIn); }
    void tellOwner();

    bool m_hasWebView = false;
    QUrl m_address;
    bool m_closing = false;
};
