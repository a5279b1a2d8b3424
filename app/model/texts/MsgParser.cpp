/*
 * Finds listed words with a trie over UTF-8 bytes. The constructor fills it through add, and from
 * then on it is only read: getString and checkString ask longestWord at one byte position after
 * another.
 */
#include "model/texts/MsgParser.h"

#include "model/texts/SensitiveWords.h"

#include <QLoggingCategory>

Q_LOGGING_CATEGORY(logFilter, "velkora.filter", QtInfoMsg) // what players write is logged only on request

const MsgParser &MsgParser::init()
{
    static const MsgParser parser(sensitiveWords());
    return parser;
}

MsgParser::MsgParser(const QStringList &words)
{
    for (const QString &word : words) {
        if (!word.isEmpty())
            add(word.toUtf8());
    }
}

QString MsgParser::getString(const QString &text) const
{
    QByteArray bytes = text.toUtf8();
    for (qsizetype at = 0; at < bytes.size();) {
        const qsizetype length = longestWord(QByteArrayView(bytes).sliced(at));
        if (length > 0) {
            qCDebug(logFilter) << "this is tmps" << QString::fromUtf8(bytes.first(at));
            // Masks byte for byte, so the length stays the same and "元5" becomes "***5". Words
            // begin with the first byte of a character, which UTF-8 never uses inside one, so no
            // character is cut in half.
            std::fill_n(bytes.begin() + at, length, '*');
        }
        at += std::max<qsizetype>(length, 1);
    }
    return QString::fromUtf8(bytes);
}

bool MsgParser::checkString(const QString &text) const
{
    const QByteArray bytes = text.toUtf8();
    for (qsizetype at = 0; at < bytes.size(); ++at) {
        if (longestWord(QByteArrayView(bytes).sliced(at)) > 0)
            return true;
    }
    return false;
}

void MsgParser::add(const QByteArray &word)
{
    size_t node = 0;
    for (const char byte : word) {
        // A byte without a child is given the index that the next node will have, and the
        // comparison below then tells that this node must be appended. Indices stay right when the
        // vector moves its nodes; pointers wouldn't.
        node = m_trie[node].children.try_emplace(byte, m_trie.size()).first->second;
        if (node == m_trie.size())
            m_trie.emplace_back();
    }
    m_trie[node].isTail = true;
}

qsizetype MsgParser::longestWord(QByteArrayView bytes) const
{
    qsizetype longest = 0;
    const Node *node = &m_trie.front();
    for (qsizetype at = 0; at < bytes.size(); ++at) {
        const auto child = node->children.find(bytes[at]);
        if (child == node->children.end())
            break;
        node = &m_trie[child->second];
        if (node->isTail)
            longest = at + 1;
    }
    return longest;
}
