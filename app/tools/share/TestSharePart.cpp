/*
 * Drives the developer's share screen. prepare makes a new ShareTestCase and resets the result,
 * and must run before imgPath is read, as there is no test case until then. After activation the
 * view is grabbed and saved as the test picture. A click then runs a case, and the result line
 * follows when the chat app reports success.
 */
#include "tools/share/TestSharePart.h"

#include "device/NativeBridge.h"
#include "model/setup/Deployment.h"
#include "shell/MyApp.h"
#include "shell/View.h"

#include <QDir>
#include <QQuickItemGrabResult>

namespace {

constexpr Milliseconds captureDelay = 200ms;

} // namespace

TestSharePart::TestSharePart(PartBase *owner) : PartBase(owner)
{
    setLayout("Tools/TestShareLayer", Place::Dialog);
}

void TestSharePart::changeImgPath()
{
    shareTestCase->changeImgPath();
    emit changed();
}

void TestSharePart::onCaseClick(int number)
{
    if (number > titles().size())
        return; // a spare button
    setShareResult(QString("share_%1").arg(number));
    // Once something was shared the flag stays set, even if a later case shares nothing.
    m_hasShared |= shareTestCase->run(number);
}

void TestSharePart::onChangeBtnClick()
{
    click();
    changeImgPath();
}

void TestSharePart::onCloseBtnClick()
{
    click(Sound::Close);
    deactivate();
}

void TestSharePart::prepare(const std::any &)
{
    const QString link = QUrl(app().deployment().web.webSite).host();
    shareTestCase.emplace(app().bridge().chatApp(), app().texts(), link, app().dataFolder());
    m_hasShared = false;
    setShareResult("Text Label ");
}

void TestSharePart::onActivate()
{
    ChatApp &chatApp = app().bridge().chatApp();
    const auto report = [this, &chatApp] {
        if (m_hasShared)
            setShareResult("result: " + chatApp.getShareType());
    };
    // Queued, because m_hasShared is set only after run() has returned. A signal emitted during
    // run() would otherwise find it false and be lost.
    connect(&chatApp, &ChatApp::shareCircleFriendSucess, whileActive(), report, Qt::QueuedConnection);
    schedulerFuncOnce(captureDelay, [this] { captureNode(); });
}

void TestSharePart::setShareResult(const QString &result)
{
    m_result = result;
    emit changed();
}

void TestSharePart::captureNode()
{
    // The grab finishes later, so its result is kept in a member until ready arrives.
    m_picture = view()->grabToImage();
    if (!m_picture)
        return;
    connect(m_picture.get(), &QQuickItemGrabResult::ready, whileActive(),
            [this] { m_picture->saveToFile(QDir(app().dataFolder()).filePath(ShareTestCase::pictureName)); });
}
