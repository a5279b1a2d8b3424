/*
 * Keeps texts by key in one SQLCipher table. Public calls go to run(), which has openAndStep()
 * open the file if need be through lazyInit() and carry out one statement through step(). A
 * failure closes the handle, so the next call opens afresh. If the file proves unreadable, run()
 * removes it and tries once more. All of them share m_handle, which is null while nothing is open.
 */
#include "device/storage/DataBase.h"

#include <QDir>
#include <QLoggingCategory>
#include <QRandomGenerator>
#include <QScopeGuard>
#include <array>
#include <sqlite3.h>

namespace {

Q_LOGGING_CATEGORY(lcStore, "velkora.store")

constexpr qsizetype keySize = 32;
constexpr char schema[] = "CREATE TABLE IF NOT EXISTS userdata (key TEXT PRIMARY KEY, value TEXT)";

QByteArray randomKey()
{
    std::array<quint32, keySize / sizeof(quint32)> words;
    // The system generator draws on the operating system's own randomness, which suits a key.
    // Eight words of 4 bytes make the 32 bytes.
    QRandomGenerator::system()->generate(words.begin(), words.end());
    return {reinterpret_cast<const char *>(words.data()), keySize};
}

} // namespace

bool DataBase::Result::succeeded() const
{
    // A statement ends with SQLITE_ROW if it found a row and with SQLITE_DONE if it had none to
    // give; opening ends with SQLITE_OK.
    return code == SQLITE_OK || code == SQLITE_ROW || code == SQLITE_DONE;
}

DataBase::DataBase(const QString &dataFolder, std::unique_ptr<KeyStore> keyStore)
    : m_path(QDir(dataFolder).filePath("userdata.db")), m_keyStore(std::move(keyStore))
{
}

DataBase::~DataBase()
{
    close();
}

std::optional<QString> DataBase::getItem(const QString &key)
{
    if (!m_handle && !QFile::exists(m_path)) // a first start need not wait for the keyring or the disk
        return std::nullopt;
    // A failed read gives no value, just like a key that is absent.
    return run("SELECT value FROM userdata WHERE key = ?", {key}).value;
}

bool DataBase::setItem(const QString &key, const QString &value)
{
    // An absent item differs from an empty text, so storing "" for a new key does write a row.
    if (getItem(key) == value)
        return true; // writing waits for the disk
    return run("INSERT OR REPLACE INTO userdata (key, value) VALUES (?, ?)", {key, value}).succeeded();
}

bool DataBase::deleteItem(const QString &key)
{
    return run("DELETE FROM userdata WHERE key = ?", {key}).succeeded();
}

bool DataBase::clearItems()
{
    return run("DELETE FROM userdata").succeeded();
}

DataBase::Result DataBase::run(const char *sql, const QStringList &parameters)
{
    Result result = openAndStep(sql, parameters);
    if (result.code == SQLITE_NOTADB || result.code == SQLITE_CORRUPT) {
        qCInfo(lcStore) << "the store can't be read with this install's key and is begun anew";
        // openAndStep() has closed the handle by now, so the next try opens a new file instead of
        // going on with the removed one. There is only one more try; a second failure is returned.
        QFile::remove(m_path);
        result = openAndStep(sql, parameters);
    }
    if (!result.succeeded())
        qCWarning(lcStore) << "the store failed:" << sqlite3_errstr(result.code);
    return result;
}

DataBase::Result DataBase::openAndStep(const char *sql, const QStringList &parameters)
{
    Result result = lazyInit();
    if (result.succeeded())
        result = step(sql, parameters);
    // A handle left from a half-finished opening would count as ready in lazyInit(), without its
    // key or its table.
    if (!result.succeeded())
        close();
    return result;
}

DataBase::Result DataBase::lazyInit()
{
    if (m_handle)
        return {SQLITE_OK};
    QFileInfo(m_path).dir().mkpath(".");
    QByteArray key = m_keyStore->load();
    // A new key here would make the existing file unreadable for good, though its own key may be
    // back at the next start. If the store was reached and holds no key of 32 bytes, a new one is
    // made below; an old file then fails to open with it, and run() begins it anew.
    if (key.size() != keySize && !m_keyStore->wasReached() && QFile::exists(m_path)) {
        qCInfo(lcStore) << "the key can't be had now: this run keeps its items in memory";
        return sqlite3_open(":memory:", &m_handle) == SQLITE_OK ? step(schema) : Result{SQLITE_CANTOPEN};
    }
    if (key.size() != keySize)
        key = newKey();
    // newKey() gives an empty key if it couldn't be saved. Stopping here keeps items from being
    // written under a key that the next start wouldn't have.
    if (key.isEmpty() || sqlite3_open(m_path.toUtf8().constData(), &m_handle) != SQLITE_OK)
        return {SQLITE_CANTOPEN};
    qCInfo(lcStore, "DataBase.lazyInit - database path: %s", qUtf8Printable(m_path));

    // In this form the key is used as it is, without the slow derivation that a password needs.
    const QByteArray rawKey = "x'" + key.toHex() + "'";
    // The key must be set before the file is first read. A wrong one isn't noticed here but at the
    // first reading, which the schema statement below brings about. For 32 bytes the text is 64
    // hex digits and 3 more characters, 67 in all.
    if (const int code = sqlite3_key(m_handle, rawKey.constData(), int(rawKey.size())); code != SQLITE_OK)
        return {code};
    step("PRAGMA cipher_compatibility = 3"); // SQLCipher 4 takes the files of 3 for damaged otherwise
    return step(schema);
}

QByteArray DataBase::newKey()
{
    const QByteArray key = randomKey();
    return m_keyStore->save(key) ? key : QByteArray();
}

DataBase::Result DataBase::step(const char *sql, const QStringList &parameters)
{
    sqlite3_stmt *statement = nullptr;
    // Finalizes on every way out, as sqlite3_close() refuses a handle with open statements. If
    // preparing failed, the statement is null and nothing happens.
    const auto release = qScopeGuard([&statement] { sqlite3_finalize(statement); });
    int code = sqlite3_prepare_v2(m_handle, sql, -1, &statement, nullptr);
    for (int index = 0; code == SQLITE_OK && index < parameters.size(); ++index) {
        const QByteArray text = parameters[index].toUtf8();
        // SQLite counts parameters from 1. SQLITE_TRANSIENT makes it take a copy, since `text` is
        // gone before the statement runs.
        code = sqlite3_bind_text(statement, index + 1, text.constData(), int(text.size()), SQLITE_TRANSIENT);
    }
    if (code == SQLITE_OK)
        code = sqlite3_step(statement);
    if (code != SQLITE_ROW)
        return {code};
    const auto *text = reinterpret_cast<const char *>(sqlite3_column_text(statement, 0));
    return {code, QString::fromUtf8(text, sqlite3_column_bytes(statement, 0))};
}

void DataBase::close()
{
    // The handle is null afterwards, and closing null does nothing, so the destructor may follow a
    // close after a failure.
    sqlite3_close(std::exchange(m_handle, nullptr));
}
