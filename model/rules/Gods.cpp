/*
 * Turns levels of research on gods into their effects, and works out bribes and daily rewards.
 * GetGodResearchValue takes a level from its override or, by way of getGodResearch, from the
 * player's researches, and passes it to the function for the type. Politics has no value there;
 * its level opens gods in isOpenedBy.
 */
#include "model/rules/Gods.h"

#include "model/rules/Epochs.h"
#include "model/rules/ResearchRules.h"

#include <algorithm>

namespace {

const RuleList fanaticismTime("fanaticismTime");
const RuleList senateBriberyData("senateBriberyData");
const RuleList senateIPDailyRewards("senateIPDailyRewards");

}

Researches getGodResearch(SenateGods god, SenateResearchType type)
{
    const auto researchOfGod = [god](Researches researchOfCeres) {
        constexpr int kNumbersBetweenGods = 10;
        // Relies on the numbering of Researches: the same research of the next god is ten higher.
        // The god with value 2 has the number of Ceres plus 20.
        return Researches(toInt(researchOfCeres) + toInt(god) * kNumbersBetweenGods);
    };
    // Worship and devotion are researched for each god, the other types once for all gods.
    switch (type) {
    case SenateResearchType::Politics: return Researches::Senate_Politics;
    case SenateResearchType::Fanaticism: return Researches::Senate_Fanaticism;
    case SenateResearchType::Bribery: return Researches::Senate_Bribery;
    case SenateResearchType::Worship:
        return isGod(god) ? researchOfGod(Researches::Senate_God_Ceres_Worship) : Researches::NONE;
    case SenateResearchType::Devotion:
        return isGod(god) ? researchOfGod(Researches::Senate_God_Ceres_Devotion) : Researches::NONE;
    default: return Researches::NONE;
    }
}

int GetGodResearchLevel(ResearchList researches, SenateGods god, SenateResearchType type)
{
    return getResearchLevel(researches, getGodResearch(god, type));
}

int getGodsDevotionLevel(int researchLevel, int userHouseID, SenateGods rulingGod, SenateGods selectedGod)
{
    const bool isRulingGodOfOwnHouse = isGod(rulingGod) && userHouseID == toInt(rulingGod) && rulingGod == selectedGod;
    constexpr int kPowerPerLevel = 5;
    // Level 3 gives 15, or 30 for the ruling god if the player belongs to that god's house.
    return researchLevel * kPowerPerLevel * (isRulingGodOfOwnHouse ? 2 : 1);
}

int getGodsFanaticismLevel(int researchLevel) { return int(fanaticismTime[researchLevel]); }
int GetGodsBriberyCooldownHours(int researchLevel) { return int(senateBriberyData[researchLevel]); }

int GetGodResearchValue(ResearchList researches, SenateGods god, SenateResearchType type, int researchLevelOverride,
                        int userHouseID, SenateGods rulingGod)
{
    // -1 means no override, so 0 can be asked for as a level.
    const int level = researchLevelOverride == -1 ? GetGodResearchLevel(researches, god, type) : researchLevelOverride;
    switch (type) {
    case SenateResearchType::Worship: return level;
    case SenateResearchType::Devotion: return getGodsDevotionLevel(level, userHouseID, rulingGod, god);
    case SenateResearchType::Fanaticism: return getGodsFanaticismLevel(level);
    case SenateResearchType::Bribery: return GetGodsBriberyCooldownHours(level);
    default: return 0;
    }
}

// Gods open in the order of their enum values: level 2 opens those with 0 and 1.
bool isOpenedBy(ResearchList researches, SenateGods god)
{
    // Each level brings another god.
    return isGod(god) && toInt(god) < getResearchLevel(researches, Researches::Senate_Politics);
}

int GetBribeDenariiCost(int playerRank)
{
    // Ranks up to 1000 cost 500 each, later ones 100, and those above 10,000 nothing more. Rank
    // 1500 pays 500,000 + 50,000 = 550,000; the price ends at 1,400,000.
    const int firstRanks = std::min(playerRank, 1000);
    const int laterRanks = std::min(playerRank, 10'000) - firstRanks;
    return firstRanks * 500 + laterRanks * 100;
}

int getDailySenateImperialAmountAndCap(int senateRow, int currentEpoch)
{
    // A negative row means no reward and must not reach the list as an index.
    return senateRow < 0 ? 0 : int(senateIPDailyRewards[senateRow]) * epochRules(currentEpoch).senateRewardFactor;
}
