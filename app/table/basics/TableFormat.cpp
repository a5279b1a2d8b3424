/*
 * Shortens names and writes amounts and durations for display. The functions keep no state and
 * don't depend on each other.
 */
#include "table/basics/TableFormat.h"

#include "model/texts/Format.h"

QString ConvertString(const QString &sName, int nMaxCount, std::optional<int> nShowCount)
{
    using namespace StringUtils;
    const QString mark = "..";
    if (displayWidth(sName) <= nMaxCount)
        return sName;
    // Room for the ".." is taken off the limit, so 9 leaves 7; the lower bound of 1 keeps a tiny
    // limit from giving zero or less.
    const int width = std::max(1, nShowCount.value_or(nMaxCount - int(mark.size())));
    // Six wide characters cut for 9 keep four of them, because the fourth reaches over 7; with the
    // ".." the result is 10 wide.
    const QString kept = leftByWidth(sName, width);
    // A wide character that reaches over the limit is kept.
    return (displayWidth(kept) < width ? leftByWidth(sName, width + 1) : kept) + mark;
}

QString ConventString(const QString &strContent, int len)
{
    const QString left = StringUtils::leftByLength(strContent, len);
    return left == strContent ? left : left + "...";
}

QString ConvertSecondsToString(std::chrono::seconds secs)
{
    const std::chrono::hh_mm_ss time(secs);
    return QString("%1小时%2分钟%3秒")
        .arg(time.hours().count())
        .arg(time.minutes().count())
        .arg(time.seconds().count());
}

QString UtislMath(qint64 num)
{
    constexpr qint64 wan = 10'000;
    constexpr qint64 yi = wan * wan;
    constexpr int hundredths = 100;
    if (num < wan)
        return QString::number(num);
    const qint64 unit = num < yi ? wan : yi;
    // The integer division drops the rest before the decimals are made: 19,999 gives 199 and then
    // 1.99.
    return plainText(double(num / (unit / hundredths)) / hundredths) + (unit == wan ? "万" : "亿");
}

QString formatnumberthousands(qint64 num)
{
    constexpr int group = 4;
    QString text = QString::number(num);
    const int firstDigit = num < 0 ? 1 : 0;
    // Going from the right leaves the positions still to come unchanged, and stopping at the first
    // digit keeps a comma from following a minus sign.
    for (qsizetype at = text.size() - group; at > firstDigit; at -= group)
        text.insert(at, ',');
    return text;
}
