#include "model/politics/Alliances.h"

#include <algorithm>
#include <utility>

void Alliances::begin()
{
    for (int god = int(houses.size()); god < toInt(SenateGods::NUM_GODS); ++god) houses.emplace_back().HouseID = god;
}

const Alliance* Alliances::find(int32_t allianceID) const
{
    const auto alliance = std::ranges::find(alliances, allianceID, &Alliance::AllianceID);
    return alliance != alliances.end() ? &*alliance : nullptr;
}

Alliance* Alliances::find(int32_t allianceID) { return const_cast<Alliance*>(std::as_const(*this).find(allianceID)); }

const House* Alliances::find(SenateGods house) const
{
    const auto found = std::ranges::find(houses, toInt(house), &House::HouseID);
    return found != houses.end() ? &*found : nullptr;
}

House* Alliances::find(SenateGods house) { return const_cast<House*>(std::as_const(*this).find(house)); }

void Alliances::setMember(int64_t userID, int32_t rank, int32_t allianceID, DateTime now)
{
    for (Alliance& alliance : alliances) {
        if (!alliance.members) alliance.members.emplace();
        const auto he = std::ranges::find(*alliance.members, userID, &AllianceMember::UserID);
        const bool isMember = he != alliance.members->end();
        if (isMember && alliance.AllianceID != allianceID) {
            alliance.members->erase(he);
        } else if (!isMember && alliance.AllianceID == allianceID) {
            AllianceMember& member = alliance.members->emplace_back();
            member.UserID = userID;
            member.rank = rank;
            member.joinDate = now;
        }
        alliance.NumMembers = int32_t(alliance.members->size());
        if (alliance.userApplications)
            std::erase_if(*alliance.userApplications,
                          [=](const AllianceUserApplication& one) { return one.UserID == userID; });
    }
}

const Alliance* Alliances::allianceOf(int64_t userID) const
{
    for (const Alliance& alliance : alliances)
        if (alliance.members &&
            std::ranges::find(*alliance.members, userID, &AllianceMember::UserID) != alliance.members->end())
            return &alliance;
    return nullptr;
}

const AllianceMember* Alliances::memberOf(int64_t userID) const
{
    const Alliance* alliance = allianceOf(userID);
    return alliance ? &*std::ranges::find(*alliance->members, userID, &AllianceMember::UserID) : nullptr;
}

SenateGods Alliances::houseOf(int32_t allianceID) const
{
    const Alliance* alliance = find(allianceID);
    return alliance && alliance->HouseID >= 0 ? SenateGods(alliance->HouseID) : SenateGods::none;
}

SenateGods Alliances::houseOfPlayer(int64_t userID) const
{
    const Alliance* alliance = allianceOf(userID);
    return alliance ? houseOf(alliance->AllianceID) : SenateGods::none;
}

void addGlory(Alliances& alliances, SenateGods house, int32_t amount)
{
    House* winner = alliances.find(house);
    if (!winner) return;
    winner->Points += amount;
    winner->EpochPoints += amount;
}
