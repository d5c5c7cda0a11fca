/*
 * Finds players, provinces and places that match a text and puts the best matches first.
 * searchEmpire() collects candidates from the player names and the map, sorts them with
 * comesBefore(), groups them by how well they match, and then cuts the list. comesBefore() splits
 * names into runs of digits and of other characters, so that numbers within names are ordered by
 * value.
 */
#include "client/empire/EmpireSearch.h"

#include "base/Texts.h"
#include "client/empire/EmpireVillages.h"
#include "client/player/PlayerNames.h"
#include "loc/Labels.h"
#include "model/empire/MapDefinition.h"
#include "model/rules/Relocation.h"
#include "model/rules/ShardIdentifier.h"
#include "model/rules/TextFilter.h"

#include <algorithm>

namespace {

constexpr size_t maxNumItems = 40;

/// Returns the run of digits, or of other characters, that starts at `begin`.
std::string runAt(const std::string& text, size_t begin)
{
    size_t end = begin;
    while (end < text.size() && isDigit(text[end]) == isDigit(text[begin])) ++end;
    return text.substr(begin, end - begin);
}

// "007" gives "7", and "000" gives an empty string: find_first_not_of() then returns npos, which
// min() caps at the size.
std::string withoutLeadingZeros(const std::string& digits)
{
    return digits.substr(std::min(digits.find_first_not_of('0'), digits.size()));
}

}

bool comesBefore(const std::string& name, const std::string& other)
{
    const std::string text = inSmallLetters(name);
    const std::string otherText = inSmallLetters(other);
    size_t position = 0;
    size_t otherPosition = 0;
    while (position < text.size() && otherPosition < otherText.size()) {
        const std::string run = runAt(text, position);
        const std::string otherRun = runAt(otherText, otherPosition);
        position += run.size();
        otherPosition += otherRun.size();
        if (isDigit(run[0]) && isDigit(otherRun[0])) {
            const std::string number = withoutLeadingZeros(run);
            const std::string otherNumber = withoutLeadingZeros(otherRun);
            // Without leading zeros the longer number is the larger one, so "Town 9" comes before
            // "Town 10". Nothing is converted, so a long run of digits can't overflow.
            if (number.size() != otherNumber.size()) return number.size() < otherNumber.size();
            if (number != otherNumber) return number < otherNumber;
        } else if (run != otherRun) {
            return run < otherRun;
        }
    }
    // A name that is the beginning of the other comes first. Equal names give false both ways, as
    // sorting requires, and so do "Town 7" and "Town 07".
    return position == text.size() && otherPosition < otherText.size();
}

std::vector<EmpireMapSearchResult> searchEmpire(const EmpireVillages& empire, const PlayerNames& names,
                                                const std::string& text)
{
    std::vector<EmpireMapSearchResult> found;
    const std::string wanted = inSmallLetters(text);
    // An empty text has to stop here, as all_of() is true for no characters and would take it for
    // a number. The code below uses map() without asking again.
    if (wanted.empty() || !empire.map()) return found;
    const bool isNumber = std::ranges::all_of(wanted, isDigit);

    // Names are searched only if no user ID fits, so a player whose name consists of digits may be
    // hidden by a matching ID.
    std::vector<PlayerNames::User> users = names.FindUsersFromUserID(wanted);
    if (users.empty()) users = names.FindUsersFromNameString(wanted);
    for (const PlayerNames::User& user : users)
        found.push_back({.textString = user.name, .iD = user.userID, .sResultType = SearchResultType::user});
    if (!isNumber)
        for (const auto& [id, province] : empire.map()->provinceData)
            if (empire.isActiveProvince(id) && containsText(province.regionName, text))
                found.push_back(
                    {province.label.x, province.label.y, province.regionName, id, SearchResultType::province});
    // The map writes Latin names, but everybody calls this city as the own language does.
    const std::string romesName = ConvertProvinceZoneToName(ProvinceZones::region5Rome);
    const auto isRomeByName = [&](int64_t shardID) {
        return ShardIdentifier::isCapitalShard(shardID) && empire.map()->levelOf(shardID) == kRome &&
               containsText(romesName, text);
    };
    const auto addIfMatching = [&](const CommonMapShardData& place) {
        // A text of digits is compared with the place's ID instead of its name.
        const bool isMatch = isNumber ? containsText(std::to_string(place.shardID), text)
                                      : containsText(place.cityName, text) || isRomeByName(place.shardID);
        if (empire.isActiveProvince(place.ProvinceID) && isMatch)
            found.push_back({place.x, place.y, place.cityName, place.shardID, SearchResultType::shard});
    };
    for (const VillageMapData& place : empire.places()) addIfMatching(place);
    for (const SettlementMapData& place : empire.settlements()) addIfMatching(place);

    std::ranges::stable_sort(found, comesBefore, &EmpireMapSearchResult::textString);
    enum Match { Exact, AtTheBeginning, Anywhere };
    // Stable, so the order by name survives within each group. For "rom", "Rom" comes first, then
    // "Roma", then "Aroma".
    std::ranges::stable_sort(found, {}, [&](const EmpireMapSearchResult& result) {
        const bool isRome = result.sResultType == SearchResultType::shard && isRomeByName(result.iD);
        const std::string name = inSmallLetters(isRome ? romesName : result.textString);
        if (name == wanted) return Exact;
        return name.starts_with(wanted) ? AtTheBeginning : Anywhere;
    });
    // Cut after sorting, so that the weakest matches are the ones to go.
    found.resize(std::min(found.size(), maxNumItems));
    return found;
}
