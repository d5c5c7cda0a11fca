/*
 * Decides which prizes a legion can win in a city, and whether it can attack there at all. A prize
 * is one number that can include a choice: prizeOf() adds a house bracket or a commodity to a base
 * value, and houseBracketOf() and commodityOf() take it out again, so both directions must use the
 * same bases. isCityAttackPrizeValid() compares that choice with the research level, while
 * canAttackCity() looks at the legion, the city and its defenders.
 */
#include "battle/forts/CityAttackPrizes.h"

#include "base/Find.h"
#include "model/empire/Reach.h"
#include "model/rules/CityAttackRules.h"
#include "model/rules/EconomyEnums.h"
#include "model/rules/Legions.h"
#include "model/rules/ResearchRules.h"
#include "model/rules/ShardIdentifier.h"

namespace battle {
namespace {

using Reason = ReasonWhyCityAttackTypeIsInvalid;

bool isBuilding(CityAttackPrizeTypes prize)
{
    return isBetween(prize, CityAttackPrizeTypes::CaptureBuilding, CityAttackPrizeTypes::CaptureBuilding_7);
}

}

bool isCityAttackPrizeValid(CityAttackPrizeTypes prize, const CityAttack& attack, bool skipPillageCommodityCheck,
                            Reason& reasonWhyInvalid)
{
    const bool isChoiceNeeded = !skipPillageCommodityCheck;  // of one house or one kind of goods
    // Returns false so that a check can be joined to its refusal with a logical or. Refusals that
    // don't use it leave reasonWhyInvalid as it was, so callers should set it beforehand.
    const auto refuse = [&](Reason reason) {
        reasonWhyInvalid = reason;
        return false;
    };
    const Researches research = getResearchForPrize(prize);
    const int level = getResearchLevel(attack.researches, research);
    const auto checkResearch = [&] {
        return isResearchTypeResearched(attack.researches, research) || refuse(Reason::research);
    };

    if (prize == CityAttackPrizeTypes::Glory || prize == CityAttackPrizeTypes::ImperialPoints) return checkResearch();
    if (prize == CityAttackPrizeTypes::Raze) return refuse(Reason::none);  // never possible
    if (prize == CityAttackPrizeTypes::Occupy) {
        if (attack.provinceLevel < kLowestCaptureLevel) return refuse(Reason::provincelevel);
        if (!attack.legionsCityCanMoveHere) return refuse(Reason::LegionsCityCantMoveHere);
        return checkResearch();
    }
    if (isBuilding(prize)) {
        // CaptureBuilding itself names no house; it can pass only if skipPillageCommodityCheck is
        // set, which therefore covers houses, too.
        const bool isHouseChosen = prize != CityAttackPrizeTypes::CaptureBuilding;
        if (!isHouseChosen && isChoiceNeeded) return false;
        if (attack.provinceLevel < kLowestCaptureLevel || attack.homeCityType < kLowestHomeType)
            return refuse(Reason::provincelevel);
        if (!checkResearch()) return false;
        // Bracket 2 needs a research level for which getCaptureBuildingCaptureLevel() returns at
        // least 2.
        if (houseBracketOf(prize) > getCaptureBuildingCaptureLevel(level)) return refuse(Reason::research);
        // Strictly less, because the new house needs a place as well: with room for three, two
        // captured houses are fine but three are not.
        return attack.numVaultedBuildings < GetNumCapturedBuildingsCanSaveInVault(level) ||
               refuse(Reason::noVaultSpace);
    }
    if (prize >= CityAttackPrizeTypes::Pillage) {
        if (!checkResearch()) return false;
        // The goods may also be those of a lower level, as the list includes all previous ones.
        return !isChoiceNeeded ||
               contains(getCityAttackPillageCommodities(level, /*includeAllPrevious=*/true), commodityOf(prize));
    }
    return false;
}

CityAttackPrizeTypes prizeOf(CityAttackPrizeTypes type, int houseBracket, Commodities commodity)
{
    if (type == CityAttackPrizeTypes::CaptureBuilding)
        return CityAttackPrizeTypes(toInt(CityAttackPrizeTypes::CaptureBuilding_1) + houseBracket);
    if (type == CityAttackPrizeTypes::Pillage)
        return CityAttackPrizeTypes(toInt(CityAttackPrizeTypes::Pillage) + toInt(commodity));
    return type;
}

int houseBracketOf(CityAttackPrizeTypes prize)
{
    // CaptureBuilding_1 has bracket 0, and -1 means that the prize is no building.
    return isBuilding(prize) ? toInt(prize) - toInt(CityAttackPrizeTypes::CaptureBuilding_1) : -1;
}

Commodities commodityOf(CityAttackPrizeTypes prize)
{
    return prize > CityAttackPrizeTypes::Pillage ? Commodities(toInt(prize) - toInt(CityAttackPrizeTypes::Pillage))
                                                 : Commodities::nothing;
}

static ErrorCodes checkSiege(const Player& player, const Places& places, const Legion& legion, DateTime now)
{
    using enum ErrorCodes;
    const int64_t city = legion.destShard;
    if (legion.UserID != player.userID || !Places::standsAt(legion, city, now) || !legion.hostile || !isAlive(legion))
        return ERROR_CODE_PRE_ATTACK_CITY__INVALID_LEGION;
    // A city in which the player lives can't be attacked, even if others live there, too.
    const bool hasOtherResidents = places.isInhabited(city) && !places.livesIn(player.userID, city);
    return ShardIdentifier::isPlayerShard(city) && hasOtherResidents ? kAccepted
                                                                     : ERROR_CODE_PRE_ATTACK_CITY__CANT_ATTACK_CITY;
}

ErrorCodes canAttackCity(const Player& player, const Places& places, const Legion* legion, int64_t city, DateTime now)
{
    // Null has to be ruled out before checkSiege(), which takes a reference and examines the
    // legion's destination instead of the requested city.
    if (!legion || legion->destShard != city) return ErrorCodes::ERROR_CODE_PRE_ATTACK_CITY__INVALID_LEGION;
    const ErrorCodes refusal = checkSiege(player, places, *legion, now);
    // Guarded cities are refused with the same code as defended towns.
    return refusal == kAccepted && describeLegionsAt(places, player.userID, {}, city, now).hasDefenders
               ? ErrorCodes::ERROR_CODE_ATTEMPT_TOWN_CAPTURE__DEFENDED
               : refusal;
}

}
