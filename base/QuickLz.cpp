#include "base/QuickLz.h"

#include "base/ByteStream.h"
#include "base/Find.h"

#include <algorithm>
#include <array>

namespace {

// Flags of the first byte
constexpr uint8_t kIsPacked = 1;
constexpr uint8_t kHasLongHeader = 2;
constexpr uint8_t kLevel1 = 4;
constexpr uint8_t kAlwaysSet = 64;
constexpr size_t kLongHeaderSize = 9;

constexpr size_t kPlainEnd = 10;  // the last bytes are never compressed
constexpr size_t kTableSize = 4096;
constexpr size_t kShortestCopy = 3;

// A control word says of the next 31 items, the lowest bit first, whether they are copies. It is shifted down after
// each item. Its highest bit is always set, so that a 1 remains when all items are read.
constexpr uint32_t kEndMark = 1;
constexpr uint32_t kOnlyPlainBytes = 0x8000'0000;

/// The data consists of plain bytes and of copies of earlier output. A copy refers to its source by an entry of a hash
/// table. Packer and unpacker fill this table alike: they enter each position of the output under a hash of the three
/// bytes that begin there. Positions inside a copy are left out, except for its first one.
class Unpacker {
public:
    Unpacker(std::span<const uint8_t> input, size_t size) : m_input(input), m_output(size) {}

    std::optional<Bytes> run()
    {
        while (m_written < m_output.size()) {
            const bool isNearEnd = m_written + kPlainEnd >= m_output.size();
            if (m_control == kEndMark) {  // the next control word follows
                if (m_input.size() - m_read < sizeof m_control) return {};
                // No copies follow near the end, where the word can have any value.
                m_control = isNearEnd ? kOnlyPlainBytes : uint32_t(ByteReader(m_input.subspan(m_read)).int32());
                m_read += sizeof m_control;
            }
            const bool isCopy = m_control & 1 && !isNearEnd;
            m_control >>= 1;
            const bool isValid = isCopy ? copy() : plainByte();
            if (!isValid) return {};
        }
        return std::move(m_output);
    }

private:
    bool plainByte()
    {
        if (m_read >= m_input.size()) return false;
        m_output[m_written++] = m_input[m_read++];
        if (m_written >= kShortestCopy) remember(m_written - kShortestCopy);
        return true;
    }

    bool copy()
    {
        // A copy takes two or three bytes. Three are always there, because plain bytes follow the last copy.
        constexpr size_t kLongestForm = 3;
        if (m_input.size() - m_read < kLongestForm) return false;
        // The low four bits contain the length minus 2, the others the entry of the table. A 0 in place of the length
        // means that a byte with the whole length follows.
        const uint32_t word = m_input[m_read] | m_input[m_read + 1] << 8;
        m_read += 2;
        const uint32_t shortLength = word & 15;
        const size_t length = shortLength ? shortLength + 2 : m_input[m_read++];
        const size_t source = m_positions[word >> 4];
        if (length < kShortestCopy || length > m_output.size() - m_written || source >= m_written) return false;

        const size_t start = m_written;
        // Byte by byte, because source and target can overlap.
        for (size_t i = 0; i < length; ++i) m_output[start + i] = m_output[source + i];
        m_written += length;
        remember(start);
        m_nextPosition = m_written;
        return true;
    }

    /// Adds all positions up to `last`, whose three bytes must have been written.
    void remember(size_t last)
    {
        for (; m_nextPosition <= last; ++m_nextPosition) {
            const uint8_t* bytes = m_output.data() + m_nextPosition;
            const uint32_t value = bytes[0] | bytes[1] << 8 | bytes[2] << 16;
            m_positions[(value ^ value >> 12) % kTableSize] = m_nextPosition;
        }
    }

    std::span<const uint8_t> m_input;
    size_t m_read = 0;
    Bytes m_output;
    size_t m_written = 0;
    uint32_t m_control = kEndMark;
    std::array<size_t, kTableSize> m_positions{};
    size_t m_nextPosition = 0;  // the next one for the table
};

}

std::optional<Bytes> unpackQuickLz(std::span<const uint8_t> block, size_t longest)
{
    ByteReader reader(block);
    const uint8_t flags = reader.uint8();
    const bool isLong = flags & kHasLongHeader;
    const auto readSize = [&] { return isLong ? size_t(uint32_t(reader.int32())) : reader.uint8(); };
    const size_t blockSize = readSize();
    const size_t contentSize = readSize();
    const size_t headerSize = block.size() - reader.remaining();
    if (reader.failed() || blockSize < headerSize || blockSize > block.size() || contentSize > longest) return {};

    const auto content = block.subspan(headerSize, blockSize - headerSize);
    if (flags & kIsPacked) return Unpacker(content, contentSize).run();
    return content.size() == contentSize ? std::optional(Bytes(content.begin(), content.end())) : std::nullopt;
}

Bytes storeQuickLz(std::span<const uint8_t> bytes)
{
    ByteWriter block;
    block.bytes.reserve(bytes.size() + kLongHeaderSize);
    block.uint8(kAlwaysSet | kLevel1 | kHasLongHeader)
        .int32(int32_t(bytes.size() + kLongHeaderSize))
        .int32(int32_t(bytes.size()));
    append(block.bytes, bytes);
    return std::move(block.bytes);
}
