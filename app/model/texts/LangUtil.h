#pragma once

#include "model/setup/Constants.h"
#include "model/texts/LanguageFile.h"

#include <QVariantList>

#include <map>

class Settings;

/// Every text that a player reads, by key: in his language, else in English, else from the shared table.
class LangUtil {
public:
    struct Language {
        QString key;
        QString name; ///< in its own script
    };

    explicit LangUtil(Environment environment, Assets assets = {});

    /// The keys of all languages that have texts: "en", "in-2" (Hindi), "in-1" (Tamil), "cn".
    static QStringList shipped();
    /// Those that the player may choose from.
    QList<Language> offered() const;

    /// A key that isn't shipped gives English.
    void setLangType(const QString &key);
    QString langType() const { return m_langType; }

    /// The player's choice, as it is kept between runs; the current language while there is none.
    static bool hasDefaultType(const Settings &settings);
    QString getDefaultType(const Settings &settings) const;
    static void setDefaultType(Settings &settings, const QString &key);

    /// While it is on, the card game's texts lie over the lobby's.
    void setSubGameLayer(bool on) { m_subGameLayer = on; }

    bool contains(const QString &key) const { return find(key) != nullptr; }
    /// A missing key is warned about and stands for its text. Nested texts go by their path: "club_tips.quit_club".
    QString text(const QString &key) const;
    /// With %s, %d and %.1f filled by position.
    QString text(const QString &key, const QVariantList &values) const;
    /// The items of a list, such as "cardTypes" or "chatstr.1".
    QStringList texts(const QString &key) const;
    /// Where `item` stands in a list of the card game, from 1, in whichever language has it; 0 if none has.
    int numberInAnyLanguage(const QString &key, const QString &item) const;
    QString getServerError(int code) const;

private:
    const QString *find(const QString &key) const;
    const QString *findIn(const QString &table, const QString &language, const QString &key) const;

    Environment m_environment;
    Assets m_assets;
    QString m_langType;
    bool m_subGameLayer = false;
    mutable std::map<std::pair<QString, QString>, TextsByKey> m_tables; ///< each is read when it is first needed
};
