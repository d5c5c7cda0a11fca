/*
 * Calculates prices and yields of an attack on a city from rule tables, and picks the cards that
 * matter to each side. The functions keep no state between calls: ranks, levels and cards come
 * from the caller, the factors mostly from the tables. Card lists pass through select(), which
 * filters them by effect; then they are either reduced to their types or filtered once more by
 * their end time.
 */
#include "model/rules/CityAttackRules.h"

#include "base/Find.h"
#include "model/rules/Buildings.h"
#include "model/rules/ResearchRules.h"
#include "model/rules/RuleTables.h"

#include <cmath>

namespace {

RULE_ROW(PillageRow, (Commodities, commodity), (int, researchLevel))
const RuleTable<PillageRow> kPillage("pillage");

RULE_ROW(VandalismRow, (int, researchLevel), (int, chance1Percent), (int, chance2Percent), (int, chance3Percent),
         (int, chance4Percent), (int, chance5Percent), (int, chance6Percent))
const RuleTable<VandalismRow> kVandalism("vandalism");

RULE_ROW(PrizeRow, (CityAttackPrizeTypes, prize), (Researches, research), (int, coinFactor, 5))
const RuleTable<PrizeRow> kPrizes("city-attack-prizes");

const RuleList kPointsByRank("attackPointsByRank");
const RuleList kFactorByRatio("attackPointsByRatio");
const RuleList kFactorByCount("cityAttackPvPIPCountMultipler");
const RuleList kRaidImperialPoints("raidImperialPoints");
const RuleList kHouseCaptureBracket("houseCaptureBracket");

// Cards without a definition are dropped, so `test` only has to deal with the effects of known
// cards.
template <class Test> std::vector<InPlayAccountCard> select(AccountCardList cards, Test test)
{
    return allWhere(cards, [&](const InPlayAccountCard& card) {
        const CardDefinitionData* definition = getCardDefinition(card);
        return definition && test(definition->effectType);
    });
}

std::vector<Cards> typesOf(const std::vector<InPlayAccountCard>& cards)
{
    return partOfEach(cards, &InPlayAccountCard::cardType);
}

bool isTriumph(CardEffectType effect) { return effect == CardEffectType::Battle_Rewards_Boost_Triumph_Noted; }

// Triumph cards count for both sides, since the attacker's selection uses isTriumph() alone. Cards
// for fort research count only here.
bool isForDefence(CardEffectType effect)
{
    return isTriumph(effect) || getResearchOfFortCard(effect) != Researches::NONE;
}

}

int CalculatePvPCost(int attackerRank, int defenderRank, CityAttackPrizeTypes prize)
{
    const int base = attackerRank * kPrizes.rowOf(prize).coinFactor;
    // Weaker defenders cost more, stronger ones less.
    constexpr int kCoinsPerRankAbove = 20;
    constexpr int kCoinsPerRankBelow = 10;
    const int ranksAbove = attackerRank - defenderRank;  // negative for a stronger defender
    // With a factor of 5, an attacker of rank 30 pays 150 + 10 * 20 = 350 against rank 20, and 150
    // - 10 * 10 = 50 against rank 40. Against rank 50 the result would be -50, so the price stops
    // at 0.
    return ranksAbove > 0 ? base + ranksAbove * kCoinsPerRankAbove
                          : std::max(0, base + ranksAbove * kCoinsPerRankBelow);
}

int CalculatePvPIPCost(int attackerRank, int defenderRank, int attackCount)
{
    // Keep the single precision: because of the rounding, double precision leads to other prices.
    const float points = float(kPointsByRank[attackerRank]) * float(kFactorByCount[std::max(0, attackCount)]);
    // The conversion keeps the fraction: rank 10 against rank 20 gives 0.5 instead of 0. The lower
    // limit of 1 prevents a division by zero.
    const double ratio = double(attackerRank) / std::max(1, defenderRank);
    // The order of rounding affects the price: 12.6 points at a factor of 1.5 become 12 and then
    // 18, whereas rounding only at the end would give 19.
    return int(std::ceil(std::floor(points) * float(kFactorByRatio[ratio])));
}

Researches getResearchForPrize(CityAttackPrizeTypes prize) { return kPrizes.rowOf(prize).research; }

std::vector<Commodities> getCityAttackPillageCommodities(int researchLevel, bool includeAllPrevious)
{
    // Without this limit, a level beyond the last one would match no row of the last level unless
    // `includeAllPrevious` is set.
    const int level = std::min(researchLevel, getNumResearchLevels(Researches::CityAttack_Pillaging));
    std::vector<Commodities> goods;
    for (const PillageRow& row : kPillage.rows())
        if (row.researchLevel == level || (includeAllPrevious && row.researchLevel < level))
            goods.push_back(row.commodity);
    return goods;
}

int getCityAttackImperialPoints(int researchLevel) { return int(kRaidImperialPoints[researchLevel]); }

int GetCaptureBuildingHouseRangeID(buildingTypes type) { return int(kHouseCaptureBracket[size_t(type)]); }

HouseLevels GetHouseCaptureBracketLevels(int bracket)
{
    HouseLevels levels;
    for (int level = 1; level <= getHouseLevel(buildingTypes::House_palace_8); ++level) {
        if (GetCaptureBuildingHouseRangeID(houseOfLevel(level)) != bracket) continue;
        // 0 means that no level has matched yet, which works because levels start at 1. If the
        // levels 5 to 7 match, the lower one stays 5 while the upper one moves on to 7. A bracket
        // without houses keeps 0 for both.
        if (levels.lowerLevel == 0) levels.lowerLevel = level;
        levels.upperLevel = level;
    }
    return levels;
}

std::vector<Cards> getAttackerCardsFromCardsList(AccountCardList cards) { return typesOf(select(cards, isTriumph)); }
std::vector<Cards> getDefenderCardsFromCardsList(AccountCardList cards) { return typesOf(select(cards, isForDefence)); }

std::vector<InPlayAccountCard> getCardsToActivate(AccountCardList cards, DateTime now)
{
    // Selects like getDefenderCardsFromCardsList(), but keeps the whole cards, because the second
    // filter needs their end time.
    return allWhere(select(cards, isForDefence),
                    [&](const InPlayAccountCard& card) { return waitsForUse(card.endTime - now); });
}

// Unused part of the agreed interface:

std::array<int, 6> getCityAttackVandaliseChance(int researchLevel)
{
    const VandalismRow& row = kVandalism[researchLevel];
    return {row.chance1Percent, row.chance2Percent, row.chance3Percent,
            row.chance4Percent, row.chance5Percent, row.chance6Percent};
}

VandaliseChance getCityAttackVandaliseChanceForResearchPanel(int researchLevel)
{
    const std::array<int, 6> chances = getCityAttackVandaliseChance(researchLevel);
    if (chances[1] < 1) return {};  // never more than one building
    // Index i stands for i + 1 buildings. With chances of 100, 100 and 40, the loop stops at i = 2
    // and returns three buildings with 40 %.
    for (size_t i = 1; i < chances.size(); ++i)
        if (chances[i] < 100) return {.num = int(i) + 1, .chance = chances[i]};
    return {};
}
