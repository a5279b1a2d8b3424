/*
 * Checks the translated texts in three ways: each shipped language against English, English
 * against the keys that the application's sources ask for, and the lookups of LangUtil for given
 * languages and environments. The checks of whole tables gather their faults in a list and fail
 * once at the end, so that one run names them all. Both scans, for placeholders and for keys, go
 * through one helper that collects the first group of each match.
 */
#include "model/WholeFile.h"
#include "model/account/Settings.h"
#include "model/texts/LangDifferences.h"
#include "model/texts/LangUtil.h"

#include <QDirIterator>
#include <QLoggingCategory>
#include <QRegularExpression>
#include <QTemporaryDir>
#include <QTest>

namespace {

QStringList captures(const QRegularExpression &pattern, const QString &text)
{
    QStringList found;
    for (const QRegularExpressionMatch &match : pattern.globalMatch(text))
        found << match.captured(1);
    return found;
}

// Order counts and so do repeats: a translation with %d before %s differs from English with %s
// before %d. A literal %% is collected too.
QStringList placeholders(const QString &text)
{
    static const QRegularExpression placeholder(R"((%[.\d]*[a-zA-Z%]))");
    return captures(placeholder, text);
}

/// The keys that a source asks for outright, or picks from two by a condition. Those that it puts together aren't seen.
QStringList keysAskedFor(const QString &source)
{
    // A key counts only if a comma or the closing bracket follows it, which leaves out "g" + n.
    // The condition in front of two keys may hold no bracket, comma or quote, so a condition with
    // a call in it isn't seen.
    static const QRegularExpression call(
        "\\btexts?\\(\\s*((?:[^\"(),;]*\\?\\s*\"[\\w.]+\"\\s*:\\s*)?\"[\\w.]+\")\\s*[,)]");
    static const QRegularExpression quoted("\"([\\w.]+)\"");
    // The first pass yields whole arguments such as on ? "d" : "e"; the second takes the keys d
    // and e out of them.
    return captures(quoted, captures(call, source).join(' '));
}

} // namespace

class TextsTest : public QObject {
    Q_OBJECT

private slots:
    void everyLanguageHasEveryKeyWithItsPlaceholders_data()
    {
        QTest::addColumn<QString>("table");
        QTest::addColumn<QString>("language");
        for (const QString table : {"lobby", "table"}) {
            for (const QString &language : LangUtil::shipped())
                QTest::newRow(qPrintable(table + '.' + language)) << table << language;
        }
    }

    void everyLanguageHasEveryKeyWithItsPlaceholders()
    {
        QFETCH(QString, table);
        QFETCH(QString, language);
        const TextsByKey english = readLanguageFile(table, "en");
        const TextsByKey own = readLanguageFile(table, language);
        QVERIFY2(!own.isEmpty(), "the file is missing or is no JSON");

        QStringList faults;
        for (const QString &key : english.keys()) {
            if (own[key].trimmed().isEmpty())
                faults << key + " is missing";
            else if (placeholders(own[key]) != placeholders(english[key]))
                faults << key + " has other placeholders";
        }
        for (const QString &key : own.keys()) {
            if (!english.contains(key))
                faults << key + " has no English text";
        }
        QVERIFY2(faults.isEmpty(), qPrintable(faults.join("; ")));
    }

    void theDifferenceLogNamesWhatAnUpdateLeftUntranslated()
    {
        const QTemporaryDir folder;
        QHash<QString, QString> updated;
        for (const auto &[name, texts] :
             {std::pair{"lobby.en.json", R"({"both":"a","only":"b","error_code":{"77":"c"},"group":["d","e"]})"},
              {"lobby.in-2.json", R"({"both":"a","extra":"f"})"}}) {
            updated[QString("texts/") + name] = folder.filePath(name);
            QVERIFY(writeWholeFile(folder.filePath(name), texts));
        }
        static QStringList lines;
        const auto logOf = [](const Assets &assets) {
            lines.clear();
            const QtMessageHandler before = qInstallMessageHandler(
                [](QtMsgType, const QMessageLogContext &, const QString &line) { lines << line; });
            printLangConfigDifferent(LangUtil(Environment::Production), assets);
            qInstallMessageHandler(before);
            return lines;
        };
        QVERIFY(logOf(Assets(updated)).isEmpty());

        QLoggingCategory::setFilterRules("velkora.texts.differences.debug=true");
        QCOMPARE(logOf({}).filter("show"), QStringList{"****show [in-2]============================>>>"});
        // English alone has error_code.77, group and only. A list is named once and not by its
        // entries, and extra, which only Hindi has, isn't reported. The names come in alphabetical
        // order, not in that of the file.
        QCOMPARE(logOf(Assets(updated)).filter("lang_looby"),
                 QStringList({"[in-2]lang_looby.error_code[77]       has not defined....",
                              "[in-2]lang_looby.group       has not defined....",
                              "[in-2]lang_looby.only       has not defined...."}));
        // Filter rules hold for the whole process and would stay on for the later tests.
        QLoggingCategory::setFilterRules({});
    }

    void theScanFindsKeysInCodeAndLayouts()
    {
        const QString source =
            "text(\"a\"); Lang.text(\"b.c\", [1]); text(on ? \"d\" : \"e\"); context(\"f\"); text(\"g\" + n)";
        QCOMPARE(keysAskedFor(source), QStringList({"a", "b.c", "d", "e"}));
    }

    void englishHasEveryKeyThatTheSourcesAskFor()
    {
        const TextsByKey lobby = readLanguageFile("lobby", "en");
        TextsByKey atTable = readLanguageFile("table", "en");
        // Code under table/ may use the lobby's texts too, so both tables are merged for it.
        atTable.insert(lobby);

        QStringList missing;
        QDirIterator sources(APP_SOURCES, {"*.cpp", "*.h", "*.qml"}, QDir::Files, QDirIterator::Subdirectories);
        // A wrong path would otherwise find no file, hence no missing key, and pass.
        QVERIFY(sources.hasNext());
        while (sources.hasNext()) {
            const QString file = sources.next();
            const QString path = QDir(APP_SOURCES).relativeFilePath(file);
            const TextsByKey &english = path.startsWith("table/") ? atTable : lobby;
            for (const QString &key : keysAskedFor(QString::fromUtf8(readWholeFile(file)))) {
                // texts() asks for a group by its name alone, so a key also counts when English
                // has it with .1 behind it.
                if (!english.contains(key) && !english.contains(key + ".1"))
                    missing << key + " in " + path;
            }
        }
        QVERIFY2(missing.isEmpty(), qPrintable(missing.join("; ")));
    }

    void chineseIsOfferedOnlyInTheTestEnvironment()
    {
        const auto offeredIn = [](Environment environment) {
            QStringList keys;
            for (const LangUtil::Language &language : LangUtil(environment).offered())
                keys << language.key;
            return keys;
        };
        QCOMPARE(offeredIn(Environment::Production), QStringList({"en", "in-2"}));
        QCOMPARE(offeredIn(Environment::PreRelease), QStringList({"en", "in-2"}));
        QCOMPARE(offeredIn(Environment::Test), QStringList({"cn", "en", "in-2"}));
    }

    void aShippedLanguageWorksUnofferedAndAnUnknownOneIsEnglish()
    {
        LangUtil lang(Environment::Production);
        // Chinese isn't offered in production, but its file is shipped, and that is enough to set
        // it.
        lang.setLangType("cn");
        QCOMPARE(lang.text("submit"), "提交");
        QCOMPARE(lang.text("round2"), lang.text("round") + ": ");
        lang.setLangType("../xx");
        QCOMPARE(lang.langType(), "en");
        QCOMPARE(lang.text("submit"), "Submit");
    }

    void theChoiceIsKept()
    {
        const QTemporaryDir folder;
        const LangUtil lang(Environment::Production);
        Settings settings(folder.path());
        LangUtil::setDefaultType(settings, "");
        QVERIFY(!LangUtil::hasDefaultType(settings));
        QCOMPARE(lang.getDefaultType(settings), "en");
        LangUtil::setDefaultType(settings, "in-2");
        // New Settings on the same folder show that the choice is on disk while the first object
        // is still alive.
        QCOMPARE(lang.getDefaultType(Settings(folder.path())), "in-2");
    }

    void theCardGamesLayerComesAndGoesAndFollowsTheLanguage()
    {
        LangUtil lang(Environment::Production);
        const QString inLobby = lang.text("club_share_content");
        // The layer lies over the lobby's texts: club_share_content changes with it, while submit
        // still comes out as the lobby has it.
        lang.setSubGameLayer(true);
        QVERIFY(lang.text("club_share_content") != inLobby);
        QCOMPARE(lang.text("submit"), "Submit");
        QCOMPARE(lang.text("show_card", {"Asha"}), "Showing By Asha");
        QCOMPARE(lang.texts("cardTypes").size(), 7);
        QVERIFY(lang.texts("chatstr.0") != lang.texts("chatstr.1"));

        // The language changes while the layer is on, so the layer's texts have to change with it.
        lang.setLangType("in-2");
        QCOMPARE(lang.text("show_card", {"Asha"}), "Asha कार्ड खोलें");

        lang.setLangType("en");
        lang.setSubGameLayer(false);
        QCOMPARE(lang.text("club_share_content"), inLobby);
        QVERIFY(!lang.contains("show_card"));
    }

    void hindiKeepsApartWhatMeansDifferentThings()
    {
        LangUtil lang(Environment::Production);
        lang.setSubGameLayer(true);
        lang.setLangType("in-2");
        QVERIFY(lang.text("back") != lang.text("cancel"));
        QVERIFY(lang.text("lost_text") != lang.text("giveup_text"));
        // The warning has to name the action by the very text of pack, so the two must be changed
        // together.
        QVERIFY(lang.text("table_exit_tips").contains(lang.text("pack"))); // what quitting costs
    }

    void aPriceIsOfferedAsItWasReceived()
    {
        LangUtil lang(Environment::Production);
        lang.setSubGameLayer(true);
        for (const QString &language : LangUtil::shipped()) {
            lang.setLangType(language);
            // The price goes in as text, so 9.5 must not be rounded to 10 or cut to 9.
            QVERIFY2(lang.text("buy_in_coins", {"9.5", 100}).contains("9.5"), qPrintable(language));
        }
    }

    void theSharedTableComesLastAndAMissingKeyWarns()
    {
        const LangUtil lang(Environment::Production);
        QCOMPARE(lang.text("server_is_busy"), "Server Busy");
        // English is in use, and yet this text is Chinese: the shared table answers for keys that
        // the other tables lack.
        QCOMPARE(lang.text("money_unit"), "金币");
        // Must stand before the lookup. The test fails if the warning doesn't come, and the key
        // itself then serves as the text.
        QTest::ignoreMessage(QtWarningMsg, QRegularExpression("no_such_key"));
        QCOMPARE(lang.text("no_such_key"), "no_such_key");
    }

    void aServerErrorHasItsTextOrItsCode()
    {
        LangUtil lang(Environment::Production);
        lang.setLangType("in-2");
        QCOMPARE(lang.getServerError(1300), readLanguageFile("lobby", "in-2")["error_code.1300"]);
        QCOMPARE(lang.getServerError(-77), "Server Error[-77]");
    }
};

QTEST_GUILESS_MAIN(TextsTest)
#include "TextsTest.moc"
