#include "screens/launch/LaunchScreenPart.h"

#include "device/NativeBridge.h"
#include "model/texts/LangUtil.h"
#include "shell/MyApp.h"

LaunchScreenPart::LaunchScreenPart(PartBase *owner) : PartBase(owner), m_picker(new ServerPicker(*this))
{
    setLayout("Launch/LaunchScreen", Place::Scene);
    connect(m_picker, &ServerPicker::started, this, &LaunchScreenPart::startWith);
}

void LaunchScreenPart::prepare(const std::any &)
{
    app().bridge().changeActivityOrientation(Orientation::Portrait);
}

void LaunchScreenPart::onActivate()
{
    if (app().switches().ENV_VALUE != ServerList::Test)
        goStart();
    else if (app().switches().pickServers)
        showIPPanel(true);
    else if (const auto list = m_picker->lastChoice())
        startWith(*list);
    else
        goStart();
}

void LaunchScreenPart::showIPPanel(bool bFlag)
{
    m_picker->initUI(bFlag);
}

void LaunchScreenPart::startWith(const ServerList &list)
{
    app().switches().ENV_VALUE = list.env;
    app().switches().TEST_MODE = list.env == ServerList::Test;
    goStart(list.servers());
}

void LaunchScreenPart::goStart(const QList<ServerEntry> &iplist)
{
    const auto startNetwork = [this, iplist] { app().startNetwork(iplist); };
    if (LangUtil::hasDefaultType(app().settings()))
        startNetwork();
    else
        openPart("LangChoicePart", LangChoice{.isLaunch = true, .callback = startNetwork});
}
