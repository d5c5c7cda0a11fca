#pragma once

#include "model/empire/Places.h"
#include "model/records/Research.h"
#include "model/rules/BattleEnums.h"
#include "model/rules/EconomyEnums.h"
#include "model/rules/ErrorCodes.h"
#include "model/rules/Player.h"

namespace battle {

/// What the attacker of a city and his target are like, as far as prizes depend on it.
struct CityAttack {
    int provinceLevel = 0;  // of the target
    bool legionsCityCanMoveHere = false;
    int numVaultedBuildings = 0;  // captured before and still kept
    ResearchList researches;
    int homeCityType = 14;  // of the legion: below it nobody has room for what he captures
};

/// May this be the prize? `reasonWhyInvalid` tells what is missing and stays as it is for what is never a prize.
/// The list of targets skips the check of the commodity, since it offers pillage as such.
bool isCityAttackPrizeValid(CityAttackPrizeTypes prize, const CityAttack& attack, bool skipPillageCommodityCheck,
                            ReasonWhyCityAttackTypeIsInvalid& reasonWhyInvalid);

/// Houses go by bracket, goods by commodity: what the player has chosen as one number, and back.
CityAttackPrizeTypes prizeOf(CityAttackPrizeTypes type, int houseBracket, Commodities commodity);
int houseBracketOf(CityAttackPrizeTypes prize);       // -1: no house
Commodities commodityOf(CityAttackPrizeTypes prize);  // nothing: no goods

/// May the legion attack the suburbs of the city before which it stands? It has to come as an enemy, to a city where
/// others live, and must have beaten whoever guards it outside.
ErrorCodes canAttackCity(const Player& player, const Places& places, const Legion& legion, DateTime now);
/// It could, but for a legion that holds the gate.
bool isKeptOutByGuards(const Player& player, const Places& places, const Legion& legion, DateTime now);

}
