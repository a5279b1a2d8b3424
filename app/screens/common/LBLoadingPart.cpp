/*
 * Runs the spinner on two timers started together at activation: the veil comes after 100 ms, and
 * the part closes itself after 6 s.
 */
#include "screens/common/LBLoadingPart.h"

#include "model/account/GameUser.h"
#include "shell/MyApp.h"

LBLoadingPart::LBLoadingPart(PartBase *owner) : PartBase(owner)
{
    setLayout("Common/LBLoadingLayer", Place::Spinner);
}

void LBLoadingPart::backEvent()
{
    if (!app().getGameUser().account().GUIDE_NEED)
        deactivate();
}

void LBLoadingPart::onActivate()
{
    schedulerFuncOnce(unseenTime, [this] {
        m_veiled = true;
        emit veiledChanged();
    });
    schedulerFuncOnce(longestTime, [this] { deactivate(); });
}

void LBLoadingPart::onDeactivate()
{
    // The next activation has to start unveiled again.
    m_veiled = false;
}
