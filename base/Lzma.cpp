#include "base/Lzma.h"

#include "base/ByteStream.h"

#include <lzma.h>

#include <algorithm>

namespace {

constexpr uint64_t kMaxMemory = 256 << 20;  // 256 MB; the header of damaged data could request any amount
// The header: properties, then the length of the contents, little-endian.
constexpr size_t kPropertiesSize = 5;
constexpr size_t kLengthSize = 8;

}

Bytes packLzma(std::span<const uint8_t> bytes)
{
    lzma_options_lzma options;
    lzma_lzma_preset(&options, LZMA_PRESET_DEFAULT);
    // The preset's dictionary of 8 MB would take 90 MB of memory and 50 ms even for a short text.
    options.dict_size = uint32_t(std::clamp<size_t>(bytes.size(), LZMA_DICT_SIZE_MIN, options.dict_size));
    lzma_stream stream = LZMA_STREAM_INIT;
    constexpr size_t kRoomForHeader = 64;
    Bytes packed(lzma_stream_buffer_bound(bytes.size()) + kRoomForHeader);
    lzma_ret state = lzma_alone_encoder(&stream, &options);
    if (state == LZMA_OK) {
        stream.next_in = bytes.data();
        stream.avail_in = bytes.size();
        stream.next_out = packed.data();
        stream.avail_out = packed.size();
        state = lzma_code(&stream, LZMA_FINISH);
    }
    packed.resize(state == LZMA_STREAM_END ? stream.total_out : 0);
    lzma_end(&stream);
    // The library leaves the length in the header open and writes an end marker. Other programs need the length.
    if (packed.size() >= kPropertiesSize + kLengthSize)
        std::ranges::copy(ByteWriter().int64(int64_t(bytes.size())).bytes, packed.begin() + kPropertiesSize);
    return packed;
}

std::optional<Bytes> unpackLzma(std::span<const uint8_t> packed, size_t longest)
{
    lzma_stream stream = LZMA_STREAM_INIT;
    if (lzma_alone_decoder(&stream, kMaxMemory) != LZMA_OK) return {};
    stream.next_in = packed.data();
    stream.avail_in = packed.size();

    Bytes result;
    lzma_ret state = LZMA_OK;
    while (state == LZMA_OK && result.size() <= longest) {
        const size_t filled = result.size();
        const size_t firstSize = packed.size() * 4 + 64;  // enough for most contents
        // One byte more than allowed: if it is filled, the contents are too long.
        result.resize(std::min(longest + 1, std::max(filled * 2, firstSize)));
        stream.next_out = result.data() + filled;
        stream.avail_out = result.size() - filled;
        state = lzma_code(&stream, LZMA_FINISH);
        result.resize(stream.total_out);
    }
    lzma_end(&stream);
    if (state != LZMA_STREAM_END || result.size() > longest) return {};
    return result;
}
