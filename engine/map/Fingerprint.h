#pragma once

#include <QtGlobal>

#include <cstring>

namespace engine {

/// A hash of a sequence of values.
class Fingerprint {
public:
    template <class T> void add(const T& value)
    {
        constexpr quint64 kFactor = 0x9e3779b97f4a7c15u;  // odd and irregular, so that each bit affects many others
        quint64 words[(sizeof(T) + 7) / 8] = {};
        std::memcpy(words, &value, sizeof(T));
        for (const quint64 word : words) {
            m_number = (m_number ^ word) * kFactor;
            m_number ^= m_number >> 32;
        }
    }
    bool operator==(const Fingerprint&) const = default;

private:
    quint64 m_number = 0;
};

}
