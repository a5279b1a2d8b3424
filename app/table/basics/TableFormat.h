#pragma once

#include <QString>

#include <chrono>
#include <optional>

/// The widths that names are cut to: where two share a line, and where one stands in a sentence.
inline constexpr int shortNameWidth = 9;
inline constexpr int lineNameWidth = 16;

/// A name wider than `nMaxCount` is cut and ends in "..". An ASCII character counts 1, any other 2.
/// `nShowCount` is the width that is kept, if not all that fits before the "..".
QString ConvertString(const QString &sName, int nMaxCount, std::optional<int> nShowCount = {});

/// At most `len` characters, and "..." where there were more.
QString ConventString(const QString &strContent, int len);

/// "1小时2分钟3秒"
QString ConvertSecondsToString(std::chrono::seconds secs);

/// From 10,000 on in units of 万 or 亿, with two decimals that are never rounded up: "1.99万".
QString UtislMath(qint64 num);

/// A comma before each group of four digits: "8,8888,8888".
QString formatnumberthousands(qint64 num);
