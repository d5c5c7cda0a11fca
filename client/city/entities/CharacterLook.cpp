/*
 * Turns an army entity into the figurine and banner values that the city shows. Entities that are
 * neither legion nor barbarians keep the default look, whose empty figurine marks them as no army;
 * the strength of the others picks one of six figurines.
 */
#include "client/city/entities/CharacterLook.h"

#include "base/Find.h"
#include "base/Share.h"
#include "base/Texts.h"
#include "client/city/SpriteCollectionStringData.h"
#include "model/layer/Combat.h"

#include <array>

int getStrengthBandForArmy(bool isLegion, int size)
{
    // The smallest size for each further figurine
    constexpr std::array<int, 5> kCohorts = {3, 5, 8, 13, 15};
    constexpr std::array<int, 5> kLevels = {10, 16, 21, 36, 48};
    const auto& thresholds = isLegion ? kCohorts : kLevels;
    // Figurine 1 needs no threshold, so each one reached adds one: a legion of 8 cohorts reaches
    // 3, 5 and 8 and gets figurine 4.
    return 1 + countReached(thresholds, size);
}

CharacterLook characterLook(const EPtr& entity, bool isOwn, bool isEnemy, bool isPirate)
{
    CharacterLook look;
    const bool isLegion = ::isLegion(entity);
    const bool isBarbarian = ::isBarbarian(entity);
    if (!isLegion && !isBarbarian) return look;

    const int numCohorts = entity.E1_StrengthBand();   // despite the name of the field
    const int barbarianLevel = entity.E1_level() + 1;  // the field counts from 0
    look.rank = isLegion ? numCohorts : barbarianLevel;
    const int figurine = getStrengthBandForArmy(isLegion, look.rank);
    if (isLegion) look.figurine = "Roman";
    else look.figurine = isPirate ? "ItalianPirates" : "Barbarian";
    look.figurine += "Figurine_" + digits(figurine, 2);
    using enum CharacterLook::Band;
    if (isOwn) look.band = Mine;
    else if (isBarbarian) look.band = Barbarian;
    else look.band = isEnemy ? Enemy : Friend;

    // With a maximum of 0 there is nothing to divide by, and troops stays 1.
    if (entity.E3_Max_HPs() > 0) look.troops = float(shareOf(entity.E3_HPs(), entity.E3_Max_HPs()));
    // A legion can't fight without a fort, so the fort's condition counts.
    look.health = isLegion ? float(shareOf(entity.E1_FortHealthPercent(), 100)) : look.troops;
    // Depends on the order of the values in eStates.
    look.isFighting = isBarbarian && isBetween(entity.E1_State(), eStates::fighting, eStates::attackingLegion);
    return look;
}
