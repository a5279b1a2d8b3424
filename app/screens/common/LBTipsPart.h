#pragma once

#include "shell/PartBase.h"

#include <QColor>

/// The message box. Activated with Tips; activating it again replaces what it shows.
class LBTipsPart : public PartBase {
    Q_OBJECT
    QML_MADE_IN_CPP
    Q_PROPERTY(QString message READ message NOTIFY changed)
    Q_PROPERTY(QString okText READ okText NOTIFY changed)
    Q_PROPERTY(QString cancelText READ cancelText NOTIFY changed)
    Q_PROPERTY(bool tall READ isTall NOTIFY changed)
    Q_PROPERTY(bool low READ isLow NOTIFY changed)
    Q_PROPERTY(bool updatePrompt READ isUpdatePrompt NOTIFY changed)
    Q_PROPERTY(bool danger READ isDanger NOTIFY changed)
    Q_PROPERTY(bool scrolls MEMBER m_scrolls NOTIFY changed)
    Q_PROPERTY(QString secondLine MEMBER m_secondLine NOTIFY changed)
    Q_PROPERTY(QColor secondColor MEMBER m_secondColor NOTIFY changed)
    Q_PROPERTY(bool dontAskAgain MEMBER m_dontAskAgain NOTIFY changed)

public:
    explicit LBTipsPart(PartBase *owner);

    QString message() const { return m_tips.info_txt; }
    QString okText() const;
    /// Empty for a box with one button.
    QString cancelText() const;
    bool isTall() const { return m_tips.tipType == Tips::Type::Tall; }
    bool isLow() const { return m_tips.tipType == Tips::Type::Short; }
    bool isUpdatePrompt() const { return m_tips.tipType == Tips::Type::UpdatePrompt; }
    bool isDanger() const { return m_tips.danger; }

    /// Only for a box that was opened with `isCloseLayer`. Inside a callback it decides about that very press.
    Q_INVOKABLE void setCloseLayer(bool close);
    /// Remembers not to ask again before this game's updates, if the player has ticked that.
    Q_INVOKABLE void setGameUpTips(GameId gameId);
    /// A second line under the message.
    void showTwoContent(const QString &content, const QColor &color);
    void notScroll();

    void backEvent() override;

public slots:
    void OkClick();
    void CancelClick();

signals:
    void changed();

private:
    void prepare(const std::any &data) override;
    void onActivate() override;
    void answer(const QList<std::function<void()>> &callbacks, Sound sound);

    Tips m_tips;
    int m_messages = 0; // how many it has shown
    bool m_scrolls = true;
    QString m_secondLine;
    QColor m_secondColor;
    bool m_dontAskAgain = false;
};
