/*
 * Puts single QML components and a few C++ helpers through QtTest checks of drawing, input,
 * paging, row updates and picture loading. A check typically wraps a QML snippet in a Sample,
 * which shows it in a window of its own, then drives it through properties or synthetic events.
 * Results are read back as properties or as pixels of the grabbed window. Where pictures come over
 * HTTP, a local TinyWebServer either replies from its answers table or holds the request until the
 * test answers it, so the moment of arrival is under control. Since loading and animation run on
 * the event loop, such steps are polled with waitFor or QTRY_VERIFY before anything is compared.
 */
#include "shell/Stage.h"
#include "support/ScreenTest.h"
#include "support/TinyWebServer.h"
#include "ui/GrayEffect.h"
#include "ui/ListStatus.h"
#include "ui/RowModel.h"
#include "ui/UitlShader.h"

#include <QBuffer>
#include <QQmlComponent>
#include <QQuickItem>
#include <QSignalSpy>

namespace {

/// One piece of the kit, alone in a window at half the design's size.
struct Sample : TestClient {
    Sample(const hall::Hall &hall, const QString &qml) : TestClient(hall, {.windowSize = Stage::designSize / 2})
    {
        // The component uses the stage's own engine, so the snippet runs in the same QML
        // environment as the app. The imports are put in front here, which is why the snippets in
        // the tests name bare types only.
        QQmlComponent component(&app().stage().engine());
        component.setData("import QtQuick; import QtQuick.Layouts; import Velkora.Ui\n" + qml.toUtf8(), {"Sample.qml"});
        // The cast gives null both when the QML doesn't compile and when its root isn't a
        // QQuickItem. Either way qFatal ends the run, so tests may use piece unchecked.
        piece.reset(qobject_cast<QQuickItem *>(component.create()));
        if (!piece)
            qFatal("%s", qPrintable(component.errorString()));
        // This sets only the visual parent, so the unique_ptr still owns the item. Anything the
        // stage applies to its first child, such as scaling, then applies to the piece too.
        piece->setParentItem(app().stage().contentItem()->childItems().first());
        app().stage().show();
    }

    QImage drawn() { return app().stage().grabWindow(); }
    // The point is in the piece's own units, and mapToScene turns it into a window pixel. Tests
    // can thus use design sizes although the window is smaller. Each call grabs the window afresh.
    QColor colorAt(QPointF point) { return drawn().pixelColor(piece->mapToScene(point).toPoint()); }
    // A piece without a ready property yields an invalid variant, which reads as false, so waiting
    // on it would time out.
    bool isReady() const { return piece->property("ready").toBool(); }

    // As a member of the derived struct it is deleted before the TestClient base is torn down.
    std::unique_ptr<QQuickItem> piece;
};

// Encodes a plain picture in memory as a ready HTTP reply. PNG is lossless, so tests can compare
// the drawn colour exactly, for instance with Qt::red.
QByteArray pictureReply(QColor color, QSize size = {300, 200})
{
    QImage image(size, QImage::Format_RGB32);
    image.fill(color);
    QBuffer bytes;
    image.save(&bytes, "PNG");
    return TinyWebServer::reply(bytes.data());
}

} // namespace

// QtTest runs each private slot as a test, and a slot ending in _data supplies the rows for its
// namesake, which then runs once per row and reads them with QFETCH.
class KitTest : public ScreenTest {
    Q_OBJECT

private slots:
    void aPagedListAsksAtItsEndAndOnlyOnceForEachPage()
    {
        // Ten rows of 100 make at least 1000 of content in a view of 600, so the end is out of
        // sight at first. The handler sets the status to Loading, as a real owner would on
        // starting a request.
        Sample list(hall(), R"(PagedList {
            property int asked
            width: 720; height: 600; model: 10; hasMore: true
            delegate: Item { width: 720; height: 100 }
            onMoreWanted: { ++asked; status = ListStatus.Loading }
        })");
        const auto asked = [&list] { return list.piece->property("asked").toInt(); };
        const auto turnWheel = [&list] {
            QWheelEvent turn({100, 100}, {100, 100}, {}, {0, -600}, {}, {}, Qt::NoScrollPhase, false);
            turn.setTimestamp(QDateTime::currentMSecsSinceEpoch()); // a list scrolls only if time passes between two
            QCoreApplication::sendEvent(&list.app().stage(), &turn);
        };
        // Gives the list time to lay itself out, so that a request made too early, while still at
        // the top, would be noticed.
        QTest::qWait(50);
        QCOMPARE(asked(), 0);

        // The comma expression turns the wheel again at each retry and then tests the count.
        QTRY_VERIFY((turnWheel(), asked() > 0));
        const auto isAtEnd = [&list] {
            const qreal height = list.piece->property("contentHeight").toReal();
            return list.piece->property("contentY").toReal() >= height - list.piece->height();
        };
        QTRY_VERIFY(isAtEnd() || (turnWheel(), false)); // turned on and on beyond it, the list never comes to rest
        QTRY_VERIFY(!list.piece->property("moving").toBool());
        // The list was scrolled on to its end after the first request, yet the count stays at 1
        // while the status is Loading.
        QCOMPARE(asked(), 1);

        // A failed page may be asked for again, but here it is the button that does it, taking the
        // count from 1 to 2.
        list.piece->setProperty("status", ListStatus::Failed);
        QVERIFY(list.click("more_btn"));
        QCOMPARE(asked(), 2);
    }

    void aListWithoutRowsSaysWhy()
    {
        Sample list(hall(), "PagedList { width: 720; height: 600; empty.title: 'None' }");
        const QMap<ListStatus::Value, QString> notes{{ListStatus::Loading, "list_loading"},
                                                     {ListStatus::Loaded, "list_empty"},
                                                     {ListStatus::Failed, "list_failed"}};
        // All three notes are checked under each status, so a note left over from the previous
        // status fails as surely as a missing one.
        for (const ListStatus::Value status : notes.keys()) {
            list.piece->setProperty("status", status);
            for (const QString &note : notes)
                QCOMPARE(list.sees(note), note == notes[status]);
        }
    }

    void rowsMoveOneByOneUnlessTheyAreMany()
    {
        // The two sizes lie on either side of the model's switch from single moves to one layout
        // change.
        for (const int count : {20, 2000}) {
            QList<RowModel::Row> rows;
            for (int i = 0; i < count; ++i)
                rows << RowModel::Row{{"key", i}};
            RowModel model;
            model.setRows(rows);
            const QSignalSpy moves(&model, &RowModel::rowsMoved);
            const QSignalSpy sorts(&model, &RowModel::layoutChanged);

            rows.move(count - 1, 0); // shifts all others, and is one move
            model.setRows(rows);
            QCOMPARE(model.rows(), rows);
            QCOMPARE(moves.size(), 1);

            // With 20 rows the order is now 18, 17 … 0, 19, and then the new row is added. Nearly
            // all rows change place, which a small model must do without layoutChanged and a large
            // one with exactly one. The sorts spy also covers the earlier single move, so even
            // 2000 rows must not have signalled a layout change for that.
            std::ranges::reverse(rows);
            model.setRows(rows << RowModel::Row{{"key", "new"}});
            QCOMPARE(model.rows(), rows);
            QCOMPARE(sorts.size(), count > 100 ? 1 : 0);
        }
    }

    void aTextBoxCountsCodePointsAndRefusesALongPasteWhole()
    {
        Sample box(hall(), "TextBox { objectName: 'box'; limit: 4; onEdited: words => text = words }");
        QVERIFY(box.click("box"));
        const auto enter = [&box](const QString &words) {
            // A commit string reaches the focused item in one piece, as a paste or an input method
            // would deliver it, so the box must have been clicked first.
            QInputMethodEvent input;
            input.setCommitString(words);
            QCoreApplication::sendEvent(box.app().stage().activeFocusItem(), &input);
            return box.piece->property("text").toString();
        };
        // Two emoji are 2 code points but 4 UTF-16 units. Adding "abc" would make 5 of 4, so
        // nothing of it is taken, while "a\n" makes exactly 4 and fits. Counting in UTF-16 units
        // would refuse that last one.
        QCOMPARE(enter("😀😀"), "😀😀");
        QCOMPARE(enter("abc"), "😀😀");
        QCOMPARE(enter("a\n"), "😀😀a\n");
        QCOMPARE(box.textOf("counter"), "4/4");
    }

    void aTextEntryTakesOneLineAndAsMuchAsFits()
    {
        Sample entry(hall(), "TextEntry { objectName: 'entry'; limit: 5 }");
        QVERIFY(entry.click("entry"));
        const auto enter = [&entry](const QString &words, int cursor) {
            entry.piece->setProperty("cursorPosition", cursor);
            QInputMethodEvent input;
            input.setCommitString(words);
            QCoreApplication::sendEvent(entry.app().stage().activeFocusItem(), &input);
            return entry.piece->property("text").toString();
        };
        // The line break becomes a space, leaving 3 of 5 code points used. Of three emoji only two
        // then fit, and they go in at the cursor rather than at the end.
        QCOMPARE(enter("a\nb", 0), "a b");
        QCOMPARE(enter("😀😀😀", 1), "a😀😀 b");
        // The cursor counts UTF-16 units, unlike the limit: 1 for the "a" plus 2 for each of two
        // emoji gives 5.
        QCOMPARE(entry.piece->property("cursorPosition").toInt(), 5);
        QCOMPARE(enter("c", 0), "a😀😀 b");
    }

    void greysAPictureAndKeepsItsAlpha()
    {
        QImage white(2, 2, QImage::Format_ARGB32);
        white.fill(qRgba(255, 255, 255, 100));
        white.setPixel(0, 0, qRgb(0, 255, 0));
        // The weights are 0.3, 0.15 and 0.11 and don't add up to 1, so white darkens: 255 × 0.56 =
        // 142.8, rounded to 143. Pure green gives 255 × 0.15 = 38.25, so 38.
        QCOMPARE(withGrayEffect(white).pixel(1, 1), qRgba(143, 143, 143, 100));
        QCOMPARE(withGrayEffect(white).pixel(0, 0), qRgb(38, 38, 38));
    }

    void aPictureIsGreyedAndRestored_data()
    {
        QTest::addColumn<QString>("qml");
        QTest::newRow("drawing") << "Picture { width: 200; height: 200; name: 'heads/head_0' }";
        QTest::newRow("photo") << "Picture { width: 200; height: 200; source: Theme.picture('felt.jpg') }";
        QTest::newRow("neutral head") << "HeadPicture { size: 200 }";
        QTest::newRow("loaded head") << "HeadPicture { size: 200; address: 'WEB/red' }";
        QTest::newRow("inside a button") << "IconButton { width: 200; height: 200; icon.name: 'plus'; scale: 8 }";
    }
    void aPictureIsGreyedAndRestored()
    {
        QFETCH(QString, qml);
        TinyWebServer web;
        web.answers["/red"] = pictureReply(Qt::red);
        Sample picture(hall(), QString(qml).replace("WEB", web.base()));
        // Only the row with an address has something to wait for. The replacement was made on a
        // copy, so qml still holds the WEB marker.
        QVERIFY(waitFor([&] { return !qml.contains("WEB") || picture.isReady(); }));
        const QImage coloured = picture.drawn();
        const QColor before = picture.colorAt({100, 100});

        UitlShader::setAddGray(picture.piece.get());
        const QColor grey = picture.colorAt({100, 100});
        QCOMPARE(grey.saturation(), 0);
        // Same weights as in withGrayEffect, with a tolerance of a few steps for rounding on the
        // way to the screen. Plain red, for example, should come out near 76.
        QVERIFY(qAbs(grey.red() - (0.3 * before.red() + 0.15 * before.green() + 0.11 * before.blue())) < 4);

        UitlShader::setRemoveGray(picture.piece.get());
        QCOMPARE(picture.drawn(), coloured);
    }

    void whatHasNoPictureIsNotGreyed()
    {
        Sample words(hall(), "BodyText { }");
        // QtTest fails the test if an announced message never comes, so these lines demand the
        // warnings as well as silence them. Each must stand before the call that logs it.
        QTest::ignoreMessage(QtWarningMsg, "node no exit sprite");
        UitlShader::setAddGray(words.piece.get());
        QTest::ignoreMessage(QtWarningMsg, "setRemoveGray error");
        UitlShader::setRemoveGray(words.piece.get());
    }

    void aHeadIsTheNeutralFaceUntilItsOwnArrivesAndIsRound_data()
    {
        QTest::addColumn<QSize>("size");
        QTest::newRow("photo") << QSize(300, 200);
        // An extreme shape: the single line of pixels must still fill the round head, as the check
        // near its top edge shows.
        QTest::newRow("a line") << QSize(1200, 1);
    }
    void aHeadIsTheNeutralFaceUntilItsOwnArrivesAndIsRound()
    {
        QFETCH(QSize, size);
        TinyWebServer web;
        Sample head(hall(), "HeadPicture { size: 200 }");
        const QImage neutral = head.drawn();
        const QColor corner = head.colorAt({16, 16});

        head.piece->setProperty("address", web.url("/red"));
        // No answer is set for this path, so the request stays open and the head can be looked at
        // while it is still loading.
        QVERIFY(waitFor([&] { return web.requests.size() == 1; }));
        QCOMPARE(head.drawn(), neutral);
        web.requests[0].answer(pictureReply(Qt::red, size));
        QVERIFY(waitFor([&] { return head.isReady(); }));
        // The head has radius 100 around (100, 100). This point is 80 from the centre and so
        // inside, while (16, 16) is about 119 away and must keep the background colour taken
        // earlier.
        QCOMPARE(head.colorAt({100, 20}), Qt::red);
        QCOMPARE(head.colorAt({16, 16}), corner);

        // Reused for a player whose picture isn't to be had
        for (const QString &address :
             {web.base() + "/never", QString("headImg"), "file://" + assetPath("pictures/felt.jpg")}) {
            // The head shows the red picture or the neutral face from the round before. An address
            // that is unanswered, malformed or local must each lead back to the neutral face, with
            // nothing of the old picture left.
            head.piece->setProperty("address", address);
            settle();
            QCOMPARE(head.drawn(), neutral);
        }
    }

    void aLateAnswerIsNotShownForTheNextPlayer()
    {
        TinyWebServer web;
        web.answers["/blue"] = pictureReply(Qt::blue);
        Sample heads(hall(), QString("Row { property alias address: first.address; property alias ready: second.ready\n"
                                     "HeadPicture { id: first; address: '%1' }\n"
                                     "HeadPicture { id: second; address: '%1' } }")
                                 .arg(web.base() + "/slow"));
        // Both heads want the same address, yet one request is expected. Its answer has to serve
        // the second head after the first has moved on.
        QVERIFY(waitFor([&] { return web.requests.size() == 1; }));
        heads.piece->setProperty("address", web.url("/blue"));
        QVERIFY(waitFor([&] { return heads.colorAt({44, 44}) == Qt::blue; }));

        web.requests[0].answer(pictureReply(Qt::red));
        // The ready alias belongs to the second head, so once it is true the late red answer has
        // been handled and the first head had its chance to go wrong.
        QVERIFY(waitFor([&] { return heads.isReady(); }));
        QCOMPARE(heads.colorAt({44, 44}), Qt::blue);
        QCOMPARE(heads.colorAt({132, 44}), Qt::red);
    }

    void everyCardHasItsOwnFaceAndEveryOtherCodeTheBack()
    {
        Sample card(hall(), "PlayingCard { }");
        // Shows a code and returns the card's corner of the window. The shown property follows
        // code with a delay, and negative codes arrive there as 0, hence the max.
        const auto drawn = [&](int code) {
            card.piece->setProperty("code", code);
            const bool turned = waitFor([&] { return card.piece->property("shown") == std::max(0, code); });
            return turned ? card.drawn().copy(0, 0, 48, 64) : QImage();
        };
        // The first entry is the back, as no code is set yet. The loop adds 52 faces, each of
        // which must differ from the back and from all faces before it.
        QList<QImage> seen{card.drawn().copy(0, 0, 48, 64)};
        for (int suit = 0; suit < 4; ++suit) {
            for (int rank = 2; rank <= 14; ++rank) {
                const QImage face = drawn(suit * 16 + rank);
                QVERIFY(!seen.contains(face));
                seen << face;
            }
        }
        // Rank 1 is drawn as rank 14 of the same suit: 0x21 is suit 2, rank 1, and 0x2E is suit 2,
        // rank 14.
        QCOMPARE(drawn(0x21), drawn(0x2E));
        // These miss the valid range in different ways: 0x10 has rank 0, 0x0F and 0x1F have rank
        // 15, 0x42 has suit 4, and -3 is negative.
        for (const int code : {0x10, 0x0F, 0x42, 255, -3, 0, 0x1F})
            QCOMPARE(drawn(code), seen.first());
        // The last face seen is suit 3, rank 14, thus 3 × 16 + 14 = 0x3E. It must come back
        // unchanged after the run of backs.
        QCOMPARE(drawn(0x3E), seen.last());
    }

    void aClubIconWithoutAPictureIsTheFirst()
    {
        Sample icon(hall(), "ClubIcon { number: '1' }");
        const QImage first = icon.drawn();
        // Of these only "3" has a picture of its own. Numbers out of range, text, an empty string
        // and a fraction all fall back to the first icon.
        for (const QString number : {"3", "0", "99", "abc", "", "1.5"}) {
            icon.piece->setProperty("number", number);
            QCOMPARE(icon.drawn() == first, number != "3");
        }
    }

    void picturesKeepTheirSizeInALayoutAtAnyScale()
    {
        Sample row(hall(), "RowLayout { Icon { objectName: 'icon'; name: 'coin'; size: 40 }\n"
                           "Picture { objectName: 'coin'; name: 'coin'; width: 60; height: 60 } BalancePill { } }");
        // Sizes are in the item's own units, so neither the layout nor the smaller window may
        // alter them.
        QCOMPARE(row.item("icon")->size(), QSizeF(40, 40));
        QCOMPARE(row.item("coin")->size(), QSizeF(60, 60));
    }

    void markupKnowsThreeTagsAndIsReplacedByNewText()
    {
        TinyWebServer web;
        web.answers["/red"] = pictureReply(Qt::red);
        Sample label(hall(), "RichLabel { width: 700; text: 'one' }");
        const qreal oneLine = label.piece->height();
        const auto heightOf = [&](const QString &text) {
            label.piece->setProperty("text", text);
            return label.piece->height();
        };
        // Tags outside the known ones, here br and h1, don't affect the height, so the text stays
        // on one line. Only break starts a new one.
        QCOMPARE(heightOf("one<br>two<h1>three</h1>"), oneLine);
        QVERIFY(heightOf("one<break>two") > 1.9 * oneLine);
        QVERIFY(heightOf("<font size=90>one</font>") > 2 * oneLine);
        // An absurd font size must be capped, or one label could outgrow the whole page.
        QVERIFY(heightOf("<font size=999999>one</font>") < 300);

        const QString picture = "<img src='" + web.base() + "/red' width=200 height=200/>";
        // A picture takes no room until imageBg is set. After that the same markup reserves its
        // 200 pixels, whether or not the picture has arrived.
        QCOMPARE(heightOf("one" + picture), oneLine);
        label.piece->setProperty("imageBg", "emblem");
        QVERIFY(heightOf(picture) >= 200);
        QVERIFY(waitFor([&] { return label.colorAt({100, 100}) == Qt::red; }));
    }

    void onlyWebAddressesBecomeLinks()
    {
        Sample label(hall(), "RichLabel { width: 700 }");
        for (const QString url : {"https://example.org/", "file:///etc/passwd"}) {
            label.piece->setProperty("text", "<font url='" + url + "'>here</font>");
            QString link;
            // The https case proves that this point lies on the linked text, so the empty result
            // for the other address means it was refused and not missed.
            QMetaObject::invokeMethod(label.piece.get(), "linkAt", Q_RETURN_ARG(QString, link), Q_ARG(qreal, 10),
                                      Q_ARG(qreal, 20));
            QCOMPARE(link, url.startsWith("https") ? url : QString());
        }
    }

    void aWaitingButtonTakesNoSecondFingerEither_data()
    {
        QTest::addColumn<QString>("button");
        QTest::newRow("main") << "MainButton";
        QTest::newRow("plain") << "PlainButton";
    }
    void aWaitingButtonTakesNoSecondFingerEither()
    {
        QFETCH(QString, button);
        Sample sample(hall(), button + " { property int clicks; waiting: true; onClicked: ++clicks }");
        const QPoint middle = sample.piece->mapToScene(sample.piece->boundingRect().center()).toPoint();
        // Automatic commit is off, so each chain below is sent as one event. The first finger has
        // to be listed as stationary while the second one acts, since a touch event describes all
        // the fingers on the screen.
        auto fingers = QTest::touchEvent(&sample.app().stage(), QTest::createTouchDevice(), false);
        fingers.press(0, middle).commit();
        fingers.stationary(0).press(1, middle).commit();
        fingers.stationary(0).release(1, middle).commit();
        fingers.release(0, middle).commit();
        QCOMPARE(sample.piece->property("clicks"), 0);
    }

    void aFingerThatStopsAListPressesNothingInIt_data()
    {
        QTest::addColumn<QString>("list");
        // The snippets built from this are left without their last brace. The test appends the
        // clicks property, the size and the closing brace, and the buttons reach the counter
        // through the id list.
        const QString row = "PanelButton { onClicked: ++list.clicks }";
        QTest::newRow("list") << "PlainList { id: list; model: 200; delegate: " + row;
        QTest::newRow("area") << "ScrollArea { id: list; contentHeight: rows.height\n"
                                 "Column { id: rows; width: 720; Repeater { model: 200; "
                                     + row + " } }";
    }
    void aFingerThatStopsAListPressesNothingInIt()
    {
        QFETCH(QString, list);
        Sample sample(hall(), list + "\nproperty int clicks; width: 720; height: 1280 }");
        auto finger = QTest::touchEvent(&sample.app().stage(), QTest::createTouchDevice());
        const auto flick = [&finger] {
            finger.press(0, {100, 400}).commit();
            // Seven moves from 380 to 200, with a pause before each, give the list a speed it can
            // measure. Without time between them there would be no proper flick.
            for (int y = 380; y >= 200; y -= 30) {
                QTest::qWait(10);
                finger.move(0, {100, y}).commit();
            }
            finger.release(0, {100, 200}).commit();
        };
        const auto tap = [&finger] {
            finger.press(0, {100, 300}).commit();
            finger.release(0, {100, 300}).commit();
        };
        flick();
        flick();
        QVERIFY(sample.piece->property("flicking").toBool());
        // This tap only stops the moving list. The next one, at the same place with the list at
        // rest, must click, which shows that a button really was under the finger.
        tap();
        QVERIFY(!sample.piece->property("moving").toBool());
        QCOMPARE(sample.piece->property("clicks"), 0);
        tap();
        QCOMPARE(sample.piece->property("clicks"), 1);
    }

    void pagesAndDialogsComeToRestInTheirPlace()
    {
        Sample sample(hall(), "Loader { width: 720; height: 1280; active: false\n"
                              "sourceComponent: SlidingPage { title: 'Page'; DialogFrame { title: 'Dialog' } } }");
        // Motion has to be set before the Loader creates the page, as the entry animations start
        // with it.
        sample.app().stage().setMotion(1);
        sample.piece->setProperty("active", true);
        const auto *arrow = sample.piece->findChild<QQuickItem *>("back_btn");
        const QQuickItem *panel = sample.piece->findChild<QQuickItem *>("close_btn")->parentItem();
        // Catching the panel away from its final scale proves that the animation runs. Only then
        // does the check for rest, with scale 1 and the arrow at x = 8, say that it also ends in
        // the right place.
        QVERIFY(waitFor([&] { return panel->scale() != 1; }));
        QVERIFY(
            waitFor([&] { return panel->scale() == 1 && arrow->mapToItem(sample.piece.get(), QPointF()).x() == 8; }));
    }
};

// Supplies main for this test program. The moc output is included below because the Q_OBJECT class
// is declared in a source file and not in a header.
QTEST_MAIN(KitTest)
#include "KitTest.moc"
