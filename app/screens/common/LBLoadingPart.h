#pragma once

#include "shell/PartBase.h"

/// The busy spinner. It blocks touches at once, shows only when the wait drags on, and never stays for good.
class LBLoadingPart : public PartBase {
    Q_OBJECT
    QML_MADE_IN_CPP
    Q_PROPERTY(bool veiled MEMBER m_veiled NOTIFY veiledChanged)

public:
    static constexpr Milliseconds unseenTime = 100ms;
    static constexpr Milliseconds longestTime = 6s;

    explicit LBLoadingPart(PartBase *owner);

    /// Frees the screen, but not for a player who is being guided; what was waited for runs on.
    void backEvent() override;

signals:
    void veiledChanged();

private:
    void onActivate() override;
    void onDeactivate() override;

    bool m_veiled = false;
};
