/*
 * Hands layouts the texts of the engine's Stage; the object itself holds only a reference to them.
 */
#include "shell/Lang.h"

#include "model/texts/LangUtil.h"
#include "shell/Stage.h"

Lang *Lang::create(QQmlEngine *engine, QJSEngine *)
{
    return new Lang(Stage::of(engine).texts());
}

QString Lang::text(const QString &key) const
{
    return m_texts.text(key);
}

QString Lang::text(const QString &key, const QVariantList &values) const
{
    return m_texts.text(key, values);
}
