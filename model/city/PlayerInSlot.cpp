#include "model/city/PlayerInSlot.h"

#include "model/city/ServiceLayers.h"
#include "model/shard/Shard.h"

#include <algorithm>

void showInSlot(Shard& city, const Player& player)
{
    auto slot = city.getUserShardResources(player.userID);
    if (!slot) return;
    slot->set_SR2_Rank(static_cast<int16_t>(std::min(player.rank, 32'767)));
    setServiceResearch(*slot, player.researches);
}
