#pragma once

#include <QtGlobal>

/// Numbers that come out the same on all clients that share a seed. Anybody can foresee them: never for cards or ids.
class SharedRandom {
public:
    void xsrandomseed(quint32 seed) { m_seed = seed; }

    /// The next number from `low` up to, but not including, `high`.
    double xsrandom(double low = 0, double high = 1)
    {
        m_seed = m_seed * MULTIPLIER + INCREMENT;
        return low + m_seed / MODULUS * (high - low);
    }

private:
    static constexpr quint32 MULTIPLIER = 1103515245;
    static constexpr quint32 INCREMENT = 12345;
    static constexpr double MODULUS = 4294967296.0;

    quint32 m_seed = 0;
};
