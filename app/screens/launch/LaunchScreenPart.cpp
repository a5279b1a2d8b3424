#include "screens/launch/LaunchScreenPart.h"

#include "device/NativeBridge.h"
#include "model/texts/LangUtil.h"
#include "shell/MyApp.h"

LaunchScreenPart::LaunchScreenPart(PartBase *owner) : PartBase(owner)
{
    setLayout("Launch/LaunchScreen", Place::Scene);
}

void LaunchScreenPart::prepare(const std::any &)
{
    app().bridge().changeActivityOrientation(Orientation::Portrait);
}

void LaunchScreenPart::onActivate()
{
    goStart();
}

void LaunchScreenPart::goStart()
{
    if (LangUtil::hasDefaultType(app().settings()))
        app().startNetwork();
    else
        openPart("LangChoicePart", LangChoice{.isLaunch = true, .callback = [this] { app().startNetwork(); }});
}
