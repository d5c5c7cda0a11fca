#include "model/actions/Collectors.h"
#include "model/empire/Cargoes.h"
#include "model/empire/Reach.h"
#include "model/rules/Explorers.h"
#include "model/rules/ShardIdentifier.h"
#include "model/rules/TradeRules.h"
#include "world/tests/Empire.h"

namespace {

using enum ErrorCodes;

/// Two neighbours with five collectors each, and a free town.
struct CollectorsTest : testing::Test {
    World world{std::make_unique<Database>(), loadEmpire(), DateTime::fromText("2030-01-01T00:00:00Z").value()};
    Visitor anna{world}, bruno{world};
    const int64_t home = world.cityID();
    int64_t town = -1;

    void SetUp() override
    {
        for (const auto& [visitor, name] : {std::pair(&anna, "Anna"), {&bruno, "Bruno"}}) {
            Citizen& citizen = world.addPlayer(name);
            visitor->userID = citizen.userID;
            visitor->sessionID = world.openSession(citizen.userID);
            citizen.explorerHomes.assign(5, home);
            const Shard& city = world.city(home)->shard;
            for (Building building : city.getPlayerBuildings(city.findPlayer(citizen.userID)))
                if (building.Type() == buildingTypes::FishFarm) building.set_Type(buildingTypes::ExplorersCamp);
        }
        for (const auto& [xyID, place] : world.map.mapData)
            if (const int64_t id = world.map.getShardIDFromXY(xyID); ShardIdentifier::isResourceShard(id) &&
                                                                     world.places.ownerOf(id) < 1 &&
                                                                     !isLockedByStronghold(world.places, world.map, id))
                town = id;
    }
    Citizen& citizen(const Visitor& visitor) { return *world.citizens.find(visitor.userID); }
    ErrorCodes send(Visitor& visitor, int number)
    {
        SendExplorersParams send;
        send.thisShardID = home;
        send.targetSettlement = town;
        send.numToSend = number;
        return ErrorCodes(visitor.call(send).ErrorCode);
    }
    /// Lets the collectors arrive and load. Returns their number of cargoes.
    int load(Visitor& visitor)
    {
        citizen(visitor).explorers.front().EndDate = world.now();
        world.clock.reschedule(citizen(visitor));
        visitor.call(GetUserCurrenciesParams());
        const Explorer& party = citizen(visitor).explorers.front();
        EXPECT_EQ(party.State, ExplorerStates::Return);
        return party.AmountRemaining / getCargoSizes(party.CommodityType);
    }
};

TEST_F(CollectorsTest, bringThePromisedLoad)
{
    const auto countLeft = [this] { return countAvailableCargoes(world.placesWithLegions(), town, world.now()); };
    EXPECT_EQ(countLeft(), 5);
    EXPECT_EQ(send(anna, 3), ERROR_CODE_OK);
    EXPECT_EQ(countLeft(), 2) << "the map shows the rest";
    EXPECT_EQ(send(bruno, 5), ERROR_CODE_OK);
    EXPECT_EQ(send(anna, 1), ERROR_CODE_SEND_EXPLORER__NO_COMMODITIES);
    EXPECT_EQ(load(bruno), 2) << "although Bruno's collectors arrive first";
    EXPECT_EQ(load(anna), 3);
    EXPECT_EQ(countLeft(), 0);
}

// The card doubles the load. It ends while the collectors are on their way.
TEST_F(CollectorsTest, bringTheLoadPromisedByAnExpiredCard)
{
    citizen(anna).accountCards = {
        {.cardType = Cards::Explorer_Collection_Boost_Level_1, .endTime = world.now() + 1min}};
    EXPECT_EQ(send(anna, 2), ERROR_CODE_OK);
    citizen(anna).accountCards.clear();
    EXPECT_EQ(load(anna), 4);
}

TEST_F(CollectorsTest, areOnlyRefusedByOtherHouses)
{
    const auto foundAlliance = [this](int64_t city, const char* name) {
        return world.places.at(city).allianceID = world.alliances.create(name).AllianceID;
    };
    const auto owner = std::ranges::find_if(world.places.places, [this](const Place& place) {
        return ShardIdentifier::isPlayerShard(place.shardID) && place.shardID != home;
    });
    ASSERT_NE(owner, world.places.places.end());
    const int64_t ownerID = owner->shardID;
    const int32_t ownersAlliance = foundAlliance(ownerID, "Theirs"), ownAlliance = foundAlliance(home, "Hers");
    world.places.at(town).ownerShardID = ownerID;

    using enum SenateGods;
    const auto join = [this](int32_t alliance, SenateGods house) {
        world.alliances.find(alliance)->HouseID = house == none ? -1 : toInt(house);
    };
    const struct {
        SenateGods owners, players;
        bool isOpen;
    } cases[] = {
        {none, none, true}, {none, Venus, true}, {Mars, Mars, true}, {Mars, none, false}, {Mars, Venus, false}};
    for (const auto& house : cases) {
        join(ownersAlliance, house.owners);
        join(ownAlliance, house.players);
        EXPECT_EQ(send(anna, 1), house.isOpen ? ERROR_CODE_OK : ERROR_CODE_SEND_EXPLORER__DONT_OWN_SETTLEMENT)
            << toInt(house.owners) << ", " << toInt(house.players);
    }
    EXPECT_EQ(load(anna), 0) << "the house has changed since they set out";
    const auto reports = world.reports.listAfter(anna.userID, 0, 1);
    ASSERT_FALSE(reports.empty());
    EXPECT_EQ(reports.front().reportType, ReportTypes::Tax_Collecter_Returned);
    EXPECT_EQ(world.reports.find(anna.userID, reports.front().reportID)->reportData2, 0);
}

}
