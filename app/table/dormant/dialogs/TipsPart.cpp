/*
 * Fills a message box from TipsInfo and runs the callbacks of its buttons. Activation resets the
 * words to their defaults and then fills; setInfo() fills over the words already there.
 */
#include "table/dormant/dialogs/TipsPart.h"

TipsPart::TipsPart(PartBase *owner) : PartBase(owner)
{
    setLayout("Table/TipsLayer", Place::Dialog);
}

void TipsPart::setInfo(const TipsInfo &info)
{
    if (!isActivate())
        return;
    fill(info);
    rest(); // the buttons have other meanings now
}

void TipsPart::OnOKButtonClick()
{
    click();
    // Both callbacks run if both are set, the middle one first. The closing flag is read before
    // them, so a setInfo() from inside a callback doesn't change it.
    answer({m_info.mid_click, m_info.left_click}, m_info.okdeactivate);
}

void TipsPart::OnCancelButtonClick()
{
    click();
    answer({m_info.right_click}, m_info.canceldeactivate);
}

void TipsPart::OnCloseButtonClick()
{
    click();
    answer({m_info.close_click}, true);
}

void TipsPart::fill(const TipsInfo &info)
{
    // Must come first, as isPriceForm() and hasTwoButtons() below read m_info.
    m_info = info;
    if (info.left_info && !isPriceForm())
        (hasTwoButtons() ? m_words.tp_ok2 : m_words.tp_ok1) = *info.left_info;
    // Overrides left_info and sets both wordings, whichever button is showing.
    if (info.left_txt)
        m_words.tp_ok1 = m_words.tp_ok2 = *info.left_txt;
    m_words.tp_cancel = info.right_txt.value_or(m_words.tp_cancel);
    m_words.info = info.info_txt.value_or(m_words.info);
    emit changed();
}

void TipsPart::prepare(const std::any &data)
{
    m_words = {.tp_ok1 = text("tips_ok"), .tp_ok2 = text("confirm_text"), .tp_cancel = text("cancel_text")};
    fill(dataOr<TipsInfo>(data));
}

/// Takes copies, as a callback may give the box another info while it runs.
void TipsPart::answer(std::initializer_list<TipsInfo::Callback> callbacks, bool closes)
{
    for (const TipsInfo::Callback &callback : callbacks) {
        if (callback)
            callback();
    }
    if (closes)
        deactivate();
}
