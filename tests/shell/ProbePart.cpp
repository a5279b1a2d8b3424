/*
 * Wires a probe in its constructor to its layout, its events and a request whose timeout it notes,
 * and records each back press or click before passing control on.
 */
#include "ProbePart.h"

ProbePart::ProbePart(PartBase *owner, Place place) : PartBase(owner)
{
    // Only a fixed probe names a slot to stand in.
    setLayout("Probe/ProbeLayer", place, place == Place::Fixed ? "slot" : "");
    listen(probeAnswer, &ProbePart::onCommand);
    listen(EventLobby::EVENT_LOBBY_MENU_CHOICE, &ProbePart::onMenuChoice);
    listen(EventLobby::EVENT_CLOSE_WIEW, &ProbePart::EVENT_CLOSE_WIEW);
    expectAnswer(probeRequest, {probeAnswer}, Wait::Quietly);
}

void ProbePart::backEvent()
{
    heard << "back";
    PartBase::backEvent();
}

void ProbePart::onProbeClick()
{
    click();
    heard << "click";
    if (whenClicked)
        whenClicked();
}

void ProbePart::onDeactivate()
{
    if (whenDeactivated)
        whenDeactivated();
}
