/*
 * Looks up texts by key through a chain of tables and keeps the player's choice of language in the
 * settings. The lookups for display go through find, which picks the table and language, while
 * findIn loads a table on first use and keeps it in m_tables. The current language and the stored
 * choice are separate: setLangType changes only the first, setDefaultType only the second.
 */
#include "model/texts/LangUtil.h"

#include "model/account/Settings.h"
#include "model/texts/Format.h"

#include <QLoggingCategory>

namespace {

Q_LOGGING_CATEGORY(logTexts, "velkora.texts")

constexpr char ENGLISH[] = "en";
constexpr char HINDI[] = "in-2";
constexpr char TAMIL[] = "in-1";
constexpr char CHINESE[] = "cn";
constexpr char CHOICE_KEY[] = "LANG_TYPE_CHOICE";

} // namespace

LangUtil::LangUtil(Environment environment, Assets assets)
    : m_environment(environment), m_assets(std::move(assets)), m_langType(ENGLISH)
{
}

QStringList LangUtil::shipped()
{
    return {ENGLISH, HINDI, TAMIL, CHINESE};
}

QList<LangUtil::Language> LangUtil::offered() const
{
    // Shorter than shipped(): Tamil has texts and setLangType accepts it, but it isn't offered
    // here. Chinese is put in front in the test environment only.
    QList<Language> languages{{ENGLISH, "English"}, {HINDI, "हिन्दी"}};
    if (m_environment == Environment::Test)
        languages.prepend({CHINESE, "简体中文"});
    return languages;
}

void LangUtil::setLangType(const QString &key)
{
    m_langType = shipped().contains(key) ? key : ENGLISH;
}

bool LangUtil::hasDefaultType(const Settings &settings)
{
    return !settings.value(CHOICE_KEY).toString().isEmpty();
}

QString LangUtil::getDefaultType(const Settings &settings) const
{
    return hasDefaultType(settings) ? settings.value(CHOICE_KEY).toString() : m_langType;
}

void LangUtil::setDefaultType(Settings &settings, const QString &key)
{
    settings.setValue(CHOICE_KEY, key);
    settings.flush();
}

QString LangUtil::text(const QString &key) const
{
    if (const QString *text = find(key))
        return *text;
    qCWarning(logTexts) << "no text for the key" << key;
    return key;
}

QString LangUtil::text(const QString &key, const QVariantList &values) const
{
    return fillPlaceholders(text(key), values);
}

QStringList LangUtil::texts(const QString &key) const
{
    // The first item goes through text(), so an unknown list is warned about and yields its key,
    // such as "cardTypes.1", as its one item. The later items use find, because a missing one is
    // just the end of the list.
    QStringList items{text(key + ".1")};
    while (const QString *item = find(key + '.' + QString::number(items.size() + 1)))
        items << *item;
    return items;
}

int LangUtil::numberInAnyLanguage(const QString &key, const QString &item) const
{
    for (const QString &language : shipped()) {
        int number = 0;
        // Positions start at 1 because of the increment before use, and the first gap ends the
        // list of this language.
        while (const QString *text = findIn("table", language, key + '.' + QString::number(++number))) {
            if (*text == item)
                return number;
        }
    }
    return 0;
}

QString LangUtil::getServerError(int code) const
{
    // Uses find instead of text(), so that an unlisted code gets the general message without a
    // warning.
    const QString *text = find("error_code." + QString::number(code));
    return text ? *text : QString("Server Error[%1]").arg(code);
}

const QString *LangUtil::find(const QString &key) const
{
    // Both languages of one table are tried before the next table, so an English text of the card
    // game wins over a translated one of the lobby.
    const auto findTranslated = [&](const QString &table) {
        const QString *text = findIn(table, m_langType, key);
        return text ? text : findIn(table, ENGLISH, key);
    };
    if (const QString *text = m_subGameLayer ? findTranslated("table") : nullptr)
        return text;
    if (const QString *text = findTranslated("lobby"))
        return text;
    return findIn("shared", CHINESE, key);
}

const QString *LangUtil::findIn(const QString &table, const QString &language, const QString &key) const
{
    // An empty table is stored as well, so a file without texts isn't read again. Pointers into a
    // table stay valid while others are added, as std::map doesn't move its elements.
    const auto [entry, isNew] = m_tables.try_emplace({table, language});
    if (isNew)
        entry->second = readLanguageFile(table, language, m_assets);
    const auto text = entry->second.constFind(key);
    return text == entry->second.cend() ? nullptr : &*text;
}
