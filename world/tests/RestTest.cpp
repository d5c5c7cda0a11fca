/*
 * Sets up offices, deadlines, cards and stores in a world, skips 9, 12 or 30 days at once, and
 * compares what is left. Deadlines that concern persons are moved so that at most kFairTime
 * remains, those of simulated citizens simply run out, and bought cards keep all their time. Taxes
 * and goods grow during the absence as if the server had run. Many deadlines exist as a DateTime
 * and others as a game tick in milliseconds, so the tests convert durations with / 1ms. The last
 * test uses its own worlds, because it depends on the hour at which the absence ends.
 */
#include "model/actions/AllianceMembership.h"
#include "model/city/BuildingPlacement.h"
#include "model/city/CityCards.h"
#include "model/city/CityValues.h"
#include "model/city/Council.h"
#include "model/city/PanelValues.h"
#include "model/city/Towns.h"
#include "model/politics/Members.h"
#include "model/records/PoliticsCalls.h"
#include "model/rules/Buildings.h"
#include "model/rules/Houses.h"
#include "model/rules/ShardIdentifier.h"
#include "model/shard/PlayerSlots.h"
#include "model/shard/Tiles.h"
#include "world/empire/Territory.h"
#include "world/homes/Newcomers.h"
#include "world/players/Progress.h"
#include "world/tests/Empire.h"

// What holds after days without a running server.

namespace {

/// The parameter is the number of days without a server.
struct RestTest : testing::TestWithParam<int>, OneVisitor {
    // Looked up anew on each call, so that checks after a pause read the city's present state.
    ShardResources annasSlot() { return *city().getUserShardResources(anna.userID); }
    void pauseServer() { skipTime(world, GetParam() * 24h); }
};

TEST_P(RestTest, aCitysLeaderStaysInOffice)
{
    citizen().rank = 60;
    copyRankAndAbilities(world, citizen());
    // This includes Anna's own slot, so her 300 votes must be set after the loop.
    for (ShardResources slot : city().getResidents()) slot.set_SR2_CurrentVotes(100);
    makeLeader(city(), annasSlot());
    annasSlot().set_SR2_CurrentVotes(300);
    world.tick();
    pauseServer();
    EXPECT_TRUE(annasSlot().SR1_Status_IsLeader());
    EXPECT_GT(annasSlot().SR2_CurrentVotes(), 300) << "the neighbours keep voting for their leader";
    // Votes alone aren't enough: a leader who counted as inactive after the long absence could
    // still lose the office.
    EXPECT_FALSE(isCityUserInactive(annasSlot(), city().gameTick()));
}

TEST_P(RestTest, anAlliancesPrincepsStaysInOffice)
{
    citizen().rank = 30;
    const CreateAllianceParams request{.allianceName = "Friends of Vesta"};
    ASSERT_TRUE(anna.call(request).Success);
    const int32_t allianceID = world.alliances.allianceOf(anna.userID)->AllianceID;
    constexpr int kMembers = 6;
    int numMembers = 1;
    for (const int64_t userID : world.citizens.simulatedIDs()) {
        // Citizens who already belong to an alliance are passed over, and nobody joins once there
        // are six members with Anna.
        if (numMembers == kMembers || world.alliances.allianceOf(userID)) continue;
        const DateTime joined = kStart - 9 * 24h;  // members can be elected after a week
        world.alliances.join(allianceID, userID, /*rank=*/40, joined);
        ++numMembers;
    }
    // Fails early if the world has too few citizens without an alliance, as the election would
    // then be a different one.
    ASSERT_EQ(numMembers, kMembers);
    pauseServer();
    EXPECT_EQ(princepsOf(*world.alliances.find(allianceID)), anna.userID);

    // After ten days with a running server the members elect another princeps, but only if other players need one.
    world.pass(11 * 24h);
    tick(world, kEverybodysTurn);
    // Anna has been away for longer than ten days, but she is the only person in the alliance, so
    // she stays.
    EXPECT_EQ(princepsOf(*world.alliances.find(allianceID)), anna.userID);
    world.alliances.setRank(anna.userID, 60);  // the highest of all members
    // Bruno is the second person, which is what makes an election necessary. With rank 1 he is far
    // below Anna, whose rank of 60 shows that the highest rank doesn't save an absent princeps.
    world.alliances.join(allianceID, world.addPlayer("Bruno").userID, /*rank=*/1, world.now());
    tick(world, kEverybodysTurn);
    const int64_t successor = princepsOf(*world.alliances.find(allianceID));
    // The office must have passed to somebody else, not just have become vacant.
    EXPECT_TRUE(successor > 0 && successor != anna.userID) << successor;
}

TEST_P(RestTest, anEvictionIsPostponed)
{
    PlayerCityData& suburb = citizen().cityData[0];
    suburb.evictionNoticeReason = EvictionReasons::Eviction;
    suburb.evictionNoticeTime = world.now() + 3 * 24h;
    // The same deadline is stored twice, as a time with the citizen and as a tick in the city:
    // three days are 259,200,000 ticks. Both have to be postponed alike, or the notice and the
    // eviction would disagree.
    annasSlot().set_SR5_EvictionTimer(city().gameTick() + 3 * 24h / 1ms);
    pauseServer();
    EXPECT_EQ(citizen().cityData[0].evictionNoticeTime, world.now() + kFairTime);
    EXPECT_EQ(annasSlot().SR5_EvictionTimer(), city().gameTick() + kFairTime / 1ms);
}

TEST_P(RestTest, whoMovesOneSuburbDoesntProtectTheOthers)
{
    citizen().safeUntil = {};
    // Only the second suburb is protected. After the pause the first one and the common safeUntil
    // must still be empty, so postponing must not create protection where there was none.
    citizen().suburbsSafeUntil[1] = world.now() + kPeaceAfterMove;
    pauseServer();
    EXPECT_EQ(citizen().safeUntil, DateTime()) << "it belongs to all suburbs";
    EXPECT_EQ(citizen().suburbsSafeUntil[0], DateTime());
    EXPECT_EQ(citizen().suburbsSafeUntil[1], world.now() + kFairTime);
}

/// A house has five days to answer an application, otherwise the alliance joins.
TEST_P(RestTest, onlyAHouseOfPersonsGetsMoreTimeToAnswer)
{
    // An alliance whose HouseID is -1 belongs to no house and can therefore apply.
    auto* applicant = findIn(world.alliances.alliances, -1, &Alliance::HouseID);
    applicant->houseAppliedToID = toInt(SenateGods::Mars);
    // Four of the five days are over, so even the shortest pause of nine days goes far beyond the
    // deadline.
    applicant->houseApplicationDate = world.now() - 4 * 24h;
    Alliance& leading = *findIn(world.alliances.alliances, toInt(SenateGods::Mars), &Alliance::HouseID);
    // Anna takes the place of the first member, which makes the house one that a person leads. The
    // former ID is kept to undo this below.
    const int64_t formerPrinceps = std::exchange(leading.members->front().UserID, anna.userID);
    pauseServer();
    EXPECT_EQ(applicant->houseAppliedToID, toInt(SenateGods::Mars)) << "Anna has to answer it";
    leading.members->front().UserID = formerPrinceps;
    // Now only simulated citizens lead the house, so the application ends during the second pause
    // and the field returns to -1.
    pauseServer();
    EXPECT_EQ(applicant->houseAppliedToID, -1);
}

/// A person keeps what was left of a deadline, but at most kFairTime. Cards were bought by the hour.
TEST_P(RestTest, cardsAndProtectionArePostponed)
{
    // One short and one long remainder, so that both sides of the limit are tested: what is below
    // kFairTime is kept whole, the rest is cut down to it.
    for (const std::chrono::hours left : {1h, 4 * 24h}) {
        Citizen& before = citizen();
        const int64_t town = world.places.ownedBy(world.firstShardID()).front();
        // The calls of emplace_back add a new camp and a new card, which back() finds after the
        // pause. Each list grows once here, so the pointers stay valid until the loop has written
        // through them.
        for (DateTime* end :
             {&before.safeUntil, &before.raidedUntil, &before.capturedUntil, &before.sacredSpaceExpiryDate,
              &before.beatenCamps.emplace_back().comesBack, &before.accountCards.emplace_back().endTime,
              &world.places.at(town).captureProtectionExpiry, &world.places.at(town).circlesWake})
            *end = world.now() + left;
        ASSERT_TRUE(addCard(annasSlot(), {.startTick = city().gameTick(),
                                          .duration = left / 1ms,
                                          .cardType = Cards::Water_Production_Rate_Boost_Level_1}));
        ASSERT_TRUE(queueCityCard(city(), Cards::CityCentre_Hospital_Level_1, city().findPlayer(anna.userID)));
        // The test doesn't choose how long the hospital lasts, so it notes the ticks that are left
        // and expects the same number afterwards.
        const int64_t endOfHospital =
            getCityInPlayCards(city(), CardCityCentreSections::CityCentre_Hospital).front().endTick - city().gameTick();
        city().variables().set_VAR5_GreaterStoneCircleActivationTime(city().gameTick() + left / 1ms);
        annasSlot().set_SR5_Under_Attack_Timeout(city().gameTick() + left / 1ms);
        pauseServer();

        const Citizen& after = citizen();
        // With one hour left this is the hour itself, provided that kFairTime is longer. With four
        // days left it is kFairTime if that is shorter.
        const auto fair = std::min<std::chrono::minutes>(left, kFairTime);
        for (const DateTime end : {after.safeUntil, after.raidedUntil, after.capturedUntil, after.sacredSpaceExpiryDate,
                                   after.beatenCamps.back().comesBack, world.places.at(town).captureProtectionExpiry,
                                   world.places.at(town).circlesWake})
            EXPECT_EQ((end - world.now()) / 1min, fair / 1min);
        for (const int64_t end :
             {city().variables().VAR5_GreaterStoneCircleActivationTime(), annasSlot().SR5_Under_Attack_Timeout()})
            EXPECT_EQ(end - city().gameTick(), fair / 1ms);
        // Cards are compared with the whole remainder instead of the fair time, since nothing of
        // what was bought may be lost.
        EXPECT_EQ(after.accountCards.back().endTime, world.now() + left);
        const ShardInPlayCard card = getShardInPlayCards(annasSlot()).front();
        EXPECT_EQ(card.endTick() - city().gameTick(), left / 1ms);
        const CityInPlayCard hospital = getCityInPlayCards(city(), CardCityCentreSections::CityCentre_Hospital).front();
        EXPECT_EQ(hospital.endTick - city().gameTick(), endOfHospital);
        // With the highest possible tick every card counts as expired. The second round then finds
        // its own card at the front, not the one of the first round.
        removeExpiredCards(annasSlot(), INT64_MAX);
    }
}

/// Players attack simulated citizens, too, and would have to wait for the end of their protection.
TEST_P(RestTest, simulatedCitizensRecover)
{
    Citizen& opponent = *world.citizens.find(world.citizens.simulatedIDs().front());
    // The place must belong to a city without persons, because the protection of a person's town
    // would be postponed instead of running out.
    Place& place = *findWhere(world.places.places, [this](const Place& candidate) {
        return candidate.ownerShardID > 0 && listPersonsIn(world, candidate.ownerShardID).empty();
    });
    const int64_t shardID = place.shardID;
    // Twelve hours are shorter than each of the pauses, so all of this protection should be over
    // afterwards.
    const DateTime end = world.now() + 12h;
    opponent.safeUntil = opponent.raidedUntil = opponent.capturedUntil = place.captureProtectionExpiry = end;
    // The citizen and the place are looked up again by ID after the pause, rather than through the
    // old references.
    const int64_t userID = opponent.userID;
    pauseServer();
    const Citizen& recovered = *world.citizens.read(userID);
    for (const DateTime protectedUntil : {recovered.safeUntil, recovered.raidedUntil, recovered.capturedUntil,
                                          world.places.at(shardID).captureProtectionExpiry})
        EXPECT_LE(protectedUntil, world.now());
}

/// Producers and houses are full after some hours, but a large forum or colony has room for days.
TEST_P(RestTest, taxesAndATownsGoodsGrowAllTheTime)
{
    const PlayerID player = city().findPlayer(anna.userID);
    Building forum = *city().getPlayerForum(player);
    // A large forum has room for the taxes of many days. In a small one the store would be full
    // early and hide whether they kept growing.
    forum.set_Type(buildingTypes::Forum_50);
    const int64_t townID = listPlaces(world, ShardIdentifier::isResourceShard).front();
    Shard& town = world.visit(townID)->shard;
    Building colony = *findColony(town);
    colony.set_buildingUpgradeRank(20);
    // Gives the colony something to collect: a producer ten tiles away that belongs to nobody.
    addBuilding(town, findFreeBuilding(town), getProductionBuildingForResourceShard(townID),
                tileOf(colony) + IPoint(10, 0), /*rank=*/1, PlayerID::Nobody);
    tick(world, 20s);

    constexpr int kFirstEpoch = 1;
    // 216, 288 or 720 hours.
    const double hours = GetParam() * 24.0;
    const double taxes = getCoinFromForumTax(forum.B4_Stored_Forum_Tax()) + getTotalCoinPerHour(city(), player) * hours;
    const buildingResourceValues promised = getColonyValues(town, colony, kNoUpgrade, kFirstEpoch);
    // The goods stop at the colony's capacity, while the taxes above are expected without a limit.
    // Both expected values are taken before the pause, from the production at that moment.
    const double goods =
        std::min<double>(promised.actualProducedPerHourWithCards * hours, promised.actualCapacityWithCards);
    // If nothing were produced, an empty store would pass the check below.
    ASSERT_GT(goods, 0);
    pauseServer();
    EXPECT_NEAR(getCoinFromForumTax(city().getPlayerForum(player)->B4_Stored_Forum_Tax()), taxes, 1);
    // The store counts in thousandths, so it is divided before the comparison. A difference of one
    // unit is allowed.
    EXPECT_NEAR(findColony(world.city(townID)->shard)->storedCommodities() / double(Building::kThousandths), goods, 1);
}

/// Of all midnights without a server only one counts. A second one would delete the reward for what neighbours have
/// collected, and reduce the votes again.
TEST(Rest, hasASingleMidnight)
{
    // Counted from the beginning of a day, these absences pass one midnight (31h), two (48h, 55h,
    // 60h) or three (79h).
    for (const auto absence : {31h, 48h, 55h, 60h, 79h}) {  // since the beginning of a day
        World world(kStart);
        const int64_t annasID = world.addPlayer("Anna").userID;
        const auto slot = [&] { return *world.firstCity().getUserShardResources(annasID); };
        constexpr int kCargoes = 30;
        // The next slot after Anna's, and slot 1 after the last one: the remainder runs from 0 to
        // one less than the number of slots, and adding 1 brings it back into the range of valid
        // numbers.
        const int neighboursForum = slot().ID % ShardLayout::kNumPlayerSlots + 1;
        addCurrentCollectionData(slot(), neighboursForum, kCargoes);
        slot().set_SR2_CurrentVotes(1000);
        skipTime(world, absence);
        EXPECT_EQ(countCollectionCargoes(slot()), kCargoes) << absence / 1h << " hours";
        // One reduction takes CITY_VOTE_DECAY from every hundred votes, thus ten times as much
        // from 1000. A second one would leave fewer.
        EXPECT_EQ(slot().SR2_CurrentVotes(), 1000 - 10 * GameSettings::CITY_VOTE_DECAY) << absence / 1h << " hours";
    }
}

// Each of them is longer than any deadline that the tests above set, so no deadline passes just
// because a pause was short.
INSTANTIATE_TEST_SUITE_P(Days, RestTest, testing::Values(9, 12, 30));

}
