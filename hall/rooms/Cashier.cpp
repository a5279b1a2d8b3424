/*
 * Moves a player's gold into his purse of chips and back. A member who is short of chips is
 * called, which starts a clock; his application is checked, then agreed to at once or left to the
 * managers. A yes given while he is dealt in stays a promise, and serveSeats() carries it out once
 * he no longer is. The state of all this is in the Member (called, applied, promised) and in a
 * timer kept by user id. Those must end together, so every ending goes through close().
 */
#include "hall/rooms/Cashier.h"

#include "hall/Notices.h"
#include "hall/rooms/RoomView.h"
#include "protocol/TableCommands.h"
#include "protocol/TableOperations.h"

using namespace TableCommands;
using namespace TableOperations;

namespace hall {
namespace {

// The client says only that he was refused.
constexpr char noAnswer[] = "No answer came in time · समय पर जवाब नहीं आया";

} // namespace

Cashier::Cashier(RoomState &room, RoomServices &services, const Announcer &announcer)
    : m_room(room), m_services(services), m_announcer(announcer)
{
}

// Someone promised chips during a hand has already heard the yes from agree(), except in a plain
// hall, where carryOut() must tell him now. A promised member who is still dealt in is left alone.
void Cashier::serveSeats()
{
    for (Member &member : m_room.members) {
        if (member.isPromised && !member.isDealtIn)
            carryOut(member, !m_services.isPlain);
        else if (!member.isCalled && m_room.mustBringChips(member))
            callForChips(member);
    }
}

void Cashier::callLosers()
{
    for (Member &member : m_room.members) {
        const Contender *contender = m_room.contenderOf(member);
        const bool hasLost = contender && !contender->isIn && contender->chips < m_room.terms.ante;
        if (!hasLost || member.isCalled || member.applied > 0)
            continue;
        callForChips(member);
        // Once the room's time is over callForChips() calls nobody and starts no clock, and
        // tellTimeLeft() would then throw on the absent deadline.
        if (member.isCalled) // callForChips() tells nobody in a hall without extras
            tellTimeLeft(member);
    }
}

void Cashier::remind(const Member &member)
{
    if (member.isCalled && !m_services.isPlain)
        tellTimeLeft(member);
}

// A new application replaces one that still waits, but it doesn't buy more time: the clock goes on
// from the call or from the first application. With approval given, or for a manager in a hall
// that isn't plain, no clock is needed and agree() follows at once.
void Cashier::apply(Member &member, Chips chips, Approval approval)
{
    if (const QString objection = objectionTo(member, chips); !objection.isEmpty())
        return m_announcer.refuse(member.id, objection);
    member.applied = chips;
    member.appliedAt = Clock::sinceEpoch();
    if (approval == Approval::Given || (m_room.isManager(member.id) && !m_services.isPlain))
        return agree(member);
    if (!m_deadlines.contains(member.id)) // else it runs since he was called, or first applied
        startClock(member.id);
    tellTimeLeft(member);
    tellManagers();
}

void Cashier::answer(UserId manager, UserId applicant, bool agreed)
{
    // An amount of 0 means there is nothing left to answer, for instance because the time ran out
    // first. The amount is read before agree() or turnDown(), as both can reset it.
    const Chips chips = m_room.appliedFor(applicant);
    if (chips == 0)
        return m_announcer.refuse(manager, "This application no longer waits.");
    emit answered(manager, applicant, chips, agreed);
    if (agreed)
        agree(*m_room.member(applicant));
    else
        turnDown(*m_room.member(applicant));
    tellManagers(manager);
}

void Cashier::sendApplications(UserId manager) const
{
    hand::PlayerBuyInInfoResp list;
    for (const UserId id : m_room.applicants()) {
        const Account &account = m_services.account(id);
        hand::PlayerBuyIn &application = *list.add_playerbuyins();
        application.set_playerindex(id);
        application.set_playername(account.name.toStdString());
        application.set_headimgurl(account.head.toStdString());
        application.set_playerpos(m_room.member(id)->seat);
        application.set_buyin(m_room.appliedFor(id));
    }
    list.set_viptableid(m_room.number);
    // An empty list is sent too, with the flag off, so that a manager's client learns that nobody
    // waits any more.
    list.set_redflag(list.playerbuyins_size() > 0);
    m_announcer.send(manager, MSG_BUY_IN_INFO, list);
}

void Cashier::forget(Member &member)
{
    // Must be read before close(), which resets what he applied for and was promised.
    const bool wasListed = member.waitsForYes();
    close(member);
    if (wasListed)
        tellManagers();
}

// Goes through the purses rather than the members, so that those who have left the room are paid
// as well. It takes out exactly what chipsOf() reports instead of setting the purse to zero.
void Cashier::payOutUnseated()
{
    for (auto &[id, purse] : m_room.purses) {
        const Member *member = m_room.member(id);
        const Chips chips = m_room.chipsOf(id);
        if ((member && member->isSeated()) || chips == 0)
            continue;
        purse.chips -= chips;
        purse.takenOut += chips;
        m_services.accounts.addGold(id, chips);
    }
}

void Cashier::callForChips(Member &member)
{
    if (m_room.isTimeOver())
        return; // no hand will need them
    member.isCalled = true;
    startClock(member.id);
    remind(member);
}

void Cashier::startClock(UserId id)
{
    // The timer keeps the id and looks the member up when it fires. It relies on finding him, so
    // forget() has to end the clock before he is taken out of the room.
    m_deadlines[id].once(buyInTime, [this, id] {
        Member &member = *m_room.member(id);
        const bool wasListed = member.waitsForYes();
        turnDown(member);
        if (wasListed) {
            m_services.notices.marquee(id, noAnswer);
            tellManagers();
        }
    });
}

void Cashier::tellTimeLeft(const Member &member) const
{
    // Rounds up, so 59.2 seconds left are shown as 60, and 0 appears only when the time is really
    // up. Needs a running clock for this member.
    const auto left = std::chrono::ceil<std::chrono::seconds>(m_deadlines.at(member.id).remaining());
    m_announcer.echo({member.id}, GAME_BUY_IN, member, left.count());
}

// An empty answer means no objection. The limits count the chips he already has: with a stake of
// 100 and 30 chips he must ask for at least 70, and with a maximum of 1000 and 400 chips for at
// most 600. A promised amount can't be changed, since carryOut() still needs it.
QString Cashier::objectionTo(const Member &member, Chips chips) const
{
    const RoomTerms &terms = m_room.terms;
    if (!member.isSeated())
        return "Take a seat first.";
    if (member.isPromised)
        return QString("You get %1 chips after this hand. Then you may ask for more.").arg(member.applied);
    if (m_room.club && !m_room.club->has(member.id) && !m_services.account(member.id).isBot())
        return "Only members of the club get chips here.";
    if (chips < terms.minBuyIn)
        return QString("Bring at least %1 chips.").arg(terms.minBuyIn);
    if (chips < terms.ante - m_room.chipsOf(member.id))
        return QString("You need at least the stake of %1 chips to play here.").arg(terms.ante);
    if (chips > terms.maxBuyIn - m_room.chipsOf(member.id))
        return QString("Nobody may fill up to more than %1 chips here.").arg(terms.maxBuyIn);
    if (chips > m_services.account(member.id).gold)
        return "You don't have enough gold.";
    return {};
}

void Cashier::agree(Member &member)
{
    member.isPromised = true;
    m_deadlines.erase(member.id);
    if (!member.isDealtIn)
        return carryOut(member, false);
    emit applicationsChanged(); // stores the promise
    if (!m_services.isPlain)
        tellApplicant(member.id, true); // with the chips that he has: the others follow after the hand
}

void Cashier::carryOut(Member &member, bool isTold)
{
    // His gold is checked again, because he may have spent it between applying and this moment.
    if (member.applied > m_services.account(member.id).gold)
        return turnDown(member);
    const Chips chips = close(member);
    Purse &purse = m_room.purses[member.id];
    purse.broughtIn += chips;
    purse.chips += chips;
    // The purse is filled first, since tellApplicant() reports the chips he has when it is called.
    if (!isTold)
        tellApplicant(member.id, true);
    m_services.accounts.addGold(member.id, -chips);

    if (!m_services.isPlain)
        m_announcer.echo(m_announcer.audience(), GAME_SIT_DOWN, member);
    if (m_room.mustBringChips(member)) // he may have lost the rest since he applied
        callForChips(member);
    emit chipsBrought();
}

void Cashier::turnDown(Member &member)
{
    // One who was called but never applied gets no refusal, as close() returns 0 for him. He can
    // still lose his seat below.
    if (close(member) > 0)
        tellApplicant(member.id, false);
    if (m_room.mustBringChips(member))
        emit seatForfeited(member.id);
}

/// Returns what he had applied for.
Chips Cashier::close(Member &member)
{
    m_deadlines.erase(member.id);
    member.isCalled = member.isPromised = false;
    return std::exchange(member.applied, 0);
}

void Cashier::tellApplicant(UserId id, bool agreed) const
{
    game::PlayerGameOpertaionAck answer;
    answer.set_opertaionid(GAME_OPERATION_ANSWER_BUY_IN);
    answer.set_opvalue(agreed);
    answer.set_gold(m_room.chipsOf(id));
    m_announcer.send(id, MSG_GAME_GAME_OPERTAION_RSP, answer);
}

void Cashier::tellManagers(UserId except)
{
    // The signal goes out first, then each manager gets the whole list anew rather than a change
    // to it.
    emit applicationsChanged();
    for (const UserId id : m_announcer.audience(except)) {
        if (m_room.isManager(id))
            sendApplications(id);
    }
}

} // namespace hall
