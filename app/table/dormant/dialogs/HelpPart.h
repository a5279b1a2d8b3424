#pragma once

#include "table/panels/TablePanelPart.h"

/// The rules of the game, in the player's language.
class HelpPart : public TablePanelPart {
    Q_OBJECT
    QML_MADE_IN_CPP
    Q_PROPERTY(QStringList rules READ rules CONSTANT)

public:
    explicit HelpPart(PartBase *owner) : TablePanelPart(owner, "HelpLayer") {}

    QStringList rules() const { return text("rules_text").split('\n'); }

signals:
    /// Also when it was open already.
    void opened();

private:
    void prepare(const std::any &) override { emit opened(); }
};
