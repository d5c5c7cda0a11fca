#include "model/city/PlayerInSlot.h"

#include "model/city/ServiceLayers.h"
#include "model/rules/Buildings.h"
#include "model/rules/Production.h"
#include "model/shard/PlayerSlots.h"
#include "model/shard/Shard.h"

#include <algorithm>

void showInSlot(Shard& city, const Player& player)
{
    auto slot = city.getUserShardResources(player.userID);
    if (!slot) return;
    updateRankAndVotes(*slot, std::min(player.rank, 32'767), city.gameTick());
    setServiceResearch(*slot, player.researches);

    const PlayerID playerID = city.findPlayer(player.userID);
    const auto fortRadius = uint8_t(getFortRadiusFromResearches(player.researches));
    for (const Building& building : city.getPlayerBuildings(playerID))
        if (barsGround(building.Type())) city.getBuildingPtr(building.buildingID)->set_B1_BlockingRadius(fortRadius);
    const auto reach = uint8_t(getLegionRadiusFromResearches(player.researches));
    for (int id = 1; id < city.entityScanEnd(); ++id)
        if (auto marker = city.getEPtr(id); marker && marker->exists() && marker->E2_Player() == playerID &&
                                            marker->E1_Type() == entityType::LegionMarker)
            marker->set_E1_level(reach);
}
