/*
 * Plays a seat through the client's own widgets: each decision starts from the names of the items
 * now on screen and ends in a click. `play` makes at most one choice a call and keeps no memory of
 * the last, so callers repeat it while time passes. Chance comes from the player's own seeded
 * generator.
 */
#include "Regular.h"

#include "Figures.h"
#include "support/RoomSteps.h"

namespace {

constexpr auto roomDuration = std::chrono::days(20);

/// In the order in which he tries them, each with the odds that he wants it. The last is always allowed.
constexpr std::pair<const char *, double> moves[] = {
    {"btn_see_card", 0.35},  {"fight_giveup_btn", 0.1}, {"fight_bipai_btn", 0.4}, {"fight_jiazhu_btn", 0.15},
    {"fight_auto_btn", 0.1}, {"fight_genzhu_btn", 1},   {"fight_giveup_btn", 1}};
// Drawn anew at each call of `play`, so an applicant waits about seven calls on average. With the
// odds below, a call ends in a refusal in 0.15 * 0.3 = 4.5% of cases.
constexpr double answersApplicant = 0.15;
constexpr double refusesHim = 0.3;

} // namespace

// The base class is built first, so the client exists when `reachLobby` is called for the id.
Regular::Regular(hall::Hall &hall, quint32 seed, StartOptions options)
    : TestClient(hall, std::move(options)), m_hall(hall), m_id(reachLobby()), m_random(seed)
{
}

hall::Room &Regular::host(int people, hall::Chips minBuyIn)
{
    // Has to be set before the room is opened: one player leaves all seats but one to bots.
    m_hall.rooms().setBotsPerRoom(hall::seatCount - people);
    hall::Room &room = m_hall.rooms().open(m_id, {.duration = roomDuration, .minBuyIn = minBuyIn});
    join(room);
    return room;
}

void Regular::join(const hall::Room &room)
{
    require(joinRoom(*this, room.number()), "no way to the table from: " + texts().join(" | "));
}

void Regular::play()
{
    if (clickAny({"ok_btn", "lang_btn_bringin"}))
        return;
    if (sees("btn_agree")) {
        if (wants(answersApplicant))
            clickAny({wants(refusesHim) ? "btn_refuse" : "btn_agree"});
    } else if (sees("myturn"))
        takeTurn();
    else if (sees("left_coin_num"))
        clickAny({"bringin_btn", "startgame_btn"});
    else
        clickAny({"btn_sit_down1", "btn_sit_down2", "btn_sit_down3", "btn_sit_down4", "btn_sit_down5"});
}

void Regular::askForMore()
{
    if (!sees("myturn"))
        clickAny({"top_up_btn"});
}

void Regular::choose(const QString &menuItem)
{
    clickAny({"menu_btn"});
    clickAny({menuItem});
    // A menu still open now would cover the table, as when the item isn't offered, so it is
    // closed.
    if (sees("TableMenuNode"))
        pressBack();
}

bool Regular::clickAny(const QStringList &names)
{
    // Stops at the first click that succeeds, so the order of the names is their priority.
    return std::ranges::any_of(names, [this](const QString &name) { return click(name); });
}

void Regular::takeTurn()
{
    if (sees("fight_auto_cancel_btn"))
        return;
    for (const auto &[button, odds] : moves) {
        // The odds are drawn before the button is tried, so a move that isn't on screen uses up a
        // random number too. Odds of 1 always hold, since the generator stays below 1.
        if (wants(odds) && click(button))
            return;
    }
}
