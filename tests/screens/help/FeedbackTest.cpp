/*
 * Plays a player's way through the feedback form against a hall in the same process, then compares
 * what the client shows with what the hall received. A test usually sets the hall's web replies
 * first (canned, delayed or withheld), then fills in the form by clicks and pasted text and sends
 * it. Sending uploads the log first and the feedback after it, so several tests disturb one upload
 * and watch the other. Pictures pass through one fixed album file in the client's data folder,
 * which the helpers write. Text goes to the field that has the focus, so a field has to be clicked
 * before anything is pasted into it.
 */
#include "AtHelp.h"

#include "model/Clock.h"
#include "model/Log.h"
#include "model/WholeFile.h"
#include "net/HttpTransfer.h"
#include "screens/help/AdviseFeedbackPart.h"

#include <QBuffer>
#include <QDir>
#include <QLoggingCategory>

using namespace hall::WebPaths;

namespace {

/// With double quotes for the single ones: moc loses its way in a raw string whose braces don't pair.
QByteArray quoted(QByteArray text)
{
    // Replaces each single quote, even one after a backslash: '\'}' becomes "\"}", a JSON string
    // holding an escaped quote and a brace.
    return text.replace('\'', '"');
}

// A picture of one colour, encoded as PNG. Its size and pixel format are what the tests vary.
QByteArray png(QSize size, QImage::Format format = QImage::Format_RGB32)
{
    QImage image(size, format);
    image.fill(Qt::darkCyan);
    // The buffer keeps a byte array of its own, and the image writer opens it for writing, so its
    // data is complete once the image is saved.
    QBuffer buffer;
    image.save(&buffer, "png");
    return buffer.data();
}

// Returns the path of the written file, or an empty string if it couldn't be written. The name is
// fixed, so a later call replaces the earlier picture under the same path.
QString putInAlbum(TestClient &client, const QByteArray &bytes)
{
    // On later calls the folder already exists and mkdir returns false, which doesn't matter here:
    // only the writing decides the result.
    QDir(client.dataFolder()).mkdir("album");
    const QString path = client.dataFolder() + "/album/shot.png";
    return writeWholeFile(path, bytes) ? path : QString();
}

// Needs the form to be open. The button for removing the picture is the sign that the form has
// taken it, and that may come some time after the click, hence the waiting.
bool addPicture(TestClient &client, const QByteArray &bytes)
{
    putInAlbum(client, bytes);
    return client.click("image_add") && waitFor([&] { return client.sees("image_remove"); });
}

} // namespace

// Most tests use the inherited hall(). The two that need a hall with options of their own, or one
// that can be restarted, build it themselves.
class FeedbackTest : public ScreenTest {
    Q_OBJECT

private:
    /// Keeps a log, as the program does, while the result lives.
    [[nodiscard]] static auto keepLog(const TestClient &client)
    {
        // Empty rules undo filters set this way before, which might otherwise keep the line below
        // out of the log.
        QLoggingCategory::setFilterRules({});
        Log::start(client.dataFolder());
        // A line to look for in the text that the hall receives.
        qInfo("before the feedback");
        // The guard stops the log when it is destroyed, so the caller has to keep it in a
        // variable: a dropped result would end the log at once.
        return qScopeGuard(Log::stop);
    }

private slots:
    // Follows one feedback through its whole life: form, log upload, feedback upload, reply, red
    // dot, list and detail page, with a restart of both sides before and after the reading.
    void aFeedbackIsSentAnsweredAndKept()
    {
        const QTemporaryDir data;
        // Being optional, the hall can be replaced in place. The order of these variables matters
        // too: on leaving, the log stops first, then the client goes, then the hall, and the
        // folder they use is removed last.
        std::optional<hall::Hall> home(hall::Hall::Options{.dataFolder = data.path()});
        AtHelp client(*home);
        const auto log = keepLog(client);
        const auto restartBoth = [&] {
            // The new hall takes over the port and the data folder of the old one, so the client
            // finds it again and whatever it still knows must have come from the disk.
            const quint16 port = home->port();
            home.emplace(hall::Hall::Options{.port = port, .dataFolder = data.path()});
            client.restart();
            client.openHelp();
        };
        // Each piece could break a different layer: + & % = a form encoding, the tags a rich text
        // label, the line break and filename= a multipart header, and the emoji and Hindi anything
        // that doesn't keep to Unicode.
        const QString problem = "Paid 5+5 & got <b>nothing</b> 😀\nfilename=\"x\" %41 सिक्के";
        // Twice as wide as high, which the detail page is measured against at the end.
        const QByteArray picture = png({800, 400});

        QVERIFY(client.write(problem) && client.click("input_contact"));
        client.paste("asha@example.org");
        QVERIFY(addPicture(client, picture));
        client.shot("form");
        QVERIFY(client.clickAndWait("btn_send"));
        QVERIFY(client.sees("panel_result") && !client.sees("panel_normal") && !client.sees("LBLoadingLayer"));
        client.shot("thanks");

        // The log has to have arrived as well. This check also guards the dereferences that
        // follow.
        QVERIFY(home->logUploads().last());
        QCOMPARE(home->logUploads().last()->userId, client.id);
        // The remark ends in the second of the upload, so the comparison needs Clock to stand at
        // that same second still.
        QCOMPARE(home->logUploads().last()->remark, "upload_file_log" + QString::number(Clock::secondsSinceEpoch()));
        QVERIFY(home->logUploads().last()->text.contains("before the feedback"));
        hall::WebRequest sent = home->webLevers().last(feedbackUpload);
        // Taking the signature out leaves the other fields to be compared as a whole, so an
        // additional field would fail the test too. The signature itself is needed below.
        const QByteArray sign = sent.form.take("sign").toByteArray();
        QCOMPARE(sent.form, QVariantMap({{"category", "Buying coins"},
                                         {"uid", QString::number(client.id)},
                                         {"contact", "asha@example.org"},
                                         {"description", problem}}));
        QCOMPARE(sent.files.keys(), QStringList{"images[0]"});
        const QByteArray logged = readWholeFile(Log::filePath());
        QVERIFY(logged.contains("send_fankui") && logged.contains("feedback/receive"));
        // The log may name the request but not repeat the player's words, his contact or the
        // signature.
        QVERIFY(!logged.contains("Paid") && !logged.contains("asha") && !logged.contains(sign));

        QVERIFY(!client.sees("redpoint_feedback"));
        // The first feedback of a new hall has the id 1.
        QVERIFY(home->feedback().reply("1", "Your coins are back"));
        // The path before the slash limits the search to one page: the dot shows on the form while
        // that is open, and on the help page once it is closed.
        QVERIFY(waitFor([&] { return client.sees("AdviseFeedbackLayer/redpoint_feedback"); }));
        QVERIFY(client.click("btn_finish"));
        QVERIFY(!client.sees("AdviseFeedbackLayer") && client.sees("HelpFeedbackLayer/redpoint_feedback"));
        client.shot("dot");

        restartBoth();
        // The restarted hall still has the feedback, with the picture byte for byte.
        QCOMPARE(home->feedback().received().size(), 1);
        QCOMPARE(home->feedback().received().first().picture, picture);
        QVERIFY(waitFor([&] { return client.sees("redpoint_feedback"); }));
        QVERIFY(client.clickAndWait("record_btn"));
        QVERIFY(client.sees("feedback_record1/reponsed_icon"));
        // Opening the list is what puts the dot out, but with a round trip to the hall in between.
        QVERIFY(waitFor([&] { return !client.sees("redpoint_feedback"); }));
        QVERIFY(client.clickAndWait("feedback_record1"));
        QCOMPARE(client.textOf("record_bg/feedback_text"), problem);
        QCOMPARE(client.textOf("feedback_reponse1/reply_text"), "Your coins are back");
        const QQuickItem *shown = client.item("feedback_image");
        // The page is there before its picture. Once that is ready, 800 by 400 has to appear in
        // the same proportion, neither stretched nor cropped to a square.
        QVERIFY(waitFor([&] { return shown->property("ready").toBool(); }));
        QCOMPARE(shown->width(), 2 * shown->height());
        client.shot("detail");

        // The reply counts as read after a restart as well, so the dot stays out.
        restartBoth();
        QVERIFY(!client.sees("redpoint_feedback"));
    }

    void theFormAsksForWhatIsMissingAndCountsCodePoints()
    {
        AtHelp client(hall(), "in-2");
        QVERIFY(client.click("button_feedback"));
        client.shot("form-empty");
        QVERIFY(client.click("btn_send") && client.says("feedback_no_text"));
        QCOMPARE(client.textOf("counter"), "600");

        QVERIFY(client.click("input_problem"));
        // These are 598 code points but 1196 UTF-16 units. Counted as code points they leave 2 of
        // the 600.
        client.paste(QString("😀").repeated(598));
        // Three more would make 601. The paste is refused whole instead of being cut to fit, so
        // the counter stays at 2.
        client.paste("abc");
        QVERIFY(client.says("feedback_too_long"));
        QCOMPARE(client.textOf("counter"), "2");
        // Exactly 600 is still allowed.
        client.paste("a=");
        QCOMPARE(client.textOf("counter"), "0");
        QVERIFY(client.click("btn_send"));
        QCOMPARE(client.texts().count(client.words("feedback_choose_kind")), 2); // on its row, and as a toast
        // Neither the attempt without text nor the one without a kind reached the hall.
        QCOMPARE(hall().webLevers().count(feedbackUpload), 0);

        QVERIFY(client.click("problem_btn") && client.click("lobby_problem1") && client.clickAndWait("btn_send"));
        const hall::WebRequest sent = hall().webLevers().last(feedbackUpload);
        QCOMPARE(sent.form["description"], QString("😀").repeated(598) + "a=");
        // An empty contact is still sent as a field, while a missing picture adds no file.
        QVERIFY(sent.form.contains("contact") && sent.files.isEmpty());
        // Only the category, the player's id and the key are signed, not the description. The
        // category counts in the words of the client's language. Giving arg all three values at
        // once keeps a % in one of them from being taken for a place marker.
        const QString signedText = QString("category=%1&uid=%2&key=%3")
                                       .arg(client.words("feedback_kind_login"), QString::number(client.id),
                                            hall().deployment().requestSigningKey);
        QCOMPARE(sent.form["sign"].toByteArray(),
                 QCryptographicHash::hash(signedText.toUtf8(), QCryptographicHash::Md5).toHex().toUpper());

        // A feedback that was accepted leaves nothing behind: the next form starts empty.
        QVERIFY(client.click("btn_finish") && client.click("button_feedback"));
        QCOMPARE(client.textOf("counter"), "600");
        QVERIFY(client.click("btn_send") && client.says("feedback_no_text"));
    }

    // Sends the same form again after one failure after another. Nothing is filled in anew, so the
    // success at the end proves that text, kind and picture survived them all.
    void afterAnyFailureTheFormIsAsHeLeftIt()
    {
        AtHelp client(hall());
        const QByteArray picture = png({90, 90});
        // Spaces alone count as a text, and they arrive untrimmed.
        QVERIFY(client.write("   ") && addPicture(client, picture));
        // Each reply with the words it must lead to. A numeric code other than 0 is shown with its
        // message, or with the general words if it has none. A code that is missing or a string,
        // even '0', makes the answer unreadable. The message with <b> and a brace has to appear
        // literally, and its brace mustn't end the object.
        const QList<std::pair<hall::WebReply, QString>> failures{
            {{.status = 404}, client.words("feedback_failed")},
            {{.body = "<html>"}, client.words("feedback_answer")},
            {{.body = quoted("{'ret_code':5,'ret_msg':'<b>x}'}")}, "Error 5: <b>x}"},
            {{.body = quoted("{'ret_code':'0'}")}, client.words("feedback_answer")},
            {{.body = quoted("{'ret_code':6}")}, "Error 6: " + client.words("feedback_failed")},
            {{.body = quoted("{'ret_msg':'ok'}")}, client.words("feedback_answer")}};
        for (const auto &[reply, told] : failures) {
            hall().webLevers().replyWith(feedbackUpload, reply);
            QVERIFY(client.clickAndWait("btn_send"));
            // The lambda gets a copy of its own because not every compiler lets it capture a
            // structured binding.
            QVERIFY2(waitFor([&, told = told] { return client.reads(told); }), qPrintable(told));
            QVERIFY(!client.sees("LBLoadingLayer"));
            // Only an error code from the hall opens the tips layer, which has to be closed before
            // the button below it can be clicked again.
            QCOMPARE(client.sees("LBTipsLayer"), told.startsWith("Error"));
            if (client.sees("LBTipsLayer"))
                client.pressBack();
        }

        // No reply will come now, so the test lets the time limit run out instead of waiting for
        // one.
        hall().webLevers().ignore(feedbackUpload);
        QVERIFY(client.click("btn_send"));
        pass(HttpTransfer::timeLimit);
        QVERIFY(client.says("feedback_failed"));

        hall().webLevers().release(feedbackUpload);
        // Writing the file again yields its path, and removing it takes it from under the form.
        // Should the writing fail, the path is empty and the removal fails too.
        QVERIFY(QFile::remove(putInAlbum(client, picture)));
        QVERIFY(client.clickAndWait("btn_send") && client.says("feedback_picture_gone"));
        // The form still holds the old path, so the file only has to be back in its place.
        putInAlbum(client, picture);
        QVERIFY(client.clickAndWait("btn_send") && client.sees("panel_result"));
        // Of all the attempts only the last one was kept by the hall.
        QCOMPARE(hall().feedback().received().size(), 1);
        QCOMPARE(hall().feedback().received().first().description, "   ");
        QCOMPARE(hall().feedback().received().first().picture, picture);
    }

    void theFirstWholeObjectOfAReplyCounts()
    {
        AtHelp client(hall());
        // Nested braces, an escaped quote and a brace inside a string come before ret_code, so a
        // reader that ends the object too early misses the code. What follows the closing brace,
        // here another brace and some markup, must be ignored.
        hall().webLevers().replyWith(feedbackUpload,
                                     {.body = quoted("{'data':{'a':{}},'ret_msg':'\\'}','ret_code':0} }<!-- x")});
        QVERIFY(client.write("Slow") && client.clickAndWait("btn_send"));
        QVERIFY(client.sees("panel_result"));
    }

    // The rows give the reply to the log upload, the toast it leads to (empty for none), and
    // whether the client notes the upload as done in its own log.
    void theFeedbackFollowsEveryEndOfTheLog_data()
    {
        QTest::addColumn<int>("status");
        QTest::addColumn<QString>("body");
        QTest::addColumn<QString>("toast");
        QTest::addColumn<bool>("counted");
        QTest::newRow("ret_code") << 200 << QString(quoted("{'ret_code':0}x")) << "" << true;
        // A code other than 0 outweighs a ret_code of 0, and it is passed over without a toast.
        QTest::newRow("refused") << 200 << QString(quoted("{'code':4,'ret_code':0}")) << "" << false;
        QTest::newRow("no code") << 200 << "{}"
                                 << "feedback_log_answer" << false;
        QTest::newRow("no JSON") << 200 << "<html>"
                                 << "feedback_log_answer" << false;
        QTest::newRow("failed") << 500 << ""
                                << "feedback_log_failed" << false;
    }
    // However the log upload ends, the feedback itself must go through. Only the toast and the
    // note in the log differ.
    void theFeedbackFollowsEveryEndOfTheLog()
    {
        QFETCH(int, status);
        QFETCH(QString, body);
        QFETCH(QString, toast);
        QFETCH(bool, counted);
        AtHelp client(hall());
        const auto log = keepLog(client);
        hall().webLevers().replyWith(logUpload, {.status = status, .body = body.toUtf8()});
        QVERIFY(client.write("Slow") && client.clickAndWait("btn_send"));
        QVERIFY(client.sees("panel_result"));
        QVERIFY(toast.isEmpty() ? !client.sees("ToastView") : client.says(toast));
        QCOMPARE(readWholeFile(Log::filePath()).contains("send_fankui"), counted);
    }

    void aLogThatIsAlreadyOnItsWayDoesntHoldItUp()
    {
        AtHelp client(hall());
        const auto log = keepLog(client);
        hall().webLevers().ignore(logUpload);
        // Starts an upload that gets no answer, so that the feedback finds one under way.
        client.app().http().UpLoadLogFile(client.id, "asked for");
        QVERIFY(client.write("Slow") && client.click("btn_send"));
        // Waits for the panel and not for the web replies, as the log upload gets none.
        QVERIFY(waitFor([&] { return client.sees("panel_result"); }));
        QVERIFY(client.says("feedback_log_sending"));
    }

    void oneSendingAtATimeWhichOutlivesItsForm()
    {
        AtHelp client(hall());
        const auto log = keepLog(client);
        // Holds the sending at its first step: the feedback itself isn't uploaded until the log
        // has been answered.
        hall().webLevers().delay(logUpload, 10s);
        QVERIFY(client.write("First") && client.click("btn_send"));
        QVERIFY(waitFor([&] { return hall().webLevers().count(logUpload) == 1; }));
        client.pressBack(); // the spinner
        QVERIFY(client.click("btn_send") && client.says("feedback_sending"));

        // The first back closes the form and the second the help page, while the sending goes on.
        client.pressBack();
        client.pressBack();
        QVERIFY(!client.sees("HelpFeedbackLayer"));
        client.app().getCurrentPart()->openPart("HelpFeedbackPart");
        // Still refused, even from a new form, because the first sending hasn't ended.
        QVERIFY(client.write("Second") && client.click("btn_send"));
        pass(10s);
        QVERIFY(client.awaitWebReplies());
        // The success is told in words, but the open form isn't the one that was sent, so it
        // mustn't turn to its result.
        QVERIFY(client.says("feedback_done_text") && !client.sees("panel_result"));
        QCOMPARE(hall().feedback().received().size(), 1);
        QCOMPARE(hall().feedback().received().first().description, "First");
    }

    void whatFailedAfterItsFormHadClosedIsInTheNextOne()
    {
        AtHelp client(hall());
        const QByteArray picture = png({90, 90});
        // Sends the form and closes it while the request is on its way, so that the failure
        // arrives with no form open. The count is compared with the one before, since this runs
        // twice in the test.
        const auto failMeanwhile = [&] {
            hall().webLevers().replyWith(feedbackUpload, {.status = 500, .delay = 5s});
            const int before = hall().webLevers().count(feedbackUpload);
            if (!client.click("btn_send")
                || !waitFor([&] { return hall().webLevers().count(feedbackUpload) > before; }))
                return false;
            client.pressBack(); // the spinner
            client.pressBack();
            pass(5s);
            return client.awaitWebReplies() && client.says("feedback_failed") && !client.sees("AdviseFeedbackLayer");
        };
        QVERIFY(client.write("Lost") && client.click("input_contact"));
        client.paste("asha@example.org");
        QVERIFY(addPicture(client, picture) && failMeanwhile());

        // The kept picture is loaded anew, so the form may show its spinner for a moment.
        QVERIFY(client.click("button_feedback") && waitFor([&] { return !client.sees("LBLoadingLayer"); }));
        QVERIFY(client.sees("image_remove"));
        client.shot("form_again");
        // "Lost" has 4 characters, which leaves 596 of 600.
        QCOMPARE(client.textOf("counter"), "596");
        QCOMPARE(client.textOf("input_contact"), "asha@example.org");
        QVERIFY(client.says("feedback_kind_pay"));
        hall().webLevers().release(feedbackUpload);
        QVERIFY(client.clickAndWait("btn_send") && client.sees("panel_result"));
        QCOMPARE(hall().feedback().received().first().description, "Lost");
        QCOMPARE(hall().feedback().received().first().picture, picture);

        const auto opensEmpty = [&] { return client.click("button_feedback") && client.textOf("counter") == "600"; };
        QVERIFY(client.click("btn_finish") && opensEmpty());
        // write() opens the form itself, so the open one has to be closed first.
        client.pressBack();
        QVERIFY(client.write("Another player's") && failMeanwhile());
        // What was kept belongs to the player who wrote it. After a logout the next one must find
        // an empty form.
        client.app().logoutAccount();
        client.openHelp();
        QVERIFY(opensEmpty());
    }

    void onlyAPictureIsTaken()
    {
        AtHelp client(hall());
        QVERIFY(client.write("Slow") && client.click("image_add") && client.says("feedback_album_missing"));
        // Calls the callback directly with results that a click on this album wouldn't give: no
        // path, a path without a file, and the word error.
        for (const auto &[path, toast] :
             {std::pair("", "feedback_picture_failed"), std::pair("/no/such.png", "feedback_picture_gone"),
              std::pair("error", "feedback_picture_failed")}) {
            client.part<AdviseFeedbackPart>()->selectImageCallBack(path);
            QVERIFY2(client.says(toast), path);
        }
        const QByteArray drawing = quoted("<svg xmlns='http://www.w3.org/2000/svg' width='9' height='9'/>");
        // Plain words, a drawing that isn't a pixel image, a PNG whose header is whole but whose
        // data breaks off, and one of 100 million pixels: small as a file, but about 400 MB once
        // unpacked at 32 bits.
        for (const QByteArray &bytes :
             {QByteArray("words"), drawing, png({90, 90}).left(60), png({10'000, 10'000}, QImage::Format_Mono)}) {
            // The toast before had the same words. It needs time to go, or the check below might
            // find the old one.
            pass(3s);
            putInAlbum(client, bytes);
            QVERIFY(client.click("image_add"));
            QVERIFY(waitFor([&] { return client.says("feedback_picture_failed"); }));
            QVERIFY(!client.sees("image_remove") && !client.sees("LBLoadingLayer"));
        }

        QVERIFY(addPicture(client, png({90, 90})) && !client.sees("image_add"));
        // After the removal the form offers to add a picture again, and the feedback goes out
        // without a file.
        QVERIFY(client.click("image_remove") && client.sees("image_add") && client.clickAndWait("btn_send"));
        QVERIFY(client.sees("panel_result"));
        QVERIFY(hall().webLevers().last(feedbackUpload).files.isEmpty());
    }

    void theProgramsHallRepliesByItself()
    {
        // With this option the hall answers a feedback without being told to, 10 seconds after it:
        // no dot at 9, a dot at 10.
        hall::Hall home(hall::Hall::Options{.answersFeedback = true});
        AtHelp client(home);
        QVERIFY(client.write("Slow") && client.clickAndWait("btn_send"));
        pass(9s);
        QVERIFY(!client.sees("redpoint_feedback"));
        pass(1s);
        QVERIFY(waitFor([&] { return client.sees("redpoint_feedback"); }));
    }
};

QTEST_MAIN(FeedbackTest)
#include "FeedbackTest.moc"
