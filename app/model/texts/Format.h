#pragma once

#include <QVariantList>

/// Fills %s (any value), %d (its whole part) and %.1f by position and in one pass, so that a value is never read as a
/// placeholder. "%%" is a per cent sign; a placeholder without a value stays as it is.
QString fillPlaceholders(const QString &format, const QVariantList &values);

/// A value as players and web services read it: numbers in plain digits, with up to 14 of them where there is a
/// fraction.
QString plainText(const QVariant &value);

/// A room's number as players read and type it: always with six digits.
QString roomDigits(qint64 number);

/// From 100,000 on in units of 万 (ten thousand) or 亿 (a hundred million), with four digits: "123.5万".
QString fortmatBigNumber(qint64 number);

/// Names are cut between the characters that a reader sees, never inside an emoji or a Hindi syllable.
namespace StringUtils {

/// At most `length` code points, and ".." where there were more.
QString GetShortName(const QString &name, int length);
/// As much as fits into `width`, where an ASCII code point counts 1 and any other 2, and "..." where there was more.
QString GetShortNameEx(const QString &name, int width);

/// At most `length` code points.
QString leftByLength(const QString &text, int length);

/// An ASCII character counts 1, any other 2.
int displayWidth(const QString &text);
QString leftByWidth(const QString &text, int width);

} // namespace StringUtils
