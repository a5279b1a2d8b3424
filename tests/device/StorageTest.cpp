/*
 * Checks the storage on real files: items outlast a restart, nothing is readable on disk, and a
 * damaged file or key leads to a new beginning, while a key that is merely out of reach leaves the
 * old data alone. Each test has an Install of its own and calls start() for every program run.
 * Most keep the key in a file; the tests with a KeyringKeyStore point the session bus address,
 * which holds for the whole process, at a socket where nobody answers.
 */
#include "device/desktop/KeyringKeyStore.h"
#include "device/storage/FileKeyStore.h"
#include "device/storage/StorageModule.h"
#include "model/WholeFile.h"

#include <QLocalServer>
#include <QTemporaryDir>
#include <QTest>

namespace {

// The paths are built from the folder, which therefore has to be declared before them.
struct Install {
    StorageModule start() const { return {folder.path(), std::make_unique<FileKeyStore>(folder.path())}; }

    QTemporaryDir folder;
    QString dataFile = folder.filePath("userdata.db");
    QString keyFile = folder.filePath("userdata.key");
};

} // namespace

class StorageTest : public QObject {
    Q_OBJECT
private slots:
    void keepsItemsBetweenRuns()
    {
        const Install install;
        // Used as key and as value. The quote would end the string if it were pasted into an SQL
        // statement, and the last word checks text beyond Latin letters.
        const QString hostile = "'); DROP TABLE userdata; -- टोकन";
        {
            // The braces end this module before the next one opens the same files.
            StorageModule store = install.start();
            QVERIFY(!store.getGlobalItem("token"));
            QVERIFY(store.setString("token", "first") && store.setString("token", "second"));
            QVERIFY(store.setString(hostile, hostile) && store.setString("empty", ""));
            QVERIFY(store.setUserItem("k", "mine"));
            QVERIFY(store.setString("gone", "soon") && store.remove("gone"));
        }
        StorageModule store = install.start();
        QCOMPARE(store.getString("token"), "second");
        QCOMPARE(store.getString(hostile), hostile);
        // An empty text is still an item, unlike "gone", for which there is no value at all.
        QCOMPARE(store.getGlobalItem("empty"), QString());
        // With no user set here, the user's item "k" lies among the global ones as "-k". That is
        // why it doesn't collide with a global "k".
        QCOMPARE(store.getGlobalItem("-k"), "mine");
        QVERIFY(!store.getGlobalItem("gone"));
    }

    void aUsersItemGoesAloneAndClearingTakesAll()
    {
        const Install install;
        {
            StorageModule store = install.start();
            QVERIFY(store.setGlobalItem("k", "app") && store.setUserItem("k", "mine"));
            QCOMPARE(store.getUserItem("k"), "mine");
            QVERIFY(store.deleteUserItem("k") && !store.getUserItem("k"));
            QCOMPARE(store.getGlobalItem("k"), "app");
        }
        QVERIFY(DataBase(install.folder.path(), std::make_unique<FileKeyStore>(install.folder.path())).clearItems());
        QVERIFY(!install.start().getGlobalItem("k"));
    }

    void nothingLiesOpen()
    {
        const Install install, other;
        QVERIFY(install.start().setString("token", "very secret") && other.start().setString("token", "another"));
        const QByteArray bytes = readWholeFile(install.dataFile);
        // The check for emptiness comes first, as a missing file would pass the other two. A plain
        // database would show SQLite's name at its start.
        QVERIFY(!bytes.isEmpty() && !bytes.contains("secret") && !bytes.contains("SQLite"));
        QVERIFY(bytes.size() < 4096); // SQLCipher 4's own format has larger pages, and 3 can't read it
        // On Unix, Qt reports the rights of the owner and of the current user separately, so both
        // are listed. Group and others have none.
        QCOMPARE(QFile::permissions(install.keyFile),
                 QFile::ReadOwner | QFile::WriteOwner | QFile::ReadUser | QFile::WriteUser);
        QVERIFY(readWholeFile(install.keyFile) != readWholeFile(other.keyFile));
    }

    void beginsAnewAfterDamage_data()
    {
        QTest::addColumn<QString>("file");
        // The damaged file consists of its first keptBytes followed by garbageBytes times 'x'.
        // "later pages damaged" thus keeps 1024 good bytes and adds 2048 bad ones, so the damage
        // isn't at the beginning. No row may keep more than the file holds, since first() requires
        // that many bytes.
        QTest::addColumn<int>("keptBytes");
        QTest::addColumn<int>("garbageBytes");
        QTest::newRow("key lost") << "userdata.key" << 0 << 0;
        QTest::newRow("another key") << "userdata.key" << 0 << 32;
        QTest::newRow("garbage") << "userdata.db" << 0 << 5000;
        QTest::newRow("cut short") << "userdata.db" << 1500 << 0;
        QTest::newRow("later pages damaged") << "userdata.db" << 1024 << 2048;
    }
    void beginsAnewAfterDamage()
    {
        QFETCH(QString, file);
        QFETCH(int, keptBytes);
        QFETCH(int, garbageBytes);
        const Install install;
        QVERIFY(install.start().setString("token", "old"));
        const QString path = install.folder.filePath(file);
        QVERIFY(writeWholeFile(path, readWholeFile(path).first(keptBytes) + QByteArray(garbageBytes, 'x')));

        // Three separate starts: the first finds nothing, the second stores, and the third shows
        // that the new data was really kept.
        QCOMPARE(install.start().getString("token"), "");
        QVERIFY(install.start().setString("token", "new"));
        QCOMPARE(install.start().getString("token"), "new");
    }

    void aKeyThatCannotBeHadNowLeavesTheStoreAlone()
    {
        const Install install;
        QVERIFY(install.start().setString("token", "old"));
        QVERIFY(QFile::rename(install.keyFile, install.keyFile + ".away")); // as if it lay in the keyring
        qputenv("DBUS_SESSION_BUS_ADDRESS", "unix:path=" + install.folder.filePath("bus").toUtf8());

        StorageModule locked(install.folder.path(), std::make_unique<KeyringKeyStore>(install.folder.path()));
        QCOMPARE(locked.getString("token"), "");
        QVERIFY(locked.setString("token", "new"));
        QCOMPARE(locked.getString("token"), "new");

        QVERIFY(QFile::rename(install.keyFile + ".away", install.keyFile));
        // Had the run without the key written to the data file, the old token would be gone.
        QCOMPARE(install.start().getString("token"), "old");
    }

    void failsWhileTheKeyCannotBeKept()
    {
        const Install install;
        StorageModule store = install.start();
        // A folder in the key's place makes it impossible to write the file. mkdir() succeeds only
        // if nothing is there, so start() alone has not yet written a key.
        QVERIFY(QDir().mkdir(install.keyFile));
        QVERIFY(!store.setString("token", "lost"));
        QVERIFY(QDir().rmdir(install.keyFile));
        // The same module recovers; a failed attempt must not stick until the next start.
        QVERIFY(store.setString("token", "kept"));
    }

    void aFileStandsInForTheKeyring_data()
    {
        QTest::addColumn<bool>("hasSilentBus");
        QTest::newRow("dead bus") << false;
        QTest::newRow("silent bus") << true;
    }
    void aFileStandsInForTheKeyring()
    {
        QFETCH(bool, hasSilentBus);
        const Install install;
        const QString address = install.folder.filePath("bus");
        QLocalServer bus;
        // The silent bus takes connections but never says a word, so the key store has to give up
        // waiting by itself. For the dead one there isn't even a socket.
        QVERIFY(!hasSilentBus || bus.listen(address));
        qputenv("DBUS_SESSION_BUS_ADDRESS", "unix:path=" + address.toUtf8());

        KeyringKeyStore keyring(install.folder.path());
        QVERIFY(keyring.load().isEmpty());
        QVERIFY(keyring.save("key"));
        QCOMPARE(readWholeFile(install.keyFile), "key");
        // A new object, so the key can only come from the file.
        QCOMPARE(KeyringKeyStore(install.folder.path()).load(), "key");
    }
};

QTEST_GUILESS_MAIN(StorageTest)
#include "StorageTest.moc"
