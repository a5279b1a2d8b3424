#pragma once

#include "shell/EventLobby.h"
#include "shell/PartBase.h"

namespace kyd_game_message_pb {
class StartGameMsgAck;
}
class EnterSubGame;

/// The way from the lobby into a room. It runs one entry at a time, which ends at the table or with
/// EVENT_LOBBY_ENTRY_ENDED.
class EnterSubGamePart : public PartBase {
    Q_OBJECT

public:
    explicit EnterSubGamePart(PartBase *lobby);

    void clubQuickJoinSubGame(const QuickStartConf &conf) { quickJoinSubGame(conf); }
    /// Turns the screen for a game that is played across it. The card game isn't.
    void readyEnterRoom();

private:
    using Answer = kyd_game_message_pb::StartGameMsgAck;

    /// The request whose answer is awaited.
    enum class Step { None, Probe, Ask, Enter, Create };

    /// With neither a room nor a creation, it leads back to where the player sits.
    struct Entry {
        GameId gameId = 0;
        std::optional<qint64> roomNumber;
        bool isClubTable = false; ///< whose id in the club's list stands for the number until the server tells it
        std::function<void()> sendCreation;
        bool withSpinner = false;
    };

    void onActivate() override;
    void onDeactivate() override;

    void quickJoinSubGame(const QuickStartConf &conf);
    void createSubGameRoom(const CreateRoomConf &conf);
    void reconnectSubGame(const ReconnectConf &conf);
    void acceptCreationAnswer(bool accept);
    void startGame(Entry entry);

    void onEnterRoomAck(const Answer &answer);
    void onInNoRoom();
    void reportPosition(qint64 roomNumber);
    void onPositionNoted() {} ///< the verdict comes with the answer to the ask
    void onRoomChecked(const Answer &answer);
    void onTooClose();
    void onRefused(int result);
    void onServerBusy();
    void onTimeOut();
    void onNoAnswer(const QString &reason);
    void searchSeat();
    void interrupt();
    void onLoggedInAgain();
    void onStillSeated(GameId gameId);
    void enterRoom(const Answer &answer);

    void await(Step step);
    void fail(const QString &reason);
    void endEntry();
    void tell(const Tips &tips);
    EnterSubGame requests() const;

    Step m_step = Step::None;
    Entry m_entry;
    std::optional<Entry> m_interrupted; ///< a way back, by a lost connection
    bool m_loginAwaited = false;        ///< which may still tell the server that he has quit his table
    bool m_overdue = false;             ///< the last entry has got no answer, and may still get through
    Timer m_patience;
    Timer m_clubCreation; ///< a club's room has no answer but a refusal
    QPointer<PartBase> m_box;
    QPointer<PartBase> m_locationBox;
};
