#include "ui/IconNames.h"

#include "base/ValueAt.h"
#include "client/city/BuildingSprites.h"
#include "client/city/ForumLook.h"
#include "loc/ResearchTexts.h"
#include "model/rules/Troops.h"

#include <algorithm>
#include <array>

namespace ui {
namespace {

/// Returns the sprite of an enumeration's value. `names` are in the order of the enumeration, from 0 on; `fallback` is
/// used for values without an entry.
template <size_t N>
std::string spriteAt(const char* sheet, const std::array<const char*, N>& names, int value, const char* fallback = "")
{
    const char* name = valueAt(names, value, fallback);
    return *name ? std::string(sheet) + "/" + name : "";
}

std::string cardPart(const char* prefix, int level, const char* suffix = "")
{
    return std::string("CardElementsSheet/") + prefix + std::to_string(std::max(1, level)) + suffix;
}

}

std::string GetComIcon(Commodities commodity)
{
    const std::string name = GetCommodityImageSpriteString(commodity);
    return name.empty() ? name : "ResourceIconsSheet/" + name;
}

std::string pictureOfBuilding(buildingTypes type, int rank, int state)
{
    return "building/" + std::to_string(toInt(type)) + "/" + std::to_string(rank) + "/" + std::to_string(state);
}

std::string GetExtraIcon(ExtraIconSprites icon)
{
    return spriteAt("ResourceIconsSheet",
                    std::array{"imgBoat", "imgCoverage", "imgExports", "imgFire", "imgWorkPermit", "IcnCargo",
                               "IcnGlory", "roadPermitIcon"},
                    toInt(icon));
}

std::string GetResearchImage(Researches research, int researchLevel)
{
    std::string name = GetResearchNameForResearchImage(research);
    if (research == Researches::Garden_Num_Place) name = "Garden_Range";  // has no picture of its own
    if (research == Researches::Senate_Politics) {
        const auto godOfLevel = SenateGods(std::clamp(researchLevel, 1, kNumGods) - 1);
        name += "_" + wordOf(godOfLevel);
    }
    if (research == Researches::NONE || name.starts_with("MISSING")) name = "2MissingResearch";
    return "ResearchesSheets/" + name;
}

std::string GetQuestImage(Quest_Type type)
{
    constexpr std::array kNames{"icnQuest",
                                "BuildingPlacement",
                                "BuildingUpgrade",
                                "ResourceCollection",
                                "Research",
                                "CenterBuildingDonation",
                                "CenterBuildingUpgrade",
                                "TownBuildingUpgrade",
                                "View_Screen",
                                "MigrateFromFeedin",
                                "RankUp",
                                "ExitCity",
                                "EnterEnemyCity",
                                "DesignLegionFort",
                                "PostToChat",
                                "SendMail",
                                "JoinAlliance",
                                "DestroyBarbHuts",
                                "OwnNumCities",
                                "OwnCityInProvince",
                                "PlayCard",
                                "PlayNumCards",
                                "IPsToTown",
                                "IPsToVillage",
                                "TaxCollectedCommodities",
                                "CommoditiesImported",
                                "CommoditiesExported",
                                "BuildingUpgrade",
                                "BuildingUpgrade",
                                "BuildingUpgrade",
                                "RecruitTaxCollector",
                                "SellGoodsToWharf",
                                "BuildingUpgrade",
                                "BuildingUpgrade",
                                "Vault_Building",
                                "Unvault_Building",
                                "Set_Building_Active",
                                "Set_Building_Inactive",
                                "icnQuest",
                                "Send_Legion_Ally",
                                "Return_Legion",
                                "Use_Tactic_Heal",
                                "Use_Tactic_Catapult",
                                "Use_Tactic_Rally",
                                "Vote_City_Forum",
                                "City_Watch",
                                "icnQuest",
                                "Use_Tactic_Sabotage"};
    return spriteAt("QuestIconsSheet", kNames, toInt(type), "icnQuest");
}

std::string GetAdvisorSprite(AdvType advisor)
{
    return spriteAt("AdvisorsSheet",
                    std::array{"", "SoldierAdvisor", "BuilderAdvisor", "SenatorAdvisor", "WomanAdvisor"},
                    toInt(advisor));
}

AdvType advisorOf(Quest_Branches branch)
{
    if (branch == Quest_Branches::Build) return AdvType::bldr;
    if (branch == Quest_Branches::Combat) return AdvType::milt;
    return AdvType::sntr;
}

std::string GetQuestBranchAdvisorSprite(Quest_Branches branch)
{
    return branch == Quest_Branches::none ? "" : GetAdvisorSprite(advisorOf(branch));
}

std::string GetAttackTypeBannerImage(CityAttackPrizeTypes type)
{
    using enum CityAttackPrizeTypes;
    switch (type) {
    case Glory: return "CityAttackBanners/GloryRaidBanner";
    case ImperialPoints: return "CityAttackBanners/IPGrabBanner";
    case Raze: return "CityAttackBanners/RazeBanner";
    case Occupy: return "CityAttackBanners/CaptureBanner";
    case CaptureBuilding: return "CityAttackBanners/VandaliseBanner";
    case Pillage: return "CityAttackBanners/PillageBanner";
    default: return {};
    }
}

std::string GetTroopStatTypeSprite(TroopStatTypes type)
{
    return spriteAt("UISheet",
                    std::array{"IcnMilitary", "imgDamageTower", "imgHealth", "icnTrebuchet", "imgDefence", "icnMinus",
                               "IcnCross", "IcnSpeed", "icnMinus", "imgShieldRanged"},
                    toInt(type));
}

std::string GetTroopPicture(eTroopType troop) { return "BarracksTroopSheet/" + std::string(getTroopName(troop)); }

std::string GetTroopEntTypeSprite(eEntType type)
{
    return spriteAt("UISheet", std::array{"", "", "icnArmourNew", "imgDefence", "imgArmourCavalry", "imgAxe"},
                    toInt(type));
}

std::string GetLegionIcon(int legionNum)
{
    return spriteAt("UISheet",
                    std::array{"Legion Icons-icnBoar", "Legion Icons-icnRam", "Legion Icons-icnViper",
                               "Legion Icons-icnBull", "Legion Icons-icnWolf", "Legion Icons-icnScorpion",
                               "Legion Icons-icnElephant", "Legion Icons-icnStag", "Legion Icons-icnFalcon",
                               "Legion Icons-icnLion"},
                    std::max(1, legionNum) - 1);
}

std::string GetTroopRankImage(int levelNum, TroopRankImageColour colour)
{
    if (levelNum < 1) return {};
    constexpr const char* kEndings[] = {"", "Red", "Gold"};
    return "Icons/" + levelSign(levelNum) + kEndings[std::clamp(toInt(colour), 0, 2)];
}

std::string GetTacticalPowerSprite(eTacticalPowers power)
{
    return spriteAt("BattleTacticalPowers",
                    std::array{"circleIconW", "troopDeploymentIcon2", "MissileDeploymentIcon", "arrowVolleyIconW",
                               "barrageIconW", "sabotageIcon", "CavalryDeploymentIcon", "SapperDeploymentIcon",
                               "rallyIconW", "DeployAll", "healthIconW"},
                    toInt(power), "circleIconW");
}

std::string GetTacticalPowerCategorySprite(TacticalPowerCategories category)
{
    return spriteAt("BattleTacticalPowers", std::array{"circleIconW", "DeployAll", "BoostIcon", "ArtilleryIcon"},
                    toInt(category), "circleIconW");
}

std::string GetReportsCategoryIcon(ReportSections section)
{
    return spriteAt("UISheet",
                    std::array{"", "IcnDefences_64", "IcnAttacks_64", "IcnSenate_64", "IcnCards_64", "IcnResearch_64",
                               "IcnPillage_64", "IcnCity_64", "IcnAlliance_64", "IcnBarbBuildingsAttacked_64",
                               "IcnTaxCollection_64"},
                    toInt(section));
}

std::string GetVerticalGodImage(SenateGods god)
{
    return spriteAt("GodsVertical",
                    std::array{"Ceres", "Mercury", "Vulcan", "Venus", "Mars", "Neptune", "Jupiter", "Houseless"},
                    toInt(god));
}

std::string GetSpriteFromToppersSheet(ForumTopperIDs topper)
{
    const std::string picture = pictureOfTopper(topper);
    return picture.empty() ? picture : "ToppersSpriteSheet/" + picture;
}

std::string GetLeaderIcon(UserSealAndSurroundLeaderType leader)
{
    return spriteAt("UISheet", std::array{"Leader32", "Deputy32"}, toInt(leader));
}

// Unused part of the agreed interface:

std::string GetCardFront(int level) { return cardPart("cardLvl", level); }

std::string GetCardBack(int level)
{
    constexpr int kAllLocked = 0;
    constexpr int kAllAvailable = -1;
    if (level == kAllLocked) return "CardElementsSheet/cardBackUnAv";
    if (level == kAllAvailable) return "CardElementsSheet/cardBackAv";
    return cardPart("cardBackLvl", level);
}

std::string GetCardEffectContainerSprite(int level) { return cardPart("lvl", level, "Amount"); }

std::string GetCardTimeContainerSprite(int level) { return cardPart("lvl", level, "Time"); }

std::string GetCardPointContainerSprite(int level) { return cardPart("CardPointContainerLvl", level); }

std::string GetCardTime(int hours) { return cardPart("", hours, "Hours"); }

std::string GetCityAttackTypeSprite(CityAttackPrizeTypes type)
{
    using enum CityAttackPrizeTypes;
    switch (type) {
    case Glory: return "UISheet/IcnAttackGlory";
    case ImperialPoints: return "UISheet/IcnAttackIPGrab";
    case Raze: return "UISheet/IcnAttackRaze";
    case Occupy: return "UISheet/IcnAttackOccupy";
    case CaptureBuilding: return "UISheet/IcnCapturedBuilding";
    case Pillage: return "UISheet/IcnAttackPillage";
    default: return {};
    }
}

std::string GetTroopProfileImage(eTroopType type)
{
    return spriteAt("TroopProfileImages",
                    std::array{"", "RabbleProfileImage", "AuxiliaryProfileImage", "LegionaryProfileImage",
                               "LightCavalryProfileImage", "HeavyCavalryProfileImage", "ArcherProfileImage", "",
                               "LegateProfileImage", "VeliteProfileImage", "", "", "PraetorianProfileImage",
                               "SapperProfileImage"},
                    toInt(type));
}

std::string GetNumberCircleSprite(int levelNum, TroopRankImageColour colour)
{
    const std::string name = GetTroopRankImage(levelNum, colour);
    return name.empty() ? name : "NumberCircles" + name.substr(name.find('/'));
}

std::string GetGodIconSprite(SenateGods god, bool showNoneAsRandom)
{
    constexpr std::array kGods{"ceres", "mercury", "vulcan", "venus", "mars", "neptune", "jupiter", "random"};
    if (god == SenateGods::none && !showNoneAsRandom) return {};
    const char* name = valueAt(kGods, god, "");
    return *name ? std::string("UISenate/int_god-portraits_") + name : "";
}

std::string GetSenateShieldSprite(int colour, bool shouldBeEmpty)
{
    constexpr std::array kColours{"_black",  "",     "_blue", "_green", "_orange", "_pink",
                                  "_purple", "_red", "_teal", "_white", "_yellow"};
    const char* ending = valueAt(kColours, colour + 1, "");  // -1 is black
    return std::string("UISenate/shield_senate_") + (shouldBeEmpty ? "blank" : "mock") + ending;
}

}
