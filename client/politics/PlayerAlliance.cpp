/*
 * Sends the player's deeds and keeps his membership or application in the shared alliance records
 * in step with the server. Login, replies to deeds and refreshes all end in setUserAlliance, which
 * rewrites the records in Things, remembers an outline of the result and then notifies. A new file
 * of the empire takes another path: onEmpireChanged compares the alliance with that outline and,
 * if they differ, has refreshUserAlliance ask for the full record. The getters keep nothing of
 * their own but look the player up in Things by user ID.
 */
#include "client/politics/PlayerAlliance.h"

#include "base/Find.h"
#include "client/Act.h"
#include "client/Notices.h"
#include "model/actions/AllianceMembership.h"
#include "model/actions/AllianceOffices.h"
#include "model/actions/HouseMembership.h"
#include "model/politics/Members.h"
#include "model/records/SessionCalls.h"
#include "model/rules/TextFilter.h"

#include <algorithm>

using enum AllianceHouseActions;

namespace {

constexpr auto kBetweenQuestions = 10s;

/// The totals can't be counted anew, because the client may know an alliance without its other members.
void leaveAll(Alliances& alliances, int64_t userID)
{
    alliances.withdraw(userID);
    // Goes through all alliances instead of stopping at the first match, so no stale membership is
    // left behind.
    for (Alliance& alliance : alliances.alliances)
        if (const AllianceMember* leaver = getMemberData(alliance, userID)) {
            // `leaver` points into `members`, so its rank must be read before the entry is erased.
            // A negative rank takes nothing off: with a total of 500, rank 120 leaves 380 and rank
            // -1 leaves 500.
            alliance.Points_TotalRank -= std::max(0, leaver->rank);
            --alliance.NumMembers;
            eraseFrom(*alliance.members, userID, &AllianceMember::UserID);
        }
}

/// Adds the player to an alliance that the login has sent without members.
Alliance withMember(Alliance received, int64_t userID)
{
    // NumMembers stays as received. The entry lets a later leaveAll find the player here and
    // correct the totals.
    if (!getMemberData(received, userID)) ensured(received.members).emplace_back().UserID = userID;
    return received;
}

/// Stores an alliance that an answer describes in full.
void store(Alliances& known, Alliance received)
{
    received.censoredName = CensorString(received.name);
    // Marks the applicants from the house's side, as each alliance keeps its own note of where it
    // has applied. Applicants that the client doesn't know are skipped. This must come before
    // `received` is moved away.
    for (const HouseApplication& application : elementsOf(received.houseApplications))
        if (Alliance* applicant = known.find(application.AllianceID)) applicant->houseAppliedToID = received.HouseID;
    put(known.alliances, std::move(received), &Alliance::AllianceID);
}

}

PlayerAlliance::PlayerAlliance(Client& client) : m_client(client)
{
    client.notices.listen(Topic::Empire, m_lifetime, [this] { onEmpireChanged(); });
}

// ---- The player's alliance and house

const Alliance* PlayerAlliance::UserAlliance() const
{
    return m_client.things.alliances.allianceOf(m_client.user.userID);
}

const AllianceMember* PlayerAlliance::ownMembership() const
{
    return m_client.things.alliances.memberOf(m_client.user.userID);
}

bool PlayerAlliance::isPrinceps() const
{
    const AllianceMember* member = ownMembership();
    return member && IsPrincep(*member);
}

SenateGods PlayerAlliance::getUserHouse() const
{
    return m_client.things.alliances.houseOfPlayer(m_client.user.userID);
}

int32_t PlayerAlliance::allianceIDAppliedTo() const
{
    return idOf(m_client.things.alliances.appliedTo(m_client.user.userID));
}

// ---- Deeds

template <class Deed> bool PlayerAlliance::act(const typename Deed::Params& request, const Lifetime& owner, Then then)
{
    return m_client.act<Deed>(
        request, m_lifetime, [this, then = owner.guard(std::move(then))](const typename Deed::ReturnData& reply) {
            // A refusal may contain the alliance, too, because the client's copy was out of date. Only the reply to
            // LeaveAlliance has no field `alliance`: the player isn't in one any more.
            if constexpr (requires { reply.allianceAppliedTo; }) {
                // Such a reply has `alliance` as well, so this case must be tested first. In the
                // next one the application would be lost, because `appliedTo` would default to -1.
                if (reply.Success || reply.alliance) setUserAlliance(reply.alliance, reply.allianceAppliedTo);
            } else if constexpr (requires { reply.alliance; }) {
                if (reply.Success || reply.alliance) setUserAlliance(reply.alliance);
            } else if (reply.Success) {
                setUserAlliance({});
            }
            // Runs after the player's own alliance has been updated, so the comparison uses the
            // new one. That one is left to setUserAlliance, which makes sure that the player is
            // among its members; store alone doesn't.
            if constexpr (requires { reply.targetAlliance; })
                if (reply.targetAlliance && reply.targetAlliance->AllianceID != idOf(UserAlliance()))
                    m_client.things.write(
                        [received = *reply.targetAlliance](Things& things) { store(things.alliances, received); });
            // Comes last, so that `then` already finds the new state in Things.
            if (reply.Success) then();
        });
}

bool PlayerAlliance::createAlliance(const std::string& name, const Lifetime& owner, Then then)
{
    return act<CreateAlliance>({.allianceName = name, .houseID = houseIDOf(SenateGods::none)}, owner, std::move(then));
}

bool PlayerAlliance::joinAlliance(int32_t allianceID, const Lifetime& owner, Then then)
{
    // The same deed applies and withdraws: after an application to alliance 7, a call with 7
    // withdraws it, while a call with 9 is a new request.
    return act<JoinAlliance>({.allianceID = allianceID, .withdraws = allianceIDAppliedTo() == allianceID}, owner,
                             std::move(then));
}

bool PlayerAlliance::leaveAlliance(const Lifetime& owner, Then then)
{
    return act<LeaveAlliance>({}, owner, std::move(then));
}

bool PlayerAlliance::voteForPrinceps(int64_t userID, const Lifetime& owner, Then then)
{
    return act<CastPrincepsVote>({.allianceID = idOf(UserAlliance()), .targetUserID = userID}, owner, std::move(then));
}

bool PlayerAlliance::changeAllianceMemberStatus(int64_t userID, AllianceHouseActions status, const Lifetime& owner,
                                                Then then)
{
    const AllianceMemberStatusChangeParams request{
        .allianceID = idOf(UserAlliance()), .targetUserID = userID, .status = status};
    return act<AllianceMemberStatusChange>(request, owner, std::move(then));
}

bool PlayerAlliance::joinHouse(int32_t houseID, const Lifetime& owner, Then then)
{
    return act<JoinHouse>({.houseID = houseID}, owner, std::move(then));
}

bool PlayerAlliance::voteForDux(int32_t allianceID, const Lifetime& owner, Then then)
{
    const CastDuxVoteParams request{.allianceID = idOf(UserAlliance()), .targetAllianceID = allianceID};
    return act<CastDuxVote>(request, owner, std::move(then));
}

bool PlayerAlliance::ChangeHouseMemberStatus(int32_t allianceID, AllianceHouseActions status, const Lifetime& owner,
                                             Then then)
{
    return act<HouseMemberStatusChange>({.targetAllianceID = allianceID, .status = status}, owner, std::move(then));
}

bool PlayerAlliance::canStandDownAsPrinceps() const
{
    // The kind of request that changeAllianceMemberStatus sends, but only checked against the
    // rules here. `targetUserID` keeps its default.
    const AllianceMemberStatusChangeParams request{.allianceID = idOf(UserAlliance()), .status = StandDownAsPrinceps};
    return m_client.check<AllianceMemberStatusChange>(request) == kAccepted;
}

bool PlayerAlliance::canStandDownAsDux() const
{
    const HouseMemberStatusChangeParams request{.status = StandDownAsDux};
    return m_client.check<HouseMemberStatusChange>(request) == kAccepted;
}

// ---- Updates

void PlayerAlliance::setUserAlliance(const std::optional<Alliance>& alliance, int32_t appliedTo)
{
    // The player is taken out everywhere before anything is stored, so he can't end up in two
    // alliances. If he stays in the same one, the received record replaces the reduced totals.
    // `appliedTo` only matters without an alliance, and has no effect if that alliance isn't
    // known.
    m_client.things.write([=, userID = m_client.user.userID](Things& things) {
        leaveAll(things.alliances, userID);
        if (alliance) return store(things.alliances, withMember(*alliance, userID));
        if (Alliance* wanted = things.alliances.find(appliedTo))
            ensured(wanted->userApplications).emplace_back().UserID = userID;
    });
    // Must follow the write. With the outline of the new state, the next file of the empire
    // doesn't pass for a change if it says the same. Listeners are told last, when the user's
    // alliance ID is right, too.
    m_outline = outline();
    m_client.user.allianceID = idOf(UserAlliance());
    m_client.notices.changed(Topic::Alliance);
}

std::array<int32_t, 3> PlayerAlliance::outline() const
{
    const Alliance* ownAlliance = UserAlliance();
    if (!ownAlliance) return {-1, 0, -1};
    return {ownAlliance->AllianceID, ownAlliance->NumMembers, ownAlliance->HouseID};
}

/// Called for each file of the empire, which lacks votes and applications. If the alliance's members or house have
/// changed, the whole alliance is requested.
void PlayerAlliance::onEmpireChanged()
{
    m_client.user.allianceID = idOf(UserAlliance());
    // {12, 30, 3} against {12, 31, 3} is a change, as a member has joined. Other differences, such
    // as new ranks, don't lead to a question.
    if (outline() == m_outline) return;
    m_client.notices.changed(Topic::Alliance);
    if (UserAlliance()) refreshUserAlliance();  // its answer updates m_outline; until then each file asks again
    else m_outline = outline();
}

void PlayerAlliance::refreshUserAlliance()
{
    const auto currentID = [this] { return UserAlliance() ? idOf(UserAlliance()) : allianceIDAppliedTo(); };
    const int32_t requestedID = currentID();
    // The ID is tested first, so a call with nothing to ask doesn't start the pause.
    if (requestedID < 0 || !m_pause.restartIfOver(m_client.clock, kBetweenQuestions)) return;
    const GetAllianceMemberDataParams request{.allianceID = requestedID};
    m_client.ask(CallKind::refresh(Topic::Alliance), request, m_lifetime,
                 [this, requestedID, currentID](const GetAllianceMemberData_ReturnData& reply) {
                     // A deed may have been answered in the meantime; this older answer would then
                     // overwrite the newer state.
                     const bool hasChangedAlliance = currentID() != requestedID;  // while the answer was on its way
                     if (!reply.Success || hasChangedAlliance) return;
                     const auto& received = reply.alliance;
                     const bool isMember = received && getMemberData(*received, m_client.user.userID);
                     // An application that the list no longer contains has been refused.
                     const bool isApplicant = received && IsUserIdInApplicants(*received, m_client.user.userID);
                     // Three outcomes: a member gets the received alliance stored; an applicant
                     // gets no alliance but is entered again as applicant to `requestedID`; anyone
                     // else ends up with neither. A successful reply without an alliance counts as
                     // the last case.
                     setUserAlliance(isMember ? received : std::nullopt, isApplicant ? requestedID : -1);
                 });
}

void PlayerAlliance::enter(const LoginUserAccountToken_ReturnData& reply)
{
    // Needs the user's ID to be set already, since setUserAlliance looks the player up by it.
    setUserAlliance(reply.alliance, reply.allianceAppliedTo);
}

void PlayerAlliance::forget()
{
    // Zeros differ from {-1, 0, -1}, the outline without an alliance, so even then the next file
    // of the empire counts as a change. The alliances in Things aren't touched here.
    m_outline = {};
    m_pause.end();
}
