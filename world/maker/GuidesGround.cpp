#include "model/city/Sectors.h"
#include "model/city/Threats.h"
#include "model/layer/Combat.h"
#include "model/rules/TutorialStages.h"
#include "model/shard/Shard.h"
#include "model/shard/Tiles.h"
#include "world/maker/CityMaker.h"
#include "world/maker/MapSide.h"
#include "world/war/Legions.h"

namespace {

// Coordinates within a suburb; suburbToMap() turns them into the map's.
constexpr IPoint kLegionTile{9, 48};  // not hidden by the forum on any side of the city
constexpr int kBandArmy = 400;        // ID of the band's army; the hut's is kFirstCampArmy

IPoint tileOf(const Shard& shard, int plot, const TileRect& rect)
{
    return suburbToMap(shard.ShardID, plot, rect).corner();
}

}

void prepareGuidesBattles(Shard& shard, int plot, int legionEntityID)
{
    const auto forum = shard.findBuilding(plot);
    if (!forum) return;
    if (auto legion = shard.findEntity(legionEntityID)) moveLegionTo(shard, *legion, tileOf(shard, plot, kLegionTile));
    if (!getGuidesBarbarians(shard, tileOf(*forum))) {
        const IPoint tile = GetMapPosRelativeToForum(shard, *forum, getTutorialPlace("tutorialBarbSpawnPoint"));
        if (const int id = placeMarker(shard, tile, PlayerID::Nobody)) {
            EPtr band = *shard.getEPtr(id);  // a legion's marker, which becomes a band of barbarians
            band.set_E1_Type(entityType::Barbarian);
            moveLegionTo(shard, band, tile);
            band.set_E1_State(eStates::tutorialBarbDummyState);  // it never moves
            band.set_E4_LegionOrArmyID(kBandArmy);
        }
    }
    prepareGuidesHutBattle(shard, plot);
}

void prepareGuidesHutBattle(Shard& shard, int plot)
{
    const auto forum = shard.findBuilding(plot);
    if (!forum) return;
    const TileRect hutGround(kGuidesCampGround.corner() + IPoint(1, 1), 3);
    if (!getBarbHutForTutorialSpawn(shard, *forum))
        settleBarbarians(shard, tileOf(shard, plot, hutGround), /*level=*/1);
    auto hut = getBarbHutForTutorialSpawn(shard, *forum);
    if (!hut) return;
    // The guide's lesson needs the army of a hut that was never beaten. The player may have beaten this one before, and
    // each defeat raises a hut's level.
    hut->set_Type(buildingTypes::BarbHall1);
    hut->set_buildingUpgradeRank(1);
    hut->set_B4_ArmyID(kFirstCampArmy);
}
