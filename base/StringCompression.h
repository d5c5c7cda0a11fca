#pragma once

#include "base/Bytes.h"

/// Long texts as servers put them into others: packed, then written in Base64. Unpacking gives none for a damaged text
/// and for one that would be longer than 64 MB.
namespace StringCompression {

/// Reads as far as the first "{", behind which some servers repeat themselves in plain words.
std::optional<std::string> Decompress(std::string_view compressedText);

/// LZMA.
std::string Compress7Z(std::string_view text);
std::optional<std::string> Decompress7Z(std::string_view compressedText);

// The game doesn't use this yet.

/// The length of the text, then gzip.
std::string Compress(std::string_view text);

}
