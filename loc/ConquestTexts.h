#pragma once

#include "model/rules/BattleEnums.h"
#include "model/rules/CityEnums.h"
#include "model/rules/EmpireMapEnums.h"
#include "model/rules/MailEnums.h"

#include <string>

/// What an attack on a city is for: "Glory raid". Only the six kinds have names, not each building and commodity.
std::string getCityAttackTypeLocalized(CityAttackPrizeTypes cAttackType);
std::string getCityAttackTypeExplanation(CityAttackPrizeTypes cAttackType);

/// "Lawless"
std::string GetStrongholdStateNOSTATUSString(strongholdState thisStrongholdsState, bool coloured);

/// Why a city was lost.
std::string GetLocalizedCityLostReason(CityLostReasons cLostReason);
/// The heading over what happened while the player was away.
std::string GetLocalizedMessageEventReason(MessageEventTypes mEventType);

// The game doesn't use this yet.

/// "Status: Lawless", with the state in its colour.
std::string GetStrongholdStateStatusString(strongholdState thisStrongholdsState);
