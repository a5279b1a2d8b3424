/*
 * Checks lookups that turn a text, an item number or a sound's name into what the player sees or
 * hears. The word filter is tried with small word lists and then with the one it has built in.
 * Icon paths are resolved against a temporary assets folder, while item names and sound paths come
 * from fixed tables.
 */
#include "model/games/PropMgr.h"
#include "model/setup/AudioResourceConfig.h"
#include "model/texts/MsgParser.h"

#include <QTemporaryDir>
#include <QTest>

class LookupsTest : public QObject {
    Q_OBJECT

private slots:
    void theFilterMasksTheLongestWord_data()
    {
        QTest::addColumn<QStringList>("words");
        QTest::addColumn<QString>("text");
        QTest::addColumn<QString>("masked");
        const auto row = [](const char *name, const QStringList &words, const QString &text, const QString &masked) {
            QTest::newRow(name) << words << text << masked;
        };
        row("short word listed first", {"ab", "abc"}, "abcd abd", "***d **d");
        row("long word listed first", {"abc", "ab"}, "abcd abd", "***d **d");
        // The search follows abcd as far as c, fails, and must fall back to the complete ab it
        // passed on the way.
        row("back to the shorter", {"ab", "abcd"}, "abc", "**c");
        row("only its beginning", {"abc"}, "abab", "abab");
        row("twice running", {"ab", "ab"}, "abab", "****");
        // Masking resumes behind a match, so bc, which starts inside ab, is not found.
        row("overlapping", {"ab", "bc"}, "abc", "**c");
        // After the failure at the first a, the search starts again at the very next character.
        row("after a false start", {"ab"}, "aab", "a**");
        row("another case", {"ab"}, "AB", "AB");
        row("an empty word", {""}, "ab", "ab");
        row("an empty text", {"ab"}, "", "");
        // Each of these characters takes three bytes in UTF-8, so two of them become six stars.
        row("a star for each byte", {"笨蛋"}, "你笨蛋吗", "你******吗");
    }
    void theFilterMasksTheLongestWord()
    {
        QFETCH(QStringList, words);
        QFETCH(QString, text);
        QFETCH(QString, masked);
        const MsgParser parser(words);
        QCOMPARE(parser.getString(text), masked);
        // checkString must report a hit exactly when getString changes something.
        QCOMPARE(parser.checkString(text), masked != text);
    }

    void theClientsFilterMasksMoney()
    {
        QCOMPARE(MsgParser::init().getString("1元 2圆 3角 4分 ￥5 $6"), "1*** 2*** 3*** 4*** ***5 *6");
    }

    void aPrefixedIconIsTakenOnlyIfItExists()
    {
        const QTemporaryDir assets;
        const QString folder = "app/part/assets/icons/res/";
        QVERIFY(QDir(assets.path()).mkpath(folder));
        // An empty file is enough, as only its existence matters.
        QVERIFY(QFile(assets.filePath(folder + "big_icon_201.png")).open(QFile::WriteOnly));

        const PropMgr props(assets.path());
        QCOMPARE(props.getPropIconPath(201, "big"), folder + "big_icon_201.png");
        // The plain path is returned without a check: icon_202.png does not exist here either.
        QCOMPARE(props.getPropIconPath(202, "big"), folder + "icon_202.png");
        QCOMPARE(props.getPropIconPath(), folder + "icon_0.png");
    }

    void anUnknownItemIsUndefined()
    {
        QCOMPARE(PropMgr::getPropName(10), "微信红包");
        QCOMPARE(PropMgr::getPropName(9999), "奖励");
        // The test also fails if this warning is not logged.
        QTest::ignoreMessage(
            QtWarningMsg,
            "PropMgr.getPropName\ticonId:\t403\tPropInfo is undefined, please defined in propConfig first.");
        QCOMPARE(PropMgr::getPropName(403), "undefined");
    }

    void soundPathsGoByName()
    {
        const QMap<QString, QString> &paths = AudioResourceConfig();
        QCOMPARE(paths.size(), 103);
        QCOMPARE(paths.keys().filter("FEMALE_").size(), 54);
        QCOMPARE(paths["FEMALE_G_3TONG"], "res/sound/female/g_3tong.mp3");
        QCOMPARE(paths["MAN_12"], "res/sound/man/12.mp3");
    }
};

QTEST_GUILESS_MAIN(LookupsTest)
#include "LookupsTest.moc"
