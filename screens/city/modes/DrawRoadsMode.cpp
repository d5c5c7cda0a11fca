/*
 * Lets the player draw lines of road over the city, either to lay new pieces or to remove old
 * ones. begin() builds a preview from a set of rules for the chosen direction, and the preview
 * then collects the lines. From these lines come the order itself, the price in the ring and the
 * reasons why something can't be done. The preview exists only between begin() and end(), and the
 * methods in between use it without a test.
 */
#include "screens/city/modes/DrawRoadsMode.h"

#include "base/Find.h"
#include "client/Guide.h"
#include "client/city/CityViewer.h"
#include "client/city/TileSprites.h"
#include "loc/Markup.h"
#include "loc/Numbers.h"
#include "loc/texts/FTUE.h"
#include "loc/texts/General.h"
#include "loc/texts/Refusals.h"
#include "loc/texts/SuburbPanel.h"
#include "model/actions/ManageRoad.h"
#include "model/actions/Placement.h"
#include "model/actions/Warehouse.h"
#include "model/layer/RoadNetworks.h"
#include "model/rules/CommandPoints.h"
#include "model/rules/GameSettings.h"
#include "screens/city/CityMap.h"
#include "ui/IconTags.h"

bool DrawRoadsMode::isPlayersRoad(IPoint tile) const { return shard() && shard()->tile(tile).isPlayersRoad(); }

RoadLines::Rules DrawRoadsMode::rulesOfLaying() const
{
    RoadLines::Rules rules;
    // The functions look up the city at each call instead of keeping it, because they live as long
    // as the preview and the city may be gone by then.
    rules.isValid = [this](IPoint tile) {
        return shard() && client.guide().allowsPlace(buildingTypes::Road, tile) &&
               testRoadPlacement(*shard(), client.user, tile) == PlacementErrors::NoError;
    };
    rules.hasNothingToDo = [this](IPoint tile) { return isPlayersRoad(tile); };  // a line may start on an existing road
    rules.affordable = [this] {
        if (!shard()) return 0;
        const int price = ManageRoad::priceOf(*shard(), client.user, /*numTiles=*/1);  // may be 0 in a lesson
        // The number of pieces that the stone pays for, rounded down: 100 stone at a price of 12
        // are enough for 8. A price of 0 gives 1, which also avoids a division by zero.
        return price > 0 ? int(amountHeld(*shard(), client.user, Commodities::Stone)) / price : 1;
    };
    return rules;
}

// Mirrors the rules of laying: the limit comes from command points instead of stone, and tiles
// without a road are the ones with nothing to do.
RoadLines::Rules DrawRoadsMode::rulesOfRemoving() const
{
    return {.isValid = [this](IPoint tile) { return shard() && isRemovableRoad(*shard(), map.viewer().player, tile); },
            .affordable = [this] { return int(client.user.CommandPoints()) / GameSettings::ROAD_DELETE_COST; },
            .hasNothingToDo = [this](IPoint tile) { return !isPlayersRoad(tile); }};
}

bool DrawRoadsMode::begin()
{
    if (!shard()) return false;
    // Only the last rule is shared by both directions. It has to be set before the rules are moved
    // into the preview.
    RoadLines::Rules rules = isRemoving() ? rulesOfRemoving() : rulesOfLaying();
    rules.isOwnGround = [this](IPoint tile) { return shard() && map.viewer().is(shard()->getOwnerDataXY(tile)); };
    // The pieces drawn so far count as road when a picture is chosen, so that a planned line joins
    // up with itself and with the roads around it.
    const auto picture = [this](IPoint tile, const std::function<bool(IPoint)>& isDrawn) {
        return shard() ? getRoadTileString(getPlannedRoadTile(*shard(), tile, isDrawn), tile)
                       : SpriteCollectionStringData();
    };
    m_roads = std::make_unique<RoadPreview>(map.view(), std::move(rules), picture, isRemoving());
    m_roads->changed = [this] { Q_EMIT map.carried(); };
    // The guide may shift a new road to the place it wants, but it has no say in where roads are
    // removed.
    if (!isRemoving())
        m_roads->adjustPlace = [this](IPoint tile) {
            return client.guide().adjustBuildingPlace(buildingTypes::Road, tile);
        };
    return true;
}

void DrawRoadsMode::stepBack()
{
    // Takes back one line at a time and gives up when none is left. Once the order has been sent,
    // the lines can't be taken back, so it gives up at once.
    if (isSent() || !m_roads->takeBackLine()) giveUp();
}

void DrawRoadsMode::refresh() { m_roads->refresh(); }

void DrawRoadsMode::end()
{
    // The preview goes first, and with it the functions that refer to this mode.
    m_roads.reset();
    PlacementMode::end();
}

ManageRoadParams DrawRoadsMode::request() const
{
    // Removing uses the same order and the same kind of road; only batchDelete tells the two
    // apart.
    return {.logic = logicType::Road1,
            .batch = m_roads->lines().GetRoadPositionsAsBatchArray(),
            .batchDelete = isRemoving()};
}

std::string DrawRoadsMode::whyNotPlaced() const
{
    const RoadLines& lines = m_roads->lines();
    // The order is tested only once something has been drawn. An empty one would bring a refusal
    // in place of the hint below.
    const std::string reason = lines.markers().empty() ? "" : client.explain<ManageRoad>(request());
    if (!reason.empty()) return reason;
    if (lines.GetNumValidRoadTiles() > 0) return {};  // the other pieces can still be built or removed
    if (lines.isOnForeignGround())                    // the refusal for scrub fits roads, too
        return isRemoving() ? Loc::Refusals::key_SCRUB_WRONG_AREA() : Loc::Refusals::key_NOT_PLACED_IN_OWN_ZONE();
    return isRemoving() ? Loc::General::key_BuildRoadRemovalHint() : Loc::General::key_BuildRoadHint();
}

std::string DrawRoadsMode::explainImpossiblePieces() const
{
    // The limit on length comes first, as it concerns the drawing as a whole and not a single
    // piece.
    if (m_roads->lines().isFull())
        return fill(Loc::SuburbPanel::key_RoadTooLong(), {std::to_string(GameSettings::ROAD_MAX_BATCH)});
    // Kept in a variable because the search below returns a pointer into it. Only the first bad
    // piece decides which text is shown.
    const std::vector<RoadLines::Marker> markers = m_roads->lines().markers();
    const auto* impossible = findIn(markers, false, &RoadLines::Marker::isGood);
    if (!impossible) return {};
    if (isRemoving()) return Loc::SuburbPanel::key_RoadRemovalBlocked();
    return client.guide().allowsPlace(buildingTypes::Road, impossible->tile) ? Loc::SuburbPanel::key_RoadBlocked()
                                                                             : Loc::FTUE::key_PlaceInArea();
}

/// Returns price and stock, such as "36 / 1,200 stone", and the reason of a refusal.
std::string DrawRoadsMode::ringText(const std::string& refusal) const
{
    const int tiles = m_roads->lines().GetNumValidRoadTiles();
    // Without a valid piece there is no price to show, so the refusal stands alone.
    if (tiles == 0 || !shard()) return refusal;
    const Commodities paid = isRemoving() ? Commodities::fakeCommandPoints : Commodities::Stone;
    const int price = isRemoving() ? GetRoadDeleteCPCost(tiles) : ManageRoad::priceOf(*shard(), client.user, tiles);
    const double stock = amountHeld(*shard(), client.user.playerNow(), paid);
    std::string text = FormatNumberToStringWithCommas(price) + " / " + ui::exactAmountWithIcon(paid, int64_t(stock));
    // A refusal of the whole order outweighs the remark about single pieces, so only one of them
    // is added.
    addPart(text, "\n", refusal.empty() ? explainImpossiblePieces() : refusal);
    return text;
}

bool DrawRoadsMode::confirm(OnDone onDone)
{
    // The function owns onDone, as the answer may come after this method has returned. The caller
    // hears of it first, then the guide, and the guide only if roads were really laid.
    const auto onAnswer = [this, onDone = std::move(onDone)](bool isDone) {
        if (onDone) onDone(isDone);
        if (isDone && !isRemoving()) client.guide().happened(GuideEvent::RoadPlaced);
    };
    return send<ManageRoad>(request(), engine::SoundEffectTypes::PlaceRoad, onAnswer);
}
