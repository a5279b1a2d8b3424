#pragma once

#include "device/storage/KeyStore.h"

#include <QStringList>
#include <memory>
#include <optional>

struct sqlite3;

/// The encrypted file "userdata.db" with its one table of texts. It is opened on first use. A file that is damaged,
/// or whose key is lost, is begun anew; after any other failure the next call tries again.
class DataBase {
public:
    DataBase(const QString &dataFolder, std::unique_ptr<KeyStore> keyStore);
    ~DataBase();

    std::optional<QString> getItem(const QString &key);
    bool setItem(const QString &key, const QString &value);
    bool deleteItem(const QString &key);
    bool clearItems();

private:
    struct Result {
        int code;
        std::optional<QString> value; // of the first row

        bool succeeded() const;
    };

    Result run(const char *sql, const QStringList &parameters = {});
    Result openAndStep(const char *sql, const QStringList &parameters);
    Result lazyInit();
    QByteArray newKey();
    Result step(const char *sql, const QStringList &parameters = {});
    void close();

    QString m_path;
    std::unique_ptr<KeyStore> m_keyStore;
    sqlite3 *m_handle = nullptr;
};
