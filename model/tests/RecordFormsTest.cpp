/*
 * Turns armies and shields into bytes and back, demands equal results, and then feeds the readers
 * cut or altered bytes. Armies are also used further: their damage is exported as one flat list
 * and applied to a fresh copy, and their cohorts become a legion whose size depends on a rank. The
 * three army tests start from smallArmy(), so a change to its buildings, cohorts or percentages
 * also changes the sizes and ratios they expect.
 */
#include "base/Find.h"
#include "base/tests/Flipped.h"
#include "model/records/ArmyBytes.h"
#include "model/records/ShieldBytes.h"
#include "model/rules/Legions.h"
#include "model/rules/ShieldUnlocks.h"

#include <gmock/gmock.h>

#include <algorithm>
#include <random>

namespace {

ShardArmy_Army smallArmy()
{
    ShardArmy_Army army{.armyID = 7,
                        .shardID = int64_t{1} << 50,
                        .buildings_Type = Bytes{200, 203},
                        .buildings_X = Bytes{1, 2},
                        .buildings_Y = Bytes{3, 4},
                        .buildings_Damage = Bytes{0, 30},
                        .buildings_levels = Bytes{5, 6}};
    // The cohorts start as equal copies without damage. The first stays so, the second is damaged
    // in part and the third completely, which covers the three states a cohort can be in.
    const ShardArmy_Cohorts cohort{.type = uint8_t(eTroopType::germanicRabble), .level = 3};
    army.cohorts = std::vector(3, cohort);
    (*army.cohorts)[1].damage = Bytes{0, 50, 100, 0};  // percent, of each of the four troops
    (*army.cohorts)[2].damage = Bytes(kTroopsWithDamage, kFullDamage);
    return army;
}

TEST(RecordForms, armiesSurviveARoundTrip)
{
    const ShardArmy_Army army = smallArmy();
    const Bytes bytes = ToArray(army);
    EXPECT_EQ(bytes.size(), 54u);
    const auto decoded = FromArray(bytes);
    ASSERT_TRUE(decoded);
    EXPECT_EQ(toJson(*decoded), toJson(army));
    EXPECT_EQ(decoded->armyMapID, -1);
    // Each proper prefix has to be refused, from no bytes at all up to all but the last one.
    for (size_t length = 0; length < bytes.size(); ++length)
        EXPECT_FALSE(FromArray(std::span(bytes).first(length))) << length;
    // An altered byte may still give a readable army, so no particular result is expected. Calling
    // getHps() on it shows that decoded values can be used without a crash.
    for (size_t i = 0; i < bytes.size(); ++i)
        if (const auto result = FromArray(flipped(bytes, i))) (void)getHps(*result);
    EXPECT_EQ(ToArray(ShardArmy_Army()).size(), 17u);
}

TEST(RecordForms, damageIsAppliedToAnotherArmy)
{
    ShardArmy_Army army = smallArmy();
    const ArmyHps hps = getHps(army);
    // The first cohort counts as 4 whole troops, the second as 1 + 0.5 + 0 + 1 = 2.5 and the third
    // as 0.
    EXPECT_FLOAT_EQ(hps.current / hps.maximum, (4 + 2.5f + 0) / 12);  // of twelve troops in three cohorts

    const auto damage = getInvasionDamage(army);
    constexpr size_t kNumDamages = 2 + 3 * 4;  // of the buildings and of the troops in the cohorts
    ASSERT_EQ(damage->size(), kNumDamages);
    ShardArmy_Army fresh = smallArmy();
    applyInvasionDamage(fresh, Bytes(kNumDamages));
    EXPECT_FALSE(isDamaged(fresh) || getInvasionDamage(fresh));
    // This has to run while the army is still undamaged: if a list with one value too many were
    // applied even in part, isDamaged() would reveal it.
    applyInvasionDamage(fresh, Bytes(kNumDamages + 1, 1));  // doesn't match the army
    EXPECT_FALSE(isDamaged(fresh));
    applyInvasionDamage(fresh, *damage);
    EXPECT_EQ(toJson(fresh), toJson(army));
}

TEST(RecordForms, rankLimitsTheNumberOfCohorts)
{
    ShardArmy_Army army = smallArmy();
    army.cohorts = std::vector(5, (*army.cohorts)[0]);
    std::mt19937 random(1);
    const struct {
        int rank;
        std::vector<int64_t> cohorts;  // that attack, by their place in the army
    } cases[] = {{5, {0, 2, 4}}, {100, {0, 1, 3, 4}}, {200, {0, 1, 2, 3, 4}}};
    for (const auto& [rank, cohorts] : cases) {
        std::vector<int32_t> research;
        const Legion legion = ToLegion(army, research, rank, random);
        // The setupID of a formation is the place of its cohort in the army. The places are sorted
        // because their order in the legion doesn't matter here.
        auto marching = partOfEach(*legion.formations, &Cohort_FormationSetup::setupID);
        std::ranges::sort(marching);
        EXPECT_EQ(marching, cohorts) << rank;
        EXPECT_EQ(research.size(), 20u);
        EXPECT_EQ(research[size_t(eTroopType::romanRabble)], 3) << "the basic type of all rabble";
        EXPECT_EQ(research.back(), 3) << "tactical powers have the average of the known troop levels";
        EXPECT_EQ(research[0], 1) << "no troop has this index";
        EXPECT_EQ(getTroopTotal(legion), int(cohorts.size()) * 4);
    }
}

TEST(RecordForms, sealsSurviveARoundTrip)
{
    ShieldDefinition shield;
    // Surround, its colour (two bytes), background colour (two), number of charges
    EXPECT_THAT(exportToBytes(shield), testing::ElementsAre(1, 1, 0, 2, 0, 0));
    // 1004 is 0x03EC, stored with the low byte first as 0xEC, 3. Negative values take their two's
    // complement, so -1 becomes 0xFF and -3 becomes 0xFD; 90 degrees are halved to 45, or 0x2D.
    ShieldCharge charge{.chargeID = 1004, .colour = 2, .xScaleFlip = -1};
    setRotation(charge, 90);
    charge.xOffset = -3;
    charge.yOffset = 5;
    shield.charges = {charge};
    Bytes bytes = exportToBytes(shield);
    // ID (two bytes), colour (two), flips in x and y, half the rotation, offsets in x and y
    EXPECT_THAT(Bytes(bytes.begin() + 6, bytes.end()), testing::ElementsAre(0xEC, 3, 2, 0, 0xFF, 1, 0x2D, 0xFD, 5));

    ShieldDefinition decoded;
    EXPECT_TRUE(importFromBytes(bytes, decoded));
    EXPECT_EQ(exportToBytes(decoded), bytes);
    bytes[0] = 9;
    bytes[5] = 2;  // a charge that is missing
    EXPECT_FALSE(importFromBytes(bytes, decoded));
    // A failed import can leave its target changed: the new surround and the one complete charge
    // have been stored. Callers must look at the result before they use the shield.
    EXPECT_EQ(decoded.surround, 9);
    EXPECT_EQ(decoded.charges.size(), 1u);
    EXPECT_FALSE(importFromBytes(std::span(bytes).first(5), decoded));

    EXPECT_EQ(GetAvailableShieldSurrounds().size(), 9u);
    EXPECT_EQ(GetAvailableShieldCharges().size(), 21u);
    EXPECT_EQ(GetAvailableShieldColours().size(), 11u);
}

}
