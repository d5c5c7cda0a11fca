#include "world/citizens/Occasions.h"

#include "model/rules/Reports.h"
#include "world/World.h"

#include <algorithm>

/// Returns the occasion of which a player's report tells; nullptr = nothing to speak about.
static const char* occasionOf(ReportTypes report)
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

std::vector<std::string> listNews(World& world, const Citizen& person, DateTime::Duration time)
{
    std::vector<std::string> occasions;
    for (const ReportHeader& report : world.reports.listAfter(person.userID, /*reportID=*/0))
        if (const char* occasion = occasionOf(report.reportType);
            occasion && report.reportGeneratedDate + time > world.now())
            occasions.emplace_back(occasion);
    return occasions;
}

const Citizen* findRaiderOf(World& world, const Citizen& person, DateTime::Duration time)
{
    for (const ReportHeader& report : world.reports.listAfter(person.userID, /*reportID=*/0))  // newest first
        if (isRobbery(report.reportType) && report.reportGeneratedDate + time > world.now())
            return world.citizens.read(report.otherUserID);
    return nullptr;
}

std::string nextText(Citizen& reader, const std::string& occasion)
{
    // There are two texts about each occasion, and three about the most frequent ones.
    constexpr std::string_view kFrequent[] = {"Answer",   "Gift",       "LegionBeaten",
                                              "PlaceWon", "RivalAhead", "RivalBehind"};
    const int numTexts = std::ranges::find(kFrequent, occasion) != std::end(kFrequent) ? 3 : 2;
    std::vector<std::string>& texts = reader.companions.lastTexts;
    auto last = std::ranges::find_if(texts, [&](const std::string& text) {
        return text.size() == occasion.size() + 1 && text.starts_with(occasion);
    });
    if (last == texts.end()) last = texts.insert(last, occasion + "0");
    const int number = last->back() - '0';
    return *last = occasion + std::to_string(1 + number % numTexts);
}
