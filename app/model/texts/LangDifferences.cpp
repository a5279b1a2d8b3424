/*
 * Compares the keys of the English lobby texts with those of the other offered languages and logs
 * what they lack. pathsTo splits a key into its own path and those of the groups above it, and
 * missingPaths uses these to find the topmost absent path for one language. The result goes to the
 * log between lines of stars and dashes; nothing is kept.
 */
#include "model/texts/LangDifferences.h"

#include "model/texts/LangUtil.h"

#include <QLoggingCategory>
#include <set>

namespace {

Q_LOGGING_CATEGORY(logDifferences, "velkora.texts.differences", QtInfoMsg)

void print(const QString &line, int times = 1)
{
    while (times-- > 0)
        qCDebug(logDifferences).noquote() << line;
}

/// The ways down to a text: ".error_code" and ".error_code[1300]" for "error_code.1300".
QStringList pathsTo(const QString &key)
{
    QStringList paths;
    QString path;
    for (const QString &step : key.split('.')) {
        bool isNumber = false;
        step.toInt(&isNumber);
        path += QString(isNumber ? "[%1]" : ".%1").arg(step);
        paths << path;
    }
    return paths;
}

/// A group of texts that is missing as a whole is named once.
std::set<QString> missingPaths(const TextsByKey &english, const TextsByKey &other)
{
    // A group counts as present as soon as one text lies below it, because each key adds the paths
    // of its groups too.
    std::set<QString> present;
    for (const QString &key : other.keys()) {
        for (const QString &path : pathsTo(key))
            present.insert(path);
    }
    std::set<QString> missing;
    for (const QString &key : english.keys()) {
        for (const QString &path : pathsTo(key)) {
            // Paths run from the outermost inwards, so stopping at the first absent one gives the
            // highest missing group. Without any error_code text, all keys below it yield
            // ".error_code", which the set holds once.
            if (!present.contains(path)) {
                missing.insert(path);
                break;
            }
        }
    }
    return missing;
}

} // namespace

void printLangConfigDifferent(const LangUtil &lang, const Assets &assets)
{
    if (!logDifferences().isDebugEnabled())
        return;
    const QString stars(49, '*');
    const QString dashes(45, '-');
    const TextsByKey english = readLanguageFile("lobby", "en", assets);

    print(stars, 3);
    for (const LangUtil::Language &language : lang.offered()) {
        if (language.key == "en")
            continue;
        print(QString("****show [%1]============================>>>").arg(language.key));
        const std::set<QString> missing = missingPaths(english, readLanguageFile("lobby", language.key, assets));
        for (const QString &path : missing)
            print(QString("[%1]lang_looby%2       has not defined....").arg(language.key, path));
        if (!missing.empty()) {
            print(dashes);
            print("show Different END...");
            print(dashes);
            print("", 2);
        }
    }
    print(stars, 3);
}
