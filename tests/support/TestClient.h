#pragma once

#include "model/setup/StartOptions.h"
#include "shell/MyApp.h"
#include "shell/PartBase.h"

#include <QTemporaryDir>

namespace hall {
class Hall;
}
class Client;
class QQuickItem;
class RecordedAudio;

/// A whole client with a data folder of its own, seen and worked as a player would. Items go by their `objectName`;
/// "LBTipsLayer/ok_btn" is the item `ok_btn` inside the item or layout `LBTipsLayer`.
class TestClient {
public:
    /// Made but not started. It speaks English unless `options` name another language or this is a `firstStart`.
    explicit TestClient(const hall::Hall &hall, StartOptions options = {}, bool firstStart = false);
    ~TestClient();

    /// Shows the launch screen and lets all follow that follows by itself.
    void start();
    /// Starts it if need be, logs in as a guest and waits for the lobby. Gives the user id.
    quint32 logIn();
    /// The same, and closes the adverts.
    quint32 reachLobby();
    /// Ends the client and starts it again with the same data folder.
    void restart();
    /// As if the server had sent it.
    void receive(CommandId command, const google::protobuf::MessageLite &message, GameId gameId = 0);

    /// Waits until no web request is on its way any more; pictures don't count.
    [[nodiscard]] bool awaitWebReplies();
    /// Lets the Clock run until the condition holds, but not while a web request is on its way.
    [[nodiscard]] bool comesTo(const std::function<bool()> &condition);
    [[nodiscard]] bool reachesLogin();

    MyApp &app();
    RecordedAudio &audio() { return *m_audio; }
    QString dataFolder() const { return m_options.dataFolder; }
    /// The id of the current scene's Part.
    QString scene();
    /// The active Part of that class, if there is one.
    template <typename Part>
    Part *part()
    {
        for (Part *candidate : app().rootPart().findChildren<Part *>()) {
            if (candidate->isActivate())
                return candidate;
        }
        return nullptr;
    }
    int countParts();

    /// The top-most visible item of that name, or null.
    QQuickItem *item(const QString &path);
    bool sees(const QString &path) { return item(path); }
    QString textOf(const QString &path);
    /// What the message box says; empty without one.
    QString box() { return textOf("LBTipsLayer/info"); }
    /// Whether a switch or a choice is on. The test fails if it isn't shown.
    bool isChecked(const QString &path);
    /// All words that are visible, under a dialog too; those of one item if it is named. The top-most come first.
    QStringList texts(const QString &path = {});
    bool reads(const QString &words);
    /// The codes of the cards drawn inside that item, from left to right; 0 is a back.
    QList<int> cards(const QString &path);

    /// A real press on the item's middle, which lands on whatever lies there. False if it isn't shown or enabled.
    [[nodiscard]] bool click(const QString &path);
    void pressBack();
    void type(const QString &keys);

    /// Saves NAME.png where the environment variable VELKORA_SHOTS names a folder.
    void shot(const QString &name);

private:
    void make();
    void layOut();

    QTemporaryDir m_folder;
    StartOptions m_options;
    quint16 m_port;
    quint16 m_webPort;
    RecordedAudio *m_audio = nullptr;
    std::unique_ptr<Client> m_client;
};
