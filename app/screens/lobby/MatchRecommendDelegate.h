#pragma once

#include <QJsonObject>
#include <functional>

class PartBase;

/// Fetches the match that the hall recommends, for a screen that has a place for it.
class MatchRecommendDelegate {
public:
    using Receiver = std::function<void(const QJsonObject &info)>;

    MatchRecommendDelegate(PartBase &screen, Receiver setRecommendInfo);

    /// The request ends with the screen. Only a good reply that is a JSON object is handed on.
    void requestRecommendInfo() const;

private:
    PartBase &m_screen;
    Receiver m_setRecommendInfo;
};
