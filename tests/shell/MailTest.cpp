/*
 * Checks how the MailCenter handles answers that succeed, fail, come late, come unasked or don't
 * come. A Mailbox takes a client to the lobby, has the hall answer with six fixed titles and keeps
 * the news of that first fetch in `opening`. A test then sets the hall's answers, makes its
 * requests and compares news(), which settles first and empties the list. Callbacks and the
 * listener write to the same list, so a comparison also shows which of them ran first.
 */
#include "mail_cmd.pb.h"
#include "net/SocketManager.h"
#include "protocol/SocketConfig.h"
#include "shell/services/MailCenter.h"
#include "support/ScreenTest.h"

using namespace mail_cmd_pb;
using namespace SocketConfig;

namespace {

constexpr GameId game = 77;

template <typename Numbers>
QString listed(const Numbers &numbers)
{
    QStringList words;
    for (const qint64 number : numbers)
        words << QString::number(number);
    return words.join(' ');
}

QString idsOf(const QList<MailTitle> &titles)
{
    QList<qint64> ids;
    for (const MailTitle &title : titles)
        ids << title.mailId;
    return listed(ids);
}

template <typename Answer>
Answer withResult(int result)
{
    Answer answer;
    answer.set_result(result);
    return answer;
}

/// A player in the lobby who has fetched his six mails.
struct Mailbox : TestClient {
    explicit Mailbox(hall::Hall &hall) : TestClient(hall), mail(app().mailCenter())
    {
        reachLobby();
        // In order: id, read, has a reward, reward received, send date. Mails 3 and 6 have a
        // reward to claim, that of 5 has been claimed, 2 and 6 are unread, and 1 and 4 differ only
        // in their ids.
        const MailTitle titles[] = {{1, true, false, false, 5}, {2, false, false, false, 1},
                                    {3, true, true, false, 2},  {4, true, false, false, 5},
                                    {5, true, true, true, 9},   {6, false, true, false, 0}};
        for (const MailTitle &title : titles) {
            LobbyMailTitle *sent = list.add_lobbymailtitle();
            sent->set_mailid(title.mailId);
            sent->set_isread(title.isRead);
            sent->set_isexistreward(title.isExistReward);
            sent->set_isrewardreceived(title.isRewardReceived);
            sent->set_senddate(title.sendDate);
        }
        hall.levers().answerWith(MAIL_LIST_REQ_CMD, MAIL_LIST_RESP_CMD, list);
        mail.online();
        mail.setListener("test", [this](MailCenter::NOTIFY change, const QList<MailTitle> &changed) {
            // The enum's value is the index, so the words must stand in the order of NOTIFY.
            heard << QStringList{"", "refresh ", "delete ", "modify "}[int(change)] + idsOf(changed);
        });
        mail.requireList(game, [this] { heard << QString("listed, %1 known").arg(mail.getAllTitles().size()); });
        opening = news();
    }

    QStringList news()
    {
        settle();
        return std::exchange(heard, {});
    }

    MailCenter &mail;
    MailListResp list;
    QStringList heard;
    QStringList opening;
};

} // namespace

class MailTest : public ScreenTest {
    Q_OBJECT

private slots:
    void theListIsSortedAfterItsCallback()
    {
        Mailbox box(hall());
        // The callback runs before the titles are stored, hence 0 known. In the expected order the
        // unread 6 and 2 lead; 6 with its reward precedes 2 despite the lower date, and so does 3
        // precede 5. Mail 5 of date 9 comes before 4 and 1 of date 5, where the higher id is
        // first.
        QCOMPARE(box.opening, QStringList({"listed, 0 known", "refresh 6 2 3 5 4 1"}));
        QCOMPARE(hall().levers().lastFrame(MAIL_LIST_REQ_CMD).gameId, game);
        QCOMPARE(idsOf(box.mail.getAllTitles(&MailTitle::hasUnclaimedReward)), "6 3");
    }

    void anOpenedMailIsMarkedByTheIdInTheAnswer()
    {
        Mailbox box(hall());
        MailDetailsResp answer;
        answer.mutable_lobbymaildetail()->set_mailid(2);
        answer.mutable_lobbymaildetail()->set_textdetails("Welcome");
        // Parts that are empty or aren't numbers are left out, so this arrives as 3 and 7.
        answer.mutable_lobbymaildetail()->set_rewardid("3|x||7");
        hall().levers().answerWith(MAIL_DETAILS_REQ_CMD, MAIL_DETAILS_RESP_CMD, answer);

        QVERIFY(!box.mail.requireDetail(game, 99));
        QVERIFY(box.mail.requireDetail(game, 2, [&](const MailDetail &) { box.heard << "replaced"; }));
        QVERIFY(box.mail.requireDetail(game, 6, [&](const MailDetail &detail) {
            QVERIFY(!box.mail.getTitle(2)->isRead);
            box.heard << detail.textDetails << listed(detail.rewardId) << listed(detail.rewardCount);
        }));
        // Both requests are answered with mail 2. The first answer uses up the only callback left,
        // that of the second request; the other answer just marks the mail again. The empty string
        // is the reward counts, which the answer doesn't set.
        QCOMPARE(box.news(), QStringList({"Welcome", "3 7", "", "modify 2", "modify 2"}));
        QCOMPARE(hall().levers().last<MailDetailsReq>(MAIL_DETAILS_REQ_CMD).mailid(), 6);
        QVERIFY(box.mail.getTitle(2)->isRead && !box.mail.getTitle(6)->isRead);
    }

    void aClaimIsBookedOnItsOwnMailAndOnlyOnSuccess()
    {
        Mailbox box(hall());
        const auto note = [&](bool success, const QList<qint64> &ids, const QList<qint64> &counts) {
            box.heard << (success ? listed(ids) + " x " + listed(counts) : "refused");
        };
        auto answer = withResult<ReceivedRewardResp>(500);
        hall().levers().answerWith(MAIL_RECEIVED_REWARD_REQ_CMD, MAIL_RECEIVED_REWARD_RESP_CMD, answer);
        QVERIFY(!box.mail.requireReward(game, 99, note));
        QVERIFY(box.mail.requireReward(game, 6, note));
        QCOMPARE(box.news(), QStringList{"refused"});

        answer.set_result(200);
        answer.set_rewardid("3|7");
        answer.set_rewardcount("100|2");
        hall().levers().answerWith(MAIL_RECEIVED_REWARD_REQ_CMD, MAIL_RECEIVED_REWARD_RESP_CMD, answer);
        QVERIFY(box.mail.requireReward(game, 6, note));
        // Turned down because the claim on mail 6 is still unanswered. The refusal received
        // earlier had ended its own wait, so 6 could be claimed again.
        QVERIFY(!box.mail.requireReward(game, 3, note));
        // The answer names no mail: it is booked on 6, the one asked for, which becomes read as
        // well as claimed.
        QCOMPARE(box.news(), QStringList({"3 7 x 100 2", "modify 6"}));
        QCOMPARE(hall().levers().last<ReceivedRewardReq>(MAIL_RECEIVED_REWARD_REQ_CMD).mailid(), 6);
        QVERIFY(box.mail.getTitle(6)->isRead);
        QCOMPARE(idsOf(box.mail.getAllTitles(&MailTitle::hasUnclaimedReward)), "3");
    }

    void deletingAllSparesWhatIsUnreadOrUnclaimed()
    {
        Mailbox box(hall());
        const auto note = [&](bool success) {
            box.heard << QString(success ? "done, %1 known" : "refused, %1 known").arg(box.mail.getAllTitles().size());
        };
        hall().levers().answerWith(MAIL_DETELE_REQ_CMD, MAIL_DETELE_RESP_CMD, withResult<DeleteMailfResp>(500));
        QVERIFY(!box.mail.requireDelete(game, 99, note));
        QVERIFY(box.mail.requireDelete(game, 1, note));
        QCOMPARE(box.news(), QStringList{"refused, 6 known"});

        hall().levers().answerWith(MAIL_DETELE_REQ_CMD, MAIL_DETELE_RESP_CMD, withResult<DeleteMailfResp>(200));
        // One known id is enough for a list, and the unknown 99 is sent along; alone it was turned
        // down.
        QVERIFY(box.mail.requireDelete(game, QList<qint64>{99, 1}, note));
        QVERIFY(!box.mail.requireDelete(game, 2, note));
        QCOMPARE(box.news(), QStringList({"done, 6 known", "delete 1"}));
        QCOMPARE(listed(hall().levers().last<DeleteMailfReq>(MAIL_DETELE_REQ_CMD).mailid()), "99 1");

        QVERIFY(box.mail.requireDeleteAll(game, note));
        // Only 5 and 4 are read with nothing left to claim. The callback still counts them, since
        // they are removed after it.
        QCOMPARE(box.news(), QStringList({"done, 5 known", "delete 5 4"}));
        QVERIFY(!box.mail.requireDeleteAll(game, note));
        QCOMPARE(idsOf(box.mail.getAllTitles()), "6 2 3");
    }

    void anUnansweredRequestBarsTheNextForSixSecondsOrUntilOffline()
    {
        Mailbox box(hall());
        hall().levers().ignore(MAIL_RECEIVED_REWARD_REQ_CMD);
        hall().levers().ignore(MAIL_DETELE_REQ_CMD);
        // Adds two bools: 2 when both requests went out, 0 when both were barred.
        const auto sent = [&] { return box.mail.requireReward(game, 6) + box.mail.requireDelete(game, 1); };
        QCOMPARE(sent(), 2);
        pass(5999ms);
        QCOMPARE(sent(), 0);
        pass(1ms);
        QCOMPARE(sent(), 2);
        box.mail.offline();
        QCOMPARE(sent(), 2);
        // Even a successful answer brings no news once the center is offline, though the delete
        // was asked for again.
        box.receive(MAIL_DETELE_RESP_CMD, withResult<DeleteMailfResp>(200));
        QCOMPARE(box.news(), QStringList());
    }

    void anAnswerThatNobodyAskedForChangesNothing()
    {
        Mailbox box(hall());
        // QtTest fails a test whose expected message doesn't come, so each of the four answers
        // must be warned about.
        for (const QString kind : {"list", "detail", "reward", "delete"})
            QTest::ignoreMessage(QtWarningMsg, qPrintable("nobody asked for this answer: " + kind));
        MailDetailsResp detail;
        detail.mutable_lobbymaildetail()->set_mailid(2);
        box.receive(MAIL_LIST_RESP_CMD, MailListResp());
        box.receive(MAIL_DETAILS_RESP_CMD, detail);
        box.receive(MAIL_RECEIVED_REWARD_RESP_CMD, withResult<ReceivedRewardResp>(200));
        box.receive(MAIL_DETELE_RESP_CMD, withResult<DeleteMailfResp>(200));
        QCOMPARE(box.news(), QStringList());
        QCOMPARE(box.mail.getAllTitles().size(), 6);
    }

    void theTitlesGoAtLogoutAndALateListBringsNoneBack()
    {
        Mailbox box(hall());
        // Leaves the request open, so that the logout has something to forget and the late list
        // counts as unasked.
        hall().levers().ignore(MAIL_LIST_REQ_CMD);
        QVERIFY(box.mail.requireList(game));
        box.app().logoutAccount();
        QTest::ignoreMessage(QtWarningMsg, "nobody asked for this answer: list");
        box.receive(MAIL_LIST_RESP_CMD, box.list);
        QCOMPARE(box.news(), QStringList{"refresh "});
        QVERIFY(box.mail.getAllTitles().isEmpty());
    }
};

QTEST_MAIN(MailTest)
#include "MailTest.moc"
