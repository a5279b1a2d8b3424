/*
 * Turns a range into a QJsonArray, element by element and in order.
 */
#pragma once

#include <QJsonArray>

namespace hall {

template <typename Range, typename Convert>
QJsonArray arrayOf(const Range &range, Convert convert)
{
    QJsonArray array;
    for (const auto &element : range)
        array.append(convert(element));
    return array;
}

template <typename Range>
QJsonArray numbersOf(const Range &range)
{
    // A cast to qint64 keeps unsigned types from being ambiguous for QJsonValue.
    return arrayOf(range, [](auto number) { return qint64(number); });
}

} // namespace hall
