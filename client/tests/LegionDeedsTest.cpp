/*
 * Checks that the client and the server judge orders to legions, collectors and town claims alike,
 * and that the client can tell the player why something is refused. The fixture gives the client
 * the server's map and places, without which the two couldn't agree. A test then brings both
 * records of the player into some state and lets expectAnswer() ask both sides the same question.
 * The tests about legions that enter or appear watch instead what the client shows after updates.
 */
#include "client/empire/KnownPlaces.h"
#include "client/empire/MovementRules.h"
#include "client/tests/LegionAtCamp.h"
#include "loc/ResearchTexts.h"
#include "loc/tests/LoadTexts.h"
#include "loc/texts/Error.h"
#include "model/actions/Cohorts.h"
#include "model/actions/Collectors.h"
#include "model/actions/LegionOrders.h"
#include "model/actions/SetEntityUnitTarget.h"
#include "model/actions/TownClaims.h"
#include "model/city/BuildingPlacement.h"
#include "model/city/PlayerInSlot.h"
#include "model/city/Threats.h"
#include "model/rules/Legions.h"
#include "world/empire/Sections.h"

#include <gmock/gmock.h>

using testing::HasSubstr;
using enum ErrorCodes;

namespace {

struct LegionDeedsTest : testing::Test, LegionAtCamp {
    // The base class LegionAtCamp is complete before this member is initialised, so Anna already
    // exists here.
    Client& client = anna->client;

    void SetUp() override
    {
        enterCity();
        loadTexts();  // for explain()
        // A copy of the world's map, shared and read-only for the client.
        client.user.currentMapDefinition = std::make_shared<const MapDefinition>(world.map);
        EmpireStatus status;
        addPlaces(world, status);
        addSettlements(world, status);
        // Takes the same route as a status from the server: places and settlements are written
        // into it first, then the client imports them.
        importPlaces(status, {}, client.things);
    }

    /// Expects the same answer from the client's check and from the server.
    template <class Deed> void expectAnswer(ErrorCodes answer, const typename Deed::Params& request, const char* reason)
    {
        SCOPED_TRACE(reason);
        EXPECT_EQ(client.check<Deed>(request), answer);
        // An explanation must exist for each refusal, and none for an accepted order.
        EXPECT_EQ(client.explain<Deed>(request).empty(), answer == kAccepted);
        std::optional<int32_t> serversAnswer;
        // Sent directly rather than with act(), which would hold back an order that the client
        // itself refuses. The server's own judgement would then stay unknown.
        client.calls.send(CallKind::question(), request, anna->panel, [&](const typename Deed::ReturnData& reply) {
            serversAnswer = reply.Success ? toInt(kAccepted) : reply.ErrorCode;
        });
        // The answer is written into a local variable, so it has to arrive before this method
        // ends. If none comes, the variable stays empty and the comparison fails.
        anna->update();
        EXPECT_EQ(serversAnswer, toInt(answer));
    }
    // Sets both records, since the two sides would otherwise judge by different balances.
    void setCoins(double coins) { citizen().coinBase = client.user.coinBase = coins; }
    /// Changes the legion on the server and on the client.
    void changeLegion(const std::function<void(Legion&)>& change)
    {
        // Only the first legion is changed, the one that all these tests use.
        for (Player* player : bothRecords(citizen(), client)) change(player->legions.front());
    }
};

TEST_F(LegionDeedsTest, aCohortIsRefilledForDenarii)
{
    // A copy of the legion with full cohorts. The server's record changes below, and this one
    // tells what a refill has to restore.
    const Legion legion = citizen().legions.front();
    SetFormationParams choose{.legionID = legion.legionID,
                              .setupID = legion.formations->front().setupID,
                              .troopType = TroopTypes::Captain};  // the legate
    expectAnswer<SetFormation>(ERROR_CODE_SET_FORMATION__INVALID_TROOP_TYPE, choose, "a legate can't be recruited");
    // The same type as before, so nothing is left to recruit.
    choose.troopType = legion.formations->front().troopType;
    expectAnswer<SetFormation>(ERROR_CODE_SET_FORMATION__NO_FILL_NEEDED, choose, "full already");

    ApplyFormationsParams fill{.legionID = legion.legionID};
    expectAnswer<ApplyFormations>(ERROR_CODE_SET_FORMATION__NO_FILL_NEEDED, fill, "all cohorts are full");
    // One soldier is left in the first cohort, so from now on a refill is needed and its price
    // matters.
    changeLegion([](Legion& changed) { changed.formations->front().currentOccupancy = 1; });
    setCoins(0);
    expectAnswer<ApplyFormations>(ERROR_CODE_SET_FORMATION__NOT_ENOUGH_COIN, fill, "no coins");
    EXPECT_THAT(client.explain<ApplyFormations>(fill), HasSubstr("and you have 0"));

    setCoins(1000);
    EXPECT_TRUE(client.act<ApplyFormations>(fill));
    anna->update();
    // Reads the client's knowledge after the update, not the server's record.
    EXPECT_EQ(client.user.legions.getLegion(legion.legionID)->formations->front().currentOccupancy,
              legion.formations->front().currentOccupancy);
    EXPECT_LT(client.user.coinBase, 1000);
    fill.legionID = 1;
    expectAnswer<ApplyFormations>(ERROR_CODE_APPLY_FORMATIONS__NO_LEGION, fill, "another player's legion");
}

TEST_F(LegionDeedsTest, marchesNeedALegionThatStandsOutside)
{
    const int32_t id = citizen().legions.front().legionID;
    const MoveLegionParams march{.legionID = id, .targetShardID = world.firstShardID()};
    expectAnswer<MoveLegion>(ERROR_CODE_MOVE_LEGION__LEGION_NOT_ON_EMPIREMAP, march, "the legion is in the city");
    const CancelMoveLegionParams turnBack{.legionID = id};
    expectAnswer<CancelMoveLegion>(ERROR_CODE_CANCEL_MOVE_LEGION__NOT_MOVING, turnBack, "the legion isn't marching");
    // The helper places the legion before the city, and the added time would make it look as if it
    // were still marching. As it doesn't come from elsewhere, the order is judged as a journey
    // without a distance.
    changeLegion([this](Legion& legion) {
        standBefore(legion, world.firstShardID(), world.now());
        legion.arrivalTime += 4h + 12min;
    });
    expectAnswer<MoveLegion>(ERROR_CODE_MOVE_LEGION__INVALID_JOURNEY, march,
                             "start and destination are the same, so the arrival time doesn't count");
    // Now the legion comes from another place, so the same arrival time counts and it is on its
    // way.
    changeLegion([this](Legion& legion) { legion.startShard = world.places.ownedBy(world.firstShardID()).front(); });
    expectAnswer<MoveLegion>(ERROR_CODE_MOVE_LEGION__LEGION_STILL_MOVING, march, "on its way");
    // Of the 4 hours and 12 minutes that are left, the text must name at least the hours.
    EXPECT_THAT(client.explain<MoveLegion>(march), HasSubstr("4h"));
}

TEST_F(LegionDeedsTest, aLegionReadsWhyItCannotEnter)
{
    using namespace Loc::Error;
    // Finds the first place of a kind that the player's city owns, or doesn't own if isOwn is
    // false. The map must contain one, as front() needs an entry.
    const auto findPlace = [this](auto isOfType, bool isOwn) {
        return listPlaces(world,
                          [&](int64_t shardID) {
                              return isOfType(shardID) &&
                                     (world.places.ownerOf(shardID) == world.firstShardID()) == isOwn;
                          })
            .front();
    };
    const int64_t ownTown = findPlace(ShardIdentifier::isResourceShard, true);
    const int64_t otherTown = findPlace(ShardIdentifier::isResourceShard, false);
    const int64_t stronghold = findPlace(ShardIdentifier::isBarbarianStrongholdShard, false);
    const int64_t otherCity = findPlace(ShardIdentifier::isPlayerShard, false);
    // Each case gives the place, the legion's attitude, the health of the fort and the expected
    // text, which is empty if the legion may enter. A hostile legion reads about the attack in its
    // own town, but about the owner in another's, so ownership comes first. At home even a health
    // of -1 doesn't keep it out.
    const struct {
        int64_t place;
        bool isHostile;
        int fortHealth;
        std::string text;
    } cases[] = {{ownTown, false, 100, ""},
                 {ownTown, true, 100, key_CannotEnterAsAttacker()},
                 {ownTown, false, -1, key_FortRequiresRepairing()},
                 {otherTown, true, 100, key_ThisLegionsCityDoesNotOwnThisTown()},
                 {stronghold, true, 100, key_ThisLegionsCityDoesNotOwnThisStronghold()},
                 {otherCity, true, 100, key_NotHomeCityOfLegion()},
                 {world.firstShardID(), false, -1, ""}};
    const MoveLegionParams enter{.legionID = citizen().legions.front().legionID,
                                 .targetShardID = MoveLegion::kEnterHere};
    for (const auto& [place, isHostile, fortHealth, text] : cases) {
        // Sets all three properties anew, so no case depends on the one before.
        changeLegion([&](Legion& legion) {
            standBefore(legion, place, world.now());
            legion.hostile = isHostile;
            legion.fortHealthPercent = fortHealth;
        });
        // Asks the client alone; the server takes no part in this comparison.
        EXPECT_EQ(whyNotEntered(client, enter), text) << place;
    }
}

TEST_F(LegionDeedsTest, collectorsNeedACompound)
{
    const MakeExplorersParams train{.thisShardID = world.firstShardID(), .numToMake = 1};
    expectAnswer<MakeExplorers>(ERROR_CODE_MAKE_EXPLORER__MISSING_CAMP, train, "no compound");
    const CancelExplorersParams recall{.explorerID = 5};
    expectAnswer<CancelExplorers>(ERROR_CODE_CANCEL_EXPLORER__DONT_OWN_EXPLORER, recall,
                                  "no collectors are on their way");
}

/// The next update of the city is up to ten seconds away.
TEST_F(LegionDeedsTest, aLegionThatHasEnteredIsShownAtOnce)
{
    // Barbarians bar the way out.
    for (const Building& hut : getBarbHuts(city())) removeBuilding(city(), hut, Remains::Grass);
    tick();
    // The order names the legion's marker in the city, not the legion's own ID.
    ASSERT_TRUE(client.act<LeaveCity>(LeaveCity::orderTo(citizen().legions.front().currentShardEntityID)));
    anna->update();
    // The update has handed the order to the server; the tick lets the city carry it out, so the
    // legion stands outside before it is told to enter.
    tick();
    const MoveLegionParams enter{.legionID = citizen().legions.front().legionID,
                                 .targetShardID = MoveLegion::kEnterHere};
    {
        // The panel is gone at the end of this block, so its callback must not run any more. The
        // client has to show the legion all the same.
        const Lifetime panel;  // closes before the answer
        ASSERT_TRUE(marchLegion(client, enter, panel, [](const auto&) { FAIL(); }));
    }
    anna->update();
    // No tick comes before this line. The marker must therefore stem from the answer itself, not
    // from the city's next regular update.
    EXPECT_TRUE(findMarker(*client.shards.playingShard(), citizen().legions.front()));
}

TEST_F(LegionDeedsTest, newBarracksBringALegionWhileAnotherOneComesHomeElsewhere)
{
    setHomeCity(client, city());
    Legion otherLegion = citizen().legions.front();
    // Found while the citizen still has the legion, because its ID leads to the barracks.
    Building barracks = *findBarracks(city(), city().findPlayer(citizen().userID), otherLegion.legionID);
    citizen().legions.clear();
    // Barracks without a legion, owned by a citizen without one, are like newly built ones: on
    // completion they have to bring a legion.
    barracks.set_B4_LegionID(0);
    // The city counts in milliseconds, so this is 15,000 ahead. The first tick below comes too
    // early for it.
    barracks.set_B5_CompletionTime(city().gameTick() + 15s / 1ms);  // in the second update from now
    tick();

    otherLegion.currentShard = otherLegion.currentShardEntityID = -1;
    otherLegion.startShard = world.places.ownedBy(world.firstShardID()).front();
    // Sends the other legion home to a different city. It arrives at this very moment, so its
    // return coincides with the new legion's appearance.
    otherLegion.homeShard = otherLegion.destShard = world.firstShardID() + 1;
    otherLegion.arrivalTime = otherLegion.CounterAttackReturnHomeTime = world.now();
    // The client now knows only this legion. The one from the barracks has to reach it through the
    // updates that follow.
    client.user.legions.setLegions(std::vector{otherLegion});
    tick();
    tick();
    // The client must have noticed the new legion in spite of the other one's return.
    EXPECT_TRUE(client.user.legions.getThisPlayersLegionFromShardID(world.firstShardID()));
}

TEST_F(LegionDeedsTest, aClaimNeedsALegionAndImperialPoints)
{
    // The client's map has been made from the empire's file.
    const std::vector<int64_t> owned = client.things.places.ownedBy(world.firstShardID());
    // Compares the order, too, so the first entry means the same town on both sides.
    EXPECT_EQ(owned, world.places.ownedBy(world.firstShardID()));
    ASSERT_FALSE(owned.empty());

    SpendIPOnTownClaimParams claim{.currentShardID = world.firstShardID(), .targetShardID = owned.front(), .numIPs = 5};
    citizen().imperialPointsBase = client.user.imperialPointsBase = 0;
    // Legion and points are both missing here; the legion is what gets reported.
    expectAnswer<SpendIPOnTownClaim>(ERROR_CODE_SPEND_IP_ON_TOWN_CLAIM__NO_LEGION_PRESENT, claim, "no legion is there");
    changeLegion([&](Legion& legion) { standBefore(legion, owned.front(), world.now()); });
    expectAnswer<SpendIPOnTownClaim>(ERROR_CODE_SPEND_IP_ON_TOWN_CLAIM__NOT_ENOUGH_IP, claim, "no points");
    const std::string link = linkToResearch(Researches::Imperial_Points_Cap);
    // Changed on the client alone, as only its explanation is read. A player with a cap of 0 can't
    // gain points without research, so the text has to link to it.
    client.user.imperialPointsCap = 0;
    EXPECT_THAT(client.explain<SpendIPOnTownClaim>(claim), HasSubstr(link)) << "the cap is 0";
    client.user.imperialPointsCap = 3;
    EXPECT_THAT(client.explain<SpendIPOnTownClaim>(claim), testing::Not(HasSubstr(link)))
        << "there is a cap, but no points";
    // The base is still 0, so the 5 points can come only from this overflow of 20.
    citizen().imperialPointsOverflow = client.user.imperialPointsOverflow = 20;
    expectAnswer<SpendIPOnTownClaim>(kAccepted, claim, "the city may raise its own claim");
    // The town itself now stands where the player's city should, so both IDs are the same.
    claim.currentShardID = owned.front();
    expectAnswer<SpendIPOnTownClaim>(ERROR_CODE_SPEND_IP_ON_TOWN_CLAIM__INVALID_SHARDS, claim, "not the player's city");
    const AttemptTownCaptureParams capture{.currentShardID = world.firstShardID(), .targetShardID = owned.front()};
    expectAnswer<AttemptTownCapture>(ERROR_CODE_ATTEMPT_TOWN_CAPTURE__ALREADY_OWNING, capture,
                                     "the city owns it already");
}

}
