/*
 * Converts between texts and Base64 of compressed bytes, in two forms: a length of four bytes
 * followed by gzip's data, or LZMA data alone. When reading, each step hands an empty optional on,
 * so a fault at any stage reaches the caller as a missing text.
 */
#include "base/StringCompression.h"

#include "base/ByteStream.h"
#include "base/Find.h"
#include "base/Gzip.h"
#include "base/Lzma.h"

namespace StringCompression {
namespace {

constexpr size_t kLongest = 64 << 20;  // 64 MB
constexpr size_t kLengthSize = 4;      // the length before gzip's data

std::optional<std::string> textOf(const std::optional<Bytes>& bytes)
{
    return bytes ? std::optional<std::string>(std::in_place, bytes->begin(), bytes->end()) : std::nullopt;
}

}

std::optional<std::string> Decompress(std::string_view compressedText)
{
    // Base64 contains no "{", so the cut can't hit packed data. Without one, `end` is npos and
    // substr() keeps everything.
    const size_t end = compressedText.find('{');  // some servers append the uncompressed text, which is JSON
    const auto bytes = fromBase64(compressedText.substr(0, end));
    if (!bytes || bytes->size() < kLengthSize) return {};
    // A length of -1 becomes 4294967295 here, which the limit refuses before gunzip() gets it.
    const auto size = size_t(uint32_t(ByteReader(*bytes).int32()));
    return size <= kLongest ? textOf(gunzip(std::span(*bytes).subspan(kLengthSize), size)) : std::nullopt;
}

std::string Compress7Z(std::string_view text) { return toBase64(packLzma(bytesOf(text))); }

std::optional<std::string> Decompress7Z(std::string_view compressedText)
{
    const auto bytes = fromBase64(compressedText);
    return bytes ? textOf(unpackLzma(*bytes, kLongest)) : std::nullopt;
}

// Unused part of the agreed interface:

std::string Compress(std::string_view text)
{
    ByteWriter bytes;
    bytes.int32(int32_t(text.size()));
    append(bytes.bytes, gzip(bytesOf(text)));
    return toBase64(bytes.bytes);
}

}
