/*
 * Turns values into the texts that players read and cuts texts to the room they have.
 * fillPlaceholders walks a format once and hands each value to plainText, wholePart or
 * QString::number, depending on the placeholder. The cutting functions share leftOf, which adds
 * whole characters until the measure it was given uses up the room, so they differ only in how a
 * character is counted.
 */
#include "model/texts/Format.h"

#include <QRegularExpression>
#include <QTextBoundaryFinder>

#include <cmath>

namespace {

constexpr int SIGNIFICANT_DIGITS = 14;

// A text without a point passes through unchanged, so "007" keeps its zeros; 3.9 and "3.9" both
// become "3". What can't be read as a number falls back to its own text.
QString wholePart(const QVariant &value)
{
    if (value.typeId() == QMetaType::QString && !value.toString().contains('.'))
        return value.toString(); // a room's number may begin with 0
    bool isNumber = false;
    const double number = value.toDouble(&isNumber);
    // Adding zero turns the -0 of a small negative fraction into 0.
    return isNumber ? QString::number(std::trunc(number) + 0.0, 'f', 0) : value.toString();
}

QStringList characters(const QString &text)
{
    QStringList characters;
    QTextBoundaryFinder finder(QTextBoundaryFinder::Grapheme, text);
    // toNextBoundary gives -1 past the end, which also ends the loop at once for an empty text.
    for (qsizetype start = 0; finder.toNextBoundary() > 0; start = finder.position())
        characters << text.sliced(start, finder.position() - start);
    return characters;
}

int characterWidth(const QString &character)
{
    constexpr char16_t LAST_ASCII = 0x7f;
    // front() needs a character that isn't empty, as characters() supplies it. Only its first
    // UTF-16 unit decides, so an emoji joined from several code points still counts 2 as a whole.
    return character.front().unicode() <= LAST_ASCII ? 1 : 2;
}

int codePoints(const QString &character)
{
    return int(character.toUcs4().size());
}

/// The first characters, as many as `room` holds by that `measure`.
QString leftOf(const QString &text, int room, int (*measure)(const QString &character))
{
    QString left;
    for (const QString &character : characters(text)) {
        // The first character that doesn't fit ends the loop, even if a narrower one follows. The
        // result is therefore a prefix, and callers compare it with the whole text to see whether
        // something was cut.
        room -= measure(character);
        if (room < 0)
            break;
        left += character;
    }
    return left;
}

} // namespace

QString fillPlaceholders(const QString &format, const QVariantList &values)
{
    static const QRegularExpression placeholders(R"(%(?:[%sd]|\.(\d)f))");
    QString text;
    qsizetype copied = 0;
    auto value = values.begin();
    for (const QRegularExpressionMatch &match : placeholders.globalMatch(format)) {
        text += format.sliced(copied, match.capturedStart() - copied);
        copied = match.capturedEnd();
        const QString placeholder = match.captured();
        // Tested before the values, because a per cent sign must not use one up: "%s: %d%%" with
        // "a" and 2.7 gives "a: 2%".
        if (placeholder == "%%")
            text += '%';
        else if (value == values.end())
            text += placeholder;
        else if (placeholder == "%s")
            text += plainText(*value++);
        else if (placeholder == "%d")
            text += wholePart(*value++);
        else
            text += QString::number((value++)->toDouble(), 'f', match.captured(1).toInt());
    }
    return text + format.sliced(copied);
}

QString plainText(const QVariant &value)
{
    // Fourteen digits hide the rounding noise of binary fractions: 0.1 + 0.2 is shown as 0.3.
    if (value.typeId() == QMetaType::Double)
        return QString::number(value.toDouble(), 'g', SIGNIFICANT_DIGITS);
    return value.toString();
}

QString roomDigits(qint64 number)
{
    return QString::number(number).rightJustified(6, '0');
}

QString fortmatBigNumber(qint64 number)
{
    constexpr qint64 WAN = 10'000;
    constexpr qint64 YI = WAN * WAN;
    constexpr qint64 FOUR_DIGITS = 10'000;
    if (number < 10 * WAN)
        return QString::number(number);
    if (number >= 1000 * YI)
        return QString::number(number / YI) + "亿";

    // For 1,234,567 the loop ends at 1000, since 1234 is below 10,000; adding 500 and dividing
    // gives 1235, so the rounded number is 1,235,000 and the text "123.5万".
    qint64 lastDigit = 1; // what the fourth digit counts; whole numbers keep the rounding exact
    while (number / lastDigit >= FOUR_DIGITS)
        lastDigit *= 10;
    const qint64 rounded = (number + lastDigit / 2) / lastDigit * lastDigit;
    return number < YI ? plainText(double(rounded) / WAN) + "万" : plainText(double(rounded) / YI) + "亿";
}

namespace StringUtils {

QString GetShortName(const QString &name, int length)
{
    const QString left = leftByLength(name, length);
    return left == name ? name : left + "..";
}

QString GetShortNameEx(const QString &name, int width)
{
    // Sums over the code points of a character, where characterWidth looks at the first alone: an
    // e with a separate combining accent takes 3 here and 1 there.
    const QString kept = leftOf(name, width, [](const QString &character) {
        int sum = 0;
        for (const char32_t point : character.toUcs4())
            sum += point < 0x80 ? 1 : 2;
        return sum;
    });
    return kept == name ? name : kept + "...";
}

QString leftByLength(const QString &text, int length)
{
    return leftOf(text, length, codePoints);
}

int displayWidth(const QString &text)
{
    int width = 0;
    for (const QString &character : characters(text))
        width += characterWidth(character);
    return width;
}

QString leftByWidth(const QString &text, int width)
{
    return leftOf(text, width, characterWidth);
}

} // namespace StringUtils
