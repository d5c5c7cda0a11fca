#pragma once

#include "model/rules/AllianceEnums.h"
#include "model/rules/SenateEnums.h"

#include <string>

/// The names of gods and their houses, from short to long. SenateGods::none is called "Unaligned"; invalid values have
/// an empty name.
std::string getHouseNameShort(SenateGods house);     // the house: "Mars"
std::string getHouseGodNameShort(SenateGods house);  // the god: "Mars"
std::string getHouseNameFull(SenateGods house);      // "House of Mars"
std::string getHouseNameVerbose(SenateGods house);   // "The House of Mars"

/// The title of a player in a house. It depends on the position of the alliance in the house and on that of the player
/// in the alliance.
std::string getHouseNameMember(SenateGods God, AlliancePositions housePos, AlliancePositions alliancePos);

/// The question before a player abandons a god.
std::string getHouseDeactivateGodString(SenateGods house);
/// The role of the god in the senate.
std::string GetGodSmallDescription(SenateGods god);

/// Warnings before a player leaves the senate or the antechamber.
std::string GetLeaveSenateMessage();
std::string GetLeaveAntechamberMessage();

// Unused part of the agreed interface:
std::string getHouseNameShortVerbose(SenateGods house);  // "House Mars"
