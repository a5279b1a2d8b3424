#pragma once

#include "shell/PartBase.h"

/// A page of help and feedback: it slides in over its opener, and back leads there again.
class HelpPage : public PartBase {
    Q_OBJECT
    QML_ANONYMOUS

public:
    HelpPage(PartBase *owner, const QString &layout);

    void backEvent() override;

public slots:
    void onClickBack();

protected:
    /// Does nothing if that Part isn't registered.
    void openPage(const QString &partId, const std::any &data);
    /// The game id that a page was activated with; the lobby's if none.
    static GameId gameIdIn(const std::any &data);
};
