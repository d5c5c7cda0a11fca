/*
 * Checks the pages that show a building's figures and the offer to upgrade it, and that building
 * types have pictures. The tests place a building in the fixture's shard, adjust research, goods
 * or the building's state, and read the page as data. Figures are compared as one line of text,
 * while upgrade offers are held against MoveBuilding::check, the rule that accepts or refuses the
 * order. The shard and the client's player are shared by the steps of a test, so what one step
 * builds or grants can affect the next.
 */
#include "base/Find.h"
#include "base/Texts.h"
#include "client/city/pages/BuildingPage.h"
#include "client/city/pages/BuildingPicture.h"
#include "client/city/pages/UpgradePage.h"
#include "client/tests/OnePlayer.h"
#include "loc/BuildingTexts.h"
#include "loc/ResearchTexts.h"
#include "model/actions/MoveBuilding.h"
#include "model/city/BuildingPlacement.h"
#include "model/city/Threats.h"
#include "model/city/Wharves.h"
#include "model/rules/Buildings.h"
#include "model/rules/ResearchQueue.h"
#include "model/rules/ResearchRules.h"

#include <gmock/gmock.h>

namespace {

/// A city without buildings; the tests add what they need.
struct BuildingPagesTest : OnePlayer {
    // The result works as a handle: fillStore() writes through a temporary one, and the goods
    // still reach the shard. Callers dereference it unchecked, so the player must have a place in
    // the city.
    std::optional<ShardResources> store() { return shard->getUserShardResources(client.user.userID); }
    /// Gives the player the same amount of all goods.
    void fillStore(double amount)
    {
        for (const Commodities goods : getCombinedDisplayOrder()) store()->setCommodity(goods, amount);
    }

    // Uses the same ID and position in each call, so a test works with one such building at a
    // time. That is why the forum's page can count a single permit in use after many calls.
    Building build(buildingTypes type, int rank)
    {
        constexpr int kFreeID = 900;
        Building building = addBuilding(*shard, kFreeID, type, {60, 60}, rank, shard->findPlayer(client.user.userID));
        building.set_B1_GotRoadRoute(true);  // only used for houses; others need a real road
        // Amounts are kept in thousandths of a unit, so this is what the pages show as "Stored 4".
        building.set_storedCommodities(4 * Building::kThousandths);
        return building;
    }
    void learn(buildingTypes type, int level)
    {
        grantResearch(client.user, getProductionResearchFromBuildingType(type), level);
    }
};

/// Writes a page as one line, such as "Bread: Per hour 14.40 > 16.20, Stored 4 +Road -Wheat 0". A ">" stands before the
/// next level's value, a "+" before a condition that is met, a "-" before one that isn't.
std::string textOf(const BuildingPage& page)
{
    std::string text;
    for (const BuildingStat& stat : page.stats) {
        addPart(text, "; ", stat.name + ":");
        // The rows must be taken by reference: comparing addresses finds the first one, which
        // follows the name without a comma.
        for (const auto& row : stat.rows)
            text += (&row == &stat.rows.front() ? " " : ", ") + row.label + " " + row.value +
                    (row.next.empty() ? "" : " > " + row.next);
    }
    // A page with neither stats nor conditions gives an empty string, as the case of the fort
    // expects.
    for (const BuildingCondition& condition : page.conditions)
        text += (condition.isMet ? " +" : " -") + condition.title;
    return text;
}

TEST_F(BuildingPagesTest, eachKindShowsItsFiguresAndConditions)
{
    // "Full after" is the capacity divided by the hourly rate, counted from an empty store and not
    // from the 4 units already there. For the bakery, 36 / 14.40 is 2.5 hours, shown as 2h 30m,
    // and at the next level 40 / 16.20 is 2.47 hours, shown as 2h 28m.
    const struct {
        buildingTypes type;
        int rank;
        const char* page;
    } cases[] = {
        {buildingTypes::Bakers, 4,
         "Bread: Per hour 14.40 > 16.20, Stored 4, Capacity 36 > 40, Full after 2h\u00a030m > 2h\u00a028m; Needs "
         "Wheat: For each unit made 1; Work permits: In use 1 -No road +Work permits -Wheat 0"},
        {buildingTypes::TimberYard, 50,
         "Wood: Per hour 1,800.00, Stored 4, Capacity 2,000, Full after 1h\u00a07m; Work permits: In use 1 -No road "
         "+Work permits"},
        {buildingTypes::House, 0, "Denarii: Per day 86 > 130; Prestige: Per hour 0.0 > 0.7, Capacity 0 > 5 +Road"},
        {buildingTypes::House_Hovel_14, 0,
         "Denarii: Per day 648 > 691; Prestige: Per hour 36.0 > 39.6, Capacity 288 > 316 "
         "+Road -Entertainment 0/3 -Religion 0/1"},
        {buildingTypes::Taverna, 1,
         "Reach: Distance 17; Entertainment: Total 100; Work permits: In use 1 +Work permits"},
        {buildingTypes::Fort, 1, ""},
    };
    for (const auto& [type, rank, page] : cases)
        EXPECT_EQ(textOf(readBuildingPage(build(type, rank), *shard, client.user)), page);
    // Rounding to the nearest unit would turn 0.6 into 1, but a bakery needs a whole unit of
    // wheat, so the figure has to be cut down.
    store()->setCommodity(Commodities::Wheat, 0.6);
    EXPECT_THAT(textOf(readBuildingPage(build(buildingTypes::Bakers, 4), *shard, client.user)),
                testing::EndsWith("Wheat 0"))
        << "less than a unit is shown as none";
    EXPECT_EQ(explainService(client.user, Commodities::Entertainment, 4), "Tavern needed near the house.")
        << "the research is complete";
    // With 0 as the last argument even a new player gets only the advice to build; with 4 the
    // research is offered as well.
    EXPECT_EQ(explainService(Player(), Commodities::Entertainment, 0), "Tavern needed near the house.");
    EXPECT_EQ(explainService(Player(), Commodities::Entertainment, 4),
              "Another Tavern near the house, or research: " + linkToResearch(Researches::Taverna_Amount_Supplied) +
                  ".");
    // The forum comes with the fixture. One of its 2 permits is unused because the bakery built
    // just above takes the other, so this check depends on what was built last.
    const auto forum = *shard->getUserForum(client.user.userID);
    EXPECT_EQ(textOf(readBuildingPage(forum, *shard, client.user)),
              "Work permits: Total 2 > 6, Unused 1; Denarii: Stored 0, Capacity 200 > 300");

    Building idle = build(buildingTypes::Bakers, 4);
    idle.set_turnedOn(false);
    const BuildingPage page = readBuildingPage(idle, *shard, client.user);
    ASSERT_EQ(page.conditions.size(), 1u);  // other conditions aren't listed
    EXPECT_EQ(page.conditions.front().title, "Switched off");

    Building upgraded = build(buildingTypes::Bakers, 4);
    upgraded.set_CountAsWorker(false);
    // Ticks are milliseconds, so the work ends 3,600,000 ticks from now and is still going on when
    // the page is read.
    upgraded.set_B5_CompletionTime(shard->gameTick() + 1h / 1ms);
    EXPECT_THAT(textOf(readBuildingPage(upgraded, *shard, client.user)), testing::HasSubstr("In use 0"))
        << "an upgrade doesn't bring a worker";
}

TEST_F(BuildingPagesTest, aFinishedCityWatchPromisesNoBetterTroops)
{
    constexpr int kHighestRank = 10;
    for (const int rank : {kHighestRank - 1, kHighestRank}) {
        const Building watch = build(buildingTypes::CityWatch, rank);
        cityWatchUpgraded(*shard, watch);
        const auto stats = readBuildingPage(watch, *shard, client.user).stats;
        // Stops the test here, since back() on an empty list would be undefined.
        ASSERT_FALSE(stats.empty());
        // At rank 9 the last stat must still name a next value, at rank 10 it must not.
        EXPECT_EQ(stats.back().rows.front().next.empty(), rank == kHighestRank) << rank;
    }
}

/// The button is enabled exactly when the server would accept the upgrade.
TEST_F(BuildingPagesTest, upgradesAreOfferedAsTheRulesGrantThem)
{
    using enum UpgradePage::State;
    // The first cases change one input at a time: the well of rank 3 goes from Possible to
    // GoodsMissing without goods, and to ResearchRequired without research.
    const struct {
        buildingTypes type;
        int rank;
        int research;
        double goods;  // of each kind
        UpgradePage::State state;
    } cases[] = {
        {buildingTypes::Well, 3, 8, 90'000, Possible},
        {buildingTypes::Well, 3, 8, 0, GoodsMissing},
        {buildingTypes::Well, 3, 0, 90'000, ResearchRequired},
        {buildingTypes::Well, 50, 50, 90'000, AtTheTop},
        {buildingTypes::House, 0, 0, 90'000, Possible},
        {buildingTypes::House_Hovel_14, 0, 0, 90'000, GoodsMissing},  // no tavern nearby
        {buildingTypes::House_palace_8, 0, 0, 90'000, AtTheTop},
        {buildingTypes::Barracks, 6, 0, 90'000, Possible},
        {buildingTypes::Barracks, 14, 0, 90'000, AtTheTop},
        {buildingTypes::Taverna, 1, 0, 90'000, NotUpgradeable},
    };
    for (const auto& [type, rank, research, goods, state] : cases) {
        SCOPED_TRACE(wordOf(type) + " " + std::to_string(rank));
        ClientUserData& user = client.user;
        // The cases share one player, so research, coins and goods are set anew each time.
        // Otherwise the well's level 8 could carry over to the case that expects ResearchRequired.
        user.researches.clear();
        learn(type, research);
        user.coinBase = goods;
        fillStore(goods);
        const Building building = build(type, rank);
        const UpgradePage page = readUpgradePage(building, *shard, user);
        EXPECT_EQ(page.state, state);

        // MoveBuilding is also the deed that upgrades buildings.
        const bool canUpgrade = MoveBuilding::check(*shard, user, MoveBuilding::orderToUpgrade(building)) == kAccepted;
        EXPECT_EQ(canUpgrade, page.state == Possible);
        // Advice and shortage go together: a need that is met has no advice, and a missing one
        // must not leave the player without a hint.
        for (const BuildingNeed& need : page.needs) EXPECT_EQ(need.advice.empty(), !need.isMissing());
    }
}

TEST_F(BuildingPagesTest, aBuildingUnderAttackCantBeUpgraded)
{
    constexpr int kAttackerID = 1;
    learn(buildingTypes::Well, 8);
    // A lack of goods would be another reason to refuse the upgrade. The expected state shows that
    // the attack is reported first.
    fillStore(0);
    Building well = build(buildingTypes::Well, 3);
    well.set_B4_UnderAttackFromEntityID(kAttackerID);
    shard->getEPtr(kAttackerID)->set_E1_Type(entityType::Barbarian);
    EXPECT_EQ(readUpgradePage(well, *shard, client.user).state, UpgradePage::UnderAttack);
}

/// The player can't gather more goods than the store holds, so the page must not advise to produce them.
TEST_F(BuildingPagesTest, theNeedForALargerStoreIsExplained)
{
    client.user.researches.clear();
    const auto adviceFor = [&](Commodities commodity, double stored) {
        fillStore(stored);
        // The list is kept in a variable because findIn() returns a pointer into it. The advice is
        // copied out before the list is destroyed.
        const auto needs = readUpgradePage(build(buildingTypes::House_Hovel_7, 0), *shard, client.user).needs;
        const auto* need = findIn(needs, commodity, &BuildingNeed::commodity);
        return need ? need->advice : "not needed";
    };
    EXPECT_THAT(adviceFor(Commodities::Water, 0),
                testing::StartsWith("Your forum has no place to keep these goods yet."));
    grantResearch(client.user, getCentralStorageResearchTypeFromCommodity(Commodities::Water), 1);
    // The same advice at 80, a full store, shows that the upgrade needs more than 80, since a need
    // that is met has no advice. With 10 and 79, the hint must appear before the store is full.
    for (const double held : {10.0, 79.0, 80.0})
        EXPECT_EQ(adviceFor(Commodities::Water, held),
                  "Your store holds only 80 of it. This research makes it larger: " +
                      linkToResearch(Researches::Water_Warehouse_storage) + ".")
            << held;
}

TEST(BuildingPictures, everyBuildingHasOne)
{
    for (const buildingTypes type : allBetween(buildingTypes::House, buildingTypes::Colony)) {
        if (getBuildingSize(type) < 1 || getBuildingName(type).starts_with("MISSING")) continue;
        // The ranks are tried regardless of a building's own limit, for instance 50 on barracks,
        // which end at 14. So picturePieces() has to return something beyond the last rank, too.
        for (const int rank : {0, 1, 14, 50}) EXPECT_FALSE(picturePieces(type, rank).empty()) << nameOf(type);
    }
}

}
