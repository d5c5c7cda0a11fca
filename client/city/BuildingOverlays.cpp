/*
 * Fills the drawing record of a building's tile with its warning sign, the goods waiting in it,
 * its composed picture and the scaffolding, and adds overlays to stone circles and bridges. The
 * functions write into a TileSpriteData that the caller owns, and mostly leave fields alone when
 * there is nothing to show. The picture's name and collection must be in the record beforehand,
 * because the pieces are chosen from them. What appears also depends on the viewer, for example on
 * who owns the building.
 */
#include "client/city/BuildingOverlays.h"

#include "base/Find.h"
#include "base/Texts.h"
#include "client/city/BuildingSprites.h"
#include "client/city/ForumLook.h"
#include "client/city/MonumentLooks.h"
#include "client/city/TileSprites.h"
#include "client/city/pages/BuildingPicture.h"
#include "model/city/BuildingPlacement.h"
#include "model/city/CityCards.h"
#include "model/city/CityValues.h"
#include "model/city/PanelValues.h"
#include "model/rules/Buildings.h"
#include "model/rules/Houses.h"
#include "model/rules/Services.h"
#include "model/rules/ShardIdentifier.h"
#include "model/shard/Shard.h"
#include "model/shard/Tiles.h"

#include <algorithm>

using enum SpriteCollection;

// The tile in the first column and the last row of the footprint: ground at (10, 20) with a height
// of 3 gives (10, 22).
IPoint anchorOf(const Building& building)
{
    const TileRect ground = getFootprint(building);
    return {ground.x, ground.y + ground.height - 1};
}

// Reports at most one problem, the first that is found, so the order of the checks is their
// priority. Without a problem the record keeps the status it came with.
void setStatus(TileSpriteData& record, const Shard& shard, const Building& building, const CityViewer& viewer,
               int64_t gameTick)
{
    using enum BuildingOverlayType;
    const buildingTypes type = building.Type();
    const auto report = [&](BuildingOverlayType status, Commodities missing = Commodities::nothing) {
        record.overlayStatus = status;
        record.missingCommodity = missing;
    };
    if (!building.turnedOn() && !isOfBarbarians(type)) return report(Disabled);
    if (!ShardIdentifier::isPlayerShard(shard.ShardID)) return;
    // A new building is exempt from this warning for a while.
    if (doesBuildingNeedAWorker(type) && !building.CountAsWorker() && !building.isNew(gameTick)) return report(Worker);
    // Other players can see that a building is disabled or lacks workers, but missing roads and
    // goods are shown to the owner alone.
    if (!record.isCurrentPlayersBuilding) return;
    const bool hasRoad = isHouse(type) ? building.B1_GotRoadRoute() : viewer.hasRoad(building.buildingID);
    if (DoesBuildingNeedRoadRoute(type) && !hasRoad) return report(NeedsRoad);

    const auto slot = shard.getPlayerSlot(viewer.player);
    if (!slot) return;
    // The status tells whether the first input is short or a later one. If the first is in stock
    // and the second isn't, the result is commodity2Needed with the second goods. Later shortages
    // aren't looked for.
    BuildingOverlayType status = commodity1Needed;
    for (const auto& [goods, units] : getBuildingInputs(type)) {
        if (slot->getCommodity(goods) < units) return report(status, goods);
        status = commodity2Needed;
    }
}

// Shows one kind of goods per building. A building without a road shows nothing, except for a
// forum.
void setCommodity(TileSpriteData& record, const Shard& shard, const Building& building, const CityViewer& viewer,
                  int64_t gameTick)
{
    const buildingTypes type = building.Type();
    if (!isForum(type) && !viewer.hasRoad(building.buildingID)) return;
    const auto showGoods = [&](Commodities commodity, int value, int maximum) {
        record.commodityType = commodity;
        record.commodityValue = value;
        record.commodityMaximum = maximum;
    };
    const bool isOwnGround = viewer.is(shard.getOwnerDataXY(tileOf(building)));
    if (isHouse(type)) {
        if (!isOwnGround) return;
        if (const int prestige = DisplayPrestigeValue(building.B4_StoredPrestige()); prestige > 0) {
            const buildingTypes level = houseOfLevel(building.getEffectiveHouseUpgradeRank(gameTick));
            const ProductionPerHourAndCap production = GetPrestigeProductionPerHourAndCapForHouse(
                level, building.B1_NumServicesShort(), shard.ShardID, kNoUpgrade);
            // A capacity below 1 would be cut to 0, which stands for no maximum, so at least 1 is
            // passed.
            return showGoods(Commodities::Prestige, prestige, std::max(1, int(production.cap)));
        }
        constexpr int kNoMaximum = 0;
        // Reached only if there is no prestige to show, so prestige hides the Senate points until
        // it is collected.
        if (const int points = DisplaySenatePointValue(building.B4_StoredSenatePoints()); points > 0)
            return showGoods(Commodities::SenatePoints, points, kNoMaximum);
    } else if (isForum(type)) {
        if (const int coins = int(getCoinFromForumTax(building.B4_Stored_Forum_Tax())); coins > 0 && isOwnGround)
            return showGoods(Commodities::fakeCoin, coins,
                             getForumTaxCapacity(getEffectiveForumType(building, gameTick)));
    } else if (!isWharf(type)) {
        // Unlike houses and forums, workshops show their goods whoever owns the ground.
        const Commodities commodity = getCommodityTypeFromBuildingType(type);
        const int units = building.storedUnits();
        if (commodity == Commodities::nothing || isService(commodity) || units < 1) return;
        const buildingResourceValues production =
            getBuildingProductionValues(shard, type, building.getEffectiveBuildingUpgradeRank(gameTick), kNoUpgrade,
                                        getCardsInPlay(shard, building.Player()), viewer.currentEpoch);
        showGoods(commodity, units, production.actualCapacityWithCardsAndBonus);
    }
}

// Returns 0 if no rank is to be shown, which includes levels outside 1 to 100.
int rankShown(const Building& building, int64_t gameTick)
{
    if (building.Type() == buildingTypes::FireDepot) return 0;  // can't be upgraded
    const int rank = building.getEffectiveLevel(gameTick);
    return rank >= 1 && rank <= 100 ? rank : 0;
}

void addPieces(TileSpriteData& record, const Shard& shard, const Building& building, const CityViewer& viewer,
               int64_t gameTick)
{
    const buildingTypes type = building.Type();
    const bool isDockOrMonument = type == buildingTypes::Docks || isMonument(type);
    const int rank =
        isDockOrMonument && viewer.isNewcomersIsland ? levelOnIsland(type) : building.buildingUpgradeRank();
    // Has to be read before the picture is replaced below. A dock or monument that still has a
    // terrain picture is an empty plot and keeps it.
    const bool isEmptyPlot = record.mapGraphicCollectionData.collection == Terrain;
    if (hasFort(type) || (isWharf(type) && rank > 0) || (isDockOrMonument && !isEmptyPlot) ||
        isBuildingResourceShardProductionBuilding(type)) {
        std::vector<SpritePiece> pieces =
            picturePieces(type, rank, pictureStateOf(building, shard, record.isCurrentPlayersBuilding));
        // The first piece becomes the tile's own picture and the others are attached to it, so
        // there must be at least one. assign discards earlier pieces; pillars and scaffolding
        // therefore have to be added afterwards.
        record.mapGraphicCollectionData = pieces.front().sprite;
        record.pieces.assign(pieces.begin() + 1, pieces.end());
    }
    // For a forum, the building's ID is also the key of its owner's slot.
    const auto owner = isForum(type) ? shard.getShardResourcePtr(building.buildingID) : std::nullopt;
    if (owner && owner->isUsed()) append(record.pieces, pillarPieces(owner->SR2_Rank(), owner->SR2_ForumTopper()));

    // Asking about an earlier moment keeps the scaffolding up for kScaffoldingDelay after the
    // building is completed. The completion time in the record is moved by the same amount.
    if (building.isConstructing(gameTick - kScaffoldingDelay)) {
        const std::string stem = "under_construction_scaffolding_" + sizeSign(record.xWidth);
        const float frontDepth = isForum(type) ? -48 : -8;  // in front of all parts of a forum
        record.pieces.push_back({.sprite = {ScaffoldCollection, stem + "_back"}, .depth = 8});
        record.pieces.push_back({.sprite = {ScaffoldCollection, stem + "_front"}, .depth = frontDepth});
        record.completionTime = building.B5_CompletionTime() + kScaffoldingDelay;
    }
    // Comes last so that it covers the pieces from all steps above.
    std::erase_if(record.pieces, [](const SpritePiece& piece) { return !piece.sprite.isShown(); });
}

void addStoneCircleOverlay(TileSpriteData& record)
{
    const std::string& name = record.mapGraphicCollectionData.spriteName;
    if (name.find("StandingStone") != name.npos)
        record.pieces.push_back({.sprite = {Terrain2, name + "_effect"}, .keepsColour = true});
}

// Puts the bridge's front over whatever crosses it, and animated water beneath. The last character
// of the picture's name selects the row of the table, so a name ending in 3 gets four pieces of
// water.
void addBridgePieces(TileSpriteData& record, IPoint tile)
{
    struct Water {
        char letter;        // in the picture's name
        const char* point;  // of the bridge's picture, where the water is attached
    };
    // By the number of the bridge's picture, from 1. The last two bridges are twice as wide.
    // clang-format off
    constexpr Water kWaters[4][4] = {
        {{'E', "bridgeAnimatedWaterPointLBL"}, {'K', "bridgeAnimatedWaterPointLTL"}},
        {{'B', "bridgeAnimatedWaterPointRTR"}, {'H', "bridgeAnimatedWaterPointRBR"}},
        {{'E', "bridgeAnimatedWaterPointLBL"}, {'K', "bridgeAnimatedWaterPointLTL"}, {'E', "bridgeAnimatedWaterPointLBR"}, {'K', "bridgeAnimatedWaterPointLTR"}},
        {{'B', "bridgeAnimatedWaterPointRTR"}, {'H', "bridgeAnimatedWaterPointRBR"}, {'B', "bridgeAnimatedWaterPointRTL"}, {'H', "bridgeAnimatedWaterPointRBL"}}};
    // clang-format on
    const std::string name = record.mapGraphicCollectionData.spriteName;
    const int pictureNumber = name.empty() ? 0 : name.back() - '0';
    // Also ends here for an empty name or one that doesn't end in a digit from 1 to 4.
    if (pictureNumber < 1 || pictureNumber > 4) return;
    record.pieces.push_back({.sprite = {Terrain, name + "_overlay"}, .depth = -64, .point = "BridgeFrontPoint"});
    for (const Water& water : kWaters[pictureNumber - 1]) {
        // Narrow bridges fill only two of the four entries; the others are zero and end the loop.
        if (!water.letter) break;
        // Neighbouring pieces of water differ.
        constexpr int kNumPictures = 7;
        // The number of pieces grows with each round, so the picture advances by one and wraps
        // after 7. With a tile variant of 5 and one piece present, the numbers are 7, 1, 2 and 3.
        const int number = 1 + (TileVariant(tile).oneToEight + int(record.pieces.size())) % kNumPictures;
        const std::string picture = std::string("environment_dock_coast_") + water.letter + "_1x1_" + digits(number, 4);
        record.pieces.push_back({.sprite = {Terrain, picture}, .depth = 160, .point = water.point});
    }
}
