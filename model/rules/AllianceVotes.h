#pragma once

#include "model/records/Alliances.h"
#include "model/rules/EmpireMapEnums.h"

#include <map>
#include <span>

/// How the alliances of a house vote for the one that leads it, by alliance; all are listed. Who names none is for the
/// present one. A vote for an alliance that has left doesn't count.
std::map<int, int> GetNumVotesForAlliances(std::span<const Alliance> alliances);

/// Who may open or close a capital's market.
constexpr bool IsAlliancePositionWithinHouseAllowedToChangeCapitalTradeState(AlliancePositions position)
{
    return position == AlliancePositions::HouseDux || position == AlliancePositions::HouseDuxDeputy;
}
constexpr bool IsUserPositionWithinAllianceAllowedToChangeCapitalTradeState(AlliancePositions position)
{
    return position == AlliancePositions::Princeps;
}

// The game doesn't use this yet.
std::map<int, int> GetNumVotesForAlliancesInHouse(std::span<const Alliance> alliances, int houseID);
