#include "model/city/PlayerInSlot.h"

#include "model/city/ServiceLayers.h"
#include "model/shard/PlayerSlots.h"
#include "model/shard/Shard.h"

#include <algorithm>

void showInSlot(Shard& city, const Player& player)
{
    auto slot = city.getUserShardResources(player.userID);
    if (!slot) return;
    updateRankAndVotes(*slot, std::min(player.rank, 32'767), city.gameTick());
    setServiceResearch(*slot, player.researches);
    slot->set_SR4_AllianceID(player.allianceID);
    if (!player.userName.empty()) slot->set_SR80_Username(player.userName);
}
