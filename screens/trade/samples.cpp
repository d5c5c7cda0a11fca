/*
 * Registers named samples that show building pages and trade panels with prepared data. Most
 * callbacks go through openPage, which fills the playing city with wharves, places the building to
 * show and then opens the requested page for its tile. The import and export samples build on one
 * another: a later one works on a panel that an earlier step has opened, so it passes that step as
 * `before`. All of them change the client's own city, markets or user data, which the panels then
 * read.
 */
#include "client/Client.h"
#include "client/Things.h"
#include "client/city/ShardHandling.h"
#include "client/player/ClientUserData.h"
#include "model/city/BuildingPlacement.h"
#include "model/rules/PlaceOfType.h"
#include "screens/trade/BehaviourPnlImportExport.h"
#include "screens/trade/BehaviourSubPnlImportExportTrade.h"
#include "screens/trade/PnlSuburbMenu.h"
#include "ui/Samples.h"
#include "ui/UICanvasManager.h"
#include "ui/ways/City.h"
#include "ui/ways/Trade.h"

using enum BuildingPanelFunctions;

namespace {

// Building IDs
constexpr int kFirstWharf = 910;
// Lies between the wharves, 910 to 914, and the docks, 940 to 943, so the three groups can share a
// map without clashing IDs.
constexpr int kOpenedBuilding = 930;
constexpr int kFirstDock = 940;

/// Puts a building without an owner on the map. The city's next update removes the building again.
Building placeBuilding(Shard& shard, int id, buildingTypes type, int x, int y, int rank)
{
    Building building = addBuilding(shard, id, type, {x, y}, rank, PlayerID::Nobody);
    // Rank 0 stands for a building that isn't open yet, as with the last dock and the "unlock"
    // sample.
    building.set_B1_Unlocked(rank > 0);
    return building;
}

/// Adds five wharves with different stocks, in two rows.
void addWharves(Shard& shard)
{
    using enum buildingTypes;
    int index = 0;
    // The first entry fixes the type of the list, and the braced ones convert to it. Stocks are in
    // tenths, so 14'000 means 1400 units.
    for (const auto& [type, tenths] : {std::pair(Wharf_Wood, 14'000),
                                       {Wharf_Fish, 3200},
                                       {Wharf_Wine, 840},
                                       {Wharf_Pottery, 0},
                                       {Wharf_Marble, 640}}) {
        // The integer division drops the remainder, so each column takes two wharves: indices 0 to
        // 4 give x = 66, 66, 68, 68, 70, while y alternates between 58 and 60.
        const int x = 66 + index / 2 * 2;
        const int y = index % 2 ? 60 : 58;
        placeBuilding(shard, kFirstWharf + index, type, x, y, /*rank=*/8).set_storedCommodities(tenths);
        ++index;
    }
}

/// Adds four docks. The rank of the first one gives it two berths; the last one isn't open yet.
void addDocks(Shard& shard)
{
    int id = kFirstDock;
    for (const auto& [x, y, rank] : {std::tuple(58, 58, 42), {96, 58, 20}, {58, 96, 12}, {96, 96, 0}})
        placeBuilding(shard, id++, buildingTypes::Docks, x, y, rank);
    // ID 941, the dock at (96, 58). It has to be looked up after the loop, which places it.
    Building secondDock = *shard.getBuildingPtr(kFirstDock + 1);
    constexpr auto kTimeAtSea = 1520s;  // until the ship returns
    // Dividing the durations yields a plain number, 1'520'000, since a tick is counted as a
    // millisecond here.
    secondDock.set_B5_Dock_NextImport_Available_Tick(shard.gameTick() + kTimeAtSea / 1ms);
}

/// Returns the ID of a capital that sells the goods of the wharves.
int64_t provideCapital(Client& client)
{
    const int64_t shardID = placeOfType(ShardType::TRADE, /*position=*/{1100, 1310});
    // A market added by an earlier call is reused, so opening the samples repeatedly doesn't pile
    // up entries with the same ID.
    if (client.things.markets.find(shardID)) return shardID;
    // The market with ID 0 serves as the template and has to exist. Its copy differs in nothing
    // but the ID.
    const Market& standardMarket = *client.things.markets.find(0);
    Market& market = client.things.markets.markets.emplace_back(standardMarket);
    market.shardID = shardID;
    return shardID;
}

/// Opens a page of a building's panel. `storedTenths`: a wharf's goods, in tenths of a unit.
void openPage(ui::UICanvasManager& canvas, BuildingPanelFunctions page, buildingTypes type, int rank,
              int storedTenths = 0)
{
    Shard* shard = canvas.client.shards.playingShard();
    if (!shard) return;
    addWharves(*shard);
    Building building = placeBuilding(*shard, kOpenedBuilding, type, 66, 98, rank);
    building.set_storedCommodities(storedTenths);
    // These two types get the current user as their owner; the others stay with Nobody.
    if (type == buildingTypes::ExplorersCamp || type == buildingTypes::Barracks)
        building.set_Player(shard->findPlayer(canvas.client.user.userID));
    // What citizens have donated for the next upgrade
    building.set_B4_Wharf_Wood(300);
    building.set_B4_Wharf_Stone(120);
    building.set_B6_Wharf_Coin(9000);
    // Comes last, because the page is found by tile and the building must already stand there with
    // its values.
    canvas.to<ui::ways::City>().OpenPanelPage(page, tileOf(building));
}

}

void samples_trade(ui::Samples& samples)
{
    using ui::UICanvasManager;
    samples.add("SubPnlWharfTrade", [](UICanvasManager& canvas) {
        openPage(canvas, trade, buildingTypes::Wharf_Wine, /*rank=*/8, /*storedTenths=*/9000);
    });
    samples.add("SubPnlWharfResourceSelect", [](UICanvasManager& canvas) {
        openPage(canvas, resourceSelect, buildingTypes::Wharf_Empty, /*rank=*/2);
    });
    samples.add("SubPnlWharfResourceSelect, full", [](UICanvasManager& canvas) {
        openPage(canvas, resourceSelect, buildingTypes::Wharf_Wine, /*rank=*/8, /*storedTenths=*/9000);
    });
    samples.add("SubPnlWharfResourceSelect, led by others", [](UICanvasManager& canvas) {
        // Citizens are added before openPage runs, so the page opens on a city that already has
        // its leader.
        Shard& city = *canvas.client.shards.playingShard();
        // A leader and two deputies, in consecutive slots
        constexpr int kLeaderSlot = 5;
        int slot = kLeaderSlot;
        for (const char* name : {"Livia", "Marcus", "Tullia"}) {
            ui::addCitizen(city, slot, name, /*rank=*/20);
            ShardResources citizen = *city.getShardResourcePtr(slot);
            // Slot 5 becomes the leader, slots 6 and 7 the deputies.
            citizen.set_SR1_Status_IsLeader(slot == kLeaderSlot);
            citizen.set_SR1_Status_IsDeputy(slot > kLeaderSlot);
            ++slot;
        }
        openPage(canvas, resourceSelect, buildingTypes::Wharf_Wine, /*rank=*/8);
    });
    samples.add("SubPnlDonateUpgradeResourceSelect",
                [](UICanvasManager& canvas) { openPage(canvas, upgrade, buildingTypes::Academy, /*rank=*/10); });
    samples.add("SubPnlExplorersCamp",
                [](UICanvasManager& canvas) { openPage(canvas, explorer, buildingTypes::ExplorersCamp, /*rank=*/5); });
    samples.add("SubPnlDock",
                [](UICanvasManager& canvas) { openPage(canvas, dock, buildingTypes::Docks, /*rank=*/20); });
    const auto openImports = [](UICanvasManager& canvas) {
        addWharves(*canvas.client.shards.playingShard());
        addDocks(*canvas.client.shards.playingShard());
        // provideCapital runs first, as an argument, so the market exists by the time the panel
        // receives its ID.
        canvas.open<BehaviourPnlImportExport>(provideCapital(canvas.client));
    };
    samples.add("BehaviourPnlImportExport", openImports);
    const auto openTrade = [](UICanvasManager& canvas) {
        // Needs the panel that openImports opens, since the result of find is used directly.
        canvas.find<BehaviourPnlImportExport>()->OpenTradePanel(/*dockTarget=*/1, /*subDock=*/0);
    };
    samples.add("BehaviourSubPnlImportExportTrade", openTrade, /*before=*/openImports);
    samples.add(
        "SubSubPnlCargoTable",
        [](UICanvasManager& canvas) { canvas.find<BehaviourSubPnlImportExportTrade>()->OpenCargoTable(); },
        /*before=*/
        [openImports, openTrade](UICanvasManager& canvas) {
            // The order matters: openTrade looks for the panel that openImports creates. Both
            // lambdas are captured by value because the locals are gone when the sample runs.
            openImports(canvas);
            openTrade(canvas);
        });
    // Pages that no button of the building's ring opens are registered as `none`.
    samples.add("SubPnlBattleLootTable",
                [](UICanvasManager& canvas) { openPage(canvas, none, buildingTypes::Barracks, /*rank=*/5); });
    samples.add("SubPnlDonate, unlock",
                [](UICanvasManager& canvas) { openPage(canvas, upgrade, buildingTypes::Academy, /*rank=*/0); });
    samples.add("PnlSuburbMenu", [](UICanvasManager& canvas) { canvas.to<ui::ways::Trade>().OpenSuburbMenuPanel(); });
    samples.add("PnlSuburbMenu, the only city lost", [](UICanvasManager& canvas) {
        auto& cities = canvas.client.user.cityData;
        // A full copy, taken before the entry is overwritten. It supplies the lost ID below and
        // the values to restore.
        const PlayerCityData original = cities.front();
        cities.front().lostShardID = original.thisShardID;
        cities.front().thisShardID = -1;
        cities.front().lostReason = CityLostReasons::Inactivity;
        canvas.to<ui::ways::Trade>().OpenSuburbMenuPanel();
        // Puts the city back once the menu closes, so that later samples don't find it lost.
        // `original` is captured by value as it outlives this callback, whereas `cities` refers to
        // the client's own list.
        canvas.find<PnlSuburbMenu>()->onClose([&cities, original] { cities.front() = original; });
    });
    samples.add("SuburbPanelPlanningPermissions",
                [](UICanvasManager& canvas) { canvas.to<ui::ways::Trade>().OpenSuburbPlanningPermissions(); });
}
