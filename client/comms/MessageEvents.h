#pragma once

#include "model/records/Users.h"
#include "model/rules/CityEnums.h"

#include <string>

class EmpireVillages;

/// Why a city was lost, in the player's language.
std::string cityLostReasonText(CityLostReasons reason);

/// What happened while the player was away, for the message that he is shown after the login.
std::string messageEventText(const MessageEvent& event, const EmpireVillages& empire);
