#pragma once

#include "model/rules/BattleEnums.h"
#include "model/rules/CityEnums.h"
#include "model/rules/EmpireMapEnums.h"
#include "model/rules/MailEnums.h"

#include <string>

/// The aim of an attack on a city: "Glory raid". Values for a single building or commodity, like Pillage_Wood, have no
/// text.
std::string getCityAttackTypeLocalized(CityAttackPrizeTypes cAttackType);
std::string getCityAttackTypeExplanation(CityAttackPrizeTypes cAttackType);

/// The state of a stronghold, without the word "Status" before it: "Lawless".
std::string GetStrongholdStateNOSTATUSString(strongholdState thisStrongholdsState, bool coloured);

/// The reason why a city was lost.
std::string GetLocalizedCityLostReason(CityLostReasons cLostReason);
/// The heading for events of this kind that happened while the player was away.
std::string GetLocalizedMessageEventReason(MessageEventTypes mEventType);

// Unused part of the agreed interface:

/// The state of a stronghold after a label: "Status: Lawless". Only the state is coloured.
std::string GetStrongholdStateStatusString(strongholdState thisStrongholdsState);
