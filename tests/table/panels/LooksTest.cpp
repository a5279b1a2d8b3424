/*
 * Walks through the table's panels one after the other and searches each for text that does not
 * fit. The test fills a room and three protobuf answers with long names and large amounts, then
 * opens the panels by clicks, direct calls or pushed messages. inspect() takes a picture, lets
 * cutTextsIn() search the panel and presses back, so that the next one can open. The walk is
 * repeated for every row of language, window size and amount.
 */
#include "PanelGuest.h"
#include "kyd_poker_message.pb.h"
#include "protocol/TableCommands.h"

#include <QTemporaryFile>

using namespace TableCommands;

/// Every panel with long names and large amounts, in three languages and on a tall phone. Only names may be cut.
class LooksTest : public AtTable {
    Q_OBJECT

    static inline const QStringList names{"Venkatanarasimharajuvaripeta W", "हरप्रीत सिंह अहलूवालिया", "Amina", "Wei",
                                          "Tobias"};

    // Collects cut texts from the item and everything below it. Items without a `truncated`
    // property give an invalid value, which counts as false. `text` holds the whole string even
    // when it is drawn shortened, so a name can be recognised; a name inside a longer sentence is
    // not exempt.
    static QStringList cutTextsIn(const QQuickItem *item)
    {
        QStringList cut;
        const QString text = item->property("text").toString();
        if (item->isVisible() && item->property("truncated").toBool() && !names.contains(text))
            cut << text;
        for (const QQuickItem *child : item->childItems())
            cut << cutTextsIn(child);
        return cut;
    }
    static void inspect(PanelGuest &guest, const QString &layout)
    {
        // A failed check leaves only inspect(): the test goes on, but with the panel not closed by
        // the back key.
        QVERIFY2(guest.sees(layout), qPrintable(layout));
        guest.shot(layout + '_' + QTest::currentDataTag());
        QCOMPARE(cutTextsIn(guest.item(layout)), QStringList());
        guest.pressBack();
    }

private slots:
    void nothingIsCut_data()
    {
        QTest::addColumn<QString>("language");
        QTest::addColumn<QSize>("size");
        QTest::addColumn<qint64>("amount");
        // The LL suffix is needed, as the value's type has to match the qint64 column.
        QTest::newRow("english") << "en" << QSize(720, 1280) << 400LL;
        QTest::newRow("hindi") << "in-2" << QSize(720, 1280) << 98'765'432LL;
        QTest::newRow("tamil") << "in-1" << QSize(720, 1280) << 98'765'432LL;
        QTest::newRow("tall") << "en" << QSize(720, 1600) << 98'765'432LL;
    }
    void nothingIsCut()
    {
        QFETCH(QString, language);
        QFETCH(QSize, size);
        QFETCH(qint64, amount);
        QTemporaryFile position;
        // Opening creates the file and gives it a name. It stays empty until a position is written
        // below.
        QVERIFY(position.open());
        PanelGuest guest(hall(), names[2],
                         {.language = language, .position = '@' + position.fileName(), .windowSize = size});
        hall().accounts().addGold(guest.id, 10 * amount);
        hall::Room &room = openRoom(guest.id, {.minBuyIn = amount, .maxBuyIn = 10 * amount, .checksLocation = true});
        guest.enter(room);
        QCOMPARE(cutTextsIn(guest.item("TableScene")), QStringList());
        QVERIFY(guest.click("btn_sit_down1") && guest.click("btn_bringin2"));
        inspect(guest, "BringInLayer");

        hand_pb::TableTotalInfoResp record;
        record.set_round(14);
        record.set_maxpot(10 * amount);
        record.set_avgpot(amount);
        record.set_remtime(1234);
        hand_pb::TableRoundInfoResp hands;
        hands.set_totalround(1);
        hand_pb::RoundInfo &hand = *hands.add_roundinfos();
        hand_pb::EndCountDataNotify result;
        for (int row = 0; row < 12; ++row) {
            const std::string name = names[row % names.size()].toStdString();
            const std::string head = hall().accounts().createBot().head.toStdString();
            // Runs from 3 × amount through 0 in row 3 down to −8 × amount in row 11, which is
            // −790,123,456 for the large amount. Plus, zero and a long minus are all covered.
            const qint64 score = (3 - row) * amount;
            hand_pb::PlayerScore &standing = *record.add_playerscore();
            standing.set_playername(name);
            standing.set_buyin(10 * amount);
            standing.set_totalpot(score);
            standing.set_playerstatus(row != 4);
            record.add_spectators()->set_headimg(head);

            hand_pb::PlayerRoundInfo &player = *hand.add_roundinfo();
            player.set_playername(name);
            player.set_headimg(head);
            player.set_score(score);
            for (const int code : row < 2 ? codes(row ? pair : flush) : backs)
                player.add_cardarray(code);

            hand_pb::VIPPlayerCountData &outcome = *result.add_pcontdataarray();
            outcome.mutable_player()->set_playerindex(row == 2 ? guest.id : 0);
            outcome.mutable_player()->set_name(name);
            outcome.mutable_player()->set_headimgurl(head);
            outcome.set_score(score);
        }
        // The first two names of the list sit down and apply for the largest buy-in, which opens
        // the owner's panel.
        for (const hall::Seat seat : {2, 3}) {
            const hall::UserId bot = addBot(room, names[seat - 2], seat, 0);
            hall().accounts().addGold(bot, 10 * amount);
            hall().rooms().setPosition(bot, hall::Account::Position{19, 72.0 + seat});
            act(room, bot, RoomConfig::GAME_BUY_IN, 10 * amount);
        }
        inspect(guest, "RoomManageLayer");

        room.marquee("The hall closes for an hour tonight", 1);
        QVERIFY(guest.click("menu_btn"));
        inspect(guest, "TableMenuNode");
        QVERIFY(guest.click("btn_head_info2"));
        inspect(guest, "SmallUserInfoLayer");
        guest.table().panels()->open(
            PanelId::TipBox, TipsInfo{.type = TipsInfo::Type::BindPrice, .unbindPrice = QString::number(amount)});
        inspect(guest, "TipsLayer");
        guest.table().panels()->open(PanelId::TableSettings);
        inspect(guest, "SettingsLayer");
        guest.table().panels()->open(PanelId::ShareSheet);
        inspect(guest, "ShareLayer");
        guest.table().panels()->open(PanelId::Rules);
        inspect(guest, "HelpLayer");
        QVERIFY(guest.click("gps_btn"));
        inspect(guest, "GpsLayer");
        position.write("19,72");
        // The position is read through the file's name, so bytes still in this object's buffer
        // would be missed. With a position known, `check_btn` is offered.
        position.flush();
        QVERIFY(guest.click("gps_btn") && guest.click("check_btn"));
        inspect(guest, "GpsSelfLayer");
        // inspect() has closed only GpsSelfLayer; GpsLayer below it has to go too.
        guest.pressBack();

        push(guest, MSG_GET_ROOMRECORD_RESP, record);
        inspect(guest, "RoomRecordLayer");
        push(guest, MSG_GET_GAMERECORD_RESP, hands);
        inspect(guest, "LastRecordLayer");
        // Has to stay last, because going back from the result leaves the table for the lobby.
        push(guest, MSG_GAMEEND_NOTIFY, result);
        inspect(guest, "VipOverLayer");
    }
};

QTEST_MAIN(LooksTest)
#include "LooksTest.moc"
