#include "world/citizens/Occasions.h"

#include "base/Find.h"
#include "model/empire/Reach.h"
#include "model/rules/Belongings.h"
#include "model/rules/MapDistance.h"
#include "model/rules/Reports.h"
#include "model/rules/ShardIdentifier.h"
#include "world/World.h"
#include "world/empire/Territory.h"

#include <algorithm>

namespace {

/// Returns the occasion of which a player's report tells; nullptr = nothing to speak about.
const char* occasionOf(ReportTypes report)
{
    using enum ReportTypes;
    if (isLossOfPlace(report)) return "PlaceLost";
    if (isRobbery(report)) return "Robbed";
    if (isGainOfPlace(report)) return "PlaceWon";
    switch (report) {
    case Battle_Win_Attack_Vs_Legion:
    case Battle_Win_Defense_Vs_Legion:
    case Battle_Win_DefenseAsBuilding_Vs_Legion: return "LegionBeaten";
    default: return nullptr;
    }
}

/// Returns whether the report tells of a lost place that the player's city has won back, or of one that it has lost
/// again.
bool isOutdated(const World& world, const Citizen& person, const ReportHeader& report)
{
    const bool isOwned = findSuburbAt(person, world.places.ownerOf(report.shardID));
    return isOwned ? isLossOfPlace(report.reportType) : isGainOfPlace(report.reportType);
}

/// Returns whether the report is about a threatened place of the player's city that is out of danger now, with a legion
/// of the player before it.
bool isAboutSavedPlace(World& world, const Citizen& person, const ReportHeader& report)
{
    const int64_t place = report.shardID;
    return isThreat(report.reportType) && findSuburbAt(person, world.places.ownerOf(place)) &&
           !isInDanger(world, place) &&
           describeLegionsAt(world.places, person.userID, person.legions, place, world.now()).hasOwnDefenders;
}

/// Returns whether the event at this place concerns the player's city: as its owner, or as the nearest one if the place
/// is lost.
bool concernsCity(const World& world, const Citizen& person, int64_t shardID, int64_t cityShardID)
{
    if (cityShardID == kInAllCities) return true;
    const int64_t owner = world.places.ownerOf(shardID);
    if (findSuburbAt(person, owner)) return owner == cityShardID;
    return cityShardID == std::ranges::min(foundedCities(person), {},
                                           [=](int64_t home) { return getExactMapDistance(home, shardID); });
}

}

std::vector<std::string> listNews(World& world, const Citizen& person, DateTime::Duration time, int64_t cityShardID)
{
    std::vector<std::string> occasions;
    for (const ReportHeader& report : world.reports.listAfter(person.userID, /*reportID=*/0)) {
        if (report.reportGeneratedDate + time <= world.now() || isOutdated(world, person, report)) continue;
        if (!concernsCity(world, person, report.shardID, cityShardID)) continue;
        if (isAboutSavedPlace(world, person, report)) occasions.emplace_back("PlaceSaved");
        else if (const char* occasion = occasionOf(report.reportType)) occasions.emplace_back(occasion);
    }
    return occasions;
}

std::string nameOfPlace(const World& world, int64_t shardID)
{
    const int32_t xyID = ShardIdentifier::getXYID(shardID);
    if (const PolygonData* zone = world.map.shardZoneArray.find(xyID)) return zone->regionName;
    const SettlementDefinition* village = world.map.getSettlement(xyID);
    return village ? village->pData.regionName : "";
}

const Citizen* findRaiderOf(World& world, const Citizen& person, DateTime::Duration time, int64_t cityShardID)
{
    for (const ReportHeader& report : world.reports.listAfter(person.userID, /*reportID=*/0))  // newest first
        if (isRobbery(report.reportType) && report.reportGeneratedDate + time > world.now() &&
            concernsCity(world, person, report.shardID, cityShardID))
            return world.citizens.read(report.otherUserID);
    return nullptr;
}

std::string nextText(Citizen& reader, const std::string& occasion)
{
    // There are two texts about each occasion, and more about the most frequent ones: at most nine, as a stored text is
    // recognised by its single digit.
    struct Frequent {
        std::string_view occasion;
        int numTexts;
    };
    constexpr Frequent kFrequent[] = {
        {"AlliancePlaceLost", 4}, {"AnswerOfRival", 6}, {"LegionBeaten", 3}, {"FriendWon", 4},
        {"AllianceRoundWon", 3},  {"FriendRequest", 4}, {"AnswerRobbed", 3}, {"PlaceWon", 3},
        {"AlliancePlaceWon", 5},  {"RaiderReturns", 3}, {"RivalBehind", 6},  {"Upgrade", 4},
        {"RivalStillAhead", 4},   {"RaiderGivesUp", 4}, {"AnswerRaid", 3},   {"Answer", 4},
        {"AnswerOfFriend", 9},    {"RaiderAvenged", 3}, {"RivalAhead", 6},   {"Gift", 3},
        {"LetterToFriend", 8},    {"FriendOnPlace", 3}, {"FriendLate", 4},   {"AllianceRobbed", 3},
        {"FriendErrand", 4},      {"RivalGift", 3}};
    // Nobody says these any more. They stay in the tables, as old letters and lines contain their names.
    constexpr std::string_view kFormerTexts[] = {"AlliancePlaceWon1", "AllianceRobbed1", "Answer3",
                                                 "AnswerOfFriend3",   "AnswerRobbed2",   "RaiderGivesUp1",
                                                 "RaiderGivesUp2",    "RaiderAvenged2"};
    const Frequent* frequent = findIn(kFrequent, occasion, &Frequent::occasion);
    const int numTexts = frequent ? frequent->numTexts : 2;
    std::vector<std::string>& texts = reader.companions.lastTexts;
    std::string* last = findWhere(texts, [&](const std::string& text) {
        return text.size() == occasion.size() + 1 && text.starts_with(occasion);
    });
    if (!last) last = &texts.emplace_back(occasion + "0");
    do {
        const int number = last->back() - '0';
        *last = occasion + std::to_string(1 + number % numTexts);
    } while (contains(kFormerTexts, *last));
    return *last;
}
