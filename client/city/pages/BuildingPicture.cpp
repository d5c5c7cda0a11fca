#include "client/city/pages/BuildingPicture.h"

#include "client/city/BuildingLooks.h"
#include "client/city/BuildingSprites.h"
#include "client/city/ForumLook.h"
#include "client/city/MonumentLooks.h"
#include "model/city/Sectors.h"
#include "model/city/Towns.h"
#include "model/rules/Buildings.h"
#include "model/rules/ShardIdentifier.h"
#include "model/shard/Shard.h"

#include <algorithm>

namespace {

// Parts of the state that pictureStateOf() returns.
constexpr int kTownDock = 4;     // of a town's dock: added to the side that it faces, 0 to 3
constexpr int kNoBanner = 1000;  // added to a fort's damage

}

std::vector<SpritePiece> picturePieces(buildingTypes type, int upgradeRank, int state)
{
    using enum SpriteCollection;
    std::vector<SpritePiece> pieces;
    if (isForum(type)) {
        pieces = forumPieces(getForumLevel(type));
    } else {
        // Only the Pax Romana's picture depends on `paxRomanaStatue`.
        SpriteCollectionStringData main = isWharf(type)
                                              ? GetWharfSprite(upgradeRank)
                                              : GetBuildingString(type, upgradeRank, {.paxRomanaStatue = state});
        if (isBarbBuilding(type)) main = GetBarbarianHutSprite(type);
        if (type == buildingTypes::ExitArch) main = archSprite(Dircs(state));
        if (IsStoneCircle(type)) main = stoneCircleSprite(state);
        if (!main.isShown()) main = GetPlotSpriteStringCollection(type);  // nothing stands there yet
        if (type == buildingTypes::Road) {                                // a single tile is too small to be recognised
            main = {Terrain, "environment_road-set_1x1_31v01"};
            pieces = {{.sprite = {Terrain, "environment_road-set_1x1_27"}, .x = -32, .y = -16},
                      {.sprite = {Terrain, "environment_road-set_1x1_25"}, .x = 32, .y = 16}};
        }
        if (type == buildingTypes::Barracks) pieces = barracksPieces(upgradeRank, state % kNoBanner);
        if (isFort(type)) main = GetFortStateSpriteString(state % kNoBanner, state < kNoBanner);
        if (isWharf(type) && upgradeRank > 0) pieces = wharfPieces(type, state > 0);
        // The workshops of towns all look alike, so their goods stand before the door.
        if (IsBarbShardResourceBuildingType(type, /*forIconOverlay=*/true))
            pieces = {{.sprite = GetTransportCommodityImageCollection(getCommodityTypeFromBuildingType(type)),
                       .point = "ResourceAttachPoint"}};
        if (type == buildingTypes::Docks)
            pieces = dockPieces(upgradeRank, DockSide(state % kTownDock), state >= kTownDock);
        if (isMonument(type) && upgradeRank > 0) {
            MonumentLook look = lookOfMonument(type, upgradeRank);
            if (look.main.isShown()) main = look.main;
            pieces = std::move(look.pieces);
        }
        pieces.insert(pieces.begin(), {.sprite = main, .depth = 0});
    }
    // The first picture stays where it is: the positions of all others are relative to it. The others are sorted from
    // far to near; a greater depth is farther away.
    std::ranges::stable_sort(pieces.begin() + 1, pieces.end(), std::greater(), &SpritePiece::depth);
    return pieces;
}

int pictureStateOf(const Building& building, const Shard& shard, bool isOwn)
{
    const buildingTypes type = building.Type();
    if (hasBlockingRadius(type)) return building.B1_FortDamaged() + (hasBanner(building, isOwn) ? 0 : kNoBanner);
    if (isWharf(type)) return building.storedCommodities() > 0;
    if (type == buildingTypes::ExitArch) return toInt(FindBuildingSector(building));
    if (IsStoneCircle(type)) return isMainStoneCircle(building, shard.ShardID);
    if (type != buildingTypes::Docks) return 0;
    const bool isTown = ShardIdentifier::isResourceShard(shard.ShardID);
    return toInt(dockSide(building, isTown)) + (isTown ? kTownDock : 0);
}
