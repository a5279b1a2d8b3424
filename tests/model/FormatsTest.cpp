/*
 * Checks conversions between values and text, and a few number codes, by comparing each result
 * with a literal. The functions under test share no state, so the tests may run in any order.
 * Placeholders and markup are driven by tables of named rows, which their _data slots fill before
 * the slot of the same name runs once for each row. The other tests list their cases in place.
 */
#include "model/games/CardUtil.h"
#include "model/games/SharedRandom.h"
#include "model/setup/Signature.h"
#include "model/texts/ColorConfig.h"
#include "model/texts/DataTable.h"
#include "model/texts/Format.h"
#include "model/texts/RichTextMarkup.h"

#include <QCryptographicHash>
#include <QTest>

using RichTextMarkup::Component;
using Components = QList<Component>;

namespace {

// The literal's bytes are hashed as they stand, so a letter such as é asks signature() to hash
// UTF-8. The digest is compared in upper case.
QString md5(const QByteArray &text)
{
    return QCryptographicHash::hash(text, QCryptographicHash::Md5).toHex().toUpper();
}

} // namespace

class FormatsTest : public QObject {
    Q_OBJECT

private slots:
    void placeholders_data()
    {
        QTest::addColumn<QString>("format");
        QTest::addColumn<QVariantList>("values");
        QTest::addColumn<QString>("text");
        const auto row = [](const char *name, const QString &format, const QVariantList &values, const QString &text) {
            QTest::newRow(name) << format << values << text;
        };
        // Inserted values are not searched for placeholders again: the %s and %1 inside the first
        // value stay as text.
        row("a name is no format", "%s beats %s", {"%s %1", "100%"}, "%s %1 beats 100%");
        // The fraction is cut off, not rounded, for numbers and numeric text alike. -0.5 becomes 0
        // without a minus sign.
        row("whole part", "%d %d %d", {9.5, "12.7", -0.5}, "9 12 0");
        // Doubles are written out without an exponent, also beyond 32 bits.
        row("coins from a layout", "%s %d", {1e9, 123456789012.0}, "1000000000 123456789012");
        row("price", "%s INR", {9.5}, "9.5 INR");
        row("decimals", "%.1f%%", {59.96}, "60.0%");
        // Unlike "12.7" above, this text must not pass through a number, or its leading 0 would be
        // lost.
        row("digits that begin with 0", "%d", {"012345"}, "012345");
        row("text for a number", "%d", {"Asha"}, "Asha");
        // A placeholder without a value stays in the text, as does the lone percent sign.
        row("too few values", "%s and %d %", {"a"}, "a and %d %");
        row("too many values", "%s", {"a", "b"}, "a");
    }

    void placeholders()
    {
        QFETCH(QString, format);
        QFETCH(QVariantList, values);
        QTEST(fillPlaceholders(format, values), "text");
    }

    void bigNumbers()
    {
        // 万 is 10,000 and 亿 is 100,000,000; with a unit, four significant digits remain. 100,450
        // is 10.045万 and rounds to 10.05万. The unit is chosen before rounding, so 99,999,999
        // becomes 10000万 and not 1亿. Negative numbers and 99,999 stay plain.
        const std::pair<qint64, QString> cases[] = {
            {-500'000, "-500000"},    {99'999, "99999"},           {150'000, "15万"},          {100'450, "10.05万"},
            {1'234'567, "123.5万"},   {12'345'678, "1235万"},      {99'999'999, "10000万"},    {100'000'000, "1亿"},
            {123'456'789, "1.235亿"}, {12'345'678'901, "123.5亿"}, {123'456'789'012, "1234亿"}};
        for (const auto &[number, text] : cases)
            QCOMPARE(fortmatBigNumber(number), text);
    }

    void namesAreCutBetweenWholeCharacters()
    {
        using namespace StringUtils;
        QCOMPARE(GetShortName("Asha", 4), "Asha");
        QCOMPARE(GetShortName("Asha", 0), "..");
        QCOMPARE(GetShortName("", 0), "");
        QCOMPARE(GetShortName("😀😀😀", 2), "😀😀..");
        // The limit counts code points: the family is three people and two joiners, so with the a
        // it makes six.
        QCOMPARE(GetShortName("👩‍👩‍👧ab", 6), "👩‍👩‍👧a..");
        // Five code points would end between त and its vowel sign, so the whole syllable is
        // dropped.
        QCOMPARE(GetShortName("सुनीता", 5), "सुनी..");
        QCOMPARE(GetShortNameEx("张小三", 6), "张小三");
        // Here a Chinese character counts as two: all three need 6, and a limit of 5 leaves room
        // for two of them.
        QCOMPARE(GetShortNameEx("张小三", 5), "张小...");
        QCOMPARE(GetShortNameEx("किताब", 7), "कि...");
        QCOMPARE(GetShortNameEx("a😀bc", 2), "a...");
    }

    void theSharedSequenceWrapsAt32Bits()
    {
        SharedRandom random;
        QCOMPARE(random.xsrandom(), 12345 / 4294967296.0);
        // The second number of the sequence, about 0.8276, is stretched over the range: 10 +
        // 0.8276 * 10 is about 18.28.
        QCOMPARE(random.xsrandom(10, 20), 10 + 3554416254 / 4294967296.0 * 10);
        // Seeding with 0 brings back the first number of a new generator.
        random.xsrandomseed(0);
        QCOMPARE(random.xsrandom(), 12345 / 4294967296.0);
    }

    void signatures()
    {
        QCOMPARE(signature({{"uid", 7}, {"gid", 9}, {"timestamp", 1.7e9}}, "K"),
                 md5("gid=9&timestamp=1700000000&uid=7&key=K"));
        // Whole "name=value" texts are sorted, not names: "uid2=5" precedes "uid=5" because 2
        // sorts before the equals sign.
        QCOMPARE(signature({{"uid", 5}, {"uid2", 5}}, "K"), md5("uid2=5&uid=5&key=K"));
        QCOMPARE(signature({{"a", "x&y=é +"}, {"b", ""}}, "K+/"), md5("a=x&y=é +&b=&key=K+/"));
        // "c=QQ==" is left out together with "b=": the text of both ends in an equals sign.
        QCOMPARE(signature({{"a", "1"}, {"b", ""}, {"c", "QQ=="}}, "K", EmptyValues::LeftOut), md5("a=1&key=K"));
        QCOMPARE(signature({}, "K"), md5("key=K"));
        // The & before the key remains when every pair was left out, but is absent when there were
        // none to begin with.
        QCOMPARE(signature({{"b", ""}}, "K", EmptyValues::LeftOut), md5("&key=K"));
        QCOMPARE(signature({{"uid", 7}}, ""), "");
        QCOMPARE(signeddata({{"uid", 7}}), R"({"uid":7})");
        // A sign already present takes part in the hash and is then replaced by the new one.
        QCOMPARE(signeddata({{"sign", "old"}, {"uid", 7}}, "K"),
                 R"({"sign":")" + md5("sign=old&uid=7&key=K").toLatin1() + R"(","uid":7})");
    }

    void cards()
    {
        using namespace CardUtil;
        // The high hex digit is the suit and the low one the rank, where 14 means the ace and
        // decodes to 1.
        QVERIFY(decodeCard(0x3E) == Card({Suit::Spades, 1}));
        QVERIFY(decodeCard(0x1B) == Card({Suit::Clubs, 11}));
        QVERIFY(decodeCard(0x0D)->isRed() && decodeCard(0x22)->isRed() && !decodeCard(0x3C)->isRed());
        QCOMPARE(pictureName(0x3C), "cards/card_60");
        QCOMPARE(pictureName(0x21), pictureName(0x2E));
        // These have rank 0 or 15, a suit above 3, or lie outside one byte. 0x102 would pass for
        // 0x02 if only its low byte were read.
        for (const int noCard : {0, 0x10, 0x1F, 0x42, -2, -18, 0x102})
            QCOMPARE(pictureName(noCard), "cards/card_back");
    }

    void aTableComesBackFromItsText()
    {
        const DataTable inner{{{1.0, -2.5}}};
        // The number 1 and the text "1" are different keys, and brackets inside quotes must not
        // end anything.
        const DataTable table{{{1.0, 5}, {"1", "5"}, {"odd", "a], {b} ="}, {"sub", QVariant::fromValue(inner)}}};
        const QString text = Table2String(table);
        QCOMPARE(text, "{[1] = 5,[\"1\"] = \"5\",[\"odd\"] = \"a], {b} =\",[\"sub\"] = {[1] = -2.5,},}");
        QVERIFY(String2Table(text) == table);
        // A value that has no written form here, such as a bool, becomes nil, which reading drops
        // again.
        QCOMPARE(Table2String({{{1.0, true}}}), "{[1] = nil,}");
    }

    void readingATableDropsWhatIsUnfinished()
    {
        // An entry counts only once its comma is read, and whatever follows the closing brace is
        // ignored. The result is an empty table, not a missing one.
        for (const QString text : {"", "{}", "{[1] = nil,}", "{[1] = 5}", "{} [1] = 5,"})
            QVERIFY2(String2Table(text) == DataTable(), qPrintable(text));
    }

    void anInvalidTableTextGivesNothing()
    {
        // The 100,000 braces make sure that deep nesting is refused before the stack runs out.
        const QStringList texts{"{]}",        "{,}",           "{[1] = \"x,}",       "{= 5,}",
                                "{[a] = 5,}", "{[1] = {],},}", QString(100'000, '{')};
        for (const QString &text : texts)
            QVERIFY2(!String2Table(text), qPrintable(text.left(20)));
    }

    void markup_data()
    {
        QTest::addColumn<QString>("markup");
        QTest::addColumn<Components>("components");
        const auto row = [](const char *name, const QString &markup, const Components &components) {
            QTest::newRow(name) << markup << components;
        };
        // A font tag without a usable colour gives white text and outline, whereas text outside
        // tags keeps the defaults of Component.
        const auto white = [](const QString &text) {
            return Component{.text = text, .color = 0xffffff, .outlineColor = 0xffffff};
        };
        row("other tags", "a < b<br><break/><b>c</b><font>", {{.text = "a < b<br><break/><b>c</b><font>"}});
        row("blanks in tags", "< font >a</ font >,<font>b\nc</font>< break >!",
            {white("a"), {.text = ","}, white("b\nc"), {.kind = Component::Kind::LineBreak}, {.text = "!"}});
        // Colours may lack the 0x, and blanks may surround the equals sign. The size=9 inside the
        // quoted url must not replace size=30.
        row("attributes",
            "<font outline_color=0x102030 color = ff0000 size=30 outline=2 bold=1 url='u?size=9'>a</font>",
            {{.text = "a",
              .color = 0xff0000,
              .size = 30,
              .outline = 2,
              .outlineColor = 0x102030,
              .bold = true,
              .url = "u?size=9"}});
        row("content is no attribute", "<font color=red>size=99</font>", {white("size=99")});
        // The second picture has no height and therefore yields no component.
        row("picture", "<img src='a/b.png' width=4 height=3 /><img src='flat' width=4/>",
            {{.kind = Component::Kind::Picture, .url = "a/b.png", .width = 4, .height = 3}});
    }

    void markup()
    {
        QFETCH(QString, markup);
        QTEST(RichTextMarkup::parse(markup), "components");
    }

    void onlyAGainIsRed()
    {
        using namespace ColorConfig;
        // The low 32 bits of 1 << 32 are all 0, so a score narrowed to int would come out green.
        QCOMPARE((QList{ofScore(-1), ofScore(0), ofScore(1), ofScore(1LL << 32)}), (QList{GREEN, GREEN, RED, RED}));
    }
};

QTEST_GUILESS_MAIN(FormatsTest)
#include "FormatsTest.moc"
