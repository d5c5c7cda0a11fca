/*
 * Tests the map of Senate seats, its daily prices, what senators may do there and the goods their
 * seats entitle them to. The fixture keeps two players and one Senate that both hold the state of
 * a seat: an action changes the acting player and the Senate, while the other player learns of it
 * through copyFromSenate(). Each action passes a check first and is granted only if that accepts
 * it. Time stands still in the fixture, so tests reset the stored times of earlier actions instead
 * of waiting.
 */
#include "base/Find.h"
#include "model/actions/SenateAction.h"
#include "model/actions/TributeHall.h"
#include "model/politics/SenateStructure.h"
#include "model/politics/Senator.h"
#include "model/rules/GameSettings.h"
#include "model/rules/ResearchQueue.h"

#include <gmock/gmock.h>

using namespace SenateStructure;
using enum ErrorCodes;
using enum SenateActions;
using enum SenateGods;

namespace {

TEST(SenateStructure, leadsFromTheLastRowToTheEmperor)
{
    std::map<SenateSection, int> seats;
    for (const SenateNode& node : getAllUseableNodes()) {
        ++seats[node.sectionInSenate];
        // The first argument of canMoveToNode() is the present seat and the second the goal.
        // Asking with both swapped proves that each link can be used in either direction.
        for (const SenateNode* next : getAllMoveableNodes(&node))
            EXPECT_TRUE(canMoveToNode(next->nodeID, node.nodeID)) << "can't return to " << node.nodeID;
    }
    EXPECT_EQ(seats, (std::map<SenateSection, int>{{SenateSection::innerChamber, 46},
                                                   {SenateSection::upperChamber, 120},
                                                   {SenateSection::lowerChamber, 314}}));
    // For example, 2002 stands for x = 2, y = 1, and the seat at 0, 0 has the number 1.
    const struct {
        int x;
        int y;
        std::vector<int> links;  // numbers of seats: 1000 * x + y + 1
    } cases[] = {{0, 0, {2, 1002, 2002}},
                 {3, 2, {1002, 6004, 7004}},
                 {7, 10, {7010, 8010, 8011, 7012, 8012}},
                 {9, 16, {9016, 8016, 10016, 8017, 10017, 11018, 12018}},
                 {0, 41, {41, 1041, 1042}}};
    for (const auto& [x, y, links] : cases) {
        EXPECT_THAT(partOfEach(getAllMoveableNodes(getNode(x, y)), &SenateNode::nodeID),
                    testing::UnorderedElementsAreArray(links))
            << x << ", " << y;
    }
    // The antechamber leads only into the last row: the row before it is closed to newcomers, and
    // nobody can attack from there.
    EXPECT_TRUE(canMoveToNode(Senate::kInAntechamber, generateNodeID(23, kLastRow)));
    EXPECT_FALSE(canMoveToNode(Senate::kInAntechamber, generateNodeID(11, kLastRow - 1)));
    EXPECT_FALSE(canAttackNode(Senate::kInAntechamber, generateNodeID(23, kLastRow)));
}

TEST(SenateStructure, determinesTheDailyPrice)
{
    // Both prices fit a basic price multiplied by one plus the number of active gods: 150'000 * 3
    // = 450'000 for the Emperor after three days, and 2 * 7 = 14 in the antechamber.
    EXPECT_EQ(calcDailySenatePointCost(EmperorNode, /*inAntechamber=*/false, 3, 2), 450'000)
        << "three days, two active gods";
    EXPECT_EQ(calcDailySenatePointCost(Senate::kInAntechamber, /*inAntechamber=*/true, 0, 6), 14) << "six active gods";
}

/// Two senators, one above the other, on a day ruled by Mars.
struct SenateDeeds : testing::Test {
    // Noon leaves twelve hours until the next midnight, which matters where prices rise with each
    // new day.
    const DateTime now = DateTime::fromText("2030-01-01T12:00:00Z").value();
    MapDefinition map;
    GameSettingsDataCore settings;
    Senate senate;
    Alliances alliances;
    Player anna;
    Player bruno;
    // The seats of Anna and Bruno share a column, with Bruno's one row closer to the Emperor, so
    // they are linked. The free seat lies beside Anna's in the last row, and no test puts a
    // senator there.
    static constexpr int kAnnasSeat = generateNodeID(12, kLastRow);
    static constexpr int kBrunosSeat = generateNodeID(12, kLastRow - 1);
    static constexpr int kFreeSeat = generateNodeID(13, kLastRow);

    // Gives both players more than enough rank, points, coins and research, so that a test can
    // provoke one refusal by lowering a single value. The user IDs are 1 for Anna and 2 for Bruno.
    void SetUp() override
    {
        senate.activeGod = Mars;
        settings.currentEpoch = 1;
        int64_t userID = 0;
        for (Player* player : {&anna, &bruno}) {
            player->userID = ++userID;
            player->rank = 100;
            player->movedFromProtected = true;
            player->senatePointLevel = 1e8;
            player->coinBase = 1e6;
            player->imperialPointsCap = 50;
            grantResearch(*player, Researches::Senate_Politics, 5);
            grantResearch(*player, Researches::Senate_God_Mars_Devotion, 4);
        }
    }
    // Puts a player on a seat directly, without the check and grant of a move. The god and its
    // power are set on the player first and then copied to the Senate, because other senators are
    // compared with the Senate's copy. Reading it back gives the player what follows from the
    // seat.
    void seat(Player& player, int nodeID, int power)
    {
        senate.takeSeat(player.userID, nodeID);
        setGodActive(player, Mars, true);
        setGodPower(player, Mars, power);
        copyToSenate(senate, player, alliances);
        copyFromSenate(senate, player, settings.currentEpoch);
    }
    // Holds the result of the last granted action; a refused one leaves it as it was.
    SenateAction_ReturnData reply;
    // Sends an order through check and, if accepted, through grant, and returns the verdict of the
    // check. It can't set the expected holder of a seat or the expected ruling god, so tests of
    // outdated requests fill in the parameters themselves and call the check directly.
    ErrorCodes act(Player& player, SenateActions action, int target = -1, int data = 0, SenateGods god = Mars)
    {
        SenateActionParams request = SenateAction::orderTo(action, god);
        request.targetNodeID = target;
        request.data = data;
        const Moment moment{now, map, settings};
        const ErrorCodes refusal = SenateAction::check(senate, player, alliances, moment, request);
        if (refusal == kAccepted) SenateAction::grant(senate, player, alliances, moment, request, reply);
        return refusal;
    }
};

TEST_F(SenateDeeds, newSenatorsEnterThroughTheLastRow)
{
    anna.movedFromProtected = false;
    EXPECT_EQ(act(anna, EnterAntechamber), ERROR_CODE_SENATE__MUST_HAVE_LEFT_MAINLAND);
    anna.movedFromProtected = true;
    anna.rank = 39;
    EXPECT_EQ(act(anna, EnterAntechamber), ERROR_CODE_SENATE__RANK_TOO_LOW);
    anna.rank = 40;
    // Entering without an active god costs 2 points a day and 10'000 units make a point, so 1.5
    // points are too few. The 3.5 points given next are enough to enter, but not for a seat once
    // Mars is active.
    anna.senatePointLevel = 15'000;  // a point and a half
    EXPECT_EQ(act(anna, EnterAntechamber), ERROR_CODE_SENATE__NOT_ENOUGH_SENATE_POINTS);
    anna.senatePointLevel = 35'000;
    EXPECT_EQ(act(anna, Move, kAnnasSeat), ERROR_CODE_SENATE__NOT_IN_SENATE);
    EXPECT_EQ(act(anna, EnterAntechamber), kAccepted);
    EXPECT_EQ(act(anna, EnterAntechamber), ERROR_CODE_SENATE__ALREADY_IN_SENATE);
    EXPECT_EQ(act(anna, Move, kBrunosSeat), ERROR_CODE_SENATE__ILLEGAL_MOVE);
    EXPECT_EQ(act(anna, ActivateGod, -1, 0, Jupiter), ERROR_CODE_SENATE__GOD_NOT_RESEARCHED);
    EXPECT_EQ(act(anna, ActivateGod), kAccepted);
    EXPECT_EQ(GetSenatePointsPerDay(senate, anna), 4) << "an active god doubles the cost";

    seat(bruno, kAnnasSeat, 1);  // Bruno is faster than Anna
    EXPECT_EQ(act(anna, Move, kFreeSeat), ERROR_CODE_SENATE__NOT_ENOUGH_SENATE_POINTS)
        << "an active god increases the cost of each seat";
    anna.senatePointLevel = 1e6;
    EXPECT_EQ(act(anna, Move, kAnnasSeat), ERROR_CODE_SENATE__NOT_ENOUGH_POWER_FOR_MOVE);
    // Two beats Bruno's power of 1. The value is set on Anna alone, since the check takes the
    // power of the acting player from the player.
    setGodPower(anna, Mars, 2);
    constexpr int64_t kNobody = -1;
    const SenateActionParams outdatedMove{.senateAction = Move, .targetNodeID = kAnnasSeat, .targetUserID = kNobody};
    EXPECT_EQ(SenateAction::check(senate, anna, alliances, {now, map, settings}, outdatedMove),
              ERROR_CODE_SENATE__TARGET_EMPTY)
        << "the request expects an empty seat, but Bruno has taken it";
    EXPECT_EQ(act(anna, Move, kAnnasSeat), kAccepted);
    EXPECT_EQ(senate.seatOf(anna.userID), kAnnasSeat);
    // Anna came from the antechamber and had no seat to leave to Bruno, so he is out of the
    // Senate. In the next test the mover has a seat, and the two change places.
    EXPECT_EQ(senate.seatOf(bruno.userID), Senate::kNotInSenate);
    EXPECT_EQ(senate.news.back().type, ReportTypes::Senate_Removed_Moved);
    EXPECT_EQ(act(anna, Move, kFreeSeat), ERROR_CODE_SENATE__ACTION_NOT_READY) << "once a day";
    // Bruno's own data still shows an active god until it is refreshed from the Senate.
    copyFromSenate(senate, bruno, settings.currentEpoch);
    EXPECT_EQ(numActiveGods(bruno), 0);
}

TEST_F(SenateDeeds, senatorsDisplaceAttackAndSupportEachOther)
{
    seat(anna, kAnnasSeat, 12);
    seat(bruno, kBrunosSeat, 15);
    // Clears the time of Anna's last action, because the clock doesn't advance. Without this, the
    // next order would be refused as not ready before the rule under test is reached.
    const auto waitForNextAction = [this] { anna.senate.lastActionTime = {}; };
    EXPECT_EQ(act(anna, Move, kBrunosSeat), ERROR_CODE_SENATE__NOT_ENOUGH_POWER_FOR_MOVE);
    EXPECT_EQ(act(anna, Attack, kFreeSeat), ERROR_CODE_SENATE__TARGET_EMPTY);
    EXPECT_EQ(act(anna, Attack, EmperorNode), ERROR_CODE_SENATE__ILLEGAL_ATTACK_TARGET);
    // She has a power of 12 and can't give 13.
    EXPECT_EQ(act(anna, Donate, kBrunosSeat, 13), ERROR_CODE_SENATE__NOT_ENOUGH_POWER_FOR_DONATE);

    // Anna's request names Carla, but the seat is Bruno's.
    constexpr int64_t kCarla = 3;
    SenateActionParams outdated{.targetNodeID = kBrunosSeat, .data = 1, .targetUserID = kCarla};
    for (const SenateActions action : {Donate, Attack}) {
        outdated.senateAction = action;
        EXPECT_EQ(SenateAction::check(senate, anna, alliances, {now, map, settings}, outdated),
                  ERROR_CODE_SENATE__TARGET_EMPTY);
    }

    // Anna decided before midnight, when Venus was active.
    outdated.targetUserID = bruno.userID;
    outdated.rulingGod = Venus;
    for (const SenateActions action : {Donate, Attack}) {
        outdated.senateAction = action;
        EXPECT_EQ(SenateAction::check(senate, anna, alliances, {now, map, settings}, outdated),
                  ERROR_CODE_GENERIC_MISMATCHED_VALUES);
    }

    // Bruno can have a power of twenty with this god at most.
    EXPECT_EQ(act(anna, Donate, kBrunosSeat, 8), kAccepted);
    // Of the 8 offered, only 5 fit, because 15 + 5 reaches the limit of 20. Anna pays just what
    // was taken and keeps 12 - 5 = 7.
    EXPECT_EQ(reply.attackerPower, 7);
    EXPECT_EQ(reply.defenderPower, 20);
    waitForNextAction();
    EXPECT_EQ(act(anna, Donate, kBrunosSeat, 1), ERROR_CODE_SENATE__NOT_ROOM_FOR_POWER);
    EXPECT_EQ(act(anna, Attack, kBrunosSeat), kAccepted);
    // An attack spends all the power of the attacker and takes the same amount from the target:
    // Anna's 7 are gone, and Bruno's 20 become 13.
    EXPECT_EQ(getActivePower(anna, Mars), 0);
    copyFromSenate(senate, bruno, settings.currentEpoch);
    EXPECT_EQ(getActivePower(bruno, Mars), 13);
    waitForNextAction();
    EXPECT_EQ(act(anna, Attack, kBrunosSeat), ERROR_CODE_SENATE__NO_POWER);

    // The former holder moves to the other senator's seat.
    setGodPower(anna, Mars, 14);
    EXPECT_EQ(act(anna, Move, kBrunosSeat), kAccepted);
    EXPECT_EQ(senate.seatOf(anna.userID), kBrunosSeat);
    EXPECT_EQ(senate.seatOf(bruno.userID), kAnnasSeat);
    // The power moves along with its owner, so the Senate now lists Bruno's 13 at Anna's former
    // seat.
    EXPECT_EQ(senate.find(kAnnasSeat)->power, 13);
}

TEST_F(SenateDeeds, donationsAreKeptUntilTheGodIsActive)
{
    seat(anna, kAnnasSeat, 12);
    seat(bruno, kBrunosSeat, 0);
    setGodActive(bruno, Mars, false);
    EXPECT_EQ(act(anna, Donate, kBrunosSeat, 10), kAccepted);
    copyFromSenate(senate, bruno, settings.currentEpoch);
    EXPECT_EQ(act(bruno, ActivateGod), kAccepted);
    // The power of 0 he was seated with plus the 10 given. Power counts as active only while its
    // god is, hence the 0 after the deactivation below.
    EXPECT_EQ(getActivePower(bruno, Mars), 10);
    EXPECT_EQ(act(bruno, DeactivateGod), kAccepted);
    EXPECT_EQ(getActivePower(bruno, Mars), 0);
}

TEST_F(SenateDeeds, bribesCostCoinsAndSeatsYieldImperialPoints)
{
    seat(anna, kAnnasSeat, 12);
    EXPECT_EQ(act(anna, Bribe), ERROR_CODE_SENATE__ILLEGAL_ACTION);
    grantResearch(anna, Researches::Senate_Bribery, 1);
    // The limit of 20 leaves room for 20 - 12 = 8, and the bribe below has to deliver just that.
    EXPECT_EQ(bribeBenefit(senate, anna, alliances), 8) << "the panel promises this benefit";
    anna.coinBase = 49'999;
    EXPECT_EQ(act(anna, Bribe), ERROR_CODE_SENATE__NOT_ENOUGH_DENARII);
    anna.coinBase = 50'000;
    EXPECT_EQ(act(anna, Bribe), kAccepted) << "the price may take all";
    EXPECT_EQ(getActivePower(anna, Mars), 20) << "limited by the maximum power";
    EXPECT_EQ(anna.coinBase, 0);
    EXPECT_EQ(act(anna, Bribe), ERROR_CODE_SENATE__BRIBERY_ACTION_NOT_READY);
    // Bribes have a waiting time of their own, apart from lastActionTime. It is reset so that the
    // full power becomes the reason for the refusal.
    anna.senate.lastBribeDateTime = {};
    EXPECT_EQ(act(anna, Bribe), ERROR_CODE_SENATE__NOT_ROOM_FOR_POWER) << "would have no effect";

    EXPECT_EQ(act(anna, CollectImperialPoints), ERROR_CODE_SENATE__NO_IP_TO_COLLECT);
    // Three days are enough to fill the store of the seat up to its cap, as the comparison below
    // shows.
    anna.growPoints(3 * 24h);
    const double yielded = anna.senateImperialPointsBase;
    EXPECT_GT(yielded, 0);
    EXPECT_EQ(yielded, anna.senateImperialPointsCap);
    // Leaves room for half of the yield only. Collecting then fills the player's points to the
    // cap, which is why the next attempt finds no room.
    anna.imperialPointsBase = anna.imperialPointsCap - yielded / 2;
    EXPECT_EQ(act(anna, CollectImperialPoints), kAccepted);
    EXPECT_DOUBLE_EQ(anna.senateImperialPointsBase, yielded / 2) << "the rest isn't lost";
    EXPECT_EQ(act(anna, CollectImperialPoints), ERROR_CODE_SENATE__NO_ROOM_FOR_IP);
    // Leaving discards the half that wasn't collected, together with the rate and the active gods.
    EXPECT_EQ(act(anna, Leave), kAccepted);
    EXPECT_EQ(anna.senateImperialPointsBase, 0);
    EXPECT_EQ(anna.senateImperialPointsRate, 0);
    EXPECT_EQ(numActiveGods(anna), 0);
}

// Compares countPaidHours() with a simulation that pays hour by hour and raises the price at
// midnight where it has to rise.
TEST_F(SenateDeeds, pointsLastShorterIfTheSeatsPriceRises)
{
    // Seats in the circle cost more every day, those in the last row don't.
    const int seatInCircle = getNode(EmperorNode)->moveDownNodes.front();
    const int seatInLastRow = generateNodeID(0, kLastRow);
    for (const int seatID : {seatInCircle, seatInLastRow}) {
        seat(anna, seatID, 10);
        // Enough for fifteen and a half days at the present price
        anna.senatePointLevel = 15.5 * GetSenatePointsPerDay(senate, anna) * GameSettings::senatePointMultiplier;
        // This must come before the loop, which changes daysInCircle and with it the price that
        // the count starts from.
        const int64_t countedHours = countPaidHours(senate, anna, now);
        // Asks for the price at each call, so an increase at midnight applies from the next hour
        // on.
        const auto pricePerHour = [&] {
            return GetSenatePointsPerDay(senate, anna) * double(GameSettings::senatePointMultiplier) / 24;
        };
        int64_t paidHours = 0;
        double points = anna.senatePointLevel;
        DateTime time = now;
        // The small tolerance keeps rounding errors of the many subtractions from costing the last
        // hour that can be paid.
        while (points >= pricePerHour() - 1e-6) {
            points -= pricePerHour();
            time += 1h;
            ++paidHours;
            // True only in the first hour after midnight, thus once a day; starting at noon, that
            // is first the case after twelve paid hours.
            const bool isNewDay = time.sinceYearOne() % 24h < 1h;
            if (isNewDay && seatID == seatInCircle) ++senate.find(seatID)->daysInCircle;
        }
        EXPECT_EQ(countedHours, paidHours);
        // At a constant price the points last 15.5 * 24 = 372 hours, above the limit of 360. In
        // the circle the rising price has to bring them below it.
        const bool lastsAtPresentPrice = countedHours >= 15 * 24;
        EXPECT_EQ(lastsAtPresentPrice, seatID == seatInLastRow);
    }
}

TEST(TributeHall, deliversAsMuchAsFitsIn)
{
    MapDefinition map;
    GameSettingsDataCore settings;
    settings.TributeHall_Slot_Commodity[1] = Commodities::Wood;
    settings.TributeHall_Slot_CurrentAmount[1] = 500;
    const Moment moment{.now = DateTime::fromUnixSeconds(1000), .map = map, .settings = settings};
    Senate senate;
    Player anna;
    anna.userID = 1;
    // The waiting time ends exactly now, which already counts as ready.
    anna.tribute.nextCollectionTime = moment.now;
    Store store;
    store.commodityCaps.assign(kNumCommodities, 300);
    CollectTribute::Params request{.slot = 1};
    EXPECT_EQ(CollectTribute::check(senate, anna, store, moment, request),
              ERROR_CODE__TRIBUTEHALL_COLLECTCOMMODITIES__NO_PERMISSION);
    senate.takeSeat(anna.userID, generateNodeID(5, kLastRow));
    request.commodity = Commodities::Fish;
    EXPECT_EQ(CollectTribute::check(senate, anna, store, moment, request), ERROR_CODE_GENERIC_MISMATCHED_VALUES)
        << "at midnight the shelf was filled with other goods";
    request.commodity = Commodities::Wood;
    ASSERT_EQ(CollectTribute::check(senate, anna, store, moment, request), kAccepted);
    CollectTribute::ReturnData reply;
    CollectTribute::grant(anna, store, moment, request, reply);
    // The slot offers 500, but the empty store holds at most 300 of each commodity.
    EXPECT_EQ(reply.amount, 300);
    EXPECT_EQ(store.amountOf(Commodities::Wood), 300);
    // The store is full as well, yet the waiting time started by the first collection is what gets
    // reported.
    EXPECT_EQ(CollectTribute::check(senate, anna, store, moment, request),
              ERROR_CODE__TRIBUTEHALL_COLLECTCOMMODITIES__NOT_READY);
}

}
