#pragma once

#include <QSettings>

/// What this device remembers between runs, in a plain file of the data folder. Nothing secret belongs here.
class Settings {
public:
    explicit Settings(const QString &dataFolder);

    bool contains(const QString &key) const { return m_file.contains(key); }
    QVariant value(const QString &key, const QVariant &fallback = {}) const { return m_file.value(key, fallback); }
    void setValue(const QString &key, const QVariant &value);
    void remove(const QString &key) { m_file.remove(key); }

    /// Writes the changes now; otherwise they are written when the program is next idle.
    void flush();

private:
    QSettings m_file;
};
