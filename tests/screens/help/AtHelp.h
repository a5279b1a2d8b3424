#pragma once

#include "model/texts/LangUtil.h"
#include "support/ScreenTest.h"

#include <QInputMethodEvent>
#include <QQuickItem>
#include <QQuickWindow>

/// A tester's client with the help centre open over the lobby.
class AtHelp : public TestClient {
public:
    explicit AtHelp(const hall::Hall &hall, const QString &language = {})
        : TestClient(hall, {.environment = Environment::Test, .language = language})
    {
        openHelp();
    }

    void openHelp()
    {
        id = reachLobby();
        app().getCurrentPart()->openPart("HelpFeedbackPart");
    }

    QString words(const QString &key, const QVariantList &values = {}) { return app().texts().text(key, values); }
    bool says(const QString &key) { return reads(words(key)); }

    /// Into the field that has the focus, in one piece.
    void paste(const QString &text)
    {
        type({});
        QInputMethodEvent input;
        input.setCommitString(text);
        QCoreApplication::sendEvent(qGuiApp->focusObject(), &input);
    }

    /// Opens the form and fills in what it needs.
    [[nodiscard]] bool write(const QString &problem)
    {
        if (!click("button_feedback") || !click("input_problem"))
            return false;
        paste(problem);
        return click("problem_btn") && click("lobby_problem2");
    }

    [[nodiscard]] bool clickAndWait(const QString &path) { return click(path) && awaitWebReplies(); }

    quint32 id = 0;
};
