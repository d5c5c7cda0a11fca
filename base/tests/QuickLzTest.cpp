/*
 * Compares the unpacker's results with pairs of sample files, raw and packed, then feeds it cut
 * and altered blocks. Both tests go through the same names with the same limit.
 */
#include "base/Files.h"
#include "base/QuickLz.h"

#include <gtest/gtest.h>

#include <random>

namespace {

Bytes readFile(const std::string& name)
{
    const std::string content = contentOf("tests/quicklz/" + name);
    return {content.begin(), content.end()};
}

constexpr const char* kNames[] = {"noise", "short", "tiles", "words", "zeros"};
constexpr size_t kLongest = 20'000;  // more than any of the blocks contains

TEST(QuickLz, unpacksKnownBlocks)
{
    for (const std::string name : kNames) {
        const Bytes content = readFile(name + ".raw");
        const Bytes block = readFile(name + ".qlz");
        // For empty content, size() - 1 below would wrap around to the largest size_t.
        ASSERT_FALSE(content.empty()) << name;
        EXPECT_EQ(unpackQuickLz(block, kLongest), content) << name;
        EXPECT_EQ(unpackQuickLz(storeQuickLz(content), kLongest), content) << name;
        // A limit one byte too small must give nothing, not a shortened content.
        EXPECT_FALSE(unpackQuickLz(block, content.size() - 1)) << name;
    }
}

TEST(QuickLz, damagedBlocksDontExceedBuffers)
{
    // The fixed seed repeats the same damage in every run, so failures can be reproduced.
    std::mt19937 random(7);
    for (const std::string name : kNames) {
        const Bytes block = readFile(name + ".qlz");
        // Every length at the beginning, which contains the headers, and some of the others.
        for (size_t length = 0; length < block.size(); length += length < 300 ? 1 : 97)
            EXPECT_FALSE(unpackQuickLz(std::span(block).first(length), kLongest));
        for (int i = 0; i < 500; ++i) {
            Bytes damaged = block;
            // XOR with 1 to 255 changes the byte for certain; 0 would leave it as it was.
            damaged[random() % damaged.size()] ^= uint8_t(1 + random() % 255);
            const auto content = unpackQuickLz(damaged, kLongest);
            // An altered block may still unpack to something, so only the size is checked.
            EXPECT_LE(content ? content->size() : 0, kLongest);
        }
    }
}

}
