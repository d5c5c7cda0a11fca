/*
 * Checks that the build menu, the ring around a building and its badge tell the player what the
 * rules of the game decide. The fixture sets up a small world with one player, whose user data,
 * store and shard the tests change directly; the menu is built anew for each look, so a change
 * shows at once. Several tests add one obstacle after the other and leave the earlier ones in
 * place, so the order of their steps matters. Others put the client's answer next to the check of
 * the matching action and expect both to agree.
 */
#include "base/Find.h"
#include "client/city/build/BuildMenu.h"
#include "client/city/build/BuildingRing.h"
#include "client/city/build/BuildingStateTimer.h"
#include "client/tests/LocalGame.h"
#include "loc/Markup.h"
#include "loc/Refusals.h"
#include "loc/texts/Battles.h"
#include "loc/texts/General.h"
#include "loc/texts/Refusals.h"
#include "model/actions/BuildingsDelete.h"
#include "model/actions/ManageRoad.h"
#include "model/actions/MoveBuilding.h"
#include "model/actions/Placement.h"
#include "model/city/BuildTeams.h"
#include "model/city/BuildingPlacement.h"
#include "model/city/CityValues.h"
#include "model/city/Vault.h"
#include "model/rules/Buildings.h"
#include "model/rules/GloryRules.h"
#include "model/rules/ResearchQueue.h"
#include "model/rules/ResearchRules.h"

#include <gmock/gmock.h>

using testing::ElementsAre;
using testing::EndsWith;
using testing::Field;
using testing::IsEmpty;
using testing::Pair;
using enum PlacementState;
using Categories = BuildMenuCategories;

namespace {

/// A player's city with everything that the build menu depends on.
struct BuildMenuTest : testing::Test {
    // The order of these members matters, since C++ initializes them from top to bottom: the
    // player needs the world and the clock, and the references and IDs below are read from the
    // world and the player.
    FakeClock clock;
    World world{kStart};
    LocalPlayer anna{world, clock, "Anna"};
    Shard& shard = world.firstCity();
    ClientUserData& user = anna.client.user;
    // This object gives access to the store inside the shard rather than holding amounts of its
    // own: the tests change it, and the menu, which gets just the user and the shard, sees the new
    // amounts.
    ShardResources store = *shard.getUserShardResources(user.userID);
    PlayerID player = shard.findPlayer(user.userID);
    const IPoint ownGround = shard.findForumXYForUserID(user.userID) - IPoint(6, 6);
    static constexpr int kCityID = 3;
    // Many tests put their building under this ID. Adding another one with the same ID takes the
    // place of the first, which some tests use to swap a building for the next.
    static constexpr int kFirstID = ShardLayout::kFirstAfterForums;

    BuildMenuTest()
    {
        // The city's record, the store and the items in the vault must all carry the same city ID,
        // and the record also names the shard. This ties the three together for the menu.
        user.cities.setCityData(std::vector{PlayerCityData{.ID = kCityID, .thisShardID = shard.ShardID}});
        store.set_SR1_CityID(kCityID);
    }

    void addToVault(buildingTypes type, int level)
    {
        // The returned item is the one in the vault, so setting its city here still changes the
        // stored item.
        putIntoVault(user, ItemCategory::TYPE_BUILDING, toInt(type), /*data=*/0, level).cityID = kCityID;
    }
    BuildingItemData entry(Categories category, buildingTypes type)
    {
        for (const BuildingItemData& item : BuildMenu(user, shard).entries(category))
            if (item.type == type) return item;
        // A type that the menu doesn't list yields a default entry, whose type is Empty. The test
        // of the hidden farm relies on this.
        return {};
    }
    /// Sets the level of the research that the building needs; 0 removes the research.
    void setResearch(buildingTypes type, int level)
    {
        const Researches production = getProductionResearchFromBuildingType(type);
        // Removing the old entry first makes this a replacement, so a test can also lower a level
        // that was granted before.
        eraseFrom(user.researches, production, &ResearchItem::researchItem);
        grantResearch(user, production, level);
    }
};

TEST_F(BuildMenuTest, withoutCommandPointsRoadsStay)
{
    const IPoint tile = shard.findForumXYForUserID(user.userID) - IPoint(3, 3);
    shard.tile(tile).set_type(logicType::Road1);
    const ManageRoadParams removal{.batch = {{tile.x, tile.y}}, .batchDelete = true};
    // The same request is accepted before the points are spent, so the later refusal can't come
    // from the tile or the request.
    ASSERT_EQ(ManageRoad::check(shard, user, removal), kAccepted);
    user.spendCommandPoints(user.CommandPoints());
    // The texts are compared instead of the codes, because what matters is that the player reads
    // about missing points, whichever code the check returns.
    EXPECT_EQ(explainRefusal(ManageRoad::check(shard, user, removal)),
              explainRefusal(ErrorCodes::ERROR_CODE_CREATE_WORKER_COMMAND__NOT_ENOUGH_POINTS));
}

TEST_F(BuildMenuTest, researchIsSuggestedOnlyWhileItRaisesTheLimit)
{
    // Each level of the research allows one more farm.
    const int mostFarms = getNumResearchLevels(getProductionResearchFromBuildingType(buildingTypes::FishFarm));
    // With a single level, the loop would run just once, at the highest level, and the hint to do
    // more research would go untested.
    ASSERT_GT(mostFarms, 1);
    for (int farms = 1; farms <= mostFarms; ++farms) {
        setResearch(buildingTypes::FishFarm, farms);
        // Farms of earlier rounds stay, each under its own ID, so the number of farms equals the
        // level of the research in every round. In the third round, level 3 meets three farms, and
        // the limit is reached again.
        const int id = kFirstID + farms - 1;
        addBuilding(shard, id, buildingTypes::FishFarm, {60, 60}, /*rank=*/1, player);
        const BuildingItemData limited = entry(Categories::production, buildingTypes::FishFarm);
        ASSERT_EQ(limited.placeState, MaxQuantityPlaced);
        const std::string researchHint = Loc::Refusals::key_NO_MORE_OF_THIS_BUILDINGTYPE_CAN_BE_PLACED();
        // At the highest level no research could allow another farm, so the explanation must not
        // begin with the hint there.
        EXPECT_EQ(limited.explanation.starts_with(researchHint), farms < mostFarms) << farms;
        const int rank =
            getResearchRankRequired(user.researches, getProductionResearchFromBuildingType(buildingTypes::FishFarm));
        if (farms < mostFarms) {
            // The hint stands alone if the player's rank is enough for the next level. If the rank
            // is too low, the text begins with the hint but goes on.
            EXPECT_EQ(limited.explanation == researchHint, rank <= user.rank)
                << "otherwise the text also names the rank";
        }
    }
}

/// Adds one obstacle after the other; the entry names the one that takes longest to resolve.
TEST_F(BuildMenuTest, anEntryExplainsWhyItCantBePlaced)
{
    using enum buildingTypes;
    const double wood = getBuildingWoodCost(FishFarm);
    user.rank = 200;
    setResearch(FishFarm, 1);
    store.setCommodity(Commodities::Wood, wood);
    EXPECT_EQ(entry(Categories::production, FishFarm).placeState, DefaultCanBePlaced);  // exactly the price

    // One unit below the price is enough to block the farm. The entry then lists wood as its one
    // need, with both the price and the amount held.
    store.setCommodity(Commodities::Wood, wood - 1);
    const BuildingItemData unaffordable = entry(Categories::production, FishFarm);
    EXPECT_EQ(unaffordable.placeState, ResourcesRequired);
    EXPECT_THAT(unaffordable.resourcesRequired,
                ElementsAre(testing::AllOf(Field(&BuildingNeed::commodity, Commodities::Wood),
                                           Field(&BuildingNeed::needed, wood), Field(&BuildingNeed::held, wood - 1))));
    for (const int amount : {0, 50}) {  // the explanation mentions the timber yard, and wharves with stock
        // Both rounds use the same ID, so the wharf with 50 units replaces the empty one, and the
        // shard doesn't hold two wharves at once.
        addBuilding(shard, kFirstID, Wharf_Wood, {60, 60}, /*rank=*/1, PlayerID::Nobody).set_storedCommodities(amount);
        const std::string explanation = entry(Categories::production, FishFarm).explanation;
        EXPECT_THAT(explanation, testing::HasSubstr(Loc::General::key_SourceOfGoods()));
        EXPECT_EQ(explanation.ends_with(Loc::General::key_SoldAtWharf()), amount > 0) << explanation;
    }

    // The farm takes over the ID of the wharf. Level 1 of the research allows one farm, so this
    // one uses up the limit, and that now outranks the missing wood.
    Building farm = addBuilding(shard, kFirstID, FishFarm, {60, 60}, /*rank=*/1, player);
    EXPECT_EQ(entry(Categories::production, FishFarm).placeState, MaxQuantityPlaced);
    // A stored farm outranks the reached limit: the entry points to the vault although no further
    // farm could be built.
    addToVault(FishFarm, 4);
    EXPECT_EQ(entry(Categories::production, FishFarm).placeState, GoToVault);

    setResearch(Shrine_1, 1);
    const int mostShrines = getBuildingMaxPerShard(Shrine_1, user.researches, shard.ShardID);
    // Stored shrines of another kind use up the common limit, so Shrine_1 is blocked without any
    // shrine on the map. The vault is suggested just for the kind that lies in it, Shrine_3.
    for (int i = 0; i < mostShrines; ++i) addToVault(Shrine_3, 1);
    EXPECT_EQ(entry(Categories::services, Shrine_1).placeState, MaxQuantityPlaced) << "the stored ones are others";
    EXPECT_EQ(entry(Categories::services, Shrine_3).placeState, GoToVault);

    // The farm gets a completion time 100,000 ticks ahead, as one tick is a millisecond, before
    // all the build teams are assigned to it. Busy teams then outrank the farm in the vault, which
    // is still there.
    farm.set_B5_CompletionTime(shard.gameTick() + 100s / 1ms);
    for (int team = 0; team < GameSettings::BASE_BUILD_TEAMS; ++team) ASSERT_TRUE(useBuildTeam(shard, store, kFirstID));
    EXPECT_EQ(entry(Categories::production, FishFarm).placeState, NoBuildTeamsAvailable);
    EXPECT_EQ(entry(Categories::mainMenu, Road).placeState, DefaultCanBePlaced);  // roads need no team

    // Missing research outranks the busy teams, which stay busy until the end of this test.
    setResearch(FishFarm, 0);
    const BuildingItemData withoutResearch = entry(Categories::production, FishFarm);
    EXPECT_EQ(withoutResearch.placeState, ResearchRequired);
    EXPECT_FALSE(withoutResearch.explanation.empty());
    user.rank = 0;
    EXPECT_EQ(entry(Categories::production, FishFarm).type, Empty);  // hidden until the rank is higher
    EXPECT_GT(BuildMenu(user, shard).countHiddenBuildings(Categories::production), 0);
}

/// Adds one obstacle after the other; the menu offers the buildings that the rules still allow on suitable ground.
TEST_F(BuildMenuTest, offersWhatTheRulesAllow)
{
    learnEverything(user);
    user.rank = 400;
    user.coinBase = 1e9;
    for (const Commodities goods : allBetween(Commodities::Wood, Commodities::Amber)) store.setCommodity(goods, 1e9);
    // Counts the entries that can be placed and, on the way, compares each entry with the answer
    // of PlaceBuilding. The comparison goes both ways: the menu may neither offer what the rules
    // refuse nor hold back what they accept.
    const auto countOffers = [&] {
        int numOffers = 0;
        for (const Categories category : allBetween(Categories::mainMenu, Categories::gardens_large))
            for (const BuildingItemData& item : BuildMenu(user, shard).entries(category)) {
                // Entries that open another menu aren't buildings, and roads are left out of the
                // comparison.
                if (item.opens || item.type == buildingTypes::Road) continue;
                // Some buildings need a certain resource under them, others get grass. The ground
                // is prepared anew for each entry, over the full size of the building, because the
                // entry before may have left another kind of ground there.
                const logicType resource = getPrimaryResourceBuildingLogic(item.type);
                for (const IPoint tile : squareOf(ownGround, getBuildingSize(item.type)))
                    shard.tile(tile).set_type(resource == logicType::Empty ? logicType::Grass : resource);
                const bool isOffered = item.placeState == DefaultCanBePlaced;
                const ErrorCodes refusal = PlaceBuilding::check(shard, user, placement(item.type, ownGround));
                EXPECT_EQ(refusal == kAccepted, isOffered) << nameOf(item.type) << " " << nameOf(refusal);
                numOffers += isOffered;
            }
        return numOffers;
    };
    int numOffers = countOffers();
    // Without this lower limit, a menu that offers nothing would pass the comparison as long as
    // the rules refuse everything, too.
    EXPECT_GT(numOffers, 40);
    // The obstacles pile up in this order, and the last one needs the well that the second one
    // adds under kFirstID.
    const std::function<void()> obstacles[] = {
        [&] { setResearch(buildingTypes::FishFarm, 0); },
        [&] {
            setResearch(buildingTypes::Well, 1);  // allows one well
            addBuilding(shard, kFirstID, buildingTypes::Well, {60, 60}, /*rank=*/1, player);
        },
        [&] { store.setCommodity(Commodities::Wood, 20); },  // enough for a few buildings
        [&] {
            // The well becomes unfinished for another hour, 3,600,000 ticks, and then takes every
            // team that is still free.
            shard.getBuildingPtr(kFirstID)->set_B5_CompletionTime(shard.gameTick() + 1h / 1ms);
            while (hasFreeBuildTeam(shard, user)) ASSERT_TRUE(useBuildTeam(shard, store, kFirstID));
        },
    };
    for (const auto& addObstacle : obstacles) {
        addObstacle();
        // The new count is computed first and stored, while the old one is returned. The strict
        // comparison then demands that each obstacle takes away at least one offer.
        const int numBefore = std::exchange(numOffers, countOffers());
        EXPECT_LT(numOffers, numBefore);
    }
}

TEST_F(BuildMenuTest, aSmallStoreIsExplainedInsteadOfTrade)
{
    user.rank = 200;
    const ResearchItem storage{.researchItem = Researches::Wood_Warehouse_storage, .level = 1};
    // The list is replaced, so that the storage research is its first item. The last step of this
    // test raises the level through front() and relies on this position.
    user.researches = {storage};
    store.setCommodity(Commodities::Wood, 0);
    setResearch(buildingTypes::Taverna, 1);
    // Wood is in stock at a wharf, so a missing supply can't be the reason why the menu doesn't
    // suggest buying it.
    addBuilding(shard, kFirstID, buildingTypes::Wharf_Wood, {60, 60}, /*rank=*/1, PlayerID::Nobody)
        .set_storedCommodities(50);
    const auto isAnyMaterialSold = [](const BuildingItemData& item) {
        return std::ranges::any_of(item.resourcesRequired, &BuildingNeed::isForSale);
    };
    const BuildingItemData taverna = entry(Categories::services, buildingTypes::Taverna);
    // This test loads no translations, so the names of the texts appear.
    EXPECT_THAT(taverna.explanation, EndsWith("key_PageStoreTooSmall"));
    EXPECT_THAT(taverna.cannotPlaceReasonString, EndsWith("key_StoreTooSmall"));
    EXPECT_FALSE(isAnyMaterialSold(taverna));  // the menu leads to the research, not to the wharf

    // At the highest level of storage the price fits into the store, and the same wharf now counts
    // as a source. Nothing else has changed since the first look.
    user.researches.front().level = getNumResearchLevels(storage.researchItem);
    EXPECT_TRUE(isAnyMaterialSold(entry(Categories::services, buildingTypes::Taverna)));
}

TEST_F(BuildMenuTest, theFirstHouseIsAlwaysAffordable)
{
    const auto price = [&] { return entry(Categories::mainMenu, buildingTypes::House).resourcesRequired; };
    // The price of the first house sinks to what the player has: with 40 coins, the entry asks for
    // 40 and shows 40 held.
    user.coinBase = 40;
    EXPECT_THAT(price(), ElementsAre(testing::AllOf(Field(&BuildingNeed::needed, 40), Field(&BuildingNeed::held, 40))))
        << "all that the player has";
    // Debts must not turn into a negative price. With -5 coins the entry lists no need at all.
    user.coinBase = -5;
    EXPECT_THAT(price(), IsEmpty());
    // With one house in the vault, the next one isn't the first any more. The full price of more
    // than 100 coins applies, and the player, still at -5, can't pay it.
    addToVault(buildingTypes::House, 0);  // the house in the vault counts, too
    EXPECT_THAT(price(), ElementsAre(Field(&BuildingNeed::needed, testing::Gt(100))));
    EXPECT_EQ(entry(Categories::mainMenu, buildingTypes::House).cannotPlaceReasonString,
              Loc::General::key_NotEnoughCoin());
}

TEST_F(BuildMenuTest, theVaultIsNotSuggestedForHousesWithoutRoom)
{
    using enum buildingTypes;
    const int mostHouses = getBuildingMaxPerShard(House, user.researches, shard.ShardID);
    // The houses are counted again before each round, so the loop ends exactly at the limit. They
    // all stand on the same spot, which does no harm here because the test depends on their number
    // alone.
    for (int id = 900; countBuildingType(shard, player, House) < mostHouses; ++id)
        addBuilding(shard, id, House, {60, 60}, /*rank=*/0, player);
    // A house from the vault needs room under the limit, so the entry reports the limit. A farm in
    // the same position leads to the vault instead, as an earlier test shows.
    addToVault(House, 0);
    EXPECT_EQ(entry(Categories::mainMenu, House).placeState, MaxQuantityPlaced);
}

TEST_F(BuildMenuTest, theVaultTellsHowLongAnUnfinishedBuildingTakes)
{
    addToVault(buildingTypes::Hospital, 2);
    // The item just added is the last in the list. Its seconds must reach the entry as the
    // construction time.
    user.transientItems.back().secondsLeft = 90;
    EXPECT_EQ(BuildMenu(user, shard).entries(Categories::vault).front().constructionTime, 90s);
}

TEST_F(BuildMenuTest, theVaultIsSortedIntoGroups)
{
    using enum buildingTypes;
    const auto typesIn = [&](Categories category) {
        return partOfEach(BuildMenu(user, shard).entries(category),
                          [](const BuildingItemData& entry) { return std::pair(entry.type, entry.level); });
    };
    constexpr int kNoLevel = -1;  // of a group
    EXPECT_THAT(typesIn(Categories::vault), IsEmpty());
    // The order differs from the expected one on purpose, and the garden comes twice. Parks and
    // hospitals appear singly, with the higher level of hospital first, while the house and the
    // gardens disappear into groups.
    for (const auto& [type, level] : {std::pair(Hospital, 1),
                                      {Hospital, 3},
                                      {Park, 2},
                                      {House_Hovel_5, 0},
                                      {Gardens_Small_2, 1},
                                      {Gardens_Small_2, 1}})
        addToVault(type, level);
    EXPECT_THAT(typesIn(Categories::vault),
                ElementsAre(Pair(Park, 2), Pair(Hospital, 3), Pair(Hospital, 1), Pair(vaultHousingGroup, kNoLevel),
                            Pair(vaultServicesGroup, kNoLevel)));
    // Groups can be nested: the services group holds no garden itself but leads to the group of
    // gardens.
    EXPECT_THAT(typesIn(Categories::vault_services), ElementsAre(Pair(VaultGardenGroup, kNoLevel)));
    EXPECT_EQ(BuildMenu(user, shard).entries(Categories::vault).back().count, 2) << "each garden counts";
    // The player can place a stored garden in any shape. Each shape keeps the ID of the garden.
    constexpr int64_t kGardenID = 4;  // the first garden is the fifth item, and IDs begin with 0
    EXPECT_EQ(BuildMenu(user, shard).entries(Categories::vault_gardens_large, kGardenID).at(2).transientID, kGardenID);

    // Hovel 5 is captured, and hovels 5, 3 and 7 lie in the vault. The results come in that order:
    // the same level, a lower one that can be swapped, and a higher one that brings the warning.
    CapturedBuildingVaultItem captured;
    captured.transientItem.ItemType = toInt(House_Hovel_5);
    addToVault(House_Hovel_3, 0);
    addToVault(House_Hovel_7, 0);
    const auto houses = BuildMenu(user, shard).buildingsToSwapWith(captured);
    EXPECT_THAT(partOfEach(houses, &BuildingItemData::placeState),
                ElementsAre(swapWithCapturedBuildingLevelIdentical, swapWithCapturedBuilding,
                            swapWithCapturedBuildingLevelTooHigh));
    EXPECT_EQ(houses.back().explanation, Loc::General::key_PlaceCapturedBuildingWarning()) << "the answer to a tap";
}

TEST_F(BuildMenuTest, theRingOffersWhatABuildingCanDo)
{
    using enum BuildingPanelFunctions;
    Building building = *shard.getBuildingPtr(kFirstID);
    const auto neighbour = PlayerID(toInt(player) + 1);
    // Forums and houses carry their level in the type and keep rank 0, other buildings carry it in
    // the rank. Thus Forum_50 and a well of rank 50 both lack the upgrade, while Forum_3 and a
    // well of rank 1 offer it.
    const struct {
        buildingTypes type;
        PlayerID owner;
        int rank;
        std::vector<BuildingPanelFunctions> functions;
    } cases[] = {
        {buildingTypes::Forum_3, player, 0, {info, upgrade, fort, resourceSelect}},
        {buildingTypes::Forum_3, neighbour, 0, {userinfo}},
        {buildingTypes::Forum_50, player, 0, {info, fort, resourceSelect}},
        {buildingTypes::Well, player, 1, {info, upgrade, delete_}},
        {buildingTypes::Well, player, 50, {info, delete_}},
        {buildingTypes::Well, neighbour, 1, {info}},
        {buildingTypes::House_Hovel_1, player, 0, {info, upgrade, delete_}},
        {buildingTypes::House_palace_8, player, 0, {info, delete_}},
        {buildingTypes::Healer, player, 1, {info, delete_}},
        {buildingTypes::Barracks, player, 3, {info, upgrade, fort, barracks, delete_}},
        {buildingTypes::ExplorersCamp, player, 1, {info, explorer, upgrade, delete_}},
        {buildingTypes::StoneCircle, PlayerID::Nobody, 1, {info}},
    };
    for (const auto& [type, owner, rank, functions] : cases) {
        // One building is changed from case to case, so type, owner and rank must all be set each
        // time, or a value of the case before would remain.
        building.set_Type(type);
        building.set_Player(owner);
        building.set_buildingUpgradeRank(int16_t(rank));
        const auto ring = ringOf(building, shard, user, shard.gameTick());
        // Vectors are equal only in the same order, so this also fixes the sequence of the actions
        // in the ring.
        EXPECT_EQ(partOfEach(ring.actions, &RingAction::function), functions) << nameOf(type) << " " << rank;
    }
}

TEST_F(BuildMenuTest, theRingLeadsToTheProgressOfTheLastUpgrade)
{
    Building building = *shard.getBuildingPtr(kFirstID);
    building.set_Player(player);
    // Each of these is at its last level, so an upgrade can't be what makes the answer true. It is
    // true just while work is under way, which keeps the way to the progress open.
    for (const auto& [type, rank] : {std::pair(buildingTypes::House_palace_8, 0),
                                     {buildingTypes::Forum_50, 0},
                                     {buildingTypes::Barracks, 14},
                                     {buildingTypes::Well, 50}})
        for (const bool isUnderWay : {true, false}) {
            building.set_Type(type);
            building.set_buildingUpgradeRank(int16_t(rank));
            building.set_B5_CompletionTime(isUnderWay ? shard.gameTick() + 1h / 1ms : 0);
            EXPECT_EQ(CheckIfUpgradable(building, shard, user, shard.gameTick()), isUnderWay) << nameOf(type);
        }
}

TEST_F(BuildMenuTest, theRingShowsTheCompletedLevel)
{
    Building building = *shard.getBuildingPtr(kFirstID);
    building.set_Player(player);
    // Rank and type both say 3, so each kind of building gives the same level, wherever it is read
    // from.
    building.set_buildingUpgradeRank(3);
    for (const buildingTypes type : {buildingTypes::Forum_3, buildingTypes::Well, buildingTypes::House_Hovel_3})
        for (const bool isBuilt : {true, false}) {
            building.set_Type(type);
            building.set_B5_CompletionTime(isBuilt ? 0 : shard.gameTick() + 1h / 1ms);
            // During the work, the building already carries the level it is being raised to, so
            // the ring shows one less: 3 becomes 2. One character is enough to compare, as these
            // levels have one digit.
            EXPECT_EQ(ringOf(building, shard, user, shard.gameTick()).underText.back(), isBuilt ? '3' : '2')
                << nameOf(type);
        }
}

TEST_F(BuildMenuTest, theRingOfAHutNamesTheOwnerOfTheLand)
{
    const int64_t brunosID = world.addPlayer("Bruno").userID;
    Building hut = *shard.getBuildingPtr(kFirstID);
    hut.set_Type(buildingTypes::BarbHall1);
    hut.set_Player(PlayerID::Nobody);
    // The hut belongs to nobody, so the text depends on whose land it stands on. Moving it onto
    // the forum of a player puts it on that player's land for certain.
    const auto textOnLandOf = [&](int64_t owner) {
        const IPoint forum = shard.findForumXYForUserID(owner);
        hut.set_X(int16_t(forum.x));
        hut.set_Y(int16_t(forum.y));
        return ringOf(hut, shard, user, shard.gameTick()).underText;
    };
    EXPECT_THAT(textOnLandOf(brunosID), EndsWith("\n" + fill(Loc::Battles::key_OnLandOf(), {"Bruno"})));
    EXPECT_THAT(textOnLandOf(user.userID), EndsWith("\n" + Loc::Battles::key_OnYourLand()));
}

TEST_F(BuildMenuTest, aBuildingIsFinishedWhenItsTimeIsUp)
{
    Building building = addBuilding(shard, kFirstID, buildingTypes::House_Hovel_1, {60, 60}, /*rank=*/1, player);
    const auto request = MoveBuilding::orderToMove(building, IPoint::zero());
    // The client shows a building as complete when its time is up; the rules accept it up to one update earlier.
    for (const int64_t remaining : {4000, 14'000}) {
        building.set_B5_CompletionTime(shard.gameTick() + remaining);
        // One tick before the end and one tick after it show that the client switches at the
        // completion time itself, without the tolerance of the rules.
        EXPECT_FALSE(CanMoveBuilding(building, shard, user, shard.gameTick() + remaining - 1));
        EXPECT_TRUE(CanMoveBuilding(building, shard, user, shard.gameTick() + remaining + 1));
        EXPECT_EQ(MoveBuilding::check(shard, user, request) == ErrorCodes::ERROR_CODE_MOVEBUILDING__ALREADY_UPGRADING,
                  remaining > GameSettings::fullSimCyclePeriod);
    }
}

/// Moving a building to its own place costs nothing, so the rules only refuse it for the building's sake.
TEST_F(BuildMenuTest, theRingOffersTheMovesThatTheRulesAllow)
{
    constexpr int kAttackerID = 5;
    // The attack counts only while the attacker exists, so the entity needs a type other than
    // Empty.
    shard.getEPtr(kAttackerID)->set_E1_Type(entityType::Barbarian);
    // The four states are a building at rest, one under construction, one under attack and one
    // locked by a battle. Each is tried with every type in the range.
    const std::function<void(Building)> states[] = {
        [](Building) {},
        [&](Building building) { building.set_B5_CompletionTime(shard.gameTick() + 1h / 1ms); },
        [](Building building) { building.set_B4_UnderAttackFromEntityID(kAttackerID); },
        [](Building building) { building.set_B1_BattleLockedClock(30); },
    };
    int numMovable = 0;
    for (const buildingTypes type : allBetween(buildingTypes::House, buildingTypes::Colony))
        for (const auto& bringInto : states) {
            const Building building = addBuilding(shard, kFirstID, type, ownGround, /*rank=*/1, player);
            bringInto(building);
            const bool canMove = CanMoveBuilding(building, shard, user, shard.gameTick());
            const ErrorCodes refusal = MoveBuilding::check(shard, user, MoveBuilding::orderToMove(building, ownGround));
            EXPECT_EQ(refusal == kAccepted, canMove) << nameOf(type) << " " << nameOf(refusal);
            numMovable += canMove;
        }
    // Agreement alone would also hold if both sides refused every move. This limit makes sure that
    // many moves are in fact allowed.
    EXPECT_GT(numMovable, 100);
}

TEST_F(BuildMenuTest, buildingsUnderAttackCantBeMoved)
{
    Building building = *shard.getBuildingPtr(kFirstID);
    building.set_Player(player);
    constexpr int kAttackerID = 5;
    EPtr attacker = *shard.getEPtr(kAttackerID);
    const struct {
        buildingTypes type;
        bool isMovable;
    } cases[] = {
        {buildingTypes::House_Hovel_1, true},
        {buildingTypes::FishFarm, true},
        {buildingTypes::Barracks, true},
        {buildingTypes::Mystery2, false},  // refused for another reason, attacked or not
    };
    for (const auto& [type, isMovable] : cases) {
        building.set_Type(type);
        building.set_B4_UnderAttackFromEntityID(kAttackerID);
        attacker.set_E1_Type(entityType::Barbarian);
        const auto request = MoveBuilding::orderToMove(building, IPoint::zero());
        const auto refusal = [&] { return MoveBuilding::check(shard, user, request); };
        // The client refuses all of these during the attack. The rules name the attack as the
        // reason just for buildings that could be moved otherwise.
        EXPECT_FALSE(CanMoveBuilding(building, shard, user, shard.gameTick())) << nameOf(type);
        EXPECT_EQ(refusal() == ErrorCodes::ERROR_CODE_MOVEBUILDING__UNDER_ATTACK, isMovable) << nameOf(type);
        // The building still names the attacker's ID, but an entity of type Empty no longer
        // attacks. Buildings that can be moved must become movable again without a change to
        // themselves.
        attacker.set_E1_Type(entityType::Empty);
        EXPECT_EQ(CanMoveBuilding(building, shard, user, shard.gameTick()), isMovable) << nameOf(type);
        EXPECT_NE(refusal(), ErrorCodes::ERROR_CODE_MOVEBUILDING__UNDER_ATTACK) << nameOf(type);
    }

    // Buildings under attack can't be put into the vault, either.
    building.set_B4_UnderAttackFromEntityID(0);
    user.commandPointBase = 1000;  // enough to remove a building
    auto slot = *shard.getPlayerSlot(building.Player());
    // A house is under attack with its owner's suburb, any other building while it is locked itself.
    const auto isRefused = [&](buildingTypes type, bool isUnderAttack) {
        building.set_Type(type);
        building.set_X(10);
        building.set_Y(10);
        building.set_B1_BattleLockedClock(isUnderAttack && !isHouse(type) ? 30 : 0);
        slot.set_SR5_Under_Attack_Timeout(isUnderAttack && isHouse(type) ? 60'000 : 0);
        // The request names a tile and not a building, so the tile must refer to this one.
        shard.tile(10, 10).set_building(building.buildingID);
        const BuildingsDeleteParams request{.atX = 10, .atY = 10};
        EXPECT_EQ(whyNotToVault(building, shard, shard.gameTick()).empty(), !isUnderAttack) << nameOf(type);
        return BuildingsDelete::check(shard, user, request) == ErrorCodes::ERROR_CODE_MOVEBUILDING__UNDER_ATTACK;
    };
    for (const buildingTypes type : {buildingTypes::House_Hovel_1, buildingTypes::Barracks}) {
        EXPECT_TRUE(isRefused(type, /*isUnderAttack=*/true)) << nameOf(type);
        EXPECT_FALSE(isRefused(type, /*isUnderAttack=*/false)) << nameOf(type);
    }
    building.set_Type(buildingTypes::Barracks);
    // The client also takes the lock of a battle as a reason to refuse a move, even with no
    // attacker named.
    building.set_B1_BattleLockedClock(30);
    EXPECT_FALSE(CanMoveBuilding(building, shard, user, shard.gameTick())) << "locked by a battle";
}

TEST_F(BuildMenuTest, clearingReportsGoodsWithoutRoom)
{
    const IPoint tile(10, 10);
    shard.tile(tile).set_type(logicType::Scrub);
    const ClearableTile scrub = clearableAt(shard, tile);
    EXPECT_EQ(scrub.kind, RoadRuinOrScrub::scrub);
    store.setCommodity(Commodities::Wood, 0);
    store.setCommodity(Commodities::Stone, 0);
    // An empty store has room for everything, so clearing loses nothing.
    EXPECT_THAT(lossesOfClearing(scrub, shard, user), IsEmpty());
    store.setCommodity(Commodities::Wood, 1e9);
    // With the store full of wood, the whole yield of wood is lost. Stone isn't listed, since its
    // store is still empty.
    EXPECT_THAT(lossesOfClearing(scrub, shard, user), ElementsAre(Loss{Commodities::Wood, scrub.wood}));
}

/// The ring moves on to the piece of road straight ahead, otherwise to the nearest one. Distant ones don't count.
TEST_F(BuildMenuTest, theRingFollowsTheRoadThatIsRemoved)
{
    // A row of three pieces with a branch below the middle one, and a single piece far away. No
    // piece is removed between the calls, so each one sees the same roads.
    for (const IPoint road : {IPoint(11, 10), IPoint(12, 10), IPoint(13, 10), IPoint(12, 11), IPoint(20, 10)})
        shard.tile(road).set_type(logicType::Road1);
    const auto nextAfter = [&](IPoint removed, std::optional<IPoint> removedBefore) {
        return GetClosestRoad(shard, user, removed, removedBefore);
    };
    // The way from (11, 10) to (12, 10) goes on to (13, 10), although the pieces at (11, 10) and
    // (12, 11) are just as near.
    EXPECT_EQ(nextAfter({12, 10}, IPoint(11, 10)), IPoint(13, 10));
    EXPECT_EQ(nextAfter({12, 10}, IPoint(12, 9)), IPoint(12, 11));
    // The step from (13, 9) to (12, 10) is a diagonal. It counts as a step downwards, so the
    // branch at (12, 11) is chosen and not (11, 10).
    EXPECT_EQ(nextAfter({12, 10}, IPoint(13, 9)), IPoint(12, 11)) << "a diagonal is turned as for drawn roads";
    // The nearest other piece, (13, 10), is seven tiles away and too far, so the ring has nowhere
    // to go.
    EXPECT_EQ(nextAfter({20, 10}, {}), std::nullopt);
}

TEST_F(BuildMenuTest, aBadgeShowsCountdowns)
{
    Building barracks = addBuilding(shard, kFirstID, buildingTypes::Barracks, {60, 60}, /*rank=*/1, player);
    constexpr PlayerID kEnemy{9};
    constexpr int kBattleSeconds = 200;
    // The time is passed in, so the test can look at any moment without running the world.
    const auto state = [&](int64_t now, PlayerID viewer) {
        const auto timer = BuildingStateTimer::of(barracks, shard, viewer, now, kBattleSeconds);
        return std::tuple(timer.state, timer.seconds, timer.fill);
    };
    EXPECT_EQ(state(0, player), std::tuple(sState::none, 0, 0.0));
    barracks.set_B5_RepairCompleteTime(60'000);
    // The repair ends at 60,000 and it is 10,000 now, which leaves 50 seconds. A repair has no
    // bar.
    EXPECT_EQ(state(10'000, player), std::tuple(sState::repair, 50, BuildingStateTimer::kNoBar));
    EXPECT_EQ(state(10'000, kEnemy), std::tuple(sState::none, 0, 0.0));  // an enemy doesn't see the repair
    EXPECT_EQ(state(60'000, player), std::tuple(sState::none, 0, 0.0));
    barracks.set_B1_BattleLockedClock(5);  // steps of ten seconds
    // Five steps make 50 seconds. Of the 200 seconds of a battle 150 are over, so the bar is
    // filled to 0.75.
    EXPECT_EQ(state(shard.gameTick(), kEnemy), std::tuple(sState::combat, 50, 0.75));
    // Ten seconds later the stored clock still says 5, but the badge counts on by itself: 40
    // seconds are left, and 160 of 200 give 0.8.
    EXPECT_EQ(state(shard.gameTick() + 10'000, kEnemy), std::tuple(sState::combat, 40, 0.8))
        << "also before the next update";

    // Glory can be raided during its delivery, so all players see the time left.
    barracks.set_Type(buildingTypes::Vavurod_column);
    EXPECT_EQ(state(10'000, player), std::tuple(sState::none, 0, 0.0));
    const int64_t duration = getGloryDurationFromPercentInMS(50);
    shard.variables().set_VAR1_GloryDonationMode(GloryDonationMode::inDelivery);
    shard.variables().set_VAR1_GloryDonationPercent(50);
    // A quarter of the delivery is left, so the bar must stand at 0.75. The end is set relative to
    // 10,000, the moment at which the state is read.
    const int64_t remaining = duration / 4;
    shard.variables().set_VAR5_GloryDonationEndTime(10'000 + remaining);
    EXPECT_EQ(state(10'000, player), std::tuple(sState::gloryDelivery, remaining / 1000, 0.75));
}

}
