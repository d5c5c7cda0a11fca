#pragma once

#include "client/ClientEnums.h"
#include "model/rules/BattleEnums.h"
#include "model/rules/BuildingTypes.h"
#include "model/rules/EconomyEnums.h"
#include "model/rules/QuestEnums.h"
#include "model/rules/ReportEnums.h"
#include "model/rules/ResearchEnums.h"
#include "model/rules/SenateEnums.h"
#include "model/rules/SkinEnums.h"
#include "ui/ArmyPanelEnums.h"
#include "ui/CityPanelEnums.h"
#include "ui/SpriteEnums.h"

#include <string>

/// Returns names of pictures in assets/icons, as "SHEET/NAME" for ui::Icon. Empty if there is no picture.
namespace ui {

std::string GetComIcon(Commodities commodity);
/// `rank` doesn't matter for houses and forums, whose type is their level. `state`: see pictureStateOf().
std::string pictureOfBuilding(buildingTypes type, int rank = 1, int state = 0);

/// `researchLevel` only matters for Senate_Politics, where each level has the picture of another god.
std::string GetResearchImage(Researches research, int researchLevel = 1);
std::string GetQuestImage(Quest_Type type);
std::string GetAdvisorSprite(AdvType advisor);
AdvType advisorOf(Quest_Branches branch);

std::string GetAttackTypeBannerImage(CityAttackPrizeTypes type);
std::string GetTroopStatTypeSprite(TroopStatTypes type);
std::string GetTroopPicture(eTroopType troop);
std::string GetTroopEntTypeSprite(eEntType type);
/// Returns the emblem of a legion, 1 to 10.
std::string GetLegionIcon(int legionNum);
/// Returns the picture of a level; levels from 100 on share "100+".
std::string GetTroopRankImage(int levelNum, TroopRankImageColour colour);

std::string GetTacticalPowerSprite(eTacticalPowers power);
std::string GetTacticalPowerCategorySprite(TacticalPowerCategories category);

std::string GetReportsCategoryIcon(ReportSections section);
std::string GetVerticalGodImage(SenateGods god);
std::string GetSpriteFromToppersSheet(ForumTopperIDs topper);
/// Returns the seal of a leader or deputy.
std::string GetLeaderIcon(UserSealAndSurroundLeaderType leader);

// Unused part of the agreed interface:

std::string GetQuestBranchAdvisorSprite(Quest_Branches branch);
std::string GetExtraIcon(ExtraIconSprites icon);
// Parts of a card's picture.
std::string GetCardFront(int level);
/// Returns the back for a card's level. 0 gives the back of all locked cards, -1 the back of all available ones.
std::string GetCardBack(int level);
std::string GetCardEffectContainerSprite(int level);
std::string GetCardTimeContainerSprite(int level);
std::string GetCardPointContainerSprite(int level);
std::string GetCardTime(int hours);

std::string GetCityAttackTypeSprite(CityAttackPrizeTypes type);
std::string GetTroopProfileImage(eTroopType type);
/// Returns the number on a disc.
std::string GetNumberCircleSprite(int levelNum, TroopRankImageColour colour);
std::string GetGodIconSprite(SenateGods god, bool showNoneAsRandom);
/// Colours: -1 black, 0 none, 1 blue, 2 green, 3 orange, 4 pink, 5 purple, 6 red, 7 teal, 8 white, 9 yellow.
std::string GetSenateShieldSprite(int colour, bool shouldBeEmpty);

}
