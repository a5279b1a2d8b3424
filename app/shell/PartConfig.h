#pragma once

#include <QHash>
#include <QString>

class PartBase;

/// The registry: which class stands behind a Part id. The card game lays its rows over the lobby's.
class PartConfig {
public:
    using Factory = PartBase *(*)(PartBase *owner);
    static constexpr auto MainLobby = "HjLobbyPart";

    explicit PartConfig(bool forTesters = false) : m_forTesters(forTesters) {}

    /// Each under the name of its class.
    template <typename... Parts>
    void add()
    {
        (add<Parts>(Parts::staticMetaObject.className()), ...);
    }
    template <typename Part>
    void add(const QString &partId)
    {
        m_lobby[partId] = make<Part>;
    }
    /// Rows that only the test environment has.
    template <typename... Parts>
    void addForTesters()
    {
        if (m_forTesters)
            add<Parts...>();
    }
    template <typename... Parts>
    void addToSubGame()
    {
        (addToSubGame<Parts>(Parts::staticMetaObject.className()), ...);
    }
    template <typename Part>
    void addToSubGame(const QString &partId)
    {
        m_subGame[partId] = make<Part>;
    }

    void setSubGameLayer(bool laid) { m_subGameLaid = laid; }
    bool hasSubGameLayer() const { return m_subGameLaid; }

    /// Null for an id that isn't registered.
    Factory find(const QString &partId) const
    {
        return m_subGameLaid && m_subGame.contains(partId) ? m_subGame.value(partId) : m_lobby.value(partId);
    }

private:
    template <typename Part>
    static PartBase *make(PartBase *owner)
    {
        return new Part(owner);
    }

    const bool m_forTesters;
    QHash<QString, Factory> m_lobby;
    QHash<QString, Factory> m_subGame;
    bool m_subGameLaid = false;
};
