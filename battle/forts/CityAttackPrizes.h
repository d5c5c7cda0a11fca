#pragma once

#include "model/rules/BattleEnums.h"
#include "model/rules/ResearchList.h"

namespace battle {

/// What the attacker of a city and his target are like, as far as prizes depend on it.
struct CityAttack {
    int provinceLevel = 0;  // of the target
    bool legionsCityCanMoveHere = false;
    int numVaultedBuildings = 0;  // captured before and still kept
    ResearchList researches;
};

/// May this be the prize? `reasonWhyInvalid` tells what is missing and stays as it is for what is never a prize.
/// The list of targets skips the check of the commodity, since it offers pillage as such.
bool isCityAttackPrizeValid(CityAttackPrizeTypes prize, const CityAttack& attack, bool skipPillageCommodityCheck,
                            ReasonWhyCityAttackTypeIsInvalid& reasonWhyInvalid);

}
