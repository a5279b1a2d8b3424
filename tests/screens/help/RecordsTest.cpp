/*
 * Tests the list of sent feedback, the detail page behind a row, and the red dot that announces a
 * reply. Most tests replace the hall's web replies with rows of their own, so that they can be
 * malformed, late or far too many, and then open the pages by clicks. The last one leaves the
 * pages out and calls FeedbackCenter directly against the hall's real answers. The dot takes
 * another path than the rows: it is lit by a notice and put out by a request of its own, which the
 * tests count.
 */
#include "AtHelp.h"

#include "net/HttpTransfer.h"
#include "protocol/SocketConfig.h"
#include "screens/help/FeedbackCenter.h"

using namespace hall::WebPaths;
using SocketConfig::CLOSE_RED_POINT_REQ_CMD;

class RecordsTest : public ScreenTest {
    Q_OBJECT

private:
    // Wraps the rows in a successful answer: [] becomes {"ret_code":0,"data":[]}. The rows go in
    // as they are, so they have to be JSON already.
    void serve(const char *path, const QString &rows, Milliseconds delay = 0ms)
    {
        hall().webLevers().replyWith(path, {.body = R"({"ret_code":0,"data":)" + rows.toUtf8() + '}', .delay = delay});
    }

    // The notice reaches the client some time after the hall has sent it, so this waits for the
    // dot to appear.
    [[nodiscard]] bool lightDot(AtHelp &client)
    {
        hall().notices().redPoint(client.id, hall::Notices::Feedback, 1);
        return waitFor([&] { return client.sees("redpoint_feedback"); });
    }

private slots:
    void anEmptyListPutsTheDotOutWithTheHallsAnswer()
    {
        AtHelp client(hall());
        // A notice about mail mustn't light the dot for feedback.
        hall().notices().redPoint(client.id, hall::Notices::Mail, 1);
        QVERIFY(!client.sees("redpoint_feedback"));
        QVERIFY(lightDot(client));

        // The hall leaves just one request unanswered. The client has asked, but the dot has to
        // stay until the answer is there.
        hall().levers().ignore(CLOSE_RED_POINT_REQ_CMD, 1);
        QVERIFY(client.clickAndWait("record_btn"));
        QVERIFY(client.sees("list_empty") && client.sees("ToastView"));
        QVERIFY(hall()
                    .webLevers()
                    .last(feedbackList)
                    .body.startsWith("uid=" + QByteArray::number(client.id) + "&limit=30&offset=1&sign="));
        client.shot("records-empty");
        QCOMPARE(hall().levers().count(CLOSE_RED_POINT_REQ_CMD), 1);
        pass(6s);
        QVERIFY(client.sees("redpoint_feedback"));

        client.pressBack();
        // Opening the list again repeats the request, and this time the answer puts the dot out.
        QVERIFY(client.clickAndWait("record_btn"));
        QVERIFY(waitFor([&] { return !client.sees("redpoint_feedback"); }));
    }

    void aFailedFetchSaysSoAndLeavesTheDot()
    {
        AtHelp client(hall());
        QVERIFY(lightDot(client));
        const QString general = client.words("load_failed");
        // Each reply with the words it must lead to. The hall's own message is shown, tags and
        // all, only with an error code and if it isn't blank. A missing code, or data that isn't a
        // list, is a failure even if the rest looks well, and the message "ok" isn't shown for it.
        const QList<std::pair<hall::WebReply, QString>> failures{
            {{.status = 404}, client.words("feedback_http_error", {404})},
            {{.body = "<html>"}, general},
            {{.body = R"({"ret_code":3,"ret_msg":"<b>x"})"}, "<b>x"},
            {{.body = R"({"ret_code":3,"ret_msg":" "})"}, general},
            {{.body = R"({"data":[]})"}, general},
            {{.body = R"({"ret_code":0,"ret_msg":"ok","data":{}})"}, general}};
        for (const auto &[reply, told] : failures) {
            hall().webLevers().replyWith(feedbackList, reply);
            QVERIFY(client.clickAndWait("record_btn") && client.sees("list_failed") && client.sees("ToastView"));
            QCOMPARE(client.texts().first(), told);
            client.pressBack();
            // Gives the toast time to go before the next round looks for its own.
            pass(3s);
        }
        hall().webLevers().ignore(feedbackList);
        QVERIFY(client.click("record_btn") && client.sees("list_loading"));
        // Without a reply the page shows that it is loading until the time limit turns that into a
        // failure.
        pass(HttpTransfer::timeLimit);
        QVERIFY(client.sees("list_failed"));
        // None of the failed fetches may put out the dot, since the player hasn't seen his list
        // yet.
        QCOMPARE(hall().levers().count(CLOSE_RED_POINT_REQ_CMD), 0);
        QVERIFY(client.sees("redpoint_feedback"));

        serve(feedbackList, R"([{"f_id":"9","description":"Slow"}])");
        // Sets off the failure notice's own action, which fetches the list again without the page
        // being reopened.
        QMetaObject::invokeMethod(client.item("list_failed"), "acted");
        // The row was made up by the test, so the hall itself doesn't know the id 9 and refuses
        // the detail.
        QVERIFY(client.awaitWebReplies() && client.clickAndWait("feedback_record1"));
        QVERIFY(client.reads("unknown feedback") && client.sees("FeedbackDetailLayer/list_failed"));
        client.pressBack();
        QCOMPARE(client.textOf("feedback_record1/feedback_text"), "Slow");
    }

    void anAnswerEndsWithTheOpeningThatAsked()
    {
        AtHelp client(hall());
        QVERIFY(lightDot(client));
        // The first id holds characters with a meaning in a form body. Without encoding, its
        // &uid=1 would arrive as another field.
        const QString rows = R"([{"f_id":"a&uid=1+%41","description":"A"},{"f_id":"b","description":"B"}])";
        serve(feedbackList, rows, 2s);
        QVERIFY(client.click("record_btn") && waitFor([&] { return hall().webLevers().count(feedbackList) == 1; }));
        // The page closes before its answer arrives. That answer mustn't count as reading the
        // list, so the request to put out the dot isn't made.
        client.pressBack();
        pass(2s);
        QVERIFY(client.awaitWebReplies());
        QCOMPARE(hall().levers().count(CLOSE_RED_POINT_REQ_CMD), 0);

        serve(feedbackList, rows);
        serve(feedbackDetail, R"([{"content":"To A"}])", 2s);
        QVERIFY(client.clickAndWait("record_btn") && client.click("feedback_record1"));
        QVERIFY(waitFor([&] { return hall().webLevers().count(feedbackDetail) == 1; }));
        const hall::WebRequest asked = hall().webLevers().last(feedbackDetail);
        // After decoding, the id has to be the same as in the row.
        QCOMPARE(asked.form["fid"], "a&uid=1+%41");
        QVERIFY(asked.isFormSignedWith(hall().deployment().requestSigningKey));
        client.pressBack();

        // B is answered at once while the answer for A is still under way. When that arrives at
        // last, it finds a detail page open, but not the one that asked for it.
        serve(feedbackDetail, R"([{"content":"To B"}])");
        QVERIFY(client.clickAndWait("feedback_record2"));
        pass(2s);
        QVERIFY(client.awaitWebReplies());
        QVERIFY(client.reads("To B") && !client.reads("To A"));
        // One fetch for each opening of the list. Coming back from a detail page doesn't add
        // another.
        QCOMPARE(hall().webLevers().count(feedbackList), 2);
    }

    // The texts go into a JSON string unescaped, so a line break is written as \\n here: the JSON
    // then holds the escape \n, where a raw break would be invalid.
    void dotsOnlyWhereTheTextPassesTwoLines_data()
    {
        QTest::addColumn<QString>("description");
        QTest::addColumn<bool>("cut");
        QTest::newRow("two lines") << "one\\ntwo" << false;
        QTest::newRow("three lines") << "one\\ntwo\\nthree" << true;
        // 65 characters, which wrap onto a second line and still fit.
        QTest::newRow("wrapped once") << QString("slow ").repeated(13) << false;
        // Without a space to wrap at, the word has to be broken inside to fill its two lines.
        QTest::newRow("one long word") << QString("w").repeated(200) << true;
        QTest::newRow("Hindi wrapped once") << QString("सिक्के ").repeated(13) << false;
        QTest::newRow("Hindi, long") << QString("सिक्के ").repeated(40) << true;
    }
    void dotsOnlyWhereTheTextPassesTwoLines()
    {
        QFETCH(QString, description);
        QFETCH(bool, cut);
        AtHelp client(hall());
        serve(feedbackList, R"([{"description":")" + description + R"("}])");
        QVERIFY(client.clickAndWait("record_btn"));
        // Each of the texts takes up exactly two lines, cut or not. Only the dots tell the
        // difference.
        QCOMPARE(client.item("feedback_text")->property("lineCount").toInt(), 2);
        QCOMPARE(client.reads("......"), cut);
    }

    void aRowShowsWithoutWhatItLacks()
    {
        AtHelp client(hall());
        // The first row has the wrong type in each field but the description, so only that can be
        // shown. The null is left out without taking a number, which makes the third element
        // feedback_record2. That one has all its fields in order.
        serve(feedbackList,
              QString(R"([{"f_id":7,"description":"<b>Odd</b>","datetime":5,"replied":"1","thumbnail":"x"},
            null, {"f_id":"8","description":"%1","datetime":"2018-01-13 15:06","replied":2,"thumbnail":["%2"]}])")
                  .arg(QString("Long words. ").repeated(20),
                       QUrl::fromLocalFile(assetPath("pictures/felt.jpg")).toString()));
        // The first reply has a number for its content, yet the second keeps its place and is
        // found as feedback_reponse2.
        serve(feedbackDetail, R"([{"content":3},{"content":"Mended"}])");
        QVERIFY(client.clickAndWait("record_btn"));
        client.shot("records");
        QCOMPARE(client.textOf("feedback_record1/feedback_text"), "<b>Odd</b>");
        for (const QString missing : {"order_text", "date_text", "reponsed_icon"}) {
            QVERIFY(!client.sees("feedback_record1/" + missing));
            QVERIFY(client.sees("feedback_record2/" + missing));
        }
        QCOMPARE(client.textOf("feedback_record2/order_text"), "No.: 8");

        QVERIFY(client.clickAndWait("feedback_record1") && !client.sees("image_frame"));
        QCOMPARE(client.textOf("feedback_reponse2/reply_text"), "Mended");
        client.pressBack();
        QVERIFY(client.clickAndWait("feedback_record2") && client.sees("image_frame"));
        // The thumbnail names a local file that does exist. The frame is shown for it, but the
        // picture in it isn't ready.
        QVERIFY(!client.item("feedback_image")->property("ready").toBool());
    }

    void aFloodOfRowsAndWordsIsCut()
    {
        AtHelp client(hall());
        // One row with 300000 characters, followed by 10000 empty ones. The text must be cut to
        // longestNotice and the list to fewer than 1000 rows.
        const QString flood = "{\"description\":\"" + QString("w").repeated(300000) + "\"}";
        serve(feedbackList, "[" + flood + QString(",{}").repeated(10000) + "]");
        QVERIFY(client.clickAndWait("record_btn"));
        QCOMPARE(client.textOf("feedback_record1/feedback_text").size(), longestNotice);
        QVERIFY(client.item("FeedbackRecordLayer/scrollview")->property("count").toInt() < 1000);
    }

    void theHallListsNewestFirstAndOnlyToTheWriter()
    {
        AtHelp client(hall());
        FeedbackCenter &center = FeedbackCenter::of(client.app());
        // Makes a plain call out of the callback: waits for the outcome and returns its kind, or
        // Failed if none came in time.
        const auto send = [&](const Feedback &feedback) {
            std::optional<FeedbackCenter::Outcome::Kind> kind;
            center.send(feedback, this, [&](const FeedbackCenter::Outcome &outcome) { kind = outcome.kind; });
            return waitFor([&] { return kind.has_value(); }) ? *kind : FeedbackCenter::Outcome::Failed;
        };
        for (const char *problem : {"a", "b", "c"})
            QCOMPARE(send({.problem = problem, .category = "x"}), FeedbackCenter::Outcome::Accepted);
        // The kind and the text are both required, and so is a valid signature. The hall itself
        // refuses what lacks one of them, without relying on the form's checks.
        QCOMPARE(send({.problem = "a"}), FeedbackCenter::Outcome::Refused);
        QCOMPARE(send({.category = "x"}), FeedbackCenter::Outcome::Refused);
        hall().webLevers().spoilSignature(feedbackUpload);
        QCOMPARE(send({.problem = "a", .category = "x"}), FeedbackCenter::Outcome::Refused);

        QString told;
        // Puts the answer into one string, the failure followed by the descriptions in their
        // order, so that rows c and b read "cb".
        const auto note = [&](const FeedbackCenter::Answer &answer) {
            told = answer.failure;
            for (const QJsonObject &row : answer.rows)
                told += row["description"].toString();
        };
        // Two rows to a page: of a, b and c the first page holds the newest two, "cb", and the
        // second the remaining "a".
        const auto list = [&](qint64 uid, int page) {
            center.refreshFeedbackList(uid, 2, page, this, note);
            return client.awaitWebReplies() ? told : "no answer";
        };
        const quint32 other = hall().accounts().create("guest:other").id;
        QCOMPARE(list(client.id, 1), "cb");
        QCOMPARE(list(client.id, 2), "a");
        // A known player without feedback gets an empty list, whereas an unknown one gets a
        // failure.
        QCOMPARE(list(other, 1), "");
        QCOMPARE(list(1, 1), "unknown player");
        // The feedback exists but belongs to the other client. The refusal is worded as if there
        // were none.
        center.refreshFeedbackDetail(other, "1", this, note);
        QVERIFY(client.awaitWebReplies());
        QCOMPARE(told, "unknown feedback");

        // Empty callbacks are allowed in both calls, and the answers still have to be taken in
        // without a crash.
        center.refreshFeedbackList(client.id, 2, 1, this, {}); // nobody wants to know
        center.send({.problem = "d", .category = "x"}, this, {});
        QVERIFY(client.awaitWebReplies());
    }
};

QTEST_MAIN(RecordsTest)
#include "RecordsTest.moc"
