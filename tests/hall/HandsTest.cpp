/*
 * Plays single hands with known cards through real connections and compares what the hall sends,
 * number by number, with what the rules of the game give. Table seats three players and an
 * onlooker and fixes the next deal; a test then calls start(), lets the clients operate and reads
 * the results from their inboxes or from the room's state. The order of play is by seat, 3, 4, 1,
 * because the owner at seat 1 is the first dealer. cardsSentTo() serves the tests that check who
 * was shown which cards.
 */
#include "TableClient.h"

using namespace hall;
using namespace TableCommands;
using namespace TableOperations;

namespace {

// The three hands rank clearly: nothing better than a nine, a pair of jacks and a flush in clubs.
// No comparison between them can end in a tie.
const ThreeCards low = cardsNamed("2s 7h 9d");
const ThreeCards middle = cardsNamed("Js Jh 4d");
const ThreeCards high = cardsNamed("Ac Kc 8c");
const Numbers backs{0, 0, 0};

/// The owner A at seat 1, B at 3, C at 4 and an onlooker. C is dealt the best hand, B the worst.
struct Table {
    explicit Table(const RoomTerms &terms = {}, Chips chipsOfB = 1000) : room(hall.rooms().open(a.userId(), terms))
    {
        a.settleIn(room, 1);
        b.settleIn(room, 3, chipsOfB);
        c.settleIn(room, 4);
        onlooker.enter(room.number());
        // The cards are fixed by seat and for one deal only, so later hands in a test must not
        // count on them.
        hall.rooms().giveNextDeal({{1, middle}, {3, low}, {4, high}});
    }

    void start()
    {
        // Clears away what sitting down has brought, so that counts and takes in a test concern
        // the hand alone.
        for (TableClient *client : {&a, &b, &c, &onlooker})
            client->forget();
        a.operate(GAME_START);
    }
    const RoomState &state() const { return room.state(); }

    // The order of these members matters: the clients need the hall and the room needs the owner's
    // id, so each is built after what it uses. Tests also unpack a Table by position, in this same
    // order.
    QuietHall hall;
    TableClient a{hall, "a"}, b{hall, "b"}, c{hall, "c"}, onlooker{hall, "onlooker"};
    Room &room;
};

/// Acts, time, pack, look, follow, raise, side show, show, all in, price.
Numbers ruleOf(const hand::PlayerOprtRule &rule)
{
    return {rule.isoprter(),     rule.leftoprttime(),     rule.allowgiveupcard(),  rule.allowseecard(),
            rule.allowfolwbet(), rule.allowaddbet(),      rule.allowcomparecard(), rule.allowshowcard(),
            rule.allowallin(),   rule.betrule().flowbet()};
}

// Ten zeros, one for each number of ruleOf(): nothing is allowed. Braces would make it the two
// numbers 10 and 0.
const Numbers noRule(10, 0);

/// Every card code in every message that has reached him.
void collectCards(const google::protobuf::Message &message, QSet<int> &cards)
{
    const auto &reflection = *message.GetReflection();
    std::vector<const google::protobuf::FieldDescriptor *> fields;
    // Lists only the fields that are set, so unset parts of a message are never entered.
    reflection.ListFields(message, &fields);
    for (const auto *field : fields) {
        // A singular field skips this loop and is handled below. Messages are searched at any
        // depth, and numbers are taken only from repeated fields whose name begins with "card", so
        // the single number cardtype isn't mistaken for a card. Such a field must hold int32, or
        // the reflection call aborts.
        for (int index = 0; field->is_repeated() && index < reflection.FieldSize(message, field); ++index) {
            if (field->message_type())
                collectCards(reflection.GetRepeatedMessage(message, field, index), cards);
            else if (field->name().starts_with("card"))
                cards << reflection.GetRepeatedInt32(message, field, index);
        }
        if (!field->is_repeated() && field->message_type())
            collectCards(reflection.GetMessage(message, field), cards);
    }
}

QSet<int> cardsSentTo(TableClient &client)
{
    // Maps each command that may carry cards to an empty message of its type, from which New()
    // makes one to parse into. A command that isn't listed gives a null pointer and its frames are
    // passed over, so a new message with cards has to be added here.
    const QHash<CommandId, const google::protobuf::Message *> types{
        {MSG_PLAYER_ENTER_ROOM, &game::StartGameMsgAck::default_instance()},
        {MSG_PLAYER_OPERATION_RESP, &game::PlayerTableOperationMsg::default_instance()},
        {MSG_GAME_START_NOTIFY, &hand::GameStartNotify::default_instance()},
        {MSG_PLAYER_OPERATION_NOTIFY, &hand::PlayerOprtNotify::default_instance()},
        {MSG_SHOW_RESP, &hand::RespShowCard::default_instance()},
        {MSG_GAME_OVER_NOTIFY, &hand::GameOverNotify::default_instance()},
        {MSG_GET_GAMERECORD_RESP, &hand::TableRoundInfoResp::default_instance()}};
    // Asks for the table and for the last hands as well, since a card could also leak through
    // these answers and not just during play.
    client.send(MSG_REQUEST_START_GAME, SubGameConfig::GAME_ID);
    client.request(GAME_OPERATION_LAST_HANDS);
    QSet<int> cards;
    // Frames are read but not taken out, so a second call for the same client still finds the
    // cards of the first.
    for (const Frame &frame : client.inbox()) {
        const std::unique_ptr<google::protobuf::Message> message(types[frame.command] ? types[frame.command]->New()
                                                                                      : nullptr);
        if (message && parseBody(*message, frame.body, frame.command))
            collectCards(*message, cards);
    }
    // Zero stands for the back of a card. No real card has that code: the lowest, the two of
    // diamonds, is 0 * 16 + 2 = 2.
    cards.remove(0);
    return cards;
}

QSet<int> setOf(const std::vector<ThreeCards> &hands)
{
    QSet<int> cards;
    for (const ThreeCards &hand : hands)
        cards += QSet<int>(hand.begin(), hand.end());
    return cards;
}

} // namespace

class HandsTest : public QObject {
    Q_OBJECT
private slots:
    void oneHandWithEveryNumber()
    {
        Table table;
        auto &[hall, a, b, c, onlooker, room] = table;
        table.start();
        const auto start = onlooker.take<hand::GameStartNotify>(MSG_GAME_START_NOTIFY);
        // Three stakes of 10 make the pot of 30.
        QCOMPARE((Numbers{start.result(), start.bankerpos(), start.lunshu(), start.singlebet(), start.sumbet()}),
                 (Numbers{1, 1, 1, 10, 30}));
        QCOMPARE(numbersIn(start.playerarray(), &game::PlayerInfo::status), (Numbers{9, 9, 9, 0}));
        QCOMPARE(numbersIn(start.playerarray(), &game::PlayerInfo::currentchips), (Numbers{990, 990, 990, 0}));
        QCOMPARE(numbersIn(start.playerarray(), &game::PlayerInfo::roundchips), (Numbers{10, 10, 10, 0}));
        QCOMPARE(numbersIn(start.playerarray(0).cards()), backs);
        // The rules are listed in the order of play, beginning after the dealer at seat 1.
        QCOMPARE(numbersIn(start.oprtrulearray(), &hand::PlayerOprtRule::pos), (Numbers{3, 4, 1}));
        QCOMPARE(ruleOf(start.oprtrulearray(0)), (Numbers{1, 30, 1, 1, 1, 1, 0, 0, 0, 10}));
        // Whoever waits for his turn may already pack or look, but not bet.
        QCOMPARE(ruleOf(start.oprtrulearray(1)), (Numbers{0, 0, 1, 1, 0, 0, 0, 0, 0, 10}));
        QCOMPARE(start.oprtrulearray(0).betrule().addbetselect(0).score(), 20);

        // Stake, pot, his total, his chips, next, round, result, winner, loser
        const std::vector<std::tuple<TableClient *, int, Numbers>> steps{
            {&b, GAME_BLIND, {10, 40, 20, 980, 4, 1, 0, 0, 0}},
            {&c, GAME_SEE, {0, 0, 0, 0, 4, 1, 0, 0, 0}},
            {&c, GAME_CHAAL, {10, 60, 30, 970, 1, 1, 0, 0, 0}},
            {&a, GAME_PUT_IN, {20, 80, 30, 970, 3, 2, 0, 0, 0}},
            {&b, GAME_SEE, {0, 0, 0, 0, 3, 2, 0, 0, 0}},
            {&b, GAME_CHAAL, {20, 120, 60, 940, 4, 2, 0, 0, 0}},
            {&c, GAME_SIDE_SHOW, {20, 160, 70, 930, 1, 2, 0, 4, 3}},
            {&a, GAME_SHOW, {20, 180, 50, 950, 0, 2, 2, 4, 1}}};
        hand::PlayerOprtNotify action;
        for (const auto &[player, operation, numbers] : steps) {
            player->operate(operation);
            action = onlooker.takeAction();
            const hand::BetResult &bet = action.betresult();
            QCOMPARE(action.opttype(), operation);
            QCOMPARE(action.playerindex(), player->userId());
            QCOMPARE((Numbers{bet.singlebet(), bet.betsum(), bet.playersumbet(), bet.playerchips(),
                              action.nextplayerpos(), action.lunshu(), action.result(),
                              action.compareresult().winerpos(), action.compareresult().loserpos()}),
                     numbers);
        }
        QCOMPARE(action.oprtrulearray_size(), 3);
        for (const auto &rule : action.oprtrulearray())
            QCOMPARE(ruleOf(rule), noRule);

        // C's own look brings him his cards and their type.
        const auto look = c.take<hand::RespShowCard>(MSG_SHOW_RESP).playercard();
        QCOMPARE(numbersIn(look.cardarray()), numbersIn(high));
        QCOMPARE(look.cardtype(), int(HandType::Flush));
        // The others learn only who looked. C looked before B, so the oldest echo is that of seat
        // 4.
        QCOMPARE(a.takeEcho(GAME_SEE).playertablepos(), 4);

        const auto over = onlooker.take<hand::GameOverNotify>(MSG_GAME_OVER_NOTIFY);
        QCOMPARE(numbersIn(over.winnerposarray()), Numbers{4});
        // In the order of play: B loses the 60 he put in, C wins 180 - 70 = 110, A loses 50. The
        // sum is zero.
        QCOMPARE(numbersIn(over.overdataarray(), &hand::VIPOverData::endsum), (Numbers{-60, 110, -50}));
        // The players come as A, B, C and the onlooker. C had 930 left and gets the pot: 930 + 180
        // = 1110.
        QCOMPARE(numbersIn(over.players(), &game::PlayerInfo::currentchips), (Numbers{950, 940, 1110, 0}));
        QCOMPARE(numbersIn(over.players(), &game::PlayerInfo::roundchips), (Numbers{0, 0, 180, 0}));
        QCOMPARE(numbersIn(over.players(), &game::PlayerInfo::status), (Numbers{5, 5, 9, 0}));
        QCOMPARE(over.players(2).careerrate(), "100%");

        onlooker.request(GAME_OPERATION_ROOM_RECORD);
        const auto record = onlooker.take<hand::TableTotalInfoResp>(MSG_GET_ROOMRECORD_RESP);
        // The record is sorted by result, best first.
        QCOMPARE(numbersIn(record.playerscore(), &hand::PlayerScore::totalpot), (Numbers{110, -50, -60}));
        QCOMPARE((Numbers{record.round(), record.maxpot(), record.avgpot(), record.spectators_size()}),
                 (Numbers{1, 180, 180, 1}));

        Clock::advance(1s);
        const auto next = onlooker.take<hand::GameStartNotify>(MSG_GAME_START_NOTIFY);
        // The deal passes from seat 1 to the next one taken, seat 3.
        QCOMPARE((Numbers{next.result(), next.bankerpos()}), (Numbers{0, 3}));
    }

    void nobodyGetsACardThatHeMayNotSee()
    {
        Table table;
        auto &[hall, a, b, c, onlooker, room] = table;
        table.start();
        b.operate(GAME_SEE);
        b.operate(GAME_CHAAL);
        c.operate(GAME_SEE);
        c.operate(GAME_SIDE_SHOW);
        // The side show tells everybody who won it but shows no card, not even to the two who
        // compared.
        QCOMPARE(cardsSentTo(a), setOf({}));
        QCOMPARE(cardsSentTo(b), setOf({low}));
        QCOMPARE(cardsSentTo(c), setOf({high}));
        QCOMPARE(cardsSentTo(onlooker), setOf({}));

        a.operate(GAME_SHOW);
        // B's own cards are still in his inbox from his look. The final show adds those of A and
        // C, while B's hand, packed after the side show, stays hidden from the others.
        QCOMPARE(cardsSentTo(b), setOf({low, middle, high}));
        for (TableClient *client : {&a, &c, &onlooker})
            QCOMPARE(cardsSentTo(*client), setOf({middle, high}));
    }

    void aHandWonByPacksShowsEverybodyOnlyHisOwn()
    {
        Table table;
        table.start();
        table.a.operate(GAME_PACK);
        // A packs before his turn, and the turn stays with B.
        QCOMPARE(table.onlooker.takeAction().nextplayerpos(), 3);
        table.b.operate(GAME_PACK);
        const auto last = table.onlooker.takeAction();
        QCOMPARE((Numbers{last.result(), last.compareresult().winerpos()}), (Numbers{2, 4}));
        // A never looked, yet he gets his own cards once the hand is over.
        QCOMPARE(cardsSentTo(table.a), setOf({middle}));
        QCOMPARE(cardsSentTo(table.onlooker), setOf({}));
    }

    void whatTheRulesDoNotAllowIsDropped()
    {
        Table table;
        table.start();
        // C isn't to act yet, the onlooker holds no cards, and B may not compare, show or go all
        // in at this point. Of B's two blind bets the first counts and the second comes when the
        // turn has passed to C, so there is one notice and the pot grows from 30 to 40.
        for (const int operation : {GAME_BLIND, GAME_PUT_IN, GAME_SHOW, GAME_ALL_IN})
            table.c.operate(operation);
        for (const int operation : {GAME_SEE, GAME_PACK, GAME_BLIND})
            table.onlooker.operate(operation);
        for (const int operation : {GAME_SHOW, GAME_SIDE_SHOW, GAME_ALL_IN, GAME_AUTO_SHOW, GAME_BLIND, GAME_BLIND})
            table.b.operate(operation);
        QCOMPARE(table.a.count(MSG_PLAYER_OPERATION_NOTIFY), 1);
        QCOMPARE(table.state().pot(), 40);
    }

    void gapsAreKeptAndAddedToTheDeadline()
    {
        Table table;
        auto &[hall, a, b, c, onlooker, room] = table;
        hall.rooms().setPace({});
        table.start();
        // The deal lasts 2000 + 3 * 360 + 450 = 3530 ms, and B's 30 s begin only after it. One
        // millisecond before the end he can still act.
        Clock::advance(2s + 3 * 360ms + 450ms + 30s - 1ms);
        QCOMPARE(table.state().actor(), b.userId());
        b.operate(GAME_SEE);
        b.operate(GAME_CHAAL);
        // B's bet follows his look at once, but its notice is held back until 250 ms after the
        // first.
        QCOMPARE(onlooker.count(MSG_PLAYER_OPERATION_NOTIFY), 1);
        Clock::advance(250ms);
        QCOMPARE(onlooker.count(MSG_PLAYER_OPERATION_NOTIFY), 2);
        c.operate(GAME_SEE);
        Clock::advance(250ms);
        c.operate(GAME_SIDE_SHOW);
        onlooker.forget();

        // The side show is on display for 3 s, which are added to A's 30 s. He is packed exactly
        // when both have passed, and as B lost the side show, that ends the hand.
        Clock::advance(3s + 30s - 1ms);
        QCOMPARE(table.state().actor(), a.userId());
        Clock::advance(1ms);
        QCOMPARE(onlooker.takeAction().opttype(), GAME_PACK);
        QCOMPARE(table.state().phase(), RoomPhase::Settlement);
        Clock::advance(4s - 1ms);
        QCOMPARE(onlooker.count(MSG_GAME_START_NOTIFY), 0);
        Clock::advance(1ms);
        QCOMPARE(onlooker.count(MSG_GAME_START_NOTIFY), 1);
    }

    /// As somebody can who comes back just then: his snapshot shows no deal.
    void actingDuringTheDealTakesNoTimeFromTheNext()
    {
        Table table;
        table.hall.rooms().setPace({});
        table.start();
        table.b.operate(GAME_BLIND);
        // Although B bets at the very start of the deal, C's 30 s are counted from its end, so 1
        // ms before 33530 ms C still has the turn.
        Clock::advance(2s + 3 * 360ms + 450ms + 30s - 1ms);
        QCOMPARE(table.state().actor(), table.c.userId());
    }

    void whoLosesAllInIsPackedAndAskedForChips_data()
    {
        QTest::addColumn<bool>("isLastButOne");
        QTest::newRow("the others play on") << false;
        QTest::newRow("it ends the hand") << true;
    }
    void whoLosesAllInIsPackedAndAskedForChips()
    {
        QFETCH(bool, isLastButOne);
        // B sits down with 15 and the stake of 10 leaves him 5, less than the price of 10. He can
        // therefore neither follow nor raise, only go all in for those 5.
        Table table({.minBuyIn = 10}, 15);
        auto &[hall, a, b, c, onlooker, room] = table;
        hall.rooms().setPace({});
        table.start();
        QCOMPARE(ruleOf(b.take<hand::GameStartNotify>(MSG_GAME_START_NOTIFY).oprtrulearray(0)),
                 (Numbers{1, 30, 1, 1, 0, 0, 0, 0, 1, 5}));
        // With A out, only C is left against B, and B's defeat ends the hand.
        if (isLastButOne)
            a.operate(GAME_PACK);
        b.forget();
        b.operate(GAME_ALL_IN);
        const auto allIn = b.takeAction();
        // The pot is 30 + 5 = 35, and nobody is to act while the cards are compared.
        QCOMPARE((Numbers{allIn.betresult().betsum(), allIn.nextplayerpos()}), (Numbers{35, 0}));
        QCOMPARE(ruleOf(allIn.oprtrulearray(0)), noRule);
        c.operate(GAME_PACK); // waits for the outcome, and counts if the hand goes on

        Clock::advance(3s);
        const auto lost = b.takeAction();
        QCOMPARE((Numbers{lost.opttype(), lost.pos(), lost.result()}), (Numbers{GAME_PACK, 3, isLastButOne ? 5 : 4}));
        Clock::advance(2s);
        const auto over = b.take<hand::GameOverNotify>(MSG_GAME_OVER_NOTIFY);
        // With A packed, C wins: 990 + 35 = 1025. Otherwise C's pack, sent during the comparison,
        // takes effect after it and the 35 go to A.
        QCOMPARE(numbersIn(over.players(), &game::PlayerInfo::currentchips),
                 isLastButOne ? (Numbers{990, 0, 1025, 0}) : (Numbers{1025, 0, 990, 0}));
        QVERIFY(playerIn(over.players(), b.userId()).status() & GAME_BUY_IN);
        QCOMPARE(b.takeEcho(GAME_BUY_IN).opvalue(), 60);
    }

    void whoIsPromisedChipsIsNotCalledForThem()
    {
        Table table({.minBuyIn = 10}, 15);
        table.start();
        table.b.operate(GAME_PACK);
        table.b.operate(GAME_BUY_IN, 100);
        // The owner agrees while the hand still runs, so the 100 chips aren't in B's purse when it
        // ends. He shows 5, below the minimum of 10, but isn't asked to buy in again.
        table.room.answerBuyIn(table.state().creator, table.b.userId(), true);
        table.c.operate(GAME_PACK);
        const auto over = table.b.take<hand::GameOverNotify>(MSG_GAME_OVER_NOTIFY);
        QCOMPARE(playerIn(over.players(), table.b.userId()).currentchips(), 5);
        QCOMPARE(playerIn(over.players(), table.b.userId()).status() & GAME_BUY_IN, 0);
    }

    void automaticFollowPlaysUntilTheRoundsAreUsedUp()
    {
        Table table({.roundLimit = 5});
        table.start();
        for (TableClient *player : {&table.a, &table.b, &table.c}) {
            player->operate(GAME_AUTO_FOLLOW);
            QCOMPARE(player->takeEcho(GAME_AUTO_FOLLOW).opvalue(), 1);
        }
        // Three players with five rounds each make 15 bets, one a second.
        Clock::advance(15s);
        for (int bet = 0; bet < 15; ++bet)
            QCOMPARE(table.onlooker.takeAction().opttype(), GAME_BLIND);
        const auto compare = table.onlooker.takeAction();
        QCOMPARE((Numbers{compare.opttype(), compare.result()}), (Numbers{GAME_AUTO_SHOW, 2}));
        // Each puts in 10 + 5 * 10 = 60, so the pot is 180 and C ends with 940 + 180 = 1120.
        QCOMPARE(table.state().chipsOf(table.c.userId()), 1120);
        QCOMPARE(cardsSentTo(table.onlooker), setOf({low, middle, high}));
    }

    void automaticFollowGoesOnForWhoIsBack()
    {
        Table table;
        table.start();
        table.b.operate(GAME_AUTO_FOLLOW);
        table.b.disconnect();
        QVERIFY(runUntil([&] { return !table.hall.switchboard().isOnline(table.b.userId()); }));
        // Three seconds would be enough for three automatic bets. While B is away his turn stays
        // open, and it is played within a second of his return.
        Clock::advance(3s);
        QCOMPARE(table.state().actor(), table.b.userId());
        QCOMPARE(TableClient(table.hall, "b").comeBack().result(), 0);
        Clock::advance(1s);
        QCOMPARE(table.onlooker.takeAction().opttype(), GAME_BLIND);
    }

    void aWinnerWhoLeavesDuringTheShowIsPaid()
    {
        Table table;
        table.hall.rooms().setPace({});
        table.start();
        table.a.operate(GAME_PACK);
        table.b.operate(GAME_SHOW);
        table.c.request(GAME_OPERATION_PLAYER_LEFT_TABLE);
        // The pot is 30 and B's 10 for the show. C gets these 40 as he leaves, 30 more than his
        // own stake, without waiting for the 3 s of the show to pass.
        QCOMPARE(table.hall.goldOf(table.c.userId()), Accounts::startingGold + 30);
        Clock::advance(3s);
        QCOMPARE(table.a.count(MSG_GAME_OVER_NOTIFY), 1);
    }

    void whoStandsUpInAHandLeavesHisStake_andIsNotBackInItOnAnotherSeat()
    {
        Table table;
        auto &[hall, a, b, c, onlooker, room] = table;
        table.start();
        b.operate(GAME_STAND_UP);
        // Standing up reaches the others as a pack first and then as the freed seat 3; the stake
        // of 10 stays in the pot.
        QCOMPARE(a.takeAction().opttype(), GAME_PACK);
        QCOMPARE(a.takeEcho(GAME_STAND_UP).player().tablepos(), 3);
        QCOMPARE(hall.goldOf(b.userId()), Accounts::startingGold - 10);
        room.sit(b.userId(), 2);
        room.grantChips(b.userId(), 500);
        c.operate(GAME_SHOW);
        const auto over = a.take<hand::GameOverNotify>(MSG_GAME_OVER_NOTIFY);
        // Only A and C are compared. B's new seat and his 500 chips have no part in this hand.
        QCOMPARE(over.playercard_size(), 2);
        QCOMPARE(playerIn(over.players(), b.userId()).currentchips(), 500);
        QCOMPARE(table.state().chipsOf(b.userId()), 500);
    }

    void chipsAgreedDuringHisHandComeAfterIt()
    {
        Table table({.maxBuyIn = 2000});
        table.start();
        table.a.operate(GAME_BUY_IN, 500);
        // The owner needs nobody's consent, but his 500 chips wait as well: he has 990 until the
        // hand is over.
        QCOMPARE(table.a.take<game::PlayerGameOpertaionAck>(MSG_GAME_GAME_OPERTAION_RSP).gold(), 990);
        QCOMPARE(table.state().chipsOf(table.a.userId()), 990);
        table.b.operate(GAME_BUY_IN, 400);
        table.a.request(GAME_OPERATION_ANSWER_BUY_IN, 1, table.b.userId());
        table.b.operate(GAME_BUY_IN, 600); // which the owner could still refuse
        QVERIFY(table.b.wasRefused());
        // Turning down the later request leaves the 400 agreed before untouched, so B ends with
        // 990 + 400 = 1390.
        table.a.request(GAME_OPERATION_ANSWER_BUY_IN, 0, table.b.userId());
        table.a.forget();
        table.a.operate(GAME_PACK);
        table.b.operate(GAME_PACK);
        QCOMPARE(table.a.count(MSG_GAME_GAME_OPERTAION_RSP), 0);
        QCOMPARE(table.a.takeEcho(GAME_SIT_DOWN).player().currentchips(), 1490);
        QCOMPARE(table.hall.goldOf(table.a.userId()), Accounts::startingGold - 1500);
        QCOMPARE(table.state().chipsOf(table.b.userId()), 1390);
    }

    void backInMidHand()
    {
        Table table;
        table.start();
        table.b.operate(GAME_SEE);
        table.b.disconnect();
        Clock::advance(12s);
        TableClient again(table.hall, "b");
        const game::TableInfo info = again.comeBack().tableinfo();
        // Seat 3, the stake of 10 and the pot of 30 are as he left them.
        QCOMPARE((Numbers{info.tablepos(), info.tablestate(), info.currentbottom(), info.currentchips()}),
                 (Numbers{3, 4, 10, 30}));
        QCOMPARE(numbersIn(playerIn(info.players(), again.userId()).cards()), numbersIn(low));
        // His time ran on while he was away, 30 - 12 = 18 s. He has looked, so he can't look again
        // and pays 20, twice the stake.
        QCOMPARE(ruleOf(again.takeAction().oprtrulearray(0)), (Numbers{1, 18, 1, 0, 1, 1, 0, 0, 0, 20}));
    }

    void afterTwoHandsMissedHeIsLeftOutUntilHeIsBack()
    {
        Table table;
        const UserId absent = table.b.userId();
        table.b.disconnect();
        QVERIFY(runUntil([&] { return !table.hall.switchboard().isOnline(absent); }));
        table.a.operate(GAME_START);
        const auto playHand = [&] {
            const qint64 players = std::ssize(table.state().hand->contenders());
            // B has no connection, so his pack goes straight to the room, and it is dropped when
            // he isn't in the hand. Together with A's pack it leaves C as the winner, and the
            // second after that brings the next deal.
            table.room.operate(absent, GAME_PACK);
            table.a.operate(GAME_PACK);
            Clock::advance(1s);
            return players;
        };
        // The calls run from left to right, which a braced list guarantees and the arguments of a
        // function call would not.
        QCOMPARE((Numbers{playHand(), playHand(), playHand()}), (Numbers{3, 3, 2}));
        TableClient again(table.hall, "b");
        QCOMPARE(again.probe().tableinfo().tablepos(), 3);
        // His seat was kept, but the hand already dealt goes on without him; he is back from the
        // one after it.
        QCOMPARE((Numbers{playHand(), playHand()}), (Numbers{2, 3}));
    }
};

QTEST_GUILESS_MAIN(HandsTest)
#include "HandsTest.moc"
