/*
 * Checks the rules for forts: their plans, costs, damage and repair, and the prizes for attacking
 * a city. A plan has two forms, packed bytes in `setupData` and `damageData` and a list of
 * CityDefenseItem, and the tests convert between them or start from either. Some plans are turned
 * into an army and fought over in a real battle. For a repair, check() comes first and grant()
 * takes the payment and starts it; later finishRepair() or stopRepair() changes the damage. Most
 * expected numbers follow from small plans that can be recalculated by hand.
 */
#include "battle/Battle.h"
#include "battle/Rows.h"
#include "battle/forts/CityAttackPrizes.h"
#include "battle/forts/FortArmy.h"
#include "battle/forts/FortDeeds.h"
#include "battle/forts/FortItems.h"
#include "battle/forts/Forts.h"
#include "model/rules/BattleBuildings.h"
#include "model/rules/Legions.h"
#include "model/rules/ResearchQueue.h"
#include "model/rules/ResearchRules.h"
#include "model/rules/Troops.h"

#include <gmock/gmock.h>

#include <algorithm>
#include <set>

namespace battle {
namespace {

// An item's type is a single byte that stands for a troop or a building, hence the casts from two
// different enumerations.
constexpr auto kRabble = uint8_t(eTroopType::romanRabble);
constexpr auto kLegionary = uint8_t(eTroopType::romanlegionary);
constexpr auto kTower = uint8_t(eBuildings::tower);
constexpr auto kOnager = uint8_t(eBuildings::onager);

// By default the item is intact. A cohort has one value for each of its four troops.
CityDefenseItem item(uint8_t type, int x, int y, Bytes damage = {0, 0, 0, 0})
{
    CityDefenseItem item = makeFortItem(type, {x, y});
    // Has to come before the move below, which leaves `damage` without a defined content.
    item.damaged = damage != Bytes{0, 0, 0, 0};
    item.damage = std::move(damage);
    return item;
}

/// `items`: a byte that is always 0, two bytes with the number of items, then three bytes for each item: x, y and type.
/// `damage`: for each damaged item its index in two bytes, then the damage of each troop, or of the building, in
/// percent.
CityDefenseSetups_Forts planOf(Bytes items, Bytes damage = {})
{
    return {.damageData = std::move(damage), .setupData = std::move(items)};
}

// The troops come first, so that the first two entries form a list without walls and towers. The
// onager is left out and serves as an item that isn't researched.
const std::vector<ResearchItem> kFortResearches = [] {
    std::vector<ResearchItem> researches;
    for (const Researches research : {Researches::Troop_Rabble, Researches::Troop_Legionary,
                                      Researches::Fortification_Walls, Researches::Fortification_Towers})
        researches.push_back({.researchItem = research, .level = 5});
    return researches;
}();

TEST(FortPlans, readsBytes)
{
    // The third item is missing.
    CityDefenseSetups_Forts setup = planOf({0, 3, 0, 10, 20, kLegateItem, 30, 5, kLegionary}, {1, 0, 0, 50, 0, 100});
    // The plan announces three items but has bytes for two. That isn't an error: the complete
    // items are read. Numbers of two bytes have the low byte first, so {1, 0} is index 1, the
    // cohort, followed by the damage of its four troops.
    EXPECT_TRUE(generateItemList(setup));
    ASSERT_EQ(setup.itemList->size(), 2u);
    EXPECT_THAT((*setup.itemList)[1].damage, testing::ElementsAre(0, 50, 0, 100));
    EXPECT_TRUE((*setup.itemList)[1].damaged);
    // Only damaged items are written, so the intact legate adds nothing and the bytes are the same
    // as those read.
    EXPECT_EQ(writeFortDamage(*setup.itemList), *setup.damageData);
    // The fort's centre is the cell of its legate.
    EXPECT_EQ(getFortCentrePos(setup), Cell(10, 20));
}

TEST(FortPlans, refusesInvalidDamage)
{
    const Bytes kHalfAnIndex{1};
    const Bytes kOneTroopOfFour{1, 0, 50};
    // As a signed number of 16 bits, two bytes of 255 are -1, which would be an index before the
    // start of the list.
    const Bytes kNegativeIndex{255, 255, 1, 1, 1, 1};
    for (const Bytes& damage : {kHalfAnIndex, kOneTroopOfFour, kNegativeIndex}) {
        CityDefenseSetups_Forts setup = planOf({0, 2, 0, 10, 20, kLegateItem, 30, 5, kLegionary}, damage);
        EXPECT_FALSE(generateItemList(setup));
        // The list exists even after a refusal, and an incomplete entry must not leave part of its
        // damage in it. The entry {1, 0, 50} has a value for the first troop only, and the cohort
        // stays intact.
        EXPECT_FALSE((*setup.itemList)[1].damaged);
    }
}

TEST(FortPlans, itemsNeedFreeCellsWithinTheFort)
{
    // The legate needs more distance from the edges than other items: column 12 and row 6 are
    // allowed, column 11 and row 5 are not, while a wall may stand in row 5. A cohort at column 63
    // would also need column 64, but the last one is 63.
    const std::pair<std::vector<CityDefenseItem>, bool> cases[] = {
        {{item(kLegateItem, 12, 6), item(kWallItem, 30, 5)}, true},
        {{item(kLegateItem, 11, 20)}, false},  // too close to the left edge
        {{item(kLegateItem, 30, 5)}, false},   // too close to row 0
        {{item(kWallItem, 9, 9), item(kWallItem, 9, 9)}, false},
        {{item(kLegionary, 63, 10)}, false},                      // two cells wide
        {{item(kTower, 10, 10), item(kRabble, 11, 11)}, false}};  // overlap in one cell
    for (const auto& [items, isValid] : cases) {
        DefenseMap map;
        EXPECT_EQ(buildDefenseSetupMap(items, map), isValid);
    }

    // The map is shared by the calls below. With `add` a valid item occupies its cells, so the
    // order of the calls matters.
    DefenseMap map{};
    // The cohort covers columns 62 and 63 and rows 46 and 47, the last corner of the fort. The
    // wall that follows is refused because of it.
    EXPECT_TRUE(validateDefenseSetupPlacement(kLegionary, {62, 46}, map, /*add=*/true).valid);
    EXPECT_FALSE(validateDefenseSetupPlacement(kWallItem, {63, 47}, map, /*add=*/true).valid);  // the cohort is there
    // `clamped` is the nearest position within the limits, whether or not its cells are free: here
    // it is the one that the first cohort already has.
    EXPECT_EQ(validateDefenseSetupPlacement(kLegionary, {63, 46}, map, /*add=*/true).clamped, Cell(62, 46));
    // The legate is moved in both directions, to its first column, 12, and to the last row, 47.
    EXPECT_EQ(validateDefenseSetupPlacement(kLegateItem, {5, 50}, map, /*add=*/true).clamped, Cell(12, 47));
}

/// A cohort like the first of the defenders' attacks the legion's fort.
BattleSetup attackOnFort(const Legion& defender, const std::vector<Cohort_FormationSetup>& defenders)
{
    // The defender needs a fort plan and `defenders` at least one cohort, since both are used
    // without a check. Both sides get the same research, so that only numbers and the fort make
    // the difference.
    return {.defenders = armyOfFort(*defender.legionFortPlans, kFortResearches, defenders),
            .formations = {defenders.front()},
            .attackersResearch = getAttackerResearchesFromResearchList(kFortResearches)};
}

/// The legate of a new plan stands behind the cohorts. Default plans of earlier versions are replaced.
TEST(FortPlans, newLegionFortWithstandsSmallAttack)
{
    // Three cohorts with four troops each defend, and one such cohort attacks.
    const std::vector<Cohort_FormationSetup> cohorts(
        3, {.troopType = TroopTypes::Legionary, .currentOccupancy = 4, .softCap = 4});
    Legion defender;
    Legion withOldPlan;
    makeMissingFort(defender);
    // A plan with nothing but the legate on the default cell is recognized as an old default, so
    // makeMissingFort() replaces it although the legion has a plan.
    withOldPlan.legionFortPlans.emplace().setupData =
        writeFortPlan(std::vector{makeFortItem(kLegateItem, kFortLegateDefault)});
    makeMissingFort(withOldPlan);
    EXPECT_EQ(*withOldPlan.legionFortPlans->setupData, *defender.legionFortPlans->setupData);

    const auto [battle, error] = setUpBattle(attackOnFort(defender, cohorts));
    ASSERT_TRUE(battle) << error;
    placeAll(*battle, /*tacticalPoints=*/10, /*isCaptainInFront=*/false);
    while (!battle->gameOver()) battle->update();
    EXPECT_EQ(battle->gameOver(), kDefender) << "4 troops have beaten 12";
}

TEST(FortPlans, defendersAfterLossesStandOnCellsOfTheirOwn)
{
    std::vector<Cohort_FormationSetup> cohorts;
    // The cohorts have 1, 2, 3, 4, 1, 2 and so on troops, so that many have gaps. Six rounds of 1
    // + 2 + 3 + 4 make 60 troops.
    for (int i = 0; i < 24; ++i)
        cohorts.push_back({.troopType = TroopTypes::Legionary, .currentOccupancy = 1 + i % 4, .softCap = 4});
    Legion defender;
    makeMissingFort(defender);
    const auto [battle, error] = setUpBattle(attackOnFort(defender, cohorts));
    ASSERT_TRUE(battle) << error;
    std::set<std::pair<int, int>> cells;
    int numDefenders = 0;
    EntityDisplay troop;
    // The battle hasn't been updated yet, so these are the positions at the start.
    for (int slot = 0; slot < kTroopSlots; ++slot) {
        if (!battle->updateDisplayEntity(slot, troop) || troop.player != kDefender) continue;
        ++numDefenders;
        // Positions are cut to whole cells. The set drops duplicates, so it is smaller than the
        // number of defenders if two share a cell.
        cells.emplace(int(troop.pos.X), int(troop.pos.Z));
    }
    // The cohorts have 60 troops, so somebody else has to stand there too, such as the legate. The
    // check also keeps the next one from passing with no defenders at all.
    EXPECT_GT(numDefenders, 60);
    EXPECT_EQ(int(cells.size()), numDefenders);
}

TEST(FortCosts, followResearch)
{
    // Price and time are proportional to the damage, and goods are rounded down: half of 5 iron is
    // 2. A higher level raises the price but not the time, which is 600 s for levels 5, 22 and 36.
    const struct {
        int level;
        int damage;
        int coin;
        int iron;
        float seconds;
    } cases[] = {{5, 100, 200, 5, 600}, {5, 50, 100, 2, 300}, {36, 100, 1879, 47, 600}, {22, 100, 920, 23, 600}};
    for (const auto& [level, damage, coin, iron, seconds] : cases) {
        const std::vector<ResearchItem> researches{{{}, Researches::Troop_Legionary, level}};
        // In spite of its name, the function returns the whole price: coins, goods and time.
        const FortCost cost =
            getFortItemConstructionSpeed(item(kLegionary, 0, 0), damage, /*timeDivider=*/1, researches);
        EXPECT_EQ(cost.coin, coin) << level;
        EXPECT_EQ(cost.iron, iron) << level;
        EXPECT_EQ(cost.seconds, seconds);
    }
    // Even without any research the price doesn't fall to 0.
    const FortCost cheapest =
        getFortItemConstructionSpeed(item(kRabble, 0, 0), /*damagePercent=*/100, /*timeDivider=*/1, ResearchList{});
    EXPECT_EQ(cheapest.coin, 1);
    EXPECT_EQ(getFortificationPointsFromResearch(-3), 0) << "counts as level 0";
    EXPECT_EQ(getFortificationPointsFromResearch(11), 600);
    EXPECT_EQ(getFortificationPointsFromResearch(70), 2100) << "counts as the highest level";
    EXPECT_EQ(getFortMaxOfItemType(kWallItem), 500);
    EXPECT_EQ(getFortMaxOfItemType(uint8_t(eBuildings::tower3)), 0) << "forts of players have no such towers";
}

TEST(FortCosts, onlyValidPlansHavePoints)
{
    constexpr int kMaxRabble = 20;
    // The legate costs no points, so the sum is 2 + 2 + 10 = 14.
    const std::vector<CityDefenseItem> plan{item(kLegateItem, 30, 20), item(kWallItem, 20, 20), item(kWallItem, 21, 20),
                                            item(kTower, 24, 20)};
    EXPECT_EQ(getFortPointCostForMasterUpdate(plan, kFortResearches), 14) << "2 for each wall, 10 for the tower";
    // The first two researches are those of the troops. An item that isn't researched makes the
    // whole plan invalid, which is -1 and not a sum without that item.
    EXPECT_EQ(getFortPointCostForMasterUpdate(plan, std::span(kFortResearches).first(2)), -1);  // no walls yet
    std::vector<CityDefenseItem> crowd;
    // 21 cohorts in a row, two columns apart so that they don't overlap. Without the last one the
    // same row is valid and costs 20 * 3 = 60 points, so the refusal is due to their number alone.
    for (int i = 0; i < kMaxRabble + 1; ++i) crowd.push_back(item(kRabble, i * 2, 20));
    EXPECT_EQ(getFortPointCostForMasterUpdate(crowd, kFortResearches), -1);
    crowd.pop_back();
    EXPECT_EQ(getFortPointCostForMasterUpdate(crowd, kFortResearches), 60);
}

TEST(FortRepair, marksRingsFromTheCentre)
{
    // Four damaged walls in ring 1 and six in ring 2
    std::vector<CityDefenseItem> items;
    // A ring is the larger of the distances in x and y from the centre, here 30, 20. Column 31
    // with rows 19 to 21 is ring 1; column 28 with rows 18 to 22 is ring 2. Some walls share a
    // cell, which doesn't matter for the rings.
    for (int i = 0; i < 4; ++i) items.push_back(item(kWallItem, 31, 19 + i % 3, {50, 0, 0, 0}));
    for (int i = 0; i < 6; ++i) items.push_back(item(kWallItem, 28, 18 + i % 5, {50, 0, 0, 0}));
    items.push_back(item(kOnager, 33, 19));  // touches ring 3, but isn't damaged
    // The rings refer to the items, and flagItemsForRepair() sets its marks in `items` through
    // them. The list must therefore neither grow nor go away while the rings are in use.
    const FortRings rings = updateItemListWithRing(items, {30, 20});
    EXPECT_EQ(items.back().ring, 3);
    // Half of the ten walls is five. Only whole rings are marked, so these are the four walls of ring 1.
    EXPECT_EQ(flagItemsForRepair(rings, /*percent=*/50, /*canAffordPercent=*/0).marked, 4);
    // Marked, but not affordable, since `canAffordPercent` is 0. The two percentages are applied
    // separately.
    EXPECT_FALSE(items[0].canAffordRepair);
    // Index 5 is a wall of ring 2, which would have raised the number from 4 to 10.
    EXPECT_FALSE(items[5].markedForRepair);
    // The radius ends at the last ring with damage. Ring 3 has only the intact onager and doesn't
    // count.
    EXPECT_EQ(flagItemsForRepair(rings, /*percent=*/100, /*canAffordPercent=*/100).tileRadius, 2);

    // If only the legate is damaged, it is marked and counts as affordable whatever the percentages are.
    std::vector<CityDefenseItem> legate{item(kLegateItem, 30, 20, {10, 0, 0, 0})};
    const FortRings onlyLegate = updateItemListWithRing(legate, {30, 20});
    EXPECT_EQ(flagItemsForRepair(onlyLegate, /*percent=*/10, /*canAffordPercent=*/0).marked, 1);
    EXPECT_TRUE(legate.front().canAffordRepair);
}

TEST(FortRepair, deadLegateMakesHealthNegative)
{
    // A wall counts as 2, a tower as 10, and the legate as 1. What remains of a damaged item is rounded down to whole
    // points, but counts as at least 1 until the item is destroyed.
    const Bytes wallAndTower{0, 2, 0, 10, 10, kWallItem, 20, 10, kTower};
    // Together 3 points. If only the legate is dead, the wall's 2 points are 66 percent, and the
    // minus sign tells that the fort is defeated.
    const Bytes legateAndWall{0, 2, 0, 30, 10, kLegateItem, 10, 10, kWallItem};
    const struct {
        Bytes plan;
        Bytes damage;
        int health;
    } cases[] = {{wallAndTower, {}, 100},           {wallAndTower, {0, 0, 50}, 91},
                 {wallAndTower, {0, 0, 99}, 91},    {wallAndTower, {0, 0, 100}, 83},
                 {legateAndWall, {0, 0, 100}, -66}, {legateAndWall, {0, 0, 100, 1, 0, 100}, 0}};
    for (const auto& [plan, damage, health] : cases)
        EXPECT_EQ(calcFortHealth(planOf(plan), damage, /*applyDefeatedFortMath=*/true), health);

    Bytes record;
    Building forum(record);
    // With nothing left the health is 0, which has no sign to tell that the legate is dead. The
    // forum must show the fort as destroyed in this case too.
    showFort(forum, planOf(legateAndWall, {0, 0, 100, 1, 0, 100}), /*gameTick=*/0, /*now=*/{});
    EXPECT_TRUE(forum.B1_FortDestroyed()) << "a destroyed fort could be attacked again";
}

/// The plan of a damaged fort can't be changed, so its button must tell that it needs a repair.
TEST(FortRepair, aWoundedLegateIsDamage)
{
    const Bytes onlyLegate{0, 1, 0, 30, 10, kLegateItem};
    // At 30 percent damage the legate's only point still counts as 1, so the health alone would
    // look like that of an intact fort. The need for a repair has to come from the damage itself.
    const std::pair<Bytes, bool> cases[] = {{{}, false}, {{0, 0, 30}, true}};
    for (const auto& [damage, isExpected] : cases) {
        Legion legion{.legionFortPlans = planOf(onlyLegate, damage)};
        updateFortHealth(legion);
        EXPECT_EQ(needsRepair(legion), isExpected);
        EXPECT_TRUE(isAlive(legion));
        Bytes record;
        Building forum(record);
        showFort(forum, *legion.legionFortPlans, /*gameTick=*/0, /*now=*/{});
        EXPECT_EQ(needsRepair(forum), isExpected);
    }
}

TEST(FortRepair, partialRepairRemovesDamageNearTheCentre)
{
    // One wall in ring 0, two in ring 3, three in ring 5.
    CityDefenseSetups_Forts setup = planOf({0,  6,  0,         30, 20, kWallItem, 33, 20, kWallItem, 27, 20, kWallItem,
                                            35, 20, kWallItem, 25, 20, kWallItem, 30, 25, kWallItem},
                                           {0, 0, 50, 1, 0, 50, 2, 0, 50, 3, 0, 50, 4, 0, 50, 5, 0, 50});
    // Six walls with half of their health cost 30 wood, 5 for each. The 20 in the bank are
    // subtracted, so 10 remain to be paid. The time isn't shortened by them.
    setup.banked_Wood = 20;
    const RepairBill bill = calcDefenseSetupRepairTime(setup, {}, std::nullopt);
    EXPECT_EQ(bill.full.wood, 30);
    EXPECT_EQ(bill.toPay.wood, 10);
    EXPECT_EQ(bill.end, setup.currentTime + 90s);

    // Half of six items is three, which is just the wall of ring 0 and the two of ring 3. The
    // entries that remain keep their indices 3 to 5, since the items themselves stay in the plan.
    setup.repairPercent = 50;
    setup.repairCentreX = 30;
    setup.repairCentreY = 20;
    partialRepairFort(setup);
    EXPECT_THAT(*setup.damageData, testing::ElementsAre(3, 0, 50, 4, 0, 50, 5, 0, 50));
    // Works on the damage that the first repair has left, and an empty list of damage means an
    // intact fort.
    setup.repairPercent = -1;  // counts as 100
    partialRepairFort(setup);
    EXPECT_FALSE(isDamaged(setup));
}

/// Has researched the first walls, towers and troops. `level` is that of the research for fort points.
Player planner(int level = 5)
{
    Player player;
    player.userID = 7;
    player.coinBase = 10'000;
    player.researches = kFortResearches;
    // Cities and legions have separate researches for fort points. Both get the same level, so the
    // player suits either kind of plan.
    for (const Researches research : {Researches::City_Fortifications, Researches::Legion_Fortifications})
        grantResearch(player, research, level);
    return player;
}

/// A manipulated request can contain any items in any number.
TEST(FortDeeds, refusesInvalidPlans)
{
    using enum ErrorCodes;
    const Player player = planner();
    // The default plan is accepted on its own, as the first case shows, so a refusal is caused by
    // the extra item.
    const auto defaultPlanWith = [](CityDefenseItem extra) {
        std::vector<CityDefenseItem> plan = defaultCityPlans();
        plan.push_back(std::move(extra));
        return plan;
    };
    constexpr uint8_t kUnknownType = 99;
    std::vector<CityDefenseItem> tooManyRabble{item(kLegateItem, 30, 40)};
    // The wall gets the plan past the check for a lone legate, so that the check of its size is
    // reached.
    std::vector<CityDefenseItem> tooSmall{item(kLegateItem, 30, 20), item(kWallItem, 1, 1)};
    std::vector<CityDefenseItem> tooManyWalls{item(kLegateItem, 30, 47)};
    // A fort can have 20 cohorts of rabble and 500 walls.
    for (int i = 0; i < 21; ++i) tooManyRabble.push_back(item(kRabble, i * 2, 20));
    // 32 columns and 20 rows make 640 walls on separate cells, far from the legate in row 47. Only
    // their number is wrong.
    for (int i = 0; i < 32 * 20; ++i) tooManyWalls.push_back(item(kWallItem, i % 32, i / 32));
    // Some plans break more than one rule, so the expected code also fixes the order of the
    // checks. A single wall, for instance, is reported as lacking a legate and not as too small.
    const std::pair<std::vector<CityDefenseItem>, ErrorCodes> cases[] = {
        {defaultCityPlans(), kAccepted},
        {{item(kWallItem, 1, 1)}, ERROR_CODE_SET_BUILDING_TO_MASTER_SETUP__NO_LEGATE},
        {defaultPlanWith(item(kLegateItem, 50, 40)), ERROR_CODE_SET_BUILDING_TO_MASTER_SETUP__TOO_MANY_LEGATES},
        {{item(kLegateItem, 34, 17)}, ERROR_CODE_SET_BUILDING_TO_MASTER_SETUP__CANT_HAVE_ONLY_LEGATE},
        {defaultPlanWith(item(kOnager, 1, 1)), ERROR_CODE_SET_BUILDING_TO_MASTER_SETUP__ITEM_NOT_RESEARCHED},
        {defaultPlanWith(item(kUnknownType, 1, 1)), ERROR_CODE_SET_BUILDING_TO_MASTER_SETUP__ITEM_NOT_RESEARCHED},
        // On an occupied cell, in the row beyond the fort, and outside of the map
        {defaultPlanWith(item(kWallItem, 27, 13)), ERROR_CODE_SET_BUILDING_TO_MASTER_SETUP__INVALID_COHORTS},
        {defaultPlanWith(item(kWallItem, 5, 48)), ERROR_CODE_SET_BUILDING_TO_MASTER_SETUP__INVALID_COHORTS},
        {defaultPlanWith(item(kWallItem, 255, 255)), ERROR_CODE_SET_BUILDING_TO_MASTER_SETUP__INVALID_COHORTS},
        {tooManyRabble, ERROR_CODE_SET_BUILDING_TO_MASTER_SETUP__INVALID_COHORTS},
        {tooSmall, ERROR_CODE_SET_BUILDING_TO_MASTER_SETUP__NOT_BIG_ENOUGH},
        {tooManyWalls, ERROR_CODE_SET_BUILDING_TO_MASTER_SETUP__INVALID_COHORTS}};
    for (const auto& [plan, refusal] : cases)
        EXPECT_EQ(checkFortPlan(plan, player, /*isLegion=*/false), refusal) << plan.size();
    // The same plan is accepted at level 5, so only the lack of fort points can refuse it.
    EXPECT_EQ(checkFortPlan(defaultCityPlans(), planner(/*level=*/0), /*isLegion=*/false),
              ERROR_CODE_SET_BUILDING_TO_MASTER_SETUP__TOO_MANY_FORT_POINTS);

    EXPECT_FALSE(readFortPlan(Bytes{1, 2}, Bytes{1}, Bytes{8, 203})) << "the lists differ in length";
    // More items than the two bytes for their number in a plan can express, which is at most
    // 65'535.
    const Bytes tooLong(70'000, 1);
    EXPECT_FALSE(readFortPlan(tooLong, tooLong, tooLong));
}

constexpr int kLegionID = 3;
constexpr double kInStore = 500;  // of each commodity
constexpr DateTime kNow = DateTime::fromUnixSeconds(1000);

/// Has a legion whose fort is damaged: the legate, three walls and a tower.
Player playerWithDamagedFort()
{
    Player player = planner();
    Legion& legion = player.legions.emplace_back();
    legion.legionID = kLegionID;
    legion.homeShard = 1;
    // Legate and buildings have one byte of damage after the index, unlike cohorts with four.
    // Indices 0 to 4 are all damaged, some partly and some fully.
    legion.legionFortPlans =
        planOf({0, 5, 0, 30, 20, kLegateItem, 30, 22, kWallItem, 31, 22, kWallItem, 33, 30, kWallItem, 40, 40, kTower},
               {0, 0, 100, 1, 0, 50, 2, 0, 100, 3, 0, 100, 4, 0, 50});
    return player;
}

Moment momentAt(DateTime now)
{
    // Static, so that both outlive every Moment made here, even if it only refers to them.
    static const MapDefinition kMap;
    static const GameSettingsDataCore kSettings;
    return {now, kMap, kSettings};
}

Store filledStore()
{
    Store store;
    std::ranges::fill(store.commodities, kInStore);
    return store;
}

TEST(FortDeeds, partialRepairCostsItsShare)
{
    Player player = playerWithDamagedFort();
    CityDefenseSetups_Forts& fort = *player.legions.front().legionFortPlans;
    const Moment moment = momentAt(kNow);
    // The percentages are 1, 10, 19, 28 and so on up to 100. The first three are too small to
    // repair an item.
    for (int percent = 1; percent <= 100; percent += 9) {
        // The fort is restored from this copy at the end of each round, so every percentage starts
        // with the same damage and no running repair. The coins aren't restored, so they are read
        // anew each time.
        const CityDefenseSetups_Forts before = fort;
        Store store = filledStore();
        const double coinsBefore = player.coinBase;
        // The centre is near the tower at 40, 40, so a small share starts there and not at the
        // legate.
        const RepairLegionDefenseSetupParams request{
            .legionID = kLegionID, .repairPercent = percent, .repairX = 38, .repairY = 38};
        const ErrorCodes answer = RepairLegionFort::check(player, store, moment, request);
        if (answer != kAccepted) {
            EXPECT_EQ(answer, ErrorCodes::ERROR_CODE_REPAIR_DEFENSE_SETUP__NO_DAMAGE_TO_REPAIR);
            EXPECT_LT(percent, 25)
                << "a quarter of the three walls and the tower is one item; the legate doesn't count";
            continue;
        }
        RepairLegionDefenseSetup_ReturnData reply;
        RepairLegionFort::grant(player, store, moment, request, reply);
        // The same request is refused while the repair runs, so it can't be paid twice.
        EXPECT_EQ(RepairLegionFort::check(player, store, moment, request),
                  ErrorCodes::ERROR_CODE_REPAIR_DEFENSE_SETUP__ALREADY_REPAIRING);
        // The damage stays until the end time is reached: one second earlier nothing is finished,
        // and at that exact time the repair is complete.
        EXPECT_FALSE(finishRepair(fort, fort.repairEndTime - 1s));
        EXPECT_TRUE(finishRepair(fort, fort.repairEndTime));

        // What the repair has saved in the full price is what it should have cost. Both bills use
        // the same researches, as the price depends on their level.
        const FortCost costBefore = calcDefenseSetupRepairTime(before, {}, player.researches).full;
        const FortCost costAfter = calcDefenseSetupRepairTime(fort, {}, player.researches).full;
        const double wood = kInStore - store.amountOf(Commodities::Wood);
        // Otherwise a repair that neither costs nor repairs anything would pass the comparison
        // below.
        EXPECT_GT(wood, 0);
        EXPECT_EQ(wood, costBefore.wood - costAfter.wood) << percent;
        EXPECT_EQ(coinsBefore - player.coinBase, costBefore.coin - costAfter.coin) << percent;
        fort = before;
    }
}

TEST(FortDeeds, interruptedRepairIsPaidOnlyOnce)
{
    Player player = playerWithDamagedFort();
    CityDefenseSetups_Forts& fort = *player.legions.front().legionFortPlans;
    Store store = filledStore();
    // The percentage keeps its default value, which stands for the whole fort.
    const RepairLegionDefenseSetupParams wholeRepair{.legionID = kLegionID};
    RepairLegionDefenseSetup_ReturnData reply;
    RepairLegionFort::grant(player, store, momentAt(kNow), wholeRepair, reply);
    const double woodAfterPayment = store.amountOf(Commodities::Wood);
    const int duration = fort.repair_Cost_Time;
    const int interruptedAfter = duration / 3;
    // Stopped after a third of the time. The fort is no longer under repair, so a new one can
    // start, but damage remains.
    stopRepair(fort, kNow + interruptedAfter * 1s);
    EXPECT_FALSE(fort.repairing);
    EXPECT_TRUE(isDamaged(fort));

    // The fort remembers what was paid, so the second grant takes no wood, although it covers the
    // whole remaining damage.
    RepairLegionFort::grant(player, store, momentAt(kNow + 15min), wholeRepair, reply);
    EXPECT_EQ(store.amountOf(Commodities::Wood), woodAfterPayment);
    // Only the remaining two thirds of the time are needed, with one second of tolerance for
    // rounding. Multiplying by 1.0 first makes the division by 1s yield a fraction instead of
    // whole seconds.
    EXPECT_NEAR(1.0 * (fort.repairEndTime - fort.repairStartTime) / 1s, duration - interruptedAfter, 1);
}

TEST(CityAttackPrizes, givesReasonForRefusal)
{
    using enum CityAttackPrizeTypes;
    using Reason = ReasonWhyCityAttackTypeIsInvalid;
    const std::vector<ResearchItem> researches{{{}, Researches::CityAttack_Capture, 0},
                                               {{}, Researches::CityAttack_CaptureBuilding, 4},
                                               {{}, Researches::CityAttack_Pillaging, 2}};
    // Validity and reason are separate results: Raze is refused without a reason, so Reason::none
    // doesn't mean that the prize is valid. The rows for Occupy and CaptureBuilding change one
    // condition at a time: Occupy fails at province level 2 and works at 4, and CaptureBuilding
    // fails with two vaulted buildings and works with one.
    const struct {
        CityAttackPrizeTypes prize;
        int provinceLevel;
        bool canMoveHere;
        int numVaultedBuildings;
        bool skipsCommodityCheck;
        bool isValid;
        Reason reason;
    } cases[] = {{Glory, 4, true, 0, true, false, Reason::research},
                 {Raze, 4, true, 0, true, false, Reason::none},
                 {Invalid, 4, true, 0, true, false, Reason::research},
                 {Occupy, 2, true, 0, true, false, Reason::provincelevel},
                 {Occupy, 4, false, 0, true, false, Reason::LegionsCityCantMoveHere},
                 {Occupy, 4, true, 0, true, true, Reason::none},
                 {CaptureBuilding, 3, true, 2, true, false, Reason::noVaultSpace},
                 {CaptureBuilding, 3, true, 1, true, true, Reason::none},
                 {CaptureBuilding_3, 3, true, 1, false, true, Reason::none},
                 {Pillage_Stone, 1, true, 0, false, true, Reason::none},
                 {Pillage_Marble, 1, true, 0, false, false, Reason::research},
                 {Pillage, 1, true, 0, true, true, Reason::none}};
    for (const auto& [prize, provinceLevel, canMoveHere, numVaultedBuildings, skipsCommodityCheck, isValid, reason] :
         cases) {
        const CityAttack attack{provinceLevel, canMoveHere, numVaultedBuildings, researches};
        // For these two prizes the function writes no reason, so `found` has to keep the value that it gets here.
        Reason found = prize == Invalid || prize == Pillage_Marble ? Reason::research : Reason::none;
        EXPECT_EQ(isCityAttackPrizeValid(prize, attack, skipsCommodityCheck, found), isValid) << nameOf(prize);
        EXPECT_EQ(found, reason) << nameOf(prize);
    }
}

}
}
