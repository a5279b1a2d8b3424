/*
 * Turns a TableRecord into the text of a record file and back. parseTable writes the fields as
 * pieces in a fixed order. read lets TableLiteral parse the grammar first and then checks each
 * field it uses, so that numbers are bounded before they are cast to integers. One bad message
 * makes read give nothing for the whole file.
 */
#include "tools/replay/records/RecordFile.h"

#include "tools/replay/records/TableLiteral.h"

#include <cctype>
#include <cmath>

namespace {

constexpr double largestId = 1e15;   // still exact as a double
constexpr double largestTime = 1e12; // its milliseconds fit into 64 bits
constexpr double largestCommand = std::numeric_limits<CommandId>::max();

QByteArray numberField(const QByteArray &key, qint64 number)
{
    return key + " = " + QByteArray::number(number) + ",\n";
}

QByteArray textField(const QByteArray &key, const QByteArray &text)
{
    return key + " = [[" + text + "]],\n";
}

/// Nothing unless the field is a whole number within the bounds.
std::optional<qint64> whole(const TableLiteral &table, const QByteArray &key, double lowest, double highest)
{
    // The bounds are tested while the number is still a double, since casting one that doesn't fit
    // into 64 bits is undefined. A literal too large for a double arrives as infinity and fails at
    // the upper bound.
    const double *number = table.number(key);
    if (!number || *number < lowest || *number > highest || *number != std::floor(*number))
        return {};
    return qint64(*number);
}

// A missing field counts as 0, but one that is there must still pass. No gameId gives 0, while
// `gameId = 1.5` gives nothing.
std::optional<qint64> wholeOrZero(const TableLiteral &table, const QByteArray &key, double lowest, double highest)
{
    return table.named.contains(key) ? whole(table, key, lowest, highest) : 0;
}

bool isBody(const QByteArray &hex)
{
    // Two digits make a byte, so "0A1B" gives 2 bytes and an odd count is refused. fromHex skips
    // characters that aren't hex digits, so without this test a damaged body would come out
    // shorter and unnoticed. The digit is taken as uchar because isxdigit must not be given a
    // negative value.
    return hex.size() % 2 == 0 && hex.size() / 2 <= Frame::maxBodySize
           && std::ranges::all_of(hex, [](uchar digit) { return std::isxdigit(digit); });
}

std::optional<TableRecord::Message> readMessage(const TableLiteral &entry)
{
    const QByteArray *buffer = entry.longText("buffer");
    const double *time = entry.number("time");
    const auto cmd = whole(entry, "cmd", 0, largestCommand);
    const auto gameId = wholeOrZero(entry, "gameId", 0, largestCommand);
    // The size must be there, but the body is what its digits give.
    if (!buffer || !isBody(*buffer) || !entry.number("size") || !cmd || !gameId || !time
        || std::abs(*time) > largestTime)
        return {};
    // A fraction in the time is cut off here: 12.7 becomes 12.
    return TableRecord::Message{CommandId(*cmd), GameId(*gameId), qint64(*time), QByteArray::fromHex(*buffer)};
}

} // namespace

QString RecordFile::nameOf(const TableRecord &record)
{
    return QString("%1_%2").arg(record.table_id).arg(record.user_id) + extension;
}

QByteArrayList RecordFile::parseTable(const TableRecord &record)
{
    QByteArrayList pieces{"local M = {\n", numberField("table_id", record.table_id),
                          numberField("user_id", record.user_id)};
    if (record.client_vs)
        pieces << textField("client_vs", record.client_vs->toUtf8());
    pieces << "msg_array = {\n";
    // Each index is written out, so a record with gaps keeps its numbers when it is read back.
    for (const auto &[index, message] : record.msg_array) {
        pieces << '[' + QByteArray::number(index) + "] = {\n"
               << textField("buffer", message.body.toHex().toUpper()) << numberField("size", message.body.size())
               << numberField("cmd", message.cmd) << numberField("gameId", message.gameId)
               << numberField("time", message.time) << "},\n";
    }
    return pieces << "},\n"
                  << "}\n\nreturn M";
}

std::optional<TableRecord> RecordFile::read(const QByteArray &text)
{
    const std::unique_ptr<TableLiteral> top = TableLiteral::read(text);
    if (!top)
        return {};
    const TableLiteral *messages = top->table("msg_array");
    const auto tableId = wholeOrZero(*top, "table_id", -largestId, largestId);
    const auto userId = wholeOrZero(*top, "user_id", -largestId, largestId);
    if (!messages || !tableId || !userId)
        return {};

    TableRecord record{.table_id = *tableId, .user_id = *userId};
    // A version that is missing or isn't a long text leaves client_vs unset and is no error.
    if (const QByteArray *version = top->longText("client_vs"))
        record.client_vs = QString::fromUtf8(*version);
    // Named fields inside msg_array are ignored. An index that holds a number or a text instead of
    // a table yields no message, and so fails the file.
    for (const auto &[index, value] : messages->indexed) {
        const auto *entry = std::get_if<std::unique_ptr<TableLiteral>>(&value);
        const auto message = entry ? readMessage(**entry) : std::nullopt;
        if (!message)
            return {};
        record.msg_array[index] = *message;
    }
    return record;
}
