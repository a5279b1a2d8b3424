/*
 * Writes a DataTable as text such as {["a"] = 1,} and reads that form back. Writing recurses
 * through valueText for nested tables. Reading goes character by character: nested TableReaders
 * share one view of the text and take their part off its front, so the outer one resumes right
 * behind the inner one's closing brace. An entry is stored when its comma comes, so the last entry
 * needs one too.
 */
#include "model/texts/DataTable.h"

#include "model/texts/Format.h"

#include <cmath>

namespace {

constexpr int DEEPEST_NESTING = 100;

QString valueText(const QVariant &value)
{
    if (value.metaType() == QMetaType::fromType<DataTable>())
        return Table2String(value.value<DataTable>());
    switch (value.typeId()) {
    case QMetaType::QString:
        return '"' + value.toString() + '"';
    case QMetaType::Int:
    case QMetaType::UInt:
    case QMetaType::LongLong:
    case QMetaType::ULongLong:
    case QMetaType::Double:
        return plainText(value);
    default:
        // Reading finds no value in "nil", so such an entry is left out when the text is read
        // back.
        return "nil";
    }
}

std::optional<DataTable::Key> scalarOf(const QString &token)
{
    if (token.contains('"'))
        return token.sliced(1, token.size() - 2);
    bool isNumber = false;
    // Every number is read as a double, so an int doesn't keep its type on the way through text.
    // "inf" and "nan" are refused.
    const double number = token.toDouble(&isNumber);
    return isNumber && std::isfinite(number) ? std::optional<DataTable::Key>(number) : std::nullopt;
}

/// Reads one table from behind its opening brace, and takes what it reads off the front of the text.
class TableReader {
public:
    TableReader(QStringView &text, int depth) : m_text(text), m_depth(depth) {}

    std::optional<DataTable> read()
    {
        while (!m_text.isEmpty()) {
            const QChar character = take(1).front();
            // The end of the text closes a table just as the brace does.
            if (character == '}')
                break;
            if (!accept(character))
                return std::nullopt;
        }
        return std::move(m_table);
    }

private:
    bool accept(QChar character)
    {
        switch (character.unicode()) {
        case '[':
        case '=':
            // The marks work as a stack: in "[1] = 5," the "]" must find "[" on top and the ","
            // must find "=". Any other order ends the reading without a table.
            m_marks += character;
            return true;
        case '"':
            return readQuoted();
        case ']':
            // The token so far was the key; emptying it makes room for the value.
            m_keys << std::exchange(m_token, {});
            return closeMark('[');
        case ',':
            return closeMark('=') && storeEntry();
        case '{':
            // The outermost table has depth 0, so 100 more may lie within one another. The limit
            // bounds the recursion, whatever the text holds.
            m_nested = m_depth < DEEPEST_NESTING ? TableReader(m_text, m_depth + 1).read() : std::nullopt;
            return m_nested.has_value();
        case ' ':
            return true;
        default:
            m_token += character;
            return true;
        }
    }

    bool readQuoted()
    {
        // Without a closing quote the index is -1, so take(0) removes nothing and the text is
        // refused. Spaces and braces between quotes are consumed here and never reach accept().
        const qsizetype closingQuote = m_text.indexOf('"');
        m_token += '"' + take(closingQuote + 1).toString();
        return closingQuote >= 0;
    }

    bool closeMark(QChar mark)
    {
        const bool isOpen = m_marks.endsWith(mark);
        m_marks.chop(1);
        return isOpen;
    }

    bool storeEntry()
    {
        const auto key = m_keys.isEmpty() ? std::nullopt : scalarOf(m_keys.takeLast());
        if (!key)
            return false;
        // A nested table goes before the token. With neither a table nor a readable value the
        // entry is skipped, which is no error.
        if (m_nested)
            m_table.entries[*key] = QVariant::fromValue(*m_nested);
        else if (const auto value = scalarOf(m_token))
            m_table.entries[*key] = QVariant::fromStdVariant(*value);
        // Both must be cleared, or the next entry would start with this one's value.
        m_nested.reset();
        m_token.clear();
        return true;
    }

    // Moves the shared view on and returns the part cut off. The length may not exceed what is
    // left.
    QStringView take(qsizetype length) { return std::exchange(m_text, m_text.sliced(length)).first(length); }

    QStringView &m_text;
    int m_depth;
    DataTable m_table;
    std::optional<DataTable> m_nested;
    QString m_marks; ///< the "[" and "=" that are still open
    QStringList m_keys;
    QString m_token;
};

} // namespace

QString Table2String(const DataTable &table)
{
    QString text = "{";
    for (const auto &[key, value] : table.entries)
        text += '[' + valueText(QVariant::fromStdVariant(key)) + "] = " + valueText(value) + ',';
    return text + '}';
}

std::optional<DataTable> String2Table(const QString &text)
{
    // The reader starts behind the opening brace, which may be absent. Whatever follows the
    // outermost closing brace isn't looked at.
    QStringView rest = QStringView(text).sliced(text.startsWith('{') ? 1 : 0);
    return TableReader(rest, 0).read();
}
