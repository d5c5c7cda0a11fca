#pragma once

#include "model/rules/BattleEnums.h"
#include "model/rules/CityEnums.h"
#include "model/rules/EmpireMapEnums.h"
#include "model/rules/MailEnums.h"

#include <string>

/// The aim of an attack on a city: "Glory raid". Only the six categories have names, not the single buildings and
/// commodities.
std::string getCityAttackTypeLocalized(CityAttackPrizeTypes cAttackType);
std::string getCityAttackTypeExplanation(CityAttackPrizeTypes cAttackType);

/// "Lawless"
std::string GetStrongholdStateNOSTATUSString(strongholdState thisStrongholdsState, bool coloured);

/// The reason why a city was lost.
std::string GetLocalizedCityLostReason(CityLostReasons cLostReason);
/// The heading of the events that happened while the player was away.
std::string GetLocalizedMessageEventReason(MessageEventTypes mEventType);

// The game doesn't use this yet.

/// "Status: Lawless", with the state in colour.
std::string GetStrongholdStateStatusString(strongholdState thisStrongholdsState);
