/*
 * Turns the server's result of a battle into entries for the result screen. Rewards go through a
 * common helper that drops empty amounts, formats partial ones and records whether goods were
 * lost; rewards that aren't plain amounts of a good are appended directly. Losses are built
 * separately from the rows of one side. The order of appending is the order of the returned
 * entries.
 */
#include "screens/battle/BattleRewards.h"

#include "loc/ArmyTexts.h"
#include "loc/Numbers.h"
#include "loc/texts/General.h"
#include "model/records/BattleCalls.h"
#include "ui/IconNames.h"
#include "ui/Prizes.h"

#include <algorithm>

namespace {

// Negative, so that it can't be confused with a real amount of 0, which means that nothing was
// received.
constexpr double kAllReceived = -1;

/// Returns "12  /  40" if the forum had room for only 12 of 40.
std::string amountOf(double full, double received = kAllReceived)
{
    if (received < 0 || received == full) return ShortenValString(full);
    return ShortenValString(received) + "  /  " + ShortenValString(full);
}

}

// Collects the rewards in a fixed order: coins, prestige, random goods, pillage, glory, imperial
// points, then what happened to buildings and the city. Without any reward the list stays empty.
BattleRewards rewardsOf(const DoBattle_ReturnData& result)
{
    BattleRewards rewards;
    const auto add = [&rewards](Commodities commodity, double full, double received = kAllReceived) {
        // Only skipped if both amounts are missing: 0 received of 40 still appears, as "0  /  40".
        if (full <= 0 && received <= 0) return;
        // One good that was cut short is enough, and later complete ones don't reset the flag. The
        // default of -1 fails the first test, so rewards without a received amount never set it.
        rewards.wasForumFull |= received >= 0 && received < full;
        rewards.items.push_back({.sprite = ui::GetComIcon(commodity),
                                 .amount = amountOf(full, received),
                                 .hint = ui::nameOfGood(commodity)});
    };
    // Rounding down comes before the check for empty amounts, so 0.7 coins give no entry.
    add(Commodities::fakeCoin, std::floor(result.coinReward));
    add(Commodities::Prestige, std::floor(result.prestigeReward));
    const auto types = elementsOf(result.randomRewardTypes);
    const auto received = vectorOf(result.randomRewardAmounts);
    // Without full amounts, the received ones stand in for them. Both are then equal, so a single
    // number is shown and nothing counts as lost.
    const auto full = result.randomRewardFullAmounts.value_or(received);
    // The lists are matched by index, so the shortest one sets the limit.
    for (size_t i = 0; i < std::min({types.size(), received.size(), full.size()}); ++i)
        if (types[i] > Commodities::nothing) add(types[i], full[i], received[i]);
    if (result.pillagedCommodity != Commodities::nothing && result.pillagedAmount > 0)
        add(result.pillagedCommodity, std::floor(result.pillagedAmount), std::floor(result.pillagedAmountGiven));
    if (result.gloryReward > 0)  // without a house, which is -1, there is no banner
        rewards.items.push_back({.sprite = ui::GetComIcon(Commodities::fakeGlory),
                                 .amount = amountOf(result.gloryReward),
                                 .description = Loc::General::key_Glory(),
                                 .banner = ui::GetVerticalGodImage(SenateGods(result.gloryRewardHouse))});
    add(Commodities::fakeImperialPoints, std::floor(result.imperialReward));
    if (toInt(result.buildingCapturedType) > 0)
        rewards.items.push_back({.sprite = ui::pictureOfBuilding(result.buildingCapturedType),
                                 .description = Loc::General::key_BuildingCaptured()});
    if (result.vandalisedCount > 0)
        rewards.items.push_back({.sprite = "IcnBuildingsDestroyed",
                                 .amount = amountOf(result.vandalisedCount),
                                 .description = Loc::General::key_BuildingsVandalized()});
    if (result.razeSuccessful)
        rewards.items.push_back({.sprite = "IcnAttackRaze", .description = Loc::General::key_CityRazed()});
    if (result.userShardEntries)  // only sent when the player has got a suburb there
        rewards.items.push_back({.sprite = "IcnAttackOccupy", .description = Loc::General::key_CityCaptured()});
    return rewards;
}

// Makes one entry for each row that lost troops, in the order of the rows: 12 at the start and 9
// at the end give "3". Rows aren't merged, and an empty result means that there were no losses.
std::vector<BattleEndEntry> lossesOf(const std::vector<battle::BattleResults>& results)
{
    std::vector<BattleEndEntry> losses;
    for (const battle::BattleResults& row : results)
        if (row.ending < row.starting)
            losses.push_back({.sprite = ui::GetTroopPicture(row.troopType),
                              .amount = std::to_string(row.starting - row.ending),
                              .hint = GetTroopNameLocalized(row.troopType)});
    return losses;
}
