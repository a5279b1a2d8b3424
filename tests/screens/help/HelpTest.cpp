/*
 * Walks through the help centre's pages: the questions with their answers in the shipped
 * languages, the way back from page to page, and the choice of a kind of problem. What is on
 * screen is compared with the client's own texts, looked up by key, so a change of wording doesn't
 * break the tests.
 */
#include "AtHelp.h"

#include "model/account/GameUser.h"
#include "shell/PartConfig.h"

class HelpTest : public ScreenTest {
    Q_OBJECT

private slots:
    void playersDontHaveIt()
    {
        // A plain client, without the Test environment that AtHelp asks for. Its configuration
        // must not contain a single one of these parts.
        TestClient client(hall());
        for (const char *id : {"HelpFeedbackPart", "ProblemDetailPart", "AdviseFeedbackPart", "ProblemClassifyPart",
                               "FeedbackRecordPart", "FeedbackDetailPart"})
            QVERIFY2(!client.app().partConfig().find(id), id);
    }

    void eachQuestionOpensItsAnswer_data()
    {
        QTest::addColumn<QString>("language");
        for (const QString &language : LangUtil::shipped())
            QTest::newRow(qPrintable(language)) << language;
    }
    void eachQuestionOpensItsAnswer()
    {
        QFETCH(QString, language);
        AtHelp client(hall(), language);
        QCOMPARE(client.textOf("text_userid"), client.words("help_user_id") + QString::number(client.id));
        client.shot("help-" + language);
        for (int number = 1; number <= 6; ++number) {
            // The first question, for instance, has its texts under help_questions.1.title and
            // help_questions.1.content, and its row is panel_problem1.
            const QString key = QString("help_questions.%1.").arg(number);
            const QString row = QString("panel_problem%1").arg(number);
            QCOMPARE(client.textOf(row), client.words(key + "title"));
            // An item without this property yields an invalid value, which reads as false, so only
            // texts that are really cut off fail.
            for (const QQuickItem *piece : client.item(row)->findChildren<QQuickItem *>())
                QVERIFY2(!piece->property("truncated").toBool(), qPrintable(row));
            QVERIFY(client.click(row));
            QCOMPARE(client.textOf("text_problem"), client.words(key + "title"));
            QCOMPARE(client.textOf("text_content"), client.words(key + "content"));
            if (number == 6)
                client.shot("answer-" + language);
            // The next row can only be clicked once the answer is closed.
            QVERIFY(client.click("back_btn"));
        }
        QVERIFY(client.click("button_weixin"));
        QVERIFY(client.says("help_service_missing"));
    }

    void backClosesOnePageAtATime()
    {
        AtHelp client(hall());
        QVERIFY(client.click("button_feedback") && client.click("problem_btn"));
        // From the top page down: each back closes one page, and the one below must then be seen.
        for (const char *page : {"ProblemClassifyLayer", "AdviseFeedbackLayer", "HelpFeedbackLayer"}) {
            QVERIFY2(client.sees(page), page);
            client.pressBack();
            QVERIFY2(!client.sees(page), page);
        }
    }

    void theGamesAreThoseOfTheAccount()
    {
        AtHelp client(hall());
        QVERIFY(client.click("button_feedback") && client.click("problem_btn"));
        QVERIFY(client.says("feedback_kind_game"));
        QVERIFY(!client.sees("game_problem1"));
        client.shot("categories");
        // Going back without a choice leaves the prompt in the row.
        client.pressBack();
        QCOMPARE(client.textOf("problem_btn"), client.words("feedback_choose_kind"));

        // The account gets its games while the form is open, and the next opening of the list has
        // to show them. The tags in the second name must appear literally, not as bold type.
        client.app().getGameUser().update([](Account &account) { account.gameList = {{1, "One"}, {2, "<b>Two"}}; });
        QVERIFY(client.click("problem_btn") && client.click("game_problem2"));
        QVERIFY(!client.sees("ProblemClassifyLayer"));
        QCOMPARE(client.textOf("problem_btn"), "<b>Two");
    }
};

QTEST_MAIN(HelpTest)
#include "HelpTest.moc"
