/*
 * Passes messages to a sink or, while none is set, to the standard error stream. One mutex guards
 * the sink and the set of texts already logged. It is held while the sink runs, so a sink must
 * neither log nor replace itself: the mutex isn't recursive.
 */
#include "base/Log.h"

#include <cstdio>
#include <mutex>
#include <set>
#include <string>

namespace {

struct Log {
    std::mutex mutex;
    std::function<void(LogLevel, std::string_view)> sink;
    std::set<std::string, std::less<>> loggedOnce;
};

Log& theLog()
{
    static Log log;
    return log;
}

void write(LogLevel level, std::string_view text)
{
    Log& log = theLog();
    const std::lock_guard lock(log.mutex);
    if (log.sink) return log.sink(level, text);
    constexpr const char* kNames[] = {"info", "warning", "error"};
    std::fprintf(stderr, "%s: %.*s\n", kNames[int(level)], int(text.size()), text.data());
}

}

void logInfo(std::string_view text) { write(LogLevel::Info, text); }
void logWarning(std::string_view text) { write(LogLevel::Warning, text); }
void logError(std::string_view text) { write(LogLevel::Error, text); }

void logOnce(LogLevel level, std::string_view text)
{
    {
        // The lock must end with this block, because write() locks the same mutex again.
        Log& log = theLog();
        const std::lock_guard lock(log.mutex);
        if (!log.loggedOnce.emplace(text).second) return;
    }
    write(level, text);
}

void setLogSink(std::function<void(LogLevel, std::string_view)> sink)
{
    Log& log = theLog();
    const std::lock_guard lock(log.mutex);
    log.sink = std::move(sink);
}
