#include "model/city/CityHistory.h"
#include "model/city/Council.h"
#include "model/records/MessageCalls.h"
#include "model/rules/NeighbourTexts.h"
#include "model/rules/Reports.h"
#include "world/citizens/Turn.h"
#include "world/politics/Membership.h"

#include <algorithm>

namespace {

/// What a neighbour could speak about: the name of the texts without their number, and the player whom they name.
struct Occasion {
    std::string texts;
    std::string name;
};

/// Returns the texts about what a player's report tells; none = nothing to speak about.
const char* textsAbout(ReportTypes report)
{
    using enum ReportTypes;
    if (isLossOfPlace(report)) return "PlaceLost";
    if (isRobbery(report)) return "Robbed";
    switch (report) {
    case Town_Claim_Attack_Success:
    case Village_Claim_Attack_Success:
    case Strongholds_Claim_Attack_Success:
    case Capital_Claim_Attack_Success: return "PlaceWon";
    case Battle_Win_Attack_Vs_Legion:
    case Battle_Win_Defense_Vs_Legion:
    case Battle_Win_DefenseAsBuilding_Vs_Legion: return "LegionBeaten";
    default: return nullptr;
    }
}

/// Returns what has happened to the city and to a resident within a day.
std::vector<Occasion> listOccasions(const Turn& turn, const Shard& city, const ShardResources& resident)
{
    constexpr auto kNews = 24h;
    std::vector<Occasion> occasions;
    const std::string name = resident.SR80_Username();
    for (const ReportHeader& report : turn.world.reports.listAfter(resident.SR8_UserID(), /*reportID=*/0))
        if (const char* texts = textsAbout(report.reportType);
            texts && report.reportGeneratedDate + kNews > turn.world.now())
            occasions.push_back({texts, name});
    const int secondsInOffice = lastCityLeaderChangeSecondsAgo(city);
    for (const ShardResources& leader : city.getAllActiveShardResources())
        if (leader.SR1_Status_IsLeader() && leader.SR8_UserID() != turn.citizen.userID && secondsInOffice > 0 &&
            secondsInOffice * 1s < kNews)
            occasions.push_back({"NewLeader", leader.SR80_Username()});
    if (!occasions.empty()) return occasions;
    const bool hasDonated = std::ranges::any_of(getShardHistory(city), [&](const ShardHistory& entry) {
        return entry.type == ShardHistoryTypes::Donation && entry.forumSlotID == resident.ID &&
               entry.tick + kNews / 1ms > city.gameTick();
    });
    if (hasDonated) occasions.push_back({"Gift", name});
    return occasions;
}

}

/// Says something in the city's chat if a player is there to read it: an answer to what he has written, at most once a
/// day, or else a word about what has happened within a day. Of that the neighbours together speak once in two days.
/// Nobody speaks twice in a row.
void speakInChat(Turn& turn)
{
    constexpr auto kPause = 44h;         // in the evening after next, the next one can speak a little earlier
    constexpr auto kAnswerPause = 20h;   // the same for the next evening
    constexpr auto kPresent = 10min;     // since the player's last call
    constexpr int kLinesOfPlayers = 50;  // more since a neighbour's last line count as a pause
    World& world = turn.world;
    const int64_t home = homeOf(turn.citizen);
    const City* city = home > 0 ? world.cities.findAwake(home) : nullptr;
    if (!city) return;
    for (const ShardResources& resident : city->shard.getAllActiveShardResources()) {
        if (!isPersonPresent(world, resident.SR8_UserID(), kPresent)) continue;
        ChatEntry last;        // of a neighbour
        bool isAsked = false;  // by the player, since then
        for (const ChatEntry& line : world.letters.listChat(home, /*lastID=*/0, kLinesOfPlayers)) {
            const bool isNeighbours = line.message.starts_with(kNeighbourTexts);
            if (isNeighbours) last = line;
            isAsked = !isNeighbours && (isAsked || line.userID == resident.SR8_UserID());
        }
        if (last.userID == turn.citizen.userID || last.date + (isAsked ? kAnswerPause : kPause) > world.now()) return;
        std::vector<Occasion> occasions = {{"Answer", resident.SR80_Username()}};
        if (!isAsked) {
            occasions = listOccasions(turn, city->shard, resident);
            std::erase_if(occasions, [&](const Occasion& occasion) {
                return last.message.starts_with(neighbourText(occasion.texts));
            });
        }
        if (occasions.empty()) continue;
        constexpr unsigned kNumTexts = 2;  // for each occasion
        std::mt19937 random = nextGenerator(world.chance);
        const auto& [texts, name] = occasions[random() % occasions.size()];
        const std::string number = std::to_string(1 + random() % kNumTexts);
        turn.call(SendShardChatParams{.thisShardID = home, .body = neighbourText(texts + number, {name})});
        return;
    }
}
