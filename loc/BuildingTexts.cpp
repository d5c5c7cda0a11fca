/*
 * Finds the names and explanations of buildings, goods, house sizes and docks. Private functions
 * first reduce an enum value to the variable part of a key, and the public ones add the section
 * and ask LocalizationManager for the text. An empty part means that there is no text; each public
 * function decides whether that becomes an empty result or a visible message. Groups of types that
 * share a text are tested before single types, and the remaining types are matched by ranges that
 * depend on the order of the enums.
 */
#include "loc/BuildingTexts.h"

#include "base/ValueAt.h"
#include "loc/LocalizationManager.h"
#include "loc/Markup.h"
#include "loc/texts/Buildings.h"
#include "model/city/Towns.h"
#include "model/rules/Buildings.h"
#include "model/rules/CityAttackRules.h"
#include "model/shard/Building.h"

#include <algorithm>

namespace {

// Both ends belong to the range, which is why a single type is written with itself as first and
// last.
template <class Type> struct Range {
    Type first;
    Type last;
};

// Compares positions in the enum, so a value inserted between the two ends of a range silently
// becomes part of it. Check the lists of ranges whenever an enum changes.
template <class Type> bool isInAny(Type type, std::initializer_list<Range<Type>> ranges)
{
    return std::ranges::any_of(ranges, [&](const auto& range) { return isBetween(type, range.first, range.last); });
}

/// The agreed interface also knows a road as -1.
bool isRoad(buildingTypes type) { return type == buildingTypes(-1) || type == buildingTypes::Road; }

/// The part of the key after "Buildings/key_"; empty for types that are never displayed.
std::string nameOfText(buildingTypes type)
{
    using enum buildingTypes;
    // These groups have one name for all their types and must be tested before the ranges below,
    // which would return the name of the single type. The road also comes first because -1 has no
    // enumerator.
    if (isRoad(type)) return "Road";
    if (isForum(type)) return "Forum";
    if (isShrine(type)) return "Shrine";
    if (isGarden(type)) return "Garden";
    if (isBarbBuilding(type)) return "BarbHut";
    // Lists the types whose key is spelled differently from the enumerator. They have to be
    // handled before the ranges, which use the enumerator unchanged.
    switch (type) {
    case TogaMaker: return "TogasMaker";
    case Mystery2:
    case FireDepot: return "MysteryBuilding";  // the fire depot shares this name, but not the description
    case ExplorersCamp: return "CollectorsCompound";
    case Wharf_Exotic_plants: return "Wharf_Exotic_Plants";
    case StoneCircle: return "Stone_Circle";
    case Vavurod_column: return "CityForum";  // the column where the city keeps its glory
    case Production_Exotic_Animals: return "Production_ExoticAnimals";
    case Production_Exotic_Plants: return "Production_ExoticPlants";
    case Production_IvoryCarvings: return "Production_Ivory";
    default: break;
    }
    // Within these ranges the enumerator is also the key. A new type outside of them counts as one
    // without a name, and getBuildingName then returns its message with the number.
    const bool hasTextOfSameName = isInAny<buildingTypes>(type, {{Empty, House_palace_8},
                                                                 {Well, CushionsMaker},
                                                                 {SmallCourt, Academy},
                                                                 {Baths, PaxRomana},
                                                                 {Barracks, Barracks},
                                                                 {ExitArch, ExitArch},
                                                                 {WatchTower, BarbTreasure2},
                                                                 {GoldMine, LeadMine},
                                                                 {MarbleQuarry, Wharf_Marble},
                                                                 {Wharf_Gold, Wharf_Empty},
                                                                 {Fort, Fort},
                                                                 {Cistern, Production_Cushions},
                                                                 {Colony, Colony}});
    return hasTextOfSameName ? wordOf(type) : "";
}

/// Some buildings have two texts: one before they are built, one after. For all others this returns "".
std::string nameOfStagedText(buildingTypes type)
{
    using enum buildingTypes;
    // The words belong to the section BuildingsInfo and can differ from those of nameOfText: Docks
    // gives "Dock" here, and FireDepot has a word of its own instead of "MysteryBuilding".
    switch (type) {
    case Park: return "Park";
    case SenateChamber: return "SenateChamber";
    case Hospital: return "Hospital";
    case Academy: return "Academy";
    case Baths: return "Baths";
    case Court: return "Court";
    case Pantheon: return "Pantheon";
    case Docks: return "Dock";
    case FireDepot: return "FireDepot";
    case Cistern: return "Cistern";
    case CityWatch: return "CityWatch";
    case Coliseum: return "Coliseum";
    case CircusMaximum: return "CircusMaximus";
    case Vavurod_column: return "CityForum";
    // All wharfs share one pair of texts, whatever goods they trade.
    default: return isWharf(type) ? "Wharf" : "";
    }
}

// Returns the part of the key between "BuildingsInfo/key_" and "Info". The order of the tests
// matters: shared texts come first, then special cases, then staged texts and at last texts under
// the building's own name. Empty means that there is nothing to explain.
std::string nameOfInformation(buildingTypes type, bool isBuilt, bool isInTown, bool isGreaterStoneCircle)
{
    using enum buildingTypes;
    if (isHouse(type)) return "Housing";
    if (isForum(type)) return "Forum";
    if (isShrine(type)) return "Shrine";
    if (isFort(type)) return "Fort";
    if (isGarden(type)) return "Gardens";
    if (isRoad(type)) return "Road";
    if (type == Colony) return "ColonyHeadquarters";
    // Has to precede the next test, because in a town the text is the same for greater and lesser
    // circles and `isGreaterStoneCircle` is ignored.
    if (IsStoneCircle(type) && isInTown) return "GreaterStoneCircleTown";
    if (IsStoneCircle(type)) return isGreaterStoneCircle ? "GreaterStoneCircle" : "LesserStoneCircle";
    // Must come before the staged texts. nameOfStagedText knows the city watch too, so a built one
    // would otherwise be given "CityWatchBuilt".
    if (type == CityWatch && isBuilt) return {};  // has its own panel
    if (const std::string name = nameOfStagedText(type); !name.empty()) return name + (isBuilt ? "Built" : "Unbuilt");
    const bool hasOwnText = isInAny<buildingTypes>(type, {{Well, CushionsMaker},
                                                          {SmallCourt, PostOffice},
                                                          {ExplorersCamp, ExplorersCamp},
                                                          {Barracks, Barracks},
                                                          {ExitArch, ExitArch},
                                                          {ClayPit, IronMine}});
    // Uses nameOfText rather than the enumerator, so that differing spellings apply here too:
    // ExplorersCamp becomes "CollectorsCompound".
    return hasOwnText ? nameOfText(type) : "";
}

/// The part of the key after "Commodities/key_".
std::string nameOfText(Commodities commodity)
{
    using enum Commodities;
    // The only commodity here whose key differs from its enumerator.
    if (commodity == fakeCoin) return "Denarii";
    const bool hasTextOfSameName = isInAny<Commodities>(
        commodity, {{nothing, Marble}, {Gold, Amber}, {Entertainment, Justice}, {Prestige, SenatePoints}});
    return hasTextOfSameName ? wordOf(commodity) : "";
}

}

std::string getBuildingName(buildingTypes type)
{
    const std::string name = nameOfText(type);
    // An unknown type is reported by its number, so the message is useful even for a value that
    // has no enumerator.
    return name.empty() ? "MISSING NAME KEY FOR BUILDING TYPE: " + std::to_string(toInt(type))
                        : LocalizationManager::GetTranslation("Buildings/key_" + name);
}

std::string getBuildingName(const Building& building, int64_t shardID)
{
    // Whether a circle is the greater one depends on the building and its shard, which the type
    // alone can't tell. All other buildings use the overload for types.
    if (!IsStoneCircle(building.Type())) return getBuildingName(building.Type());
    using namespace Loc::Buildings;
    return isMainStoneCircle(building, shardID) ? key_Greater_Stone_Circle() : key_Lesser_Stone_Circle();
}

std::string getBuildingInformation(buildingTypes type, int upgradeLevel, bool isInTown, bool isGreaterStoneCircle)
{
    // Any level above 0 counts as built; higher levels don't change the text.
    const std::string name = nameOfInformation(type, upgradeLevel > 0, isInTown, isGreaterStoneCircle);
    if (name.empty()) return {};
    // Only a built dock has a separate text for towns. Its key becomes
    // "BuildingsInfo/key_DockBuiltInfoTown", whereas an unbuilt one uses "DockUnbuiltInfo"
    // everywhere.
    const bool isTownDock = isInTown && name == "DockBuilt";
    const std::string text =
        LocalizationManager::GetTranslation("BuildingsInfo/key_" + name + "Info" + (isTownDock ? "Town" : ""));
    // Callers see an unwritten text as if it didn't exist, so the placeholder is never displayed.
    if (text.find("CHANGEME") != text.npos) return {};  // not written yet
    // Passes the building's name first and its goods second; the translated texts depend on this
    // order.
    return fill(text, {HighlightText(getBuildingName(type)),
                       HighlightText(getCommodityNameLocalized(getCommodityTypeFromBuildingType(type)))});
}

std::string getCommodityNameLocalized(Commodities commodity)
{
    const std::string name = nameOfText(commodity);
    return name.empty() ? name : LocalizationManager::GetTranslation("Commodities/key_" + name);
}

std::string GetHousingBracketName(int bracket)
{
    // Brackets count from 0, so kNumHouseBrackets itself is already out of range. Bracket 2 reads
    // "Buildings/key_Housing_Bracket2".
    const std::string number = std::to_string(bracket);
    return bracket < 0 || bracket >= kNumHouseBrackets
               ? "MISSING_HOUSING_BRACKET_" + number
               : LocalizationManager::GetTranslation("Buildings/key_Housing_Bracket" + number);
}

std::string GetDockNameString(int dockInd)
{
    // The position is the number of the dock, so the order must not change: 2 gives "West" and the
    // key "General/key_WestDock". Numbers outside the list give "" and skip the lookup.
    constexpr const char* kDocks[] = {"North", "East", "West", "South"};
    const std::string name = valueAt(kDocks, dockInd, "");
    return name.empty() ? name : LocalizationManager::GetTranslation("General/key_" + name + "Dock");
}

// Unused part of the agreed interface:

std::string getBuildingNameWithLevel(const Building& building, int64_t gameTick)
{
    // Made for houses and forums: each of their levels is a type of its own, which changes when an upgrade begins.
    return getBuildingName(building.isConstructing(gameTick) ? getUpgradedType(building.Type(), -1) : building.Type());
}

// The result is part of a key and not an enumerator: fakeCoin gives "Denarii".
std::string getCommodityNameNonLocalized(Commodities commodity) { return nameOfText(commodity); }

std::string getCommodityNameKey(Commodities commodity)
{
    // An empty name stays empty instead of becoming a bare "key_", so callers can test for it. The
    // section isn't included.
    const std::string name = nameOfText(commodity);
    return name.empty() ? name : "key_" + name;
}
