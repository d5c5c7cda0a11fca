/*
 * Writes a city image in the three file forms, base, snapshot and update, and reads each back. The
 * last two carry only a delta, so their readers need the same base image to rebuild the city. Each
 * form is then cut short, which must be refused, and damaged, which must never yield an image of
 * the wrong size.
 */
#include "base/Delta.h"
#include "model/shard/ShardFiles.h"
#include "model/shard/ShardLayout.h"

#include <gtest/gtest.h>

#include <functional>
#include <random>

namespace {

TEST(ShardFiles, citiesAreReadCompletelyOrRejected)
{
    std::mt19937 random(7);
    Bytes base(ShardLayout::kImageSize);
    // About three quarters of the bytes are zero and the rest random, so the image has both long
    // runs and noise.
    for (uint8_t& byte : base) byte = uint8_t(random() % 4 == 0 ? random() : 0);
    Bytes current = base;
    for (int change = 0; change < 100; ++change) current[random() % current.size()] ^= 0x55;

    const Bytes delta = encodeDelta(base, current);
    // Works on a copy of the base, because applyDelta() may fail after it has begun to write.
    const auto rebuild = [&base](std::span<const uint8_t> difference) -> std::optional<Bytes> {
        Bytes image = base;
        return applyDelta(difference, base, image) ? std::optional(std::move(image)) : std::nullopt;
    };
    const struct {
        const char* name;
        Bytes file;
        Bytes image;
        std::function<std::optional<Bytes>(const Bytes&)> read;
    } cases[] = {
        {"base", ShardFiles::encodeBase(base), base, [](const Bytes& file) { return ShardFiles::decodeBase(file); }},
        {"snapshot", ShardFiles::Snapshot{.delta = delta, .refreshBaseimage = true}.encode(), current,
         [&](const Bytes& file) {
             const auto snapshot = ShardFiles::Snapshot::decode(file);
             return snapshot && snapshot->refreshBaseimage ? rebuild(snapshot->delta) : std::nullopt;
         }},
        {"update",
         ShardFiles::Update{
             .identifier = "7:1", .delta = delta, .currentTime = DateTime::fromUnixSeconds(5), .refreshSnapshot = true}
             .encode(),
         current,
         [&](const Bytes& file) {
             const auto update = ShardFiles::Update::decode(file);
             return update && update->refreshSnapshot ? rebuild(update->delta) : std::nullopt;
         }},
    };
    for (const auto& [name, file, image, read] : cases) {
        SCOPED_TRACE(name);
        // Comparing inside EXPECT_TRUE keeps a failure from printing two whole images.
        EXPECT_TRUE(read(file) == image);
        // Every byte of the beginning is tried, the others at random.
        constexpr size_t kBeginning = 64;
        constexpr size_t kNumDamages = 150;
        size_t size = 0;
        while (size < file.size()) {
            // A copy of the exact size, so that the sanitizer detects reads beyond the end.
            EXPECT_FALSE(read(Bytes(file.begin(), file.begin() + ptrdiff_t(size)))) << "cut at " << size;
            // Beyond the beginning, the steps are random and at most a hundredth of the file. The
            // files must have at least 100 bytes, or the remainder would be taken by zero.
            size += size < kBeginning ? 1 : 1 + random() % (file.size() / 100);
        }
        for (size_t i = 0; i < kNumDamages; ++i) {
            Bytes damaged = file;
            const size_t position = i < kBeginning ? i : random() % file.size();
            // The mask lies between 1 and 255, never 0, so the byte really changes.
            damaged[position] ^= uint8_t(1 + random() % 255);
            const auto result = read(damaged);
            // Damage may go unnoticed, as a changed byte can still be valid content. What is
            // accepted must at least have the full size.
            EXPECT_TRUE(!result || result->size() == ShardLayout::kImageSize);
        }
    }
}

}
