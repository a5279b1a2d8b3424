/*
 * Shows a message with one or two buttons and runs the callbacks of the one pressed. The buttons
 * and the back key end in answer(), which closes the box unless a new message has come in or the
 * box is to stay. prepare() resets the extras, so showTwoContent() and notScroll() have to be
 * called after the box is opened.
 */
#include "screens/common/LBTipsPart.h"

#include "model/account/Settings.h"
#include "model/setup/Constants.h"
#include "shell/MyApp.h"

#include <QLoggingCategory>

Q_LOGGING_CATEGORY(lcTips, "velkora.tips")

LBTipsPart::LBTipsPart(PartBase *owner) : PartBase(owner)
{
    setLayout("Common/LBTipsLayer", Place::MessageBox);
}

QString LBTipsPart::okText() const
{
    // left_click makes it a box with two buttons; without it cancelText() is empty.
    if (m_tips.left_click)
        return m_tips.left_btn_text.isEmpty() ? text("sure") : m_tips.left_btn_text;
    return m_tips.mid_btn_text.isEmpty() ? text("ok") : m_tips.mid_btn_text; // a notice asks nothing to say yes to
}

QString LBTipsPart::cancelText() const
{
    if (!m_tips.left_click)
        return {};
    return m_tips.right_btn_text.isEmpty() ? text("cancel") : m_tips.right_btn_text;
}

void LBTipsPart::setCloseLayer(bool close)
{
    if (m_tips.isCloseLayer.has_value())
        m_tips.isCloseLayer = close;
}

void LBTipsPart::setGameUpTips(GameId gameId)
{
    if (!isActivate() || !m_dontAskAgain)
        return;
    app().settings().setValue(enUserData::NOTUPTIPS(gameId), true);
    app().settings().flush();
}

void LBTipsPart::showTwoContent(const QString &content, const QColor &color)
{
    if (isUpdatePrompt())
        return;
    m_secondLine = content;
    m_secondColor = color;
    emit changed();
}

void LBTipsPart::notScroll()
{
    m_scrolls = false;
    emit changed();
}

void LBTipsPart::backEvent()
{
    // Back counts as cancel unless it has a callback of its own.
    if (!m_tips.disableBackEvent)
        answer({m_tips.back_click ? m_tips.back_click : m_tips.right_click}, Sound::Close);
}

void LBTipsPart::OkClick()
{
    click(Sound::None);
    // If both are set both run, the middle one first.
    answer({m_tips.mid_click, m_tips.left_click}, Sound::Confirm);
}

void LBTipsPart::CancelClick()
{
    click(Sound::None);
    answer({m_tips.right_click}, Sound::Close);
}

void LBTipsPart::prepare(const std::any &data)
{
    m_tips = dataOr<Tips>(data);
    m_tips.info_txt.truncate(longestNotice);
    qCInfo(lcTips) << "message box" << m_tips.title_txt.left(longestInLog) << m_tips.info_txt.left(longestInLog);
    ++m_messages;
    m_scrolls = true;
    m_secondLine.clear();
    m_dontAskAgain = false;
    emit changed();
}

void LBTipsPart::onActivate()
{
    playSound(Sound::DialogOpen);
}

// The list holds copies, so a callback may replace m_tips while it runs.
void LBTipsPart::answer(const QList<std::function<void()>> &callbacks, Sound sound)
{
    const int answered = m_messages;
    for (const auto &callback : callbacks) {
        if (callback)
            callback();
    }
    // A callback may have put the next message into this box: that one waits for its own answer.
    if (m_messages != answered || !m_tips.isCloseLayer.value_or(true))
        return;
    playSound(sound);
    deactivate();
}
