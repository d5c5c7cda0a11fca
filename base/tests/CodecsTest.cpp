/*
 * Puts both packed forms through the same checks by way of function pointers: round trips, cut
 * texts and single changed characters. The last two cases concern only the form that begins with a
 * length.
 */
#include "base/StringCompression.h"

#include <gtest/gtest.h>

namespace {

TEST(StringCompression, survivesARoundTripAndRejectsTruncatedTexts)
{
    const struct {
        std::string (*pack)(std::string_view);
        std::optional<std::string> (*unpack)(std::string_view);
    } forms[] = {{StringCompression::Compress, StringCompression::Decompress},
                 {StringCompression::Compress7Z, StringCompression::Decompress7Z}};
    for (const auto& [pack, unpack] : forms) {
        for (const std::string& text : {std::string(), std::string("Āēīōū, {\"a\": 1}"), std::string(100'000, 'x')})
            EXPECT_EQ(unpack(pack(text)), text);
        const std::string packed = pack("Gallia est omnis divisa in partes tres");
        constexpr size_t kLongestPadding = 2;  // Base64 ends with up to two "=", which may be missing
        // For 40 characters, the longest cut text has 37. Removing just one or two might only take
        // padding away, and the text would still unpack.
        for (size_t length = 0; length + kLongestPadding < packed.size(); ++length)
            EXPECT_FALSE(unpack(packed.substr(0, length))) << length;
        for (size_t i = 0; i < packed.size(); ++i) {
            std::string damaged = packed;
            // "A" needs another substitute, or the text would stay undamaged.
            damaged[i] = damaged[i] == 'A' ? 'B' : 'A';
            (void)unpack(damaged);  // any result is fine, as long as it doesn't crash
        }
    }
    EXPECT_EQ(StringCompression::Decompress(StringCompression::Compress("a") + "{\"plain\": true}"), "a");
    // Eight slashes decode to six bytes of 0xFF, four of which are the length.
    EXPECT_FALSE(StringCompression::Decompress("////////"));  // a length of four billion
}

}
