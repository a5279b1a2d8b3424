/*
 * A busy sign that the back key takes away, except while the account has GUIDE_NEED set.
 */
#include "table/panels/loading/LoadingPart.h"

#include "model/account/GameUser.h"
#include "shell/MyApp.h"

LoadingPart::LoadingPart(PartBase *owner) : PartBase(owner)
{
    setLayout("Table/LoadingLayer", Place::Spinner);
}

void LoadingPart::backEvent()
{
    if (!app().getGameUser().account().GUIDE_NEED)
        deactivate();
}
