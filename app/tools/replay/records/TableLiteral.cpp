/*
 * Parses the text of a record file by recursive descent. Reader keeps the unread text in m_rest,
 * and its methods take their part off the front. file() starts table(), which reads its entries
 * through field() and value(), and value() comes back to table() for nested braces. A failure at
 * any depth gives up the whole parse, so a half-read table never gets out.
 */
#include "tools/replay/records/TableLiteral.h"

#include <limits>
#include <optional>

namespace {

constexpr int deepestNesting = 64; // a record needs three

bool isDigit(char c)
{
    return c >= '0' && c <= '9';
}
bool isBlank(char c)
{
    return c == ' ' || c == '\t' || c == '\r' || c == '\n';
}
bool isInName(char c)
{
    return (c >= 'a' && c <= 'z') || (c >= 'A' && c <= 'Z') || c == '_' || isDigit(c);
}

class Reader {
public:
    explicit Reader(QByteArrayView text) : m_rest(text) {}

    std::unique_ptr<TableLiteral> file()
    {
        if (name() != "local")
            return {};
        const QByteArray declared = name();
        auto content = !declared.isEmpty() && token("=") && token("{") ? table(1) : nullptr;
        // Each call of name() consumes a word, so the order of the two tests is the order of the
        // text. The name returned must be the one declared: `return N` fails after `local M`.
        if (!content || name() != "return" || name() != declared)
            return {};
        takeWhile(isBlank);
        return m_rest.isEmpty() ? std::move(content) : nullptr;
    }

private:
    /// Behind its opening brace.
    std::unique_ptr<TableLiteral> table(int depth)
    {
        // Bounds the recursion between table() and value(), which a long run of opening braces
        // could otherwise drive until the stack is used up.
        if (depth > deepestNesting)
            return {};
        auto fields = std::make_unique<TableLiteral>();
        while (!token("}")) {
            if (!field(*fields, depth))
                return {};
            // A comma must separate fields but may be left out after the last. `{ a = 1, }` and `{
            // a = 1 }` are both read, while `{ a = 1 b = 2 }` gives null.
            if (!token(","))
                return token("}") ? std::move(fields) : nullptr;
        }
        return fields;
    }

    bool field(TableLiteral &into, int depth)
    {
        if (token("[")) {
            const auto key = index();
            // The entry is made before its value is read, and a key that comes twice ends up with
            // the later value.
            return key && token("]") && token("=") && value(into.indexed[*key], depth);
        }
        const QByteArray key = name();
        return !key.isEmpty() && token("=") && value(into.named[key], depth);
    }

    bool value(TableLiteral::Value &into, int depth)
    {
        // Stores a value only if one was read. The false it gives otherwise travels up through
        // field() and table().
        const auto keep = [&into](auto found) {
            if (found)
                into = std::move(*found);
            return bool(found);
        };
        if (token("[["))
            return keep(longText());
        // Even when it finds no brace, token() has skipped the blanks, so number() starts right at
        // its first character.
        if (!token("{"))
            return keep(number());
        into = table(depth + 1);
        return bool(std::get<std::unique_ptr<TableLiteral>>(into));
    }

    std::optional<QByteArray> longText()
    {
        // The text ends at the first "]]" and is taken byte for byte, line breaks included. There
        // are no escapes.
        const qsizetype end = m_rest.indexOf("]]");
        if (end < 0)
            return {};
        const QByteArray text = m_rest.first(end).toByteArray();
        m_rest = m_rest.sliced(end + 2);
        return text;
    }

    std::optional<double> number()
    {
        const char *const start = m_rest.data();
        take("-");
        if (!digits() || (take(".") && !digits()))
            return {};
        if (take("e") || take("E")) {
            if (!take("-"))
                take("+");
            if (!digits())
                return {};
        }
        bool fits = false;
        const double number = QByteArray(start, m_rest.data() - start).toDouble(&fits);
        return fits ? number : std::numeric_limits<double>::infinity();
    }

    std::optional<qint64> index()
    {
        const int sign = token("-") ? -1 : 1;
        const QByteArray written = takeWhile(isDigit).toByteArray();
        if (written.isEmpty())
            return {};
        bool fits = false;
        const qint64 number = written.toLongLong(&fits);
        // An index beyond 64 bits is clamped, not refused: twenty nines give 9223372036854775807.
        return sign * (fits ? number : std::numeric_limits<qint64>::max());
    }

    /// Empty if none stands here.
    QByteArray name()
    {
        takeWhile(isBlank);
        // A digit may follow in a name but not begin it: "m2" is read whole, "2m" gives an empty
        // name.
        return m_rest.isEmpty() || isDigit(m_rest.front()) ? QByteArray() : takeWhile(isInName).toByteArray();
    }

    bool digits() { return !takeWhile(isDigit).isEmpty(); }

    bool token(QByteArrayView wanted)
    {
        takeWhile(isBlank);
        return take(wanted);
    }

    // Takes all of `wanted` or nothing. Unlike token() it skips no blanks, so "1 .5" isn't read as
    // one number.
    bool take(QByteArrayView wanted)
    {
        if (!m_rest.startsWith(wanted))
            return false;
        m_rest = m_rest.sliced(wanted.size());
        return true;
    }

    QByteArrayView takeWhile(bool (*belongs)(char))
    {
        const QByteArrayView taken =
            m_rest.first(std::find_if_not(m_rest.begin(), m_rest.end(), belongs) - m_rest.begin());
        m_rest = m_rest.sliced(taken.size());
        return taken;
    }

    // A view into the caller's bytes, which must outlive the Reader. What goes into the table is
    // copied.
    QByteArrayView m_rest;
};

template <typename Kind>
const Kind *fieldOf(const TableLiteral &table, const QByteArray &key)
{
    const auto found = table.named.find(key);
    return found == table.named.end() ? nullptr : std::get_if<Kind>(&found->second);
}

} // namespace

std::unique_ptr<TableLiteral> TableLiteral::read(const QByteArray &file)
{
    return Reader(file).file();
}

const double *TableLiteral::number(const QByteArray &key) const
{
    return fieldOf<double>(*this, key);
}

const QByteArray *TableLiteral::longText(const QByteArray &key) const
{
    return fieldOf<QByteArray>(*this, key);
}

const TableLiteral *TableLiteral::table(const QByteArray &key) const
{
    const auto *inner = fieldOf<std::unique_ptr<TableLiteral>>(*this, key);
    return inner ? inner->get() : nullptr;
}
