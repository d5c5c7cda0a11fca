#include "loc/BuildingTexts.h"

#include "loc/LocalizationManager.h"
#include "loc/Markup.h"
#include "model/city/Towns.h"
#include "model/rules/Buildings.h"
#include "model/shard/Building.h"

namespace {

bool isAny(int type, std::initializer_list<std::pair<int, int>> ranges)
{
    for (const auto& [first, last] : ranges)
        if (type >= first && type <= last) return true;
    return false;
}

// The part of the key after "Buildings/key_"; empty for types that are never displayed.
std::string nameOfText(int type)
{
    if (type == -1 || type == 5000) return "Road";
    if (type == 1) return "House_Hovel_1";
    if (isAny(type, {{65, 114}})) return "Forum";
    if (isAny(type, {{159, 166}})) return "Shrine";
    if (isAny(type, {{167, 182}})) return "Garden";
    if (isAny(type, {{291, 338}})) return "BarbHut";
    switch (type) {
    case 126: return "TogasMaker";
    case 153:
    case 339: return "MysteryBuilding";
    case 158: return "CollectorsCompound";
    case 275: return "Wharf_Exotic_Plants";
    case 282: return "Stone_Circle";
    case 344: return "CityForum";
    case 349: return "Production_ExoticAnimals";
    case 350: return "Production_ExoticPlants";
    case 361: return "Production_Ivory";
    }
    const bool hasName = isAny(type, {{0, 64},
                                      {115, 136},
                                      {138, 147},
                                      {149, 152},
                                      {207, 207},
                                      {210, 210},
                                      {213, 215},
                                      {219, 221},
                                      {224, 234},
                                      {237, 278},
                                      {281, 281},
                                      {340, 390},
                                      {392, 392}});
    return hasName ? std::string(nameOf(buildingTypes(type))) : std::string();
}

// Buildings with different texts before and after they are built.
std::string nameOfStagedText(int type)
{
    switch (type) {
    case 144: return "Park";
    case 145: return "SenateChamber";
    case 146: return "Hospital";
    case 147: return "Academy";
    case 149: return "Baths";
    case 150: return "Court";
    case 151: return "Pantheon";
    case 229: return "Dock";
    case 339: return "FireDepot";
    case 340: return "Cistern";
    case 341: return "CityWatch";
    case 342: return "Coliseum";
    case 343: return "CircusMaximus";
    case 344: return "CityForum";
    }
    return isWharf(buildingTypes(type)) ? "Wharf" : "";
}

std::string nameOfInformation(int type, bool isBuilt, bool isInTown, bool isGreaterStoneCircle)
{
    const auto kind = buildingTypes(type);
    if (isHouse(kind)) return "Housing";
    if (isForum(kind)) return "Forum";
    if (isShrine(kind)) return "Shrine";
    if (isFort(kind)) return "Fort";
    if (isGarden(kind)) return "Gardens";
    if (type == -1 || type == 5000) return "Road";
    if (type == 392) return "ColonyHeadquarters";
    if (type == 282)
        return isInTown ? "GreaterStoneCircleTown" : isGreaterStoneCircle ? "GreaterStoneCircle" : "LesserStoneCircle";
    if (type == 341 && isBuilt) return {};  // has its own panel
    if (const std::string name = nameOfStagedText(type); !name.empty()) return name + (isBuilt ? "Built" : "Unbuilt");
    return isAny(type, {{115, 136}, {138, 143}, {158, 158}, {207, 207}, {210, 210}, {225, 228}}) ? nameOfText(type)
                                                                                                 : std::string();
}

// The part of the key after "Commodities/key_".
std::string nameOfText(Commodities commodity)
{
    const int value = toInt(commodity);
    if (commodity == Commodities::fakeCoin) return "Denarii";
    return isAny(value, {{0, 5}, {8, 48}, {50, 57}, {96, 97}}) ? std::string(nameOf(commodity)) : std::string();
}

}

std::string getBuildingName(buildingTypes type)
{
    const std::string name = nameOfText(toInt(type));
    return name.empty() ? "MISSING NAME KEY FOR BUILDING TYPE: " + std::to_string(toInt(type))
                        : LocalizationManager::GetTranslation("Buildings/key_" + name);
}

std::string getBuildingName(const Building& building, int64_t shardID)
{
    if (building.Type() != buildingTypes::StoneCircle) return getBuildingName(building.Type());
    return LocalizationManager::GetTranslation(isGreaterStoneCircle(building, shardID)
                                                   ? "Buildings/key_Greater_Stone_Circle"
                                                   : "Buildings/key_Lesser_Stone_Circle");
}

std::string getBuildingInformation(buildingTypes type, int upgradeLevel, bool isInTown, bool isGreaterStoneCircle)
{
    const std::string name = nameOfInformation(toInt(type), upgradeLevel >= 1, isInTown, isGreaterStoneCircle);
    if (name.empty()) return {};
    const bool isTownDock = isInTown && name == "DockBuilt";
    const std::string text =
        LocalizationManager::GetTranslation("BuildingsInfo/key_" + name + "Info" + (isTownDock ? "Town" : ""));
    if (text.find("CHANGEME") != std::string::npos) return {};  // not written yet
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
    const std::string number = std::to_string(bracket);
    return bracket < 0 || bracket > 5 ? "MISSING_HOUSING_BRACKET_" + number
                                      : LocalizationManager::GetTranslation("Buildings/key_Housing_Bracket" + number);
}

std::string GetDockNameString(int dockInd)
{
    static constexpr const char* kDocks[] = {"North", "East", "West", "South"};
    if (dockInd < 0 || dockInd > 3) return {};
    return LocalizationManager::GetTranslation(std::string("General/key_") + kDocks[dockInd] + "Dock");
}

// The game doesn't use these yet.

std::string getBuildingNameWithLevel(const Building& building, int64_t gameTick)
{
    return getBuildingName(buildingTypes(toInt(building.Type()) - building.isConstructing(gameTick)));
}

std::string getCommodityNameNonLocalized(Commodities commodity) { return nameOfText(commodity); }

std::string getCommodityNameKey(Commodities commodity)
{
    const std::string name = nameOfText(commodity);
    return name.empty() ? name : "key_" + name;
}
