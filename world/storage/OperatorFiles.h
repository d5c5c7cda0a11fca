#pragma once

#include <cstdint>
#include <filesystem>
#include <string>

// Files with what players tell the operator. Their number and size are limited, so that players can't fill the disk.
// The oldest ones make room, so that nobody can keep later players from being heard. The first two functions return
// whether the text is kept.

/// Adds `text` to the end of the file. A file with more than `maxBytes` is moved aside first: "feedback-1.txt" is the
/// latest full one.
bool appendForOperator(const std::filesystem::path& file, const std::string& text, std::uintmax_t maxBytes = 10'000'000,
                       int maxFiles = 10);

/// Writes `text` into a file of its own.
bool writeForOperator(const std::filesystem::path& file, const std::string& text, size_t maxFiles = 10'000);

/// Returns the text of a file that the operator has written. Some editors end lines with "\r\n"; here they end with
/// "\n".
std::string readFromOperator(const std::filesystem::path& file);
