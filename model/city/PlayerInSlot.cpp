#include "model/city/PlayerInSlot.h"

#include "model/city/ServiceLayers.h"
#include "model/layer/Combat.h"
#include "model/rules/Buildings.h"
#include "model/rules/Legions.h"
#include "model/rules/Production.h"
#include "model/rules/ResearchRules.h"
#include "model/shard/PlayerSlots.h"
#include "model/shard/Shard.h"
#include "model/shard/Tiles.h"

void updatePlayerSlot(Shard& city, const Player& player, int32_t allianceID)
{
    auto slot = city.getUserShardResources(player.userID);
    if (!slot) return;
    updateRankAndVotes(*slot, player.rank, city.gameTick());
    setServiceResearch(*slot, player.researches);
    slot->set_SR4_AllianceID(allianceID);
    if (player.forumTopper) slot->set_SR2_ForumTopper(*player.forumTopper);
    if (!player.userName.empty()) slot->set_SR80_Username(player.userName);

    const PlayerID playerID = city.findPlayer(player.userID);
    const auto fortRadius = uint8_t(getFortRadiusFromResearches(player.researches));
    for (Building building : city.getPlayerBuildings(playerID))
        if (hasBlockingRadius(building.Type())) building.set_B1_BlockingRadius(fortRadius);
    const auto legionRadius = uint8_t(getLegionRadiusFromResearches(player.researches));
    for (EPtr entity : city.entities()) {
        const bool isOwnLegion = entity.E2_Player() == playerID && isLegion(entity);
        if (isOwnLegion) entity.set_E1_level(legionRadius);  // a legion's level is its blocking radius
    }
}

std::optional<const EPtr> findMarker(const Shard& city, const Legion& legion)
{
    if (legion.currentShard != city.ShardID) return {};
    const auto marker = city.findEntity(legion.currentShardEntityID);
    return marker && markedLegionID(*marker) == legion.legionID ? marker : std::nullopt;
}

std::optional<const Building> findBarracks(const Shard& city, PlayerID player, int32_t legionID)
{
    for (const Building& building : city.getPlayerBuildings(player))
        if (legionIn(building) == legionID) return building;
    return {};
}

IPoint yardOf(const Building& barracks) { return tileOf(barracks) + IPoint(2, 2); }

void updateLegionMarker(Shard& city, const Legion& legion, ResearchList researches)
{
    auto marker = findMarker(city, legion);
    if (!marker) return;
    const LegionStrength strength =
        GetCurrentMaxHPSAndStrengthBand(legion, getAttackerResearchesFromResearchList(researches));
    marker->set_E3_HPs(strength.HPs);
    marker->set_E3_Max_HPs(strength.maxHPs);
    marker->set_E1_StrengthBand(uint8_t(strength.strengthBand));
    marker->set_E1_FortHealthPercent(int8_t(legion.fortHealthPercent));
    marker->set_E1_level(uint8_t(getLegionRadiusFromResearches(researches)));
}
