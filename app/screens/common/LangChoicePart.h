/*
 * Declares the part behind the language page: the layout reads the names and the marked index, and
 * calls the slots to mark and to confirm.
 */
#pragma once

#include "shell/PartBase.h"

/// The language chooser, at the first launch and from the settings. Activated with LangChoice.
class LangChoicePart : public PartBase {
    Q_OBJECT
    QML_MADE_IN_CPP
    Q_PROPERTY(QStringList names MEMBER m_names CONSTANT)
    Q_PROPERTY(bool isLaunch READ isLaunch NOTIFY changed)
    Q_PROPERTY(int chosen MEMBER m_chosen NOTIFY chosenChanged)

public:
    explicit LangChoicePart(PartBase *owner);

    bool isLaunch() const { return m_choice.isLaunch; }
    void backEvent() override;

public slots:
    void choiceCell(int index);
    void onEnterClick();

signals:
    void changed();
    void chosenChanged();

private:
    void prepare(const std::any &data) override;

    LangChoice m_choice;
    // Runs parallel to m_names, so that one index serves both.
    QStringList m_keys;
    QStringList m_names;
    int m_chosen = 0;
    // Set by a confirmation until the next prepare().
    bool m_entered = false;
};
