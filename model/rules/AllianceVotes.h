#pragma once

#include "model/records/Alliances.h"
#include "model/rules/EmpireMapEnums.h"

#include <map>
#include <span>

/// How the alliances of a house vote for the one that leads it, by alliance; all are listed. Who names none is for the
/// present one. A vote for an alliance that has left doesn't count.
std::map<int, int> GetNumVotesForAlliances(std::span<const Alliance> alliances);
std::map<int, int> GetNumVotesForAlliancesInHouse(std::span<const Alliance> alliances, int houseID);

/// Who may open or close a capital's market.
constexpr bool IsAlliancePositionWithinHouseAllowedToChangeCapitalTradeState(AlliancePositions position)
{
    return position == AlliancePositions::HouseDux || position == AlliancePositions::HouseDuxDeputy;
}
constexpr bool IsUserPositionWithinAllianceAllowedToChangeCapitalTradeState(AlliancePositions position)
{
    return position == AlliancePositions::Princeps;
}
/// What a capital of a house has to be for a player to trade there.
constexpr TradeNodeAccessStates GetLowestAccessStateForUserBasedOnCapital(int userHouse, int capitalOwnerAllianceHouse)
{
    return userHouse >= 0 && userHouse <= 6 && userHouse == capitalOwnerAllianceHouse ? TradeNodeAccessStates::House
                                                                                      : TradeNodeAccessStates::Blocked;
}
