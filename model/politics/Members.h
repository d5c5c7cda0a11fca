#pragma once

#include "model/records/Alliances.h"
#include "model/rules/AllianceEnums.h"
#include "model/rules/SenateEnums.h"

#include <span>

struct GameSettingsDataCore;

// Queries about the members of an alliance. The members of other alliances are sent to clients without names and votes.

constexpr size_t kMaxDeputies = 3;  // of an alliance and of a house
constexpr size_t kMaxOfficers = 1 + kMaxDeputies;

/// Returns -1 without an alliance.
constexpr int32_t idOf(const Alliance* alliance) { return alliance ? alliance->AllianceID : -1; }

constexpr bool IsPrincep(const AllianceMember& member)
{
    return member.positionWithinAlliance == AlliancePositions::Princeps;
}
constexpr bool IsDeputy(const AllianceMember& member)
{
    return member.positionWithinAlliance == AlliancePositions::Deputy;
}
constexpr bool IsPrincepsOrDeputy(const AllianceMember& member) { return IsPrincep(member) || IsDeputy(member); }

std::span<const AllianceMember> membersOf(const Alliance& alliance);
/// Returns nullptr if the user isn't a member.
const AllianceMember* getMemberData(const Alliance& alliance, int64_t userID);
const AllianceMember* GetPrincep(const Alliance& alliance);
/// Returns the ID of the princeps, or -1 if there is none.
int64_t princepsOf(const Alliance& alliance);
/// Returns up to three, in the order of the members.
std::vector<const AllianceMember*> deputiesOf(const Alliance& alliance);

/// Returns whether the alliance has as many members as the world allows.
bool isFull(const Alliance& alliance, const GameSettingsDataCore& settings);
/// Returns whether the alliance has too few members to belong to a house.
bool isTooSmallForHouse(const Alliance& alliance, const GameSettingsDataCore& settings);
int AverageRank(const Alliance& alliance);
bool IsUserIdInApplicants(const Alliance& alliance, int64_t userID);

/// Returns the god whose house has this ID, or `none`. Despite the name the server uses it, too.
constexpr SenateGods HouseIDForClient(int32_t houseID)
{
    return isGod(SenateGods(houseID)) ? SenateGods(houseID) : SenateGods::none;
}
constexpr SenateGods HouseIDForClient(const Alliance& alliance) { return HouseIDForClient(alliance.HouseID); }
/// Returns the house's ID, or -1 for `none`. In a table -1 shows no banner, but `none` a white one.
constexpr int32_t houseIDOf(SenateGods house) { return house == SenateGods::none ? -1 : toInt(house); }
constexpr bool isDux(const Alliance& alliance)
{
    return alliance.alliancePositionWithinHouse == AlliancePositions::HouseDux;
}
constexpr bool isDuxDeputy(const Alliance& alliance)
{
    return alliance.alliancePositionWithinHouse == AlliancePositions::HouseDuxDeputy;
}
constexpr bool isDuxOrDeputy(const Alliance& alliance) { return isDux(alliance) || isDuxDeputy(alliance); }

/// Returns whether a decision is about a member of the alliance or, in a house, about one of its alliances.
constexpr bool concernsMember(AllianceHouseActions action)
{
    using enum AllianceHouseActions;
    return action == DemoteToMember || action == PromoteToDeputy || action == Evicted;
}

// Unused part of the agreed interface:

/// Members without a preference count for the present Princeps.
int GetNumVotesForMember(const Alliance& alliance, int64_t userID);
