#pragma once

#include <chrono>
#include <functional>
#include <string>

/// Logs work that takes long. All players wait meanwhile, as a single thread carries out their calls. Beside the
/// duration the log tells the processor time; the rest was spent waiting for the disk or for other programs.
class LongWork {
public:
    /// `name` is called only when the work took long.
    explicit LongWork(std::function<std::string()> name);
    LongWork(const LongWork&) = delete;
    ~LongWork();

private:
    const std::function<std::string()> m_name;
    const std::chrono::steady_clock::time_point m_start;
    const std::chrono::nanoseconds m_startProcessorTime;
};
