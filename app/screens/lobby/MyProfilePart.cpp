/*
 * Copies the user's photo, shortened name and id into the properties when the dialog is prepared,
 * and emits one signal for all three. It listens to no events of the user.
 */
#include "screens/lobby/MyProfilePart.h"

#include "model/account/GameUser.h"
#include "model/texts/Format.h"
#include "shell/MyApp.h"

namespace {
constexpr int nameLength = 11;
}

MyProfilePart::MyProfilePart(PartBase *owner) : PartBase(owner)
{
    setLayout("Lobby/MyProfileLayer", Place::Dialog);
}

void MyProfilePart::prepare(const std::any &)
{
    const GameUser &user = app().getGameUser();
    m_photo = user.photo();
    m_shortName = StringUtils::GetShortName(user.shownName(), nameLength);
    m_uid = QString::number(user.uid());
    emit userInfoChanged();
}
