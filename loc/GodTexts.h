#pragma once

#include "model/rules/AllianceEnums.h"
#include "model/rules/SenateEnums.h"

#include <string>

/// The gods and their houses by name, from short to long. No house reads "Unaligned"; what is no god, nothing.
std::string getHouseNameShort(SenateGods house);
std::string getHouseGodNameShort(SenateGods house);
std::string getHouseNameFull(SenateGods house);
std::string getHouseNameVerbose(SenateGods house);

/// A player's title within a house: his alliance's place in the house and his own in the alliance decide.
std::string getHouseNameMember(SenateGods God, AlliancePositions housePos, AlliancePositions alliancePos);

/// Asks before a player turns away from a god.
std::string getHouseDeactivateGodString(SenateGods house);
/// What the god stands for in the senate.
std::string GetGodSmallDescription(SenateGods god);

/// Warnings before a senator gives up his seat, or his place in the antechamber.
std::string GetLeaveSenateMessage();
std::string GetLeaveAntechamberMessage();

// The game doesn't use this yet.
std::string getHouseNameShortVerbose(SenateGods house);
