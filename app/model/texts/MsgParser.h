#pragma once

#include <QStringList>
#include <map>
#include <vector>

/// Finds and masks banned words. It compares UTF-8 bytes, so neither case nor width is folded.
class MsgParser {
public:
    /// The client's one filter, built from sensitiveWords() when it is first asked for.
    static const MsgParser &init();

    explicit MsgParser(const QStringList &words);

    /// With one asterisk for each byte of a banned word. Of the words that start at one place the longest counts.
    QString getString(const QString &text) const;
    bool checkString(const QString &text) const;

private:
    struct Node {
        std::map<char, size_t> children; ///< places in m_trie
        bool isTail = false;
    };

    void add(const QByteArray &word);
    /// The length of the longest word that `bytes` start with; 0 if there is none.
    qsizetype longestWord(QByteArrayView bytes) const;

    std::vector<Node> m_trie{Node()}; // the root comes first
};
