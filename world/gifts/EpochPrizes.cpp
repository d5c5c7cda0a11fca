/*
 * Turns the place of a player's house at the end of an epoch into a bundle for the account, and
 * into the client's description of what is on offer. An account has one prize for each world,
 * which rewardForEpoch() overwrites, describeEpochs() shows and claimBundle() settles while its
 * `isDue` is set. Bundles chosen on the player's behalf take another path: they wait in
 * `waitingBundles` until handOutBundles() grants them.
 */
#include "world/gifts/EpochPrizes.h"

#include "base/Find.h"
#include "model/politics/GloryRounds.h"
#include "model/records/GameSettingsDataCore.h"
#include "model/rules/RuleTables.h"
#include "model/rules/Skins.h"
#include "world/World.h"
#include "world/accounts/CardShop.h"
#include "world/gifts/Gift.h"

#include <algorithm>

namespace {

RULE_ROW(Bundle, (int, id), (std::string, tier), (std::string, name), (int, aurei), (int, cardPoints),
         (std::string, packs))
const RuleTable<Bundle> kBundles("epoch-bundles");

// The result of the search is dereferenced at once, so the tier must have a row in the table.
const Bundle& firstBundleOf(std::string_view tier) { return *findIn(kBundles.rows(), tier, &Bundle::tier); }

std::string tierOf(const EpochPrize& prize)
{
    // Places count from 1 but tierOfPlace() counts from 0, so place 1 is looked up as 0. A player
    // without a prize has place -1 and gets an empty tier.
    return prize.place > 0 ? kEpochTiers[tierOfPlace(size_t(prize.place - 1))] : "";
}

/// Returns the topper that comes with a bundle; 0 = none. Only the first bundle of each tier has one, in a world's last
/// epoch.
int32_t topperOf(const Bundle& bundle, int32_t worldID, int32_t epoch)
{
    constexpr int32_t kMaxWorlds = 10;
    // This compares addresses, so `bundle` has to be the row in kBundles itself and not a copy of
    // it.
    if (epoch != kNumEpochs || &bundle != &firstBundleOf(bundle.tier)) return 0;
    // The enum's name is put together from tier and world. World 12 is clamped to 10, so its name
    // ends in "World10". A name that the enum lacks gives no topper.
    const auto topper =
        valueOf<ForumTopperIDs>(bundle.tier + "World" + std::to_string(std::clamp(worldID, 1, kMaxWorlds)));
    return topper ? toInt(*topper) : 0;
}

ZelcorEpochRewardBundle describe(const Bundle& bundle, int32_t worldID, int32_t epoch)
{
    ZelcorEpochRewardBundle description{
        .bundleID = bundle.id, .vavurod = bundle.aurei, .cardPoints = bundle.cardPoints, .bundleName = bundle.name};
    for (const CardCount& pack : vectorOf(readPacks(bundle.packs)))
        ensured(description.packsAndAmounts)
            .push_back({.pack_name = findPack(pack.id)->name, .pack_id = pack.id, .quantity = pack.count});
    if (const int32_t topper = topperOf(bundle, worldID, epoch))
        description.toppers.emplace().push_back(nameOfTopper(topper));
    return description;
}

/// The last epoch has one bundle for each tier, as players can't choose then.
ZelcorEpochBundlesData describeBundles(int32_t worldID, int32_t epoch)
{
    ZelcorEpochBundlesData description;
    for (size_t tier = 0; tier < kEpochTiers.size(); ++tier)
        for (const Bundle& bundle : kBundles.rows()) {
            const bool isOnOffer = epoch != kNumEpochs || &bundle == &firstBundleOf(bundle.tier);
            if (bundle.tier == kEpochTiers[tier] && isOnOffer)
                ensured(memberOfTier(description, tier)).push_back(describe(bundle, worldID, epoch));
        }
    return description;
}

/// `houses` has the result's order, the winner first.
ZelcorPreviousEpochHousesData describeHouses(const std::vector<int32_t>& houses)
{
    ZelcorPreviousEpochHousesData description;
    // Each tier gets its list first. A tier without houses is then an empty list, and push_back()
    // below has something to write to.
    for (size_t tier = 0; tier < kEpochTiers.size(); ++tier) memberOfTier(description, tier).emplace();
    for (size_t place = 0; place < houses.size(); ++place)
        memberOfTier(description, tierOfPlace(place))->push_back(houses[place]);
    return description;
}

void give(AccountGoods& goods, const Bundle& bundle, int32_t topper, DateTime now)
{
    Gift gift{.vavurod = bundle.aurei, .cardPoints = bundle.cardPoints, .packs = vectorOf(readPacks(bundle.packs))};
    if (topper) gift.toppers.push_back(topper);
    give(goods, gift, now);
}

/// Chooses the first bundle of the tier on the player's behalf. handOutBundles() grants it.
void chooseBundle(AccountGoods& goods, const EpochPrize& prize)
{
    // Without a place there is no tier for which a bundle could be looked up.
    if (prize.place < 1) return;
    const Bundle& bundle = firstBundleOf(tierOf(prize));
    // The topper is settled now, because handOutBundles() knows neither the world nor the epoch of
    // the prize.
    goods.waitingBundles.push_back({.id = bundle.id, .topper = topperOf(bundle, prize.worldID, prize.epoch)});
}

}

void rewardForEpoch(AccountGoods& goods, int32_t worldID, int32_t epoch, int32_t place, SenateGods house)
{
    auto* prize = findIn(goods.epochPrizes, worldID, &EpochPrize::worldID);
    // An unclaimed prize has to be turned into a waiting bundle before it is overwritten below, as
    // chooseBundle() reads its place, world and epoch.
    if (!prize) prize = &goods.epochPrizes.emplace_back();
    else if (prize->isDue) chooseBundle(goods, *prize);
    *prize = {
        .worldID = worldID, .epoch = epoch, .place = place, .house = place > 0 ? toInt(house) : -1, .isDue = place > 0};
    // Players don't return to an ended world to choose. The prize stays due until they have seen the result, see
    // markLastEpochSeen().
    if (epoch == kNumEpochs) chooseBundle(goods, *prize);
}

ZelcorEpochRewardsData describeEpochs(const World& world, const AccountGoods& goods)
{
    const Calendar& calendar = world.clock.calendar;
    const int32_t worldID = world.plan.worldID;
    ZelcorEpochRewardsData description;
    description.current.emplace().bundles = describeBundles(worldID, calendar.epoch);
    if (calendar.lastPlaces.empty()) return description;
    auto* prize = findIn(goods.epochPrizes, worldID, &EpochPrize::worldID);
    ZelcorPreviousEpochRewardsData& previous = description.previous_epoch.emplace();
    previous.houses = describeHouses(calendar.lastPlaces);
    previous.bundles = describeBundles(worldID, calendar.epoch - 1);
    // The houses' results are for everyone, but the player's own only follow if the prize is from
    // the epoch just before. While epoch 3 runs, a prize of epoch 2 is shown and one of epoch 1
    // isn't.
    if (!prize || prize->epoch != calendar.epoch - 1) return description;
    description.reward = prize->isDue;
    previous.tier = tierOf(*prize);
    previous.position = prize->place;
    previous.house = prize->house;
    return description;
}

bool claimBundle(AccountGoods& goods, int32_t worldID, int32_t bundleID, DateTime now)
{
    auto* prize = findIn(goods.epochPrizes, worldID, &EpochPrize::worldID);
    const Bundle* bundle = kBundles.find(bundleID);
    // A prize of the last epoch may still be due here, but rewardForEpoch() has already chosen its
    // bundle. A claim would grant a second one.
    if (!prize || !prize->isDue || prize->epoch == kNumEpochs) return false;
    if (!bundle || bundle->tier != tierOf(*prize)) return false;
    prize->isDue = false;
    constexpr int32_t kNoTopper = 0;  // only the last epoch's bundles have one, and they can't be chosen
    give(goods, *bundle, kNoTopper, now);
    return true;
}

void handOutBundles(AccountGoods& goods, DateTime now)
{
    // The list is emptied before the loop, so a second call grants nothing again. A bundle whose
    // ID is no longer in the table is dropped.
    for (const WaitingBundle& waiting : std::exchange(goods.waitingBundles, {}))
        if (const Bundle* bundle = kBundles.find(waiting.id)) give(goods, *bundle, waiting.topper, now);
}

void markLastEpochSeen(AccountGoods& goods, int32_t worldID)
{
    auto* prize = findIn(goods.epochPrizes, worldID, &EpochPrize::worldID);
    // A prize of an earlier epoch stays due, as the player can still choose its bundle.
    if (prize && prize->epoch == kNumEpochs) prize->isDue = false;
}
