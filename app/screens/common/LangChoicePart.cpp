/*
 * Reads the offered languages once, at construction, and lets the player mark one and confirm it.
 * prepare() marks the current language and unlocks the page. A confirmation locks it, stores the
 * new key, changes the language and then runs the caller's callback.
 */
#include "screens/common/LangChoicePart.h"

#include "model/texts/LangUtil.h"
#include "shell/MyApp.h"

LangChoicePart::LangChoicePart(PartBase *owner) : PartBase(owner)
{
    setLayout("Common/LangChoiceLayer", Place::Dialog);
    for (const LangUtil::Language &language : app().texts().offered()) {
        m_keys << language.key;
        m_names << language.name;
    }
}

void LangChoicePart::backEvent()
{
    if (!isLaunch() || m_entered) // at the launch, choosing is the only way on
        deactivate();
}

void LangChoicePart::choiceCell(int index)
{
    if (m_entered)
        return;
    click();
    m_chosen = index;
    emit chosenChanged();
}

void LangChoicePart::onEnterClick()
{
    if (std::exchange(m_entered, true))
        return;
    click();
    const QString key = m_keys.value(m_chosen);
    if (!isLaunch() && key == app().texts().langType()) {
        deactivate();
        return;
    }
    // Copied first, so the call below needs no member of this part once the language has changed.
    const auto callback = m_choice.callback;
    LangUtil::setDefaultType(app().settings(), key);
    app().changeLang(key, !isLaunch());
    if (callback)
        callback();
}

void LangChoicePart::prepare(const std::any &data)
{
    m_choice = dataOr<LangChoice>(data);
    // indexOf() gives -1 for a language that isn't offered; the first one is marked then.
    m_chosen = std::max(0, int(m_keys.indexOf(app().texts().langType())));
    m_entered = false;
    emit changed();
    emit chosenChanged();
}
