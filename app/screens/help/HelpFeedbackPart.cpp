#include "screens/help/HelpFeedbackPart.h"

#include "device/NativeBridge.h"
#include "model/account/GameUser.h"
#include "net/PictureLoader.h"
#include "screens/help/ProblemDetailPart.h"
#include "shell/MyApp.h"

#include <QLoggingCategory>

namespace {

Q_LOGGING_CATEGORY(lcHelp, "velkora.help")

constexpr int questionCount = 6;

} // namespace

HelpFeedbackPart::HelpFeedbackPart(PartBase *owner) : PageWithRecords(owner, "Help/HelpFeedbackLayer") {}

QStringList HelpFeedbackPart::questions() const
{
    QStringList titles;
    for (int index = 0; index < questionCount; ++index)
        titles << questionText(index, "title");
    return titles;
}

QString HelpFeedbackPart::userId() const
{
    return QString::number(app().getGameUser().uid());
}

void HelpFeedbackPart::onClickProblem(int index)
{
    click();
    openPage("ProblemDetailPart", Problem{questionText(index, "title"), questionText(index, "content")});
}

void HelpFeedbackPart::onClickCopyWeixin()
{
    click();
    const GameUser &user = app().getGameUser();
    if (app().bridge().openOnlineServiceView(userId(), user.name(),
                                             app().pictures().getDownLoadImagePath(user.photo())))
        return;
    qCInfo(lcHelp, "WARNING--HelpFeedbackPart:openOnlineServiceView--win32 can't open online service");
    showToast(text("help_service_missing"));
}

void HelpFeedbackPart::onClickAdviseFeedback()
{
    click();
    openPage("AdviseFeedbackPart", gameId());
}

QString HelpFeedbackPart::questionText(int index, const QString &field) const
{
    return text(QString("help_questions.%1.%2").arg(index + 1).arg(field));
}
