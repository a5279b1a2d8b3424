/*
 * Flattens nested JSON files into one hash of texts by their paths. readLanguageFile collects the
 * package's file first and the update's second into the same hash, so that a later text replaces
 * an earlier one. The colon labels are added last, because they are made from the texts that
 * remain after both.
 */
#include "model/texts/LanguageFile.h"

#include "model/WholeFile.h"

#include <QJsonArray>
#include <QJsonDocument>
#include <QJsonObject>

namespace {

/// Each of these labels has a twin with "2" behind its key and a colon behind its text.
constexpr const char *LABELS_WITH_COLON[] = {"yingkui",      "shenglv", "jushu",      "zong_jushu", "shoushu",
                                             "zong_shoushu", "dairu",   "zong_dairu", "yi_dairu",   "shenqing_dairu",
                                             "game_time",    "round",   "bottom"};

// Calls itself for each member or item with a longer path: {"a": {"b": ["x", "y"]}} gives "a.b.1"
// = "x" and "a.b.2" = "y".
void collect(TextsByKey &texts, const QString &path, const QJsonValue &value)
{
    const auto below = [&path](const QString &key) { return path.isEmpty() ? key : path + '.' + key; };
    if (value.isObject()) {
        const QJsonObject members = value.toObject();
        for (auto member = members.begin(); member != members.end(); ++member)
            collect(texts, below(member.key()), member.value());
    } else if (value.isArray()) {
        int position = 0;
        for (const QJsonValue item : value.toArray())
            collect(texts, below(QString::number(++position)), item);
    } else {
        texts.insert(path, value.toString());
    }
}

void addColonVariants(TextsByKey &texts)
{
    for (const QString key : LABELS_WITH_COLON) {
        // A label that this language lacks gets no twin either, so that LangUtil can still fall
        // back to the English one.
        if (texts.contains(key))
            texts.insert(key + '2', texts.value(key) + ": ");
    }
}

} // namespace

TextsByKey readLanguageFile(const QString &table, const QString &language, const Assets &assets)
{
    TextsByKey texts;
    const QString name = QString("texts/%1.%2.json").arg(table, language);
    for (const QString &place : {QString(":/" + name), assets.updated(name)}) {
        // Content that isn't a JSON object parses to an empty one and adds nothing, so an
        // unreadable update leaves the package's texts in place.
        if (!place.isEmpty())
            collect(texts, {}, QJsonDocument::fromJson(readWholeFile(place)).object());
    }
    if (table == "lobby")
        addColonVariants(texts);
    return texts;
}
