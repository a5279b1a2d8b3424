#include "screens/help/ProblemClassifyPart.h"

#include "model/account/GameUser.h"
#include "shell/MyApp.h"

ProblemClassifyPart::ProblemClassifyPart(PartBase *owner) : HelpPage(owner, "Help/ProblemClassifyLayer") {}

QStringList ProblemClassifyPart::lobbyProblems() const
{
    return {text("feedback_kind_login"), text("feedback_kind_pay"), text("feedback_kind_other")};
}

QStringList ProblemClassifyPart::gameProblems() const
{
    QStringList names;
    for (const GameInfo &game : app().getGameUser().account().gameList)
        names << game.subGameName;
    return names;
}

void ProblemClassifyPart::onClickProblemClassify(const QString &problemStr)
{
    click();
    if (m_callback)
        m_callback(problemStr);
    backEvent();
}

void ProblemClassifyPart::prepare(const std::any &data)
{
    m_callback = dataOr<Callback>(data);
}
