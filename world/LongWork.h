#pragma once

#include <chrono>
#include <functional>
#include <string>

/// One thread does all that the rules ask, so whatever takes long there holds everybody up. The log names it, and how
/// much of the time it worked: for the rest it waited for the disk, or other programs had their turn.
class LongWork {
public:
    /// `name` is called only when the work took long.
    explicit LongWork(std::function<std::string()> name);
    LongWork(const LongWork&) = delete;
    ~LongWork();

private:
    const std::function<std::string()> m_name;
    const std::chrono::steady_clock::time_point m_start;
    const std::chrono::nanoseconds m_workedBefore;
};
