/*
 * Works out what a tap on a bubble brings by running the command's own check and grant on a copy
 * of the player. A refused request only gets a text that explains why. isCollectable() doesn't run
 * the command but tests a few conditions itself, so a bubble it accepts may still be refused by
 * previewCollecting(). The last two functions serve the flying pictures.
 */
#include "client/city/Collecting.h"

#include "loc/Refusals.h"
#include "loc/ResearchTexts.h"
#include "loc/texts/General.h"
#include "loc/texts/SuburbPanel.h"
#include "model/actions/CreateWorkerCommand.h"
#include "model/actions/Warehouse.h"
#include "model/layer/RoadNetworks.h"
#include "model/rules/ResearchRules.h"
#include "model/rules/ShardIdentifier.h"

#include <algorithm>
#include <cmath>

using enum ErrorCodes;

namespace {

// False for an unknown building and for one whose owner is Nobody, so the text about a neighbour's
// road appears only where there is a neighbour.
bool isOfNeighbour(const Shard& shard, const Player& player, int buildingID)
{
    const auto building = shard.findBuilding(buildingID);
    return building && building->Player() > PlayerID::Nobody && !shard.isUser(building->Player(), player.userID);
}

std::string whyNotCollected(ErrorCodes code, const Shard& shard, const Player& player,
                            const CreateWorkerCommandParams& request)
{
    const Commodities commodity = request.commodity;
    switch (code) {
    case ERROR_CODE_CREATE_WORKER_COMMAND__NO_SPACE_FOR_COMMODITIES:
        if (commodity == Commodities::fakeCoin) return Loc::General::key_AtCoinCap();
        // A cap of 0 means that there is no store at all, not that it is full.
        return GetCommodityStorageCap(shard, player, commodity) < 1 ? whyNoStorage(commodity)
                                                                    : Loc::General::key_StorageFull();
    // Outside these special cases, `break` leads to the general text for the code at the end.
    case ERROR_CODE_CREATE_WORKER_COMMAND__DOESNT_OWN_BUILDING:
        if (ShardIdentifier::isFeedInShard(shard.ShardID)) return Loc::SuburbPanel::key_EverybodyHisOwn();
        break;
    case ERROR_CODE_CREATE_WORKER_COMMAND__NO_ROAD_ROUTE:
        // Only the neighbour can build roads on the neighbour's land.
        if (isOfNeighbour(shard, player, request.sourceBuildingID)) return Loc::SuburbPanel::key_NoRoadToNeighbour();
        break;
    default: break;
    }
    return explainRefusal(code);
}

}

Collecting previewCollecting(const Shard& shard, const Player& player, const CreateWorkerCommandParams& request)
{
    if (const ErrorCodes code = CreateWorkerCommand::check(shard, player, request); code != kAccepted)
        return {.refusal = whyNotCollected(code, shard, player, request)};
    // grant() changes this copy, so the real player stays as he is and the difference between the
    // two gives coins and command points.
    Player after = player;
    CreateWorkerCommand_ReturnData reply;
    CreateWorkerCommand::grant(shard, after, request, reply);
    const bool isCoin = request.commodity == Commodities::fakeCoin;
    // For coins, the reply names what remains in the forum, not what was collected.
    return {.refusal = {},
            .amount = isCoin ? int(after.coinBase - player.coinBase) : reply.numResourcesCollected,
            .commandPoints = int(std::lround(player.commandPoints() - after.commandPoints())),
            .forOwner = std::max(0, reply.numResourcesToOwner)};  // -1 in the reply: not set
}

// The cases go from cheap to costly: house goods need nothing, coins need only room, and other
// goods need a forum, a slot, the building and a road.
bool isCollectable(const TileSpriteData& record, const Shard& shard, const Player& player, const CityViewer& viewer)
{
    if (isFromHouses(record.commodityType)) return true;
    if (record.commodityType == Commodities::fakeCoin) return roomForCoins(player) >= 1;
    const auto forum = shard.getPlayerForum(viewer.player);
    const auto slot = shard.getUserShardResources(player.userID);
    const auto source = shard.findBuilding(record.buildingID);
    // The forum and the building are dereferenced below, so this test has to come first. The road
    // is asked for last, only when the lookups have succeeded.
    if (!forum || !slot || !source || !viewer.hasRoad(record.buildingID)) return false;
    if (ShardIdentifier::isFeedInShard(shard.ShardID) && !viewer.is(source->Player())) return false;
    const int reductionLevel = getResearchLevel(player.researches, Researches::Commodity_Collection_CP_Reduction);
    return roomFor(shard, player, record.commodityType) >= 1 &&
           player.commandPoints() >= getCommandPointCostOfGoods(*forum, *source, reductionLevel);
}

bool goesToTopBar(Commodities commodity) { return isFromHouses(commodity) || commodity == Commodities::fakeCoin; }

int numFlyingSprites(int amount, bool isOwnGround)
{
    constexpr int SpriteCap = 10;
    const int numPerUnit = isOwnGround ? 1 : 2;  // the owner of the ground receives a unit as well
    // On foreign ground 3 units give 6 pictures, and 7 units give 10 instead of 14. An amount of 0
    // still shows one picture, or two on foreign ground.
    return std::clamp(numPerUnit * amount, numPerUnit, SpriteCap);
}
