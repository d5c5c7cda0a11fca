#include "client/politics/AllianceDeeds.h"

#include "client/Act.h"
#include "client/Notices.h"
#include "client/empire/EmpireVillages.h"
#include "client/politics/PlayerAlliance.h"
#include "model/actions/AllianceMembership.h"
#include "model/actions/AllianceOffices.h"
#include "model/actions/HouseMembership.h"
#include "model/rules/TextFilter.h"

#include <algorithm>

using enum AllianceHouseActions;

namespace {

constexpr int64_t betweenRefreshes = 10'000;

int32_t idOf(const Alliance* alliance) { return alliance ? alliance->AllianceID : -1; }

void put(Alliances& alliances, const Alliance& told)
{
    if (Alliance* known = alliances.find(told.AllianceID)) *known = told;
    else alliances.alliances.push_back(told);
}

}

const Alliance* userAlliance(const Client& client)
{
    const auto& alliance = client.alliance.UserAlliance();
    return alliance ? &*alliance : nullptr;
}

const AllianceMember* myMembership(const Client& client)
{
    const Alliance* alliance = userAlliance(client);
    return alliance ? getMemberData(*alliance, client.user.userID) : nullptr;
}

bool isPrinceps(const Client& client)
{
    const AllianceMember* member = myMembership(client);
    return member && IsPrincep(*member);
}

SenateGods getUserHouse(const Client& client)
{
    const Alliance* alliance = userAlliance(client);
    return alliance ? HouseIDForClient(*alliance) : SenateGods::none;
}

AllianceDeeds::AllianceDeeds(Client& client) : m_client(client)
{
    client.notices.listen(Topic::Empire, m_lifetime, [this] { worldIsTold(); });
}

const Alliance* AllianceDeeds::UserAlliance() const { return userAlliance(m_client); }

// ---- Deeds

template <class Deed> bool AllianceDeeds::act(const typename Deed::Params& request, const Lifetime& owner, Then then)
{
    return m_client.act<Deed>(
        request, m_lifetime,
        [this, watch = owner.watch(), then = std::move(then)](const typename Deed::ReturnData& reply) {
            // A refusal tells the alliance, too: what he saw was out of date.
            if constexpr (requires { reply.alliance; }) {
                if constexpr (requires { reply.allianceAppliedTo; })
                    if (reply.Success) m_client.alliance.allianceIDAppliedTo = reply.allianceAppliedTo;
                if (reply.Success || reply.alliance) setAlliance(reply.alliance);
            } else if (reply.Success) {
                setAlliance({});
            }
            if constexpr (requires { reply.targetAlliance; })
                if (reply.targetAlliance && reply.targetAlliance->AllianceID != idOf(UserAlliance())) {
                    Alliance target = *reply.targetAlliance;
                    target.censoredName = CensorString(target.name);
                    m_client.empire.alliances.replaceAlliance(target);
                    put(m_client.things.alliances, target);
                }
            if (reply.Success && then && !watch.isOver()) then();
        });
}

bool AllianceDeeds::createAlliance(const std::string& name, const Lifetime& owner, Then then)
{
    CreateAllianceParams request;
    request.allianceName = name;
    request.houseID = -1;
    return act<CreateAlliance>(request, owner, std::move(then));
}

bool AllianceDeeds::joinAlliance(int32_t allianceID, const Lifetime& owner, Then then)
{
    JoinAllianceParams request;
    request.allianceID = allianceID;
    return act<JoinAlliance>(request, owner, std::move(then));
}

bool AllianceDeeds::leaveAlliance(const Lifetime& owner, Then then)
{
    return act<LeaveAlliance>({}, owner, std::move(then));
}

bool AllianceDeeds::voteForPrinceps(int64_t userID, const Lifetime& owner, Then then)
{
    CastPrincepsVoteParams request;
    request.allianceID = idOf(UserAlliance());
    request.targetUserID = userID;
    return act<CastPrincepsVote>(request, owner, std::move(then));
}

bool AllianceDeeds::changeAllianceMemberStatus(int64_t userID, AllianceHouseActions status, const Lifetime& owner,
                                               Then then)
{
    AllianceMemberStatusChangeParams request;
    request.allianceID = idOf(UserAlliance());
    request.targetUserID = userID;
    request.status = status;
    return act<AllianceMemberStatusChange>(request, owner, std::move(then));
}

bool AllianceDeeds::joinHouse(int32_t houseID, const Lifetime& owner, Then then)
{
    JoinHouseParams request;
    request.houseID = houseID;
    return act<JoinHouse>(request, owner, std::move(then));
}

bool AllianceDeeds::voteForDux(int32_t allianceID, const Lifetime& owner, Then then)
{
    CastDuxVoteParams request;
    request.allianceID = idOf(UserAlliance());
    request.targetAllianceID = allianceID;
    return act<CastDuxVote>(request, owner, std::move(then));
}

bool AllianceDeeds::ChangeHouseMemberStatus(int32_t allianceID, AllianceHouseActions status, const Lifetime& owner,
                                            Then then)
{
    HouseMemberStatusChangeParams request;
    request.targetAllianceID = allianceID;
    request.status = status;
    return act<HouseMemberStatusChange>(request, owner, std::move(then));
}

bool AllianceDeeds::canStandDownAsPrinceps() const
{
    const Alliance* alliance = UserAlliance();
    return isPrinceps(m_client) && alliance->members->size() > 1;
}

bool AllianceDeeds::canStandDownAsDux() const
{
    HouseMemberStatusChangeParams request;
    request.status = StandDownAsDux;
    return m_client.check<HouseMemberStatusChange>(request) == kAccepted;
}

// ---- What is known

void AllianceDeeds::setAlliance(std::optional<Alliance> alliance)
{
    if (alliance) m_client.empire.alliances.replaceAlliance(*alliance);
    else if (const Alliance* former = UserAlliance())
        m_client.empire.alliances.removeSelfFromAlliance(former->AllianceID, m_client.user.userID);
    m_client.alliance.setUserAlliance(std::move(alliance));
    write();
}

/// What rules ask of the world agrees with what he has been told.
void AllianceDeeds::write()
{
    Alliances& known = m_client.things.alliances;
    known.withdraw(m_client.user.userID);
    for (Alliance& alliance : known.alliances)
        if (alliance.members)
            std::erase_if(*alliance.members,
                          [&](const AllianceMember& one) { return one.UserID == m_client.user.userID; });
    if (const auto& his = m_client.alliance.UserAlliance()) {
        put(known, *his);
        for (const HouseApplication& one : his->houseApplications.value_or(std::vector<HouseApplication>()))
            if (Alliance* asks = known.find(one.AllianceID)) asks->houseAppliedToID = his->HouseID;
        return;
    }
    if (Alliance* asked = known.find(m_client.alliance.allianceIDAppliedTo)) {
        if (!asked->userApplications) asked->userApplications.emplace();
        asked->userApplications->emplace_back().UserID = m_client.user.userID;
    }
}

void AllianceDeeds::worldIsTold()
{
    write();
    // Somebody has taken him in, or put him out; or others have come and gone.
    const Alliance* told = m_client.empire.alliances.getAllianceForUserID(m_client.user.userID);
    if (idOf(told) != idOf(UserAlliance()) || (told && told->NumMembers != UserAlliance()->NumMembers))
        refreshUserAlliance();
}

void AllianceDeeds::refreshUserAlliance()
{
    const int32_t asked =
        m_client.alliance.UserAlliance() ? idOf(UserAlliance()) : m_client.alliance.allianceIDAppliedTo;
    const int64_t now = m_client.clock.milliseconds();
    if (asked < 0 || (m_lastRefresh > 0 && now - m_lastRefresh < betweenRefreshes)) return;
    m_lastRefresh = now;
    GetAllianceMemberDataParams request;
    request.allianceID = asked;
    m_client.ask(request, m_lifetime, [this, asked](const GetAllianceMemberData_ReturnData& reply) {
        if (!reply.Success) return;
        const int32_t present =
            m_client.alliance.UserAlliance() ? idOf(UserAlliance()) : m_client.alliance.allianceIDAppliedTo;
        if (present != asked) return;  // he has moved on meanwhile
        const bool isMember = reply.alliance && getMemberData(*reply.alliance, m_client.user.userID);
        // Nobody tells him that he was refused.
        if (!isMember && !(reply.alliance && IsUserIdInApplicants(*reply.alliance, m_client.user.userID)))
            m_client.alliance.allianceIDAppliedTo = -1;
        setAlliance(isMember ? reply.alliance : std::nullopt);
    });
}
