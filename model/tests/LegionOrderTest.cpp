/*
 * Checks the orders given to a legion inside a city: where it may walk and at what price, and how
 * it makes room for a building, arrives with its barracks or leaves. Most tests start from a
 * Field, then let plan() or check() judge an order without carrying it out, or let apply() change
 * the city. The marker of a legion and the combat() value of the tile beneath it have to change
 * together: the tile left behind goes back to 0, and the new one refers to the marker. The last
 * test needs no city and only compares Legion records.
 */
#include "model/actions/LegionOrders.h"
#include "model/actions/PlaceBuilding.h"
#include "model/actions/Placement.h"
#include "model/actions/SetEntityUnitTarget.h"
#include "model/layer/Combat.h"
#include "model/layer/LayerData.h"
#include "model/rules/Legions.h"
#include "model/tests/city/CityFixture.h"

#include <gtest/gtest.h>

using enum ErrorCodes;

namespace {

constexpr int kBarracks = 20;
// Connects the barracks, the marker and the Legion record of the owner. All three have to use the
// same ID for the legion to be recognized.
constexpr int kLegionID = 7;
constexpr int kSlot = 1;  // of the legion's marker

/// A legion on an open field, with a rock beside it.
struct Field : TestCity {
    Field()
    {
        tile(80, 79).set_type(logicType::Mountain);
        place(buildingTypes::Barracks, {60, 78}, kBarracks);
        getBuildingPtr(kBarracks)->set_B4_LegionID(kLegionID);
        // The marker belongs to nobody at first; tests in which the owner matters call setOwner().
        addArmy(kSlot, entityType::LegionMarker, {80, 80}, PlayerID::Nobody).set_E4_LegionOrArmyID(kLegionID);
    }
    // Looks the marker up anew on each call, so it also shows the state after an action has moved
    // or removed it.
    EPtr marker() { return *getEPtr(kSlot); }
    void setOwner(PlayerID player) { marker().set_E2_Player(player); }
    // Only plans the walk. The legion stays at (80, 80), so many targets can be tried one after
    // the other.
    SetEntityUnitTarget::Walk plan(const Player& player, int x, int y)
    {
        const SetEntityUnitTargetParams request{.atX = x, .atY = y, .thisEntityID = marker().entityID()};
        return SetEntityUnitTarget::plan(*this, player, request, data);
    }
    LayerData data;
};

Player ownerOfLegion(double commandPoints)
{
    Player owner;
    owner.userID = 5;
    owner.commandPointBase = commandPoints;
    owner.legions.emplace_back().legionID = kLegionID;
    return owner;
}

TEST(LegionOrder, costsAVisitorAPointForTwoSteps)
{
    Field field;
    field.setOwner(PlayerID::Visitor);
    const Player visitor = ownerOfLegion(/*commandPoints=*/3);
    // Steps are tiles minus one, and half of them are paid, rounded up. To (85, 80) it's 5 steps
    // for 3 points, just what the visitor has. To (84, 82) it's 4 steps for 2 points, since
    // diagonal steps cover both directions. To (87, 80) it's 7 steps for 4 points, one too many.
    const struct {
        int x;
        int y;
        ErrorCodes refusal;
        size_t tiles;  // with the one that the legion stands on; 0 = isn't checked
        int points;
    } cases[] = {
        {85, 80, kAccepted, 6, 3},
        {84, 82, kAccepted, 5, 2},
        {87, 80, ERROR_CODE_SET_ENTITY_UNIT_TARGET__NOT_ENOUGH_COMMAND_POINTS, 8, 4},  // the way is shown nevertheless
        {80, 79, ERROR_CODE_SET_ENTITY_UNIT_TARGET__INVALID_TARGET_LOCATION, 0, 0},
        {80, 80, ERROR_CODE_SET_ENTITY_UNIT_TARGET__ALREADY_AT_TARGET, 0, 0},
        {101, 80, ERROR_CODE_SET_ENTITY_UNIT_TARGET__INVALID_TARGET_LOCATION, 0, 0},  // twenty steps at most
        {SetEntityUnitTarget::kGoHome, 0, ERROR_CODE_SET_ENTITY_UNIT_TARGET__NO_HOME_BUILDING, 0, 0},
    };
    for (const auto& [x, y, refusal, tiles, points] : cases) {
        const auto walk = field.plan(visitor, x, y);
        EXPECT_EQ(walk.refusal, refusal) << x << ' ' << y;
        EXPECT_EQ(walk.commandPoints, points) << x << ' ' << y;
        if (tiles > 0) {
            ASSERT_EQ(walk.tiles.size(), tiles) << x << ' ' << y;
            EXPECT_EQ(walk.tiles.front(), IPoint(80, 80));
            EXPECT_EQ(walk.tiles.back(), IPoint(x, y));
        }
    }
}

TEST(LegionOrder, keepsAttackersOfACityOnTheDefendersLand)
{
    Field field;
    field.setOwner(PlayerID::Visitor);
    EPtr legion = field.marker();
    const IPoint from(110, 25);
    const IPoint onOwnLand(118, 20);
    const IPoint onNeighboursLand(110, 38);
    moveLegionTo(field, legion, from);
    // These two lines check the layout that the test relies on. If the zones of the city change,
    // it stops here instead of failing with a misleading refusal below.
    ASSERT_EQ(getLimitedZone(field, from), getLimitedZone(field, onOwnLand));
    ASSERT_NE(getLimitedZone(field, from), getLimitedZone(field, onNeighboursLand));
    Player raider = ownerOfLegion(/*commandPoints=*/100);
    constexpr int kDefender = 3;
    constexpr int kNobody = 0;
    // The round without an attack shows that the neighbour's land can be reached, so the refusal
    // in the second round comes from the target of the attack alone.
    for (const bool isAttack : {false, true}) {
        raider.legions.front().cityPlayerTarget = isAttack ? kDefender : kNobody;
        EXPECT_EQ(field.plan(raider, onOwnLand.x, onOwnLand.y).refusal, kAccepted);
        EXPECT_EQ(field.plan(raider, onNeighboursLand.x, onNeighboursLand.y).refusal,
                  isAttack ? ERROR_CODE_SET_ENTITY_UNIT_TARGET__INVALID_TARGET_LOCATION : kAccepted);
    }
}

TEST(LegionOrder, goesHomeWhenAHouseIsBuiltWhereItStands)
{
    for (const bool hasBarracks : {true, false}) {
        Field field;
        const PlayerID player{5};
        field.setOwner(player);
        // In the second round the barracks belong to player 6, so the legion can't go there and
        // has to fall back on its owner's forum.
        field.getBuildingPtr(kBarracks)->set_Player(hasBarracks ? player : PlayerID(6));
        field.place(buildingTypes::Forum, {70, 90}, 3, player);
        field.place(buildingTypes::House, {79, 79}, 21);
        // The cleared square covers 79 to 81 in both directions, and the legion stands in it at
        // (80, 80).
        clearOfLegions(field, {79, 79}, 3);
        const IPoint position = tileOf(field.marker());
        const IPoint yardOfBarracks(62, 80);
        const IPoint middleOfForum(71, 91);
        EXPECT_EQ(position, hasBarracks ? yardOfBarracks : middleOfForum);
        EXPECT_TRUE(field.tile(position).isWalkable());
        EXPECT_EQ(field.tile(80, 80).combat(), 0);
        EXPECT_EQ(field.tile(position).combat(), field.marker().entityID());
    }
}

TEST(LegionOrder, comesWithItsBarracks)
{
    Field field;
    field.marker().set_E2_UID(3);
    Bytes arriving = field.marker().getAsByteArray();
    // EPtr works on the bytes it's given, so the setters below change `arriving`, which is a copy;
    // the marker in the city keeps its values until apply().
    EPtr legion(arriving);
    legion.set_E2_X(90);
    legion.set_E2_TargetX(90);
    legion.set_E2_UID(4);

    PlaceBuilding_ReturnData granted{
        .locationX = 90, .locationY = 90, .type = buildingTypes::Barracks, .buildingID = 30};
    // Likewise writes into the data inside `granted`, so the building is complete without being
    // assigned back.
    Building barracks(granted.buildingData.emplace());
    barracks.set_Type(granted.type);
    barracks.set_X(90);
    barracks.set_Y(90);
    // An entity ID has the UID above the lower 16 bits and the slot in them: 4 << 16 | 1 is
    // 262'145. The old marker has the same slot but UID 3.
    granted.legionEntityID = legion.E2_UID() << 16 | kSlot;  // replaces the previous one
    granted.legionData = arriving;
    PlaceBuilding::apply(field, granted);
    EXPECT_EQ(field.tile(80, 80).combat(), 0);
    // The tile refers to the slot alone, 1, not to the full ID. Only x was changed, so the legion
    // stands at y = 80.
    EXPECT_EQ(field.tile(90, 80).combat(), kSlot);
    EXPECT_TRUE(field.getEPtr(granted.legionEntityID));
}

TEST(LegionOrder, isForLegionsOnly)
{
    Field field;
    Player player = ownerOfLegion(/*commandPoints=*/0);
    // The owner's record has to name this city as the legion's present place. Leaving is accepted
    // with no command points at all, and although the marker belongs to nobody.
    player.legions.front().currentShard = field.ShardID;
    const auto request = LeaveCity::orderTo(field.marker().entityID());
    EXPECT_EQ(LeaveCity::check(field, player, request), kAccepted);
    field.marker().set_E1_Type(entityType::Barbarian);  // barbarian armies have IDs, too
    EXPECT_EQ(LeaveCity::check(field, player, request), ERROR_CODE_SET_ENTITY_UNIT_TARGET__NOT_YOUR_LEGION);
}

TEST(LegionOrder, leadsOutOfTheCity)
{
    Field field;
    // The ID is taken while the marker exists; the second apply() below then names an entity
    // that's gone.
    const SetEntityUnitTarget_ReturnData departure{.entityID = field.marker().entityID(), .leavingShard = true};
    SetEntityUnitTarget::apply(field, departure);
    EXPECT_FALSE(field.marker().exists());
    EXPECT_EQ(field.tile(80, 80).combat(), 0);
    // The client applies a deed again to each update, which may already lack the legion.
    SetEntityUnitTarget::apply(field, departure);
    EXPECT_FALSE(field.marker().exists());
}

TEST(Legions, inBattleReachOnlyEachOther)
{
    const DateTime now{1000};
    const DateTime later{2000};
    Legion ownLegion;
    Legion enemy;
    Legion thirdLegion;
    ownLegion.legionID = 1;
    ownLegion.battleLockTimeout = later;
    enemy.battleLockTimeout = later;
    // Only the enemy names its opponent, legion 1. ownLegion names none, and the attack is allowed
    // all the same, so one side's entry is enough.
    enemy.empireEnemyLegionID = 1;
    const auto canAttack = [now](const Legion& attacker, const Legion& target) {
        return canDoAnythingAgainstLegion(attacker, now, &target);
    };
    EXPECT_TRUE(canAttack(ownLegion, enemy)) << "they fight each other";
    EXPECT_FALSE(canAttack(thirdLegion, enemy)) << "the target is in battle with another legion";
    EXPECT_FALSE(canAttack(ownLegion, thirdLegion)) << "the attacker is in battle with another legion";
    // Without a target, only the attacker's own lock counts.
    EXPECT_TRUE(canDoAnythingAgainstLegion(thirdLegion, now, /*target=*/nullptr)) << "the attacker isn't in battle";
    // The lock ends at the timeout itself, not after it.
    EXPECT_FALSE(isLockedInBattle(ownLegion, later)) << "the battle is over";
}

}
