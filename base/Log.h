#pragma once

#include <functional>
#include <string_view>

/// Errors and events, each in a sentence. Never log passwords, tokens or the text of messages.
enum class LogLevel { Info, Warning, Error };

void logInfo(std::string_view text);
void logWarning(std::string_view text);
void logError(std::string_view text);

/// Logs the same text only once, for example a missing picture that is needed in every frame.
void logOnce(LogLevel level, std::string_view text);

/// Replaces the standard error stream. The sink is called from any thread, but never by two at once.
void setLogSink(std::function<void(LogLevel level, std::string_view text)> sink);
