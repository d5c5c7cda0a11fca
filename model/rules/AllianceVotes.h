#pragma once

#include "model/records/Alliances.h"
#include "model/rules/EmpireMapEnums.h"

#include <map>
#include <span>

// A player may open or close a capital's market if both functions allow it: the first for the position of the player's
// alliance in its house, the second for the player's position in the alliance.
constexpr bool IsAlliancePositionWithinHouseAllowedToChangeCapitalTradeState(AlliancePositions position)
{
    return position == AlliancePositions::HouseDux || position == AlliancePositions::HouseDuxDeputy;
}
constexpr bool IsUserPositionWithinAllianceAllowedToChangeCapitalTradeState(AlliancePositions position)
{
    return position == AlliancePositions::Princeps;
}

// Unused part of the agreed interface:

/// Counts the votes in the election of a house's leader. Returns a number for each alliance of the house, even if it is
/// 0, by alliance ID. An alliance that names no candidate votes for the present leader. Votes for an alliance that has
/// left don't count.
std::map<int, int> GetNumVotesForAlliances(std::span<const Alliance> alliances);
std::map<int, int> GetNumVotesForAlliancesInHouse(std::span<const Alliance> alliances, int houseID);
