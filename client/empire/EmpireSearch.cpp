#include "client/empire/EmpireSearch.h"

#include "client/empire/EmpireVillages.h"
#include "client/player/PlayerNames.h"
#include "model/empire/MapDefinition.h"
#include "model/rules/TextFilter.h"

#include <algorithm>

namespace {

constexpr size_t maxNumItems = 40;

bool isDigit(char c) { return c >= '0' && c <= '9'; }

/// Returns the run of digits, or of other characters, that begins at `at`.
std::string runAt(const std::string& text, size_t at)
{
    size_t end = at;
    while (end < text.size() && isDigit(text[end]) == isDigit(text[at])) ++end;
    return text.substr(at, end - at);
}

std::string withoutZeros(const std::string& digits)
{
    return digits.substr(std::min(digits.find_first_not_of('0'), digits.size()));
}

}

bool comesBefore(const std::string& name, const std::string& other)
{
    const std::string a = inSmallLetters(name), b = inSmallLetters(other);
    size_t i = 0, k = 0;
    while (i < a.size() && k < b.size()) {
        const std::string first = runAt(a, i), second = runAt(b, k);
        i += first.size();
        k += second.size();
        if (isDigit(first[0]) && isDigit(second[0])) {
            const std::string x = withoutZeros(first), y = withoutZeros(second);
            if (x != y) return x.size() != y.size() ? x.size() < y.size() : x < y;
        } else if (first != second) {
            return first < second;
        }
    }
    return i == a.size() && k < b.size();
}

std::vector<EmpireMapSearchResult> searchEmpire(const EmpireVillages& empire, const PlayerNames& names,
                                                const std::string& text)
{
    std::vector<EmpireMapSearchResult> found;
    const std::string wanted = inSmallLetters(text);
    if (wanted.empty() || !empire.map()) return found;
    const bool isNumber = std::ranges::all_of(wanted, isDigit);
    const auto holds = [&](const std::string& name) { return inSmallLetters(name).find(wanted) != std::string::npos; };

    std::vector<PlayerNames::User> users =
        isNumber ? names.FindUsersFromUserID(wanted) : std::vector<PlayerNames::User>();
    if (users.empty()) users = names.FindUsersFromNameString(wanted);
    for (const PlayerNames::User& user : users)
        found.push_back({-1, -1, user.name, user.userID, SearchResultType::user});
    if (!isNumber)
        for (const auto& [id, province] : empire.map()->provinceData)
            if (empire.isActiveProvince(id) && holds(province.regionName))
                found.push_back(
                    {province.label.x, province.label.y, province.regionName, id, SearchResultType::province});
    const auto look = [&](const CommonMapShardData& place) {
        if (empire.isActiveProvince(place.ProvinceID) &&
            holds(isNumber ? std::to_string(place.shardID) : place.cityName))
            found.push_back({place.x, place.y, place.cityName, place.shardID, SearchResultType::shard});
    };
    for (const VillageMapData& place : empire.villages()) look(place);
    for (const SettlementMapData& place : empire.settlements()) look(place);

    std::ranges::stable_sort(found, comesBefore, &EmpireMapSearchResult::textString);
    std::ranges::stable_sort(found, {}, [&](const EmpireMapSearchResult& result) {
        const std::string name = inSmallLetters(result.textString);
        return name == wanted ? 0 : name.starts_with(wanted) ? 1 : 2;
    });
    found.resize(std::min(found.size(), maxNumItems));
    return found;
}
