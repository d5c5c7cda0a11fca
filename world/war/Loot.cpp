#include "world/war/Loot.h"

#include "base/Share.h"
#include "model/actions/Warehouse.h"
#include "model/city/BattleLoot.h"
#include "model/rules/BattleCosts.h"
#include "model/rules/Buildings.h"
#include "model/rules/Cards.h"
#include "model/rules/Epochs.h"
#include "model/rules/ResearchRules.h"

#include <algorithm>
#include <cmath>

void takeCoinsAndPrestige(const Attack& attack, const Loot& loot, DoBattle_ReturnData& reply)
{
    Citizen& citizen = attack.attacker;
    const CardDefinitionData* triumph =
        findCardInPlay(attack.lock->cards, CardEffectType::Battle_Rewards_Boost_Triumph_Noted);
    const double boost =
        loot.factor * epochRules(citizen.currentEpoch).battleRewardFactor * double(triumph ? triumph->fEffectValue : 1);
    const int lootLevel = loot.level - 1;  // counted from 0
    const int prestige = int(getBarbarianPrestigeLoot(lootLevel) * boost);
    reply.prestigeReward = prestige;
    reply.coinReward = std::min(std::floor(getBarbarianCoinsLoot(lootLevel) * boost), roomForCoins(citizen));
    citizen.givePrestige(prestige);
    citizen.coinBase += reply.coinReward;
}

void takeGoods(const Attack& attack, Shard& city, const Loot& loot, DoBattle_ReturnData& reply)
{
    Citizen& citizen = attack.attacker;
    auto slot = city.getUserShardResources(citizen.userID);
    if (!slot) return;
    std::mt19937 random = nextGenerator(attack.world.chance);
    std::vector<int32_t> caps = getBattleLootCaps(city, citizen);
    if (loot.isArmy) lowerForArmies(caps);
    std::vector<Commodities> available;
    for (size_t i = 0; i < caps.size(); ++i)
        if (caps[i] > 0) available.push_back(Commodities(i));
    reply.randomRewardShardID = city.ShardID;
    reply.randomRewardTypes.emplace();
    reply.randomRewardAmounts.emplace();
    reply.randomRewardFullAmounts.emplace();
    while (!available.empty() && reply.randomRewardTypes->size() < loot.kindsOfGoods) {
        // Stronger barbarians yield a larger part of the most that the player can get.
        constexpr int kLeastPercent = 30;
        constexpr int kPercentPerLevel = 2;
        constexpr int kRandomPercent = 10;
        const int percent =
            std::min(100, kLeastPercent + kPercentPerLevel * loot.level + int(random() % kRandomPercent));
        const auto fullAmountOf = [&](Commodities goods) { return std::max(1, caps[size_t(goods)] * percent / 100); };
        const auto storedAmountOf = [&](Commodities goods) {
            return countFitting(city, citizen, goods, fullAmountOf(goods));
        };
        // Chooses the goods of which the largest part has room. The order is random, so chance decides between equal
        // ones.
        std::ranges::shuffle(available, random);
        auto chosen = std::ranges::max_element(
            available, {}, [&](Commodities goods) { return shareOf(storedAmountOf(goods), fullAmountOf(goods)); });
        // New players need wood most, so it comes first until they can pay for a tavern. The smallest store can't hold
        // the tavern's price. When it is almost full of wood, other goods may come first.
        const auto wood = std::ranges::find(available, Commodities::Wood);
        if (wood != available.end() && slot->getCommodity(*wood) < getBuildingWoodCost(buildingTypes::Taverna) &&
            storedAmountOf(*wood) * 2 >= fullAmountOf(*wood))
            chosen = wood;
        const Commodities goods = *chosen;
        available.erase(chosen);
        const int fullAmount = fullAmountOf(goods);
        reply.randomRewardTypes->push_back(goods);
        reply.randomRewardAmounts->push_back(putIntoStore(city, citizen, goods, fullAmount));
        reply.randomRewardFullAmounts->push_back(fullAmount);
    }
}

void giveGlory(World& world, const Legion& victor, int amount, Report_Battle& report, DoBattle_ReturnData& reply)
{
    const SenateGods house = world.alliances.houseOfPlayer(victor.UserID);
    if (house != SenateGods::none) addGlory(world.alliances, house, amount);
    else if (victor.homeShard > 0) world.places.at(victor.homeShard).glory += amount;  // it may be lost meanwhile
    reply.gloryReward = report.gloryReward = amount;
    reply.gloryRewardHouse = report.gloryRewardHouse = houseIDOf(house);
}
