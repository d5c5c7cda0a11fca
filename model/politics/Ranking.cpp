/*
 * Turns a ranking into compressed text and back, one line per player with ID and value separated
 * by a colon. The text holds only base user IDs, so reading it back takes a known full ID to
 * rebuild the others.
 */
#include "model/politics/Ranking.h"

#include "base/StringCompression.h"
#include "base/Texts.h"
#include "model/rules/ShardIdentifier.h"

using namespace ShardIdentifier;

std::string packRanking(const std::vector<RankedPlayer>& ranking)
{
    std::string text;
    for (const RankedPlayer& player : ranking)
        text += std::to_string(getBaseUserIDfromFullUserID(player.userID)) + ":" + std::to_string(player.value) + "\n";
    return StringCompression::Compress7Z(text);
}

std::vector<RankedPlayer> readRanking(std::string_view packedRanking, int64_t knownUserID)
{
    std::vector<RankedPlayer> ranking;
    // Data that can't be decompressed gives an empty ranking.
    const std::string text = StringCompression::Decompress7Z(packedRanking).value_or("");
    for (const std::string_view line : split(text, '\n')) {
        const size_t colon = line.find(':');
        if (colon == line.npos) continue;
        const auto number = numberIn<int32_t>(line.substr(0, colon));
        const auto value = numberIn<int32_t>(line.substr(colon + 1));
        // A line with an unreadable number is dropped; the others keep their order.
        if (number && value)
            ranking.push_back({createFullUserIDFrombaseUserIDAndKnownUserID(*number, knownUserID), *value});
    }
    return ranking;
}
