/*
 * Fills the client with an invented empire and opens the empire's panels and map views in typical
 * states, without a server. showEmpire() loads the real map, invents a status for its places and
 * adds travellers, and then opens the scene. The samples build on this: they look up a fitting
 * place or traveller, change the client's data where needed, and open the panel through the same
 * functions as the game. Several samples rely on the places that addForeigners() has chosen,
 * because findPlace() returns the same place for the same question.
 */
#include "base/Find.h"
#include "base/Resources.h"
#include "client/Client.h"
#include "client/Things.h"
#include "client/city/ShardHandling.h"
#include "client/empire/EmpireVillages.h"
#include "client/player/ClientUserData.h"
#include "client/scenes/SceneUpdater.h"
#include "client/world/Game.h"
#include "client/world/ServerClock.h"
#include "loc/texts/EmpireMap.h"
#include "model/city/BuildingPlacement.h"
#include "model/empire/EmpireFile.h"
#include "model/empire/MapDefinition.h"
#include "model/empire/Market.h"
#include "model/rules/Invasions.h"
#include "model/rules/Legions.h"
#include "model/rules/Relocation.h"
#include "model/rules/ShardIdentifier.h"
#include "screens/empire/BehaviourPnlMoveToCity.h"
#include "screens/empire/EmpireContents.h"
#include "screens/empire/EmpireMap.h"
#include "screens/empire/PnlEmpireCity.h"
#include "screens/empire/PnlEmpireDockingUI.h"
#include "screens/empire/PnlInvasionMarker.h"
#include "screens/empire/PnlJoinCity.h"
#include "screens/empire/PnlSelectEntryPoint.h"
#include "screens/empire/map/EmpireMapView.h"
#include "screens/empire/map/EmpireZoom.h"
#include "screens/empire/modes/ChoosePlaceMode.h"
#include "ui/Samples.h"
#include "ui/TabSystem.h"
#include "ui/UICanvasManager.h"
#include "ui/ways/Empire.h"

#include <cstdlib>

namespace {

constexpr int32_t kInvaders = 7;  // an EmpireEnemyTypes, and the number of their marker
constexpr int64_t kOtherPlayer = 77;
constexpr QPointF kLatium(1310, 1160);

/// Returns the first place of a kind in or near Latium; -1 = there is none.
int64_t findPlace(const Client& client, const std::function<bool(int64_t shardID)>& isWanted)
{
    // The area is a square, not a circle: x must lie between 1220 and 1400, and y between 1070 and
    // 1250, without the limits themselves.
    constexpr int kReach = 90;
    const auto* found = findWhere(client.empire.places(), [&](const VillageMapData& place) {
        const bool isNear = std::abs(place.x - kLatium.x()) < kReach && std::abs(place.y - kLatium.y()) < kReach;
        const bool isOnNewcomersIsland = place.ProvinceID == client.empire.map()->feedInProvinceID;
        return isNear && !isOnNewcomersIsland && isWanted(place.shardID);
    });
    // The first match in the order of places() wins. Repeated calls with the same condition
    // therefore agree, which lets a sample find again what addForeigners() has placed.
    return found ? found->shardID : -1;
}

/// Puts collectors into the player's city.
void hireCollectors(Client& client)
{
    Shard* city = client.shards.playingShard();
    if (!city) return;
    constexpr int kFreeID = 30;  // of a building that doesn't exist yet
    constexpr int kCollectors = 5;
    // The compound has room for one collector per rank.
    addBuilding(*city, kFreeID, buildingTypes::ExplorersCamp, {60, 60}, /*rank=*/kCollectors,
                city->findPlayer(client.user.userID));
    // One entry per collector, each naming the city where that collector lives. The building above
    // must exist in the same city.
    client.user.explorerHomes.assign(kCollectors, city->ShardID);
    client.game.PlayingShardID = city->ShardID;
}

/// Adds an invasion and its marker, a raid, legions of players without a god's house, and a ship.
void addForeigners(const Client& client, EmpireChanges& changes)
{
    // addLegion() has numbered its legions from 1 to the size of the list. Counting on from there
    // keeps the IDs unique, provided that the cities' legions are added first.
    int legionID = int(changes.legions.size());
    ClientInvasionMarkerInfo& marker = changes.invasionMarkersInfo.emplace_back();
    // The marker's number equals the enemy type, so kInvaders is enough to find the marker again,
    // as the PnlInvasionMarker sample does.
    marker.invasionMarkerID = marker.enemyType = kInvaders;
    marker.numWaves = 4;
    marker.currentWave = 1;
    marker.secondsUntilWave = 40'000;
    marker.secondsWaveOff = 151'200;
    for (const bool isRaid : {true, false}) {
        // The raid has three armies and no marker. The invasion has eight and belongs to the
        // marker above.
        const int numArmies = isRaid ? 3 : 8;
        ClientInvasionData& army = changes.invasions.emplace_back();
        army.InvasionID = numArmies;  // any unique number
        army.InvasionMarker = isRaid ? kNoInvasionMarker : kInvaders;
        army.EnemyType = EmpireEnemyTypes(kInvaders);
        army.NumberArmies = army.StartingNumberArmies = numArmies;
        army.Strength = numArmies;
        army.State = InvasionStates::Waiting;
        // Both rounds find the same town, so raid and invasion stand together there. The
        // PnlEmpireDockingUI sample shows this group.
        army.DestShard = findPlace(client, ShardIdentifier::isResourceShard);
        // With its arrival already a minute in the past, the army has finished its march and
        // stands at its destination.
        army.StartDate = army.EndDate = client.serverClock.getCurrentSystemTime() - 1min;
    }
    for (const int64_t userID : {kOtherPlayer, kOtherPlayer + 1, kOtherPlayer + 2}) {  // without a god's house
        Legion& legion = changes.legions.emplace_back();
        legion.legionID = ++legionID;
        legion.UserID = userID;
        legion.hostile = true;
        // Start and destination are equal, so the legion stands. The three legions of different
        // players share one sacred space and form the group for the second PnlEmpireDockingUI
        // sample.
        legion.startShard = legion.destShard = findPlace(client, ShardIdentifier::isSacredSpaceShard);
        legion.fortHealthPercent = legion.healthPercent = 70;
    }
    TradeShipment& ship = changes.tradeShipments.emplace_back();
    ship.ShipmentID = 1;
    ship.TradeType = EmpireTradeTypes::FromNodeToCity;
    ship.CommodityType = Commodities::Wood;
    ship.Amount = 40;
    ship.SourceShardID = findPlace(client, ShardIdentifier::isCapitalShard);
    ship.DestShardID = findPlace(client, ShardIdentifier::isPlayerShard);
    // The ship left 30 minutes ago and needs an hour, so it is halfway along its route when the
    // sample opens.
    ship.StartDate = client.serverClock.getCurrentSystemTime() - 30min;
    ship.ArrivalDate = ship.StartDate + 1h;
}

// Returns eight entries in slots 1 to 8, each with rank 5. Their user ID keeps its default value;
// samples that need particular inhabitants import their own.
std::vector<ShardOccupancyData> createResidents()
{
    constexpr int16_t kResidents = 8;
    std::vector<ShardOccupancyData> residents;
    for (int16_t slot = 1; slot <= kResidents; ++slot) {
        residents.emplace_back().forumSlot = slot;
        residents.back().rank = 5;
    }
    return residents;
}

/// Adds a city's legion. Every fifth one is the player's. Every fourth stands, the others march to the neighbour; one
/// in 25 was called back.
void addLegion(const Client& client, EmpireChanges& changes, int64_t cityShardID, int64_t neighbourShardID)
{
    Legion& legion = changes.legions.emplace_back();
    // Read after the legion was appended, so numbering starts at 1. The remainders decide the
    // rest: number 5 is the player's and marches, 20 is the player's and stands, and 25 is the
    // player's and was called back. These are the three states that the PnlEmpireLegion samples
    // look for.
    const int number = int(changes.legions.size());
    const bool isOwn = number % 5 == 0;
    const bool isStanding = number % 4 == 0;
    legion.legionID = number;
    legion.UserID = isOwn ? client.user.userID : kOtherPlayer;
    legion.startShard = legion.homeShard = cityShardID;
    // A standing legion is one whose start and destination are the same city.
    legion.destShard = isStanding ? cityShardID : neighbourShardID;
    legion.startTime = client.serverClock.getCurrentSystemTime() - 30min;
    legion.arrivalTime = legion.startTime + 1h;
    legion.fortHealthPercent = legion.healthPercent = 90;
    // Adding 1 after the remainder keeps the name ID between 1 and kNumLegionNames.
    legion.legionNameID = number % kNumLegionNames + 1;
    legion.cancelled = number % 25 == 0;
}

/// Shows the whole empire, shared by all houses, with travellers on every road.
bool showEmpire(ui::UICanvasManager& canvas)
{
    Client& client = canvas.client;
    // The empire is set up only while its scene isn't open. Later samples reuse it, including
    // whatever earlier ones have changed in the client's data.
    if (client.scenes.IsInEmpireScene()) {  // set up by an earlier sample
        EmpireMap::of(canvas)->open();      // shows the panels over the map again
        return true;
    }
    auto loaded = MapDefinition::load(Resources::ofProgram(), "EmpireMap2", {.worldID = 1});
    // add() doesn't open the sample if this returns false.
    if (!loaded) return false;
    const auto map = std::make_shared<const MapDefinition>(std::move(*loaded));
    client.user.currentDisplayMapDefinition = client.user.currentMapDefinition = map;
    // Has to come before the loops below and the calls of findPlace(), which read the places and
    // the map from the client.
    client.empire.init(map, client.game.PlayingShardID);

    EmpireStatus status;
    EmpireChanges changes;
    for (const auto& [id, province] : map->provinceData) changes.activeProvinces.push_back(id);
    constexpr int kAlliances = 21;
    // House IDs in the next loop are remainders of kNumGods, so they stay within the indexes of
    // this list.
    changes.houses.resize(kNumGods);
    for (int32_t id = 1; id <= kAlliances; ++id)
        changes.alliances.push_back({.AllianceID = id, .HouseID = id % kNumGods});
    Markets markets;
    markets.createMarkets(*map);
    status.tradeNodeData.assign(markets.markets.begin(), markets.markets.end());
    for (const VillageMapData& place : client.empire.places()) {
        EmpireMapShardStatus& placeStatus = status.empireMap.emplace_back();
        placeStatus.shardID = place.shardID;
        placeStatus.ownershardID = -1;
        placeStatus.numCommodities = 5;
        // Towns, capitals and other places get just the basic status above. Alliance, level,
        // residents and legion are for cities.
        if (!ShardIdentifier::isPlayerShard(place.shardID)) continue;
        // The result lies between 1 and 21, the IDs given to the alliances above. Province 43 gets
        // 43 % 21 + 1 = 2. Cities of one province thus belong to the same alliance.
        placeStatus.allianceID = place.ProvinceID % kAlliances + 1;
        placeStatus.cityLevel = place.x % 400;  // a mixture of small and large cities
        status.occupancyData[place.shardID] = createResidents();
        const auto links = map->zoneLinkMap.getShardLinks(place.shardID);
        // The test for links also protects the call below, which takes the first neighbour without
        // checking.
        const bool hasLegion = !links.empty() && place.x % 3 == 0;  // about every third city
        if (hasLegion) addLegion(client, changes, place.shardID, *links.begin());
    }
    // The player's own legions are kept a second time in the user's data, apart from the legions
    // of the map.
    for (const Legion& legion : changes.legions)
        if (legion.UserID == client.user.userID) client.user.legions.setLocalUserLegion(legion);
    // Follows the loop over the places, because the new legions continue its numbering.
    addForeigners(client, changes);
    client.empire.setEmpireMapData(status, changes);
    hireCollectors(client);
    // The scene opens last, when places, travellers and the player's city are ready for it.
    client.scenes.OpenEmpireMap();
    return true;
}

using ui::UICanvasManager;

// Searches the whole map, unlike findPlace(), which stays near Latium. Nothing opens if no place
// fits.
void openPanelOfPlace(UICanvasManager& canvas, const std::function<bool(const VillageMapData&)>& isWanted)
{
    const std::vector<VillageMapData>& places = canvas.client.empire.places();
    if (const auto* first = findWhere(places, isWanted))
        canvas.to<ui::ways::Empire>().OpenEmpireCityPanel(first->shardID);
}

// Requires that a PnlEmpireCity has been opened before, since it looks up that panel and switches
// its tab.
void openControlTab(UICanvasManager& canvas)
{
    constexpr int kControlTab = 1;
    const ui::Item panel(&canvas.find<PnlEmpireCity>()->fader());
    ui::TabSystem(panel, "mainPanel/Content/TabSystem").InvokeTabPress(kControlTab);
}

// Takes the first traveller that fits, moves the view to it and opens its panel as a tap would. An
// army that stands among others on its side gets PnlEmpireDockingUI instead of the ring. Without a
// match neither view nor panel changes.
void openRing(UICanvasManager& canvas, EmpireMap& map, const std::function<bool(const MoveableSpriteData&)>& isWanted)
{
    const Client& client = canvas.client;
    for (const auto& [id, mover] : client.empire.movers.all())
        if (isWanted(mover)) {
            const auto route = routeOf(client.empire, id, client.serverClock.getCurrentSystemTime());
            // A marching traveller is shown at its present point on the route. One without a route
            // is shown at its destination, which must therefore be a place on the map.
            map.view()->jumpTo(route ? route->position : *pointOnMap(client.empire, mover.endShardID), kCloseUp);
            canvas.to<ui::ways::Empire>().OpenEmpireLegionPanel(id);
            // Redraws after the jump and leaves the loop, so that just one traveller's panel
            // opens.
            return map.refresh();
        }
}

}

void samples_empire(ui::Samples& samples)
{
    using namespace ShardIdentifier;
    // Registers a sample that needs the empire. showEmpire() runs before the sample's own
    // function, which is skipped if the map can't be loaded.
    const auto add = [&samples](const std::string& name,
                                const std::function<void(UICanvasManager&, EmpireMap&)>& open) {
        // `open` is captured by copy, because the reference ends with this call while the sample
        // may be shown much later.
        samples.add(name, [open](UICanvasManager& canvas) {
            if (showEmpire(canvas)) open(canvas, *EmpireMap::of(canvas));
        });
    };
    using NamedKind = std::pair<const char*, bool (*)(int64_t)>;
    for (const auto& [name, isWanted] : {NamedKind("city", isPlayerShard),
                                         {"capital", isCapitalShard},
                                         {"town", isResourceShard},
                                         {"sacred space", isSacredSpaceShard}})
        add(std::string("PnlEmpireCity, ") + name, [isWanted = isWanted](UICanvasManager& canvas, EmpireMap& map) {
            // A legion that could go there
            canvas.client.user.legions.setLocalUserLegion(
                {.legionID = 1000, .homeShard = canvas.client.game.PlayingShardID});
            map.view()->jumpTo(kLatium, kWithSurroundings);
            canvas.to<ui::ways::Empire>().OpenEmpireCityPanel(findPlace(canvas.client, isWanted));
        });
    add("PnlEmpireCity, capital of the player's house", [](UICanvasManager& canvas, EmpireMap&) {
        Client& client = canvas.client;
        const auto& places = client.empire.places();
        const auto* capital = findWhere(places, [](const VillageMapData& place) {
            return isCapitalShard(place.shardID) &&
                   place.provinceLevel > kHomeland;  // markets in Italy are always open
        });
        if (!capital) return;
        // Gives the player the capital through a chain: the player leads the first alliance, that
        // alliance holds the first role in its house, a city near Latium joins the alliance, and
        // the capital is owned by that city.
        client.things.write([&client, shardID = capital->shardID](Things& things) {
            Alliance& ownAlliance = things.alliances.alliances.front();
            ownAlliance.alliancePositionWithinHouse = AlliancePositions::HouseDux;
            // Builds the list of members anew with a single entry, which the next statement
            // completes.
            ownAlliance.members.emplace(1).front().UserID = client.user.userID;
            ownAlliance.members->front().positionWithinAlliance = AlliancePositions::Princeps;
            const int64_t city = findPlace(client, isPlayerShard);
            things.places.at(city).allianceID = ownAlliance.AllianceID;
            things.places.at(shardID).ownerShardID = city;
            // Comes last because it works from the places and alliances as changed above.
            things.markets.updateOwners(things.places, things.alliances, client.serverClock.getCurrentSystemTime());
        });
        canvas.to<ui::ways::Empire>().OpenEmpireCityPanel(capital->shardID);
    });
    add("PnlEmpireCity, stronghold", [](UICanvasManager& canvas, EmpireMap&) {
        openPanelOfPlace(canvas, [](const VillageMapData& place) { return isBarbarianStrongholdShard(place.shardID); });
    });
    // Has a name of its own because two samples share it: one stops at the panel, the other goes
    // on to the control tab.
    const auto openLockedTown = [](UICanvasManager& canvas, EmpireMap&) {
        openPanelOfPlace(canvas, [&empire = canvas.client.empire](const VillageMapData& place) {
            return isResourceShard(place.shardID) && empire.StrongholdLocked(place.shardID);
        });
    };
    add("PnlEmpireCity, locked town", openLockedTown);
    add("PnlEmpireCity, town to claim", [](UICanvasManager& canvas, EmpireMap&) {
        openPanelOfPlace(canvas, [&empire = canvas.client.empire](const VillageMapData& place) {
            return isResourceShard(place.shardID) && place.provinceLevel == kHomeland &&
                   !empire.StrongholdLocked(place.shardID);
        });
        openControlTab(canvas);
    });
    add("PnlEmpireCity, control of a locked town", [openLockedTown](UICanvasManager& canvas, EmpireMap& map) {
        openLockedTown(canvas, map);
        openControlTab(canvas);
    });
    add("PnlEmpireLegion, trade ship", [](UICanvasManager& canvas, EmpireMap& map) {
        openRing(canvas, map, [](const auto& mover) { return mover.objectType == MMVO::TRADESHIPMENT; });
    });
    enum class Direction { None, Outbound, Returning };
    for (const auto& [name, direction] : {std::pair("", Direction::None),
                                          {", on its way", Direction::Outbound},
                                          {", called back", Direction::Returning}})
        add(std::string("PnlEmpireLegion") + name, [direction = direction](UICanvasManager& canvas, EmpireMap& map) {
            openRing(canvas, map, [direction, userID = canvas.client.user.userID](const MoveableSpriteData& mover) {
                Direction heading = Direction::Outbound;
                // Tested first, so a legion whose start and destination are equal counts as
                // standing even if it was called back.
                if (mover.startShardID == mover.endShardID) heading = Direction::None;
                else if (mover.cancelled) heading = Direction::Returning;
                return mover.userID == userID && heading == direction;
            });
        });
    add("PnlEmpireLegion, barbarians", [](UICanvasManager& canvas, EmpireMap& map) {
        constexpr int32_t kInvasionID = 9;
        const int64_t sutrium = makeXYID(1248, 1207);  // so close to Caere that names and armies could overlap
        // The two places are 5 units apart in x and 16 in y.
        const int64_t caere = canvas.client.empire.map()->getShardIDFromXY(makeXYID(1243, 1191));
        canvas.client.things.write([=](Things& things) {
            things.places.invasions.push_back({.InvasionID = kInvasionID,
                                               .StartingNumberArmies = 8,
                                               .NumberArmies = 8,
                                               .DestShard = sutrium,
                                               .State = InvasionStates::Waiting});
            Legion friendlyLegion;
            friendlyLegion.legionID = 9000;
            friendlyLegion.startShard = friendlyLegion.destShard = caere;
            friendlyLegion.fortHealthPercent = 80;
            things.places.legions.push_back(friendlyLegion);
        });
        // Both conditions are needed: addLegion() also gives out number 9, and addForeigners() has
        // added other barbarians, with the IDs 3 and 8.
        openRing(canvas, map, [](const auto& mover) { return mover.isBarbarian() && mover.objectID == kInvasionID; });
    });
    add("BehaviourPnlEmpireLegend", [](UICanvasManager& canvas, EmpireMap& map) {
        map.view()->jumpTo(kLatium, kWithSurroundings);
        // This function is set when the display fills its legend part. It works as a switch, so a
        // call while the legend is open closes it.
        canvas.to<ui::ways::Empire>().OpenEmpireMapLegendPanel();
    });
    add("PnlSelectValidPositionToSendLegion", [](UICanvasManager& canvas, EmpireMap& map) {
        constexpr double kShownHeight = 400;
        map.view()->jumpTo(kLatium, kShownHeight);
        // Cities alone are within reach here, so other land is grey. The chosen place is ignored.
        canvas.modes.begin<ChoosePlaceMode>(canvas, map, isPlayerShard, [](int64_t) {});
    });
    add("PnlJoinCity", [](UICanvasManager& canvas, EmpireMap&) {
        const int64_t city = findPlace(canvas.client, isPlayerShard);
        std::vector<ShardOccupancyData> occupants;
        // The slots have gaps on purpose, to show free plots between occupied ones. Slot 4, for
        // example, gets rank 10 + 4 * 3 = 22 and user 74.
        for (const int16_t slot : {1, 3, 4, 9}) {
            occupants.emplace_back().forumSlot = slot;
            occupants.back().rank = int16_t(10 + slot * 3);
            occupants.back().userID = 70 + slot;
        }
        canvas.client.empire.ImportOccupancyData(city, occupants);
        canvas.open<PnlJoinCity>(city, HomeOffer{.cityID = 1});
    });
    add("PnlJoinCity, empty", [](UICanvasManager& canvas, EmpireMap&) {
        const int64_t city = findPlace(canvas.client, isPlayerShard);
        canvas.client.empire.ImportOccupancyData(city, {});
        for (int neighbour = 0; neighbour < 2; ++neighbour) {  // the panel names two inhabited cities
            std::vector<ShardOccupancyData> occupants(1);
            occupants.front().userID = 70;
            // Evaluated anew in each round: the city that the first round has filled is inhabited
            // by the second, which therefore moves on to another one.
            const auto isFree = [&](int64_t id) {
                return id != city && isPlayerShard(id) && !canvas.client.things.places.isInhabited(id);
            };
            canvas.client.empire.ImportOccupancyData(findPlace(canvas.client, isFree), occupants);
        }
        canvas.open<PnlJoinCity>(city, HomeOffer{.cityID = 1});
    });
    add("PnlSelectEntryPoint", [](UICanvasManager& canvas, EmpireMap&) {
        Legion legion;
        legion.legionID = 1;
        legion.UserID = canvas.client.user.userID;
        // With start and destination equal, the legion already stands in the town whose entrances
        // are shown.
        legion.destShard = legion.startShard = legion.markerShardID = findPlace(canvas.client, isResourceShard);
        // The entrance that the legion used last
        legion.markerX = 15;
        legion.markerY = 150;
        // The panel is given nothing but the legion's ID, so the legion must be stored under that
        // ID beforehand.
        canvas.client.user.legions.setLocalUserLegion(legion);
        canvas.open<PnlSelectEntryPoint>(1);
    });
    for (const auto& [name, isWanted] : {NamedKind("", isResourceShard), {", legions", isSacredSpaceShard}})
        add(std::string("PnlEmpireDockingUI") + name, [isWanted = isWanted](UICanvasManager& canvas, EmpireMap&) {
            // Hostile armies wait at both places: the raid and the invasion in the town, and the
            // three foreign legions in the sacred space.
            const ui::Item panel(
                &canvas.open<PnlEmpireDockingUI>(findPlace(canvas.client, isWanted), /*hostile=*/true).fader());
            constexpr int kFirstArmy = 0;
            // Passes the index of the first army to the list, as a tap on it would.
            ui::Item(panel, "mainPanel/Content/leftSide/armies").call("tap", kFirstArmy);
        });
    add("PnlInvasionMarker", [](UICanvasManager& canvas, EmpireMap& map) {
        map.show(kInvaders);  // their marker
        canvas.open<PnlInvasionMarker>(kInvaders);
    });
    constexpr auto kTimeOfMarch = 40min + 12s;
    // Added directly and not through add(), because this question needs no empire behind it. The
    // answer is ignored.
    samples.add("BehaviourPnlMoveToCity", [](UICanvasManager& canvas) {
        canvas.open<BehaviourPnlMoveToCity>(BehaviourPnlMoveToCity::Question{.timeOfMarch = kTimeOfMarch}, [](bool) {});
    });
    samples.add("BehaviourPnlMoveToCity, unclaimed", [](UICanvasManager& canvas) {
        using namespace Loc::EmpireMap;
        canvas.open<BehaviourPnlMoveToCity>(
            BehaviourPnlMoveToCity::Question{.timeOfMarch = kTimeOfMarch,
                                             .friendNote = key_NobodyToHelp() + " " + key_ClaimAsEnemy(),
                                             .enemyNote = key_ClaimBeforeEntering()},
            [](bool) {});
    });
    using NamedHeight = std::pair<const char*, double>;
    // The number is the height of the map section shown, so a smaller one brings the view closer.
    for (const auto& [name, height] : {NamedHeight("far", 1900), {"middle", 700}, {"near", 230}, {"city", 80}})
        add(std::string("EmpireMap, ") + name, [height = height](UICanvasManager&, EmpireMap& map) {
            map.view()->jumpTo(kLatium, height);
            map.refresh();  // shows the travellers there
        });
    add("EmpireMap, enemy in the player's city", [](UICanvasManager& canvas, EmpireMap&) {
        Legion enemy;
        // Far above the numbers of the other samples' legions, so that it replaces none of them.
        enemy.legionID = 100'000;
        enemy.UserID = kOtherPlayer;
        enemy.startShard = findPlace(canvas.client, isPlayerShard);
        // Makes the place where the enemy stands one of the player's cities.
        canvas.client.user.cityData.push_back({.thisShardID = enemy.startShard});
        canvas.client.user.legions.setOtherUserLegion(enemy);
    });
}
