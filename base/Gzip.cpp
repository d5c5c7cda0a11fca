#include "base/Gzip.h"

#include "base/ByteStream.h"

#include <zlib.h>

#include <algorithm>

namespace {

constexpr int kGzipFormat = 16;  // zlib expects it added to the window size
constexpr int kEffort = 3;       // of 9; takes a third of the default's time for 6 to 28 % more bytes
constexpr int kMemoryLevel = 8;  // zlib's default

}

Bytes gzip(std::span<const uint8_t> bytes)
{
    z_stream stream{};
    deflateInit2(&stream, kEffort, Z_DEFLATED, MAX_WBITS + kGzipFormat, kMemoryLevel, Z_DEFAULT_STRATEGY);
    Bytes result(deflateBound(&stream, bytes.size()));
    stream.next_in = const_cast<Bytef*>(bytes.data());
    stream.avail_in = uInt(bytes.size());
    stream.next_out = result.data();
    stream.avail_out = uInt(result.size());
    deflate(&stream, Z_FINISH);
    result.resize(stream.total_out);
    deflateEnd(&stream);
    return result;
}

std::optional<Bytes> gunzip(std::span<const uint8_t> packed, size_t longest)
{
    z_stream stream{};
    if (inflateInit2(&stream, MAX_WBITS + kGzipFormat) != Z_OK) return {};
    stream.next_in = const_cast<Bytef*>(packed.data());
    stream.avail_in = uInt(packed.size());

    // The last four bytes contain the size, but may be wrong in a damaged file.
    const size_t statedSize = uint32_t(ByteReader(packed.last(std::min<size_t>(packed.size(), 4))).int32());
    constexpr size_t kMaxRatio = 1032;  // greatest number of bytes that deflate packs into one
    Bytes result;
    // One byte more than allowed: if it is filled, the contents are too long.
    result.reserve(std::min({statedSize, longest, packed.size() * kMaxRatio}) + 1);
    int state = Z_OK;
    while (state == Z_OK && result.size() <= longest) {
        const size_t filled = result.size();
        // The reserved memory is enough, unless the stated size is wrong.
        result.resize(std::min(longest + 1, std::max(filled * 2, result.capacity())));
        stream.next_out = result.data() + filled;
        stream.avail_out = uInt(result.size() - filled);
        state = inflate(&stream, Z_NO_FLUSH);
        result.resize(stream.total_out);
    }
    inflateEnd(&stream);
    if (state != Z_STREAM_END || result.size() > longest) return {};
    return result;
}
