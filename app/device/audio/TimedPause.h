#pragma once

#include "model/Timer.h"

#include <algorithm>

/// The wait for the end of a voice clip, in whole seconds.
class TimedPause {
public:
    /// False if a pause that is at least as long is still running: that one stands.
    bool start(double seconds, Timer::Action resume)
    {
        const std::chrono::duration<double> length(std::min(seconds, longestClipSeconds));
        if (!(length > m_end.remaining()))
            return false;
        m_end.once(std::chrono::ceil<std::chrono::seconds>(length), std::move(resume));
        return true;
    }

private:
    static constexpr double longestClipSeconds = 600; // the length comes from another player

    Timer m_end;
};
