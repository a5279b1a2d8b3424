#pragma once

#include <QObject>
#include <QVariant>
#include <QtQml/qqmlregistration.h>

class LangUtil;
class QJSEngine;
class QQmlEngine;

/// The texts, for layouts: `Lang.text("sure")`, or with values for its gaps, `Lang.text(key, [name, 3])`.
class Lang : public QObject {
    Q_OBJECT
    QML_ELEMENT
    QML_SINGLETON

public:
    static Lang *create(QQmlEngine *engine, QJSEngine *);

    Q_INVOKABLE QString text(const QString &key) const;
    Q_INVOKABLE QString text(const QString &key, const QVariantList &values) const;

private:
    explicit Lang(const LangUtil &texts) : m_texts(texts) {}

    const LangUtil &m_texts;
};
