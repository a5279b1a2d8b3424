#pragma once

#include "model/Timer.h"
#include "tools/replay/play/ReplayTable.h"

#include <QObject>
#include <QPointer>

class PartBase;
class RestoreManager;

/// The replay: hands a record's messages to the table at their recorded pace, once or in an automatic run. It has a
/// clock of its own, which speed and pause act on; the table's waits keep their length.
class RestoreGamePart : public QObject {
    Q_OBJECT

public:
    static constexpr int AUTO_TIMES = 100;

    /// A looped record, or a list.
    struct AutoPlay {
        bool isPlayAllFiles;
        int autoPlayRounds;
        qsizetype autoPlayTimes; ///< plays left, the current one included
        int ended = 0;
        int failures = 0;
    };

    explicit RestoreGamePart(RestoreManager &manager);

    void autoPlay(bool isCircle, const std::optional<QStringList> &fileArray);
    void stopAutoPlay() { m_auto.reset(); }
    bool isAutoPlaying() const { return m_auto.has_value(); }

    /// Starts a play. Without a name it takes the next one of the manager's list.
    void activate(bool isLocal, const std::optional<QString> &fileName);
    bool isActivate() const { return m_isAct; }
    /// The number of the message that comes next.
    qint64 msgIdx() const { return m_msgIdx; }

    void pausePlay() { m_frames.stop(); }
    void resumePlay();
    bool isPlaying() const { return m_frames.isRunning(); }

    /// The speed stays for later plays.
    void speedUp();
    void normalSpeed() { m_isSpeedUp = false; }
    bool isSpeedUping() const { return m_isSpeedUp; }

    /// Ends the play and every automatic run.
    void stopPlay();
    void returnLobby() { m_table.returnLobby(); }

    void onSceneEntered();
    void onScriptError();

private:
    const TableRecord::Message *nextMessage() const;
    void simulateOnMessage(Milliseconds dt);
    void skipLongWait();
    void endPlay();
    void failPlay(bool isNamed);
    void playNextOrFinish();
    void delayToPlayNext();
    void onRunOver();
    QString closingText() const;
    void showResult(const QString &text);
    void deactivate();
    void onReconnected();
    void autoAddView();
    void removeView();

    RestoreManager &m_manager;
    ReplayTable m_table;
    TableRecord m_curGameData;
    bool m_isAct = false;
    bool m_isLocal = true;
    bool m_isSpeedUp = false;
    qint64 m_msgIdx = 1;
    std::optional<Milliseconds> m_clock; ///< in the record's time; none before the first frame
    std::optional<AutoPlay> m_auto;
    Timer m_frames;
    Milliseconds m_lastFrame{0};
    Timer m_nextPlay;
    QPointer<PartBase> m_bar;
};
