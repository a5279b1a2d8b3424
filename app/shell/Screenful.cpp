/*
 * Passes the Stage's display values on to layouts and keeps no copies: each read asks the Stage
 * afresh.
 */
#include "shell/Screenful.h"

#include "shell/Stage.h"

Screenful::Screenful(const Stage &stage) : m_stage(stage)
{
    connect(&stage, &Stage::displayChanged, this, &Screenful::changed);
}

Screenful *Screenful::create(QQmlEngine *engine, QJSEngine *)
{
    // Needs an engine whose parent is the Stage: of() casts unchecked.
    return new Screenful(Stage::of(engine));
}

qreal Screenful::pixel() const
{
    return m_stage.pixel();
}

int Screenful::insetTop() const
{
    return m_stage.insets().top();
}

int Screenful::insetBottom() const
{
    return m_stage.insets().bottom();
}

qreal Screenful::motion() const
{
    return m_stage.motion();
}
