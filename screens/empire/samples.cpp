#include "base/Resources.h"
#include "client/Client.h"
#include "client/empire/EmpireVillages.h"
#include "client/player/ClientUserData.h"
#include "client/scenes/SceneUpdater.h"
#include "client/world/Game.h"
#include "model/empire/MapDefinition.h"
#include "model/rules/ShardIdentifier.h"
#include "screens/empire/EmpireMap.h"
#include "screens/empire/map/EmpireMapView.h"
#include "ui/Samples.h"
#include "ui/UICanvasManager.h"

namespace {

/// The whole empire, with houses that share it, and somebody on every road.
bool showEmpire(ui::UICanvasManager& canvas)
{
    Client& client = canvas.client;
    if (client.scenes.IsInEmpireScene()) return true;
    const auto file = client.resources ? client.resources->bytes("empire/EmpireMap2") : std::nullopt;
    if (!file) return false;
    const auto map = std::make_shared<const MapDefinition>(
        MapDefinition::read(*file, "EmpireMap2", {.worldID = 1}).value_or(MapDefinition()));
    client.user.currentDisplayMapDefinition = map;
    client.empire.init(map, client.game.PlayingShardID);

    EmpireStatus status;
    EmpireChanges changes;
    for (const auto& [id, province] : map->provinceData) changes.activeProvinces.push_back(id);
    for (int32_t id = 1; id <= 21; ++id) {
        Alliance alliance;
        alliance.AllianceID = id, alliance.HouseID = id % 7;
        changes.alliances.push_back(alliance);
    }
    int legions = 0;
    for (const VillageMapData& place : client.empire.villages()) {
        EmpireMapShardStatus& its = status.empireMap.emplace_back();
        its.shardID = place.shardID;
        its.ownershardID = -1;
        if (!ShardIdentifier::isPlayerShard(place.shardID)) continue;
        its.allianceID = place.ProvinceID % 21 + 1;
        its.activePlayers = 8;
        its.cityLevel = place.x % 400;
        const auto links = map->zoneLinkMap.getShardLinks(place.shardID);
        if (links.empty() || place.x % 3) continue;
        Legion& legion = changes.legions.emplace_back();
        legion.legionID = ++legions, legion.UserID = legions % 5 ? 77 : client.user.userID;
        legion.startShard = place.shardID, legion.destShard = legions % 4 ? *links.begin() : place.shardID;
        legion.startTime = client.serverClock.getCurrentSystemTime().plusSeconds(-1800);
        legion.arrivalTime = legion.startTime.plusSeconds(3600);
        legion.fortHealthPercent = legion.healthPercent = 90;
    }
    client.empire.setEmpireMapData(status, changes);
    client.scenes.OpenEmpireMap();
    return true;
}

}

void samples_empire(ui::Samples& samples)
{
    using Zoom = std::pair<const char*, double>;
    for (const auto& [name, height] : {Zoom("far", 1900), {"middle", 700}, {"near", 230}, {"city", 80}})
        samples.add(std::string("EmpireMap, ") + name, [height](ui::UICanvasManager& canvas) {
            if (showEmpire(canvas)) EmpireMap::of(canvas)->view()->jumpTo({1310, 1160}, height);
        });
}
