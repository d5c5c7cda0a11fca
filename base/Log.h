#pragma once

#include <functional>
#include <string_view>

/// What went wrong or is worth knowing, in a sentence. Never a password, a token or a letter's text.
enum class LogLevel { Info, Warning, Error };

void logInfo(std::string_view text);
void logWarning(std::string_view text);
void logError(std::string_view text);

/// Says the same text once in a program's life: a picture that is missing would be missing in every frame.
void logOnce(LogLevel level, std::string_view text);

/// Takes the place of the standard error stream. Called from any thread, one line at a time.
void setLogSink(std::function<void(LogLevel level, std::string_view text)> sink);
