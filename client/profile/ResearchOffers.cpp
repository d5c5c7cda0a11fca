/*
 * Builds the entries of the research lists, both those on offer and those completed, and the
 * counts shown for each category. Offers are based on the levels that the player will have after
 * the queue, while completed ones use only the levels already reached. availableUpTo() and
 * completedIn() choose the researches, and describe() turns each into a ResearchOffer with its
 * effects and a hint on what is needed before it is of use. The counting functions use the same
 * selections, so that they agree with the lists.
 */
#include "client/profile/ResearchOffers.h"

#include "base/Find.h"
#include "battle/forts/CityAttackPrizes.h"
#include "client/Things.h"
#include "client/player/ClientUserData.h"
#include "client/player/PlayerCities.h"
#include "client/player/PlayerResearch.h"
#include "client/profile/ResearchPlan.h"
#include "loc/Labels.h"
#include "loc/Markup.h"
#include "loc/ResearchTexts.h"
#include "loc/Times.h"
#include "loc/texts/General.h"
#include "loc/texts/ResearchDescriptions.h"
#include "model/rules/Belongings.h"
#include "model/rules/Buildings.h"
#include "model/rules/GameSettings.h"
#include "model/rules/ResearchOrder.h"
#include "model/rules/ResearchRules.h"
#include "model/rules/Services.h"
#include "model/rules/ShardIdentifier.h"
#include "model/rules/TutorialStages.h"

using namespace Loc::General;

namespace {

const auto kAllCategories = allBetween(ResearchCategoryType::Resources, ResearchCategoryType::Gods);
constexpr int kRanksAhead = 10;  // higher ranks whose researches are shown in advance

/// Returns the producers whose number the research limits.
std::vector<buildingTypes> producersOf(Researches research)
{
    // Several researches may concern the same goods, so a building only counts if this very
    // research governs its production.
    return allWhere(getBuildingTypesProducingCommodity(getCommoditiesFromResearch(research)),
                    [=](buildingTypes type) { return getProductionResearchFromBuildingType(type) == research; });
}

/// Returns whether the research is about a producer that only stands in towns, never in cities.
bool isForTowns(Researches research)
{
    // The group is tested first, so that goods linked to other kinds of research don't count.
    return getResearchGroup(research) == ResearchGroups::Production &&
           IsBarbShardOnlyCommodity(getCommoditiesFromResearch(research));
}

bool ownsTownOf(const ClientUserData& user, Commodities goods)
{
    // Towns belong to a city, so the places held by each founded city are searched. The goods of a
    // place are read from its ID.
    return std::ranges::any_of(foundedCities(user), [&](int64_t city) {
        return std::ranges::any_of(user.things.places.ownedBy(city), [&](int64_t place) {
            return ShardIdentifier::getCommodityFromShardID(place) == goods;
        });
    });
}

/// Returns whether the player has a city in the outer empire or further on.
bool livesInOuterEmpire(const ClientUserData& user)
{
    // Relies on the order of the shard types: this one and those above it count as the outer
    // empire or beyond.
    return std::ranges::any_of(foundedCities(user),
                               [](int64_t city) { return ShardIdentifier::getType(city) >= battle::kLowestHomeType; });
}

/// Returns whether a city of the player may move to the outer empire. Its legion can occupy a place there, too.
bool maySettleInOuterEmpire(const ClientUserData& user)
{
    // Asks about permission, not residence, so it can be true while livesInOuterEmpire() is still
    // false. Suburbs that aren't founded don't count.
    return std::ranges::any_of(user.cityData, [](const PlayerCityData& suburb) {
        return isFounded(suburb) && isPermittedIn(battle::kLowestCaptureLevel, suburb);
    });
}

bool livesInRome(const ClientUserData& user)
{
    return std::ranges::any_of(foundedCities(user), ShardIdentifier::isRome);
}

/// A research allows one producer for each level. Returns whether the newcomers' island has a lower limit.
bool isLimitedByIsland(Researches research, int level, const ClientUserData& user)
{
    const int64_t home = homeOf(user);
    // Without a home, or with one outside the newcomers' island, there is no such limit.
    if (home < 1 || !ShardIdentifier::isFeedInShard(home)) return false;
    // The limit is asked for as if the offered level were researched already. If level 5 is
    // offered but the island would then allow only 3 workshops, 3 < 5 and the level brings nothing
    // there.
    const ResearchItem item{.researchItem = research, .level = level};
    return std::ranges::any_of(producersOf(research), [&](buildingTypes type) {
        return isWorkshop(type) && getBuildingMaxPerShard(type, {&item, 1}, home) < level;
    });
}

/// Explains what the player needs before the research is of any use. Empty if it is useful already.
std::string explainMissingUse(Researches research, int level, const ClientUserData& user)
{
    using enum Researches;
    // The first obstacle that applies is the only one explained, so the order of these checks
    // decides which text the player sees.
    if (isLimitedByIsland(research, level, user)) return Loc::ResearchDescriptions::key_AwaitsItaly();
    const bool hasLeftHomeland = user.movedFromProtected;
    if (GetResearchCategory(research) == ResearchCategoryType::Gods && !hasLeftHomeland)
        return Loc::ResearchDescriptions::key_AwaitsInnerEmpire();
    // To capture, a city must be allowed to settle in the outer empire; to capture buildings, the
    // player must have a city there.
    if ((research == CityAttack_Capture && !maySettleInOuterEmpire(user)) ||
        (research == CityAttack_CaptureBuilding && !livesInOuterEmpire(user)))
        return Loc::ResearchDescriptions::key_AwaitsOuterEmpire();
    // Levels up to the limit of a normal city are useful anywhere, and only those above it need
    // Rome.
    if (research == Maximum_Houses && level > GameSettings::MAX_HOUSES_PER_NORMAL_CITY && !livesInRome(user))
        return Loc::ResearchDescriptions::key_AwaitsRome();
    return isForTowns(research) && !ownsTownOf(user, getCommoditiesFromResearch(research))
               ? Loc::ResearchDescriptions::key_AwaitsTown()
               : "";
}

/// `level`: the one that the player has, or will have after the queue.
ResearchOffer describe(const ClientUserData& user, Researches research, int level, bool isDone)
{
    // With level 2 reached, an offer carries level 3, but its effects are still asked for with 2,
    // since nextEffects() takes the level before the change.
    ResearchOffer offer{.id = toInt(research),
                        .name = getResearchName(research),
                        .commodity = toInt(getCommoditiesFromResearch(research)),
                        .level = isDone ? level : level + 1,
                        .effects = isDone ? presentEffects(research, level) : nextEffects(research, level),
                        .isDone = isDone};
    // Puts a row for the level itself in front of the effects. The reference is valid only as long
    // as nothing else is inserted into the vector.
    ResearchEffect& levels = *offer.effects.emplace(offer.effects.begin());
    if (level > 0) levels.now = levelText(level);
    // The first level is shown as an unlocking, with no present level beside it.
    if (!isDone) levels.next = level > 0 ? std::to_string(level + 1) : key_Unlock();
    offer.about = getResearchDescription(research, level);
    // Takes the level on offer, not the present one, because the hint is about whether that level
    // would be useful.
    offer.awaits = explainMissingUse(research, offer.level, user);
    return offer;
}

/// Returns the researches of a category that are available up to a rank.
std::vector<Researches> availableUpTo(int rank, const PlayerResearch& research, ResearchCategoryType category)
{
    // Queued levels count as researched, so a research whose last level is in the queue is no
    // longer offered.
    const std::vector<Researches> researches = getResearchOrderWithCustomSortingForClient(
        rank, research.ResearchListPlusQueue(), /*includeAtMaxLevel=*/false, /*ignoreUnstartedResearches=*/false,
        /*forCompletedResearches=*/false);
    return allWhere(researches, [=](Researches candidate) { return IsATypeOfResearch(category, candidate); });
}

// Uses the reached levels without the queue. The check for a level above 0 keeps out researches
// that were never finished once.
std::vector<Researches> completedIn(const ClientUserData& user, ResearchCategoryType category)
{
    const std::vector<Researches> researches =
        getResearchOrderWithCustomSortingForClient(user.rank, user.researches, /*includeAtMaxLevel=*/true,
                                                   /*ignoreUnstartedResearches=*/true, /*forCompletedResearches=*/true);
    return allWhere(researches, [&](Researches candidate) {
        return IsATypeOfResearch(category, candidate) && getResearchLevel(user.researches, candidate) > 0;
    });
}

}

std::vector<ResearchOffer> researchOffers(const ClientUserData& user, const PlayerResearch& research,
                                          ResearchCategoryType category)
{
    const std::vector<ResearchItem> levelsAfterQueue = research.ResearchListPlusQueue();
    constexpr int kBehindTheQueue = -1;
    // Each research takes longer than the one before. The number includes the offered research.
    const int numResearches = research.GetNumResearchesCompletedPlusQueue(kBehindTheQueue);
    // An offered research would start when the queue ends, and its duration is calculated for that
    // moment.
    const DateTime start = planResearch(user, research).end;
    std::vector<ResearchOffer> offers;
    // Looks beyond the player's rank, so at rank 5 researches up to rank 15 are listed; those
    // above 5 are marked as too high below.
    for (const Researches offered : availableUpTo(user.rank + kRanksAhead, research, category)) {
        // If level 2 is reached and one more is queued, this is 3 and the offer is for level 4.
        const int level = getResearchLevel(levelsAfterQueue, offered);
        ResearchOffer& offer = offers.emplace_back(describe(user, offered, level, /*isDone=*/false));
        // The division by 1s turns the milliseconds into a plain number of seconds, for example
        // 90000 into 90.
        offer.time = FormatTimeFromSeconds(
            research.GetResearchDurationInMS(numResearches, level + 1, offered, start) * 1ms / 1s, kPlannedTime);
        const int rank = getResearchRankRequired(levelsAfterQueue, offered);
        // Only one reason is given: a rank that is too low comes before missing research points,
        // and these before the tutorial.
        offer.isRankTooLow = rank > user.rank;
        if (offer.isRankTooLow) offer.reason = fill(key_UnlocksAtRank(), {std::to_string(rank)});
        else if (user.researchPoints < 1) offer.reason = key_NoResearchPoints();
        else offer.reason = user.tutorial.whyBlocked(TutorialCalls::StartResearch);
    }
    return offers;
}

std::vector<ResearchOffer> completedResearches(const ClientUserData& user, ResearchCategoryType category)
{
    return partOfEach(completedIn(user, category), [&](Researches research) {
        return describe(user, research, getResearchLevel(user.researches, research), /*isDone=*/true);
    });
}

// Empty means that the category has nothing to offer even within the ranks ahead. A 0 means that
// there are researches, but all of them need a higher rank.
std::optional<int> countOffers(const ClientUserData& user, const PlayerResearch& research,
                               ResearchCategoryType category)
{
    const std::vector<Researches> offered = availableUpTo(user.rank + kRanksAhead, research, category);
    if (offered.empty()) return {};
    const std::vector<ResearchItem> levelsAfterQueue = research.ResearchListPlusQueue();
    return int(std::ranges::count_if(offered, [&](Researches candidate) {
        return getResearchRankRequired(levelsAfterQueue, candidate) <= user.rank;
    }));
}

// Returns empty instead of 0 if nothing in the category is completed.
std::optional<int> countCompleted(const ClientUserData& user, ResearchCategoryType category)
{
    const size_t count = completedIn(user, category).size();
    return count ? std::optional(int(count)) : std::nullopt;
}

// Searches up to the maximum rank, so the result may lie far above the player's rank, or at or
// below it if a research is open already. Empty if the category has nothing left.
std::optional<int> rankOfNextResearch(const PlayerResearch& research, ResearchCategoryType category)
{
    const std::vector<ResearchItem> levelsAfterQueue = research.ResearchListPlusQueue();
    std::optional<int> lowest;
    for (const Researches candidate : availableUpTo(GameSettings::MAXIMUM_RANK, research, category))
        if (const int rank = getResearchRankRequired(levelsAfterQueue, candidate); !lowest || rank < *lowest)
            lowest = rank;
    return lowest;
}

// Since queued levels count as researched, this can be true while the last researches are still in
// the queue.
bool isAllResearched(const PlayerResearch& research)
{
    return std::ranges::none_of(kAllCategories, [&](ResearchCategoryType category) {
        return rankOfNextResearch(research, category).has_value();
    });
}

int countStartableResearches(const ClientUserData& user, const PlayerResearch& research)
{
    // Checked first because a block by the tutorial or by canResearch() applies to every category
    // alike.
    if (user.tutorial.blocks(TutorialCalls::StartResearch) || !research.canResearch()) return 0;
    int numOpen = 0;
    for (const ResearchCategoryType category : kAllCategories)
        numOpen += countOffers(user, research, category).value_or(0);
    // With 7 open researches and 3 points, the result is 3.
    return std::min(numOpen, int(user.researchPoints));  // each costs a point
}
