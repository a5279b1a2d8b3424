#pragma once

#include "tools/replay/records/TableRecord.h"

#include <QByteArrayList>

/// The text form of a record. It looks like a program, but is only ever read as data.
namespace RecordFile {

inline constexpr char extension[] = ".rec";

/// "12_345.rec" for table 12 and player 345.
QString nameOf(const TableRecord &record);
/// The writer: the pieces of the text, to be joined.
QByteArrayList parseTable(const TableRecord &record);
/// Nothing for a format error. A gap in the numbers is none.
std::optional<TableRecord> read(const QByteArray &text);

} // namespace RecordFile
