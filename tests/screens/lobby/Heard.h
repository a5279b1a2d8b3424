#pragma once

#include "shell/EventLobby.h"
#include "support/TestClient.h"

/// Collects the data of one event for as long as it lives.
class Heard {
public:
    template <typename Data>
    Heard(TestClient &client, Event<Data> event) : m_events(client.app().events())
    {
        m_events.registEventListener(event.name, this, [this](const std::any &data) { all.push_back(data); });
    }
    ~Heard() { m_events.removeEventListenerByObj(this); }

    int count() const { return int(all.size()); }

    std::vector<std::any> all;

private:
    EventManager &m_events;
};
