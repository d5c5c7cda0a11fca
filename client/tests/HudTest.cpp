/*
 * Checks what the player is told on the display: the counters and buttons of the top bar and the
 * maps, the epoch banner, the timer of battles, warnings and news about places, and the preview of
 * collecting. The tests share the fixture HudTest, which adds a home city to OnePlayer. A test
 * writes balances, legions, invasions or city slots straight into the client's data or the shard,
 * calls a function of the display with that data, and compares the value or text it returns. Time
 * is passed in as `now` or moved by `clock`, so nothing waits. Many tests build on the state left
 * by the lines above them, so the order of steps inside a test matters.
 */
#include "client/city/Collecting.h"
#include "client/city/NeighboursVisits.h"
#include "client/empire/PlacesInDanger.h"
#include "client/empire/WatchedPlaces.h"
#include "client/epochs/EpochNow.h"
#include "client/hud/BattleTimer.h"
#include "client/hud/MapButtons.h"
#include "client/hud/TopBar.h"
#include "client/tests/OnePlayer.h"
#include "loc/Markup.h"
#include "loc/Refusals.h"
#include "loc/texts/Battles.h"
#include "loc/texts/EmpireMap.h"
#include "loc/texts/SuburbPanel.h"
#include "model/actions/CreateWorkerCommand.h"
#include "model/actions/LegionOrders.h"
#include "model/city/BuildingPlacement.h"
#include "model/city/CityHistory.h"
#include "model/city/Threats.h"
#include "model/empire/EmpireFile.h"
#include "model/rules/CommandPoints.h"
#include "model/rules/Legions.h"
#include "model/rules/PlaceOfType.h"
#include "model/shard/PlayerSlots.h"
#include "world/maker/CityMaker.h"

#include <gmock/gmock.h>

using testing::ElementsAre;
using testing::IsEmpty;

namespace {

// Any ID will do that differs from the player's own. kEnemyID + 1 is taken as well, for a second
// neighbour in the test of the battle timer.
constexpr int64_t kEnemyID = 77;

// The home city is set only after the base set-up, because that call dereferences `shard`. The two
// towns are neighbours on the map and have no owner set here: a test that needs one writes
// `ownerShardID` itself, and the same town can be the player's in one step and a rival's in the
// next.
struct HudTest : OnePlayer {
    void SetUp() override
    {
        OnePlayer::SetUp();
        setHomeCity(client, *shard);
    }
    ClientUserData& user() { return client.user; }
    // The forum's ID serves in these tests both as a building ID and as the number of the player's
    // plot.
    int forumID() { return shard->findUserForum(user().userID); }
    const int64_t ownTown = placeOfType(ShardType::RESOURCE_Marble, {5, 5});
    const int64_t friendsTown = placeOfType(ShardType::RESOURCE_Marble, {5, 6});
};

/// "Command points: Per hour 0, Capacity 200, 2": the title, the figures and the number of hints.
std::string textOf(const CounterInfo& info)
{
    // Each row ends with a comma, so the number of hints follows the last comma. Without rows the
    // result would be "Title: 0".
    std::string text = info.title + ":";
    for (const auto& [label, value] : info.rows) text += " " + label + " " + value + ",";
    return text + " " + std::to_string(info.advice.size());
}

TEST_F(HudTest, countersShowWhatThePlayerHas)
{
    // The balances have fractions on purpose, to show that the display rounds down: 100.9 coins
    // must give 100, and 129'999 ten-thousandths of prestige must give 12, not 13. Likewise 12'345
    // becomes "12.34K".
    user().coinBase = 100.9;
    user().prestigeLevel = 129'999;
    user().senatePointLevel = 10'000;
    user().commandPointBase = 50;
    user().commandPointCap = 200;
    // With no growth the points stay at 50 whatever the clock says, and 50 of 200 gives the fill
    // of 0.25 below.
    user().commandPointRate = 0;
    user().commandPointOverflow = user().commandPointBonus = 0;
    user().vavurod = 12'345;
    user().relocationPoints = 7;
    const struct {
        Commodities points;
        TopBarCount count;  // the number, its text, and how much of the cap it fills; -1 = there is no cap
    } cases[] = {
        {Commodities::fakeVavurod, {12'345, "12.34K", -1}},
        {Commodities::fakeCommandPoints, {50, "50", 0.25}},
        // Prestige and senate points are stored in ten-thousandths.
        {Commodities::Prestige, {12, "12", -1}},
        {Commodities::SenatePoints, {1, "1", -1}},
        {Commodities::fakeRelocationPoints, {7, "7", -1}},
        {Commodities::Wood, {}},
    };
    // Wood is the case of a commodity without a counter here: it must give an empty TopBarCount
    // and not a zero with a text.
    for (const auto& [points, count] : cases) {
        const TopBarCount displayed = GetShortTopBarCount(user(), points);
        EXPECT_EQ(displayed, count) << nameOf(points) << " " << displayed.theString << " " << displayed.fill;
    }
    EXPECT_EQ(GetShortTopBarCount(user(), Commodities::fakeCoin).theNum, 100);
    user().rank = 5;  // the next rank takes 16 points
    // Progress is counted in whole points, as displayed: 12 of 16, not 12.9999 of 16.
    EXPECT_DOUBLE_EQ(rankUpProgress(user()), 12.0 / 16);
    EXPECT_EQ(countBuildTeams(user(), shard).theString, "2/2");
    EXPECT_EQ(countBuildTeams(user(), nullptr).theString, "");  // on the empire map
    // The card stays in the list after its end, so the count has to compare its end time with the
    // server's clock. Here it ended one second ago and must not change the total of two.
    user().accountCards = {
        {.cardType = Cards::Building_Build_Teams_Level_1, .endTime = client.serverClock.getCurrentSystemTime() - 1s}};
    EXPECT_EQ(countBuildTeams(user(), shard).theString, "2/2") << "a card that has just ended";

    EXPECT_EQ(textOf(describePoints(user(), shard, Commodities::fakeCommandPoints)),
              "Command points: Per hour 0, Capacity 200, 2");
    EXPECT_EQ(textOf(describeBuildTeams(user(), shard)), "Build teams: Free now 2, In all 2, 1");
}

TEST_F(HudTest, pointsKeepGrowingAfterAReplyWithoutThem)
{
    user().commandPointCap = 200;
    // One point in a thousand milliseconds is one a second. The balance starts as the sum of base,
    // overflow and bonus, 50 + 7 + 3 = 60, and ten seconds later it is 70.
    user().takeBalances(ManageRoad_ReturnData{.commandPointRate = 0.001,  // points in a millisecond
                                              .commandPointBase = 50,
                                              .commandPointOverflow = 7,
                                              .commandPointBonus = 3});
    clock.now += 10s;
    EXPECT_DOUBLE_EQ(user().CommandPoints(), 70);
    user().takeBalances(ManageRoad_ReturnData());
    // If these zeros were taken over, the balance would drop to 0 and stop growing. The next ten
    // seconds prove that the rate has survived as well: 70 + 10 = 80.
    user().takeBalances(BuildingAction_ReturnData());  // the zeros in this reply have no meaning
    EXPECT_DOUBLE_EQ(user().CommandPoints(), 70);
    clock.now += 10s;
    EXPECT_DOUBLE_EQ(user().CommandPoints(), 80);

    user().imperialPointsBase = 40;
    user().imperialPointsCap = 100;
    // This reply has fields for imperial points whatever was given, so `commodityDonated` decides
    // whether they count. With wood the zeros are ignored and 40 stays; with imperial points the
    // 15 replaces the 40.
    BuildingDonations_ReturnData gift;
    gift.commodityDonated = Commodities::Wood;
    user().takeBalances(gift);
    EXPECT_DOUBLE_EQ(user().ImperialPoints(), 40) << "only wood was given";
    EXPECT_DOUBLE_EQ(user().imperialPointsCap, 100);
    gift.commodityDonated = Commodities::fakeImperialPoints;
    gift.imperialPointsBase = 15;
    gift.imperialPointsCap = 100;
    user().takeBalances(gift);
    EXPECT_DOUBLE_EQ(user().ImperialPoints(), 15);
}

TEST_F(HudTest, aNewEpochRaisesTheLimitOfCommandPoints)
{
    // The settings are optional and have to exist before the cap is computed from them and before
    // the epoch changes.
    user().gameSettingsData.emplace();
    const double capBefore = getCommandPointCap(user());
    // The player starts with a full balance, base equal to cap, so any points wrongly added along
    // with the higher limit would show up in the last check.
    user().commandPointCap = capBefore;
    user().commandPointBase = capBefore;
    client.empireFiles.arrived({.currentEpoch = 2, .numRoundsPerEpoch = {6, 6}}, EmpireChanges());
    // The expected cap is computed from citizen(), which the arrival of the empire file doesn't
    // move to the new epoch here, so it is set by hand.
    citizen().currentEpoch = 2;
    EXPECT_GT(user().commandPointCap, capBefore);
    EXPECT_EQ(user().commandPointCap, getCommandPointCap(citizen()));
    EXPECT_DOUBLE_EQ(user().CommandPoints(), capBefore) << "a higher limit brings no points by itself";
}

TEST_F(HudTest, eachMapOffersWhatCanBeDoneThere)
{
    const MapButtons inOwnCity{
        .build = true, .store = true, .research = true, .comms = true, .shop = true, .cards = true};
    EXPECT_EQ(readMapButtons(user(), SceneKind::Shard, shard), inOwnCity);
    // Buttons that an initializer leaves out are expected to be hidden, since the whole structure
    // is compared. A new button therefore has to be considered in each of these expectations.
    EXPECT_EQ(readMapButtons(user(), SceneKind::Empire, nullptr), MapButtons{.cards = true});
    EXPECT_EQ(readMapButtons(user(), SceneKind::Senate, nullptr), MapButtons{});

    // A shard with another ID than the home city counts as a visit: the way home appears, while
    // building and the store go.
    Shard visited(shard->ShardID + 1, 1);
    EXPECT_EQ(readMapButtons(user(), SceneKind::Shard, &visited),
              (MapButtons{.home = true, .research = true, .comms = true, .shop = true, .cards = true}));

    // Both flags are set at once. The end of the world takes away the usual buttons even in the
    // own city, and the guest account adds the one for registering.
    user().isWorldEnded = user().IsGuestAccount = true;
    EXPECT_EQ(readMapButtons(user(), SceneKind::Shard, shard), (MapButtons{.store = true, .registerNow = true}));
}

TEST_F(HudTest, theBannerShowsTheLeaderAndTheLastRound)
{
    EmpireChanges changes;
    // The houses are indexed by god, so the list gets its full size first. It must not be resized
    // later, because `venus` and `neptune` are references into it.
    changes.houses.resize(kNumGods);
    House& venus = changes.houses[size_t(SenateGods::Venus)];
    venus.HouseID = toInt(SenateGods::Venus);
    House& neptune = changes.houses[size_t(SenateGods::Neptune)];
    user().gameSettingsData.emplace();
    user().gameSettingsData->numEpochs = 2;
    // The first epoch takes three rounds and the second takes two. That is why two rounds won mean
    // a finished epoch in the fourth case, but one round still to go in the fifth, which yet isn't
    // the last round of the world because the second epoch follows.
    user().gameSettingsData->numRoundsPerEpoch = {3, 2};
    const struct {
        int points;
        int roundsWon;
        EpochNow epoch;  // the epoch, the round (not set here), the leader, and whether it is the last round
    } cases[] = {
        {0, 0, {2, 0, SenateGods::Ceres, false}},  // the first house, since all are equal
        {9, 0, {2, 0, SenateGods::Venus, false}},  // two rounds win the epoch
        {9, 1, {2, 0, SenateGods::Venus, true}},   // one is left
        {9, 2, {2, 0, SenateGods::Venus, false}},  // the epoch is won
        {9, 2, {1, 0, SenateGods::Venus, false}},  // another epoch follows
    };
    // Points choose the leader and rounds won tell how near the end is. They are given to
    // different houses, so a leader picked by rounds would be Neptune and fail the test.
    for (const auto& [points, roundsWon, epoch] : cases) {
        venus.Points = points;
        neptune.RoundsWon = roundsWon;
        user().gameSettingsData->currentEpoch = epoch.epoch;
        // The changes are a local copy, so they have to be imported again after each edit before
        // the banner can see them.
        importHousesAndAlliances(changes, client.things);
        EXPECT_EQ(readEpoch(user(), client.empire.alliances), epoch) << points << " " << roundsWon;
    }
    // With points and rounds back at zero, the ranking alone would name Ceres, as in the first
    // case. Neptune can then come only from `lastRound`.
    venus.Points = neptune.RoundsWon = 0;
    importHousesAndAlliances(changes, client.things);
    client.things.lastRound.emplace().houseID = toInt(SenateGods::Neptune);
    client.things.lastRound->currentEpoch = 2;
    // The settings already stand at an epoch beyond the last of two. After the end of the world
    // the banner has to take the epoch from `lastRound`, too.
    user().gameSettingsData->currentEpoch = 3;
    user().isWorldEnded = true;
    const EpochNow afterTheEnd = readEpoch(user(), client.empire.alliances);
    EXPECT_EQ(afterTheEnd.leader, SenateGods::Neptune) << "the winner of the last round";
    EXPECT_EQ(afterTheEnd.epoch, 2);
    EXPECT_TRUE(afterTheEnd.hasJustBegun);
}

TEST_F(HudTest, aCityUnderAttackShowsHowLong)
{
    // Times in the shard are in milliseconds, and dividing a duration by 1ms gives a plain count:
    // 65s is 65'000, so the protection ends at 1'065'000 and the attack, 3'725 seconds from now,
    // at 4'725'000.
    const int64_t now = 1'000'000;
    const int64_t endOfProtection = now + 65s / 1ms;
    const int64_t endOfAttack = now + (1h + 2min + 5s) / 1ms;
    EXPECT_THAT(battleTimerLines(user(), *shard, now), IsEmpty());
    // The slot gives access to the shard's own data, so what is set through it is seen by the
    // calls below that get only `*shard`. The later parts of this test go on changing the same
    // slot.
    auto slot = *shard->getUserShardResources(user().userID);
    slot.set_SR5_Under_Attack_Timeout(endOfAttack);
    slot.set_SR5_Under_Attack_Attackable_Timeout(endOfProtection);
    EXPECT_THAT(battleTimerLines(user(), *shard, now),
                ElementsAre("Your suburb is under attack", "Attacker can't be harmed for 01m : 05s",
                            "Attack ends in 01h : 02m : 05s"));
    const Building forum = *shard->getUserForum(user().userID);
    const IPoint tileOfAttacker = tileOf(forum);
    EXPECT_EQ(secondsOfInvulnerability(*shard, tileOfAttacker, now), 65);
    EXPECT_EQ(secondsOfInvulnerability(*shard, tileOfAttacker, endOfProtection), 0);
    // Half a second of protection is left. Shown in whole seconds it would be zero, so the
    // countdown goes, but the permission to strike must not come yet. The attack has 3'660.5
    // seconds left and is shown rounded down, as 01h : 01m : 00s.
    EXPECT_THAT(battleTimerLines(user(), *shard, endOfProtection - 500),
                ElementsAre("Your suburb is under attack", "Attack ends in 01h : 01m : 00s"))
        << "the attacker can't be struck before the last second is over";
    EXPECT_THAT(battleTimerLines(user(), *shard, endOfProtection),
                ElementsAre("Your suburb is under attack", "Your legions may strike the attacker now.",
                            "Attack ends in 01h : 01m : 00s"));
    EXPECT_THAT(battleTimerLines(user(), *shard, endOfAttack), IsEmpty());

    // Raiders attack the forum only after the city's turn.
    slot.set_SR5_Under_Attack_Cooldown(now + 5min / 1ms);
    EXPECT_THAT(battleTimerLines(user(), *shard, endOfProtection),
                ElementsAre("Your suburb is under attack", "Your legions may strike the attacker now.",
                            "Attack on your forum in 03m : 55s"));
    slot.set_SR5_Under_Attack_Cooldown(0);

    // The attacker has attacked the player's legion, which doesn't have to wait.
    constexpr int kAttackingLegion = 9;
    // The legion needs its ID for the battle below, and it stands in this city with full health,
    // so it is able to strike back.
    Legion& legion = user().Player::legions.emplace_back(Legion{.legionID = 5});
    legion.currentShard = shard->ShardID;
    legion.fortHealthPercent = 100;
    EPtr attacker = *shard->getEPtr(1);
    attacker.set_E1_Type(entityType::LegionMarker);
    attacker.set_E4_LegionOrArmyID(kAttackingLegion);
    shard->extendEntityScan(1);
    // The battle joins the attacker's legion with the player's. The check uses `now`, when the
    // protection still has 65 seconds to run, so the line about striking back can come only from
    // this battle.
    addPvPBattle(*shard, kAttackingLegion, legion.legionID);
    EXPECT_THAT(battleTimerLines(user(), *shard, now),
                ElementsAre("Your suburb is under attack", "Your attacked legion may strike back now.",
                            "Attack ends in 01h : 02m : 05s"));
    // The battle and the attack on the player have to go, or their lines would mix with those
    // about the neighbours.
    clearPvPBattles(*shard);
    slot.set_SR5_Under_Attack_Timeout(0);

    // An attack on a neighbour is shown without the time that is left.
    const int otherPlot = forumID() % ShardLayout::kNumPlayerSlots + 1;  // any plot but the player's
    settle(*shard, otherPlot, {.userID = kEnemyID, .name = "Fabius"});
    ShardResources neighbour = *shard->getShardResourcePtr(otherPlot);
    // The neighbour's attack runs for 150 minutes from `now`. The checks below are made at
    // `endOfAttack`, about 62 minutes from `now`, when it is still going on.
    neighbour.set_SR5_Under_Attack_Timeout(now + 150min / 1ms);
    EXPECT_THAT(battleTimerLines(user(), *shard, endOfAttack),
                ElementsAre("Fabius is under attack", "Your legions may strike the attacker now."));
    EXPECT_EQ(explainAttack(user(), *shard, endOfAttack), "Go there")
        << "not empty, since a line without a hint can't be tapped";

    // Of two attackers only one can be struck. The player is told whose, and led there.
    const int thirdPlot = otherPlot % ShardLayout::kNumPlayerSlots + 1;
    settle(*shard, thirdPlot, {.userID = kEnemyID + 1, .name = "Atia"});
    ShardResources thirdResident = *shard->getShardResourcePtr(thirdPlot);
    thirdResident.set_SR5_Under_Attack_Timeout(now + 150min / 1ms);
    shard->extendEntityScan(2);
    // Puts a hostile legion marker on the tile of the resident's forum, which is how an attacker
    // is matched to the city under attack. The tile is returned because findFight has to lead the
    // player to exactly that place. Slot 1 is used again from the battle above.
    const auto placeAttacker = [&](int slot, int64_t residentID) {
        EPtr legionOfAttacker = *shard->getEPtr(slot);
        legionOfAttacker.set_E1_Type(entityType::LegionMarker);
        legionOfAttacker.set_E1_FriendToCity(false);
        const IPoint position = tileOf(*shard->getUserForum(residentID));
        legionOfAttacker.set_E2_X(int16_t(position.x));
        legionOfAttacker.set_E2_Y(int16_t(position.y));
        return position;
    };
    const IPoint atFabius = placeAttacker(1, kEnemyID);
    const IPoint atAtia = placeAttacker(2, kEnemyID + 1);
    const int64_t endOfTurn = now + 150min / 1ms;
    // The attacker of Atia is protected for the whole time, so her city is listed without the line
    // about striking, and findFight goes to Fabius. Swapping the two timeouts must lead to Atia,
    // which shows that the choice depends on the protection and not on the order of plots.
    thirdResident.set_SR5_Under_Attack_Attackable_Timeout(endOfTurn);
    EXPECT_THAT(
        battleTimerLines(user(), *shard, endOfAttack),
        ElementsAre("Fabius is under attack", "Your legions may strike the attacker now.", "Atia is under attack"));
    EXPECT_EQ(findFight(user(), *shard, endOfAttack), atFabius);
    thirdResident.set_SR5_Under_Attack_Attackable_Timeout(0);
    neighbour.set_SR5_Under_Attack_Attackable_Timeout(endOfTurn);
    EXPECT_EQ(findFight(user(), *shard, endOfAttack), atAtia);
}

TEST_F(HudTest, anAttackOnAnotherCityIsReported)
{
    const int64_t secondHome = shard->ShardID + 1;
    // Only cities listed in `cityData` count as the player's other cities. The one beyond it,
    // `secondHome + 1`, is the last case and must not be reported.
    user().cityData = {{.thisShardID = secondHome}};
    const struct {
        int64_t userID;
        int64_t startShard;
        int64_t destShard;  // -1 = the legion has entered `startShard`
        int64_t found;      // -1 = none
    } cases[] = {{kEnemyID, secondHome, -1, secondHome},
                 {kEnemyID, secondHome, secondHome, -1},  // still outside the city
                 {user().userID, secondHome, -1, -1},
                 {kEnemyID, shard->ShardID, -1, -1},  // the displayed city has a sign of its own
                 {kEnemyID, secondHome + 1, -1, -1}};
    for (const auto& [userID, startShard, destShard, found] : cases) {
        Legion legion;
        legion.UserID = userID;
        legion.startShard = startShard;
        legion.destShard = destShard;
        client.things.places.legions = {legion};
        EXPECT_EQ(findAttackElsewhere(user(), shard->ShardID), found) << userID << " " << startShard;
    }
}

TEST_F(HudTest, theOwnAttackElsewhereIsReported)
{
    const Legion legion{.currentShard = shard->ShardID + 3};
    auto& legions = user().Player::legions;
    legions = {legion};
    EXPECT_FALSE(findOwnAttackElsewhere(user(), shard->ShardID)) << "the legion has no target";
    // Any target makes it an attack. The legion stands in another city than the displayed one, and
    // both conditions are needed, as the checks before and after show.
    legions.front().cityPlayerTarget = 2;
    EXPECT_TRUE(findOwnAttackElsewhere(user(), shard->ShardID));
    EXPECT_FALSE(findOwnAttackElsewhere(user(), legion.currentShard)) << "the player is in that city";
}

TEST_F(HudTest, barbariansAreAnnouncedInTime)
{
    Places& places = client.things.places;
    const int64_t foreignTown = shard->ShardID + 6;
    // A place belongs to the player when its owner is the home city, so changing `ownerShardID` is
    // enough to win or lose a town in this test.
    places.at(ownTown).ownerShardID = shard->ShardID;
    places.at(foreignTown).ownerShardID = shard->ShardID + 1;
    const DateTime now = client.serverClock.getCurrentSystemTime();
    const struct {
        int64_t place;
        int arrival;  // seconds from now
        InvasionStates state;
        int64_t found;
    } cases[] = {{ownTown, 1800, InvasionStates::Moving, ownTown},
                 {ownTown, 7200, InvasionStates::MovingFromInvasionMarker, -1},  // more than an hour away
                 {ownTown, -60, InvasionStates::Waiting, ownTown},
                 {ownTown, -4000, InvasionStates::WaitingAfterVillageIPAttack, -1},  // has struck already
                 {foreignTown, 1800, InvasionStates::Moving, -1}};
    for (const auto& [place, arrival, state, found] : cases) {
        places.invasions = {{.DestShard = place, .EndDate = now + arrival * 1s, .State = state}};
        EXPECT_EQ(findThreatenedPlace(user(), now), found) << arrival;
    }
    // The invasion from the last case of the loop is still in the list, so the order of the cases
    // matters here: it goes to this town and arrives in 1800 seconds.
    places.at(foreignTown).ownerShardID = shard->ShardID;
    EXPECT_EQ(findThreatenedPlace(user(), now), foreignTown);
    // This army arrived a minute ago and strikes in 59 minutes. The other arrives in 30 minutes
    // and strikes in 90, so the place with the earlier strike wins.
    places.invasions.push_back({.DestShard = ownTown, .EndDate = now - 1min, .State = InvasionStates::Waiting});
    EXPECT_EQ(findThreatenedPlace(user(), now), ownTown) << "there they strike earlier";
    places.invasions.pop_back();
    // The guard belongs to another player: any legion that isn't hostile and has health left will
    // do, not just the player's own.
    Legion friendly{.UserID = kEnemyID, .legionID = 900, .fortHealthPercent = 50};
    standBefore(friendly, foreignTown, now);
    places.legions = {friendly};
    EXPECT_EQ(findThreatenedPlace(user(), now), -1) << "a guarded place loses nothing";
    EXPECT_EQ(describeThreat(user(), foreignTown, now), Loc::EmpireMap::key_GuardHoldsThePlace());
    // The army of the last case arrives in half an hour.
    EXPECT_EQ(describeStrike(user(), foreignTown, now), "They strike in 1h\u00a030m.") << "an hour after its arrival";
}

/// Everything that the player is told about a town of the own city and about a friend's town, in order.
TEST_F(HudTest, changesOfWatchedPlacesAreReported)
{
    using namespace Loc::Battles;
    using enum InvasionStates;
    // Stands for "no army at this place" in the table. The loop never puts it into an invasion; it
    // leaves the list empty instead.
    constexpr InvasionStates kGone{-1};
    Places& places = client.things.places;
    const int64_t home = shard->ShardID;
    const int64_t friendsCity = home + 1;
    const int64_t rival = home + 2;
    const DateTime now = client.serverClock.getCurrentSystemTime();
    std::vector<Legion>& legions = user().Player::legions;
    // Each step starts again from these legions, or a legion added in one step would still stand
    // there in the next, where `hasLegion` may be false.
    const std::vector<Legion> legionsBefore = legions;
    const struct {
        int64_t place;
        InvasionStates army;
        int64_t owner;
        bool hasLegion;  // the player's, at that place
        std::string news;
    } cases[] = {
        {ownTown, kGone, home, false, ""},  // the first call only records the state
        {ownTown, Moving, home, false, ""},
        {ownTown, Waiting, home, false, ""},  // the display shows waiting barbarians all the time
        {ownTown, kGone, home, false, key_PlaceIsSafe()},
        {ownTown, Waiting, home, true, ""},
        {ownTown, WaitingAfterVillageIPAttack, home, true, key_PlaceHasHeld()},
        {ownTown, kGone, home, true, key_BarbariansHaveGone()},
        {ownTown, Waiting, home, true, key_BarbariansReachLegion()},
        {ownTown, Waiting, home, false, ""},
        {ownTown, WaitingAfterVillageIPAttack, -1, false, ""},  // a battle report tells of the loss
        {friendsTown, kGone, friendsCity, false, ""},
        {friendsTown, Waiting, friendsCity, false, ""},
        {friendsTown, kGone, friendsCity, false, ""},  // no news of a friend's town without a legion there
        {friendsTown, kGone, friendsCity, true, ""},
        {friendsTown, Waiting, friendsCity, true, key_BarbariansReachLegion()},
        {friendsTown, kGone, friendsCity, true, key_BarbariansHaveGone()},
        {friendsTown, kGone, rival, true, key_CityTookPlace()},
        {friendsTown, kGone, home, true, key_YourCityTookPlace()},  // claimed by a neighbour
        {friendsTown, kGone, rival, true, ""},                      // a report tells of the loss
        {friendsTown, Waiting, rival, true, key_BarbariansReachLegion()},
        {friendsTown, WaitingAfterVillageIPAttack, -1, true, key_BarbariansTookPlace()},
        {friendsTown, kGone, -1, true, key_BarbariansHaveGone()},
    };
    // One object lives through the whole table, since news is the difference between two calls.
    // The rows can't be reordered or removed singly: "the place is safe" in the fourth, for
    // example, needs the waiting army of the third.
    WatchedPlaces watched;
    int step = 0;
    for (const auto& [place, army, owner, hasLegion, news] : cases) {
        places.at(place).ownerShardID = owner;
        places.invasions.clear();
        if (army != kGone)
            places.invasions.push_back({.NumberArmies = 1,
                                        .DestShard = place,
                                        .EndDate = now + (army == Moving ? 1800 : -60) * 1s,
                                        .State = army});
        legions = legionsBefore;
        if (hasLegion) standBefore(legions.emplace_back(), place, now);
        const std::vector<std::string> reported = watched.describeNews(user(), client.empire, now);
        const auto name = [&](int64_t shardID) { return client.empire.nameOf(shardID); };
        // An empty text in the table means no news at all. Otherwise exactly one message is
        // expected, so a second one about the other town would fail the step as well.
        const std::vector<std::string> expected =
            news.empty() ? std::vector<std::string>() : std::vector{fill(news, {name(place), name(owner)})};
        EXPECT_EQ(reported, expected) << "step " << step;
        ++step;
    }
    places.at(friendsTown).ownerShardID = home;  // the player has captured it
    // In the table, a change of owner to the home city with a legion there was reported as a
    // neighbour's capture. Forgetting the recorded state makes the next call a first one, so the
    // player's own capture isn't announced as news.
    watched.forget(friendsTown);
    EXPECT_THAT(watched.describeNews(user(), client.empire, now), IsEmpty());
}

TEST_F(HudTest, theFirstMapCausesNoReports)
{
    Places& places = client.things.places;
    const DateTime now = client.serverClock.getCurrentSystemTime();
    standBefore(user().Player::legions.emplace_back(), friendsTown, now);
    // The map hasn't arrived yet, though the legion already stands before the town. That call must
    // not record a town without an owner, or the owner that comes with the map would look like a
    // capture.
    places.places.clear();
    WatchedPlaces watched;
    EXPECT_THAT(watched.describeNews(user(), client.empire, now), IsEmpty());
    places.at(friendsTown).ownerShardID = shard->ShardID + 1;
    EXPECT_THAT(watched.describeNews(user(), client.empire, now), IsEmpty());
}

TEST_F(HudTest, aLegionOnTheMarchHelpsOnlyAfterItsArrival)
{
    Places& places = client.things.places;
    places.at(ownTown).ownerShardID = shard->ShardID;
    const DateTime now = client.serverClock.getCurrentSystemTime();
    ClientInvasionData& army = places.invasions.emplace_back();
    army.DestShard = ownTown;
    army.NumberArmies = 3;
    // Adding another legion to the vector may move this one, so the reference must not be used
    // after the next emplace_back. The lines below it go through front() and back().
    Legion& legion = user().Player::legions.emplace_back();
    standBefore(legion, ownTown + 1, now);  // beside the town
    legion.fortHealthPercent = 100;
    // The army's arrival is derived from the planned march, so the legion is ten minutes ahead
    // whatever the distance and speed are.
    const DateTime legionsArrival = now + planMarch(places, user(), legion, ownTown).time;
    army.EndDate = legionsArrival + 10min;
    EXPECT_TRUE(shouldAdviseGuard(user(), ownTown, now)) << "the legion can be there before the army";
    // The legion is now on its way with a fixed arrival in 24 hours, so the planned march no
    // longer counts.
    legion.startShard = shard->ShardID;
    legion.arrivalTime = now + 24h;
    EXPECT_FALSE(shouldAdviseGuard(user(), ownTown, now)) << "the legion comes too late";
    standBefore(user().Player::legions.emplace_back(), ownTown + 1, now);
    EXPECT_FALSE(shouldAdviseGuard(user(), ownTown, now)) << "a beaten legion is near, but guards nothing";
    // The first legion marches to yet another place and can't help, so the advice must come from
    // the second, which now has its health back and stands beside the town.
    user().Player::legions.front().destShard = ownTown + 2;
    user().Player::legions.back().fortHealthPercent = 100;
    EXPECT_TRUE(shouldAdviseGuard(user(), ownTown, now));
    // These barbarians wait at the place where the second legion stands, not at the threatened
    // town. A legion held there can't march off, so there is nobody left to advise.
    places.invasions.push_back(
        {.NumberArmies = 1, .DestShard = ownTown + 1, .EndDate = now, .State = InvasionStates::Waiting});
    EXPECT_FALSE(shouldAdviseGuard(user(), ownTown, now)) << "barbarians hold the near legion";
}

TEST_F(HudTest, enemyLegionsAreReportedUntilADefenderArrives)
{
    Places& places = client.things.places;
    places.at(ownTown).ownerShardID = shard->ShardID;
    const DateTime now = client.serverClock.getCurrentSystemTime();
    // Hostility and health decide together: the same legion is a siege with health 50, and none
    // with health 0.
    Legion enemy{.UserID = kEnemyID, .legionID = 900, .hostile = true, .fortHealthPercent = 50};
    standBefore(enemy, ownTown, now);
    places.legions = {enemy};
    EXPECT_EQ(findBesiegedPlace(user(), now), ownTown);
    places.legions.front().fortHealthPercent = 0;
    EXPECT_EQ(findBesiegedPlace(user(), now), -1) << "it has been beaten";
    // Copied from the local `enemy`, which still has its health, as only the copy in `places` was
    // beaten. The guard thus stands at the same town and differs in its ID and in not being
    // hostile.
    Legion guard = enemy;
    guard.legionID = 901;
    guard.hostile = false;
    places.legions = {enemy, guard};
    EXPECT_EQ(findBesiegedPlace(user(), now), -1);

    // Raiders outside the city are reported to its residents, because a guard can keep them out.
    places.at(shard->ShardID).residents = {{.userID = user().userID}};
    Legion raider = enemy;
    standBefore(raider, shard->ShardID, now);
    places.legions = {raider};
    EXPECT_EQ(findBesiegedPlace(user(), now), shard->ShardID);
    EXPECT_EQ(explainSiege(user(), shard->ShardID, now), Loc::Battles::key_GuardYourCity());

    Legion& own = user().Player::legions.emplace_back();
    own.legionID = 902;
    own.fortHealthPercent = 100;
    // Being in the town is not the same as standing before it: a legion guards only from outside.
    // The three explanations below follow its state: inside, standing before the town with health,
    // and standing there beaten.
    own.currentShard = ownTown;
    places.legions = {enemy};
    EXPECT_EQ(explainSiege(user(), ownTown, now), Loc::EmpireMap::key_LegionInsideGuardsNothing());
    EXPECT_EQ(describeThreat(user(), ownTown, now), Loc::EmpireMap::key_LegionInsideGuardsNothing());
    EXPECT_FALSE(shouldAdviseGuard(user(), ownTown, now)) << "the threat is described instead";
    standBefore(own, ownTown, now);
    EXPECT_EQ(explainSiege(user(), ownTown, now), Loc::Battles::key_HoldYourPlace());
    own.fortHealthPercent = 0;
    EXPECT_EQ(explainSiege(user(), ownTown, now), Loc::EmpireMap::key_BeatenLegionGuardsNothing());
    EXPECT_EQ(describeThreat(user(), ownTown, now), Loc::EmpireMap::key_BeatenLegionGuardsNothing());
    EXPECT_FALSE(shouldAdviseGuard(user(), ownTown, now)) << "a legion is there already";
}

TEST_F(HudTest, collectingIsPredictedOrExplained)
{
    auto forumBuilding = *shard->getBuildingPtr(forumID());
    CreateWorkerCommandParams taxes = CreateWorkerCommand::orderToCollect(forumBuilding, Commodities::fakeCoin);
    // The taxes are collected from the forum and brought to the same forum, so this order needs no
    // road.
    taxes.homeBuildingID = forumID();
    const struct {
        int tax;  // in thousandths of a coin
        // The first case has an empty treasury and 70'999 thousandths of tax, of which the 70
        // whole coins are collected. In the second a huge balance leaves no room, so there is a
        // refusal and the amount is 0.
        double coins;
        Collecting expected;  // the refusal, the amount, and the command points
    } cases[] = {
        {70'999, 0, {"", 70, 0}},
        {70'999, 1e9, {"Your treasury is full. Spend some denarii first.", 0, 0}},
    };
    for (const auto& [tax, coins, expected] : cases) {
        forumBuilding.set_B4_Stored_Forum_Tax(tax);
        user().coinBase = coins;
        const Collecting yield = previewCollecting(*shard, user(), taxes);
        EXPECT_EQ(yield, expected) << yield.refusal << yield.amount;
        EXPECT_EQ(user().coinBase, coins);  // the prediction changes nothing
    }

    const PlayerID player = shard->findPlayer(user().userID);
    // Both wells lack a road to the forum, but the explanation depends on the owner: the general
    // one for the player's own well, another for a neighbour's. The next player ID stands for the
    // neighbour.
    for (const auto& [owner, refusal] :
         {std::pair(player, explainRefusal(ErrorCodes::ERROR_CODE_CREATE_WORKER_COMMAND__NO_ROAD_ROUTE)),
          {PlayerID(toInt(player) + 1), Loc::SuburbPanel::key_NoRoadToNeighbour()}}) {
        Building well = addBuilding(*shard, findFreeBuilding(*shard), buildingTypes::Well, {2, 2}, /*rank=*/1, owner);
        // There is something to collect, so an empty well can't be the cause of the refusal.
        well.set_storedCommodities(20'000);
        const auto request = CreateWorkerCommand::orderToCollect(well, Commodities::Water);
        EXPECT_EQ(previewCollecting(*shard, user(), request).refusal, refusal);
    }

    // Goods need command points and a road, prestige needs neither.
    CityViewer viewer{.player = shard->findPlayer(user().userID)};
    TileSpriteData bubble{.buildingID = forumBuilding.buildingID, .commodityType = Commodities::Water};
    const auto canCollect = [&] { return isCollectable(bubble, *shard, user(), viewer); };
    EXPECT_TRUE(canCollect());
    const double points = user().CommandPoints();
    // Spending all but one point works for any starting balance. The points are given back
    // afterwards, so the next refusal is due to the road alone.
    user().spendCommandPoints(points - 1);  // one is left; to collect from a forum takes at least two
    EXPECT_FALSE(canCollect());
    user().commandPointBase += points;
    EXPECT_TRUE(canCollect());
    // The road is asked through a callback, which can be replaced here without changing the city.
    viewer.hasRoad = [](int) { return false; };
    EXPECT_FALSE(canCollect());
    bubble.commodityType = Commodities::Prestige;
    EXPECT_TRUE(canCollect());

    EXPECT_EQ(numFlyingSprites(3, /*isOwnGround=*/false), 6);   // three to each of two forums
    // On a neighbour's ground the number is doubled for the two forums and then limited: 3 gives
    // 6, while 7 would give 14 and is cut to 10. On the own ground 7 stays 7, and even an amount
    // of 0 sends one sprite.
    EXPECT_EQ(numFlyingSprites(7, /*isOwnGround=*/false), 10);  // the most that fly
    EXPECT_EQ(numFlyingSprites(7, /*isOwnGround=*/true), 7);
    EXPECT_EQ(numFlyingSprites(0, /*isOwnGround=*/true), 1);
}

TEST_F(HudTest, collectionsOfNeighboursAreReportedAtTheirEnd)
{
    const int64_t brunosID = world.addPlayer("Bruno").userID;
    Shard& city = world.firstCity();
    NeighboursVisits visits;
    // A visit is over when an update brings no new collections, so each call of this helper
    // matters, even one whose result is only checked to be empty.
    const auto findVisitAfterUpdate = [&] {
        tick();
        return visits.findFinished(*client.shards.playingShard(), user().userID);
    };
    // A collection is recorded twice, in the history with the neighbour's name and in the totals
    // of the player's slot. Both have to be written, because the report gives names as well as
    // amounts.
    const auto collectAsBruno = [&](Commodities goods, int amount) {
        addCollectionHistory(city, city.findPlayer(brunosID), goods, amount, city.findPlayer(user().userID));
        addCollectionsByOthers(*city.getUserShardResources(user().userID), goods, amount);
    };
    // The first update only sets the starting point, so these 40 are missing from the amounts
    // below: the report has 30 of water, not 70.
    collectAsBruno(Commodities::Water, 40);
    EXPECT_FALSE(findVisitAfterUpdate()) << "collected before the login";
    collectAsBruno(Commodities::Water, 30);
    EXPECT_FALSE(findVisitAfterUpdate()) << "the neighbour may still be collecting";
    collectAsBruno(Commodities::Wood, 5);
    EXPECT_FALSE(findVisitAfterUpdate());
    // Nothing was collected since the last update, which ends the visit. Water and wood from two
    // updates come in one report, and the update after it must not repeat them.
    const auto visit = findVisitAfterUpdate();
    ASSERT_TRUE(visit);
    EXPECT_THAT(visit->names, ElementsAre("Bruno"));
    const std::vector<std::pair<Commodities, int>> goods{{Commodities::Water, 30}, {Commodities::Wood, 5}};
    EXPECT_THAT(visit->goods, testing::UnorderedElementsAreArray(goods));
    EXPECT_FALSE(findVisitAfterUpdate());

    // The end of the day completes a visit, too.
    collectAsBruno(Commodities::Water, 7);
    EXPECT_FALSE(findVisitAfterUpdate());
    // The day's totals are closed while the visit is still open. The very next update has to
    // report the 7, without the quiet update that was needed above, and again only once.
    copyDailyCollectionData(city, city.getUserShardResources(user().userID)->ID);
    const auto last = findVisitAfterUpdate();
    ASSERT_TRUE(last);
    EXPECT_EQ(last->goods.front().second, 7);
    EXPECT_FALSE(findVisitAfterUpdate());
}

}
