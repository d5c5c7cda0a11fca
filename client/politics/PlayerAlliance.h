#pragma once

#include "base/Lifetime.h"
#include "client/ClientPart.h"
#include "client/Pause.h"
#include "model/politics/Alliances.h"
#include "model/rules/AllianceEnums.h"

#include <functional>

class Client;

/// The player's alliance, or the one that the player has applied to, and the deeds in it. The alliance itself is stored
/// in Things with all others.
class PlayerAlliance : public ClientPart {
public:
    explicit PlayerAlliance(Client& client);

    // ---- The player's alliance and house. Pointers are valid until the next file or reply.
    const Alliance* UserAlliance() const;         // nullptr without an alliance
    const AllianceMember* ownMembership() const;  // nullptr without an alliance
    bool isPrinceps() const;
    SenateGods getUserHouse() const;      // `none` without a house
    int32_t allianceIDAppliedTo() const;  // -1 = none

    /// Each function sends a deed unless the rules refuse it, and returns whether it did. `then` runs if the server
    /// grants it.
    using Then = std::function<void()>;
    bool createAlliance(const std::string& name, const Lifetime& owner, Then then);
    /// Joins the alliance or applies to it, as its entry rules say. An application that exists already is withdrawn.
    bool joinAlliance(int32_t allianceID, const Lifetime& owner, Then then);
    bool leaveAlliance(const Lifetime& owner, Then then);
    bool voteForPrinceps(int64_t userID, const Lifetime& owner, Then then);
    bool changeAllianceMemberStatus(int64_t userID, AllianceHouseActions status, const Lifetime& owner, Then then);
    /// -1 leaves the house. A house that already has alliances receives an application.
    bool joinHouse(int32_t houseID, const Lifetime& owner, Then then);
    bool voteForDux(int32_t allianceID, const Lifetime& owner, Then then);
    bool ChangeHouseMemberStatus(int32_t allianceID, AllianceHouseActions status, const Lifetime& owner, Then then);

    // Whether the rules allow the player to give up the office
    bool canStandDownAsPrinceps() const;
    bool canStandDownAsDux() const;

    /// Requests the player's alliance, or the one that the player has applied to; every ten seconds at most.
    void refreshUserAlliance();

    /// Takes an answer: the player is a member of `alliance`, or of none and has applied to `appliedTo`.
    void setUserAlliance(const std::optional<Alliance>& alliance, int32_t appliedTo = -1);

    void enter(const LoginUserAccountToken_ReturnData& reply) override;
    void forget() override;

private:
    template <class Deed> bool act(const typename Deed::Params& request, const Lifetime& owner, Then then);
    /// ID, number of members and house of the player's alliance, to notice changes.
    std::array<int32_t, 3> outline() const;
    void onEmpireChanged();

    Client& m_client;
    std::array<int32_t, 3> m_outline{};
    Pause m_pause;  // between two calls to the server
    Lifetime m_lifetime;
};
