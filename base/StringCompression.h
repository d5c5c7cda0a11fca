#pragma once

#include "base/Bytes.h"

/// Long texts that servers embed in others: compressed, then encoded as Base64. Decompression returns nothing for a
/// damaged text, and for one with more than 64 MB.
namespace StringCompression {

/// Reads what Compress() returns, up to the first "{", because some servers append the uncompressed text.
std::optional<std::string> Decompress(std::string_view compressedText);

// These texts are packed with LZMA. Those of Compress() are packed with gzip and begin with their length.
std::string Compress7Z(std::string_view text);
std::optional<std::string> Decompress7Z(std::string_view compressedText);

// Unused part of the agreed interface:

/// The length of the text, followed by gzip.
std::string Compress(std::string_view text);

}
