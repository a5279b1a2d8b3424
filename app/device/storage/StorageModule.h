#pragma once

#include "device/storage/DataBase.h"

/// The encrypted store, for what must not lie in the plain settings: the login token above all.
class StorageModule {
public:
    StorageModule(const QString &dataFolder, std::unique_ptr<KeyStore> keyStore)
        : m_dataBase(dataFolder, std::move(keyStore))
    {
    }

    /// The global items as plain texts: one that is absent reads as empty.
    QString getString(const QString &key) { return getGlobalItem(key).value_or(QString()); }
    bool setString(const QString &key, const QString &value) { return setGlobalItem(key, value); }
    bool remove(const QString &key) { return deleteGlobalItem(key); }

    /// Items of the app.
    std::optional<QString> getGlobalItem(const QString &key) { return m_dataBase.getItem(key); }
    bool setGlobalItem(const QString &key, const QString &value) { return m_dataBase.setItem(key, value); }
    bool deleteGlobalItem(const QString &key) { return m_dataBase.deleteItem(key); }

    /// Items of the player. The user storage key is empty, so all players of a device share them.
    std::optional<QString> getUserItem(const QString &key) { return getGlobalItem(userKey(key)); }
    bool setUserItem(const QString &key, const QString &value) { return setGlobalItem(userKey(key), value); }
    bool deleteUserItem(const QString &key) { return deleteGlobalItem(userKey(key)); }
    static QString getUserStorageKey() { return {}; }

private:
    static QString userKey(const QString &key) { return getUserStorageKey() + '-' + key; }

    DataBase m_dataBase;
};
