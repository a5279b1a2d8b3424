/*
 * Lets the player edit the club filter and keeps it in the settings. prepare loads the stored
 * choice, the slots change only the members, and onSubmitClick stores them, tells the receiver and
 * closes.
 */
#include "screens/clubs/find/JoinClubFilterPart.h"

#include "model/account/Settings.h"
#include "shell/MyApp.h"

#include <QJsonArray>
#include <QJsonObject>

namespace {

constexpr auto levelsKey = "club_filter_levels";
constexpr auto vacanciesKey = "club_filter_empty";

} // namespace

void JoinClubFilterPart::onCheckBoxEvent()
{
    click(Sound::None);
    m_withVacancies = !m_withVacancies;
    emit changed();
}

void JoinClubFilterPart::onClearClick()
{
    click();
    m_levels = {};
    m_withVacancies = false;
    emit changed();
}

void JoinClubFilterPart::onSubmitClick()
{
    click();
    // A missing or unreadable setting gives a document whose object and array are both empty, and
    // so counts as no levels.
    const bool hasLevels = !m_levels.object().isEmpty() || !m_levels.array().isEmpty();
    app().settings().setValue(levelsKey, QString(hasLevels ? m_levels.toJson(QJsonDocument::Compact) : "{}"));
    app().settings().setValue(vacanciesKey, m_withVacancies ? "1" : "0");
    if (m_receiver)
        m_receiver(hasLevels, m_withVacancies);
    deactivate();
}

void JoinClubFilterPart::prepare(const std::any &data)
{
    m_receiver = dataOr<Receiver>(data);
    m_levels = QJsonDocument::fromJson(app().settings().value(levelsKey).toByteArray());
    m_withVacancies = app().settings().value(vacanciesKey).toString() == "1";
}
