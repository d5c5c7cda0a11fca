/*
 * Registers named samples of the city's panels: functions that bring the client into a chosen
 * state and then open a panel on it. Most building samples put a building into the current city
 * with build(), adjust it and pass it to openPanel(), so they need a city in playingShard()
 * beforehand. The samples of the build menu and the ring call openCity() first, which provides
 * one. State has to be prepared before the panel opens.
 */
#include "client/Client.h"
#include "client/city/ShardHandling.h"
#include "client/player/ClientUserData.h"
#include "client/scenes/SceneUpdater.h"
#include "client/store/CardCollection.h"
#include "model/city/BuildingPlacement.h"
#include "model/city/Threats.h"
#include "model/city/Vault.h"
#include "model/layer/Combat.h"
#include "model/rules/Buildings.h"
#include "model/rules/ResearchQueue.h"
#include "model/rules/ResearchRules.h"
#include "model/shard/Shard.h"
#include "net/AccountAnswer.h"
#include "screens/city/CityLegions.h"
#include "screens/city/CityMap.h"
#include "screens/city/PnlBuild.h"
#include "screens/city/PnlBuildingRadialUI.h"
#include "screens/city/PnlBuildingSelectOptions.h"
#include "screens/city/PnlCoverage.h"
#include "screens/city/SubPnlUpgrade.h"
#include "screens/city/modes/PlaceBuildingMode.h"
#include "ui/Samples.h"
#include "ui/UICanvasManager.h"

#include <utility>

namespace {

constexpr int kSampleBuilding = 900;  // building ID
// Written both to the marker on the map and to the user's record of the legion. The two must
// agree, as this ID links them.
constexpr int kSampleLegion = 9;      // legion ID
// Used three times in selectLegion(): to fetch the entity, as currentShardEntityID in the legion's
// record, and to select the legion.
constexpr int kSampleMarker = 300;    // entity ID of that legion

/// Puts a building of the player into the current city; the next update removes it.
Building build(ui::UICanvasManager& canvas, buildingTypes type, int rank)
{
    Shard& shard = *canvas.client.shards.playingShard();
    Building building =
        addBuilding(shard, kSampleBuilding, type, {60, 60}, rank, shard.findPlayer(canvas.client.user.userID));
    building.set_B1_GotRoadRoute(true);
    // The stock is counted in thousandths, so this stands for 4 whole units.
    building.set_storedCommodities(4 * Building::kThousandths);
    // The result gives access to the building in the shard: openSite() and others change it after
    // this call, and the panel, which is given only a tile, shows those changes.
    return building;
}

/// Puts a legion of the player on the map and selects it.
void selectLegion(ui::UICanvasManager& canvas)
{
    Shard& shard = *canvas.client.shards.playingShard();
    EPtr marker = *shard.getEPtr(kSampleMarker);
    // Clears what the entity held before, so that no old values mix with those set below. It has
    // to come before the setters.
    marker.clearEntity();
    marker.set_E1_Type(entityType::LegionMarker);
    marker.set_E2_Player(shard.findPlayer(canvas.client.user.userID));
    marker.set_E4_LegionOrArmyID(kSampleLegion);
    moveLegionTo(shard, marker, {50, 50});
    marker.set_E1_FortHealthPercent(80);
    marker.set_E1_StrengthBand(5);
    // The user's own record of the legion, next to the marker that everybody sees on the map. Home
    // and current shard are the same, so the legion stands in its home city, and the 80 percent
    // repeat the marker's value.
    canvas.client.user.legions.setLocalUserLegion({.UserID = canvas.client.user.userID,
                                                   .legionID = kSampleLegion,
                                                   .legionNameID = 8,
                                                   .homeShard = shard.ShardID,
                                                   .currentShard = shard.ShardID,
                                                   .currentShardEntityID = kSampleMarker,
                                                   .fortHealthPercent = 80});
    // Comes last: the legion is selected by its marker's ID alone, so the marker and the record
    // must exist by then.
    CityMap::of(canvas)->legions().OpenLegionMarkerSelectOptions(kSampleMarker);
}

// The panel gets the building's tile, not the object, so the building must already stand in the
// city. The returned panel lets a sample go on with showMore() or onClose().
PnlBuildingSelectOptions& openPanel(ui::UICanvasManager& canvas, const Building& building)
{
    return canvas.open<PnlBuildingSelectOptions>(tileOf(building));
}

// Requires that the player has a forum in the current city, as the result of the search is
// dereferenced at once.
Building ownForum(ui::UICanvasManager& canvas)
{
    const Shard& shard = *canvas.client.shards.playingShard();
    return *shard.getUserForum(canvas.client.user.userID);
}

/// Opens the page of a well under construction.
void openSite(ui::UICanvasManager& canvas)
{
    Building well = build(canvas, buildingTypes::Well, 3);
    constexpr auto kTimeLeft = 12min + 34s;
    // Dividing the duration by 1ms gives a plain number: 12 min 34 s are 754 s, so 754,000 is
    // added to the current tick. The time left is thus the same whenever the sample is opened.
    well.set_B5_CompletionTime(canvas.client.shards.playingShard()->gameTick() + kTimeLeft / 1ms);
    openPanel(canvas, well);
}

// Prepares the home state and opens a city only if none is on the screen. The city is fetched
// last, since opening the scene can change which one is current.
const Shard& openCity(ui::UICanvasManager& canvas)
{
    ui::makeHome(canvas);
    if (!canvas.client.scenes.IsInShardScene()) canvas.client.scenes.OpenShardScene();
    return *canvas.client.shards.playingShard();
}

}

void samples_city(ui::Samples& samples)
{
    samples.add("EntitySelectedCanvas", selectLegion);
    using ui::UICanvasManager;
    using enum buildingTypes;
    using Kind = std::tuple<const char*, buildingTypes, int>;
    // Only the first entry names Kind. The type of the whole list follows from it, and the other
    // entries are converted to it. The last value is the rank passed to build().
    for (const auto& [name, type, rank] : {Kind{"house", House_Hovel_14, 0},
                                           {"palace", House_palace_4, 0},
                                           {"service", Taverna, 1},
                                           {"academy", Academy, 20},
                                           {"academy's ground", Academy, 0},  // its empty plot
                                           {"unveiled later", PaxRomana, 1},  // has no use yet, as its page says
                                           {"docks", Docks, 20},
                                           {"barbarians", BarbHall10, 0},
                                           {"barracks", Barracks, 6}})
        samples.add(std::string("Building, ") + name, [type = type, rank = rank](UICanvasManager& canvas) {
            // Runs long after the loop, when its list is gone. The lambda therefore holds its own
            // copies of type and rank.
            openPanel(canvas, build(canvas, type, rank));
        });
    samples.add("Building, producer", [](UICanvasManager& canvas) {
        // The research is derived from the same type as the building below, so a sample for
        // another producer must change both.
        grantResearch(canvas.client.user, getProductionResearchFromBuildingType(Bakers), /*level=*/8);
        openPanel(canvas, build(canvas, Bakers, 4));
    });
    samples.add("Building, house's services",
                [](UICanvasManager& canvas) { openPanel(canvas, build(canvas, House_Hovel_14, 0)).showMore(); });
    samples.add("Building, store too small", [](UICanvasManager& canvas) {
        ClientUserData& user = canvas.client.user;
        // Research enlarges the store. With so little of it, the next level needs more than fits.
        auto researches = std::exchange(user.researches, {});
        // Granted after the exchange has emptied the researches, so this single level is all the
        // player has while the panel is open.
        grantResearch(user, Researches::Water_Warehouse_storage, /*level=*/1);
        // The full researches travel in the lambda as a copy and return when the panel closes.
        // Without that, later samples would run with the reduced ones.
        openPanel(canvas, build(canvas, House_Hovel_9, 0)).onClose([&user, researches] {
            user.researches = researches;
        });
    });
    samples.add("Building, forum", [](UICanvasManager& canvas) { openPanel(canvas, ownForum(canvas)); });
    samples.add("Building, forum's store",
                [](UICanvasManager& canvas) { openPanel(canvas, ownForum(canvas)).showMore(); });
    samples.add("Building, asleep", [](UICanvasManager& canvas) {
        Building building = build(canvas, TimberYard, 2);
        building.set_turnedOn(false);
        openPanel(canvas, building);
    });
    samples.add("Building, being raised", openSite);
    samples.add("Building, cards for its builders", [](UICanvasManager& canvas) {
        // Round brackets matter here: they make one entry of 3 for each card type, while braces
        // would make a list of just two numbers.
        const std::vector<int32_t> threeOfEachKind(toInt(Cards::MAX_CARD_TYPES), 3);
        // The counts enter as an answer to GetCards, and before openSite(), so that the page finds
        // the cards when it opens.
        canvas.client.cardCollection.takeOver({.command = ProfileCommands::GetCards, .cardCounts = threeOfEachKind});
        openSite(canvas);
        // The button lies in SubPnlUpgrade, which has to exist by now, so openSite() must come
        // first.
        ui::Button(&canvas.find<SubPnlUpgrade>()->fader(), "btnUpgradeCards").press();
    });
    // Opens the panel by type and level instead of a tile, so no building is placed in the city.
    samples.add("Building, offered by the menu",
                [](UICanvasManager& canvas) { canvas.open<PnlBuildingSelectOptions>(WineMaker, 1); });
    samples.add("Building, stone circle", [](UICanvasManager& canvas) {
        Building circle = build(canvas, StoneCircle, 0);
        circle.set_B1_StoneCircleInactive(true);
        openPanel(canvas, circle);
    });
    samples.add("Building, city guard", [](UICanvasManager& canvas) {
        const Building watch = build(canvas, CityWatch, 12);
        cityWatchUpgraded(*canvas.client.shards.playingShard(), watch);
        openPanel(canvas, watch);
    });
    samples.add("Building, city guard at rest", [](UICanvasManager& canvas) {
        Shard& shard = *canvas.client.shards.playingShard();
        const Building watch = build(canvas, CityWatch, 12);
        cityWatchUpgraded(shard, watch);
        // The last use is set to the current tick, as if the guard had been used this very moment.
        // It follows cityWatchUpgraded(), so that call can't overwrite it.
        shard.getUserShardResources(canvas.client.user.userID)->set_SR5_LastCityWatchUsage(shard.gameTick());
        openPanel(canvas, watch);
    });
    // The panel takes the building's ID here, not its tile.
    samples.add("Building's reach",
                [](UICanvasManager& canvas) { canvas.open<PnlCoverage>(build(canvas, Taverna, 1).buildingID); });
    samples.add("PnlBuild", [](UICanvasManager& canvas) {
        openCity(canvas);
        canvas.open<PnlBuild>();
    });
    samples.add("PnlBuild, production", [](UICanvasManager& canvas) {
        openCity(canvas);
        canvas.open<PnlBuild>().ShowCategory(BuildMenuCategories::production);
    });
    samples.add("PnlBuild, captured houses", [](UICanvasManager& canvas) {
        const Shard& city = openCity(canvas);
        ClientUserData& user = canvas.client.user;
        // Vault items carry the ID of a city of the user, which differs from the shard's ID and is
        // looked up from it.
        const int cityID = user.cities.GetCityID(city.ShardID);
        // putIntoVault() gives access to the new item, and its city is set right there. The vault
        // is filled before the menu opens on this category.
        for (const int type : {toInt(House_Hovel_14), toInt(House_Insula_8)})
            putIntoVault(user, ItemCategory::TYPE_CAPTURED_BUILDING, type, /*data=*/0).cityID = cityID;
        canvas.open<PnlBuild>().ShowCategory(BuildMenuCategories::vault_captured_buildings);
    });
    samples.add("PnlBuild, after a move", [](UICanvasManager& canvas) {
        openCity(canvas);
        // Cleared before the menu opens, so that the menu finds the vault not yet opened after the
        // move.
        canvas.client.user.setNotificationFlag(NotificationStates::Flags::migrationVaultOpened, false);
        canvas.open<PnlBuild>();
    });
    samples.add("PnlBuildingRadialUI, forum", [](UICanvasManager& canvas) {
        const Shard& city = openCity(canvas);
        canvas.open<PnlBuildingRadialUI>().SetSelectedBuilding(city.findUserForum(canvas.client.user.userID));
    });
    samples.add("PnlBuildingRadialUI, placing", [](UICanvasManager& canvas) {
        openCity(canvas);
        // The mode begins first, so the ring sets up its buttons while a placement is under way.
        canvas.modes.begin<PlaceBuildingMode>(*CityMap::of(canvas), buildingTypes::House);
        canvas.open<PnlBuildingRadialUI>().SetupButtonsForPlacement();
    });
}
