#include "world/LongWork.h"

#include "base/Clock.h"
#include "base/Log.h"

#include <utility>

using namespace std::chrono;

namespace {

constexpr auto kNoticeable = 50ms;

}

LongWork::LongWork(std::function<std::string()> name)
    : m_name(std::move(name)),
      m_start(steady_clock::now()),
      m_startProcessorTime(processorTime())
{
}

LongWork::~LongWork()
{
    const auto duration = steady_clock::now() - m_start;
    if (duration < kNoticeable) return;
    const auto inMilliseconds = [](auto time) { return std::to_string(time / 1ms); };
    logInfo("The server was busy for " + inMilliseconds(duration) + " ms with " + m_name() + " (" +
            inMilliseconds(processorTime() - m_startProcessorTime) + " ms of processor time).");
}
