/*
 * Plays one of two compare ranges over the table and runs a callback after the last frame. onPK()
 * activates the part, builds the layout if there is none, and only then stores the callback and
 * starts the timeline.
 */
#include "table/dormant/effects/PKPart.h"

#include "shell/View.h"
#include "table/basics/TableLog.h"
#include "table/dormant/effects/Storyboards.h"

PKPart::PKPart(PartBase *owner) : VersusPart(owner, Storyboards::compare())
{
    connect(animation(), &Timeline::ended, this, &PKPart::onLastFrame);
}

void PKPart::onPK(const QList<TablePlayer> &players, int animationType, Timer::Action callback)
{
    qCDebug(lcTable, "PKPart:onPK()");
    if (players.size() != 2) {
        qCInfo(lcTable, "PKPart:onPK() players is not a table or #players ~= 2");
        return;
    }
    if (!activate() || (!view() && !buildOverlay()))
        return;
    view()->setZ(int(Place::Fixed)); // over the table, under its dialogs
    // Stored after activate(), since any deactivation on the way would clear it in onDeactivate().
    m_callback = std::move(callback);
    setPlayers(players[0], players[1]);
    animation()->play(animationType == 1 ? "pk_atk" : "pk_def");
    playSound(Sound::SideShow);
}

void PKPart::onDeactivate()
{
    VersusPart::onDeactivate();
    m_callback = {};
}

bool PKPart::buildOverlay()
{
    setLayout("Table/PKLayer", Place::Dialog);
    return buildView();
}

void PKPart::onLastFrame()
{
    qCDebug(lcTable, "PKPart:onLastFrame()");
    // Emptied before the call, so it runs once, and a new onPK() from inside it can store its own
    // callback.
    if (const Timer::Action callback = std::exchange(m_callback, {}))
        callback();
}
