/*
 * Checks a test client's screen against the hall's own state of the room and collects a line of
 * text for each mismatch. differences() builds a Comparison for a single use; its run() goes
 * through the pot, the gold, the buttons, the edge and then the places around the table. These
 * checks end in expect(), which alone adds to the list. Told loosens them: what the player may not
 * have heard of yet is skipped, or accepted while it is hidden.
 */
#include "TableFacts.h"

#include "model/account/GameUser.h"
#include "support/TestClient.h"

using namespace hall;

namespace {

class Comparison {
public:
    Comparison(TestClient &screen, const Member &own, const RoomState &room, const Accounts &accounts, const Told &told)
        : m_screen(screen), m_own(own), m_room(room), m_accounts(accounts), m_told(told)
    {
    }

    QStringList run()
    {
        // The tips take its place for a moment.
        if (!m_screen.sees("gamestate_tips") && (m_told.extras || m_screen.sees("chouma_all_txt")))
            expectAmount("chouma_all_txt", m_room.pot());
        expect("gold", QString::number(m_screen.app().getGameUser().gold()),
               QString::number(m_accounts.find(m_own.id)->gold));
        compareButtons();
        compareEdge();
        // Places are counted from the player himself, seats from 1. With five seats and his own
        // seat 3, place 1 is (3 + 1 - 2) % 5 + 1 = seat 3, and place 4 is 5 % 5 + 1 = seat 1.
        for (int place = 1; place <= seatCount; ++place)
            comparePlace(place, m_room.member(m_room.playerAt((m_own.seat + place - 2) % seatCount + 1)));
        return m_differences;
    }

private:
    void compareButtons()
    {
        const Contender *own = m_room.contenderOf(m_own);
        // Without a contender he isn't in the hand, so `hand` isn't touched and the default
        // choices are compared.
        const Choices may = own ? m_room.hand->choicesOf(*own) : Choices();
        expectShown("myturn", m_room.actor() == m_own.id, m_told.turn);
        expectShown("btn_see_card", may.look, m_told.turn);
        expectShown("fight_giveup_btn", may.pack, m_told.turn);
        expectShown("fight_auto_cancel_btn", may.pack && m_own.followsAutomatically, m_told.turn);
        expectShown("fight_genzhu_btn", may.follow || may.allIn, m_told.turn);
        // What follows depends on whether he has looked. Without that news it isn't compared at
        // all, not even for being shown wrongly.
        if (!m_told.looks)
            return;
        expectShown("fight_jiazhu_btn", may.raise);
        expectShown("fight_bipai_btn", may.show || may.sideShow);
        if (may.follow || may.allIn)
            expectAmount("add_coin_num", may.allIn ? own->chips : m_room.hand->priceFor(*own));
    }

    /// What he reads there, or the button in its place.
    void compareEdge()
    {
        const Contender *own = m_room.contenderOf(m_own);
        const bool isOut = !own || !own->isIn;
        // Chips equal to the ante are enough: with an ante of 100, 99 are too few and 100 will do.
        const bool needsChips = isOut && m_room.chipsOf(m_own.id) < m_room.terms.ante;
        // Some servers call him before the hand is over, and who is back may be asked once more.
        expectShown("bringin_btn", needsChips && (!own || !m_told.extras), !own && m_own.applied == 0);

        const PartBase &root = m_screen.app().rootPart(); // for the texts of his language
        const QString waits = root.text("wait_for_approval");
        QString word;
        // Outside the hand he waits for the next game if he has the chips; if not, he sees either
        // the button without a text or that he waits for approval. In the hand the text names
        // whoever acts, and is empty on his own turn.
        if (!own)
            word = !needsChips ? root.text("wait_next_game_start") : m_screen.sees("bringin_btn") ? "" : waits;
        else if (m_room.actor() != m_own.id)
            word = root.text("is_playing", {m_accounts.find(m_room.actor())->name});
        const QString shown = m_screen.textOf("guidance");
        const bool isOfHisOwn =
            shown == root.text("you_lost") || (shown == waits && needsChips) || m_screen.sees("bringin_btn");
        // Somebody who is out of the hand he was dealt into may still read a message of his own
        // instead of the actor's name.
        if (m_told.turn && !(own && isOut && isOfHisOwn))
            expect("guidance", shown, word);
    }

    void comparePlace(int place, const Member *member)
    {
        const QString at = QString("place%1/").arg(place);
        expectShown(QString("btn_sit_down%1").arg(place), !member);
        if (!member)
            return;
        // Members are told apart by address, so m_own must be the room's own object and not a
        // copy.
        if (member != &m_own)
            expect(at + "name", m_screen.textOf(at + "name"), m_accounts.find(member->id)->name);
        const Contender *contender = m_room.contenderOf(*member);
        if (m_told.extras || member == &m_own || contender)
            compareChips(at, *member);
        expectAmount(at + "pay_coin_num", contender ? contender->putIn : 0);
        expectShown(at + "waitline_progress", m_room.actor() == member->id, m_told.turn);
        compareCards(at.chopped(1), contender && contender->isIn ? contender : nullptr);
    }

    void compareChips(const QString &at, const Member &member)
    {
        // This label replaces the amount. Both sides use the same words, so they differ only if
        // the hall doesn't expect him to bring chips.
        if (!m_screen.textOf(at + "waiting").isEmpty())
            expect(at + "waiting", "waits for chips", m_room.mustBringChips(member) ? "waits for chips" : "has chips");
        else
            expectAmount(&member == &m_own ? "left_coin_num" : at + "chips", m_room.chipsOf(member.id));
    }

    void compareCards(const QString &place, const Contender *holder)
    {
        QStringList codes;
        if (holder) {
            // 0 is a card's back: values are due only for his own cards once he has looked.
            // Without a holder no cards are due.
            for (const Card card : holder->cards)
                codes << QString::number(holder->id == m_own.id && holder->hasLooked ? card : 0);
        }
        QStringList drawn;
        for (const int card : m_screen.cards(place))
            drawn << QString::number(card);
        // The order on the screen doesn't matter. Sorted as text, 12 comes before 3, but on both
        // sides alike.
        codes.sort();
        drawn.sort();
        if (m_told.extras || drawn != QStringList{"0", "0", "0"})
            expect(place + " cards", drawn.join(' '), codes.join(' '));
    }

    /// What he hasn't been told may be hidden, but not shown wrongly.
    void expectShown(const QString &path, bool shown, bool isTold = true)
    {
        if (!isTold && !m_screen.sees(path))
            return;
        const auto word = [](bool isThere) { return isThere ? "shown" : "hidden"; };
        expect(path, word(m_screen.sees(path)), word(shown));
    }

    /// An amount that isn't shown counts as 0.
    void expectAmount(const QString &path, Chips amount)
    {
        // The commas must go first, as toLongLong() gives 0 for text that it can't read: "1,250"
        // becomes 1250.
        expect(path, QString::number(m_screen.textOf(path).remove(',').toLongLong()), QString::number(amount));
    }

    void expect(const QString &what, const QString &onScreen, const QString &inHall)
    {
        if (onScreen != inHall)
            m_differences << QString("%1 is '%2', not '%3'").arg(what, onScreen, inHall);
    }

    TestClient &m_screen;
    const Member &m_own;
    const RoomState &m_room;
    const Accounts &m_accounts;
    const Told m_told;
    QStringList m_differences;
};

} // namespace

QStringList differences(TestClient &screen, UserId player, const RoomState &room, const Accounts &accounts,
                        const Told &told)
{
    // The player must be a member of the room and have an account, as both pointers are followed.
    return Comparison(screen, *room.member(player), room, accounts, told).run();
}
