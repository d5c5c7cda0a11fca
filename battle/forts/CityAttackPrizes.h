#pragma once

#include "model/empire/Places.h"
#include "model/records/Research.h"
#include "model/rules/BattleEnums.h"
#include "model/rules/EconomyEnums.h"
#include "model/rules/ErrorCodes.h"
#include "model/rules/Player.h"
#include "model/rules/Relocation.h"
#include "model/rules/ShardTypes.h"

namespace battle {

constexpr int kLowestCaptureLevel = kOuterEmpire;  // of provinces where cities and houses can be captured
constexpr ShardType kLowestHomeType = ShardType::PLAYER_LEVEL_3_OUTER;  // of legions that capture buildings

/// The properties of an attack on which the possible prizes depend.
struct CityAttack {
    int provinceLevel = 0;                     // of the target
    bool legionsCityCanMoveHere = false;       // the player may move here from the legion's home
    int numVaultedBuildings = 0;               // houses captured before that are still in the vault
    ResearchList researches;                   // a view of the player's record
    ShardType homeCityType = kLowestHomeType;  // of the legion's home
};

/// Returns whether a prize is possible. If it isn't, `reasonWhyInvalid` is set to the missing condition. Without a
/// reason to show, it is set to `none` or remains unchanged. An attack has to say which goods or which house it is for.
/// A list of possible prizes doesn't say it, and sets `skipPillageCommodityCheck`.
bool isCityAttackPrizeValid(CityAttackPrizeTypes prize, const CityAttack& attack, bool skipPillageCommodityCheck,
                            ReasonWhyCityAttackTypeIsInvalid& reasonWhyInvalid);

/// Combine a type of prize with the chosen house or goods into a single value, such as Pillage_Wood, and separate them
/// again.
CityAttackPrizeTypes prizeOf(CityAttackPrizeTypes type, int houseBracket, Commodities commodity);
int houseBracketOf(CityAttackPrizeTypes prize);       // -1 = no house
Commodities commodityOf(CityAttackPrizeTypes prize);  // nothing = no goods

/// Checks whether the legion exists, stands outside the city and can attack suburbs there. It must have come as an
/// enemy, other players must live there, and legions guarding the city must have been defeated.
ErrorCodes canAttackCity(const Player& player, const Places& places, const Legion* legion, int64_t city, DateTime now);

}
