/*
 * Translates between numeric map IDs and the setups of computer-controlled armies and camps, and
 * builds armies from them. A level, kind, variant and race are packed into an ID, the ID is turned
 * into a setup name, and the name is looked up in a table that is read once from the program's
 * resources. Several IDs can share a name, and some have none, so the lookups return nothing or an
 * empty span for an ID without a setup. The spans point into that table, which stays in memory
 * unchanged.
 */
#include "battle/maps/SBattleMapDefinitions.h"

#include "base/ByteStream.h"
#include "base/Find.h"
#include "base/Log.h"
#include "base/Resources.h"
#include "base/Texts.h"
#include "model/records/ArmyBytes.h"

#include <algorithm>
#include <map>

namespace battle::SBattleMapDefinitions {
namespace {

// An ID is race · 840 + first ID of the kind + level · 4 + variant. Levels are counted from 0 here, and from 1 in the
// names of the setups. Not every ID has a setup of its own.
constexpr int kIdsOfRace = 840;
// 1680. The IDs from 840 to 1679 lie between the two races and have no setup name.
constexpr int kFirstItalian = 2 * kIdsOfRace;
// Armies use 0 to 399 and camps 400 to 799, which is room for 100 levels of four variants each.
constexpr int kFirstCamp = 400;
constexpr int kFirstCircle = 800;
constexpr int kVariants = 4;

// The highest levels with setups of their own. All higher levels share these, except for a few special camps.
constexpr int kHighestGermanic = 50;
constexpr int kHighestItalian = 47;

constexpr int kFileVersion = 1;

struct MapSetup {
    std::vector<Placed> units;
    // Empty if the data has no list of buildings, which differs from a list without entries.
    std::optional<std::vector<Placed>> buildings;
    Bytes rocks;
};

std::vector<Placed> readPlaced(ByteReader& reader)
{
    const Bytes bytes = reader.block();
    // The division rounds down, so surplus bytes at the end of a block are ignored and the copy
    // below can't run past it.
    std::vector<Placed> rows(bytes.size() / sizeof(Placed));
    auto position = bytes.begin();
    for (Placed& row : rows) {
        std::copy_n(position, row.size(), row.begin());
        position += row.size();
    }
    return rows;
}

std::map<std::string, MapSetup> readSetups()
{
    const Bytes bytes = vectorOf(Resources::ofProgram().bytes("battle-rules/map-setups"));
    ByteReader reader(bytes);
    std::map<std::string, MapSetup> setups;
    // Another version leaves the map empty, which the check below reports. The fields must be read
    // in exactly the order in which they are stored: name, units, a flag, buildings if the flag is
    // set, rocks.
    if (reader.int32() == kFileVersion)
        for (int remaining = reader.int32(); remaining > 0 && !reader.failed(); --remaining) {
            MapSetup& setup = setups[reader.text()];
            setup.units = readPlaced(reader);
            if (reader.boolean()) setup.buildings = readPlaced(reader);
            setup.rocks = reader.block();
        }
    if (setups.empty() || reader.failed()) logError("battle-rules/map-setups is damaged or of another version");
    return setups;
}

const MapSetup* findSetup(int mapID)
{
    // Loaded at the first lookup and kept, which is why the functions below can return spans into
    // it.
    static const std::map<std::string, MapSetup> kSetups = readSetups();
    return findIn(kSetups, getMapSetupName(mapID));
}

std::string setupName(const char* kind, int level, char variant) { return kind + digits(level, 3) + variant; }

// The four variants share two setups: even IDs use A and odd ones B. ID 429 is in the camps, (429
// - 400) / 4 = 7, so its level in the name is 8 and the result is "GermanicCamp008B". Camps from
// level 51 to 59 use the setup of 50, and those from 60 on share one.
std::string germanicName(int id)
{
    const char variant = id % 2 == 0 ? 'A' : 'B';
    const int level = getLevelFromMapID(id) + 1;
    if (id >= kFirstCircle) return setupName("GermanicStoneCircle", level, 'A');
    if (id >= kFirstCamp)
        return level < 60 ? setupName("GermanicCamp", std::min(level, kHighestGermanic), variant) : "GermanicCamp060A";
    constexpr int kFirstArmyD = 3;  // the only setup of a variant D
    return id == kFirstArmyD ? "GermanicArmy001D"
                             : setupName("GermanicArmy", std::min(level, kHighestGermanic), variant);
}

// `id` is counted from the first ID of this race. Stone circles and levels below 10 have no setup
// and give an empty name. Camps of level 48 and 49 use the setup of 47, those from 50 to 99 the
// one of 50, and level 100 has its own.
std::string italianName(int id)
{
    constexpr int kLowestLevel = 10;
    const bool isCamp = id >= kFirstCamp;
    const int level = getLevelFromMapID(id) + 1;
    if (id >= kFirstCircle || level < kLowestLevel) return {};
    if (!isCamp) return setupName("ItalianArmy", std::min(level, kHighestItalian), 'A');
    if (level < 50) return setupName("ItalianCamp", std::min(level, kHighestItalian), 'A');
    return level < 100 ? "ItalianCamp050A" : "ItalianCamp100A";
}

}

// `level` is counted from 0. Level 7, a hut, random 5 and the Germanic race give 0 + 400 + 28 + 1
// = 429. An army or camp of level 100 or more would run into the IDs of the next kind, and a
// negative `random` would give an ID below those of its level.
int getMapSetupID(int level, MapSetupTypes type, int random, eRace raceType)
{
    if (type == MapSetupTypes::Debug) return 0;  // the weakest Germanic army
    int firstOfKind = 0;
    if (type == MapSetupTypes::Hut) firstOfKind = kFirstCamp;
    if (type == MapSetupTypes::StoneCircle) firstOfKind = kFirstCircle;
    const int firstOfRace = raceType == eRace::ItalianPirates ? kFirstItalian : 0;
    return firstOfRace + firstOfKind + level * kVariants + random % kVariants;
}

int getLevelFromMapID(int mapID)
{
    const int id = mapID % kIdsOfRace;
    // The higher start has to be tested first, because the ID of a stone circle is also above the
    // first camp.
    for (const int firstOfKind : {kFirstCircle, kFirstCamp})
        if (id >= firstOfKind) return (id - firstOfKind) / kVariants;
    return id / kVariants;
}

eRace getRaceFromMapID(int mapID)
{
    // Every ID outside the Italian range counts as Germanic, even one without a setup.
    return mapID >= kFirstItalian && mapID < kFirstItalian + kIdsOfRace ? eRace::ItalianPirates : eRace::Germanic;
}

EmpireEnemyTypes GetEmpireEnemyTypeFromMapID(int mapID)
{
    return isPirateArmy(mapID) ? EmpireEnemyTypes::enemyType4 : EmpireEnemyTypes::enemyType0;
}

bool isPirateArmy(int armyID) { return getRaceFromMapID(armyID) == eRace::ItalianPirates; }

std::string getMapSetupName(int mapID)
{
    if (mapID >= 0 && mapID < kIdsOfRace) return germanicName(mapID);
    return isPirateArmy(mapID) ? italianName(mapID - kFirstItalian) : "";
}

std::optional<std::span<const Placed>> getUnitDefinitions(int mapID)
{
    const MapSetup* setup = findSetup(mapID);
    return setup ? std::optional(std::span<const Placed>(setup->units)) : std::nullopt;
}

std::optional<std::span<const Placed>> getBuildingDefinitions(int mapID)
{
    const MapSetup* setup = findSetup(mapID);
    // Nothing is returned both for an unknown setup and for one without a list of buildings.
    return setup && setup->buildings ? std::optional(std::span<const Placed>(*setup->buildings)) : std::nullopt;
}

std::span<const uint8_t> getRockDefinitions(int mapID)
{
    const MapSetup* setup = findSetup(mapID);
    return setup ? std::span<const uint8_t>(setup->rocks) : std::span<const uint8_t>{};
}

// Each obstacle takes three bytes: x, y and type. A 255 in place of x ends the list, and an
// incomplete group at the end is ignored.
std::vector<Obstacle> readObstacles(std::span<const uint8_t> rocks)
{
    constexpr uint8_t kEnd = 255;
    std::vector<Obstacle> obstacles;
    for (size_t i = 0; i + 2 < rocks.size() && rocks[i] != kEnd; i += 3) {
        const auto type = eObstacle(rocks[i + 2]);
        const bool isTree = type >= eObstacle::Tree1;
        // The position of the type within its kind, counted from 1: Tree1 gives 1, and a type two
        // places after it gives 3.
        const int size = toInt(type) - toInt(isTree ? eObstacle::Tree1 : eObstacle::Rock1) + 1;
        obstacles.push_back({rocks[i], rocks[i + 1], size, isTree});
    }
    return obstacles;
}

std::optional<ShardArmy_Army> createShardArmy(int mapID)
{
    const auto units = getUnitDefinitions(mapID);
    if (!units) return {};
    ShardArmy_Army army = emptyArmy();
    // The highest ID of the Italian range is 2519, so valid IDs fit into 16 bits.
    army.armyMapID = int16_t(mapID);
    for (const auto& [type, x, y, level] : *units) addCohort(army, type, x, y, level);
    const auto buildings = getBuildingDefinitions(mapID).value_or(std::span<const Placed>{});
    // The fourth value of a row is the level, whereas the building record has the damage in that
    // place. All buildings start undamaged.
    for (const auto& [type, x, y, level] : buildings) addBuilding(army, {type, x, y, /*damage=*/0, level});
    return army;
}

std::optional<ShardArmy_Army> createInvadingArmy(int strength, int invasionID)
{
    // The same strength and invasion always give the same army. Only the remainder of the ID
    // divided by 4 matters: invasion 7 at strength 0 gives map 3, "GermanicArmy001D".
    return createShardArmy(getMapSetupID(strength, MapSetupTypes::Army, /*random=*/invasionID, eRace::Germanic));
}

}
