#pragma once

#include "client/ClientEnums.h"
#include "model/rules/BattleEnums.h"
#include "model/rules/EconomyEnums.h"
#include "model/rules/QuestEnums.h"
#include "model/rules/ResearchEnums.h"
#include "model/rules/SenateEnums.h"
#include "model/rules/SkinEnums.h"
#include "ui/ArmyPanelEnums.h"
#include "ui/CityPanelEnums.h"
#include "ui/SpriteEnums.h"

#include <string>

/// Which picture of assets/icons shows what, as "SHEET/NAME" for ui::Icon. Nothing for what has no picture.
namespace ui {

std::string GetComIcon(Commodities commodity);
std::string GetExtraIcon(ExtraIconSprites icon);

/// `researchLevel` chooses the god that a step of the senate's politics unlocks.
std::string GetResearchImage(Researches research, int researchLevel = 1);
std::string GetQuestImage(Quest_Type type);
std::string GetAdvisorSprite(AdvType advisor);
std::string GetQuestBranchAdvisorSprite(Quest_Branches branch);

std::string GetAttackTypeBannerImage(CityAttackPrizeTypes type);
std::string GetTroopStatTypeSprite(TroopStatTypes type);
std::string GetTroopEntTypeSprite(eEntType type);
/// The emblem of legion 1 to 10.
std::string GetLegionIcon(int legionNum);
/// The number of a level, "100+" from 100 on.
std::string GetTroopRankImage(int levelNum, TroopRankImageColour colour);

std::string GetTacticalPowerSprite(eTacticalPowers power);
std::string GetTacticalPowerCategorySprite(TacticalPowerCategories category);

std::string GetVerticalGodImage(SenateGods god);
std::string GetSpriteFromToppersSheet(ForumTopperIDs topper);

// The game doesn't use these yet.

/// A card's parts; a level below 1 counts as 1.
std::string GetCardFront(int level);
/// 0: not to be had, -1: to be had.
std::string GetCardBack(int level);
std::string GetCardEffectContainerSprite(int level);
std::string GetCardTimeContainerSprite(int level);
std::string GetCardPointContainerSprite(int level);
std::string GetCardTime(int hours);
std::string GetCityAttackTypeSprite(CityAttackPrizeTypes type);
std::string GetTroopProfileImage(eTroopType type);
/// The same on a disc of its own.
std::string GetNumberCircleSprite(int levelNum, TroopRankImageColour colour);
/// The seal of the city's leader or his deputy.
std::string GetLeaderIcon(UserSealAndSurroundLeaderType leader);
std::string GetGodIconSprite(SenateGods god, bool showNoneAsRandom);
std::string GetSenateShieldSprite(int colour, bool shouldBeEmpty);

}
