#include "hall/rooms/Cashier.h"

#include "hall/rooms/RoomView.h"
#include "protocol/TableCommands.h"
#include "protocol/TableOperations.h"

using namespace TableCommands;
using namespace TableOperations;

namespace hall {

Cashier::Cashier(RoomState &room, RoomServices &services, const Announcer &announcer)
    : m_room(room), m_services(services), m_announcer(announcer)
{
}

void Cashier::serveSeats()
{
    for (const Member &member : m_room.members) {
        const Wait *wait = find(member.id);
        if (wait && wait->isAgreed && !member.isDealtIn)
            carryOut(member.id, !m_services.isPlain);
        else if (!(wait && wait->wasAsked) && m_room.mustBringChips(member))
            ask(member);
    }
}

void Cashier::callLosers()
{
    for (const Member &member : m_room.members) {
        const Contender *contender = m_room.contenderOf(member);
        if (!contender || contender->isIn || contender->chips >= m_room.terms.ante || find(member.id))
            continue;
        ask(member);
        if (const Wait *wait = find(member.id))
            tellTimeLeft(member, *wait);
    }
}

void Cashier::remind(const Member &member)
{
    const Wait *wait = find(member.id);
    if (wait && wait->wasAsked && !m_services.isPlain)
        tellTimeLeft(member, *wait);
}

void Cashier::tellTimeLeft(const Member &member, const Wait &wait) const
{
    const auto left = std::chrono::ceil<std::chrono::seconds>(wait.deadline.remaining());
    m_announcer.echo({member.id}, GAME_BUY_IN, member, left.count());
}

void Cashier::apply(const Member &member, Chips chips, Approval approval)
{
    if (const QString objection = objectionTo(member, chips); !objection.isEmpty())
        return m_announcer.refuse(member.id, objection);
    Wait *asked = find(member.id);
    Wait &wait = asked ? *asked : startClock(member.id);
    m_room.member(member.id)->applied = chips;
    m_waits.splice(m_waits.end(), m_waits, std::ranges::find(m_waits, member.id, &Wait::id));
    if (approval == Approval::Given || (m_room.isManager(member.id) && !m_services.isPlain))
        return agree(wait);
    tellTimeLeft(member, wait);
    tellManagers();
}

void Cashier::answer(UserId manager, UserId applicant, bool agreed)
{
    Wait *wait = find(applicant);
    if (appliedFor(applicant) == 0)
        return m_announcer.refuse(manager, "This application no longer waits.");
    emit answered(manager, applicant, appliedFor(applicant), agreed);
    if (agreed)
        agree(*wait);
    else
        turnDown(applicant);
    tellManagers(manager);
}

std::vector<UserId> Cashier::applicants() const
{
    std::vector<UserId> ids;
    for (const Wait &wait : m_waits) {
        if (appliedFor(wait.id) > 0)
            ids.push_back(wait.id);
    }
    return ids;
}

Chips Cashier::appliedFor(UserId id) const
{
    const auto wait = std::ranges::find(m_waits, id, &Wait::id);
    return wait != m_waits.end() && !wait->isAgreed ? m_room.member(id)->applied : 0;
}

void Cashier::sendApplications(UserId manager) const
{
    hand::PlayerBuyInInfoResp list;
    for (const UserId id : applicants()) {
        const Account &account = m_services.account(id);
        hand::PlayerBuyIn &application = *list.add_playerbuyins();
        application.set_playerindex(id);
        application.set_playername(account.name.toStdString());
        application.set_headimgurl(account.head.toStdString());
        application.set_playerpos(m_room.member(id)->seat);
        application.set_buyin(appliedFor(id));
    }
    list.set_viptableid(m_room.number);
    list.set_redflag(list.playerbuyins_size() > 0);
    m_announcer.send(manager, MSG_BUY_IN_INFO, list);
}

void Cashier::forget(UserId id)
{
    const bool wasListed = appliedFor(id) > 0;
    close(id);
    if (wasListed)
        tellManagers();
}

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

Cashier::Wait *Cashier::find(UserId id)
{
    const auto found = std::ranges::find(m_waits, id, &Wait::id);
    return found == m_waits.end() ? nullptr : &*found;
}

Cashier::Wait &Cashier::startClock(UserId id)
{
    Wait *running = find(id);
    Wait &wait = running ? *running : m_waits.emplace_back();
    wait.id = id;
    wait.deadline.once(buyInTime, [this, id] {
        const bool wasListed = appliedFor(id) > 0;
        turnDown(id);
        if (wasListed)
            tellManagers();
    });
    return wait;
}

/// Returns what he had applied for.
Chips Cashier::close(UserId id)
{
    m_waits.remove_if([id](const Wait &other) { return other.id == id; });
    return std::exchange(m_room.member(id)->applied, 0);
}

void Cashier::ask(const Member &member)
{
    if (m_room.isTimeOver())
        return; // no hand will need them
    startClock(member.id).wasAsked = true;
    remind(member);
}

QString Cashier::objectionTo(const Member &member, Chips chips)
{
    const RoomTerms &terms = m_room.terms;
    if (!member.isSeated())
        return "Take a seat first.";
    if (const Wait *wait = find(member.id); wait && wait->isAgreed)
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

void Cashier::agree(Wait &wait)
{
    wait.isAgreed = true;
    wait.deadline.stop();
    if (!m_room.member(wait.id)->isDealtIn)
        carryOut(wait.id, false);
    else if (!m_services.isPlain)
        tellApplicant(wait.id, true); // with the chips that he has: the others follow after the hand
}

void Cashier::carryOut(UserId id, bool isTold)
{
    if (m_room.member(id)->applied > m_services.account(id).gold)
        return turnDown(id);
    const Chips chips = close(id);
    m_room.purses[id].broughtIn += chips;
    m_room.purses[id].chips += chips;
    if (!isTold)
        tellApplicant(id, true);
    m_services.accounts.addGold(id, -chips);

    const Member &member = *m_room.member(id);
    if (!m_services.isPlain)
        m_announcer.echo(m_announcer.audience(), GAME_SIT_DOWN, member);
    if (m_room.mustBringChips(member)) // he may have lost the rest since he applied
        ask(member);
    emit chipsBrought();
}

void Cashier::turnDown(UserId id)
{
    if (close(id) > 0)
        tellApplicant(id, false);
    if (m_room.mustBringChips(*m_room.member(id)))
        emit seatForfeited(id);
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
    emit applicationsChanged();
    for (const UserId id : m_announcer.audience(except)) {
        if (m_room.isManager(id))
            sendApplications(id);
    }
}

} // namespace hall
