/*
 * Performs the deeds that quests ask for and checks that client and server count them alike. Most
 * deeds go through act(), which asks the client's rules, sends the request and lets the client
 * catch up. Before each row of the large test, its quests are opened in both records, short of
 * their goals; afterwards the records must match and the quests must be ready to advance. The rows
 * share one city, so later ones build on what earlier ones leave behind. A second fixture covers
 * the quests that are counted during a battle.
 */
#include "base/Find.h"
#include "battle/forts/FortDeeds.h"
#include "battle/forts/FortItems.h"
#include "client/battle/ClientBattles.h"
#include "client/comms/CityChat.h"
#include "client/empire/EmpireVillages.h"
#include "client/empire/Imports.h"
#include "client/store/CardCollection.h"
#include "client/tests/Battlefield.h"
#include "client/tests/LegionAtCamp.h"
#include "client/tests/SharedEmpire.h"
#include "model/actions/BuildingAction.h"
#include "model/actions/BuildingsDelete.h"
#include "model/actions/CityPolitics.h"
#include "model/actions/Collectors.h"
#include "model/actions/DockExport.h"
#include "model/actions/ImportExport.h"
#include "model/actions/LegionOrders.h"
#include "model/actions/MoveBuilding.h"
#include "model/actions/RankUp.h"
#include "model/actions/SetEntityUnitTarget.h"
#include "model/actions/StartResearch.h"
#include "model/actions/TownClaims.h"
#include "model/actions/WharfTrade.h"
#include "model/city/Wharves.h"
#include "model/rules/Buildings.h"
#include "model/rules/Legions.h"
#include "model/rules/ResearchQueue.h"
#include "model/rules/ShardIdentifier.h"
#include "model/rules/TradeRules.h"
#include "world/tests/Empire.h"

#include <gmock/gmock.h>

using enum Quest_Stage_Name;

namespace {

/// Opens only these quests. Those that count deeds are one deed short of their goal.
void openQuests(Player& player, std::span<const Quest_Stage_Name> stages)
{
    // Drops the quests of an earlier row, so that a stage left open by a failure there can't
    // disturb the next one.
    player.quests = {};
    for (const Quest_Stage_Name stage : stages) {
        const QuestItem& quest = *getQuestItemData(stage);
        // A negative required stat means that no count is kept, so such a quest starts at 0. With
        // a goal of 3, a counted quest starts at 2, and a single deed has to complete it.
        const bool countsDeeds = quest.getRequiredStat() >= 0;
        ensured(openQuestsOf(player.quests, quest.branch))
            .push_back({.stageName = stage, .data = countsDeeds ? quest.itemData - 1 : 0});
    }
}

/// A player with the means for everything that quests ask for.
struct EveryQuestTest : SharedEmpire {
    Client& client = anna.client;
    const int64_t home = world.firstShardID();
    // SetUp teaches the player everything and then takes this research away again, so that study()
    // has something left to start.
    static constexpr Researches kNewResearch = Researches::BasicFurniture_Warehouse_storage;
    Citizen& citizen() { return anna.citizen(); }
    Shard& city() { return world.firstCity(); }
    PlayerID ownPlayer() { return city().findPlayer(citizen().userID); }
    // Needs at least one legion in the citizen's list, as front() of an empty list is undefined.
    int32_t legionID() { return citizen().legions.front().legionID; }

    static bool isWell(buildingTypes type) { return type == buildingTypes::Well; }

    void SetUp() override
    {
        provideScenes(client, {SceneKind::Battle});
        // Client and server each keep a record of the player. The client checks a request against
        // its own, so means granted to the server's record alone would not get past act().
        for (Player* player : bothRecords(citizen(), client)) {
            player->rank = 60;
            player->coinBase = 500'000;
            player->prestigeLevel = 1e9;
            player->researchPoints = 50;
            player->commandPointBase = 90;
            player->imperialPointsOverflow = 500;
            player->tacticalPointOverflow = 500;
            learnEverything(*player);
            eraseFrom(player->researches, kNewResearch, &ResearchItem::researchItem);
        }
        ShardResources store = *city().getUserShardResources(citizen().userID);  // a view of the city's record
        for (const Commodities goods : {Commodities::Wood, Commodities::Stone, Commodities::Water, Commodities::Fish})
            store.setCommodity(goods, 2000);
        tick(20s);  // until the client knows the changes
    }

    // A refusal is reported by its name but does not stop the deed: the request is sent all the
    // same, and the checks after the deed show what came of it.
    template <class Deed> void act(const typename Deed::Params& request)
    {
        const ErrorCodes refusal = client.check<Deed>(request);
        EXPECT_EQ(refusal, kAccepted) << nameOf(refusal);
        client.act<Deed>(request);
        anna.update();
    }

    // ---- The player's city
    static constexpr int64_t kNewBuilding = -1;  // instead of the ID of a building in the vault
    /// Places a building, new or from the vault, at the first place that the rules allow.
    IPoint build(buildingTypes type, int64_t itemID = kNewBuilding)
    {
        SCOPED_TRACE(nameOf(type));
        PlaceBuildingParams request = placement(type);
        // The ID has to be set before the search, so that findSite tries out the very request that
        // is sent afterwards, including the item from the vault.
        request.transientID = itemID;
        request = findSite<PlaceBuilding>(client, request);
        act<PlaceBuilding>(request);
        // Callers go on to upgrade, switch or store the building, so it has to be finished when
        // this returns.
        waitForBuilders();
        return {request.atX, request.atY};
    }
    /// Returns views of the server's records, so changes to them change the city.
    std::vector<Building> ownBuildings(const std::function<bool(buildingTypes)>& isWanted)
    {
        return allWhere(city().getPlayerBuildings(ownPlayer()),
                        [&](const Building& building) { return isWanted(building.Type()); });
    }
    /// Gives the player exactly `count` houses of the level. The player upgrades the last one to it, which completes
    /// the quest.
    void upgradeHouses(int count, int level)
    {
        while (int(ownBuildings(isHouse).size()) < count) build(buildingTypes::House);
        auto houses = ownBuildings(isHouse);
        // Houses that earlier rows upgraded would count towards the goal, so all of them start
        // again from the lowest type. For two houses of level 6, both are then set to 6 and the
        // first is put back to 5; the upgrade at the end makes it the second of its level.
        for (Building& house : houses) house.set_Type(buildingTypes::House);
        for (int i = 0; i < count; ++i) houses[i].set_Type(houseOfLevel(level));
        houses[0].set_Type(houseOfLevel(level - 1));
        tick(20s);
        upgrade(houses[0]);
    }
    // Sets all wells to the level, not just `count` of them, and then lowers the first by one. In
    // the test, the three wells of the first row grow to four: three of them at level 5 and one at
    // 4, which the upgrade lifts to 5.
    void upgradeWells(int count, int level)
    {
        while (int(ownBuildings(isWell).size()) < count) build(buildingTypes::Well);
        auto wells = ownBuildings(isWell);
        for (Building& well : wells) well.set_buildingUpgradeRank(int16_t(level));
        wells.front().set_buildingUpgradeRank(int16_t(level - 1));
        // The levels were written to the server's records. The client has to hear of them before
        // it can check the upgrade.
        tick(20s);
        upgrade(wells.front());
    }
    void upgrade(const Building& building)
    {
        act<MoveBuilding>(MoveBuilding::orderToUpgrade(building));
        waitForBuilders();
    }
    void waitForBuilders()
    {
        // Reads the city's tick anew at each call, because the loop below moves time on.
        const auto isUnfinished = [this](const Building& building) {
            return building.isConstructing(city().gameTick());
        };
        // The limit of 100 ticks keeps a building that is never finished from hanging the test.
        for (int i = 0; i < 100 && std::ranges::any_of(city().getPlayerBuildings(ownPlayer()), isUnfinished); ++i)
            tick();
        tick(20s);
    }
    void switchWell(BuildingActions action)
    {
        // Takes the first well both times, so the row that turns a well on finds the one that the
        // row before it turned off.
        const BuildingActionParams request{.buildingID = ownBuildings(isWell).front().buildingID, .action = action};
        act<BuildingAction>(request);
    }
    void putWellIntoVault()
    {
        // The request names the well by its position, not by its ID. The stored well becomes the
        // item that the next row takes out of the vault.
        const Building well = ownBuildings(isWell).back();
        const BuildingsDeleteParams request{.atX = well.X(), .atY = well.Y()};
        act<BuildingsDelete>(request);
    }
    // Starts the research that SetUp held back, then lets five minutes pass so that it can finish
    // before the quest is checked.
    void study()
    {
        const StartResearchParams request{.researchType = kNewResearch};
        act<StartResearch>(request);
        tick(5min);
    }
    void vote()
    {
        // The votes are written to the city's record on the server, so time has to pass before the
        // client knows that the player may cast them.
        ShardResources slot = *city().getUserShardResources(citizen().userID);
        slot.set_SR2_VotesToCast(10);
        tick(20s);
        const CastCityVoteParams request{.slotID = slot.ID, .targetUserID = citizen().userID};
        act<CastCityVote>(request);
    }

    // ---- Trade
    Commodities goodsOfWharf() { return getWharfCommodityScrollOrder(city(), Commodities::nothing).front(); }
    // Starts from wharves filled to 0 and a stock of 50, of which 5 are sold. Both are set on the
    // server, hence the wait before the trade.
    void sell()
    {
        ::fillWharves(city(), goodsOfWharf(), 0);
        city().getUserShardResources(citizen().userID)->setCommodity(goodsOfWharf(), 50);
        tick(20s);
        const WharfTradeParams trade{.commodity = goodsOfWharf(), .amount = 5};
        act<WharfTrade>(trade);
    }
    // This member hides the global function of the same name, so calls to the global one need the
    // leading `::`.
    void fillWharves()
    {
        ::fillWharves(city(), goodsOfWharf(), 0.5);
        tick(20s);
    }
    void exportGoods()
    {
        fillWharves();
        // Uses another dock than importGoods does, so the ship sent here can't stand in the way of
        // the next row.
        const DockExportParams ship{.dockTarget = 2,  // one of the four docks
                                    .commodity = goodsOfWharf(),
                                    .amount = 1};
        act<DockExport>(ship);
    }
    void importGoods()
    {
        fillWharves();
        // Does not go through act(), because this deed also checks what happens when the panel
        // that asked is closed too early.
        const ImportExportParams load{.capitalShardID = marketOfCity(world.map, home),
                                      .dockID = 3,  // one of the four docks
                                      .commodity = goodsOfWharf(),
                                      .amount = getCargoSizes(goodsOfWharf()),
                                      .import = true};
        // Looks for shipments that end at home, so a ship bound for another place, such as an
        // export, does not count. It is asked before and after the request: the first answer must
        // be no, or the second would prove nothing.
        const auto isAtSea = [&] {
            return std::ranges::any_of(client.empire.movers.all(), [&](const auto& mover) {
                return mover.second.objectType == MMVO::TRADESHIPMENT && mover.second.endShardID == home;
            });
        };
        EXPECT_FALSE(isAtSea());
        // Has to be alive when the request is sent and ended before anna.update() brings the
        // answer. Only in that order does the test show that the callback is dropped while the
        // import goes ahead.
        Lifetime panel;
        const auto failIfCalled = [](const auto&) { FAIL() << "a closed panel gets no answer"; };
        EXPECT_TRUE(::importGoods(client, load, panel, failIfCalled));
        panel.end();  // before the answer arrives
        anna.update();
        EXPECT_TRUE(isAtSea()) << "the ship sails all the same";
    }

    // ---- On the empire map
    /// Moves the legion to a place of the empire map.
    void station(int64_t shardID)
    {
        // Moves all of the player's legions in both records, so that client and server agree on
        // where they stand.
        for (Player* player : bothRecords(citizen(), client)) {
            for (Legion& legion : player->legions) {
                standBefore(legion, shardID, world.now());
                legion.hostile = false;
            }
        }
        readNews();
    }
    /// Raises the city's claim on a town or a village that it owns.
    void raiseClaim(bool isTown)
    {
        // Kept in a variable because `place` points into it and is used until the request is sent.
        const auto owned = world.places.ownedBy(home);
        const auto* place =
            findWhere(owned, [=](int64_t shardID) { return ShardIdentifier::isResourceShard(shardID) == isTown; });
        // Leaves just this function when there is no such place. The row goes on and then reports
        // its quest as not reached.
        ASSERT_TRUE(place);
        // The legion has to stand at the place before the claim is raised.
        station(*place);
        const SpendIPOnTownClaimParams request{.currentShardID = home, .targetShardID = *place, .numIPs = 1};
        act<SpendIPOnTownClaim>(request);
    }
    void foundSecondCity()
    {
        // The permission for the province and the money are needed in both records, as the client
        // checks the move before the server carries it out.
        for (Player* player : bothRecords(citizen(), client)) {
            player->cityData[kSecondHome].allowedProvinceLevel = kOuterEmpire;
            player->relocationFund = 9'000'000;
        }
        EXPECT_TRUE(client.cityMoves.foundCity(findEmptyCity(world, kOuterEmpire), /*slot=*/3, kSecondHome));
        anna.update();
        tick(20s);
    }
    void march()
    {
        // Starts from home, wherever the row before has left the legion. The target is a city in
        // the home province that nobody holds.
        station(home);
        const MoveLegionParams request{.legionID = legionID(), .targetShardID = findEmptyCity(world, kHomeland)};
        act<MoveLegion>(request);
    }
    void comeHome()
    {
        // The march of the previous row need not end first, as this puts the legion back by hand.
        station(home);  // on the empire map, outside the city
        act<ReturnLegionToBarracks>(ReturnLegionToBarracks::orderTo(citizen().legions.front()));
    }
    void hireCollector()
    {
        // Turns a fish farm into the compound that collectors need.
        Building compound = ownBuildings([](buildingTypes type) { return type == buildingTypes::FishFarm; }).front();
        // Changes the server's record through a view, so the compound keeps the ID of the farm,
        // which the request below names.
        compound.set_Type(buildingTypes::ExplorersCamp);
        tick(20s);
        const MakeExplorersParams train{.thisShardID = home, .thisBuildingID = compound.buildingID, .numToMake = 1};
        act<MakeExplorers>(train);
    }
    void collect()
    {
        // Needs the collector that hireCollector() trained in an earlier row.
        const SendExplorersParams send{
            .thisShardID = home, .targetSettlement = world.places.ownedBy(home).front(), .numToSend = 1};
        act<SendExplorers>(send);
        // Each round ends one part of the journey, until the collector is home.
        for (int i = 0; i < 5 && !citizen().explorers.empty(); ++i) {
            // Ends the current part of the journey now instead of waiting for it. The clock has to
            // be told, since it would otherwise still go by the old date.
            citizen().explorers.front().EndDate = world.now();
            world.clock.reschedule(citizen());
            tick(20s);
        }
    }

    // ---- War
    void planFort()
    {
        ApplyMasterLegionSetupParams request{.legionID = legionID()};
        // Starts from the plan that the legion already has, so the loops only add to it.
        battle::putFortPlan(*battle::unpacked(*citizen().legions.front().legionFortPlans).itemList, request);
        // Add walls until the fort is large enough to be accepted.
        for (int y = 1; y < 60; y += 4)
            for (int x = 1; x < 60 && client.check<battle::PlanLegionFort>(request) != kAccepted; x += 4) {
                // The three lists belong together: the same index in each describes one item. They
                // must grow and shrink in step, or later items would get the wrong place or type.
                request.x->push_back(uint8_t(x));
                request.y->push_back(uint8_t(y));
                request.types->push_back(battle::kWallItem);
                // Remove a wall that stands on a cohort.
                if (client.check<battle::PlanLegionFort>(request) ==
                    ErrorCodes::ERROR_CODE_SET_BUILDING_TO_MASTER_SETUP__INVALID_COHORTS) {
                    request.x->pop_back();
                    request.y->pop_back();
                    request.types->pop_back();
                }
            }
        // If the request is still refused when the grid of 15 by 15 places is used up, the check
        // in act() reports the reason.
        act<battle::PlanLegionFort>(request);
    }

    // ---- Quests
    bool isReached(const QuestItem& quest)
    {
        const auto states = client.quests.getQuestDisplayData(quest.branch);
        // Compares addresses, which works because quest data is handed around by reference and not
        // copied. A quest that the client does not list counts as not reached.
        const auto* found = findIn(states, &quest, &ClientQuestState::questItem);
        return found && found->canAdvance;
    }
};

TEST_F(EveryQuestTest, isCompletedByItsDeedOnClientAndServer)
{
    // Keep the order of the rows. Wells are placed before they are switched, stored and taken out
    // again, a collector is hired before it collects, and the legion marches before it returns. A
    // row may name several quests that one deed has to complete together.
    const struct {
        std::vector<Quest_Stage_Name> stages;
        std::function<void()> deed;
    } deeds[] = {
        {{Place_Well_3},
         [&] {
             while (ownBuildings(isWell).size() < 3) build(buildingTypes::Well);
         }},
        {{Upgrade_House_To_Level_6}, [&] { upgradeHouses(1, 6); }},
        {{Upgrade_2_House_To_Level_6}, [&] { upgradeHouses(2, 6); }},
        {{Upgrade_3_House_To_Level_6}, [&] { upgradeHouses(3, 6); }},
        {{Upgrade_4_Well_To_Level_5}, [&] { upgradeWells(4, 5); }},
        {{Building_Inactive_1}, [&] { switchWell(BuildingActions::TurnOff); }},
        {{Building_Active_1}, [&] { switchWell(BuildingActions::TurnOn); }},
        {{Vault_Building_1}, [&] { putWellIntoVault(); }},
        {{Unvault_Building_1}, [&] { build(buildingTypes::Well, client.user.transientItems.front().ItemID); }},
        {{Research_BasicFurniture_Warehouse_storage_1}, [&] { study(); }},
        {{Play_Num_Cards_Production_Rate_Boost_1, Play_Card_Category_1},
         [&] {
             // The player must own the card first. Playing it once has to complete both quests of
             // this row.
             giveCards(world, anna, Cards::Wood_Production_Rate_Boost_Level_1);
             EXPECT_TRUE(anna.play(Cards::Wood_Production_Rate_Boost_Level_1));
         }},
        {{City_Forum_Vote_1}, [&] { vote(); }},
        {{Post_To_Chat},
         [&] {
             client.chat.send("Salvete!", anna.panel, [](bool) {});
             anna.update();
         }},
        {{Screen_Viewed_Alliance},
         [&] {
             client.quests.Quest_FlagScreenViewed(Statistics::STAT_ScreenViewed_Alliance);
             anna.update();
         }},
        {{Sell_Goods_To_City}, [&] { sell(); }},
        {{Commodities_Exported_1}, [&] { exportGoods(); }},
        {{Commodities_Imported_1}, [&] { importGoods(); }},
        {{Recruit_Tax_Collector}, [&] { hireCollector(); }},
        {{Tax_Collected_Commodities_Any_1500}, [&] { collect(); }},
        {{Legion_Fort_Designer}, [&] { planFort(); }},
        {{IPs_To_Village_1}, [&] { raiseClaim(/*isTown=*/false); }},
        {{IPs_To_Town_1}, [&] { raiseClaim(/*isTown=*/true); }},
        {{Legion_Send_As_Ally_1}, [&] { march(); }},
        {{Legion_Return_Home_1}, [&] { comeHome(); }},
        // The first of these asks for the Inner Empire, which the player has passed.
        {{Own_City_In_Province_1, Own_City_In_Province_2, Own_Num_Cities_1}, [&] { foundSecondCity(); }},
        {{Rank_Up_3}, [&] { act<RankUp>({}); }},
    };
    for (const auto& [stages, deed] : deeds) {
        SCOPED_TRACE(nameOf(stages.front()));
        for (Player* player : bothRecords(citizen(), client)) openQuests(*player, stages);
        // Errors are checked at the end of each row, so those of an earlier row must not be blamed
        // on this one.
        anna.errors.clear();
        // SetUp has raised the player to rank 60. This quest needs the step from 2 to 3, on both
        // sides.
        if (stages.front() == Rank_Up_3) citizen().rank = client.user.rank = 2;
        // Shows that the quests are still open before the deed. Without this, a deed that does
        // nothing could pass.
        for (const auto stage : stages) EXPECT_FALSE(isReached(*getQuestItemData(stage))) << nameOf(stage);
        deed();
        // Time has to move on before the counts are asked for, or the request would fall into the
        // client's pause.
        clock.now += 70s;                  // longer than the client's pauses between two requests
        client.quests.refreshCounts(0ms);  // for counts that only the server has
        anna.update();
        // Compared before the quests are advanced, because advancing them changes both records.
        EXPECT_EQ(toJson(client.user.quests), toJson(citizen().quests)) << "client and server count alike";
        for (const auto stage : stages) {
            const QuestItem& quest = *getQuestItemData(stage);
            EXPECT_TRUE(isReached(quest)) << nameOf(stage);
            client.quests.advanceQuest(quest, anna.panel, {});
            anna.update();
            EXPECT_FALSE(findOpenQuest(citizen().quests, stage)) << "the quest has ended";
        }
        EXPECT_THAT(anna.errors, testing::IsEmpty());
    }
}

struct QuestsOfWarTest : testing::Test, LegionAtCamp {
    /// Uses a power at the first place that the rules allow.
    bool use(eTacticalPowers power)
    {
        // Tries the places 1000, 3000, 5000 and so on in each direction. The call that finds a
        // valid place also uses the power there, so the search must stop at the first success.
        TacticalSetup input{.powerType = power};
        for (input.y = 1000; input.y < battle::kMapEdge; input.y += 2000)
            for (input.x = 1000; input.x < battle::kMapEdge; input.x += 2000)
                if (battles().AddPlacementOrTacticIfValid(input)) return true;
        return false;
    }
};

TEST_F(QuestsOfWarTest, areCountedInBattle)
{
    ASSERT_TRUE(march());
    ClientUserData& user = anna->client.user;
    const Quest_Stage_Name stages[] = {Destroy_Barb_Huts_2, Tactics_Heal_1, Tactics_Catapult_1, Tactics_Sabotage_1,
                                       Tactics_Rally_1};
    // The powers, the points to pay for them and the open quests have to be in both records before
    // the battle begins.
    for (Player* player : bothRecords(citizen(), anna->client)) {
        player->rank = 60;
        player->coinBase = 5000;
        player->tacticalPointOverflow = 500;
        for (const Researches power : {Researches::TacticalPower_Heal, Researches::TacticalPower_CatapultVolley,
                                       Researches::TacticalPower_Sabotage, Researches::TacticalPower_Rally})
            grantResearch(*player, power, 1);
        openQuests(*player, stages);
    }
    ASSERT_TRUE(scout());
    battles().DoBattle();
    anna->update();
    placeCohorts(battles());
    for (int i = 0; i < 60; ++i) battles().update(0.1);  // six seconds of battle
    // Comes before autoResolve, since powers can be used only while the battle is still being
    // fought.
    for (const eTacticalPowers power :
         {eTacticalPowers::heal, eTacticalPowers::artillaryVolley, eTacticalPowers::sabotage, eTacticalPowers::rally})
        EXPECT_TRUE(use(power)) << nameOf(power);
    autoResolve(battles());
    anna->update();
    // Stops here without a result, because the counts below mean nothing unless the battle has
    // ended.
    ASSERT_TRUE(battles().result()) << lastMessage;
    EXPECT_EQ(toJson(user.quests), toJson(citizen().quests));
    // Asks for at least the goal, as one battle can destroy more huts than the one that was
    // lacking. Nothing advances the quests here, so they are still open and can be looked up.
    for (const Quest_Stage_Name stage : stages)
        EXPECT_GE(findOpenQuest(user.quests, stage)->data, getQuestItemData(stage)->itemData) << nameOf(stage);
}

}
