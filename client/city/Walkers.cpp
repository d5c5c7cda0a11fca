/*
 * Chooses who walks out of a building, how often and how fast. spawnerOf() sorts buildings into
 * houses, workshops and services; a WalkerTable then serves the houses, and
 * GetServiceWalkerTypeSpriteString() names the walkers of services. The table is parsed once, in
 * its constructor, and only read afterwards. To pick a resident, a random number is compared with
 * the thresholds of the house's row.
 */
#include "client/city/Walkers.h"

#include "base/Find.h"
#include "base/Texts.h"
#include "model/rules/Buildings.h"
#include "model/rules/Services.h"
#include "model/shard/Building.h"

#include <algorithm>
#include <numeric>

using enum buildingTypes;

// The first test that fits decides. Only services need a level and, for some, to be open: a
// workshop counts as Commodity even at rank 0 or when it is turned off.
SpawnerKind spawnerOf(const Building& building)
{
    const buildingTypes type = building.Type();
    const bool hasLevel = building.buildingUpgradeRank() > 0;
    // Nobody comes out of a house of the lowest level.
    if (isHouse(type)) return type > House_Hovel_1 ? SpawnerKind::House : SpawnerKind::None;
    if (isWorkshop(type)) return SpawnerKind::Commodity;
    // For workerless services the switch doesn't matter. Centre services skip this test
    // altogether, but still need a level.
    const bool isOpen = building.turnedOn() || isWorkerlessServiceBuilding(type);
    const bool isService = isCentreServiceBuilding(type) || (isServiceBuilding(type) && isOpen);
    return isService && hasLevel && type != CircusMaximum ? SpawnerKind::Service : SpawnerKind::None;
}

WalkerTable::WalkerTable(const std::string& csv)
{
    for (const std::string_view line : split(csv, '\n')) {
        const std::vector<std::string_view> values = split(line, ',');
        if (m_kinds.empty()) {  // the first line
            m_kinds.assign(values.begin(), values.end());
            continue;
        }
        // The class column is still in m_kinds here, so a complete row has exactly as many values.
        // A shorter or longer one is dropped, and the rows after it move up one level.
        if (values.size() != m_kinds.size()) continue;

        Row row;
        // Negative and unreadable numbers become 0, so no share can be negative.
        std::vector<int> numbers = partOfEach(
            values, [](std::string_view value) { return std::clamp(numberIn<int>(value).value_or(0), 0, 1000); });
        row.houseClass = numbers.front();
        numbers.erase(numbers.begin());  // the others count the residents of each kind
        const int numResidents = std::accumulate(numbers.begin(), numbers.end(), 0);
        constexpr int kPeriod = 60;  // seconds in which all residents come out
        // Whole seconds, rounded down: 7 residents give a delay of 8, and 7.5 walkers fit into the
        // minute. If all 7 are of one kind, its threshold is 7 / 7.5 = 0.93, and a higher random
        // number brings nobody out.
        row.spawnDelay = numResidents > 0 ? kPeriod / numResidents : 0;
        // A threshold is the kind's share plus all earlier thresholds, on purpose: kinds from the third on come out
        // more often than their share. Kinds after a threshold of 1 never come out.
        const float numWalkers = row.spawnDelay > 0 ? float(kPeriod) / float(row.spawnDelay) : 0;  // in kPeriod
        float sumOfThresholds = 0;
        // Four kinds with one resident each have a share of 0.25 and get the thresholds 0.25, 0.5,
        // 1 and 2. So the third is picked for half of the random numbers and the fourth for none.
        for (const int number : numbers) {
            const float share = numWalkers > 0 ? float(number) / numWalkers : 0;
            row.thresholds.push_back(number > 0 ? sumOfThresholds + share : 0);
            sumOfThresholds += row.thresholds.back();
        }
        m_rows.push_back(std::move(row));
    }
    // This has to wait until after the loop, which compares sizes with the column included. From
    // here on a kind and its threshold have the same index, as pickResident() needs.
    if (!m_kinds.empty()) m_kinds.erase(m_kinds.begin());  // the first column has the class
}

// Level 1 is the first row. Lower levels get that row too, and levels beyond the table get the
// last one. Without rows the delay is 0 and there are no thresholds, so pickResident() finds
// nobody.
const WalkerTable::Row& WalkerTable::row(int houseLevel) const
{
    static const Row kNobody;
    return m_rows.empty() ? kNobody : m_rows[size_t(std::clamp(houseLevel, 1, int(m_rows.size())) - 1)];
}

WalkerTable::Resident WalkerTable::pickResident(int houseLevel, float random) const
{
    const Row& row = this->row(houseLevel);
    const auto drawn = std::ranges::find_if(row.thresholds, [random](float threshold) { return threshold >= random; });
    if (drawn == row.thresholds.end()) return {};
    const std::string& kind = m_kinds[drawn - row.thresholds.begin()];
    // Their clips carry no class, while a Kid of class 2 gets the clips Kid_2.
    const bool looksAlikeInAllClasses = kind.ends_with("Dog") || kind == "Litter";
    return {kind, looksAlikeInAllClasses ? kind : kind + "_" + std::to_string(row.houseClass)};
}

std::string GetServiceWalkerTypeSpriteString(buildingTypes type, std::mt19937& random)
{
    // The generator advances only for types with several names. The pointers lead to string
    // literals, so they stay valid when the list is gone.
    const auto oneOf = [&](std::initializer_list<const char*> names) { return names.begin()[random() % names.size()]; };
    const auto name = [&]() -> const char* {
        switch (type) {
        case Academy: return "Academy";
        case Baths: return "Baths";
        case CityWatch: return "CityWatch";
        case Court: return "Court";
        case FireDepot: return "FireDepot";
        case Coliseum: return oneOf({"Gladiator1", "Gladiator2"});
        case CircusMaximum:  // not seen yet: spawnerOf() leaves the circus out
            return oneOf({"Giraffe", "Elephant", "ElephantWithHuman", "Donkey", "Chariot", "Lion", "LionWithHuman",
                          "TigerWithHuman"});
        case Grammaticus: return "Grammaticus";
        case Healer: return "Healer";
        case Hospital: return "Hospital";
        case SenateChamber: return "LocalGov";
        case PostOffice: return "PostOffice";
        case Pantheon: return oneOf({"Priestess", "Virgin", "Priest"});
        case SmallCourt: return "SmallCourt";
        case Taverna: return "Taverna";
        case Washrooms: return "Washroom";
        case Fort: return "Watchtower";
        case Vavurod_column: return "Column";
        default: return isShrine(type) ? "Shrine" : nullptr;
        }
    }();
    return name ? std::string("ServiceWalker_") + name : "";
}

float secondsPerTile(const std::string& kind, float random)
{
    if (kind == "ServiceWalker_Giraffe") return 0.9f;
    // With the random number added, a Kid takes 0.4 to 1.4 seconds and a kind that begins with Old
    // 4.9 to 5.9. Names that match no case, such as those of the other service walkers, take 0.9
    // to 1.9.
    float shortest = 1;  // time, in seconds
    if (kind == "Kid") shortest = 0.5f;
    else if (kind.starts_with("Heavy") || kind == "Litter") shortest = 3;
    else if (kind.starts_with("Old")) shortest = 5;
    else if (kind.ends_with("Dog")) shortest = 2;
    return std::clamp(shortest + random, 0.5f, 10.0f) - 0.1f;
}
