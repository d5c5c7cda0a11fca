/*
 * Holds what the player reads about troops against the rules behind it. The first test takes
 * single values from `troopInfo`, the source of a troop's page. The second reads damage
 * multipliers from the entity parameters, so it fails as soon as they no longer fit the sentence
 * about riders.
 */
#include "base/Find.h"
#include "loc/tests/LoadTexts.h"
#include "loc/texts/Battles.h"
#include "loc/texts/General.h"
#include "model/rules/Troops.h"
#include "screens/army/TroopInfo.h"

#include <gmock/gmock.h>

using Troop = eTroopType;
using enum TroopStatTypes;

namespace {

TEST(Barracks, aPageShowsTheValuesOfTroops)
{
    // The table of cases calls the text functions while it is built, so the texts must be loaded
    // before it.
    loadTexts();
    using namespace Loc::Battles;
    const auto valueOf = [](Troop troop, TroopStatTypes type) -> std::string {
        const TroopInfo info = troopInfo(troop, /*level=*/5);
        // The pointer leads into `info`, which ends with this call, so the value is returned as a
        // copy. A missing stat becomes "not shown", and the table can expect that like a value.
        const auto* stat = findIn(info.stats, type, &TroopInfo::Stat::type);
        return stat ? stat->value : "not shown";
    };
    // The range is shown for all but riders, even if it is 0. `lessEffectiveAgainst` is only shown for riders.
    const struct {
        Troop troop;
        TroopStatTypes type;
        std::string value;
    } cases[] = {
        {Troop::romanHeavyCav, range, "not shown"},
        {Troop::romanHeavyCav, lessEffectiveAgainst, key_WhomRidersHarmLess()},
        {Troop::romanArcher, lessEffectiveAgainst, "not shown"},
        {Troop::romanlegionary, range, Loc::General::key_NA()},
        {Troop::romanSapper, strengths, key_SapperStrengthsValue()},
    };
    for (const auto& [troop, type, value] : cases) EXPECT_EQ(valueOf(troop, type), value) << nameOf(troop);
    // `std::stod` throws if the text doesn't begin with a number, so "not shown" fails here too.
    EXPECT_GT(std::stod(valueOf(Troop::romanArcher, range)), 0);
    EXPECT_THAT(valueOf(Troop::romanVelite, unitDPS), testing::HasSubstr("\n")) << "sword and javelin";
    EXPECT_THAT(valueOf(Troop::romanArcher, unitDPS), testing::HasSubstr("\n")) << "knife and bow";
    EXPECT_EQ(troopInfo(Troop::romanLegate, /*level=*/1).category, eEntType::Infantry);
    EXPECT_GT(troopInfo(Troop::romanArcher, /*level=*/1).maxLevel, 1);
}

TEST(Barracks, ridersAreWeakerAgainstVelitesAndAllInfantryButRabble)  // as key_WhomRidersHarmLess says
{
    for (const Troop rider : {Troop::romanLightCav, Troop::romanHeavyCav}) {
        const auto damageTo = [&](Troop enemy) {
            // The multiplier depends on the enemy's damage category alone; enemies that share a
            // category give the same result.
            const eCategory category = getEntityParameters(enemy, /*level=*/1)->damageCategory;
            return getEntityParameters(rider, /*level=*/1)->getDamageMultiplierFromTargetCategory(category);
        };
        for (const Troop enemy : {Troop::romanVelite, Troop::romanLightInf, Troop::romanlegionary,
                                  Troop::romanPreatorian, Troop::germanicLightInf, Troop::germanicWarrior})
            EXPECT_LE(damageTo(enemy), 0.5f) << nameOf(enemy);
        for (const Troop enemy : {Troop::romanRabble, Troop::romanArcher, Troop::romanSapper, Troop::romanLightCav,
                                  Troop::germanicRabble, Troop::germanicArcher, Troop::germanicChief})
            EXPECT_EQ(damageTo(enemy), 1) << nameOf(enemy);
    }
}

}
