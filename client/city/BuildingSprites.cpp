/*
 * Turns a building type, with its rank and the viewer's state, into a sprite collection and a
 * picture name, and finds names for plots and commodity icons too. GetBuildingString is the hub:
 * it tests one group of types after another, and the helpers before it return an empty name or
 * picture to pass a type on to the next test. Many names are a fixed stem plus a number that comes
 * from the type's place in its enum or from the rank. The name tables therefore have to keep the
 * order of the enums that index them. An empty result means that there is no picture.
 */
#include "client/city/BuildingSprites.h"

#include "base/Find.h"
#include "base/Texts.h"
#include "client/city/MonumentLooks.h"
#include "model/city/Sectors.h"
#include "model/city/Towns.h"
#include "model/rules/Buildings.h"
#include "model/rules/Services.h"
#include "model/shard/Shard.h"

#include <algorithm>

using enum SpriteCollection;

namespace {

// In the order of buildingTypes from FishFarm on.
constexpr const char* kWorkshops[] = {
    "0001_fish",
    "0002_furniture",
    "0003_vegetables",
    "0004_pots",
    "0005_oil",
    "0006_tunic",
    "",  // the meat farm is handled separately
    "0007_baker",
    "0008_utensil",
    "0009_wine",
    "0010_toga",
    "0011_plumber",
    "0012_carpet",
    "0013_mosaicmaker",
    "0014_finefurniture",
    "0015_tableware",
    "0016_flower",
    "0017_cake",
    "0018_jeweller",
    "0019_dressmaker",
    "0020_cushion",
};

// Indexed by the distance from Gardens_Medium_1, so the order must match buildingTypes up to
// Gardens_Large_4. A type added to that range needs its entry at the same place.
constexpr const char* kGardens[] = {
    "Garden_2x2_set_01",           "Garden_2x2_set_02",          "Garden_2x2_set_03",
    "Garden_2x2_set_04",           "Garden_1x1_Cypress_tree_05", "Garden_1x1_Cypress_tree_06",
    "Garden_1x1_Flower_Purple_01", "Garden_1x1_Flower_White_01", "Garden_1x1_Fountain_01",
    "Garden_1x1_Fountain_02",      "Garden_3x3_BushAndHedge_01", "Garden_3x3_BushAndHedge_02",
    "Garden_3x3_Path_01",          "Garden_3x3_Path_02",
};

// The levels of a barbarian hut from which the next picture shows
constexpr int kHutLevels[] = {3, 5, 7, 9, 11, 13, 15, 17, 20, 22, 24, 27, 30, 33, 36, 39, 42, 45, 48, 49};
// The ranks of a park from which the next picture shows
constexpr int kParkRanks[] = {3, 5, 9, 12, 16, 18, 21, 24, 27, 32, 36, 38, 42, 46, 50, 51};

// Gives the part of the name after "resource_2x2_", which the caller puts in front. An empty
// result tells GetBuildingString that the type is no mine, quarry or pit, and its tests go on.
std::string minePicture(buildingTypes type)
{
    using enum buildingTypes;
    switch (type) {
    case GoldMine:
    case Production_Gold: return "0006_gold_mine";
    case SilverMine:
    case Production_Silver: return "0005_silver-mine";
    case LeadMine:
    case Production_Lead: return "0004_lead-mine";
    case MarbleQuarry:
    case Production_Marble: return "0008_marble-quarry";
    case ClayPit:
    case Production_Clay: return "0009_clay-pit";
    case TimberYard:
    case Production_Wood: return "0010_timber-yard";
    case Stone_Quarry:
    case Production_Stone: return "0011_stone_quarry";
    case IronMine:
    case Production_Iron: return "0003_iron-mine";
    default: return {};
    }
}

std::string centreBuildingPicture(buildingTypes type, int rank)
{
    // Picture 2 shows from rank 6, and the later one from rank 15, as 15 - 9 = 6. Below rank 9 the
    // argument of the later one is negative, which still gives picture 1.
    const int picture = GetScaledAcademyLevel(rank);
    const int laterPicture = GetScaledAcademyLevel(rank - 9);  // changes nine ranks later
    switch (type) {
    case buildingTypes::Academy: return "academy_6x6_" + digits(picture, 4);
    case buildingTypes::Baths: return "baths_6x6_set_" + digits(picture, 4);
    case buildingTypes::Court: return "court_6x6_set_" + digits(picture, 4);
    case buildingTypes::SenateChamber: return "Senate_6x6_" + std::to_string(picture);
    case buildingTypes::Hospital: return "hospital_6x6_set_" + digits(laterPicture, 4);
    case buildingTypes::Pantheon: return "temple_6x6_set_" + digits(laterPicture, 4);
    case buildingTypes::Cistern: {
        // Ranks 0 to 9 are stage 0, and from rank 50 on the stage stays 5. Rank 7, for example,
        // gives stage 0 with the ending "_lv3", while rank 12 gives stage 1 without an ending.
        const int stage = std::min(rank / 10, 5);
        // From rank 2 to 9 the picture changes at every second rank.
        const std::string ending = stage == 0 && rank >= 2 ? "_lv" + std::to_string(rank / 2) : "";
        return "cistern_4x4_" + digits(stage, 4) + ending;
    }
    case buildingTypes::Park: {
        // The 16 thresholds give steps 1 to 17. Rank 4 has reached only the first one and gets
        // step 2; rank 50 has reached 15 and gets step 16. From rank 51 on the step is 17, for
        // which picture 0 stands in.
        const int step = 1 + countReached(kParkRanks, rank);
        return "park_2x2_" + digits(step > int(std::size(kParkRanks)) ? 0 : step, 4);  // 0 shows all higher ranks
    }
    default: return {};
    }
}

std::string barbarianHutPicture(const Building* building, const CityViewer& viewer)
{
    // Without a building neither its level nor its army can be looked up, so callers such as menus
    // get the first picture whatever the type.
    if (!building) return "barbarian_3x3_01";
    const int hutLevel = getHutLevel(building->Type());
    constexpr int kLevelsPerPicture = 6;
    // Huts of a pirate army have their own set, with a new picture every six levels: levels 1 to 6
    // show picture 1, level 7 shows picture 2.
    if (viewer.isPirateArmy(building->B4_ArmyID()))
        return "barbarian-africa_3x3_" + digits((hutLevel - 1) / kLevelsPerPicture + 1, 4);
    return GetBarbarianHutSprite(building->Type()).spriteName;
}

/// Returns the picture of a building that looks the same at every rank and in every place; empty for other types.
SpriteCollectionStringData singlePicture(buildingTypes type)
{
    using enum buildingTypes;
    // Consulted late in GetBuildingString, after the groups whose picture depends on the rank or
    // on the type's number. A new type with one fixed picture needs just a case here, unless an
    // earlier test already catches it.
    switch (type) {
    case Well: return {Buildings, "well_2x2_"};  // the whole name, without a number
    case MeatFarm: return {Buildings, "meat-farm_4x4_0001"};
    case SmallCourt: return {Buildings, "market_2x2_smallcourt"};
    case Healer: return {Buildings, "market_2x2_0021_healer"};
    case Grammaticus: return {Buildings, "Grammaticus_3x3_0001"};
    case Taverna:  // the table of buildings decides its size
        return {Buildings, getBuildingSize(type) == 2 ? "taverna_2x2_0001" : "taverna_3x3_0001"};
    case Washrooms: return {Buildings, "Washrooms_3x3_0001"};
    case PostOffice:
    case WatchTower: return {Buildings, "market_2x2_postoffice"};
    case ExplorersCamp: return {Buildings, "explorers-camp_set_3x3"};
    case Barracks: return {BuildingsThree, "Barracks_ground"};
    case BarbTreasure1: return {Terrain2, "barb_TreasureHut_3x3_01"};
    case BarbTreasure2: return {Terrain2, "barb_TreasureHut_3x3_02"};
    case Docks: return {CityCenter, "dock_8x8_base"};
    case Fort: return {BuildingsThree, "Fort_01_with_banner"};
    case FireDepot: return {Buildings, "FireDepot_4x4_0001"};
    case CityWatch: return {CityCenter, "watch_4x4_0001"};
    case Coliseum: return {BuildingsThree, "Coliseum_9x9_0001"};
    case CircusMaximum: return {BuildingsThree, "circus_bld_1"};
    case Vavurod_column: return {BuildingsThree, "column_building_9x9_Base"};
    case Colony: return {CityCenter, "outpost_barbarian-shard_7x7"};
    case Road: return {Terrain, "environment_road-set_1x1_41"};
    default: return {};
    }
}

}

SpriteCollectionStringData GetBarbarianHutSprite(buildingTypes type)
{
    const int hutLevel = getHutLevel(type);
    // Counts the thresholds that the level has reached: level 2 gives picture 1, level 3 gives 2,
    // level 10 gives 5, and from level 49 on it is 21.
    return {Terrain, "barbarian_3x3_" + digits(1 + countReached(kHutLevels, hutLevel), 2)};
}

// The first test that fits decides, so the order matters where groups could overlap. The range
// tests compare enum values and depend on the order of buildingTypes. `upgradeRank` counts only
// for the types in centreBuildingPicture, and `building` only for huts, exit arches and stone
// circles.
SpriteCollectionStringData GetBuildingString(buildingTypes type, int upgradeRank, const CityViewer& viewer,
                                             const Shard* shard, const Building* building)
{
    using enum buildingTypes;
    const int number = toInt(type);
    const auto numbered = [&](const char* stem) {
        return SpriteCollectionStringData{Buildings, stem + digits(number, 4)};
    };

    // The upper bounds work as a chain: each line relies on the ones before it having taken the
    // lower house types. The picture's number is the value of the type itself, not its place
    // within the group.
    if (isHouse(type)) {
        if (type <= House_Hovel_22) return numbered("housing_3x3_");
        if (type <= House_Domus_10) return numbered("housing_4x4_");
        return numbered(type <= House_villa_8 ? "housing_5x5_" : "housing_7x7_");
    }
    if (isForum(type)) return {Buildings, "forum_3x3_bit_ground_1"};
    // The meat farm lies within this range but has an empty entry in the table. Without the
    // exception it would end here with a bare stem instead of reaching singlePicture.
    if (isBetween(type, FishFarm, CushionsMaker) && type != MeatFarm)
        return {Buildings, std::string("market_2x2_") + kWorkshops[number - toInt(FishFarm)]};
    if (isShrine(type)) return {Buildings, "shrine_3x3_" + digits(pictureOfShrine(type), 4)};
    if (isBetween(type, Gardens_Medium_1, Gardens_Large_4))
        return {Buildings, kGardens[number - toInt(Gardens_Medium_1)]};
    if (isBetween(type, Statues_a_1, Statues_c_8))
        return {Buildings, "statue_1x1_" + digits(number - toInt(Statues_a_1) + 1, 4)};
    if (const std::string name = minePicture(type); !name.empty()) return {Buildings, "resource_2x2_" + name};
    if (isBarbBuilding(type)) return {Terrain, barbarianHutPicture(building, viewer)};
    // On the newcomers' island the type alone determines the level, and the rank passed in is
    // ignored. Elsewhere a negative rank counts as 0.
    const int rank = viewer.isNewcomersIsland ? levelOnIsland(type) : std::max(0, upgradeRank);
    if (const std::string name = centreBuildingPicture(type, rank); !name.empty()) return {CityCenter, name};
    if (isBuildingResourceShardProductionBuilding(type)) {
        // Indexed by the result of getBarbResourceBuildingPlotType, so the order must stay shed,
        // farm, trade.
        constexpr const char* kKinds[] = {"shed", "farm", "trade"};
        return {Terrain, std::string("barbarian_resource_bld_2x2_") +
                             kKinds[getBarbResourceBuildingPlotType(getPrimaryResourceBuildingLogic(type))]};
    }

    if (const SpriteCollectionStringData picture = singlePicture(type); picture.isShown()) return picture;
    switch (type) {
    case PaxRomana:
        // Until the statue has reached its first stage, and at any time on the newcomers' island,
        // the empty plot is shown. Stages above 10 keep picture 10.
        if (viewer.isNewcomersIsland || viewer.paxRomanaStatue < 1) return GetPlotSpriteStringCollection(type);
        return {CityCenter, "Statue_6x6_Pax-GoddessOfPeace_" + digits(std::min(viewer.paxRomanaStatue, 10), 2)};
    case ExitArch:
        if (!building) return {};
        return archSprite(FindBuildingSector(*building));
    case StoneCircle:
        if (!building) return {};
        // Without a shard it can't be known whether the circle is the main one, so it gets the
        // picture of the others.
        return stoneCircleSprite(shard && isMainStoneCircle(*building, shard->ShardID));
    default: return {};
    }
}

SpriteCollectionStringData GetBuildingImageString(const Shard& shard, const Building& building,
                                                  const CityViewer& viewer)
{
    return GetBuildingString(building.Type(), building.buildingUpgradeRank(), viewer, &shard, &building);
}

// The quarters NE and SW share one arch; any other value gets the second.
SpriteCollectionStringData archSprite(Dircs quarter)
{
    return {Terrain, quarter == Dircs::NE || quarter == Dircs::SW ? "Arch_A_3x3" : "Arch_B_3x3"};
}

SpriteCollectionStringData stoneCircleSprite(bool isMain)
{
    return {Terrain, isMain ? "StandingStone_6x6_1" : "StandingStone_6x6_2"};
}

SpriteCollectionStringData GetWharfSprite(int rank)
{
    // Ranks 0 to 4 give picture 1, rank 5 gives 2, and from rank 50 on it stays at 11. The clamp
    // also keeps negative ranks at 1.
    return {CityCenter, "wharf_2x2_" + digits(std::clamp(rank / 5 + 1, 1, 11), 4)};
}

// The special plots must be tested before the last line, which knows only the building's size and
// would give them the ordinary plot of that size.
SpriteCollectionStringData GetPlotSpriteStringCollection(buildingTypes type)
{
    if (type == buildingTypes::CircusMaximum) return {Terrain, "plot_9x18"};
    if (isWharf(type)) return {Terrain, "plot_2x2_wharf"};
    if (type == buildingTypes::Park) return {Terrain, "plot_2x2_garden"};
    return {Terrain, GetPlotString(getBuildingSize(type))};
}

std::string GetPlotString(int buildingSize) { return "plot_" + sizeSign(buildingSize); }

// Adding 4 moves the steps to ranks 6, 16, 26 and 36: rank 5 gives 9 / 10 = 0 and so level 1, rank
// 6 gives 10 / 10 = 1 and so level 2. The clamp holds the result at 5 from rank 36 on and at 1 for
// negative ranks.
int GetScaledAcademyLevel(int upgradeRank) { return 1 + std::clamp((upgradeRank + 4) / 10, 0, 4); }
// Rank 1 and below give 0, rank 2 gives 1, and from rank 5 on the result is 4.
int GetScaledExplorersCampLevel(int upgradeRank) { return std::clamp(upgradeRank - 1, 0, 4); }

int getBarbResourceBuildingPlotType(logicType logic)
{
    using enum logicType;
    constexpr logicType kFarms[] = {Water,  Vegetables, Oil,   Meat, Bread, Wine,         Honey,
                                    Lemons, Flowers,    Spice, Wool, Wheat, Exotic_plants};
    constexpr logicType kTrades[] = {Fish,      Tunics,        Glassware, Togas,         Plumbing,  Carpets,
                                     Mosaics,   FineFurniture, Tableware, IvoryCarvings, Jewellery, Dresses,
                                     Cosmetics, Cushions,      Silk,      Dye,           Linen};
    // Whatever is in neither list counts as a shed. A new kind of goods therefore gets a shed
    // until it is added to one of them.
    if (contains(kFarms, logic)) return 1;
    return contains(kTrades, logic) ? 2 : 0;
}

std::string GetCommodityImageSpriteString(Commodities commodity)
{
    using enum Commodities;
    // clang-format off
    // By number, from Wood on. Numbers 6 and 7 aren't in use.
    constexpr const char* kGoods[] = {
        "wood", "stone", "iron", "clay", "marble", "", "", "gold", "lead", "silver", "water", "fish", "basic_furniture", "vegetables",
        "pottery", "oil", "tunics", "meat", "furs", "bread", "utensils", "salt", "wine", "glassware", "togas", "honey", "plumbing",
        "carpets", "Mosaic", "lemons", "fine_furniture", "tableware", "flowers", "cakes", "spice", "ivory_carvings", "jewellery",
        "dresses", "cosmetics", "cushions", "wool", "wheat", "silk", "dye", "linen", "exotic_plants", "exotic_animals", "amber"};
    // Spelled like the files of the icons
    constexpr const char* kServices[] = {"Entertainment", "Religion", "Healthcare", "Adminsitration", "Sanitation", "Garden", "Education", "Justice"};
    // clang-format on
    if (isBetween(commodity, Wood, Amber)) {
        // Wood has number 1, hence the subtraction: fish, the twelfth entry, is number 12. The
        // empty entries keep later goods in their places and must not be removed; they yield an
        // empty name rather than a bare prefix.
        const char* name = kGoods[toInt(commodity) - 1];
        return *name ? std::string("resource_icon_") + name : "";
    }
    // The order of kServices must match the numbers that layerOf returns for services. Layer 0
    // gives "imgEntertainmentSupplied".
    if (isService(commodity)) return std::string("img") + kServices[layerOf(commodity)] + "Supplied";
    switch (commodity) {
    case fakeGlory: return "IcnGlory";
    case fakeVavurod: return "vevovo_small_pile";
    case fakeRelocationPoints: return "IcnRelocationPoints";
    case fakeReserchPoints: return "IcnResearch";
    case fakeCommandPoints: return "resource_icon_helmet";
    case fakeTacticalPoints: return "icnTP";
    case fakeImperialPoints: return "IcnImperialPoints";
    case fakeUnExploredSettlement:
    case fakeCoin: return "resource_icon_coin";
    case Prestige: return "IcnPrestiege";
    case SenatePoints: return "spqr";
    case fortPoints: return "IcnFort";
    case fakeCardpoints: return "IcnCardPoints";
    default: return {};
    }
}

SpriteCollectionStringData GetCommodityImageCollectionSmall(Commodities commodity)
{
    const std::string name = GetCommodityImageSpriteString(commodity);
    // Without this test a commodity that has no icon would get the name "_62" and no longer count
    // as having no picture.
    if (name.empty()) return {};
    return {ResourceIcons62, name + "_62"};
}

SpriteCollectionStringData GetTransportCommodityImageCollection(Commodities commodity)
{
    const std::string name = GetCommodityImageSpriteString(commodity);
    if (name.empty()) return {};
    // The name of the cart is derived from that of the icon: "resource_icon_wood" becomes
    // "resource_carts_wood". Renaming an icon therefore changes the name looked up here too.
    return {ResourceTransport, replaced(name, "icon", "carts")};
}
