#pragma once

#include "shell/PartBase.h"
#include "table/flow/PanelData.h"

/// The table's tip box, activated with TipsInfo: a message with one button or two, or the question about the price.
/// Any Part may own one. Activating it while it is open starts afresh; the back key closes it and runs nothing.
class TipsPart : public PartBase {
    Q_OBJECT
    QML_MADE_IN_CPP
    Q_PROPERTY(bool rich READ isRich CONSTANT)
    Q_PROPERTY(bool vertical READ isVertical CONSTANT)
    Q_PROPERTY(bool priceForm READ isPriceForm NOTIFY changed)
    Q_PROPERTY(bool twoButtons READ hasTwoButtons NOTIFY changed)
    Q_PROPERTY(bool closable READ isClosable NOTIFY changed)
    Q_PROPERTY(QString message READ message NOTIFY changed)
    Q_PROPERTY(QString okText READ okText NOTIFY changed)
    Q_PROPERTY(QString cancelText READ cancelText NOTIFY changed)
    Q_PROPERTY(QString unbindPrice READ unbindPrice NOTIFY changed)
    Q_PROPERTY(QString bindPrice READ bindPrice NOTIFY changed)

public:
    explicit TipsPart(PartBase *owner);

    QString getPartId() const override { return PanelId::TipBox; }
    /// Changes the open box, form and callbacks included. Words that `info` doesn't give stay.
    void setInfo(const TipsInfo &info);

    /// The message is markup.
    virtual bool isRich() const { return false; }
    /// The price form has the shorter wording.
    virtual bool isVertical() const { return false; }
    bool isPriceForm() const { return m_info.type == TipsInfo::Type::BindPrice; }
    bool hasTwoButtons() const { return bool(m_info.left_click); }
    bool isClosable() const { return isPriceForm() || !m_info.hide_close_btn; }
    QString message() const { return m_words.info; }
    QString okText() const { return hasTwoButtons() ? m_words.tp_ok2 : m_words.tp_ok1; }
    QString cancelText() const { return m_words.tp_cancel; }
    QString unbindPrice() const { return m_info.unbindPrice; }
    QString bindPrice() const { return m_info.bindPrice; }

public slots:
    void OnOKButtonClick();
    void OnCancelButtonClick();
    void OnCloseButtonClick();

signals:
    void changed();

protected:
    virtual void fill(const TipsInfo &info);

private:
    struct Words {
        QString info;
        QString tp_ok1;
        QString tp_ok2;
        QString tp_cancel;
    };

    void prepare(const std::any &data) override;
    void answer(std::initializer_list<TipsInfo::Callback> callbacks, bool closes);

    TipsInfo m_info;
    Words m_words;
};

class VerticalTipsPart : public TipsPart {
public:
    using TipsPart::TipsPart;

    bool isVertical() const override { return true; }
};
