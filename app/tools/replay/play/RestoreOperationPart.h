/*
 * Connects a running replay to its QML bar. The speed and pause states are not copied: both
 * properties read through to the RestoreGamePart, and changed() makes QML read them again. The
 * text lines are set once, in the constructor.
 */
#pragma once

#include "shell/PartBase.h"
#include "tools/replay/play/RestoreGamePart.h"

#include <QPointer>

/// The bar over a replay: speed, pause and exit, and what is being played.
class RestoreOperationPart : public PartBase {
    Q_OBJECT
    QML_MADE_IN_CPP
    Q_PROPERTY(QStringList lines MEMBER m_lines CONSTANT)
    Q_PROPERTY(bool fast READ isFast NOTIFY changed)
    Q_PROPERTY(bool playing READ isPlaying NOTIFY changed)

public:
    RestoreOperationPart(PartBase *scene, RestoreGamePart &replay, bool isLocal, const TableRecord &record,
                         const std::optional<RestoreGamePart::AutoPlay> &run);

    bool isFast() const { return m_replay.isSpeedUping(); }
    bool isPlaying() const { return m_replay.isPlaying(); }

public slots:
    void onSpeedClick();
    void onPauseClick();
    void onExitClick();

signals:
    void changed();

private:
    QString modeOf(const RestoreGamePart::AutoPlay &run) const;

    // Held by reference, so the replay must outlive the bar.
    RestoreGamePart &m_replay;
    QStringList m_lines;
    // Becomes null by itself when the box is destroyed, so a box that is gone is never touched.
    QPointer<PartBase> m_exitQuestion;
};
